using Vellmarch.Client.Lobby;
using Vellmarch.Tests.Server;

namespace Vellmarch.Tests.Play;

public class ProfileTests : PlayTest
{
    private const int NearestTheDoor = 1;

    private static UserDataObject Account => ClientData.instance.userData!;

    [Fact]
    public void A_title_is_earned_claimed_worn_and_taken_off_on_the_first_day()
    {
        EnterLobby();
        LookAt(NearestTheDoor);
        Player.Find("Not yet");
        Player.Tap(Keys.Back);
        Player.Tap(Keys.Back);

        MarchOn();
        WinAndGoHome();
        LookAt(NearestTheDoor);
        int gems = Account.gem;
        Player.Press("act");
        Player.Press("ok");
        Assert.Equal(gems + 5, Account.gem);
        Player.Press("act");
        Player.WaitUntil("the title on the profile", static () => ClientData.instance.AvatarData!.titleID == NearestTheDoor);
        Player.Tap(Keys.Back);
        Assert.Equal("Nearest the Door", Player.TextOf("title"));
        Player.Press("titles");
        Player.Press($"title {NearestTheDoor}");
        Player.Press("act");
        Player.WaitUntil("no title", static () => Account.titleID < 0 && ClientData.instance.AvatarData!.titleID < 0);
    }

    [Fact]
    public async Task Others_see_what_a_player_changes_on_the_profile()
    {
        const int Teapot = 4;
        EnterLobby();
        using TestClient other = await new TestClient(Server.Address, Server.Keys).Join();
        Player.Press("profile");
        Player.Press("companion");
        int beside = Choose();
        Player.Press("lend another");
        int lent = Choose();
        Player.Press("other place");
        Player.Press($"theme_{Teapot}");
        Player.Press("keep");
        Player.Write("own words", "Will trade turnips.");
        // The account is refreshed while the player is still writing.
        BaseLobbyMode.instance!.RefreshUserData();
        Player.Wait(1);
        Player.Press("back");
        Player.Press("profile");
        Player.Press("keep words");
        Player.WaitUntil("the words", static () => ClientData.instance.AvatarData!.profileIntro == "Will trade turnips.");

        AvatarObject seen = (await other.Call("GetUserProfileData", new { otherPlayerUID = Account.UID })).Read<AvatarObject>();
        Assert.Equal((beside, lent, Teapot, "Will trade turnips."),
            (seen.displayUnit, seen.supportFriendUnit, seen.profileBackground, seen.profileIntro));

        int Choose()
        {
            int who = Account.units!.First(static unit => unit.id >= 2000).id;
            Player.Press($"unit {who}");
            Player.Press("act");
            Player.WaitUntilGone("purpose");
            return who;
        }
    }

    private void LookAt(int title)
    {
        Player.Press("profile");
        Player.Press("titles");
        Player.Press($"title {title}");
    }
}
