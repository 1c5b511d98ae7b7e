using Vellmarch.Battle.Rules;
using Vellmarch.Shared.Tables.Battle;
using BattleResult = Vellmarch.Battle.Rules.BattleInfo.BattleResult;
using BuffStatus = Vellmarch.Battle.Rules.BattleInfo.BuffStatus;
using TriggerTime = Vellmarch.Shared.Tables.Battle.PassiveSkill.TriggerTime;

namespace Vellmarch.Tests.Battle.Rules;

/// <summary>What panels and the computer player learn about a hit before it happens.</summary>
public class PreviewTests
{
    private const int RoadCut = 1, PlainArrow = 5, Spark = 9, Counter = 38;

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
        const int Sour = 18;
        b.ApplyBuff(null, Sour, -10, Unit.AddBuffType.Normal);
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
        int foretold = battle.Rules.Foretell(a, a.gridPos, b, 1, skill, new BattleInfo()).Value;
        Assert.Empty(a.buffs.Concat(b.buffs));
        Assert.Equal(battle.Rules.GetResult(a, b, 1, skill).Damage, foretold);
        Assert.True(foretold > plain);
    }

    /// <summary>Mirror Pan throws part of a blow back, and Soak drinks those of its element. Looking uses neither of them up.</summary>
    [Theory]
    [InlineData(26)]
    [InlineData(27)]
    public void Players_see_what_a_target_makes_of_a_blow(int buff)
    {
        (Unit a, Unit b) = (battle.Add(), battle.Add(team: 3, x: 1));
        a.attack = 1000;
        b.ApplyBuff(null, buff, 0, Unit.AddBuffType.Normal);
        Skill skill = Make.Blow(static row => row.element = Element.Water);
        BattleInfo told = new();
        for (int look = 0; look < 3; look++)
            battle.Rules.Foretell(a, a.gridPos, b, 1, skill, told);
        BattleInfo real = battle.Rules.GetResult(a, b, 1, skill);
        Assert.Equal((real.Damage, real.Result), (told.Damage, told.Result));
    }

    [Fact]
    public void A_singers_blow_is_foretold_without_the_song_that_it_ends()
    {
        (Unit a, Unit b) = (battle.Add(), battle.Add(team: 3, x: 1));
        a.attack = 1000;
        Skill song = Make.Blow(static row => (row.type, row.usage, row.buffIDs) = (Skill.Type.Song, Skill.Usage.Teammate, [1]));
        battle.AliveTactics.StartSinging(song, a, a.gridPos, battle.gameState.Now);
        int during = battle.Rules.GetResult(a, b, 1, Make.Blow()).Damage;
        int foretold = battle.Rules.Foretell(a, a.gridPos, b, 1, Make.Blow(), new BattleInfo()).Value;
        Assert.True(battle.AliveTactics.isSinging);
        battle.AliveTactics.StopSinging();
        Assert.Equal(battle.Rules.GetResult(a, b, 1, Make.Blow()).Damage, foretold);
        Assert.True(foretold < during);
    }

    /// <summary>"Count to Twelve" becomes "Twelve" for whoever is Warmed Up three times, and that begins with a Lucky Pebble.</summary>
    [Fact]
    public void The_critical_chance_is_that_of_the_skill_that_acts()
    {
        const int CountToTwelve = 63, Twelve = 102, WarmedUp = 31, LuckyPebble = 7;
        (Unit a, Unit b) = (battle.Add(), battle.Add(team: 3, x: 1));
        for (int i = 0; i < 3; i++)
            a.ApplyBuff(null, WarmedUp, 0, Unit.AddBuffType.Normal);
        int told = battle.Rules.Foretell(
            a, a.gridPos, b, 1, battle.Rules.Tables.GetSkill(CountToTwelve)!, new BattleInfo()).Critical;
        a.ApplyBuff(null, LuckyPebble, 0, Unit.AddBuffType.Normal);
        Assert.Equal(battle.Rules.ProbeCriticalRate(a, b, battle.Rules.Tables.GetSkill(Twelve)!, new BattleInfo()), told);
        Assert.True(told > 0);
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
        int foretold = battle.Rules.ForetellJoint(friend, [(friend, skill), (friend, skill)], target, skill, new BattleInfo());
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

    /// <summary>With the usual blow, as one who strikes back harder, from afar, and with magic.</summary>
    [Theory]
    [InlineData("Ab", RoadCut, Counter, 100)]
    [InlineData("Ab", RoadCut, Counter, 130)]
    [InlineData("A..b", PlainArrow, Counter, 100)]
    [InlineData("Ab", RoadCut, Spark, 130)]
    public void A_foe_strikes_back_as_hard_as_foretold(string map, int skill, int answer, int strength)
    {
        Skirmish skirmish = new(map, Content.Tables);
        foreach (char letter in "Ab")
            skirmish.Kind(letter).fixedSkill = [skill];
        (Unit a, Unit b) = (skirmish['A'], skirmish['b']);
        b.counterAtk = 1000;
        b.passiveSkills = new PassiveSkill
        {
            property =
            [
                Make.Special(PassiveSkill.Special.Reflexo, effect => effect.propertyMultiplier = strength),
                Make.Effect(
                    Faction.Player, TriggerTime.Countering, PassiveSkill.Type.Damage, PassiveSkill.TypeEffect.Other,
                    effect => effect.param = [answer]),
            ],
        };
        EquipSkill equipped = a.Skills[0];
        int told = skirmish.Battle.Rules.Foretell(a, a.gridPos, b, equipped.Lv, equipped.skill, new BattleInfo()).Answer;
        skirmish.Strike('A', 'b', skill);
        Assert.Equal(told, Skirmish.Health - a.HP);
        Assert.True(told > 1);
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
