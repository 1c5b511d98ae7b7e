using Vellmarch.Client.Battle.Legions;
using Input = Vellmarch.Engine.Interface.Keys;

namespace Vellmarch.Client.Battle.Hud;

/// <summary>In legion battles, the panels of both legions replace those for the orders of single units.</summary>
public sealed partial class BattleHud
{
    /// <summary>The panels of a legion battle; null in other battles.</summary>
    private LegionBattleHud? legions;

    private const int Commanders = 2;

    private void AddLegions(LegionBattleController controller)
    {
        foreach (Widget orders in (Widget[])[Order, State, Boss, unitPlace, EndTurn, skip, waiting, Actions])
            orders.Hide();
        Children.Add(legions = new LegionBattleHud(stage, controller));
        // Below the panels that the player opens.
        legions.Object.Order = 0;
        legions.ShowSpirit();
        (keysPlace.Top, keysPlace.Bottom) = (null, new Edge(0, LegionBattleHud.KeysFoot));
        menuPlace.Top = new Edge(1, -LegionBattleHud.Head);
        Keys.ShowForLegions();
        Menu.LeaveOutAutomaticPlay();
    }

    /// <summary>Updates the state of both legions.</summary>
    public void ShowLegions()
    {
        legions?.ShowHealth();
        legions?.ShowSpirit();
    }

    private void ListenToCalls(LegionBattleHud panels)
    {
        if (Input.WentDown(Key.Space))
            ToggleAuto();
        for (int place = 0; place < Commanders; place++)
        {
            if (Input.WentDown(Key.Digit1 + place))
                panels.Call(place);
        }
    }

    private static void TogglePause(LegionBattleController controller)
    {
        if (controller.isPause)
            controller.Resume();
        else
            controller.Pause();
    }

    private void ShowPause(bool isPause) => (Keys.IsAuto, Keys.Auto.Icon) = (isPause, isPause ? "Play" : "Pause");
}
