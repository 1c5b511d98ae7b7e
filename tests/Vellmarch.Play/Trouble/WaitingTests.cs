using Vellmarch.Client.Lobby;
using Vellmarch.Engine.Net;

namespace Vellmarch.Tests.Play;

/// <summary>Countdowns and waiting times in the lobby.</summary>
public class WaitingTests : PlayTest
{
    private static UserDataObject Account => ClientData.instance.userData!;

    [Fact]
    public void A_point_spent_from_a_full_tank_takes_its_time_to_come_back()
    {
        EnterLobby();
        int full = Account.GetAPMax();
        Assert.Equal(full, Account.GetAP());
        Player.Wait(2);
        ActionPoints.Add(-5);
        Player.Wait(2);
        Assert.Equal(full - 5, Account.GetAP());
        Assert.InRange(ActionPoints.Remaining, 290, ActionPoints.PointTime);
    }

    [Fact]
    public void Points_come_back_in_time_however_long_the_frames_are()
    {
        EnterLobby();
        int full = Account.GetAP();
        Player.Wait(2);
        ActionPoints.Add(-5);
        // In a window, nothing moves further in a frame.
        Clock.LongestFrame = 0.1f;
        for (int i = 0; i < 4; i++)
            Loop.Step(4);
        Assert.InRange(ActionPoints.Remaining, 280, 285);
        // After such a pause the machine has slept, and only the server knows how many there are.
        Loop.Step(3600);
        Player.WaitUntil("all points", () => Account.GetAP() == full);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void The_progress_window_closes_when_other_players_have_come_or_cannot_come(bool isCut)
    {
        EnterLobby();
        BaseLobbyMode.instance!.OpenWindowPage("Friends", "Knocking at doors");
        Player.WaitUntil("the window", static () => BaseLobbyMode.isWindowOpen);
        if (isCut)
            Transfer.Route(new SpoiltLine(Trouble.NotSent) { IsLasting = true });
        CoroutineHub.GetInstance().StartRoutine(ClientData.Players.FetchUserData(["somebody"], null, false));
        Player.WaitUntil("the window to close", static () => !BaseLobbyMode.isWindowOpen);
    }
}
