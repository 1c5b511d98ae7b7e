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
}
