using Vellmarch.Battle;
using Vellmarch.Battle.Rules;
using Vellmarch.Client.Battle.Field;
using Vellmarch.Client.Battle.Hud;
using Vellmarch.Client.Battle.Legions;

namespace Vellmarch.Client.Battle.Stage;

/// <summary>Legion battles, which run by themselves. The player may skip the rest of them.</summary>
public sealed partial class SceneController
{
    /// <summary>The turn that comes next while the first one is shown.</summary>
    private const int SecondTurn = 2;

    /// <summary>Leads a legion battle; null in other battles.</summary>
    public LegionBattleController? Legions { get; }

    /// <summary>Asks whether the rest of the battle shall be fought unseen. Meanwhile the battle pauses.</summary>
    public void UseLegionSkip()
    {
        if (Legions is not { isSkip: false } legions || Battle.IsOver)
            return;
        bool wasPaused = legions.isPause;
        legions.Pause();
        MessageBox.instance?.Show(Caption.Get("LegionSkip_Title"), Caption.Get("LegionSkip_Message"), Skip, GoOnWatching);

        void Skip()
        {
            legions.Skip();
            Cover();
        }

        void GoOnWatching()
        {
            if (!wasPaused)
                legions.Resume();
        }
    }

    /// <summary>Lists the effects on a unit that the player presses. The battle waits until the list is closed.</summary>
    private void ListenToPresses()
    {
        if (View.WasClicked && !StageHold.IsHeld && !IsSkipping && View.UnitUnderPointer(Figures) is { } figure)
            Hud.OpenEffects(figure.Unit);
    }

    /// <summary>Shows who of the troops cheers a legion on, with words of their own. What commanders cry is meant for a foe.</summary>
    internal IEnumerator ShowCheer(Happening.Cheered cheer)
    {
        bool isOurs = cheer.Side == GameState.Turn.Player;
        IEnumerable<int> troops = Figures.Where(figure => figure.Unit.IsFoe != isOurs).Select(static figure => figure.Unit.UnitID);
        // The battle has just begun with cut-ins of the commanders. Before the first blow a cheer brings its Spirit without another one.
        if (Battle.gameState.TurnCount <= SecondTurn || Speech.CryOut(troops) is not (var who, var words))
            yield break;
        string deed = Caption.Get(isOurs ? "CorpsAttackCutSceneTitle" : "CorpsAttackCutSceneTitle_foe", Caption.GetUnitName(who));
        // The words stand nowhere else, so they can be read at any speed.
        yield return Actions.CutIns.Show(
            who, null, words, cheer.Morale > 0 ? Caption.Get("CorpsAttackCutSceneInfo", $"{cheer.Morale}", deed) : deed,
            UnitCutScene.PlayTime + Popup.TimeToRead(words) * Clock.Scale);
    }

    /// <summary>Fights the rest of a legion battle behind the curtain, and shows who is left.</summary>
    private IEnumerator FightUnseen(LegionBattleController legions)
    {
        while (!isCovered)
            yield return null;
        legions.FinishUnseen();
        Save();
        foreach (UnitFigure figure in figures.Values.ToArray())
        {
            if (Battle.GetUnitFromUniqueBattleFeildID(figure.Unit.ID, includeDead: false, includeSupporter: false) is { } unit)
            {
                figure.Unit.HP = unit.HP;
                Refresh(figure);
            }
            else
            {
                figures.Remove(figure.Unit.ID);
                figure.Vanish();
            }
        }
        for (int side = 0; side < shownMorale.Length; side++)
            shownMorale[side] = Battle.GetMorale(side);
        // The battle counts on as soon as an exchange has begun.
        Hud.ShowTurn(Battle.gameState.TurnCount - 1);
        legions.ShowLegions();
    }
}
