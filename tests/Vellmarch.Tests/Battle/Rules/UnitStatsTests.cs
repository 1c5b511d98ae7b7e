/*
 * Checks the numbers a unit reports once buffs, passive skills, songs and its partner have worked
 * on its plain values. A test sets fields such as attack directly, adds the modifiers and reads
 * the computed property, so the stored field stays the base throughout. The tables hold only buffs
 * that change properties or elements, and the expected results depend on their percentages.
 * Results are whole numbers with the fraction cut off, apart from the critical rate factor, which
 * is a float.
 */
using Vellmarch.Battle.Rules;
using Vellmarch.Shared.Tables.Battle;
using TriggerTime = Vellmarch.Shared.Tables.Battle.PassiveSkill.TriggerTime;

namespace Vellmarch.Tests.Battle.Rules;

public class UnitStatsTests
{
    private const int TurnedElement = 4, NoElement = 5, KeenEye = 6, KeenerEye = 7;

    /// <summary>
    /// Multipliers are percentages, with 100 as no change, and adders are plain points. KeenerEye
    /// carries its value in paramList instead, which makes it work differently from KeenEye.
    /// </summary>
    private static readonly BattleTables Tables = Make.Tables(
    [
        new Buff { id = 1, maxStackCount = 9, affectedProperty = Property.Attack, propertyMultiplier = 120, propertyAdder = 5 },
        new Buff { id = 2, maxStackCount = 9, affectedProperty = Property.Attack, propertyMultiplier = 50 },
        new Buff { id = 3, maxStackCount = 9, affectedProperty = Property.Attack, propertyMultiplier = 150 },
        new Buff { id = TurnedElement, maxStackCount = 1, type = Buff.Type.ElementReverse },
        new Buff { id = NoElement, maxStackCount = 1, type = Buff.Type.ElementNullify },
        new Buff { id = KeenEye, maxStackCount = 1, affectedProperty = Property.CriRateFactor, propertyAdder = 20 },
        new Buff { id = KeenerEye, maxStackCount = 1, affectedProperty = Property.CriRateFactor, paramList = [150] },
    ]);

    /// <summary>
    /// The change is taken from the size of the value, so the sign does not turn the effect round.
    /// For -10, a factor of 150 adds 5 and gives -5, while 50 takes 5 away and gives -15. For 7,
    /// the result of 10.5 is cut to 10.
    /// </summary>
    [Theory]
    [InlineData(100, 1, 125)]
    [InlineData(7, 3, 10)]
    [InlineData(-10, 2, -15)]
    [InlineData(-10, 3, -5)]
    public void A_factor_above_one_always_raises_a_value(int attack, int buff, int expected)
    {
        Unit unit = new TestBattle(tables: Tables).Add();
        unit.attack = attack;
        unit.ApplyBuff(null, buff, 0, Unit.AddBuffType.Normal);
        Assert.Equal(expected, unit.Attack);
    }

    [Fact]
    public void Buffs_and_passive_skills_add_up_before_the_song_and_the_bound()
    {
        TestBattle battle = new(tables: Tables);
        Unit unit = battle.Add(passive:
        [
            Make.Effect(Faction.Player, TriggerTime.InBattle, PassiveSkill.Type.Property, with: e =>
                (e.propList, e.propertyMultiplier, e.propertyAdder) = ([Property.Attack], 110, 3)),
            Make.Special(PassiveSkill.Special.PropertyLowerBound, e => (e.propList, e.propertyAdder) = ([Property.Attack], 150)),
        ]);
        unit.attack = 100;
        unit.ApplyBuff(null, 1, 0, Unit.AddBuffType.Normal);
        // Percentages are summed before they are applied: 100 with 20 and 10 percent more is 130,
        // and the adders 5 and 3 make 138. Multiplying them one after the other would give 140.
        Assert.Equal(138, unit.CalcBuffAndPSkill(100, Property.Attack));
        // CalcBuffAndPSkill leaves the lower bound out; the Attack property applies it and lifts
        // 138 to 150.
        Assert.Equal(150, unit.Attack);

        Skill song = Make.Blow(row => (row.type, row.usage, row.buffIDs) = (Skill.Type.Song, Skill.Usage.Teammate, [1]));
        battle.AliveTactics.StartSinging(song, unit, unit.gridPos, battle.gameState.TurnCount);
        // The song works on 138, not on the bounded 150: 138 at 120 percent is 165 after cutting,
        // and 5 is added. The result is above the bound, so the bound changes nothing.
        Assert.Equal(5 + 165, unit.Attack);
    }

    [Fact]
    public void Some_are_better_in_company()
    {
        TestBattle battle = new(tables: Tables);
        (Unit unit, Unit friend, Unit partner) = (battle.Add(), battle.Add(), battle.Add());
        // The passive skill names the partner by UnitID in param, so its 30 points depend on that
        // one unit being present. Property.All makes them count for attack too.
        unit.passiveSkills.property = [Make.Effect(Faction.Player, TriggerTime.UnitPresent, PassiveSkill.Type.Property, with: e =>
            (e.propList, e.param, e.propertyAdder) = ([Property.All], [partner.UnitID], 30))];
        unit.attack = 100;
        Assert.Equal(130, unit.Attack);
        battle.Units.Remove(partner);
        Assert.Equal(100, unit.Attack);
        // The partner is no longer in battle.Units, but being the supporter of a friend counts as
        // present.
        friend.supporterUnit = partner;
        Assert.Equal(130, unit.Attack);
    }

