using Vellmarch.Battle.Rules;
using Vellmarch.Shared.Tables.Battle;
using TriggerTime = Vellmarch.Shared.Tables.Battle.PassiveSkill.TriggerTime;
using TypeEffect = Vellmarch.Shared.Tables.Battle.PassiveSkill.TypeEffect;

namespace Vellmarch.Tests.Battle.Rules;

public class HealTests
{
    [Theory]
    [InlineData(100, 0, 50)]
    [InlineData(100, 700, 100)]
    [InlineData(100, -50, 50)]
    [InlineData(-100, 0, 0)]
    public void The_better_a_unit_recovers_the_more_it_gets(int points, int recovery, int expected)
    {
        TestBattle battle = new();
        Assert.Equal(expected, battle.Rules.HealCalculator(points, recovery, battle.Add(), battle.Rules.Dice));
    }

    [Theory]
    [InlineData(5, 0.5f, 2)]
    [InlineData(7, 0.5f, 4)]
    public void What_comes_back_by_itself_rounds_halves_to_even(int maxHP, float rate, int expected) =>
        Assert.Equal(expected, BattleLogic.RegenerationCalculator(maxHP, rate));

    [Fact]
    public void A_target_can_take_heals_badly_and_a_preview_counts_only_what_is_sure()
    {
        TestBattle battle = new();
        Unit target = battle.Add(passive: Make.Effect(
            Faction.Enemy, TriggerTime.UsingSkill, PassiveSkill.Type.Heal, TypeEffect.Decrease,
            e => (e.propertyMultiplier, e.propertyAdder) = (50, -10)));
        Assert.Equal(15, battle.Rules.HealCalculator(100, 0, target, battle.Rules.Dice));
        Assert.Equal(15, battle.Rules.HealCalculator(100, 0, target, Dice.OnlyCertain));
        target.passiveSkills.property![0].occurrence = 999;
        Assert.Equal(15, battle.Rules.HealCalculator(100, 0, target, battle.Rules.Dice));
        Assert.Equal(50, battle.Rules.HealCalculator(100, 0, target, Dice.OnlyCertain));
    }

    [Fact]
    public void A_healer_may_heal_more_and_a_target_may_be_hurt_by_it()
    {
        TestBattle battle = new();
        Unit healer = battle.Add(passive: Make.Effect(
            Faction.Player, TriggerTime.UsingSkill, PassiveSkill.Type.Heal, with:
            e => (e.propertyMultiplier, e.factionElement) = (20, [Element.All])));
        Unit target = battle.Add();
        healer.magicPower = 1000;
        Skill heal = Make.Blow(row => (row.type, row.usage) = (Skill.Type.WhiteMagic, Skill.Usage.Teammate | Skill.Usage.Heal));

        // 0.7 x 1000 points, 1.2 times as many, half of them as health; recovery 16 adds 2 %.
        BattleInfo info = battle.Rules.GetResult(healer, target, 1, heal);
        Assert.Equal((BattleInfo.BattleResult.Heal, 429), (info.Result, info.Damage));
        Assert.Equal(429, battle.Rules.ProbeResultValue(healer, healer.gridPos, target, target.gridPos, 1, heal, false, info));

        target.passiveSkills.property = [Make.Effect(
            Faction.Enemy, TriggerTime.UsingSkill, PassiveSkill.Type.Damage, TypeEffect.Other, e => e.param = [(int)Skill.Usage.Heal])];
        Assert.Equal(BattleInfo.BattleResult.Damage, battle.Rules.GetResult(healer, target, 1, heal).Result);
    }
}
