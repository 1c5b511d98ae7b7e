using Vellmarch.Battle.Rules;
using Vellmarch.Client.App;
using Vellmarch.Client.Battle.Stage;
using Vellmarch.Client.Lobby;
using Vellmarch.Client.Lobby.Account;
using Vellmarch.Client.Stories.Lessons;
using Vellmarch.Engine.Assets;
using Vellmarch.Engine.Testing;
using Vellmarch.Server;
using Vellmarch.Server.Files;
using Vellmarch.Session.Net;
using Vellmarch.Session.Storage;
using Vellmarch.Tests.Client;

namespace Vellmarch.Tests.Play;

/// <summary>
/// Plays the real game against a real server, both new for each test, as a player would. The server's own
/// records can be read afterwards.
/// </summary>
public abstract class PlayTest : ClientTest, IAsyncLifetime
{
    private string? home;
    private string serverFolder = "";
    private readonly Func<string, string?> texts = FileManager.BuiltInText;
    private readonly Func<string, string?>? captions = Label.FindCaption;

    protected PlayTest() => Player = new Driver { Complaints = Complaints };

    protected GameServer Server { get; private set; } = null!;

    protected Driver Player { get; }

    /// <summary>Whether the server accepts victories unchecked. Most tests weaken the enemies, which a check would notice.</summary>
    protected virtual bool BelievesVictories => true;

    /// <summary>Whether new players begin with the progress of some weeks.</summary>
    protected virtual bool AreSeasoned => false;

    /// <summary>When the test begins, by the server's clock: at noon, since a new day would bring its presents in between.</summary>
    protected virtual DateTime Begin => DateTime.Today.AddHours(12).ToUniversalTime();

    /// <summary>
    /// The clock by which festivals begin and errands end. The game goes on by the former time until it asks the server for it, as when it
    /// starts anew.
    /// </summary>
    protected MovableClock ServerClock => field ??= new MovableClock(Begin);

    /// <summary>The address at which the game finds the server.</summary>
    protected virtual Uri WayToServer => Server.Address;

    /// <summary>The content to play with; the real one unless a test needs another.</summary>
    protected virtual string ContentFolder => ShippedFolders.Content;

    public async Task InitializeAsync()
    {
        AssetStore.MountAll(ShippedFolders.Assets);
        serverFolder = Path.Combine(Folders.Data, "server");
        await StartServer(port: 0);
        StartGame();
    }

    protected void RestartServer() => RestartServer(static _ => { });

    /// <summary>Ends the server and starts it again at the same address. All sessions are lost.</summary>
    /// <param name="meanwhile">What its owner does in its folder.</param>
    protected void RestartServer(Action<string> meanwhile) => Task.Run(async () =>
    {
        await Server.DisposeAsync();
        meanwhile(serverFolder);
        await StartServer(Server.Address.Port);
    }).Wait();

    private async Task StartServer(int port)
    {
        Server = await GameServer.StartAsync(new ServerOptions
        {
            DataFolder = serverFolder, ContentFolder = ContentFolder, BelievesVictories = BelievesVictories, Port = port,
            Clock = ServerClock, Complain = Log.Warning, AreSeasoned = AreSeasoned, AllowsCommands = true,
        });
        // The world's own pictures lie beside the game, as they do at home. Otherwise the title would offer to fetch them.
        AssetStore.MountAt(await Server.Parts.Packages.Pack(Packages.Own, ""));
    }

    /// <summary>Closes the game and starts it again with the same player folder.</summary>
    protected void StartGameAgain()
    {
        Loop.Reset();
        StartGame();
    }

    /// <summary>Starts the game as another player on a device of their own, at the title screen.</summary>
    protected void PlayAs(string player)
    {
        Folders.Data = Path.Combine(home ??= Folders.Data, player);
        Directory.CreateDirectory(Folders.Data);
        StartGameAgain();
    }

    /// <summary>Makes a new player and brings them into the lobby.</summary>
    /// <param name="knowsPages">Without it each page is explained on the first visit.</param>
    /// <param name="invitation">The code of a friend who already plays.</param>
    protected void EnterLobby(bool knowsPages = true, string invitation = "")
    {
        // Only players on somebody else's server are asked who has sent them.
        Game.PlayAlone = invitation == "" ? null : static () => { };
        foreach (string button in (string[])["begin", "no", "enter", "agree", "accept", "male", "random name", "create"])
            Player.Press(button);
        if (invitation != "")
        {
            Player.Find("use code");
            Keys.Type(invitation);
            Player.Press("use code");
            Game.PlayAlone = null;
        }
        if (AreSeasoned)
            TakePresents();
        else
            Player.Press("skip");
        Player.Find("way on");
        Player.WaitUntilGone("tip");
        if (!AreSeasoned)
            ForgetPresents();
        if (knowsPages)
            Teacher.KnowAll();
    }

    /// <summary>Otherwise the calendar of the first day would open at home after the first victory.</summary>
    private void ForgetPresents()
    {
        Player.WaitUntil("the end of the story", static () => !QueuedEvents.All.Exists(static news => news.type == "cutscene"));
        ChangeAccount(static account => account.eventQueue!.RemoveAll(static news => news.type == "dailyRewardCheck"));
        QueuedEvents.All.RemoveAll(static news => news.type == "dailyRewardCheck");
    }

    /// <summary>Makes a new player with a changed account, and brings them into the lobby.</summary>
    protected void EnterLobby(Action<UserDataObject> change)
    {
        EnterLobby();
        Give(change);
    }

    /// <summary>Starts the next battle of the story with the current team.</summary>
    protected void MarchOn()
    {
        PrepareNext();
        Player.Press("to battle");
    }

