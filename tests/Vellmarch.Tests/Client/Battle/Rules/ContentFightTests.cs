/*
 * Checks the world's skill, buff and passive tables, which Content loads once for all the tests
 * here. One test uses each skill in a small battle of two units and compares the outcome with the
 * skill's own row. The other two start no battle: they follow the ids that rows hold to the rows
 * they name, and check that enum values and list lengths are in range. A changed table can
 * therefore fail here without any change of code.
 */
using Vellmarch.Client.Battle.Rules;
using Vellmarch.Shared.Tables.Battle;
using TriggerTime = Vellmarch.Shared.Tables.Battle.PassiveSkill.TriggerTime;
using TypeEffect = Vellmarch.Shared.Tables.Battle.PassiveSkill.TypeEffect;

namespace Vellmarch.Tests.Client.Battle.Rules;

/// <summary>Every skill of the world does in a fight what its row promises.</summary>
public class ContentFightTests
{
    /// <summary>
    /// Hands over ids only, so each skill is a test case of its own and a failure names the id.
    /// Rows with an id of 0 or less are left out.
    /// </summary>
    public static TheoryData<int> AllSkills => [.. Content.Tables.Skills.Where(skill => skill.id > 0).Select(skill => skill.id)];

    [Theory]
    [MemberData(nameof(AllSkills))]
    public void Every_skill_works_in_a_fight(int id)
    {
        var battle = new TestBattle(roll: 0);
        var skill = Content.Tables.GetSkill(id)!;
        var user = battle.Add(team: 0, unitClass: 1);
        // A skill for use on enemies gets a target of another team; any other skill gets one on
        // the user's own team 0.
        var target = battle.Add(team: skill.Has(Skill.Usage.Enemy) ? 3 : 0, x: 1);
        foreach (var unit in battle.Units)
        {
            unit.HP = 500;
            unit.attack = unit.magicPower = unit.hitRate = 200;
            unit.ApplyBuff(null, 18, -10, Unit.AddBuffType.Normal);
        }

        // The rules may put another skill in place of the one from the table, so all checks below
        // read the row of the acting skill.
        var acting = battle.Rules.GetSwitchSkill(skill, user, user.gridPos, target.gridPos);
        var preview = new BattleInfo();
        battle.Rules.ProbeResultValue(user, user.gridPos, target, target.gridPos, 1, acting, false, preview);
        var result = battle.Rules.GetResult(user, target, 1, acting);

        Assert.NotEqual(BattleInfo.BattleResult.Flee, result.Result);
        if (acting.Has(Skill.Usage.Damage))
        {
            // The bound is strict: a blow that deals just 1 damage fails, here and in the preview.
            Assert.True(result.isDealingDamage && result.Damage > 1, $"{result.Result} {result.Damage}");
            Assert.True(preview.Damage > 1);
        }

        if (acting.Has(Skill.Usage.Heal))
            Assert.True(result is { Result: BattleInfo.BattleResult.Heal, Damage: > 1 });
        if (acting.Has(Skill.Usage.ClearDebuff))
            Assert.DoesNotContain(target.buffs, buff => buff.IsDebuff);

        // Zones and songs give their buffs in their own way.
        if (!acting.IsBuffZone)
            Assert.All(acting.buffIDs, buff => Assert.True(target.GetBuffStack(buff) > 0, $"buff {buff}"));
        // These buffs go to the user, while those in buffIDs are looked for on the target.
        Assert.All(acting.sBuffIDs, buff => Assert.True(user.GetBuffStack(buff) > 0, $"buff {buff}"));
        Assert.All(acting.canRemoveBuffIDs, buff => Assert.Equal(0, target.GetBuffStack(buff)));
    }

    [Fact]
    public void The_tables_name_nothing_that_is_not_there()
    {
        var tables = Content.Tables;
        Assert.Empty(Content.Complaints);
        Assert.Equal((38, 53, 62), (tables.CounterSkillIndex, tables.ComboSkillIndex, tables.ComboShootSkillIndex));
        foreach (var skill in tables.Skills)
        {
            // In a switch skill sBuffIDs holds the ids of other skills, not of buffs, which is why
            // the buff check below leaves such skills out.
            Assert.All(skill.IsSwitchSkill ? skill.sBuffIDs : [], other => Assert.NotNull(tables.GetSkill(other)));
            var buffs = skill.IsSwitchSkill || skill.IsBuffZone ? [] : skill.sBuffIDs.Concat(skill.buffIDs);
            Assert.All(buffs, buff => Assert.NotNull(tables.GetBuff(buff)));
            // Buffs and their probabilities are parallel arrays, so two buffs need two entries in
            // buffProb. A zone has exactly one buff, whatever the length of buffProb.
            Assert.Equal(skill.buffIDs.Length, skill.IsBuffZone ? 1 : skill.buffProb.Length);
            Assert.True(skill.Pattern == Skill.AttackPattern.Circle || skill.EffectedRange > 0, $"skill {skill.id} covers nothing");
            if (skill.triggerSkillProbe > 0)
                Assert.NotNull(tables.GetSkill(skill.triggerSkill));
        }

        // Buff views go through the ids without a gap, and a buff that cannot stack once never sticks.
        Assert.Equal(Enumerable.Range(0, tables.Buffs.Count), tables.Buffs.Select(buff => buff.id));
        Assert.All(tables.Buffs, buff => Assert.True(buff.maxStackCount >= 1));
    }

    [Fact]
    public void Passive_skills_give_real_buffs_and_say_whom_they_concern()
    {
        foreach (var passive in Content.Tables.Passives)
        {
            foreach (var effect in passive.property!)
            {
                // Invalid serves as an upper bound: a value equal to it or above it fails.
                Assert.True(effect is { timing: < TriggerTime.Invalid, effectType: < PassiveSkill.Type.Invalid }, passive.name);
                Assert.True(effect.effectRate < TypeEffect.Invalid, passive.name);
                if (effect.effectType != PassiveSkill.Type.Buff)
                    continue;

                // An entry may be negative, and only its size names the buff: -12 is looked up as
                // buff 12.
                Assert.All(effect.param!, buff => Assert.NotNull(Content.Tables.GetBuff(Math.Abs(buff))));
                // Without a list that lets somebody through, these reach nobody.
                object?[] lists =
                [
                    effect.factionElement, effect.factionClass, effect.factionCluster, effect.factionRace, effect.UnitId,
                    effect.skillTypeList, effect.skillIDList,
                ];
                // The alternatives joined by "or" all belong to timing, so the check concerns
                // Giving effects at any of these four times and no other effects.
                if (effect.effectRate == TypeEffect.Giving && effect.timing is TriggerTime.Attacked or TriggerTime.Healed
                    or TriggerTime.Intermission or TriggerTime.Existing)
                    Assert.Contains(lists, list => list is not null);
            }
        }
    }
}
