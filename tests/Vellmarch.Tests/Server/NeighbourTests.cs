using Vellmarch.Shared.Account;

namespace Vellmarch.Tests.Server;

/// <summary>The people whom the server plays, as somebody meets them who is alone on it.</summary>
public class NeighbourTests : RealWorld
{
    private static async Task<List<ChatPostObject>> Room(TestClient player, int room = 1, string target = "") =>
        (await player.Call("Fetch", new { room, target })).Read<List<ChatPostObject>>();

    [Fact]
    public async Task Nobody_is_alone_on_the_first_day()
    {
        using TestClient player = await Player();
        UserDataObject account = await Account(player);
        Assert.Equal(3, account.friends!.Count);
        Assert.Contains(account.eventQueue!, static entry => entry.type == "newPost");
        GiftsListsObject letter = Assert.Single((await player.Call("ListGifts")).Read<List<GiftsListsObject>>());
        AvatarObject[] friends = await Task.WhenAll(account.friends.Select(async otherPlayerUID =>
            (await player.Call("GetUserProfileData", new { otherPlayerUID })).Read<AvatarObject>()));
        Assert.Contains(friends, friend => friend.name == letter.from);
        Assert.All(friends, static friend => Assert.NotEqual("", friend.profileIntro));
        List<ChatPostObject> posts = await Room(player);
        Assert.Equal(6, posts.DistinctBy(static post => post.msg).Count());
        Assert.Equal(posts.OrderBy(static post => post.createdAt), posts);

        // A month later there are more friends to be made, and there were letters to read.
        for (int day = 0; day < 30; day++)
        {
            Time.Moment += TimeSpan.FromDays(1);
            await player.OpenSession();
            await player.Login();
            await Account(player);
            foreach (InvitationObject invitation in (await player.Call("CheckInvitation")).Read<List<InvitationObject>>())
                Assert.Null((await player.Call("ReplyNewFriend", new { reply = "accept", target = invitation.owner })).Error);
        }
        Assert.InRange((await Account(player)).friends!.Count, 6, 12);
        Assert.InRange((await player.Call("ListGifts")).Read<List<GiftsListsObject>>().Count, 4, 20);
        Assert.InRange((await Room(player)).Count, 7, 20);
    }

    [Fact]
    public async Task They_answer_and_keep_quiet_while_players_talk()
    {
        using TestClient player = await Player();
        string friend = (await Account(player)).friends![0];
        await player.Call("PostComment", new { msg = "Still here?", room = -1, target = friend });
        Assert.Single(await Room(player, -1, friend));
        Time.Moment += TimeSpan.FromSeconds(40);
        Assert.Equal([player.UID, friend], (await Room(player, -1, friend)).Select(static post => post.userID));
        Assert.Equal(2, (await Room(player, -1, friend)).Count);

        Time.Moment += TimeSpan.FromMinutes(50);
        await player.Call("PostComment", new { msg = "Good evening.", room = 1 });
        int before = (await Room(player)).Count;
        Time.Moment += TimeSpan.FromMinutes(30);
        await Account(player);
        Assert.Equal(before, (await Room(player)).Count);
        Time.Moment += TimeSpan.FromMinutes(60);
        await player.OpenSession();
        await player.Login();
        await Account(player);
        Assert.Equal(before + 1, (await Room(player)).Count);
    }
}