    /// <summary>Opens the last page before the next stage of the story.</summary>
    protected void PrepareNext()
    {
        Player.Press("march on");
        Player.Press("set out");
    }

    /// <summary>Makes a new player and starts their first battle, up to their first order.</summary>
    protected void EnterBattle()
    {
        EnterLobby();
        MarchOn();
        Player.Press("skip");
        Player.WaitUntil("orders", static () => SceneController.ins?.Input.IsListening == true);
    }

    /// <summary>Wins the next battle with all its waves, against enemies with hardly any health, and returns to the lobby.</summary>
    protected void WinAndGoHome()
    {
        WinBattle();
        GoHome();
    }

    protected void WinBattle()
    {
        Player.WaitUntil("the battle", static () => SceneController.ins?.Battle is { IsOver: false } battle && battle.Ready.Any());
        for (float seconds = 0; IsBetweenWaves || !Player.Sees("outcome"); seconds += 0.2f)
        {
            Assert.True(seconds < 600, "The battle does not end.");
            // Between two waves there is no battle.
            if (SceneController.ins is { } stage)
                WeakenFoes(stage);
            SkipStory();
            Player.Wait(0.2f);
        }
    }

    /// <summary>Whether a wave is won, and the next one has not begun.</summary>
    protected static bool IsBetweenWaves => SceneController.ins?.Visit.Waves is { isGoingNextWave: true };

    /// <summary>Leaves the battle to the computer, against enemies with hardly any health who do no harm.</summary>
    protected static void WeakenFoes(SceneController stage)
    {
        stage.IsAuto = true;
        foreach (Unit foe in stage.Battle.Units.Where(static unit => unit.Side == GameState.Turn.Enemy))
            (foe.HP, foe.attack, foe.magicPower) = (Math.Min(foe.HP, 1), 0, 0);
    }

    /// <summary>Skips a story if one is running; it may end at any moment.</summary>
    private void SkipStory()
    {
        if (Player.Sees("skip"))
            SceneObject.Find("skip")?.Get<Button>()?.Click();
    }

    /// <summary>Leads from the result of a battle to the lobby.</summary>
    protected void GoHome()
    {
        // The first press shows all rewards at once, if they are not there yet.
        Player.WaitUntil("presses to count", static () => !Pointer.AreKeysResting);
        if (Player.Sees("hurry"))
            Player.Tap(Key.Space);
        Player.Find("continue");
        // Without a next stage the button to continue leads home.
        Player.Press(Player.Sees("go home") ? "go home" : "continue");
        Player.WaitUntil("the lobby", () =>
        {
            // Some stages end with a story.
            SkipStory();
            return GlobalStates.currentMode == GlobalStates.Mode.LobbyMode && BaseLobbyMode.instance && !BaseLobbyMode.isInEnterNow;
        });
    }

    /// <summary>Closes the calendar that opens on each new day, and the campaign page of the first week.</summary>
    protected void TakePresents()
    {
        foreach (string page in (string[])["calendar", "campaign"])
        {
            Player.Find(page);
            Player.Press("ok");
            Player.WaitUntilGone(page);
        }
    }

    /// <summary>Presses a button twice, like an impatient player.</summary>
    protected void PressTwice(string what)
    {
        Player.Press(what);
        Pointer.Press();
        Player.Step();
        Pointer.Release();
        Player.Step();
    }

    protected void PressEnterOnAndOn()
    {
        for (int i = 0; i < 6; i++)
        {
            Player.Tap(Key.Enter);
            Player.Wait(0.7f);
        }
    }

    /// <summary>Presses a button that asks for a text, and answers.</summary>
    protected void Enter(string button, string text)
    {
        Player.Press(button);
        Player.Find("entry");
        Keys.Type(text);
        Player.Press("enter");
        Player.WaitUntilGone("entry");
    }

    /// <summary>The account as stored on the server.</summary>
    protected UserDataObject Stored => Own<UserDataObject>();

    /// <summary>A record that the server stores for the player.</summary>
    protected TRecord Own<TRecord>() where TRecord : class, new() =>
        Server.Parts.Database.Do(static work => work.Get<TRecord>(ClientData.instance.LocalDataCache!.seqID));

    /// <summary>Changes the player's account on the server; the client sees it with the next refresh.</summary>
    protected void ChangeAccount(Action<UserDataObject> change) => Server.Parts.Database.Do(work =>
    {
        UserDataObject account = work.Get<UserDataObject>(ClientData.instance.LocalDataCache!.seqID);
        change(account);
        return account;
    });

    /// <summary>Changes the player's account on the server, and shows it to a client in the lobby.</summary>
    protected void Give(Action<UserDataObject> change)
    {
        ChangeAccount(change);
        Finish(AccountRefresh.Run(force: true, withGuild: false, withNotices: false));
    }

    private void StartGame()
    {
        // Otherwise the game would complain in the afternoon of a clock that is ahead of the server's.
        Clock.SetNow(ServerClock.GetLocalNow());
        SystemConfig.LoadFromURL = true;
        Game.Prepare(new ContentFolder(ContentFolder));
        Game.PlayOn(WayToServer, Server.Keys);
        Game.Begin();
    }

    async Task IAsyncLifetime.DisposeAsync() => await Server.DisposeAsync();

    public override void Dispose()
    {
        FileManager.BuiltInText = texts;
        Label.FindCaption = captions;
        // Pictures that are still being drawn need the assets.
        BackgroundWork.AwaitAll(TimeSpan.FromSeconds(10));
        AssetStore.Clear();
        base.Dispose();
    }
}
