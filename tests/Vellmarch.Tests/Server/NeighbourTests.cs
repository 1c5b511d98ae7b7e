using Vellmarch.Server.People;

namespace Vellmarch.Tests.Server;

/// <summary>The players that the server plays, as a player meets them who is alone on it.</summary>
public class NeighbourTests : RealWorld
{
    [Fact]
    public async Task Nobody_is_alone_on_the_first_day_and_more_ask_to_be_friends_later()
    {
        using TestClient player = await Player();
        UserDataObject account = await Account(player);
        Assert.Equal(3, account.friends!.Count);
        foreach (string otherPlayerUID in account.friends)
            Assert.NotEqual("", (await player.Call("GetUserProfileData", new { otherPlayerUID })).Read<AvatarObject>().profileIntro);

        for (int day = 0; day < 30; day++)
        {
            await Pass(TimeSpan.FromDays(1), player);
            await Account(player);
            foreach (InvitationObject invitation in (await player.Call("CheckInvitation")).Read<List<InvitationObject>>())
                Assert.Null((await player.Call("ReplyNewFriend", new { reply = "accept", target = invitation.owner })).Error);
        }
        Assert.InRange((await Account(player)).friends!.Count, 6, 12);
    }

    [Fact]
    public async Task Whoever_was_away_for_a_year_finds_friends_who_were_here_lately()
    {
        using TestClient player = await Player();
        await Account(player);
        await Pass(TimeSpan.FromDays(365), player);
        List<string> friends = (await Account(player)).friends!;
        long[] visits = Server.Parts.Database.Do(work => friends.Select(uid => work.Get<UserDataObject>(uid).lastAPUpdate).ToArray());
        Assert.All(visits, visit => Assert.InRange(Time.Moment.ToUnixTimeSeconds() - visit, 0, 3 * 24 * 3600));
    }

    [Fact]
    public async Task Neighbours_introduce_themselves_in_the_words_that_the_world_has_today()
    {
        const string Former = "Words of before the translation.";
        using TestClient player = await Player();
        List<string> friends = (await Account(player)).friends!;
        Server.Parts.Database.Do(work =>
        {
            friends.ForEach(uid => work.Get<AvatarObject>(uid).profileIntro = Former);
            return true;
        });
        await Pass(TimeSpan.FromHours(1), player);
        await Account(player);
        Assert.All(Server.Parts.Database.Do(work => friends.Select(uid => work.Get<AvatarObject>(uid).profileIntro).ToArray()),
            static intro => Assert.False(intro is null or "" or Former, intro));
    }

    [Theory, InlineData("new in the world"), InlineData("lost, as their records could not be read")]
    public async Task Whoever_begins_is_welcomed_though_the_nearest_neighbours_had_no_accounts(string why)
    {
        bool areNew = why.StartsWith("new", StringComparison.Ordinal);
        using TestClient player = await Player(), late = await Player();
        List<string> nearest = (await Account(player)).friends!;
        Server.Parts.Database.Do(work =>
        {
            nearest.ForEach(work.Remove<UserDataObject>);
            if (areNew)
                work.All<Neighbours.Village>("1 = 1").Single().made.Clear();
            return true;
        });
        List<string> friends = (await Account(late)).friends!;
        Assert.Equal((3, areNew ? 3 : 0), (friends.Count, friends.Intersect(nearest).Count()));
    }
}
