using Vellmarch.Server.Rooms;
using Vellmarch.Shared.Requests;
using Vellmarch.Shared.Rules;
using ChatRoom = Vellmarch.Server.Chat.ChatRoom;
using InviteCode = Vellmarch.Server.Settings.InviteCode;

namespace Vellmarch.Tests.Server;

public class ChatTests : SmallWorld
{
    private sealed class Line : IRoomLine
    {
        public List<string> Heard { get; } = [];

        public void Push(string action, string message) => Heard.Add($"{action} {message}");

        public void Close() => Heard.Add("closed");
    }

    [Fact]
    public async Task Whoever_listens_hears_at_once_that_there_is_something_new()
    {
        using TestClient player = await Player(), friend = await Player();
        Line line = new();
        string token = Server.Parts.Listeners.Invite(friend.UID, room: 2);
        Assert.Equal(friend.UID, Server.Parts.Listeners.Enter(token, line));
        await friend.Ask(new CommitRoom { room = 1 });
        Assert.Null(Server.Parts.Listeners.Enter(token, new Line()));
        await player.Ask(new PostComment { msg = "Soup is ready.", room = 1 });
        Assert.Equal(["news \"post\""], line.Heard);
        await player.Ask(new Invite { target = friend.UID });
        Assert.Equal("news \"account\"", line.Heard[1]);
        Server.Parts.Listeners.Leave(line);
        await player.Ask(new DeleteFriend { target = friend.UID });
        Assert.Equal(2, line.Heard.Count);
    }

    [Fact]
    public async Task Whoever_has_invited_a_player_hears_that_they_have_come()
    {
        using TestClient host = await Player(), guest = await Client().Join();
        Line line = new();
        Server.Parts.Listeners.Enter(Server.Parts.Listeners.Invite(host.UID), line);
        string code = await host.Ask(new GetInviteCode());
        CreateAvatar figure = Json.Read<CreateAvatar>(Json.Write(Figure("Wren")))!;
        await guest.Ask(figure with { inviteCode = code });
        Assert.Equal(["news \"account\""], line.Heard);
        Assert.Contains((await Account(host)).eventQueue!, static news => news is { type: "newFriend", param: "Wren" });
    }

    [Theory, InlineData(0, false), InlineData(SocialLimits.WelcomeGuests, false), InlineData(0, true)]
    public async Task Guests_who_are_not_friends_at_once_ask_their_host_and_late_ones_are_told(int before, bool isListFull)
    {
        using TestClient host = await Player(), guest = await Client().Join();
        string code = await host.Ask(new GetInviteCode());
        Server.Parts.Database.Do(work =>
        {
            work.Get<InviteCode>(host.UID).guests = before;
            return work.Get<UserDataObject>(host.UID).friendCap = isListFull ? 0 : 30;
        });
        await guest.Ask(Json.Read<CreateAvatar>(Json.Write(Figure("Wren")))! with { inviteCode = code });
        bool isLate = before > 0, isFriend = !isLate && !isListFull;
        UserDataObject account = await Account(guest);
        Assert.Equal(isFriend, account.friends!.Contains(host.UID));
        Assert.Equal(isFriend ? 0 : 1, (await host.Call("CheckInvitation")).Read<List<InvitationObject>>().Count);
        Assert.Equal(isLate, account.eventQueue!.Exists(static news => news.type == "lateGuest"));
    }

    [Fact]
    public void Two_devices_of_a_player_listen_side_by_side()
    {
        Line[] lines = [new(), new(), new()];
        foreach (Line line in lines)
            Server.Parts.Listeners.Enter(Server.Parts.Listeners.Invite("U1"), line);
        Server.Parts.Listeners.Tell("U1", Listen.Account);
        Assert.Equal([["closed"], ["news \"account\""], ["news \"account\""]], lines.Select(static line => line.Heard));
    }

    [Fact]
    public async Task A_flood_of_news_is_heard_as_two()
    {
        Line line = new();
        Server.Parts.Listeners.Enter(Server.Parts.Listeners.Invite("U1"), line);
        for (int i = 0; i < 1000; i++)
            Server.Parts.Listeners.Tell("U1", Listen.Account);
        Assert.Single(line.Heard);
        for (int i = 0; i < 300 && line.Heard.Count < 2; i++)
            await Task.Delay(100);
        Assert.Equal(2, line.Heard.Count);
    }

    [Fact]
    public async Task Nobody_silences_a_room_with_many_accounts()
    {
        using TestClient player = await Player(), other = await Player(), third = await Player(), fourth = await Player();
        await player.Ask(new PostComment { msg = "Who comes along tonight?", room = 1 });
        Server.Parts.Database.Do(work =>
        {
            // The player has won a battle, and the others have written a lot.
            work.Remove<Vellmarch.Server.Accounts.Newcomer>(player.UID);
            work.Find<ChatRoom>(ChatRoom.Name(1))!.posts.AddRange(Enumerable.Repeat(new ChatPostObject { userID = other.UID }, 99));
            return true;
        });
        await other.Ask(new PostComment { msg = "Spam", room = 1 });
        List<ChatPostObject> posts = await player.Ask(new Fetch { room = 1 });
        Assert.Equal((100, "Who comes along tonight?", "Spam"), (posts.Count, posts[0].msg, posts[^1].msg));

        // A newcomer's question stays until somebody can answer it.
        Server.Parts.Database.Do(work =>
        {
            work.Find<ChatRoom>(ChatRoom.Name(1))!.posts.ForEach(post => post.userID = post.msg == "Spam" ? other.UID : player.UID);
            return true;
        });
        await third.Ask(new PostComment { msg = "What do you want?", room = 1 });
        Assert.Equal(["Spam", "What do you want?"], (await player.Ask(new Fetch { room = 1 })).TakeLast(2).Select(static post => post.msg));

        Server.Parts.Limits.Posts.AttemptAcquire("127.0.0.1", 17).Dispose();
        Assert.Equal("error_TalkingTooFast", await TalkOn(() => fourth.Call("PostComment", new { msg = "Spam", room = 1 })));
    }

