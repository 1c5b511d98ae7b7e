using Vellmarch.Battle.Rules;
using Vellmarch.Shared.Tables.Battle;
using BattleResult = Vellmarch.Battle.Rules.BattleInfo.BattleResult;
using CounterReach = Vellmarch.Battle.Rules.BattleLogic.CounterReach;
using Special = Vellmarch.Shared.Tables.Battle.PassiveSkill.Special;
using TriggerTime = Vellmarch.Shared.Tables.Battle.PassiveSkill.TriggerTime;

namespace Vellmarch.Tests.Battle.Rules;

/// <summary>Whole hits: their results, and the rolls that decide them.</summary>
public class HitTests
{
    private static readonly Skill.Usage Attack = Skill.Usage.Enemy | Skill.Usage.Damage;

    /// <summary>A hit, its result, and how many rolls it takes.</summary>
    public sealed record Case(
        string What, int Roll, BattleResult Result, int Rolls, Action<SkillDataObject, Unit, Unit> Set, HitFlags Flags = 0)
    {
        public override string ToString() => What;
    }

    public static TheoryData<Case> Cases =>
    [
        new("a blow", 500, BattleResult.Damage, 3, (_, _, _) => { }),
        new("aim against dodge", 949, BattleResult.Damage, 4, (s, _, _) => s.occurrence = 0),
        new("aim against better dodge", 949, BattleResult.Flee, 1, (s, _, b) => (s.occurrence, b.dodge) = (0, 1)),
        new("odds above certainty still roll", 999, BattleResult.Damage, 4, (s, _, _) => s.occurrence = 1200),
        new("a block", 100, BattleResult.Block, 2, (_, _, b) => b.block = 101),
        new("an answer", 100, BattleResult.Counter, 3, (_, _, b) => b.counterAtk = 101),
        new("a hit that cannot be answered", 100, BattleResult.Damage, 2, (_, _, b) => b.counterAtk = 101, HitFlags.CannotCounter),
        new("an answer is not answered", 100, BattleResult.Damage, 2, (_, _, b) => b.counterAtk = 101, HitFlags.Counter),
        new("an answer that comes first", 100, BattleResult.SpecialCounter, 5,
            (_, _, b) => (b.counterAtk, b.passiveSkills.property) = (101, [Make.Special(Special.Sente)])),
        new("magic cannot be critical, blocked or answered", 0, BattleResult.Damage, 0, (s, a, b) =>
        {
            s.type = Skill.Type.BlackMagic;
            a.criticalHit = b.block = b.counterAtk = 999;
        }),
        new("a charge", 0, BattleResult.Assault, 1, (s, _, _) => s.selfMove = 1),
        new("a push", 0, BattleResult.Knockback, 1, (s, _, _) => s.targetMove = 1),
        new("a charge that pushes", 0, BattleResult.AssaultAndKnock, 1, (s, _, _) => s.selfMove = s.targetMove = 1),
        new("a charge against somebody who stands", 0, BattleResult.Assault, 2, (s, _, b) =>
        {
            s.selfMove = s.targetMove = 1;
            b.passiveSkills.property = [Make.Special(Special.NoKnockBack)];
        }),
        new("sudden death", 0, BattleResult.SuddenDeath, 0, (s, _, _) => s.usage = Skill.Usage.Enemy | Skill.Usage.ProbDeath),
        new("a buff", 0, BattleResult.NoDamage, 0, (s, _, _) => s.usage = Skill.Usage.Teammate | Skill.Usage.Buff),
        new("a song", 0, BattleResult.Song, 0, (s, _, _) => (s.usage, s.type) = (Skill.Usage.Teammate, Skill.Type.Song)),
    ];

    [Theory]
    [MemberData(nameof(Cases))]
    public void A_hit_rolls_only_for_what_can_still_happen(Case one)
    {
        TestBattle battle = new(one.Roll);
        (Unit a, Unit b) = (battle.Add(), battle.Add(team: 3, x: 1));
        a.attack = 100;
        b.Skills.Add(new EquipSkill(Make.Blow()));
        SkillDataObject row = new() { id = 700, type = Skill.Type.BattleTech, power = 1000, occurrence = 1000, usage = Attack };
        one.Set(row, a, b);

        BattleInfo info = battle.Rules.GetResult(a, b, 1, new Skill(row), one.Flags);
        Assert.Equal((one.Result, one.Rolls), (info.Result, battle.Rolls.Count()));
    }

