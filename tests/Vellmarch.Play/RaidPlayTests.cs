using Vellmarch.Client.Battle.Stage;

namespace Vellmarch.Tests.Play;

/// <summary>Raids as a player meets them, with the real server.</summary>
public sealed class RaidPlayTests : PlayTest
{
    [Fact]
    public void A_player_alone_opens_a_raid_and_takes_neighbours_along()
    {
        EnterLobby();
        Player.Press("raid");
        Player.Press("tab Raid_open");
        Player.Press("create");
        Player.Find("place 1");
        Player.Press("start");
        Player.Press("yes");
        Player.WaitUntil("the battle", static () => SceneController.ins is { Input.CanOrder: true });
        Assert.Equal(4, SceneController.ins!.Battle.Settings.playerData.Count);
    }
}
