using System.Globalization;
using Vellmarch.Client.Battle.Stage;
using Vellmarch.Client.Lobby;
using Vellmarch.Client.Lobby.Social;
using Vellmarch.Client.Lobby.Units;
using Vellmarch.Engine.Net;
using Vellmarch.Server.Chat;
using Vellmarch.Server.Friends;
using Vellmarch.Server.Players;
using Vellmarch.Session.Storage;
using Vellmarch.Skin.Widgets;
using Vellmarch.Tests.Server;
using CommitRoom = Vellmarch.Shared.Requests.CommitRoom;
using CreateAvatar = Vellmarch.Shared.Requests.CreateAvatar;
using DeleteFriend = Vellmarch.Shared.Requests.DeleteFriend;
using Invite = Vellmarch.Shared.Requests.Invite;
using PostComment = Vellmarch.Shared.Requests.PostComment;

namespace Vellmarch.Tests.Play;

/// <summary>What players do together, each on a device of their own.</summary>
public class FriendsTests : PlayTest
{
    [Fact]
    public void Only_the_listed_requests_are_declined_together_and_a_double_click_declines_one()
    {
        EnterLobby();
        string player = ClientData.instance.userData!.UID!;
        string[] others = Server.Parts.Database.Do(work => work.Owners<AvatarObject>("owner <> @0 LIMIT 4", player).ToArray());
        Server.Parts.Database.Do(work => work.Get<Invitations>(player).waiting = [.. others.Select(one => new InvitationObject
        {
            owner = one, target = player, message = "Hello", objectId = one, createdAt = "2026-01-01", updatedAt = "2026-01-01",
        })]);
        OpenFolk("requests");
        Player.Write("search", Server.Parts.Database.Do(work => work.Get<AvatarObject>(others[0]).name!));
        Player.WaitUntilGone($"player {others[1]}");
        Player.Press("reject all");
        Player.WaitUntil("the refusal", () => Own<Invitations>().waiting.Count == others.Length - 1);

        SceneObject.Find("search")!.Get<TextInput>()!.Value = "";
        Player.Press($"player {others[1]}");
        Player.Press("away");
        Player.Wait(0.3f);
        Pointer.Press();
        Player.Step();
        Pointer.Release();
        Player.Wait(2);
        Assert.Equal(others.Length - 2, Own<Invitations>().waiting.Count);
    }

    [Fact]
    public void Two_players_find_each_other_by_number_and_talk_and_lend_companions()
    {
        PlayAs("first");
        EnterLobby();
        string first = ClientData.instance.userData!.UID!, number = ClientData.instance.userData.publicID!;
        ChangeAccount(static account =>
        {
            account.units![0].weapon = "heirloom";
            account.equipments = new() { [$"{account.units[0].id}"] = [new() { uuid = "heirloom", id = 213, lv = 3, jewelry = [] }] };
        });
        PlayAs("second");
        EnterLobby();
        string second = ClientData.instance.userData!.UID!;
        OpenFolk("find");
        Player.Write("number", Caption.Get("CopyUserIDResult", number));
        Player.Press("search");
        Player.Press($"player {first}");
        Player.Press("visit");
        ShownUnit leader = Player.Find("lent").Object.GetAllBelow<UnitsCard>().First().Who!;
        UnitDetailPage.Open(leader, [leader.Id]);
        Player.Press("UnitTab_arms");
        Player.Find(ClientData.instance.GetAnyName("weapon", 213));
        Assert.False(Player.Sees("change weapon"));
        Player.Press("back");
        Player.WaitUntilGone("weapon name");
        Player.Find("Lends to friends");
        Player.Press("back");
        Player.WaitUntilGone("Lends to friends");
        Player.Press("meet");
        Player.Press("yes");
        Player.Press("ok");

        PlayAs("first");
        Player.Press("begin");
        Player.Find("way on");
        OpenFolk("requests");
        Player.Press($"player {second}");
        Player.Press("meet");
        Player.WaitUntil("the friendship", () => ClientData.instance.userData!.friends!.Contains(second));
        Player.WaitUntilGone($"player {second}");
        OpenFolk("friends");
        Player.Press($"player {second}");
        Player.Press("meet");
        Player.Write("something", "The [FF0000]soup is ready.");
        Player.Press("say");
        Player.Find("The (FF0000)soup is ready.");

        PlayAs("second");
        Player.Press("begin");
        Player.Find("way on");
        OpenFolk("friends");
        Player.Find("Wrote to you");
        Player.Press($"player {first}");
        Player.Press("meet");
        Player.Find("The (FF0000)soup is ready.");
        Player.Press("back");
        Player.Press($"player {first}");
        Player.Press("back");
        LetLend(first, 1);
        PrepareNext();
        Player.Press("place 4");
        Player.Press($"player {first}");
        Player.Press("ask along");
        // The second press of a double click doesn't set out.
        Pointer.Press();
        Pointer.Release();
        Player.Wait(0.2f);
        // Meanwhile the friend lends somebody else, who goes along instead.
        LetLend(first, 0);
        Player.Press("to battle");
        Player.Press("ok");
        Player.Press("to battle");
        Player.Press("skip");
        Player.WaitUntil("the battle", static () => SceneController.ins is not null);
        Assert.Equal(("heirloom", 3), Assert.Single(SceneController.ins!.Battle.Units, unit => unit.ownerUID == first).weapon is { } lent
            ? (lent.uuid, lent.lv) : default);
    }

