namespace Vellmarch.Battle.Rules;

/// <summary>The partner behind a unit: chase points, and the help that a partner gives.</summary>
public sealed partial class Unit
{
    private const int UsualBreakBuff = 890;

    /// <summary>The partner that stands behind this unit.</summary>
    public Unit? supporterUnit { get; set; }

    /// <summary>For a partner: the unit it stands behind.</summary>
    public Unit? frontUnit { get; set; }

    /// <summary>The skill with which the unit attacks as a partner; below 0 for none.</summary>
    public int supportSkill { get; set; }

    /// <summary>The buff that the unit gives as a partner; below 0 for none.</summary>
    public int supportBuff { get; set; } = -1;

    /// <summary>Whether the partner's buff is on offer.</summary>
    public bool supportBuffOn { get; set; }

    /// <summary>Whether the buff was offered already; that happens once a battle.</summary>
    public bool hadSupportBuff { get; set; }

    /// <summary>
    /// The points that hits take away. At 0 the unit is broken, and an attacker's partner may chase it. -1 makes the set-up fill them.
    /// </summary>
    public int chasePoint { get; set; } = -1;

    public int maxChasePoint { get; set; }

    /// <summary>Whether chase points were added this turn.</summary>
    public bool hadAddChase { get; set; }

    /// <summary>Buffs that a unit gets when it breaks.</summary>
    public int[] breakBuff { get; set; } = [UsualBreakBuff];

    public void ResetChasePoint() => chasePoint = maxChasePoint;

    /// <summary>Whether the unit has a partner who can chase.</summary>
    public bool CheckCanChase() => supporterUnit is not null;

    /// <summary>Whether the unit would be chased if it lost these points.</summary>
    public bool CheckBeChased(int add) => maxChasePoint >= 1 && chasePoint < 1 && add > 0;

    /// <summary>Takes chase points from the target; true when this unit's partner may chase it.</summary>
    public bool AddChasePointToOtherAndCheckBeChased(Unit? target, int add) =>
        add != 0 && target is not null && target.AddChasePointAndCheckBeChased(add) && CheckCanChase();

    /// <summary>Takes chase points from this unit (a negative number gives some back); true when it was broken already.</summary>
    public bool AddChasePointAndCheckBeChased(int add)
    {
        if (CheckBeChased(add))
            return true;
        int before = chasePoint;
        chasePoint = Math.Clamp(chasePoint - add, 0, Math.Max(0, maxChasePoint));
        if (before > 0 && chasePoint < 1)
        {
            foreach (int buff in breakBuff)
                Rules.HandleBuff(this, this, buff);
        }
        return false;
    }

    /// <summary>Offers the partner's buff, once a battle; true while it is on offer.</summary>
    public bool OpenSupportBuffButton()
    {
        if (supporterUnit is { supportBuff: >= 0 } && !hadSupportBuff)
            supportBuffOn = hadSupportBuff = true;
        return supporterUnit is not null && supportBuffOn;
    }

    /// <summary>Takes the partner's buff.</summary>
    public void UseSupportBuff()
    {
        if (supporterUnit is null)
            return;
        Rules.HandleBuff(supporterUnit, this, supporterUnit.supportBuff);
        Battle.SupportBuffUsed(this);
        supportBuffOn = false;
    }
}
