/*
 * Checks the tables that Content loads, by fighting and by reading. Everything lists the ids to
 * try, and It_does_what_its_row_says hands each one to the trial class for its kind of row. The
 * two facts fight nothing: they check that ids named in a row lead to another row and that values
 * keep to their ranges. The tables are static and shared between tests, so a test that changed a
 * row would change it for the others too.
 */
using Vellmarch.Shared.Tables.Battle;
using Vellmarch.Tests.Battle.Rules.Trials;
using TriggerTime = Vellmarch.Shared.Tables.Battle.PassiveSkill.TriggerTime;
using TypeEffect = Vellmarch.Shared.Tables.Battle.PassiveSkill.TypeEffect;

namespace Vellmarch.Tests.Battle.Rules;

/// <summary>Every skill, passive skill, buff and zone of the world has in a small fight the effects that its row names.</summary>
public class ContentFightTests
{
    public static TheoryData<string, int> Everything
    {
        get
        {
            TheoryData<string, int> all = new();
            foreach (Skill skill in Content.Tables.Skills.Where(skill => skill.id > 0))
                all.Add("skill", skill.id);
            foreach (PassiveSkill passive in Content.Tables.Passives)
                all.Add("passive", passive.id);
            foreach (Buff buff in Content.Tables.Buffs.Where(buff => buff.id > 0))
                all.Add("buff", buff.id);
            // Zone ids come straight from the file, while the trial looks the zone up in the
            // tables, so a zone that the tables cannot return fails its trial.
            foreach (PlaceZoneBuff zone in Content.Read<PlaceZoneBuff>("ZoneBuff"))
                all.Add("zone", zone.id);
            return all;
        }
    }

    [Theory]
    [MemberData(nameof(Everything))]
    public void It_does_what_its_row_says(string table, int id)
    {
        switch (table)
        {
            case "skill":
                new SkillTrial(Content.Tables.GetSkill(id)!).Run();
                break;
            case "passive":
                // A passive skill may hold several effects. Each gets its own trial, and
                // Assert.All goes on after a failure and reports the failed ones together.
                Assert.All(Content.Tables.GetPassive(id)!.property!, effect => new PassiveTrial(effect).Run());
                break;
            case "buff":
                new BuffTrial(Content.Tables.GetBuff(id)!).Run();
                break;
            default:
                new ZoneTrial(Content.Tables.GetPlaceZoneBuff(id)!).Run();
                break;
        }
    }

    [Fact]
    public void The_tables_name_nothing_that_is_not_there()
    {
        BattleTables tables = Content.Tables;
        Assert.Empty(Content.Complaints);
        Assert.Equal((38, 53, 62), (tables.CounterSkillIndex, tables.ComboSkillIndex, tables.ComboShootSkillIndex));
        foreach (Skill skill in tables.Skills)
        {
            // In a switch skill sBuffIDs holds ids of skills, not of buffs, which is why the buff
            // check below leaves such skills out.
            Assert.All(skill.IsSwitchSkill ? skill.sBuffIDs : [], other => Assert.NotNull(tables.GetSkill(other)));
            IEnumerable<int> buffs = skill.IsSwitchSkill || skill.IsBuffZone ? [] : skill.sBuffIDs.Concat(skill.buffIDs);
            Assert.All(buffs, buff => Assert.NotNull(tables.GetBuff(buff)));
            // buffIDs and buffProb run in parallel, one chance for each buff. A zone skill instead
            // has exactly one entry in buffIDs, whatever buffProb holds.
            Assert.Equal(skill.buffIDs.Length, skill.IsBuffZone ? 1 : skill.buffProb.Length);
            Assert.True(skill.Pattern == Skill.AttackPattern.Circle || skill.EffectedRange > 0, $"skill {skill.id} covers nothing");
            // Help must not wear friends down like a blow.
            Assert.True(
                skill.Has(Skill.Usage.Enemy) || skill.TargetChaseDesc == 0 || skill.id == 0, $"skill {skill.id} takes chase points");
            if (skill.triggerSkillProbe > 0)
                Assert.NotNull(tables.GetSkill(skill.triggerSkill));
        }
        // Buff views count through the ids without a gap, and a buff with a maximum of 0 stacks could never be applied.
        Assert.Equal(Enumerable.Range(0, tables.Buffs.Count), tables.Buffs.Select(buff => buff.id));
        Assert.All(tables.Buffs, buff => Assert.True(buff.maxStackCount >= 1));
    }

    [Fact]
    public void Passive_skills_give_real_buffs_and_say_whom_they_concern()
    {
        foreach (PassiveSkill passive in Content.Tables.Passives)
        {
            foreach (PassiveSkill.Effect effect in passive.property!)
            {
                Assert.True(effect is { timing: < TriggerTime.Invalid, effectType: < PassiveSkill.Type.Invalid }, passive.name);
                Assert.True(effect.effectRate < TypeEffect.Invalid, passive.name);
                if (effect.effectType != PassiveSkill.Type.Buff)
                    continue;

                // An id may be negative in param, and the sign is no part of it: -12 must lead to
                // buff 12.
                Assert.All(effect.param!, buff => Assert.NotNull(Content.Tables.GetBuff(Math.Abs(buff))));
                // Without any list of allowed units or skills, these effects reach no unit.
                object?[] lists =
                [
                    effect.factionElement, effect.factionClass, effect.factionCluster, effect.factionRace, effect.UnitId,
                    effect.skillTypeList, effect.skillIDList,
                ];
                // The pattern after "is" takes in all four timings, so Giving is required with
                // each of them and not just with Attacked.
                if (effect.effectRate == TypeEffect.Giving && effect.timing is TriggerTime.Attacked or TriggerTime.Healed
                    or TriggerTime.Intermission or TriggerTime.Existing)
                    Assert.Contains(lists, list => list is not null);
            }
        }
    }
}
