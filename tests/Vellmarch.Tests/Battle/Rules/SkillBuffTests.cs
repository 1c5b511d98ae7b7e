using Vellmarch.Battle.Rules;
using Vellmarch.Shared.Tables.Battle;
using TriggerTime = Vellmarch.Shared.Tables.Battle.PassiveSkill.TriggerTime;
using TypeEffect = Vellmarch.Shared.Tables.Battle.PassiveSkill.TypeEffect;

namespace Vellmarch.Tests.Battle.Rules;

/// <summary>Buffs that skills and jewels give and remove, and buffs that react to hits.</summary>
public class SkillBuffTests
{
    private const int SoftCoat = 10, HardCoat = 11, Mirror = 12, Sponge = 13, Shout = 14;

    private static readonly Buff[] Buffs =
    [
        new() { id = 0, maxStackCount = 1 },
        new() { id = 1, maxStackCount = 9, durationTurns = 3 },
        new()
        {
            id = 2, maxStackCount = 9, affectedProperty = Property.Attack,
            propertyMultiplier = 80, effectType = Buff.EffectType.debuff,
        },
        new() { id = 3, maxStackCount = 9, affectedProperty = Property.Attack, propertyMultiplier = 120 },
        new()
        {
            id = SoftCoat, maxStackCount = 1, type = Buff.Type.SkillReduce,
            propertyMultiplier = 500, invalidSkillType = [1], activationTimes = 2,
        },
        new()
        {
            id = HardCoat, maxStackCount = 1, type = Buff.Type.SkillReduce,
            propertyMultiplier = 1000, propertyAdder = -20, invalidSkillType = [1],
        },
        new()
        {
            id = Mirror, maxStackCount = 1, type = Buff.Type.SkillCounter,
            propertyMultiplier = 300, propertyAdder = 700, invalidSkillType = [1], activationTimes = 1,
        },
        new()
        {
            id = Sponge, maxStackCount = 1, type = Buff.Type.SkillAbsorb,
            propertyMultiplier = 400, HPEffectElement = 5, invalidSkillType = [4],
        },
        new() { id = Shout, maxStackCount = 1, type = Buff.Type.Taunt, propertyMultiplier = 1000, propertyAdder = 300, param = 9999 },
        new() { id = 20, maxStackCount = 1, type = Buff.Type.AffectHPOverTime, HPEffectValue = 1500 },
        new()
        {
            id = 21, maxStackCount = 1, type = Buff.Type.AffectHPOverTime, HPEffectValue = 50, effectType = Buff.EffectType.debuff,
        },
        new()
        {
            id = 22, maxStackCount = 1, type = Buff.Type.AffectHPOverTime, HPEffectValue = 0,
            propertyMultiplier = 50, propertyAdder = 7, param = 90,
        },
    ];

    private readonly TestBattle battle = new(roll: 500, Make.Tables(Buffs));

    /// <summary>The odds, whether buff 1 is given before the damage, and whether it is given after it.</summary>
    [Theory]
    [InlineData(1000, true, false)]
    [InlineData(501, true, false)]
    [InlineData(500, false, false)]
    [InlineData(1500, false, false)]
    [InlineData(1501, false, true)]
    public void Odds_above_certainty_belong_after_the_damage(int odds, bool before, bool after)
    {
        (Unit a, Unit b) = (battle.Add(), battle.Add());
        Skill skill = Make.Blow(row => (row.sbuffIDs, row.sbuffProb) = ([1], [odds]));
        battle.Rules.handleApplySBuff(a, skill, new BattleInfo(), true, false, false);
        Assert.Equal(before, a.GetBuffStack(1) > 0);
        battle.Rules.handleApplySBuff(a, skill, new BattleInfo(), false, false, false);
        Assert.Equal(before || after, a.GetBuffStack(1) > 0);
        Assert.Empty(b.buffs);
    }

    /// <summary>The odds (0 for none given), and how many of three stacks are left before and after the damage.</summary>
    [Theory]
    [InlineData(501, 0, 0)]
    [InlineData(-501, 2, 2)]
    [InlineData(1501, 3, 0)]
    [InlineData(-1501, 3, 2)]
    [InlineData(300, 3, 3)]
    [InlineData(0, 3, 0)]
    public void The_sign_says_how_much_of_a_buff_goes(int odds, int before, int after)
    {
        Unit unit = battle.Add();
        for (int i = 0; i < 3; i++)
            unit.ApplyBuff(null, 1, 0, Unit.AddBuffType.Normal);
        Skill skill = Make.Blow(row => (row.buffIDs, row.buffProb) = ([-1], odds == 0 ? null : [odds]));
        battle.Rules.handleRemoveBuff(unit, skill, true);
        Assert.Equal(before, unit.GetBuffStack(1));
        battle.Rules.handleRemoveBuff(unit, skill, false);
        Assert.Equal(after, unit.GetBuffStack(1));
    }

