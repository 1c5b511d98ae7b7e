/*
 * Feeds small hand-written rows to the battle tables and checks the values that skills, passive
 * skills, zones and rule numbers give back. Rows come in as JSON or as object initialisers; most
 * tests wrap one in a Skill or PassiveSkill, while those that need links between rows build a
 * BattleTables from four lists. RuleConstants and BattleRates are tried both bare and with a
 * dictionary that overrides some names. Every test builds its own objects, so none depends on the
 * order in which they run.
 */
using Vellmarch.Shared.Tables.Battle;
using AttackPattern = Vellmarch.Shared.Tables.Battle.Skill.AttackPattern;

namespace Vellmarch.Tests.Shared.Tables;

public class BattleTablesTests
{
    [Fact]
    public void A_skill_row_splits_what_it_gives_from_what_it_takes()
    {
        // The sign of an id decides its side: 5 and 0 stay in buffIDs, while -18 and -19 become
        // the removable 18 and 19. Each chance follows its id, so 100 and 300 go one way and 200
        // and 400 the other.
        SkillDataObject row = Json.Read<SkillDataObject>("""
            {"id":3,"buffIDs":[5,-18,0,-19],"buffProb":[100,200,300,400],"sbuffIDs":[-2,7],
             "stackBuff":-31,"delay":1500,"hitFXList":["a","","c"],"hitFX":"x"}
            """)!;
        Skill skill = new(row);
        Assert.Equal([5, 0, 100, 300], [.. skill.buffIDs, .. skill.buffProb]);
        Assert.Equal([18, 19, 200, 400], [.. skill.canRemoveBuffIDs, .. skill.canRemoveBuffProb]);
        Assert.Equal([7, 2], [.. skill.sBuffIDs, .. skill.canRemoveSBuffIDs]);
        // A stackBuff of -31 lands in sStackBuff as 31 and leaves stackBuff at -1. The delay turns
        // from 1500 milliseconds into 1.5 seconds, and the last two values are 1 although the row
        // doesn't mention them.
        Assert.Equal((31, -1, 1.5f, 1, 1), (skill.sStackBuff, skill.stackBuff, skill.delay, skill.MoraleAdd, skill.TargetChaseDesc));
        // Index 0 gives hitFX, and higher ones count through hitFXList from one. The empty second
        // entry falls back to "a" before it, and index 4, past the end, repeats the last entry
        // "c".
        Assert.Equal(["x", "a", "a", "c", "c"], Enumerable.Range(0, 5).Select(skill.GetHitFX));
    }

    [Fact]
    public void Power_and_real_chances_grow_with_the_level()
    {
        // Level entries are thousandths: 1500 x 1200 / 1000 is 1800, which GetPowerByLv returns as
        // 180. Levels 0 and 3 lie outside the two entries and leave the power unscaled at 150.
        SkillLevelInfoObj[] levels = [new() { power = [1000], occurrence = [1000] }, new() { power = [1200], occurrence = [1100] }];
        Skill skill = new(new SkillDataObject { rare = 1, power = 1500, occurrence = 500 }, levels: levels);
        Assert.Equal((150, 180, 150, 550), (Power(0), Power(2), Power(3), skill.GetOccurrenceByLv(2)));
        // These odds must not be scaled: 1000 would otherwise become 1100 at level 2, while 500
        // above does grow to 550.
        foreach (int odds in new[] { 0, 1000, -1 })
            Assert.Equal(odds, new Skill(new SkillDataObject { rare = 1, occurrence = odds }, levels: levels).GetOccurrenceByLv(2));

        int Power(int level) => skill.GetPowerByLv(level);
    }

    [Theory]
    [InlineData(AttackPattern.Circle, 3, 1, 0, 0, 1)]
    [InlineData(AttackPattern.LineAE, 0, 1, 0, 1, 1)]
    [InlineData(AttackPattern.LineAE, 2, 1, 0, 2, 0)]
    [InlineData(AttackPattern.FlashAE, 1, 0, 1, 3, 0)]
    [InlineData(AttackPattern.BombAE, 2, 0, 0, 2, 0)]
    public void Patterns_have_their_own_reach(AttackPattern pattern, int effectedRange, int selfMove, int from, int to, int moves)
    {
        // Range 3 reads as 1 to 3 for all patterns, but the effect differs. Circle ignores its
        // effectedRange of 3, and FlashAE runs from 1 to the range of 3 in spite of its 1. LineAE
        // keeps its own step only while effectedRange is 0; with 2 the step is dropped.
        Skill skill = new(new SkillDataObject
        {
            pattern = pattern, range = 3, effectedRange = effectedRange, selfMove = selfMove, isReduceSelf = true,
        });
        Assert.Equal((new Point(1, 3), new Point(from, to), moves), (skill.GetRange(), skill.GetEffectRange(), skill.SelfMove));
    }