    private void LetLend(string player, int place) => Server.Parts.Database.Do(work =>
        work.Get<AvatarObject>(player).supportFriendUnit = work.Get<UserDataObject>(player).units![place].id);

    [Fact]
    public void Who_was_invited_has_a_friend_from_the_first_day()
    {
        PlayAs("first");
        EnterLobby();
        string first = ClientData.instance.userData!.UID!;
        OpenFolk("find");
        Player.Press(Player.Find("your code").Object.FindBelow("copy")!.Get<Button>()!);
        string code = Keys.Clipboard.Get();
        PlayAs("second");
        EnterLobby(invitation: code);
        Assert.Contains(first, ClientData.instance.userData!.friends!);
        Assert.All((string[])[first, ClientData.instance.userData.UID!], player => Assert.Contains(
            Server.Parts.Database.Do(work => work.Get<GiftBox>(player).gifts), static gift => gift.from == "The road"));

        PrepareNext();
        SpoiltLine line = new(Trouble.NotSent) { Spoils = static path => path.Contains("FetchUserData", StringComparison.Ordinal) };
        Transfer.Route(line);
        Player.Press("place 4");
        Player.Find($"player {first}");
        Assert.NotEmpty(line.Spoilt);
    }

    [Fact]
    public void Enter_sends_a_line_and_the_next_one_can_be_typed_at_once()
    {
        EnterLobby();
        OpenFolk("chat");
        Player.Write("something", "Anybody home?");
        Player.Tap(Key.Enter);
        Keys.Type("Hello");
        Player.Find("Said.");
        Player.Tap(Key.Enter);
        // The complaint that it is too early gets the keys, and gives them back.
        Player.Find("ok");
        Player.Tap(Key.Enter);
        Player.WaitUntilGone("ok");
        Keys.Type("?");
        Player.Step();
        Assert.Equal("Hello?", Written());

        // What is refused comes back, and nothing is lost that was written meanwhile.
        Player.Wait(31);
        Server.Parts.Database.Do(static work => work.Get<UserDataObject>(ClientData.instance.userData!.UID!).room++);
        Player.Tap(Key.Enter);
        Keys.Type("Anybody?");
        Player.Press("ok");
        Assert.Equal("Hello? Anybody?", Written());

        string Written() => Player.Find("something").Object.Get<TextInput>()!.Value;
    }

    /// <summary>The server carries out every request, but the first reply to each is lost.</summary>
    [Fact]
    public void Nothing_is_said_or_asked_twice_when_answers_get_lost()
    {
        EnterLobby();
        UserDataObject account = ClientData.instance.userData!;
        int room = account.room, before = account.friends!.Count;
        OpenFolk("chat");
        Player.Find("say");
        Transfer.Route(new SpoiltLine(Trouble.Unheard));
        Player.Write("something", "Anybody home?");
        Player.Press("say");
        Player.Find("Said.");
        Assert.Single(
            Server.Parts.Database.Do(work => work.Get<ChatRoom>(ChatRoom.Name(room)).posts), static post => post.msg == "Anybody home?");

        OpenFolk("find");
        Player.Press("meet");
        Player.Press("yes");
        Player.Press("ok");
        Player.WaitUntil("a new friend", () => ClientData.instance.userData!.friends!.Count == before + 1);
        OpenFolk("friends");
        Player.Press("away");
        Player.Press("yes");
        Player.WaitUntil("the parting", () => ClientData.instance.userData!.friends!.Count == before);
        OpenFolk("requests");
        Player.Press("meet");
        Player.WaitUntil("the one who had asked", () => ClientData.instance.userData!.friends!.Count == before + 1);
        Player.Find("Nobody is waiting at the gate.");
    }

