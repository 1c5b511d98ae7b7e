using Vellmarch.Battle;
using Vellmarch.Battle.Rules;
using Vellmarch.Client.Battle.Stage;
using Vellmarch.Shared.Tables.Battle;
using Vellmarch.Tests.Battle;
using Vellmarch.Tests.Battle.Rules;

namespace Vellmarch.Tests.Client.Battle;

/// <summary>What the player can choose. On the maps, A is led and x, y are foes.</summary>
public class ChoicesTests
{
    private const int Shot = 2, Cure = 3, Slowest = 4, Song = 5;

    private readonly Skirmish skirmish = new(
        ".......x .A...... ........ .....y.. ........",
        Skirmish.Attack(Shot, static row => (row.type, row.range) = (Skill.Type.Archery, 3)),
        Skirmish.Attack(Cure, static row => (row.usage, row.range) = (Skill.Usage.Teammate, 1)),
        Skirmish.Attack(Slowest, static row => (row.type, row.range) = (Skill.Type.Archery, 5)),
        Skirmish.Attack(Song, static row => (row.type, row.usage) = (Skill.Type.Song, Skill.Usage.Teammate)));

    private StageBattle Battle => skirmish.Battle;

    private Unit Leader => skirmish['A'];

    [Fact]
    public void Foes_are_struck_from_where_the_unit_stands_or_else_from_the_nearest_cell()
    {
        Choices atHome = new(Battle, Leader, Leader.gridPos, null);
        Assert.Empty(atHome.Strikes);
        Assert.Contains(new Point(4, 1), atHome.Reach);
        Assert.DoesNotContain(new Point(5, 1), atHome.Reach);

        Choices withShot = new(Battle, Leader, Leader.gridPos, Equip(Shot));
        Assert.Equal([skirmish['y'].gridPos], withShot.Strikes.Keys);
        Point from = withShot.Strikes[skirmish['y'].gridPos];
        Assert.Equal((3, 3), (from.ManhattanDistance(Leader.gridPos), from.ManhattanDistance(skirmish['y'].gridPos)));

        // Seen two cells on, though the battle does not know of the walk yet.
        Point walked = new(3, 2);
        Choices afterWalk = new(Battle, Leader, walked, Equip(Shot));
        Assert.Equal(walked, afterWalk.Strikes[skirmish['y'].gridPos]);
        Assert.True(afterWalk.CanAimAt(skirmish['y'].gridPos));
        Assert.False(afterWalk.CanAimAt(new Point(4, 2)), "Nobody stands there.");
    }

    [Fact]
    public void Nobody_walks_onto_harmful_ground_to_strike_if_another_cell_is_hardly_farther()
    {
        const int Mud = 1, Quiet = 2;
        Buff mud = new() { id = Mud, effectType = Buff.EffectType.debuff };
        Buff quiet = new()
        {
            id = Quiet, effectType = Buff.EffectType.debuff, type = Buff.Type.InvalidateSkillType,
            invalidSkillType = [(int)Skill.Type.BlackMagic],
        };
        Skirmish field = new("..A.x... ........", Make.Tables(buffs: [mud, quiet], skills: [Skirmish.Attack(Skirmish.Blow)]));
        Point near = new(3, 0), beside = new(4, 1);
        Assert.Equal(near, From());
        Lay(Quiet, near);
        Assert.Equal(near, From());
        Lay(Mud, near);
        Assert.Equal(beside, From());
        Lay(Mud, near, beside);
        Assert.Equal(near, From());

        Point From() => new Choices(field.Battle, field['A'], field['A'].gridPos, null).Strikes[field['x'].gridPos];

        void Lay(int buff, params Point[] cells) =>
            field.Battle.Zones.Lay(new GroundZones.GridBuff(new PlaceZoneBuff { buffs = [buff] }, near, cells) { buffTurn = 3 });
    }

    /// <summary>x is struck, y is another foe, and z one who covers nine cells.</summary>
    [Theory]
    [InlineData(Shot, "...... A..... ....x. y.....", 2, 1)]
    [InlineData(Shot, ".y.... A...x. ......", 2, 1)]
    [InlineData(Shot, "...... A...x. ...... .z.... ......", 2, 0)]
    [InlineData(Shot, ".y....A ..x....", 5, 1)]
    [InlineData(Shot, "..x.... .y....A", 5, 0)]
    [InlineData(Skirmish.Blow, "...... A..... ..x... .y....", 2, 1)]
    [InlineData(Skirmish.Blow, "...... A..y.. ..x... ...... yy....", 1, 2)]
    [InlineData(Skirmish.Blow, ".y.... A.x... ......", 1, 1)]
    public void A_shot_is_taken_away_from_all_foes_if_that_is_hardly_farther_and_a_blow_if_it_is_no_farther(
        int skill, string map, int x, int y)
    {
        Skirmish field = new(map, Skirmish.Attack(Shot, static row => (row.type, row.range) = (Skill.Type.Archery, 3)));
        field.Kind('z').size = 3;
        Choices choices = new(field.Battle, field['A'], field['A'].gridPos, new(field.Battle.Rules.Tables.GetSkill(skill)!));
        Assert.Equal(new Point(x, y), choices.Strikes[field['x'].gridPos]);
    }

    [Fact]
    public void A_healer_can_choose_themselves_and_nobody_cures_a_foe()
    {
        skirmish['x'].gridPos = new Point(2, 1);
        Choices choices = new(Battle, Leader, Leader.gridPos, Equip(Cure));
        Assert.Equal((true, 0), (choices.CanHelpItself, choices.Strikes.Count));
        Assert.Equal([Leader.gridPos], choices.Aims.Where(choices.CanAimAt));
    }

    [Fact]
    public void A_singer_who_has_walked_can_be_chosen_where_they_stand_now()
    {
        Point walked = new(3, 2);
        Choices choices = new(Battle, Leader, walked, Equip(Song));
        Assert.Equal([walked], choices.Aims.Where(choices.CanAimAt));
        Assert.Equal([walked], choices.HitsAt(walked, walked)!);
    }

    [Fact]
    public void Without_a_chosen_skill_the_farthest_plain_attack_counts_but_one_in_use_stays_while_it_is_ready()
    {
        skirmish.Kind('A').fixedSkill = [Skirmish.Blow, Shot, Slowest];
        EquipSkill[] skills = [.. Leader.Skills];
        Assert.Equal([Skirmish.Blow, Shot, Slowest], skills.Select(static one => one.skill.id));
        Leader.SetSkillCDTime(Slowest, 1, true);
        Assert.Equal(Shot, Usual());
        Leader.defAtkSkill = skills[0];
        Assert.Equal(Skirmish.Blow, Usual());
        Leader.SetSkillCDTime(Skirmish.Blow, 1, true);
        Assert.Equal(Shot, Usual());

        int? Usual() => new Choices(Battle, Leader, Leader.gridPos, null).Equipped?.skill.id;
    }

    /// <summary>Otherwise a battle could go another way because of where a pointer rested.</summary>
    [Fact]
    public void Whoever_looks_at_a_foe_changes_nothing()
    {
        Unit foe = skirmish['y'];
        string before = Json.Write(Battle.Save());
        Choices theirs = new(Battle, foe, foe.gridPos, null);
        Assert.Contains(new Point(1, 3), theirs.FindDanger());
        Assert.DoesNotContain(new Point(0, 3), theirs.FindDanger());
        Assert.Equal((null, before), (foe.defAtkSkill, Json.Write(Battle.Save())));
    }

    private EquipSkill Equip(int skill) => new(Battle.Rules.Tables.GetSkill(skill)!);
}