    [Fact]
    public void Ground_work_reaches_as_far_as_its_zone_and_zones_go_by_place()
    {
        // The buff id of a ground skill is the place of its zone, counted from one; the zone's own
        // id plays no part.
        SkillDataObject Ground(int zone) =>
            new() { id = zone, type = Skill.Type.BuffZone, range = 9, isReduceSelf = true, buffIDs = [zone] };
        PlaceZoneBuff[] zones = [new() { id = 40, range = 1 }, new() { id = 41, range = 5, pattern = AttackPattern.BombAE }];
        BattleTables tables = new([Ground(2), Ground(0), Ground(7)], [], [], zones);
        // Buff 2 finds the second zone and takes its range 5 and its pattern. Places 0 and 7 match
        // neither zone and end up with range 2 and Circle. The 9 of the row is used by none of
        // them.
        Assert.Equal([5, 2, 2], tables.Skills.Select(skill => skill.Range));
        Assert.Equal([AttackPattern.BombAE, AttackPattern.Circle, AttackPattern.Circle], tables.Skills.Select(skill => skill.Pattern));
        Assert.All(tables.Skills, skill => Assert.False(skill.IsReduceSelf));
        // Place 0 still returns an object, with a during of 0, whereas place 3, just past the two
        // zones, returns null.
        Assert.Equal((0, null), (tables.GetPlaceZoneBuff(0)!.during, tables.GetPlaceZoneBuff(3)));
    }

    [Fact]
    public void An_effect_concerns_the_skills_that_it_names()
    {
        // MagicDamage covers BlackMagic, and a fitting type doesn't excuse a wrong element. A
        // param that holds the skill's id, or -1, is enough by itself, even beside the element
        // Wind. An effect that names nothing concerns no skill.
        Skill fireball = new(new SkillDataObject { id = 9, type = Skill.Type.BlackMagic, element = Element.Fire });
        (PassiveSkill.Effect Effect, bool Expected)[] cases =
        [
            (new() { elemList = [Element.Fire] }, true),
            (new() { elemList = [Element.Wind] }, false),
            (new() { skillTypeList = [Skill.Type.MagicDamage] }, true),
            (new() { skillTypeList = [Skill.Type.PhysicalDamage] }, false),
            (new() { skillTypeList = [Skill.Type.All], elemList = [Element.Wind] }, false),
            (new() { param = [-1] }, true),
            (new() { param = [9], elemList = [Element.Wind] }, true),
            (new(), false),
        ];
        Assert.All(cases, one => Assert.Equal(one.Expected, one.Effect.IsForSkill(fireball)));
    }

    [Fact]
    public void A_skill_provides_the_buffs_of_all_that_may_act_for_it()
    {
        // Row 1 uses its sbuffIDs as skills, which leads to rows 2 and 3. The triggers run in
        // circles (1 to 1, 2 to 3 to 2) and 44 doesn't exist, so the search has to stop at visited
        // and unknown skills. The 0, the -7 and the second 6 drop out.
        SkillDataObject[] rows =
        [
            new() { id = 1, name = "SwitchS_Any", sbuffIDs = [2, 3], buffIDs = [9], triggerSkill = 1 },
            new() { id = 2, sbuffIDs = [5, 0], buffIDs = [6, -7], triggerSkillArray = [3, 44] },
            new() { id = 3, sbuffIDs = [6], buffIDs = [8], triggerSkill = 2 },
        ];
        BattleTables tables = new(rows, [], [], []);
        Assert.Equal([5, 6, 8, 9], tables.GetSkillProvideBuffIDList(tables.Skills[0]));
    }