    [Fact]
    public void Whoever_is_befriended_on_their_profile_asks_no_more()
    {
        EnterLobby();
        OpenFolk("requests");
        Player.Press("visit");
        Player.Find("add friend");
        int friends = CountFriends();
        Player.Press("add friend");
        Player.Press("yes");
        Player.Press("ok");
        Assert.Equal(friends + 1, CountFriends());
        // They part beside the chat, and could begin anew.
        foreach (string key in (string[])["talk", "away", "yes", "ok", "back"])
            Player.Press(key);
        Player.Find("add friend");
        Assert.Equal(friends, CountFriends());
        Player.Press("back");
        Player.Find("Nobody is waiting at the gate.");

        int CountFriends() => int.Parse(Player.TextOf("Profile_friendCount"), CultureInfo.InvariantCulture);
    }

    /// <summary>Brings a player into the lobby who has a friend on another device.</summary>
    private async Task<TestClient> EnterWithFriend()
    {
        TestClient friend = await new TestClient(Server.Address, Server.Keys).Join();
        await friend.Ask(new CreateAvatar
        {
            name = "Wren", faceID = 3, hairID = 3, hairColorID = 1, skinColorID = 1, eyesColorID = 1, gender = 0,
        });
        EnterLobby();
        string player = ClientData.instance.userData!.UID!;
        Server.Parts.Database.Do(work => work.Get<UserDataObject>(friend.UID).friends = [player]);
        Give(account => account.friends = [friend.UID]);
        return friend;
    }

    /// <summary>Friends who wait for each other do so at home, where nothing else would fetch the account.</summary>
    [Fact]
    public async Task Who_waits_at_home_sees_at_once_that_a_friend_has_written_and_until_it_is_read()
    {
        using TestClient friend = await EnterWithFriend();
        Player.Wait(1);
        await friend.Ask(new PostComment { msg = "The soup is ready.", room = -1, target = ClientData.instance.userData!.UID! });
        Player.WaitUntil("the mark", static () => PrivateWords.Count == 1);
        OpenFolk("chat");
        Player.Find("Quiet in here. You could change that.");
        Player.Wait(1);
        Assert.Equal((0, 1), (ClientFlag.Get("newPost"), PrivateWords.Count));
        // A battle may lie between.
        BaseLobbyMode.Renew();
        Player.Wait(1);
        Player.WaitUntil("the mark again", static () => ClientFlag.Get("newPost") == 0);
    }

    [Fact]
    public async Task Letters_are_new_on_every_device_until_one_has_read_them()
    {
        using TestClient friend = await EnterWithFriend();
        string player = ClientData.instance.userData!.UID!;
        Player.Wait(1);
        await friend.Ask(new PostComment { msg = "The soup is ready.", room = -1, target = player });
        Player.WaitUntil("the mark", static () => PrivateWords.Count == 1);
        OpenFolk("chat");
        Player.Find("Quiet in here. You could change that.");
        Player.Wait(1);
        Assert.Contains(Stored.eventQueue!, news => news.type == RoomTalk.NewPost && news.param == friend.UID);
        // Another device of the player's reads it.
        Give(static account => account.eventQueue = []);
        Assert.Equal((1, 0), (ClientFlag.Get("newPost"), PrivateWords.Count));
    }

    [Fact]
    public async Task Whoever_reads_a_letter_has_not_heard_what_was_said_in_the_room()
    {
        using TestClient friend = await EnterWithFriend();
        (string player, int room) = (ClientData.instance.userData!.UID!, ClientData.instance.userData.room);
        OpenFolk("friends");
        Player.Wait(1);
        Server.Parts.Database.Do(work => work.Get<ChatRoom.LastLook>(player).time = default);
        Server.Parts.Database.Do(work => work.Get<ChatRoom>(ChatRoom.Name(room)).posts =
            [new() { userID = friend.UID, name = "Wren", msg = "Anybody home?", room = room, createdAt = "2026-01-01T00:00:00" }]);
        await friend.Ask(new PostComment { msg = "The soup is ready.", room = -1, target = player });
        Player.WaitUntil("both marks", static () => (UnreadInRoom, PrivateWords.Count) == (1, 1));
        Player.Press($"player {friend.UID}");
        Player.Press("meet");
        Player.Find("The soup is ready.");
        Player.WaitUntil("one mark to go", static () => PrivateWords.Count == 0);
        Player.Wait(1);
        Assert.Equal((1, 0), (UnreadInRoom, ClientFlag.Get("newPost")));
    }