    [Fact]
    public void A_song_lasts_three_turns_and_reaches_the_side_it_is_for()
    {
        TestBattle battle = new(tables: Tables);
        Unit singer = battle.Add(team: 0);
        Unit foe = battle.Add(team: 3);
        singer.attack = foe.attack = 100;

        foreach ((Skill.Usage usage, bool reachesSinger, bool reachesFoe) in new[]
        {
            (Skill.Usage.Teammate, true, false), (Skill.Usage.Enemy, false, true), (Skill.Usage.Teammate | Skill.Usage.Enemy, true, true),
        })
        {
            Skill song = Make.Blow(row => (row.type, row.usage, row.buffIDs) = (Skill.Type.Song, usage, [1]));
            // The song starts on turn 3 and counts on turns 3, 4 and 5. Each pass sets the turn
            // back to 5, where the song of the pass before would still be in time, so that one
            // must no longer count: the singer is expected at 100 in the second pass.
            battle.AliveTactics.StartSinging(song, singer, singer.gridPos, 3);
            battle.gameState.TurnCount = 5;
            Assert.Equal((reachesSinger ? 125 : 100, reachesFoe ? 125 : 100), (singer.Attack, foe.Attack));
            battle.gameState.TurnCount = 6;
            Assert.Equal((100, 100), (singer.Attack, foe.Attack));
        }
    }

    [Fact]
    public void Elements_turn_round_and_vanish_with_their_buffs()
    {
        Unit unit = new TestBattle(tables: Tables).Add();
        unit.unitElement = Element.Earth;
        unit.ApplyBuff(null, TurnedElement, 0, Unit.AddBuffType.Normal);
        Assert.Equal(Element.Fire, unit.UnitElement);
        // Both element buffs are now on the unit, and nullifying wins over turning round. The
        // stored unitElement is not touched, so clearing the buffs brings Earth back.
        unit.ApplyBuff(null, NoElement, 0, Unit.AddBuffType.Normal);
        Assert.Equal(Element.None, unit.UnitElement);
        unit.RemoveAllBuff();
        Assert.Equal(Element.Earth, unit.UnitElement);
    }

    [Fact]
    public void The_critical_rate_factor_follows_its_buffs()
    {
        Unit unit = new TestBattle(tables: Tables).Add();
        Assert.Equal(0.3f, unit.CalcCriticalRateFactor());
        unit.ApplyBuff(null, KeenEye, 0, Unit.AddBuffType.Normal);
        // An adder of 20 raises the base of 0.3 by 0.2. The tolerance is there because a float sum
        // need not be exactly 0.5.
        Assert.Equal(0.5f, unit.CalcCriticalRateFactor(), 0.0001f);
        unit.ApplyBuff(null, KeenerEye, 0, Unit.AddBuffType.Normal);
        // The 150 in paramList sets the whole factor to 1.5; the base and the 0.2 from KeenEye,
        // which is still on the unit, are not added.
        Assert.Equal(1.5f, unit.CalcCriticalRateFactor());
    }

    [Fact]
    public void Derived_values_come_from_several_plain_ones()
    {
        // There are no buffs and no partner here, so the results come from these plain values
        // alone.
        Unit unit = new TestBattle().Add();
        (unit.attack, unit.defence, unit.magicPower) = (300, 200, 400);
        (unit.hitRate, unit.dodge, unit.criticalHit, unit.MaxHP) = (250, 100, 150, 3000);

        Assert.Equal(300, unit.GetProperty(Property.SS_PAtk));
        Assert.Equal(360, unit.GetProperty(Property.SS_MagAtk));
        Assert.Equal(220, unit.GetProperty(Property.SS_MagDef));
        Assert.Equal(358, unit.GetProperty(Property.SS_Heal));
        Assert.Equal(60, unit.GetProperty(Property.SS_Recover));
        Assert.Equal((100, -1, -1), (unit.GetProperty((Property)30), unit.GetProperty(Property.Max), unit.GetProperty(Property.All)));
    }

    [Fact]
    public void A_partner_lends_more_the_closer_it_is()
    {
        TestBattle battle = new();
        (Unit front, Unit partner) = (battle.Add(), battle.Add());
        // The rate of 0.1 makes 20 of the partner's 200 attack, and the bonuses of 1.5, 0.5 and
        // 1.0 add up to 3, which gives 60. Defence gives 0 because SupporterProperty lists only
        // attack.
        battle.Data.Classes[1].supportPropertyRate = 0.1f;
        partner.attack = 200;
        partner.SupporterProperty = [(int)Property.Attack];
        front.Races = partner.Races = [4, 5];
        front.supporterUnit = partner;
        // Same element 1.5, same cluster 0.5, two races 1.0.
        Assert.Equal(60, front.GetSupporterPropertyValue(Property.Attack));
        Assert.Equal(0, front.GetSupporterPropertyValue(Property.Deffence));

        // The value is kept from the first reading, so a later rise in the partner's attack does
        // not show; a new calculation would give 270.
        partner.attack = 900;
        Assert.Equal(60, front.GetSupporterPropertyValue(Property.Attack));
    }

    /// <summary>
    /// The curve sets the share of the final value reached at level 60, and the rest follows evenly
    /// up to level 90. Curve 1 has 70 percent at 60, so level 75 is halfway to full and gives 850.
    /// Curve 2 has 80 percent at 60, so level 61 gives 805 of 999. Curve 3 is not a known one and
    /// gives 0.
    /// </summary>
    [Theory]
    [InlineData(1000, 1, 1, 257)]
    [InlineData(1000, 1, 60, 700)]
    [InlineData(1000, 1, 75, 850)]
    [InlineData(100, 0, 0, 15)]
    [InlineData(999, 2, 61, 805)]
    [InlineData(999, 2, 90, 999)]
    [InlineData(999, 3, 90, 0)]
    public void Values_grow_with_the_level(int finalValue, int curve, int level, int expected) =>
        Assert.Equal(expected, UnitNumericalData.GetValue(finalValue, curve, level));
}
