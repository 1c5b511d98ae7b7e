using Vellmarch.Client.Battle.Stage;

namespace Vellmarch.Tests.Play;

/// <summary>The legions, from the home page to the battle and back, on a server that replays all battles.</summary>
public class LegionTests : PlayTest
{
    private const int DrumSkin = 67;

    protected override bool BelievesVictories => false;

    private static UserDataObject Account => ClientData.instance.userData!;

    [Fact]
    public void A_new_player_hires_troops_places_them_and_brings_drum_skins_home()
    {
        EnterLobby();
        Player.Press("legion");
        Player.Press("to war");
        Player.Press("To the legions");
        Player.Find("Nobody placed yet");

        Player.Press("barracks");
        Player.Press("unlock 1");
        Player.WaitUntil("the first troops", static () => Account.corpsData is [{ id: 1 }]);
        for (int i = 1; i <= 5; i++)
        {
            Player.Press("hire 1");
            Player.Press("yes");
            Player.WaitUntil("a soldier", () => Account.corpsData![0].amount == i);
        }
        Assert.Equal(30 - 13, ClientData.instance.GetItemNum(DrumSkin));

        Player.Press("edit legions");
        Player.Press("place troops");
        for (int i = 0; i < 5; i++)
            Player.Press("PlusThick");
        Player.Press("take over");
        Player.WaitUntil("the legion", static () => Account.GetCorpsOfLegion(0)?.corps?.Count == 5);

        Player.Press("see missions");
        Player.Press("fight 11");
        Player.Press("confirm");
        Fight();
        Player.Find("Somebody Left the Gate Open");
        Assert.True(ClientData.instance.GetItemNum(DrumSkin) > 30 - 13);
        Assert.Equal(90, ClientData.Legion.legionStatus!.legionPoint);
    }

    /// <summary>Watches the battle to its end, and returns to the lobby.</summary>
    private void Fight()
    {
        Player.WaitUntil("the battle", static () => SceneController.ins?.Battle is not null);
        for (int i = 0; i < 600 && !Player.Sees("outcome"); i++)
            Player.Wait(0.5f);
        GoHome();
    }
}
