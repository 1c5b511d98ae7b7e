using Vellmarch.Battle.Rules;
using Vellmarch.Shared.Tables;
using Turn = Vellmarch.Battle.Rules.GameState.Turn;

namespace Vellmarch.Battle;

/// <summary>
/// Units that turn into others for a while. One form is on the field; the former ones are kept in <see cref="BeforeUnits"/>.
/// </summary>
public partial class StageBattle
{
    public Unit? ChangeUnit(bool revert, Unit unit)
    {
        if (unit.GetChangeData(revert) is not { } data || (revert && unit.BeforeUnit is null))
            return null;
        if (!BeforeUnits.TryGetValue(unit.UniqueBattleFieldID, out List<Unit>? forms))
            BeforeUnits[unit.UniqueBattleFieldID] = forms = [];

        Unit form = revert ? unit.BeforeUnit! : unit.ChangedUnit ?? MakeForm(unit, data.unitID);
        if (revert)
            forms.Remove(form);
        else
            forms.Add(unit);
        Units.Add(form);
        Units.Remove(unit);

        // The song goes on, since both forms have the same voice.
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
                ChangeForm(unit, isBack: true);
        }
    }

    /// <summary>Updates changed units when a later wave begins, which does not count as a turn.</summary>
    private void CQStartUnitChange()
    {
        foreach (Unit unit in Units.FindAll(static unit => unit.Side == Turn.Player && unit.IsChangeTimeUp()))
            ChangeForm(unit, isBack: true);
    }

    /// <summary>Replaces a unit by its other form and returns that.</summary>
    private Unit? ChangeForm(Unit unit, bool isBack)
    {
        unit.UnitChange(isBack);
        if ((isBack ? unit.BeforeUnit : unit.ChangedUnit) is not { } form || !Units.Contains(form))
            return null;
        Tell(new Happening.Changed(form.UniqueBattleFieldID, form.UnitID, form.HP, form.MaxHP, isBack));
        return form;
    }
}
