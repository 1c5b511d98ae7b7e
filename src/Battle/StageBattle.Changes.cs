using Vellmarch.Battle.Rules;
using Vellmarch.Shared.Tables;
using Turn = Vellmarch.Battle.Rules.GameState.Turn;

namespace Vellmarch.Battle;

/// <summary>
/// Units that turn into others for a while. One form is on the field; the former ones are kept in <see cref="BeforeUnits"/>.
/// </summary>
public partial class StageBattle
{
    /// <summary>The forms that units on the field have left: those that they come back to, and those kept for the next time.</summary>
    private IEnumerable<Unit> OtherForms =>
        BeforeUnits.Values.SelectMany(static forms => forms).Concat(Units.Select(static unit => unit.ChangedUnit).OfType<Unit>());

    public Unit? ChangeUnit(bool revert, Unit unit)
    {
        Unit? former = revert ? unit.BeforeUnit : null;
        if (unit.GetChangeData(revert) is not { } change || (revert && former is null))
            return null;

        // A form is set up once it has its partner and its weapon, and before anybody asks for its passive skill.
        bool isFresh = unit.ChangedUnit is null;
        if (revert && unit._change?.unitID == change.unitID)
            (unit.changeCDTime, isFresh) = (unit._change.CDTime, false);
        Unit form = former ?? unit.ChangedUnit ?? MakeForm(unit, change.unitID);
        unit.HandOverTo(form);
        if (isFresh)
            form.InitUnit(false);
        unit.HandOverConditionTo(form);
        if (!revert)
            (unit.ChangedUnit, form._revertChange, form.changeCount) = (form, unit._change, 0);

        if (!BeforeUnits.TryGetValue(unit.UniqueBattleFieldID, out List<Unit>? forms))
            BeforeUnits[unit.UniqueBattleFieldID] = forms = [];
        if (revert)
            forms.Remove(form);
        else
            forms.Add(unit);
        Units.Add(form);
        Units.Remove(unit);
        // The song goes on, since both forms have the same voice.
        if (IsSinging(unit))
            AliveTactics.StartSinging(AliveTactics.SongSKill!, form, AliveTactics.UseUnitPoint, AliveTactics.ActiveTurn);

        // The old form's auras end, those that reach the new one begin, and only buffs of these and of no aura are handed over.
        unit.HandleExitPassiveSkill();
        Rules.HandleDebutPassive();
        unit.MoveAllBuffToOther(form);
        Tell(new Happening.Changed(form.UniqueBattleFieldID, form.UnitID, form.HP, form.MaxHP, revert));
        return form;
    }

    private Unit MakeForm(Unit unit, int kind) => new(Rules)
    {
        UnitID = kind, Team = unit.Team, Lv = unit.Lv, initIdx = ++unitHeadCount, UniqueBattleFieldID = unit.UniqueBattleFieldID,
        ownerUID = unit.ownerUID, multiPlayDataIdx = unit.multiPlayDataIdx, isLeader = unit.isLeader,
        isBorrowed = unit.isBorrowed, miscFlag = unit.miscFlag,
        talent = unit.talent, temperament = unit.temperament, sympathy = GetSympathy(unit, kind), supporterUnit = unit.supporterUnit,
        gridPos = unit.gridPos, lastGridPos = unit.lastGridPos, facing = unit.facing, aiType = unit.aiType, aiRandom = unit.aiRandom,
    };

    /// <summary>What a form feels of its player's sympathies, which depends on its own passive skill.</summary>
    private Dictionary<int, int> GetSympathy(Unit unit, int kind)
    {
        IEnumerable<SympathyStatus>? all = unit.Side == Turn.Enemy
            ? quest.enemySympathy
            : Settings.playerData.ElementAtOrDefault(unit.multiPlayDataIdx)?.sympathy;
        return Rules.Data.GetUnitData(kind) is { } row ? UnitSaveData.GetSympathy(Rules.Data, row, all ?? []) : [];
    }

    /// <summary>Counts one turn for the changed units of a side; those whose time is over turn back.</summary>
    private void RevertUnitChange(Turn side)
    {
        foreach (Unit unit in Units.FindAll(unit => unit.Team == (int)side))
        {
            if (unit.AddChangeCount(1))
                ChangeUnit(revert: true, unit);
        }
    }

    /// <summary>Updates changed units when a later wave begins, which does not count as a turn.</summary>
    private void CQStartUnitChange()
    {
        foreach (Unit unit in Units.FindAll(static unit => unit.Side == Turn.Player && unit.IsChangeTimeUp()))
            ChangeUnit(revert: true, unit);
    }
}
