using Vellmarch.Client.Battle.Field;
using Vellmarch.Client.Battle.Stage;
using Vellmarch.Client.Lobby.Guilds;
using Vellmarch.Server.Guilds;
using static Vellmarch.Skin.Numbers;

namespace Vellmarch.Tests.Play;

/// <summary>The guild's cellar, from the guild's page to the battle and back, on a server that replays all visits.</summary>
public class CellarTests : PlayTest
{
    protected override bool BelievesVictories => false;

    /// <summary>Makes the player old enough, founds a guild, and opens its cellar.</summary>
    private void OpenCellar()
    {
        EnterLobby();
        ChangeAccount(static account =>
        {
            account.units!.ForEach(static unit => unit.exp = 100_000);
            account.gold = 100_000;
        });
        Routine founding = CoroutineHub.GetInstance().StartRoutine(CellarShots.FoundGuild());
        Player.WaitUntil("the guild", () => founding.IsDone);
        UIFrameManager.GoURL(DungeonStage.Cellar);
    }

    private GuildDungeon.Zone Zone => Server.Parts.Database.Do(static work =>
        Json.Copy(work.Get<GuildDungeon>(ClientData.instance.userData!.guildID!).zones.Find(static zone => zone.id == 1)!));

    private void GoDown()
    {
        Player.WaitUntil("the way down", static () => SceneObject.Find("go down")?.Get<Button>() is { Enabled: true });
        // It takes no visit: the key is still there.
        PressEnterOnAndOn();
        Player.Press("to battle");
        Player.WaitUntil("the battle", static () => SceneController.ins?.Battle.Ready.Any() == true);
        SceneController.ins!.IsAuto = true;
    }

    [Fact]
    public void What_a_visit_has_dealt_stays_with_the_boss()
    {
        OpenCellar();
        GoDown();
        int before = Zone.hp;
        Player.Limit = 600;
        string dealt = Player.TextOf("dealt");
        int left = Zone.hp;
        Assert.Equal($"-{Written(before - left)}", dealt);
        Assert.InRange(before - left, 1000, before);
        Player.Press("back");
        Player.Find("go down");
        Player.WaitUntil("the wounds", () => ClientData.Guild.Dungeon.GetGuildDungeonData(1)?.hp == left);
        Assert.Equal(1, ClientData.instance.userData!.DP);

        // Giving up counts as well, and the game may be closed before.
        GoDown();
        Player.Wait(20);
        SceneController.ins!.Ending.Retreat();
        Assert.NotEqual("", Player.TextOf("dealt"));
        Player.Press("back");
        Player.WaitUntil("no more ways down", static () => ClientData.instance.userData!.DP == 0);
        Assert.Empty(Zone.visitors);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Whoever_does_not_go_on_after_a_break_or_is_back_too_late_has_dealt_what_was_dealt(bool isLate)
    {
        OpenCellar();
        GoDown();
        int whole = Zone.hp;
        SeenUnit boss = SceneController.ins!.Figures.Select(static figure => figure.Unit)
            .MaxBy(static unit => unit.IsFoe ? unit.MaxHP : 0)!;
        Player.Limit = 600;
        Player.WaitUntil("a wound", () => boss.HP < boss.MaxHP);
        StartGameAgain();
        if (isLate)
        {
            (int stage, SavedStage save) = SavedBattle.Parse(SavedBattle.Read())!.Value;
            ((DungeonStage)save.Visit.Kind).Ends -= 3600;
            SavedBattle.Write(stage, save);
            Player.Press("begin");
            Player.Press("yes");
            Assert.NotEqual("", Player.TextOf("dealt"));
        }
        else
        {
            Player.Press("begin");
            Player.Press("no");
            Player.WaitUntil("the second question", () => Player.TextOf("text").StartsWith("Go up again?", StringComparison.Ordinal));
            Player.Press("yes");
            Player.Find("way on");
        }
        Assert.Empty(Zone.visitors);
        Assert.True(Zone.hp < whole);
    }

    [Fact]
    public void Another_member_finds_the_boss_as_wounded_as_it_was_left()
    {
        OpenCellar();
        string guild = ClientData.instance.userData!.guildID!;
        GoDown();
        Player.Limit = 600;
        Player.Find("dealt");
        int left = Zone.hp;

        PlayAs("member");
        EnterLobby();
        ChangeAccount(account =>
        {
            account.units!.ForEach(static unit => unit.exp = 100_000);
            (account.guildID, account.guildJob) = (guild, "member");
            account.knightGVETeam = new() { [TeamKind.GuildDungeon.KeyOf(0)] = [.. account.team!["t0"]!] };
        });
        Server.Parts.Database.Do(work =>
        {
            work.Get<GuildHall>(guild).members.Add(ClientData.instance.userData!.UID!);
            return true;
        });
        Routine looking = CoroutineHub.GetInstance().StartRoutine(CellarShots.FetchGuild());
        Player.WaitUntil("the guild", () => looking.IsDone);
        UIFrameManager.GoURL(DungeonStage.Cellar);
        GoDown();
        Assert.Equal(left, SceneController.ins!.Battle.Settings.units.Find(static unit => unit.ID == 3005)!.HP);
        Assert.Equal("", SceneObject.Find("sum")!.Get<Label>()!.Text);
    }
}