    [Theory]
    [InlineData(1, 1, CounterReach.Level)]
    [InlineData(1, 2, CounterReach.None)]
    [InlineData(3, 2, CounterReach.Level)]
    [InlineData(3, 3, CounterReach.None)]
    public void Whoever_stands_beside_a_giant_can_strike_back(int size, int distance, CounterReach expected)
    {
        TestBattle battle = new();
        (Unit giant, Unit unit) = (battle.Add(team: 3), battle.Add(x: distance));
        giant.size = size;
        unit.Skills.Add(new EquipSkill(Make.Blow()));
        Assert.Equal(expected, battle.Rules.CounterTriggered(unit, giant, giant.gridPos));
    }

    [Theory]
    [InlineData(0, 0)]
    [InlineData(-150, 120)]
    public void Blows_land_as_often_as_foretold(int aim, int block)
    {
        const int Blows = 2000, RollsForEach = 4;
        TestBattle battle = new();
        battle.Rules.Dice = new Dice(seed: 1, Blows * RollsForEach);
        (Unit a, Unit b) = (battle.Add(), battle.Add(team: 3, x: 1));
        (a.attack, a.hitRate, b.block) = (100, aim, block);
        Skill skill = Make.Blow(static row => row.occurrence = 0);
        int foretold = battle.Rules.ProbeHitRate(a, b, skill);
        int landed = Enumerable.Range(0, Blows).Count(_ => battle.Rules.GetResult(a, b, 1, skill).Damage > 0);
        Assert.InRange(100 * landed / Blows, foretold - 2, foretold + 2);
    }

    [Fact]
    public void A_critical_hit_is_doubled_and_the_targets_own_rate_protects_it()
    {
        TestBattle battle = new(roll: 99);
        (Unit a, Unit b) = (battle.Add(), battle.Add(team: 3, x: 1));
        (a.attack, a.criticalHit) = (100, 100);
        Assert.Equal(200, battle.Rules.GetResult(a, b, 1, Make.Blow()).Damage);
        Assert.Equal(10, battle.Rules.ProbeCriticalRate(a, b, Make.Blow(), new BattleInfo()));

        b.criticalHit = 10;
        Assert.Equal(100, battle.Rules.GetResult(a, b, 1, Make.Blow()).Damage);
        Assert.Equal(9, battle.Rules.ProbeCriticalRate(a, b, Make.Blow(), new BattleInfo()));

        a.passiveSkills.property = [Make.Effect(Faction.Player, TriggerTime.UsingSkill, PassiveSkill.Type.Property, with: e =>
            (e.propList, e.skillTypeList, e.propertyAdder) = ([Property.Critical], [Skill.Type.BattleTech], 5))];
        Assert.True(battle.Rules.GetResult(a, b, 1, Make.Blow()).IsCriticalHit);
    }

    [Theory]
    [InlineData(1, 0.51f, 1, CounterReach.Level)]
    [InlineData(1, 0.6f, 1, CounterReach.None)]
    [InlineData(2, 0, 1, CounterReach.None)]
    [InlineData(2, 3, 3, CounterReach.AnyHeight)]
    public void Who_strikes_back_must_reach(int distance, float height, int skillType, CounterReach expected)
    {
        TestBattle battle = new();
        (Unit a, Unit b) = (battle.Add(x: distance), battle.Add(team: 3));
        battle.SetHeight(distance, 0, height);
        b.Skills.Add(new EquipSkill(Make.Blow(row => (row.type, row.range) = ((Skill.Type)skillType, skillType == 3 ? 3 : 1))));
        Assert.Equal(expected, battle.Rules.CounterTriggered(b, a, a.gridPos));
    }

    [Fact]
    public void The_turn_remembers_who_was_hit_and_how_hard()
    {
        TestBattle battle = new();
        (Unit a, Unit b) = (battle.Add(), battle.Add(team: 3, x: 1));
        a.attack = 100;
        battle.gameState.CurrentUnit = a;
        battle.Rules.GetResult(a, b, 1, Make.Blow());
        battle.Rules.GetResult(a, b, 1, Make.Blow());
        battle.Rules.GetResult(b, a, 1, Make.Blow());
        Assert.Equal([b.UniqueBattleFieldID], battle.gameState.CurrentTargetUniqueBattleFieldIDs);
        Assert.Equal(200, Assert.Single(battle.gameState.CurrentTotalDamage).totalDamage);
    }

