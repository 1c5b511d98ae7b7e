using Vellmarch.Battle.Rules;
using Vellmarch.Shared.Tables.Battle;
using TriggerTime = Vellmarch.Shared.Tables.Battle.PassiveSkill.TriggerTime;
using TypeEffect = Vellmarch.Shared.Tables.Battle.PassiveSkill.TypeEffect;

namespace Vellmarch.Tests.Battle.Rules;

/// <summary>
/// Resumed and shared battles repeat the random numbers, so a hit must keep this order of rolls. Passive skills act at every step.
/// </summary>
public class RollOrderTests
{
    private const string Traits = "GetAdjustment GetAdjustment GetSkillRaceRatio GetAdjustment GetAdjustment";

    [Theory]
    [InlineData(Skill.Type.BattleTech, "attack added defence element element height class " + Traits
        + " damage damage immune immune critical critical isCritical isBlock block")]
    [InlineData(Skill.Type.BlackMagic, "element element height class defence " + Traits
        + " attack added damage damage immune immune")]
    public void Every_step_rolls_in_its_turn(Skill.Type type, string expected)
    {
        (TestBattle battle, Unit a, Unit b, Skill skill) = Prepare(type);
        battle.Rules.GetResult(a, b, 1, skill);
        Assert.Equal(string.Join(' ', expected.Split(' ').Select(RuleOf)), string.Join(' ', battle.Rolls));
    }

    [Fact]
    public void In_a_war_of_legions_strength_is_asked_for_as_well()
    {
        (TestBattle battle, Unit a, Unit b, Skill skill) = Prepare(Skill.Type.BlackMagic);
        battle.IsLegion = true;
        battle.Rules.GetResult(a, b, 1, skill);
        string expected = "attack added strength defence element element height class " + Traits + " damage damage immune immune";
        Assert.Equal(string.Join(' ', expected.Split(' ').Select(RuleOf)), string.Join(' ', battle.Rolls));
    }

    private static string RuleOf(string step) => step switch
    {
        "attack" or "added" or "defence" or "strength" or "critical" or "block" => "ReducesProperty",
        "element" => "isElementChange",
        "height" or "class" => "isAvoidBonus",
        "damage" => "isDamageChange",
        "immune" => "isImmuneEnemyDamage",
        _ => step,
    };

    private static (TestBattle Battle, Unit A, Unit B, Skill Skill) Prepare(Skill.Type type)
    {
        TestBattle battle = new(roll: 500);
        Unit a = battle.Add(passive:
        [
            Half(Faction.Enemy, TriggerTime.Attacked, PassiveSkill.Type.Property, TypeEffect.Decrease),
            Half(Faction.Player, TriggerTime.UsingSkill, PassiveSkill.Type.Element),
            Half(Faction.Player, TriggerTime.UsingSkill, PassiveSkill.Type.Damage),
            Half(Faction.Player, TriggerTime.UsingSkill, PassiveSkill.Type.Race),
            Half(Faction.Player, TriggerTime.UsingSkill, PassiveSkill.Type.Cluster),
        ]);
        Unit b = battle.Add(team: 3, x: 1, passive:
        [
            Half(Faction.Enemy, TriggerTime.Attacked, PassiveSkill.Type.Property, TypeEffect.Decrease),
            Half(Faction.Enemy, TriggerTime.UsingSkill, PassiveSkill.Type.Element),
            Half(Faction.Enemy, TriggerTime.Attacked, PassiveSkill.Type.Terrain, TypeEffect.Immune),
            Half(Faction.Enemy, TriggerTime.Attacked, PassiveSkill.Type.Classes, TypeEffect.Immune),
            Half(Faction.Enemy, TriggerTime.Attacked, PassiveSkill.Type.Race, TypeEffect.Decrease),
            Half(Faction.Enemy, TriggerTime.Attacked, PassiveSkill.Type.Cluster, TypeEffect.Decrease),
            Half(Faction.Enemy, TriggerTime.UsingSkill, PassiveSkill.Type.Damage, TypeEffect.Immune),
        ]);
        a.Races = b.Races = [1];
        battle.SetHeight(0, 0, 1);
        return (battle, a, b, Make.Blow(row =>
        {
            row.type = type;
            (row.affectRace, row.affectRaceProb) = ([1], [500]);
            (row.propertyAddType, row.refProperty, row.propertyRatio) = (Skill.PropertyAdditionType.Self, [Property.Attack], [500]);
        }));
    }

    /// <summary>An effect that concerns all units and skills, with odds of one half.</summary>
    private static PassiveSkill.Effect Half(
        Faction faction, TriggerTime timing, PassiveSkill.Type type, TypeEffect rate = TypeEffect.Increase) =>
        Make.Effect(faction, timing, type, rate, e =>
        {
            e.occurrence = 500;
            (e.propList, e.elemList, e.skillTypeList) = ([Property.All], [Element.All], [Skill.Type.All]);
            (e.factionRace, e.factionCluster) = ([-1], [-1]);
        });
}
