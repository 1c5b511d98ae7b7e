using Vellmarch.Client.App;
using Vellmarch.Client.Battle.Stage;
using Vellmarch.Client.Data;
using Vellmarch.Engine.Interface;

namespace Vellmarch.Tests.Play;

public class BattleTests : PlayTest
{
    private static SceneController Stage => SceneController.ins!;

    [Fact]
    public void The_first_stage_is_played_to_its_end_and_counts()
    {
        EnterLobby();
        Player.Press("march on");
        Player.Press("skip");
        Player.Find("end turn");
        Player.Press("skill 1");
        Assert.NotNull(Stage.Aimed);
        Player.Tap(Keys.Back);
        Assert.Null(Stage.Aimed);
        Player.Press("auto");
        while (!Player.Sees("go home"))
        {
            Assert.True(Stage.gameState.TurnCount <= 13, "The battle does not end.");
            if (Player.Sees("skip"))
                Player.Press("skip");
            Player.Wait(0.5f);
        }
        Assert.True(Player.TextOf("outcome") == "The lamps are lit", $"turn {Stage.gameState.TurnCount}: " + string.Join(", ", Stage.Units.Select(static unit => $"{unit.Row?.name} {unit.Team} {unit.HP}/{unit.MaxHP} atk {unit.Attack} def {unit.Deffence} at {unit.gridPos}")));
        int goldBefore = ClientData.instance.userData!.gold;
        Player.Press("go home");
        Player.WaitUntil("the lobby knows", static () => GlobalStates.currentMode == GlobalStates.Mode.LobbyMode && ClientData.instance.userData!.IsQuestPass(1, 1));
        Assert.True(ClientData.instance.userData!.gold > goldBefore);
        Player.Find("way on");
    }
}