    /// <summary>
    /// Says something again and again, with the pause that each player has to make, until the server refuses. What a household may say
    /// comes back in real time, so on a busy machine there may be room for a little more.
    /// </summary>
    private async Task<string?> TalkOn(Func<Task<TestClient.Reply>> say)
    {
        string? refusal = null;
        for (int i = 0; i < 20 && refusal is null; i++)
        {
            Time.Moment += TimeSpan.FromSeconds(30);
            refusal = (await say()).Error;
        }
        return refusal;
    }

    [Theory, InlineData(365, 0), InlineData(0, 365)]
    public async Task A_clock_that_was_ahead_neither_hides_posts_for_a_year_nor_announces_one_for_so_long(int atLook, int atPost)
    {
        using TestClient player = await Player(), other = await Player();
        DateTimeOffset right = Time.Moment;
        await other.Ask(new PostComment { msg = "Soup?", room = 1 });
        await Look(atLook);
        await Pass(right.AddDays(atPost).AddHours(1) - Time.Moment, player, other);
        await other.Ask(new PostComment { msg = "Soup!", room = 1 });
        await Pass(right.AddDays(1) - Time.Moment, player, other);
        Assert.True(await IsTold());
        await Look(1);
        Assert.False(await IsTold());

        async Task Look(int day)
        {
            await Pass(right.AddDays(day) - Time.Moment, player);
            await player.Ask(new CommitEvent { eventNames = [ChatRoom.NewPost] });
        }

        async Task<bool> IsTold() => (await Account(player)).eventQueue!.Exists(static news => news.type == ChatRoom.NewPost);
    }

    [Fact]
    public async Task A_letter_that_was_not_read_outlasts_the_friendship()
    {
        using TestClient player = await Player(), friend = await Player();
        await Befriend();
        await player.Ask(new PostComment { msg = "See you at the gate.", room = -1, target = friend.UID });
        await friend.Ask(new DeleteFriend { target = player.UID });
        await Befriend();
        Assert.Single(await friend.Ask(new Fetch { room = -1, target = player.UID }));
        await player.Ask(new DeleteFriend { target = friend.UID });
        Assert.Empty(await friend.Ask(new Fetch { room = -1, target = player.UID }));

        async Task Befriend()
        {
            await player.Ask(new Invite { target = friend.UID });
            await friend.Ask(new ReplyNewFriend { reply = ReplyNewFriend.Accept, target = player.UID });
        }
    }

    [Fact]
    public async Task Posts_tell_who_sent_them_whatever_the_client_says()
    {
        using TestClient player = await Player(), friend = await Player(), third = await Player();
        Task<TestClient.Reply> Say(string msg, int room = 1, string target = "") =>
            player.Call("PostComment", new { userID = friend.UID, name = "Somebody else", lv = 90, msg, room, target });
        async Task<List<ChatPostObject>> Read(TestClient who, int room = 1, string target = "") =>
            (await who.Call("Fetch", new { room, target })).Read<List<ChatPostObject>>();

        Assert.Null((await Say("Soup is ready.")).Error);
        ChatPostObject post = Assert.Single(await Read(friend));
        Assert.Equal((player.UID, "Wren", 1, "Soup is ready."), (post.userID, post.name, post.lv, post.msg));
        Assert.Equal("error_TalkingTooFast", (await Say("Now!")).Error);
        Time.Moment += TimeSpan.FromSeconds(30);
        Assert.Equal("error_OtherRoom", (await Say("Is anybody there?", room: 2)).Error);
        foreach (string nothing in (string[])["  ", "\u200d"])
            Assert.Equal("error_BadRequest", (await Say(nothing)).Error);

        Assert.Equal("error_NoFriend", (await Say("Psst.", -1, friend.UID)).Error);
        await player.Ask(new Invite { target = friend.UID });
        await friend.Ask(new ReplyNewFriend { reply = "accept", target = player.UID });
        Assert.Null((await Say(" Only\n[FF0000]for you.\u202e ", -1, friend.UID)).Error);
        Assert.True(await IsTold());
        Assert.Equal("Only (FF0000)for you.", Assert.Single(await Read(friend, -1, player.UID)).msg);
        Assert.False(await IsTold());
        Assert.Empty(await Read(third, -1, player.UID));
        // Whoever has many accounts cannot fill the disk with what they tell each other.
        Server.Parts.Limits.Letters.AttemptAcquire("127.0.0.1", 99).Dispose();
        Assert.Equal("error_TalkingTooFast", await TalkOn(() => Say("Psst.", -1, friend.UID)));

        Assert.Null((await third.Call("CommitRoom", new { room = 42 })).Error);
        Assert.Equal("error_BadRequest", (await third.Call("CommitRoom", new { room = 1000 })).Error);
        Assert.Equal(42, (await third.Call("GetUserData")).Read<UserDataObject>().room);

        async Task<bool> IsTold() => (await friend.Call("GetUserData")).Read<UserDataObject>()
            .eventQueue!.Exists(entry => entry.type == "newPost" && entry.param == player.UID);
    }
}