    [Fact]
    public void Players_read_captions_in_place_of_the_names_in_the_file()
    {
        // Id 0 keeps the name from the file, and the second row with id 7 loses to the first,
        // which accounts for the single complaint.
        PassiveSkill[] rows = Json.Read<PassiveSkill[]>("""[{"id":0,"name":"blank"},{"id":7,"name":"Elbows"},{"id":7,"name":"twice"}]""")!;
        List<string> complaints = [];
        BattleTables tables = new(
            [new SkillDataObject { id = 3, name = "Lead" }], rows, [], [], caption: key => $"<{key}>", warn: complaints.Add);
        Assert.Equal(
            ("blank", "<P_Skill_7>", "Elbows"), (tables.GetPassive(0)!.name, tables.GetPassive(7)!.name, tables.GetPassive(7)!.IDName));
        Assert.Equal(("<Skill_3>", "Lead", 1), (tables.GetSkill(3)!.Name, tables.GetSkill(3)!.IDName, complaints.Count));
    }

    [Fact]
    public void The_last_thing_that_a_legion_skill_does_sets_its_price()
    {
        // The cooldown is a tenth of the cost, so the result shows which effect each number came
        // from.
        PassiveSkill.Effect Active(Faction faction, PassiveSkill.Type type, PassiveSkill.TypeEffect rate, int cost) => new()
        {
            faction = faction, timing = PassiveSkill.TriggerTime.UseInLegionWar, effectType = type, effectRate = rate,
            moraleCost = cost, cdTime = cost / 10, param = [1],
        };
        PassiveSkill skill = new();
        Assert.Equal((false, 0, 0), (skill.HasActiveLegionSkill(), skill.GetLegionSkillMoraleCost(), skill.GetLegionSkillCDTime()));
        skill.property =
        [
            Active(Faction.Enemy, PassiveSkill.Type.UseSkillInLegion, PassiveSkill.TypeEffect.Other, 80),
            Active(Faction.Neutral, PassiveSkill.Type.Buff, PassiveSkill.TypeEffect.Giving, 30),
        ];
        // The cost of 80 belongs to the first effect, but the cooldown of 3 belongs to the second,
        // as 30 / 10.
        Assert.Equal((true, 80, 3), (skill.HasActiveLegionSkill(), skill.GetLegionSkillMoraleCost(), skill.GetLegionSkillCDTime()));
    }

    [Fact]
    public void Defence_counts_in_bands()
    {
        // Each point adds 0.0008 up to 364, then 0.0005 up to 754, 0.0003 up to 1170 and 0.0001
        // beyond. At 5000 that would make 0.994, but the rate stops at 0.9. Negative defence gives
        // a negative rate.
        RuleConstants rules = new();
        (int, float)[] bands = [(-100, -0.08f), (100, 0.08f), (364, 0.2912f), (754, 0.4862f), (1170, 0.611f), (2000, 0.694f), (5000, 0.9f)];
        foreach ((int defence, float rate) in bands)
            Assert.Equal(rate, rules.GetDefRate(defence), 0.00001f);

        // Text that is no number counts as 0, and names that the dictionary lacks keep their usual
        // value.
        RuleConstants changed = new(new Dictionary<string, string> { ["healRate"] = "0.25", ["C_matk"] = "much" });
        Assert.Equal((0.25f, 0f, 700f), (changed.healRate, changed.C_matk, changed.recoverRate));
    }

    [Fact]
    public void Advantages_are_worth_what_the_table_says_or_the_usual()
    {
        BattleRates usual = new();
        Assert.Equal(
            (1.5f, 0.8f, 1.25f, 2f), (usual.ClassesBonusRatio, usual.ElementPenaltyRatio, usual.CastBonusRatio, usual.CriticalRatio));
        Assert.Equal(
            (0.3f, 200f, 500), (usual.CriticalReduceFactor, usual.LegionCorpsBuffRatio, usual.LegionCorpsAttackCutSceneProbability));

        // Table values are hundredths, so 200 becomes 2. The -1 isn't taken as a rate, and
        // classBonus leaves the ratio for legions alone.
        BattleRates changed = new(new Dictionary<string, int> { ["classBonus"] = 200, ["elemBonus"] = -1 });
        Assert.Equal((2f, 1.3f, 1.5f), (changed.ClassesBonusRatio, changed.LegionClassesBonusRatio, changed.ElementBonusRatio));
    }
}
