using Vellmarch.Battle.Rules;
using Vellmarch.Client.Battle.Stage;
using Vellmarch.Server.Arena;

namespace Vellmarch.Tests.Play;

/// <summary>The arena, from the home page to the battle and back, on a server that replays all rounds.</summary>
public class ArenaTests : PlayTest
{
    private const int FreshSocks = 11, RoundsOfADay = 5;

    protected override bool BelievesVictories => false;

    [Fact]
    public void A_won_round_brings_points_and_standing_and_leads_back_to_the_arena()
    {
        EnterLobby();
        Player.Press("arena");
        Player.Press("fight");
        Player.Press("no");
        ChangeAccount(static account => account.units!.ForEach(static unit => unit.exp = 500_000));
        Player.Press("fight");
        Player.Press("yes");
        FightOn();
        Assert.Equal("The lamps are lit", Player.TextOf("outcome"));
        GoHome();
        Player.WaitUntil("the new standing", static () => ClientData.Arena.myArenaData?.myScore == 12);
        Assert.Equal(RoundsOfADay - 1, ClientData.Arena.myArenaData!.dailyPKPoint);
        Assert.Equal((12, 1), (ClientData.instance.userData!.respectPoint, ClientData.instance.userData.totalWinCount));
        Player.Find("ranking");
    }

    [Fact]
    public void A_lost_round_brings_a_little_and_without_rounds_the_player_needs_socks()
    {
        EnterLobby();
        Player.Press("arena");
        Player.Press("fight");
        Player.Press("yes");
        Player.WaitUntil("the battle", static () => SceneController.ins?.Battle.Ready.Any() == true);
        foreach (Unit own in SceneController.ins!.Battle.Units.Where(static unit => unit.Side == GameState.Turn.Player))
            Assert.Contains(own.UnitID, ClientData.instance.userData!.arenaPVPTeam!["t0"]!);
        while (!SceneController.ins.Battle.IsOver)
        {
            if (SceneController.ins.Input.IsListening)
            {
                Player.Press("end turn");
                Player.Press("yes");
            }
            Player.Wait(0.5f);
        }
        Player.Press("ok");
        Player.WaitUntil("the new standing", static () =>
            GlobalStates.currentMode == GlobalStates.Mode.LobbyMode && ClientData.Arena.myArenaData?.myScore == 4);
        Assert.Equal(4, ClientData.instance.userData!.respectPoint);

        string player = ClientData.instance.userData.UID!;
        ChangeAccount(static account => account.items!.Add(new ObjectContainer { id = FreshSocks, num = 1 }));
        Server.Parts.Database.Do(work => work.Get<PvPStanding>(player).plays = 0);
        Player.Press("fight");
        Player.Press("yes");
        Player.Press("ok");
        Player.WaitUntil("no rounds", static () => ClientData.Arena.myArenaData!.dailyPKPoint == 0);
        ClientData.instance.userData!.items!.Add(new ObjectContainer { id = FreshSocks, num = 1 });
        Player.Press("fight");
        Player.Press("use");
        Player.Press("yes");
        Player.WaitUntilGone("use");
        Player.Find("5 rounds left");
        Assert.Equal(0, ClientData.instance.GetItemNum(FreshSocks));
    }

    private void FightOn()
    {
        Player.WaitUntil("the battle", static () => SceneController.ins?.Battle.Ready.Any() == true);
        SceneController.ins!.IsAuto = true;
        while (!Player.Sees("outcome"))
        {
            Assert.False(SceneController.ins.Battle.gameState.TurnCount > 15, "The battle does not end.");
            Player.Wait(0.5f);
        }
    }
}
