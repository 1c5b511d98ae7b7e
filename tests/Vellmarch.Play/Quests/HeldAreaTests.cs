using Vellmarch.Client.Lobby.Units;

namespace Vellmarch.Tests.Play;

/// <summary>Areas in which several teams hold a stage each.</summary>
public class HeldAreaTests : PlayTest
{
    private const int Stranger = 2001;

    private static Dictionary<string, List<int>> Holders => ClientData.instance.userData!.suppressComplete!;

    [Fact]
    public void A_company_stays_where_it_has_won_and_all_together_open_the_chest()
    {
        EnterLobby(static account =>
        {
            account.units!.AddRange([new() { id = Stranger }, new() { id = 2044 }]);
            account.HasWon(1, 2, 3);
            account.questComplete!["5101"] = [1, 1];
            (account.suppressTeam!["t1"], account.suppressSubTeam!["s1"]) = ([2044], [-1, -1, -1, -1, -1]);
            account.suppressComplete = new() { ["5101"] = [3, 1] };
        });
        Player.Press("quest");
        Player.Press("tab questtabpage_2");
        // A story introduces the area first.
        Player.Press("skip");
        Player.Press("stage 2");
        Player.Press("set out");
        Player.Press("to battle");
        WinBattle();
        Player.Tap(Key.Space);
        Player.Find("continue");
        // A stage that is held now cannot be repeated.
        Assert.False(Player.Sees("again"));
        Player.Press("continue");
        Player.WaitUntil("the lobby to know", static () => Holders["5101"] is [3, 1, 0]);
        Player.Find("held area");

        // Only an empty team is left for the third stage.
        Player.Press("stage 3");
        Player.Press("set out");
        Player.Press("place 1");
        Player.Press(UIFrameManager.GetPage<EditTeamPage>()!.Object.FindBelow($"unit {Stranger}")!.Get<Widget>()!);
        Player.Tap(Keys.Back);
        Assert.Equal([Stranger], TeamKind.Suppression[ClientData.instance.userData, 2].Front);
        Player.Press("to battle");
        WinAndGoHome();
        Player.Press("open the chest");
        Player.Press("ok");
        Player.WaitUntil("everybody to come home", static () => Holders["5101"] is [3, -1, -1, -1]);
        Assert.Contains(5101, ClientData.instance.userData!.suppressRewards!);
        Player.Press("area 5102");
        Player.Find("stage 1");
    }
}
