using Vellmarch.Battle.Rules;
using Vellmarch.Shared.Tables.Battle;
using TriggerTime = Vellmarch.Shared.Tables.Battle.PassiveSkill.TriggerTime;
using TypeEffect = Vellmarch.Shared.Tables.Battle.PassiveSkill.TypeEffect;

namespace Vellmarch.Tests.Battle.Rules;

/// <summary>
/// Resumed and shared battles repeat the random numbers, so a hit must keep this order of rolls. Passive skills act at every step, and each
/// of their effects has odds of its own, by which its rolls are known.
/// </summary>
public class RollOrderTests
{
    /// <summary>The odds of the skill against a race, and those of a critical hit.</summary>
    private const int OfSkill = 499, Critical = 0;

    private const string Traits = "b.race a.race skill b.cluster a.cluster";

    private readonly TestBattle battle = new(roll: 500);
    private readonly Dictionary<int, string> steps = new() { [OfSkill] = "skill", [Critical] = "critical", [1000] = "block" };
    private readonly Unit a, b;

    public RollOrderTests()
    {
        a = battle.Add(passive:
        [
            Effect("a.property", Faction.Enemy, TriggerTime.Attacked, PassiveSkill.Type.Property, TypeEffect.Decrease),
            Effect("a.element", Faction.Player, TriggerTime.UsingSkill, PassiveSkill.Type.Element),
            Effect("a.damage", Faction.Player, TriggerTime.UsingSkill, PassiveSkill.Type.Damage),
            Effect("a.race", Faction.Player, TriggerTime.UsingSkill, PassiveSkill.Type.Race),
            Effect("a.cluster", Faction.Player, TriggerTime.UsingSkill, PassiveSkill.Type.Cluster),
        ]);
        b = battle.Add(team: 3, x: 1, passive:
        [
            Effect("b.property", Faction.Enemy, TriggerTime.Attacked, PassiveSkill.Type.Property, TypeEffect.Decrease),
            Effect("b.element", Faction.Enemy, TriggerTime.UsingSkill, PassiveSkill.Type.Element),
            Effect("b.height", Faction.Enemy, TriggerTime.Attacked, PassiveSkill.Type.Terrain, TypeEffect.Immune),
            Effect("b.class", Faction.Enemy, TriggerTime.Attacked, PassiveSkill.Type.Classes, TypeEffect.Immune),
            Effect("b.race", Faction.Enemy, TriggerTime.Attacked, PassiveSkill.Type.Race, TypeEffect.Decrease),
            Effect("b.cluster", Faction.Enemy, TriggerTime.Attacked, PassiveSkill.Type.Cluster, TypeEffect.Decrease),
            Effect("b.damage", Faction.Enemy, TriggerTime.UsingSkill, PassiveSkill.Type.Damage, TypeEffect.Immune),
        ]);
        a.Races = b.Races = [1];
        battle.SetHeight(0, 0, 1);
    }

    [Theory]
    [InlineData(Skill.Type.BattleTech, false, "b.property b.property a.property b.element a.element b.height b.class " + Traits
        + " b.damage a.damage b.damage b.damage b.property b.property critical block a.property")]
    [InlineData(Skill.Type.BlackMagic, false, "b.element a.element b.height b.class a.property " + Traits
        + " b.property b.property a.damage b.damage b.damage b.damage")]
    [InlineData(Skill.Type.BlackMagic, true, "b.property b.property b.property a.property b.element a.element b.height b.class " + Traits
        + " b.damage a.damage b.damage b.damage")]
    public void Every_step_rolls_in_its_turn(Skill.Type type, bool isWar, string expected)
    {
        battle.IsLegion = isWar;
        battle.Rules.GetResult(a, b, 1, Make.Blow(row =>
        {
            row.type = type;
            (row.affectRace, row.affectRaceProb) = ([1], [OfSkill]);
            (row.propertyAddType, row.refProperty, row.propertyRatio) = (Skill.PropertyAdditionType.Self, [Property.Attack], [500]);
        }));
        Assert.Equal(expected.Split(' '), battle.Rolls.Select(odds => steps[odds]));
    }

    /// <summary>An effect that concerns all units and skills, and does not happen when the dice show a half.</summary>
    private PassiveSkill.Effect Effect(
        string step, Faction faction, TriggerTime timing, PassiveSkill.Type type, TypeEffect rate = TypeEffect.Increase) =>
        Make.Effect(faction, timing, type, rate, effect =>
        {
            effect.occurrence = 400 + steps.Count;
            steps[effect.occurrence] = step;
            (effect.propList, effect.elemList, effect.skillTypeList) = ([Property.All], [Element.All], [Skill.Type.All]);
            (effect.factionRace, effect.factionCluster) = ([-1], [-1]);
        });
}
