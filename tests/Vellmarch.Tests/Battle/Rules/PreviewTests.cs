using Vellmarch.Battle.Rules;
using Vellmarch.Shared.Tables.Battle;
using BattleResult = Vellmarch.Battle.Rules.BattleInfo.BattleResult;
using BuffStatus = Vellmarch.Battle.Rules.BattleInfo.BuffStatus;
using TriggerTime = Vellmarch.Shared.Tables.Battle.PassiveSkill.TriggerTime;

namespace Vellmarch.Tests.Battle.Rules;

/// <summary>What panels and the computer player learn about a hit before it happens.</summary>
public class PreviewTests
{
    private readonly TestBattle battle = new();

    [Theory]
    [InlineData(Skill.Usage.ProbDeath, Skill.Type.BattleTech, BattleResult.SuddenDeath, BuffStatus.NoBuff)]
    [InlineData(Skill.Usage.ClearDebuff, Skill.Type.WhiteMagic, BattleResult.NoDamage, BuffStatus.CancelBuff)]
    [InlineData(Skill.Usage.Debuff, Skill.Type.BlackMagic, BattleResult.NoDamage, BuffStatus.Buff)]
    [InlineData(Skill.Usage.Damage, Skill.Type.BuffZone, BattleResult.NoDamage, BuffStatus.Buff)]
    [InlineData(Skill.Usage.Teammate, Skill.Type.Song, BattleResult.Song, BuffStatus.NoBuff)]
    public void Some_skills_show_no_number_and_nothing_changes(
        Skill.Usage usage, Skill.Type type, BattleResult result, BuffStatus buffs)
    {
        (Unit a, Unit b) = (battle.Add(), battle.Add(team: 3, x: 1));
        b.ApplyBuff(null, 18, -10, Unit.AddBuffType.Normal);
        BattleInfo info = new();
        Skill skill = Make.Blow(row => (row.usage, row.type) = (Skill.Usage.Enemy | usage, type));
        Assert.Equal(0, battle.Rules.ProbeResultValue(a, a.gridPos, b, b.gridPos, 1, skill, false, info));
        Assert.Equal((result, buffs, 1), (info.Result, info.BuffResult, b.buffs.Count));
    }

    [Theory]
    [InlineData(100, 60)]
    [InlineData(5, 4)]
    [InlineData(1, 0)]
    public void A_skill_paid_with_health_leaves_a_point_of_it(int health, int cost)
    {
        Unit unit = battle.Add();
        unit.HP = health;
        Skill skill = Make.Blow(row =>
        {
            (row.usage, row.extra) = (Skill.Usage.Enemy | Skill.Usage.Damage | Skill.Usage.UseHP, [0.5f, 10]);
            (row.propertyAddType, row.refProperty, row.propertyRatio) = (Skill.PropertyAdditionType.Self, [Property.HP], [1000]);
        });
        Assert.Equal(cost, battle.Rules.CalculateSkillUseHP(skill, unit));

        // The preview uses the health that would be left.
        Unit target = battle.Add(team: 3, x: 1);
        Assert.Equal(
            health - cost, battle.Rules.ProbeResultValue(unit, unit.gridPos, target, target.gridPos, 1, skill, false, new BattleInfo()));
        Assert.Equal(health, unit.HP);
    }

    /// <summary>The skill cracks the target's armour, or makes whoever strikes Brisk.</summary>
    [Theory]
    [InlineData(15, true)]
    [InlineData(1, false)]
    public void Players_see_the_damage_with_what_the_skill_gives_before_the_blow(int buff, bool isForTarget)
    {
        (Unit a, Unit b) = (battle.Add(), battle.Add(team: 3, x: 1));
        (a.attack, b.defence) = (1000, 1000);
        Skill skill = Make.Blow(row =>
        {
            if (isForTarget)
                (row.buffIDs, row.buffProb) = ([buff], [1000]);
            else
                (row.sbuffIDs, row.sbuffProb) = ([buff], [1000]);
        });
        int plain = battle.Rules.ProbeResultValue(a, a.gridPos, b, b.gridPos, 1, skill, false, new BattleInfo());
        int foretold = battle.Rules.Foretell(a, a.gridPos, b, 1, skill, new BattleInfo());
        Assert.Empty(a.buffs.Concat(b.buffs));
        Assert.Equal(battle.Rules.GetResult(a, b, 1, skill).Damage, foretold);
        Assert.True(foretold > plain);
    }

