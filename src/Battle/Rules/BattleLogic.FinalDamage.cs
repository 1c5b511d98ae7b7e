using Vellmarch.Shared.Tables.Battle;
using Special = Vellmarch.Shared.Tables.Battle.PassiveSkill.Special;

namespace Vellmarch.Battle.Rules;

/// <summary>The last changes to a calculated damage.</summary>
public sealed partial class BattleLogic
{
    /// <param name="A">The acting unit.</param>
    /// <param name="B">The target.</param>
    /// <param name="info">The hit; its damage is changed.</param>
    /// <param name="totalDamage">What B has taken from earlier hits of this action and not yet lost.</param>
    /// <param name="dice">In a preview only certain effects count.</param>
    public void handleFinalDamage(Unit A, Unit B, BattleInfo info, int totalDamage, Dice dice)
    {
        if (isCounterBattle && !dice.IsPreview)
            StrengthenCounter(A, info, dice);

        if (A.passiveSkills.getSpecialEffect(Special.Temptation) is { } temptation
            && Occurs(temptation, dice) && temptation.factionGender == B.gender)
        {
            info.APassiveSkillId = A.passiveSkills.id;
            info.Damage = Scale(info.Damage, temptation);
        }
        info.Damage = GetDamageInStage(info.Damage);

        if (B.passiveSkills.getSpecialEffect(Special.TheWall) is { } wall && Occurs(wall, dice))
            CapDamage(B, info, wall);

        EffectQuery rescue = B.passiveSkills.getSpecialEffects(Special.ChildOfDestiny);
        if (dice.isOccurrenceBySumProp(rescue, Battle.mode))
            SpareLife(B, info, B.HP - totalDamage);
    }

    /// <summary>
    /// Whether a unit may survive equal hits that should fell it. Luck leaves it one point of health, so it only helps at the last one.
    /// </summary>
    public bool MaySpareLife(Unit B, int damage, int hits) =>
        B.HP - damage * (hits - 1) > 1 && B.passiveSkills.getSpecialEffects(Special.ChildOfDestiny).SumOfOdds(Battle.mode) > 0;

    private void StrengthenCounter(Unit A, BattleInfo info, Dice dice)
    {
        float factor = 1f;
        foreach (PassiveSkill.Effect effect in A.passiveSkills.getSpecialEffects(Special.Reflexo))
        {
            if (!Occurs(effect, dice))
                continue;
            info.APassiveSkillId = A.passiveSkills.id;
            factor += effect.GetRatio - 1;
        }
        info.Damage = (int)MathF.Round(factor * info.Damage);
    }

    private static void CapDamage(Unit B, BattleInfo info, PassiveSkill.Effect wall)
    {
        int cap = Scale(B.MaxHP, wall);
        if (info.Result == BattleInfo.BattleResult.Heal || cap >= info.Damage)
            return;
        info.Damage = cap;
        info.BPassiveSkillId = B.passiveSkills.id;
    }

    private static void SpareLife(Unit B, BattleInfo info, int health)
    {
        if (info.Result == BattleInfo.BattleResult.Heal || info.Damage < health || health <= 1)
            return;
        info.Damage = health - 1;
        info.BPassiveSkillId = B.passiveSkills.id;
    }

    private static int Scale(int value, PassiveSkill.Effect effect) => (int)MathF.Round(effect.GetRatio * value);
}
