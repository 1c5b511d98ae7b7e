using Vellmarch.Battle.Rules;
using Turn = Vellmarch.Battle.Rules.GameState.Turn;

namespace Vellmarch.Battle;

/// <summary>
/// Units that turn into others for a while. One form stands on the field; the earlier ones wait in <see cref="BeforeUnits"/>.
/// </summary>
public partial class StageBattle
{
    public Unit? ChangeUnit(bool revert, Unit unit)
    {
        if (unit.GetChangeData(revert) is not { } data || (revert && unit.BeforeUnit is null))
            return null;
        if (!BeforeUnits.TryGetValue(unit.UniqueBattleFieldID, out var forms))
            BeforeUnits[unit.UniqueBattleFieldID] = forms = [];

        var form = revert ? unit.BeforeUnit! : unit.ChangedUnit ?? MakeForm(unit, data.unitID);
        if (revert)
            forms.Remove(form);
        else
            forms.Add(unit);
        Units.Add(form);
        Units.Remove(unit);

        // The voice is the same.
        if (IsSinging(unit))
            AliveTactics.StartSinging(AliveTactics.SongSKill!, form, AliveTactics.UseUnitPoint, AliveTactics.ActiveTurn);
        unit.HandleExitPassiveSkill();
        Rules.HandleDebutPassive();
        return form;
    }

    private Unit MakeForm(Unit unit, int kind) => new(Rules)
    {
        UnitID = kind, Team = unit.Team, Lv = unit.Lv, initIdx = ++unitHeadCount, UniqueBattleFieldID = unit.UniqueBattleFieldID,
        ownerUID = unit.ownerUID, multiPlayDataIdx = unit.multiPlayDataIdx, isLeader = unit.isLeader,
        talent = unit.talent, temperament = unit.temperament, supporterUnit = unit.supporterUnit,
        gridPos = unit.gridPos, lastGridPos = unit.lastGridPos, facing = unit.facing, aiType = unit.aiType, aiRandom = unit.aiRandom,
    };

    /// <summary>A turn passes for the changed units of a side; those whose time is up turn back.</summary>
    private void RevertUnitChange(Turn side)
    {
        foreach (var unit in Units.FindAll(unit => unit.Team == (int)side))
        {
            if (unit.AddChangeCount(1))
                ChangeForm(unit, isBack: true);
        }
    }

    /// <summary>The same when a later wave begins, which is no turn.</summary>
    private void CQStartUnitChange()
    {
        foreach (var unit in Units.FindAll(static unit => unit.Team == (int)Turn.Player && unit.IsChangeTimeUp()))
            ChangeForm(unit, isBack: true);
    }

    /// <summary>Gives the form that stands there now.</summary>
    private Unit? ChangeForm(Unit unit, bool isBack)
    {
        unit.UnitChange(isBack);
        if ((isBack ? unit.BeforeUnit : unit.ChangedUnit) is not { } form || !Units.Contains(form))
            return null;

        Tell(new Happening.Changed(form.UniqueBattleFieldID, form.UnitID, form.HP, form.MaxHP, isBack));
        return form;
    }
}