    /// <summary>The first attack takes the last chase point, which cracks the target's armour for the two who join in.</summary>
    [Fact]
    public void Those_who_join_in_strike_a_target_that_the_first_attack_has_broken()
    {
        (Unit friend, Unit target) = (battle.Add(), battle.Add(team: 3, x: 1));
        (friend.attack, target.defence, target.breakBuff) = (1000, 1000, [15]);
        (target.maxChasePoint, target.chasePoint) = (1, 1);
        Skill skill = Make.Blow();
        int plain = battle.Rules.ProbeResultValue(friend, friend.gridPos, target, target.gridPos, 1, skill, false, new BattleInfo());
        int foretold = battle.Rules.ForetellJoint([(friend, skill), (friend, skill)], target, skill, new BattleInfo());
        Assert.Empty(target.buffs);
        target.AddChasePointAndCheckBeChased(1);
        Assert.Equal(2 * battle.Rules.GetResult(friend, target, 1, skill).Damage, foretold);
        Assert.True(foretold > 2 * plain);
    }

    /// <summary>The attacker's aim and critical rate, the odds of the skill, and the chances that panels show.</summary>
    [Theory]
    [InlineData(0, 255, 0, 950, 25)]
    [InlineData(100, 2000, 0, 1050, 100)]
    [InlineData(-960, -5, 0, -10, 0)]
    [InlineData(500, 0, 1200, 1200, 0)]
    public void Chances_come_without_a_roll(int aim, int critical, int odds, int hits, int percent)
    {
        (Unit a, Unit b) = (battle.Add(), battle.Add(team: 3, x: 1));
        (a.hitRate, a.criticalHit) = (aim, critical);
        Skill skill = Make.Blow(row => row.occurrence = odds);
        Assert.Equal(hits, battle.Rules.ProbeEvasion(a, b, skill));
        Assert.Equal(percent, battle.Rules.ProbeCriticalRate(a, b, skill, new BattleInfo()));
        Assert.Empty(battle.Rolls);
    }

    [Theory]
    [InlineData(Skill.Type.BattleTech, 80, 30)]
    [InlineData(Skill.Type.BlackMagic, 100, 0)]
    public void Blocks_and_counters_are_foretold(Skill.Type type, int hits, int counters)
    {
        (Unit a, Unit b) = (battle.Add(), battle.Add(team: 3, x: 1));
        (b.block, b.counterAtk) = (200, 300);
        b.Skills.Add(new EquipSkill(Make.Blow()));
        Skill skill = Make.Blow(row => row.type = type);
        Assert.Equal(hits, battle.Rules.ProbeHitRate(a, b, skill));
        Assert.Equal(counters, battle.Rules.ProbeCounterRate(a, a.gridPos, b, skill));
        Assert.Equal(0, battle.Rules.ProbeCounterRate(a, new Point(5, 0), b, skill));
        Assert.Empty(battle.Rolls);
    }

    /// <summary>An effect against one race and a skill that hits it: a preview includes only what is certain.</summary>
    [Theory]
    [InlineData(1, 1000, 1000, 300)]
    [InlineData(1, 500, 999, 100)]
    [InlineData(2, 1000, 1000, 100)]
    public void Looking_never_rolls(int race, int occurrence, int odds, int expected)
    {
        battle.SetRoll(0);
        Unit a = battle.Add(passive: Make.Effect(Faction.Player, TriggerTime.UsingSkill, PassiveSkill.Type.Race, with: e =>
            (e.factionRace, e.occurrence, e.propertyMultiplier) = ([1], occurrence, 100)));
        Unit b = battle.Add(team: 3, x: 1);
        (a.attack, b.Races) = (100, [race]);
        Skill skill = Make.Blow(row =>
            (row.affectRace, row.affectRaceProb, row.affectRaceMultiplier) = ([1], [odds], [1000]));
        Assert.Equal(expected, battle.Rules.ProbeResultValue(a, a.gridPos, b, b.gridPos, 1, skill, false, new BattleInfo()));
        Assert.Empty(battle.Rolls);
    }
}