    /// <summary>Special effects that reduce a hit of 100 on a unit with 1000 health.</summary>
    [Theory]
    [InlineData(Special.TheWall, 5, 1000, 0, 50)]
    [InlineData(Special.TheWall, 30, 1000, 0, 100)]
    [InlineData(Special.ChildOfDestiny, 100, 80, 0, 79)]
    [InlineData(Special.ChildOfDestiny, 100, 150, 80, 69)]
    [InlineData(Special.ChildOfDestiny, 100, 1, 0, 100)]
    [InlineData(Special.ChildOfDestiny, 100, 101, 0, 100)]
    public void Some_targets_do_not_take_it_all(Special kind, int percent, int health, int takenBefore, int expected)
    {
        TestBattle battle = new();
        Unit a = battle.Add();
        Unit b = battle.Add(team: 3, x: 1, passive: Make.Special(kind, e => e.propertyMultiplier = percent));
        (a.attack, b.HP) = (100, health);
        Assert.Equal(expected, battle.Rules.GetResult(a, b, 1, Make.Blow(), totalDamage: takenBefore).Damage);
        if (takenBefore == 0)
            Assert.Equal(expected, battle.Rules.ProbeResultValue(a, a.gridPos, b, b.gridPos, 1, Make.Blow(), false, new BattleInfo()));
    }

    /// <summary>Luck leaves a point of health, so whoever is struck once more falls all the same.</summary>
    [Theory]
    [InlineData(300, 100, 150, 1, true)]
    [InlineData(300, 100, 60, 2, true)]
    [InlineData(300, 100, 60, 3, false)]
    [InlineData(300, 1, 150, 1, false)]
    [InlineData(0, 100, 150, 1, false)]
    public void A_forecast_knows_who_may_survive_a_deadly_blow(int odds, int health, int damage, int hits, bool may)
    {
        TestBattle battle = new();
        Unit unit = battle.Add(passive: Make.Special(Special.ChildOfDestiny, e => e.occurrence = odds));
        unit.HP = health;
        Assert.Equal(may, battle.Rules.MaySpareLife(unit, damage, hits));
    }

    [Fact]
    public void Answers_and_blows_against_one_gender_can_be_stronger()
    {
        TestBattle battle = new();
        PassiveSkill.Effect reflex = Make.Special(Special.Reflexo, e => e.propertyMultiplier = 150);
        Unit a = battle.Add(passive: [reflex, reflex]);
        Unit b = battle.Add(team: 3, x: 1);
        a.attack = 100;
        Assert.Equal(100, battle.Rules.GetResult(a, b, 1, Make.Blow()).Damage);
        Assert.Equal(200, battle.Rules.GetResult(a, b, 1, Make.Blow(), HitFlags.Counter).Damage);

        a.passiveSkills.property = [Make.Special(Special.Temptation, e => (e.propertyMultiplier, e.factionGender) = (130, 1))];
        Assert.Equal(100, battle.Rules.GetResult(a, b, 1, Make.Blow()).Damage);
        battle.Data.Units[b.UnitID].gender = 1;
        Assert.Equal(130, battle.Rules.GetResult(a, b, 1, Make.Blow()).Damage);
    }

    [Fact]
    public void An_effect_for_another_kind_of_battle_rolls_and_does_nothing()
    {
        TestBattle battle = new();
        Unit a = battle.Add();
        PassiveSkill.Effect wall = Make.Special(Special.TheWall, e =>
            (e.occurrence, e.propertyMultiplier, e.availableMode) = (801, 1, GameMode.Arena));
        Unit b = battle.Add(team: 3, x: 1, passive: wall);
        a.attack = 100;
        Assert.Equal(100, battle.Rules.GetResult(a, b, 1, Make.Blow()).Damage);
        Assert.Equal(801, battle.Rolls.Last());
        battle.mode = GameMode.Arena;
        Assert.Equal(10, battle.Rules.GetResult(a, b, 1, Make.Blow()).Damage);
    }
}