    [Fact]
    public async Task Marks_lead_to_the_tab_with_the_news_and_go_out_when_they_were_answered_elsewhere()
    {
        using TestClient stranger = await EnterWithFriend();
        string player = ClientData.instance.userData!.UID!;
        Server.Parts.Database.Do(work => work.Get<UserDataObject>(stranger.UID).friends = []);
        Give(static account => (account.friends, account.eventQueue) = ([], []));
        OpenFolk("friends");
        Player.Press("home");
        Player.Wait(1);
        await stranger.Ask(new Invite { target = player, message = "" });
        Player.WaitUntil("the mark of the request", static () => ClientFlag.IsNew("newRequest"));
        // Another device of the player's has declined it.
        Server.Parts.Database.Do(work => work.Get<Invitations>(player).waiting = []);
        Give(static account => account.eventQueue = []);
        Assert.False(ClientFlag.IsNew("newRequest"));
        Give(static account => account.eventQueue = [new() { type = "newRequest", param = "" }]);

        Server.Parts.Database.Do(work => work.Get<ChatRoom.LastLook>(player).time = default);
        await stranger.Ask(new CommitRoom { room = ClientData.instance.userData.room });
        await stranger.Ask(new PostComment { msg = "Anybody home?", room = ClientData.instance.userData.room, target = "" });
        Give(static _ => { });
        Assert.True(ClientFlag.IsNew("newPost"));
        Player.Press("friends");
        Player.Find("tab Social_chat");
        Player.WaitUntil("the mark on the chat", static () => UnreadInRoom == 1);
        Player.WaitUntil("that of somebody who is gone to go", static () => !ClientFlag.IsNew("newRequest"));
        Player.Press("tab Social_chat");
        Player.Find("Anybody home?");
        Player.WaitUntil("the marks to go", static () => UnreadInRoom == 0 && !ClientFlag.IsNew("newPost"));
    }

    private static int UnreadInRoom => SceneObject.Find("tab Social_chat")!.FindBelow("news")!.Get<CountBadge>()!.Count;

    [Fact]
    public async Task The_last_words_of_a_friend_who_has_parted_can_be_read()
    {
        using TestClient friend = await EnterWithFriend();
        string player = ClientData.instance.userData!.UID!;
        Player.Wait(1);
        await friend.Ask(new PostComment { msg = "The key lies under the mat.", room = -1, target = player });
        Player.WaitUntil("the mark", static () => PrivateWords.Count == 1);
        await friend.Ask(new DeleteFriend { target = player });
        OpenFolk("friends");
        Player.WaitUntil("the parting", () => !ClientData.instance.userData!.friends!.Contains(friend.UID));
        Player.Press($"player {friend.UID}");
        Player.Press("meet");
        Player.Find("The key lies under the mat.");
        Player.Wait(2);
        Player.Find("The key lies under the mat.");
        Player.Press("back");
        Player.WaitUntilGone($"player {friend.UID}");
        Assert.Equal((1, 0), (ClientFlag.Get("newPost"), PrivateWords.Count));
    }