    [Fact]
    public void A_buff_can_be_tried_as_often_as_a_property_says()
    {
        Unit unit = battle.Add();
        Skill skill = Make.Blow(row => (row.sbuffIDs, row.affectType, row.affectProperty, row.affectValue) =
            ([1], [Skill.AffectType.sbuff], [Property.MagicPower], [500]));
        foreach ((int magic, int expected) in new[] { (1, 0), (7, 3) })
        {
            unit.magicPower = magic;
            battle.Rules.handleApplySBuff(unit, skill, new BattleInfo(), true, false, false);
            Assert.Equal(expected, unit.GetBuffStack(1));
        }
    }

    [Fact]
    public void Jewels_that_harm_spare_friends()
    {
        TestBattle battle = new(0, Make.Tables(Buffs));
        (Unit healer, Unit friend, Unit foe) = (battle.Add(), battle.Add(), battle.Add(team: 3));
        battle.Data.Arms = new BattleWeapon { Jewels = [new JewelryDataObject { buffIDs = [2, 3] }] };
        healer.weapon = new WeaponObject();
        foreach (Unit target in (Unit[])[friend, foe])
            battle.Rules.handleApplyBuff(healer, target, Make.Blow(), new BattleInfo(), isCombo: false);
        Assert.Equal((0, 1, 1), (friend.GetBuffStack(2), friend.GetBuffStack(3), foe.GetBuffStack(2)));
    }

    [Theory]
    [InlineData(1000, 90)]
    [InlineData(220000, 300)]
    public void Fire_burns_a_share_of_health_but_no_more_than_its_giver_could_do(int health, int expected)
    {
        const int Burning = 19;
        TestBattle battle = new();
        (Unit giver, Unit foe) = (battle.Add(), battle.Add(team: 3));
        (giver.attack, foe.MaxHP) = (300, health);
        battle.Rules.HandleBuff(giver, foe, Burning);
        Assert.Equal(-expected, foe.buffs[0].hpEffectValue);
    }

    [Fact]
    public void Jewels_add_their_buffs_but_not_when_friends_join_in()
    {
        (Unit a, Unit b) = (battle.Add(), battle.Add(team: 3, x: 1));
        battle.Data.Arms = new BattleWeapon { Jewels = [new JewelryDataObject { buffIDs = [2], sBuffIDs = [3] }] };
        a.weapon = new WeaponObject();
        battle.Rules.GetResult(a, b, 1, Make.Blow(), HitFlags.Combo);
        Assert.Empty(a.buffs.Concat(b.buffs));
        battle.Rules.GetResult(a, b, 1, Make.Blow());
        Assert.Equal((1, 1), (a.GetBuffStack(3), b.GetBuffStack(2)));
    }

    [Fact]
    public void A_miss_spares_the_target_but_not_what_comes_after_the_damage()
    {
        (Unit a, Unit b) = (battle.Add(), battle.Add(team: 3, x: 1));
        battle.gameState.CurrentUnit = a;
        b.ApplyBuff(null, 2, 0, Unit.AddBuffType.Normal);
        BattleInfo info = battle.Rules.GetResult(a, b, 1, Make.Blow(row =>
        {
            row.occurrence = 1;
            (row.buffIDs, row.buffProb, row.sbuffIDs, row.sbuffProb) = ([1, -2], [1000, 2000], [1, 3], [1000, 2000]);
        }));
        Assert.Equal((BattleInfo.BattleResult.Flee, 0, 1), (info.Result, info.Damage, info.TargetChasePoint));
        Assert.Empty(b.buffs);
        Assert.Equal([3], a.buffs.Select(buff => buff.id));
        Assert.Equal([b.UniqueBattleFieldID], battle.gameState.CurrentTargetUniqueBattleFieldIDs);
    }

    [Fact]
    public void In_a_chase_the_unit_in_front_gets_the_users_buffs()
    {
        (Unit front, Unit partner, Unit foe) = (battle.Add(), battle.Add(), battle.Add(team: 3));
        partner.frontUnit = front;
        battle.Rules.GetResult(partner, foe, 1, Make.Blow(row => row.sbuffIDs = [1]), HitFlags.Chase);
        Assert.Equal((1, 0), (front.GetBuffStack(1), partner.GetBuffStack(1)));
    }

