using Vellmarch.Battle;
using Vellmarch.Battle.Rules;
using Vellmarch.Client.Battle.Stage;
using Vellmarch.Shared.Tables.Battle;
using Vellmarch.Tests.Battle;

namespace Vellmarch.Tests.Client.Battle;

/// <summary>What the player can choose. On the maps, A is led and x, y are foes.</summary>
public class ChoicesTests
{
    private const int Shot = 2, Cure = 3, Slowest = 4;

    private readonly Skirmish skirmish = new(
        ".......x .A...... ........ .....y.. ........",
        Skirmish.Attack(Shot, static row => (row.type, row.range) = (Skill.Type.Archery, 3)),
        Skirmish.Attack(Cure, static row => (row.usage, row.range) = (Skill.Usage.Teammate, 1)),
        Skirmish.Attack(Slowest, static row => (row.type, row.range) = (Skill.Type.Archery, 5)));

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
    public void A_healer_can_choose_themselves_and_nobody_cures_a_foe()
    {
        skirmish['x'].gridPos = new Point(2, 1);
        Choices choices = new(Battle, Leader, Leader.gridPos, Equip(Cure));
        Assert.Equal((true, 0), (choices.CanHelpItself, choices.Strikes.Count));
        Assert.Equal([Leader.gridPos], choices.Aims.Where(choices.CanAimAt));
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
