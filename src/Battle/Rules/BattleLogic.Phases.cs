using Vellmarch.Shared.Tables.Battle;

namespace Vellmarch.Battle.Rules;

/// <summary>The steps around a hit: buffs before and after its damage, and stacks that it uses up.</summary>
public sealed partial class BattleLogic
{
    /// <summary>From this value on, a triggered skill uses its stack up only when the action has ended.</summary>
    private const int StackLastsForAction = 2000;

    private readonly List<(Unit Unit, int Stack)> stacksToConsume = [];

    /// <summary>Carries out the effects that were delayed until the end of the action.</summary>
    public void HandleEffectAtEnd()
    {
        foreach ((Unit unit, int stack) in stacksToConsume)
            ConsumeStack(unit, stack);
        stacksToConsume.Clear();
    }

    private void HandleBuffs(Unit A, Unit B, Skill skill, BattleInfo info, HitFlags flags, bool beforeCalc)
    {
        GiveSkillBuffs(A, B, skill, info, flags, beforeCalc);
        RemoveSkillBuffs(A, B, skill, flags, beforeCalc);
    }

    private void GiveSkillBuffs(Unit A, Unit B, Skill skill, BattleInfo info, HitFlags flags, bool beforeCalc)
    {
        bool isCombo = (flags & HitFlags.Combo) != 0;
        if (beforeCalc)
            handleApplyBuff(A, B, skill, info, isCombo);
        handleApplySBuff(A, skill, info, beforeCalc, isCombo, (flags & HitFlags.Chase) != 0);
    }

    private void RemoveSkillBuffs(Unit A, Unit B, Skill skill, HitFlags flags, bool beforeCalc)
    {
        handleRemoveSBuff(A, skill, beforeCalc, (flags & HitFlags.Chase) != 0);
        handleRemoveBuff(B, skill, beforeCalc);
    }

    /// <summary>Uses up the stack that replaced the chosen skill, now or after the action.</summary>
    private void ConsumeStack(Unit A, Unit B, Skill chosen)
    {
        if (chosen.triggerSkillProbe <= 0 || (chosen.sStackBuff < 0 && chosen.stackBuff < 0))
            return;
        (Unit unit, int stack) = chosen.sStackBuff >= 0 ? (A, chosen.sStackBuff) : (B, chosen.stackBuff);
        if (chosen.triggerSkillProbe < StackLastsForAction)
            ConsumeStack(unit, stack);
        else
            stacksToConsume.Add((unit, stack));
    }

    private static void ConsumeStack(Unit unit, int stack)
    {
        if (stack == Skill.Condition.ChasePoints)
            unit.ResetChasePoint();
        else
            unit.RemoveBuff(stack);
    }
}