    [Fact]
    public void A_passive_skill_can_keep_off_one_buff_or_all_that_lower_a_property()
    {
        PassiveSkill.Effect KeepOff(params Property[]? properties) => Make.Effect(
            Faction.Enemy, TriggerTime.Attacked, PassiveSkill.Type.Buff, TypeEffect.Immune, e => (e.propList, e.param) = (properties, [1]));
        Unit unit = battle.Add(passive: [KeepOff(null), KeepOff(Property.Attack)]);
        foreach (int buff in new[] { 1, 2, 3 })
            battle.Rules.HandleBuff(null, unit, buff);
        Assert.Equal([3], unit.buffs.Select(buff => buff.id));
    }

    [Fact]
    public void A_soft_coat_halves_two_hits_and_is_gone_but_previews_do_not_wear_it()
    {
        (Unit a, Unit b) = (battle.Add(), battle.Add(team: 3, x: 1));
        a.attack = 100;
        b.ApplyBuff(null, SoftCoat, 0, Unit.AddBuffType.Normal);
        BattleInfo info = new();
        for (int i = 0; i < 3; i++)
            Assert.Equal(50, battle.Rules.ProbeResultValue(a, a.gridPos, b, b.gridPos, 1, Make.Blow(), false, info));
        Assert.Equal([50, 50, 100], Enumerable.Range(0, 3).Select(_ => battle.Rules.GetResult(a, b, 1, Make.Blow()).Damage));

        b.ApplyBuff(null, HardCoat, 0, Unit.AddBuffType.Normal);
        Assert.Equal(80, battle.Rules.GetResult(a, b, 1, Make.Blow()).Damage);
    }

    [Fact]
    public void A_mirror_throws_part_of_a_hit_back_once()
    {
        (Unit a, Unit b) = (battle.Add(), battle.Add(team: 3, x: 1));
        a.attack = 100;
        b.ApplyBuff(null, Mirror, 0, Unit.AddBuffType.Normal);
        Assert.Equal(0, battle.Rules.GetResult(a, b, 1, Make.Blow(), HitFlags.Combo).skillCounterValue);

        BattleInfo info = battle.Rules.GetResult(a, b, 1, Make.Blow());
        Assert.Equal((30, 70, Mirror), (info.skillCounterValue, info.Damage, info.skillCounterBuffID));
        Assert.Empty(b.buffs);

        // Reflected damage is not reflected again.
        a.ApplyBuff(null, Mirror, 0, Unit.AddBuffType.Normal);
        Assert.Equal(30, battle.Rules.GetSkillCounterResult(b, a, Make.Blow(), info.skillCounterValue).Damage);
        Assert.Equal(0, a.buffs[0].timesUsed);
    }

    [Fact]
    public void Some_hits_can_heal()
    {
        (Unit a, Unit b) = (battle.Add(), battle.Add(team: 3, x: 1));
        a.attack = 100;
        b.ApplyBuff(null, Sponge, 0, Unit.AddBuffType.Normal);
        Assert.Equal(100, battle.Rules.GetResult(a, b, 1, Make.Blow()).Damage);
        BattleInfo info = battle.Rules.GetResult(a, b, 1, Make.Blow(row => row.element = Element.Water));
        Assert.Equal((BattleInfo.BattleResult.Heal, 40), (info.Result, info.Damage));
    }

    [Fact]
    public void A_taunted_unit_hurts_hardly_anybody_but_the_one_who_shouted()
    {
        // What lessens blows doesn't make the shout less loud.
        PassiveSkill.Effect wall = Make.Special(PassiveSkill.Special.TheWall, static effect => effect.propertyMultiplier = 33);
        (Unit a, Unit loud, Unit other) = (battle.Add(), battle.Add(team: 3, x: 1, passive: wall), battle.Add(team: 3, y: 1));
        (a.attack, loud.MaxHP) = (100, 1000);
        a.ApplyBuff(loud, Shout, 0, Unit.AddBuffType.Normal);
        Assert.Equal(100, battle.Rules.GetResult(a, loud, 1, Make.Blow()).Damage);
        Assert.Equal(30, battle.Rules.GetResult(a, other, 1, Make.Blow()).Damage);
        Assert.Equal(9999, battle.Rules.ProbeResultValue(a, a.gridPos, loud, loud.gridPos, 1, Make.Blow(), true, new BattleInfo()));
    }

    [Theory]
    [InlineData(20, 500)]
    [InlineData(21, -50)]
    [InlineData(22, 90 + 14)]
    public void Health_over_time_comes_in_points_shares_or_from_magic(int buff, int expected)
    {
        (Unit a, Unit b) = (battle.Add(), battle.Add());
        (a.magicPower, b.magicPower) = (200, 99);
        battle.Rules.HandleBuff(a, b, buff);
        Assert.Equal(expected, b.buffs[0].hpEffectValue);
    }
}
