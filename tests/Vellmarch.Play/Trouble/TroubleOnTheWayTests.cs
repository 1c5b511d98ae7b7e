using System.Net;
using Vellmarch.Client.Battle.Stage;
using Vellmarch.Client.Lobby;
using Vellmarch.Client.Lobby.Account;
using Vellmarch.Client.Lobby.Home;
using Vellmarch.Engine.Net;
using Vellmarch.Server.Accounts;
using Vellmarch.Session.Storage;
using Vellmarch.Shared.Requests;
using Vellmarch.Shared.Wire;

namespace Vellmarch.Tests.Play;

public class TroubleOnTheWayTests : PlayTest
{
    /// <summary>Buttons in the order in which a player would try them.</summary>
    private static readonly string[] WaysOn = ["skip", "ok", "yes", "begin", "enter", "female"];

    /// <summary>Cuts the connection the first few times that a command is sent.</summary>
    private sealed class BrokenLine(string command, int times) : DelegatingHandler(new SocketsHttpHandler())
    {
        private int left = times;

        public bool WasCut { get; private set; }

        public bool IsMended => left == 0;

        protected override Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken stop)
        {
            if (!request.RequestUri!.AbsolutePath.Contains(command, StringComparison.Ordinal) || left == 0)
                return base.SendAsync(request, stop);
            left--;
            WasCut = true;
            return left % 2 == 0
                ? Task.FromException<HttpResponseMessage>(new HttpRequestException("cut"))
                : Task.FromResult(new HttpResponseMessage(HttpStatusCode.ServiceUnavailable));
        }
    }

    [Theory]
    [InlineData("/config/")]
    [InlineData("GetClientInfo")]
    [InlineData("clientData.zip")]
    [InlineData("CreateSession")]
    [InlineData("GetFreeAcountID")]
    [InlineData("Login")]
    [InlineData("CreateAvatar")]
    [InlineData("GetUserData")]
    [InlineData("GetAvatarData")]
    [InlineData("GetActivityNow")]
    public void Wherever_the_line_is_cut_the_player_sees_a_way_on_and_gets_in(string command)
    {
        BrokenLine line = new(command, 3);
        Transfer.Route(line);
        for (int steps = 0; !IsInLobby; steps++)
        {
            Assert.True(steps < 1500, "The player does not get into the lobby.");
            GoOn();
        }
        Assert.True(line.WasCut);
        Player.WaitUntilGone("tip");
    }

    [Theory]
    [InlineData(Trouble.NotSent)]
    [InlineData(Trouble.Refused)]
    [InlineData(Trouble.Unheard)]
    [InlineData(Trouble.Garbled)]
    [InlineData(Trouble.Halved)]
    [InlineData(Trouble.Empty)]
    public void Whatever_happens_to_each_request_the_player_sees_a_way_on_and_gets_in(Trouble trouble)
    {
        SpoiltLine line = new(trouble);
        Transfer.Route(line);
        for (int steps = 0; !IsInLobby; steps++)
        {
            Assert.True(steps < 1500, $"The player does not get into the lobby: {string.Join(", ", Complaints.TakeLast(5))}");
            GoOn();
        }
        Assert.Contains("/CreateAvatar", line.Spoilt);
        Player.WaitUntilGone("tip");
    }

    [Fact]
    public void Who_has_waited_enough_for_the_lobby_goes_back_and_gets_in_later()
    {
        EnterLobby();
        StartGameAgain();
        Transfer.Route(new BrokenLine("GetUserData", int.MaxValue));
        Player.Press("begin");
        Player.Press("no");
        Player.Press("yes");
        Player.Find("begin");
        Transfer.Route(null);
        Player.Press("begin");
        Player.Press("settings");
        Assert.False(Player.Sees("tip"));
    }

    [Fact]
    public void Whose_account_has_moved_to_another_device_hears_it_on_the_way_into_the_lobby()
    {
        EnterLobby();
        MoveAccountAway();
        BaseLobbyMode.Renew();
        Player.Find(Caption.Get("error_AccountMoved"));
        Player.Press("ok");
        Player.Find("begin");
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Whose_account_moves_away_during_a_battle_hears_it_at_the_end_or_with_a_lunch(bool takesLunch)
    {
        EnterBattle();
        MoveAccountAway();
        if (takesLunch)
        {
            ClientData.instance.userData!.items = [new() { id = ItemDataObject.AutoPlay, num = 1 }];
            Player.Tap(Key.R);
            Player.Press("yes");
        }
        else
        {
            WeakenFoes(SceneController.ins!);
        }
        Player.Find(Caption.Get("error_AccountMoved"));
        Player.Press("ok");
        Player.Find("begin");
    }

    private void MoveAccountAway()
    {
        string account = ClientData.instance.userData!.UID!;
        Server.Parts.Database.Do(work =>
        {
            AccountBook.ChangeSecret(work, account, Credential.Make());
            TransferIds.UseUp(work, account);
            return true;
        });
        Server.Parts.Sessions.CloseAll(account);
    }

    [Fact]
    public void Who_has_waited_enough_for_a_page_goes_back_to_the_one_before()
    {
        EnterLobby();
        Transfer.Route(new BrokenLine("", int.MaxValue));
        // What hangs in the background is no reason to leave the lobby.
        BaseLobbyMode.instance!.StartRoutine(AccountRefresh.ForFriends());
        Player.Press("summon");
        Player.Find(Caption.Get("KeepWaiting"));
        Player.Press("no");
        Player.Find(Caption.Get("KeepWaiting"));
        Player.Press("yes");
        Player.Find("march on");
        Transfer.Route(null);
        Player.Press("summon");
        Player.Press("Open Bell");
        Assert.Equal(GlobalStates.Mode.LobbyMode, GlobalStates.currentMode);
    }

    [Fact]
    public void Who_has_waited_enough_for_the_legions_is_at_home_again()
    {
        EnterLobby();
        Transfer.Route(new BrokenLine("", int.MaxValue));
        Player.Press("legion");
        Player.Find(Caption.Get("KeepWaiting"));
        Player.Press("yes");
        Player.Find("march on");
    }

    [Theory]
    [InlineData("/shoppage/karma")]
    [InlineData("/shoppage/stalls/1")]
    [InlineData("/gachapage/")]
    [InlineData("/themespage/")]
    public void Who_has_waited_enough_for_a_place_on_the_way_is_back_where_they_stood(string place)
    {
        EnterLobby();
        PrepareNext();
        Player.Find("to battle");
        string[] before = [.. UIFrameManager.OpenPages.Select(static page => page.URL)];
        Transfer.Route(new BrokenLine("", int.MaxValue));
        UIFrameManager.GoAside(place);
        Player.Find(Caption.Get("KeepWaiting"));
        Player.Press("yes");
        Player.Wait(2);
        Transfer.Route(null);
        Player.Find("to battle");
        Assert.Equal(before.Order(), UIFrameManager.OpenPages.Select(static page => page.URL).Order());
    }

    [Fact]
    public void Who_has_waited_enough_for_a_window_closes_it()
    {
        EnterLobby();
        Transfer.Route(new BrokenLine("GetClubTerms", int.MaxValue));
        UIFrameManager.GoURL("/clubpage/");
        Player.Find(Caption.Get("KeepWaiting"));
        Player.Press("yes");
        Player.WaitUntil("the window to close", static () => !UIFrameManager.GetPageFromURL("/clubpage/").IsShown());
        Player.Find("march on");
    }

    [Fact]
    public void Who_waits_for_a_request_that_does_not_ask_by_itself_is_asked_too()
    {
        EnterLobby();
        TimeSpan patience = Player.Patience;
        Player.Patience = TimeSpan.FromMilliseconds(5);
        Transfer.Route(new SilentLine());
        BaseLobbyMode.OpenConnectingPage();
        BaseLobbyMode.instance!.StartRoutine(Session.Net.Server.AskQuietly(new GetSpellbook(), new()));
        Player.Find(Caption.Get("KeepWaiting"));
        Player.Press("yes");
        Player.Patience = patience;
        Transfer.Route(null);
        Player.Find("begin");
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void What_has_been_given_up_before_the_server_knew_the_companies_does_not_happen_later(bool isBattle)
    {
        EnterLobby();
        int gold = ClientData.instance.userData!.gold;
        if (isBattle)
            PrepareNext();
        string page = isBattle ? "to battle" : "march on";
        Player.Find(page);
        TimeSpan patience = Player.Patience;
        Player.Patience = TimeSpan.FromMilliseconds(5);
        Transfer.Route(new SilentLine());
        TeamCommits.Set(TeamKind.Quests, 0, TeamKind.Quests[ClientData.instance.userData, 0].Swap(0, 1).Team);
        if (isBattle)
            Player.Press("to battle");
        else
            Orders.Send(new BuyStuff { itemType = ShopItemType.Item, itemID = 14, itemCount = 1, currency = "" });
        Player.Find(Caption.Get("KeepWaiting"));
        Player.Press("yes");
        Player.Patience = patience;
        Transfer.Route(null);
        Player.WaitUntil("the server to know the companies", static () => !TeamCommits.IsWaiting);
        Player.Wait(10);
        // They stay on the page from which they gave the order.
        Player.Find(page);
        Assert.Equal(GlobalStates.Mode.LobbyMode, GlobalStates.currentMode);
        Assert.Equal(gold, ClientData.instance.userData!.gold);
    }

    [Fact]
    public void Whoever_marches_while_the_server_cannot_store_the_companies_learns_why_and_may_try_again()
    {
        EnterLobby();
        PrepareNext();
        bool fails = true;
        Transfer.Route(new SpoiltLine(Trouble.Failed) { IsLasting = true, Spoils = path => fails && path == "/CommitTeamData" });
        TeamCommits.Set(TeamKind.Quests, 0, TeamKind.Quests[ClientData.instance.userData, 0].Swap(0, 1).Team);
        Player.Press("to battle");
        Player.Find("ok");
        Assert.Contains(Caption.Get(Request.ServerFault), Player.TextOf("text"));
        fails = false;
        Player.Press("ok");
        Player.Press("to battle");
        Player.WaitUntil("the battle", static () => SceneController.ins is not null);
    }

    [Fact]
    public void A_silent_server_holds_up_nobody_for_long_who_wants_to_forget_an_account()
    {
        EnterLobby();
        StartGameAgain();
        Player.Press("account");
        TimeSpan patience = Player.Patience;
        Player.Patience = TimeSpan.FromMilliseconds(5);
        Transfer.Route(new SilentLine());
        Player.Press("forget account");
        Player.Limit = 20;
        Player.WaitUntil("the question", () => Player.Sees("yes"));
        Assert.Contains(Caption.Get("ClearAccount_noAnswer"), Player.TextOf("text"));
        Player.Press("no");
        Player.WaitUntilGone("no");

        // The account is not given away for one that cannot come.
        Player.Press("transfer");
        Player.Write("code", "any");
        Player.Press("take over");
        Player.WaitUntil("the answer", () => Player.Sees("ok"));
        Assert.Equal(Caption.Get("errorConnectFail"), Player.TextOf("text"));
        Player.Patience = patience;
    }

    /// <summary>Takes requests, and never answers.</summary>
    private sealed class SilentLine : HttpMessageHandler
    {
        protected override async Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken stop)
        {
            await Task.Delay(Timeout.Infinite, stop);
            throw new HttpRequestException("cut");
        }
    }

    [Fact]
    public void Who_has_waited_enough_for_supplies_does_not_set_out()
    {
        const int skill = 26;
        EnterLobby(static account =>
        {
            account.units!.Find(unit => unit.id == account.team!["t0"]![1])!.skill3 = skill;
            (account.AP, account.skills) = ("50", [new() { id = skill, num = 1 }]);
        });
        PrepareNext();
        Transfer.Route(new BrokenLine("GetActivityShopItems", int.MaxValue));
        Player.Press("to battle");
        Player.Find(Caption.Get("KeepWaiting"));
        Player.Press("yes");
        Transfer.Route(null);
        Player.WaitUntilGone("to battle");
        Player.Wait(10);
        Assert.Equal((GlobalStates.Mode.LobbyMode, 50), (GlobalStates.currentMode, ClientData.instance.userData!.GetAP()));
    }

    [Fact]
    public void Who_has_waited_enough_for_a_packed_lunch_fights_on()
    {
        EnterBattle();
        ClientData.instance.userData!.items = [new() { id = ItemDataObject.AutoPlay, num = 1 }];
        Transfer.Route(new BrokenLine("CommitAutoBattle", int.MaxValue));
        Player.Tap(Key.R);
        Player.Press("yes");
        Player.Find(Caption.Get("KeepWaiting"));
        Player.Press("yes");
        Player.Press("ok");
        Player.WaitUntil("orders", static () => SceneController.ins is { Input.CanOrder: true, IsAuto: false });
    }

    [Fact]
    public void Who_has_waited_enough_for_an_interrupted_battle_goes_back_and_finds_it_again()
    {
        EnterBattle();
        StartGameAgain();
        Player.Press("begin");
        Player.Find("yes");
        Transfer.Route(new BrokenLine("GetUserData", int.MaxValue));
        Player.Press("yes");
        Player.Find(Caption.Get("KeepWaiting"));
        Player.Press("yes");
        Player.Find("begin");
        Transfer.Route(null);
        Player.Press("begin");
        Player.Press("yes");
        Player.Press("skip");
        Player.WaitUntil("orders", static () => SceneController.ins is { Input.CanOrder: true });
    }

    [Fact]
    public void Whose_invitation_was_taken_back_hears_it_and_gets_in_with_the_new_one()
    {
        EnterLobby();
        WireKeys current = WireKeys.Current;
        WireKeys.Current = current with { RestKey = "former" };
        Player.Press("summon");
        Player.WaitUntil("the words", () => Player.TextOf("text") == Caption.Get("error_OldInvitation"));
        Player.Press("ok");
        Player.Find("Play on your own");
        WireKeys.Current = current;
        Player.Press("Try again");
        Player.Press("begin");
        Player.Find("way on");
    }

    [Fact]
    public void A_team_that_was_changed_while_the_line_was_cut_reaches_the_server_later()
    {
        EnterLobby();
        BrokenLine line = new("CommitTeamData", 3);
        Transfer.Route(line);
        Player.Press("units");
        Player.Press("unit 2036");
        Player.Press("join");
        Player.Press("back");
        Player.Find("notice");
        Player.WaitUntil("the server to know the team", () => line.IsMended && !TeamCommits.IsWaiting);
        StartGameAgain();
        Player.Press("begin");
        Player.Find("way on");
        Assert.DoesNotContain(2036, ClientData.instance.userData!.GetTeamList(-1)!);
    }

    private static bool IsInLobby => BaseLobbyMode.instance && !BaseLobbyMode.isInEnterNow
        && GlobalStates.currentMode == GlobalStates.Mode.LobbyMode
        && HomePage.instance.IsShown();

    private void GoOn()
    {
        if (Player.Sees("agree"))
        {
            Player.Press("agree");
            Player.Press("accept");
        }
        else if (Player.Sees("no code"))
        {
            Player.Press("no code");
        }
        else if (Player.Sees("create"))
        {
            Player.Press("random name");
            Player.Press("create");
        }
        else if (Player.Sees("Prologue") && Player.Sees("no"))
        {
            Player.Press("no");
        }
        else if (Array.Find(WaysOn, Player.Sees) is { } button)
        {
            Player.Press(button);
        }
        Player.Wait(0.5f);
    }
}
