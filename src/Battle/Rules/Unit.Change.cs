using Vellmarch.Shared.Tables;

namespace Vellmarch.Battle.Rules;

/// <summary>
/// Units that turn into another kind for a while. The two forms are two units with one battle id; only one of them is on the field.
/// </summary>
public sealed partial class Unit
{
    private bool hadSetupfirstChangeCDTime;

    /// <summary>What the unit can turn into.</summary>
    public UnitChangeData? _change { get; private set; }

    /// <summary>For a changed form: the change that led to it.</summary>
    public UnitChangeData? _revertChange { get; set; }

    /// <summary>The other form, kept for the next time.</summary>
    public Unit? ChangedUnit { get; set; }

    /// <summary>The form that this one came from: the one before it in the battle's history, or else the latest.</summary>
    public Unit? BeforeUnit =>
        Battle.BeforeUnits.GetValueOrDefault(UniqueBattleFieldID)?.TakeWhile(form => form != this).LastOrDefault();

    /// <summary>Turns spent in the changed form.</summary>
    public int changeCount { get; set; }

    /// <summary>Turns until the unit can change again.</summary>
    public int changeCDTime { get; set; }

    public UnitChangeData? GetChangeData(bool revert) => revert ? _revertChange : _change;

    /// <summary>Turns until the unit changes back.</summary>
    public int GetChangeCountDown() => _revertChange is null ? 0 : _revertChange.turn - changeCount;

    public bool IsChangeTimeUp() => _revertChange is not null && changeCount >= _revertChange.turn;

    /// <summary>Counts turns in the changed form; true when they are over.</summary>
    public bool AddChangeCount(int add)
    {
        if (BeforeUnit is null)
            return false;
        changeCount += add;
        return IsChangeTimeUp();
    }

    /// <summary>Starts the cool-down of the next change; the one before the very first change is set only once.</summary>
    public void SetUnitChangeCDTime(bool isFirst)
    {
        if (_change is null)
            return;
        if (!isFirst)
            changeCDTime = _change.CDTime;
        else if (!hadSetupfirstChangeCDTime)
            changeCDTime = _change.firstCDTime;
        hadSetupfirstChangeCDTime |= isFirst;
    }

    public bool CanUnitChange() =>
        _change is { unitID: >= 0 } change && changeCDTime <= 0 && HasItems(change.itemID, change.itemNum) && !IsActived;

    /// <summary>Replaces the unit by its other form, or back.</summary>
    public void UnitChange(bool revert) => Battle.ChangeUnit(revert, this);

    /// <summary>Gives another form what stays the same in all of them.</summary>
    internal void HandOverTo(Unit form)
    {
        form.isDead = false;
        form.UniqueBattleFieldID = UniqueBattleFieldID;
        form.gridPos = gridPos;
        form.lastGridPos = lastGridPos;
        form.Lv = Lv;
        form.ownerUID = ownerUID;
        form.weapon = weapon;

        form.hadAddChase = hadAddChase;
        form.supportBuffOn = supportBuffOn;
        form.hadSupportBuff = hadSupportBuff;
        form.supporterUnit = supporterUnit;
        if (supporterUnit is not null)
            supporterUnit.frontUnit = form;

        if (Arms is { skill: >= 0 and var skill })
        {
            form.SetSkillCDTime(skill, GetSkillCDTime(skill), true);
            form.SetSkillCastTime(skill, GetSkillCastTime(skill), true);
        }
    }

    /// <summary>
    /// Passes health and chase points on, as shares of the full ones, what is left of extra actions, and whether the unit may still act.
    /// </summary>
    internal void HandOverConditionTo(Unit form)
    {
        form.HP = Math.Max(1, (int)((float)HP / MaxHP * form.MaxHP));
        form.chasePoint = maxChasePoint > 0 && form.maxChasePoint > 0
            ? Math.Max(1, (int)((float)chasePoint / maxChasePoint * form.maxChasePoint))
            : form.maxChasePoint;
        form.ResetGodOfWar();
        if (form.godOfWarCount >= 0 && godOfWarCount >= 0)
            form.godOfWarCount = godOfWarCount;
        if (_change is { shareCD: true })
            form.changeCDTime = changeCDTime;
        if (IsActived)
            form.Rest();
        else
            form.GetReady();
    }
}