    /// <summary>Whoever is writing to a friend goes on typing for a moment when the friendship ends.</summary>
    [Fact]
    public async Task Words_for_a_friend_who_has_just_parted_are_told_to_nobody_else()
    {
        using TestClient friend = await EnterWithFriend();
        UserDataObject account = ClientData.instance.userData!;
        OpenFolk("friends");
        Player.Press($"player {friend.UID}");
        Player.Press("meet");
        Player.Write("something", "The key lies ");
        await friend.Ask(new DeleteFriend { target = account.UID! });
        Player.Find("Only friends can talk in private.");
        Keys.Type("under the mat.");
        Player.Tap(Key.Enter);
        Player.WaitUntilGone("ok");
        Player.Find($"Room {account.room}");
        Player.Wait(2);
        Assert.Empty(Server.Parts.Database.Do(work => work.Get<ChatRoom>(ChatRoom.Name(account.room)).posts));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public async Task Words_of_a_friend_leave_no_mark_once_they_are_read(bool isChatOpen)
    {
        using TestClient friend = await EnterWithFriend();
        string player = ClientData.instance.userData!.UID!;
        OpenFolk("friends");
        Player.Press($"player {friend.UID}");
        Player.Press("meet");
        Player.Find("Quiet in here. You could change that.");
        if (!isChatOpen)
            Player.Press("back");
        Player.Wait(1);
        TimeSpan patience = Player.Patience;
        Player.Patience = TimeSpan.FromMilliseconds(5);
        Transfer.Route(new SlowAccounts());
        await friend.Ask(new PostComment { msg = "The soup is ready.", room = -1, target = player });
        if (!isChatOpen)
            Player.Press("tab Social_chat");
        Player.Find("The soup is ready.");
        Player.Patience = patience;
        Player.Wait(1);
        Assert.Equal((1, 0), (ClientFlag.Get("newPost"), PrivateWords.Count));
    }

    [Fact]
    public async Task A_friend_is_introduced_beside_the_chat_as_they_are_now()
    {
        using TestClient friend = await EnterWithFriend();
        OpenFolk("friends");
        Player.Press($"player {friend.UID}");
        Player.Press("meet");
        Player.Find("Quiet in here. You could change that.");
        Player.Press("back");
        Server.Parts.Database.Do(work => work.Get<AvatarObject>(friend.UID).profileIntro = "I have moved.");
        Transfer.Route(new SlowAccounts());
        Player.Press("tab Social_chat");
        Player.Find("I have moved.");
    }

    [Fact]
    public void Friends_are_listed_by_the_hundred_and_by_their_level()
    {
        EnterLobby();
        // Most of these accounts no longer exist.
        Give(
            static account => account.friends = [.. Enumerable.Range(0, 97).Select(static i => $"gone{i}"), "U1", "U3", "U2", "U4"]);
        Player.Find("way on");
        OpenFolk("friends");
        // The friend with the highest level is first in the list, and is introduced.
        Player.Find("Lv 15");
        Player.Press("Tab_1");
        Player.Press("player U4");
        Player.WaitUntilGone("player U1");
        // A search finds those of all hundreds.
        Player.Write("search", "m");
        Player.Find("player U1");
        Player.Tap(Key.Backspace);
        Player.WaitUntilGone("player U1");
    }

    [Fact]
    public void Rooms_have_numbers_and_the_player_stays_where_there_is_none()
    {
        EnterLobby();
        OpenFolk("chat");
        GoToRoom("42");
        Player.Find("Room 42");
        GoToRoom("0");
        Player.Press("ok");
        Player.Find("Room 42");
        Assert.Equal(42, Server.Parts.Database.Do(static work => work.Get<UserDataObject>(ClientData.instance.userData!.UID!).room));
    }

    [Fact]
    public void Words_for_a_friend_do_not_wait_in_the_field_of_the_public_room()
    {
        EnterLobby();
        Give(static account => account.friends = ["U1"]);
        OpenFolk("friends");
        Player.Press("player U1");
        Player.Press("meet");
        Player.Write("something", "Nobody else may know.");
        Give(static account => account.friends = []);
        OpenFolk("friends");
        OpenFolk("chat");
        Player.Find("Only friends can talk in private.");
        Player.Find("Room 1");
        Assert.Equal("", Player.Find("something").Object.Get<TextInput>()!.Value);
    }

    /// <summary>A line on which accounts, which are long, arrive after the short answers to later requests.</summary>
    private sealed class SlowAccounts() : DelegatingHandler(new SocketsHttpHandler())
    {
        protected override async Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken stop)
        {
            HttpResponseMessage reply = await base.SendAsync(request, stop);
            if (request.RequestUri!.AbsolutePath is "/GetUserData" or "/FetchUserData")
                await Task.Delay(500, stop);
            return reply;
        }
    }

    private void GoToRoom(string number)
    {
        Player.Press("change room");
        Player.Find("text input");
        Keys.Type(number);
        Player.Press("yes");
    }

    /// <param name="tab">The name of the tab in its address.</param>
    private void OpenFolk(string tab)
    {
        if (!Player.Sees("tab Social_find"))
            Player.Press("friends");
        Player.Find("tab Social_find");
        Player.Press("tab Social_" + tab);
    }
}
