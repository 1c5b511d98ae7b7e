using Vellmarch.Battle.Rules;
using Vellmarch.Shared.Tables.Battle;
using TriggerTime = Vellmarch.Shared.Tables.Battle.PassiveSkill.TriggerTime;
using TypeEffect = Vellmarch.Shared.Tables.Battle.PassiveSkill.TypeEffect;

namespace Vellmarch.Tests.Battle.Rules;

/// <summary>Skills that are replaced by others under some conditions.</summary>
public class SkillChoiceTests
{
    private static readonly BattleTables Tables = Make.Tables(
        buffs: [new Buff { id = 5, maxStackCount = 9 }],
        skills: [.. Enumerable.Range(0, 5).Select(id => new SkillDataObject { id = id, name = id == 4 ? "Counter Attack" : "" })]);

    private readonly TestBattle battle = new(tables: Tables);

    [Theory]
    [InlineData(1, 1)]
    [InlineData(2, 2)]
    [InlineData(7, 3)]
    [InlineData(0, 1)]
    public void A_switch_skill_can_go_by_distance(int distance, int expected)
    {
        Skill skill = Switch(row => row.affectType = [Skill.AffectType.buff]);
        Assert.Equal(expected, battle.Rules.GetSwitchSkill(skill, battle.Add(), new Point(0, 0), new Point(0, distance)).id);
    }

    [Theory]
    [InlineData(120, 60, 3)]
    [InlineData(120, 40, 2)]
    [InlineData(90, 60, 3)]
    [InlineData(90, 40, 1)]
    public void Or_by_what_the_user_can_do(int attack, int dodge, int expected)
    {
        Unit user = battle.Add();
        (user.attack, user.dodge) = (attack, dodge);
        Skill skill = Switch(row =>
            (row.affectType, row.affectProperty, row.affectValue) =
                ([Skill.AffectType.sbuff], [Property.Attack, Property.Dodge], [100, 50]));
        Assert.Equal(expected, battle.Rules.GetSwitchSkill(skill, user, user.gridPos, user.gridPos).id);
    }

    [Fact]
    public void Or_by_who_stands_on_the_target_cell()
    {
        Unit user = battle.Add();
        battle.Add(team: 3, x: 1);
        Skill skill = Switch(row => (row.affectType, row.affectProperty, row.affectValue) =
            ([Skill.AffectType.both], [(Property)Skill.Condition.Side], [2]));
        Assert.Equal(2, battle.Rules.GetSwitchSkill(skill, user, user.gridPos, new Point(1, 0)).id);
        Assert.Equal(1, battle.Rules.GetSwitchSkill(skill, user, user.gridPos, new Point(2, 0)).id);
    }

    /// <summary>The stack code as written in the row, the required value, and whether the units of the test meet it.</summary>
    [Theory]
    [InlineData(-5, 2, true)]
    [InlineData(-5, 3, false)]
    [InlineData(5, 1, false)]
    [InlineData(-5, 0, false)]
    [InlineData(Skill.Condition.Side, 2, true)]
    [InlineData(Skill.Condition.Side, 1, false)]
    [InlineData(Skill.Condition.Element, (int)Element.Fire, true)]
    [InlineData(-Skill.Condition.Element, (int)Element.Fire, false)]
    [InlineData(Skill.Condition.Race, 7, true)]
    [InlineData(Skill.Condition.Cluster, 2, true)]
    [InlineData(Skill.Condition.ChasePoints, 9999, true)]
    [InlineData(Skill.Condition.ChasePoints, 2, false)]
    public void A_stack_or_another_condition_calls_the_trigger_skill(int code, int required, bool expected)
    {
        (Unit user, Unit target) = (battle.Add(), battle.Add(team: 3, unitClass: 2));
        user.ApplyBuff(null, 5, 0, Unit.AddBuffType.Normal);
        user.ApplyBuff(null, 5, 0, Unit.AddBuffType.Normal);
        (target.unitElement, target.Races, target.maxChasePoint, target.chasePoint) = (Element.Fire, [7], 3, 3);
        Skill skill = Make.Blow(row => (row.stackBuff, row.requireStack, row.triggerSkill, row.triggerSkillProbe) = (code, required, 2, 1));
        Assert.Equal(expected, battle.Rules.GetTriggerSkillByBuff(ref skill, user, target));
        Assert.Equal(expected ? 2 : 700, skill.id);
    }

    [Theory]
    [InlineData(1500, 0)]
    [InlineData(2500, 3)]
    public void The_stack_is_used_up_at_once_or_when_the_action_ends(int mark, int leftUntilTheEnd)
    {
        (Unit user, Unit target) = (battle.Add(), battle.Add(team: 3));
        for (int i = 0; i < 3; i++)
            user.ApplyBuff(null, 5, 0, Unit.AddBuffType.Normal);
        Skill skill = Make.Blow(row =>
            (row.stackBuff, row.requireStackArray, row.triggerSkillArray, row.triggerSkillProbe) = (-5, [1, 3, 4], [1, 2], mark));
        Assert.Equal(2, battle.Rules.GetResult(user, target, 1, skill).triggerSkill!.id);
        Assert.Equal(leftUntilTheEnd, user.GetBuffStack(5));
        battle.Rules.HandleEffectAtEnd();
        Assert.Equal(0, user.GetBuffStack(5));
    }

    [Fact]
    public void A_passive_skill_can_name_the_answer()
    {
        Unit unit = battle.Add();
        Assert.Equal(4, battle.Rules.GetCounterSkill(unit, battle.Rules.Dice)!.id);
        unit.passiveSkills.property =
            [Make.Effect(Faction.Player, TriggerTime.Countering, PassiveSkill.Type.Damage, TypeEffect.Other, e => e.param = [2])];
        Assert.Equal(2, battle.Rules.GetCounterSkill(unit, battle.Rules.Dice)!.id);
    }

    private static Skill Switch(Action<SkillDataObject> with) => Make.Blow(row =>
    {
        (row.name, row.sbuffIDs) = ("SwitchS_Test", [1, 2, 3]);
        with(row);
    });
}
