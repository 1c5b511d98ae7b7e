/*
 * Checks the damage that the battle rules give for a blow between two units, usually one cell
 * apart on opposing teams. The cases of the table go through one theory: each changes a fresh
 * Fight, a Skill is then built from its row, and Strike returns the real damage beside the
 * preview. The other tests set up their own TestBattle for rounding, legions, combos, lost
 * elements, the relations noted in BattleInfo and the stage ratio. Nearly all start from an attack
 * of 100 and a power of 1000, so an expected number reads as a percentage.
 */
using Vellmarch.Battle.Rules;
using Vellmarch.Shared.Tables.Battle;
using Relation = Vellmarch.Battle.Rules.BattleInfo.Relation;
using TriggerTime = Vellmarch.Shared.Tables.Battle.PassiveSkill.TriggerTime;
using TypeEffect = Vellmarch.Shared.Tables.Battle.PassiveSkill.TypeEffect;

namespace Vellmarch.Tests.Battle.Rules;

/// <summary>Damage with the built-in rates, before criticals, blocks and counters. Each case previews the same.</summary>
public class DamageTests
{
    /// <summary>What a case changes in an attack of 100 against no defence.</summary>
    public sealed record Case(string What, int Damage, Action<Fight> Set)
    {
        /// <summary>
        /// The test's display name is made from this text, so a failed case can be told by its
        /// description.
        /// </summary>
        public override string ToString() => What;
    }

    public sealed class Fight
    {
        internal TestBattle Battle { get; init; } = null!;
        internal Unit A { get; init; } = null!;
        internal Unit B { get; init; } = null!;
        /// <summary>
        /// Cases edit this row before a Skill is made from it. Power counts in thousandths: 1000
        /// passes on the whole attack of 100, and 500 passes on 50.
        /// </summary>
        internal SkillDataObject Row { get; } = new()
        {
            id = 700,
            type = Skill.Type.BattleTech,
            power = 1000,
            occurrence = 1000,
            usage = Skill.Usage.Enemy | Skill.Usage.Damage,
        };

        /// <summary>
        /// Replaces the unit's whole list of passive effects, so a case measures this one effect
        /// alone.
        /// </summary>
        internal void Against(Unit owner, PassiveSkill.Effect effect) => owner.passiveSkills.property = [effect];
    }

    /// <summary>
    /// The meaning of propertyMultiplier depends on the type of the effect, as the expected numbers
    /// show. For Damage and Property it is the percentage that remains: 120 gives 120, and 80 gives
    /// 80. For UnitID and Cluster it is the change: 50 raises 100 to 150, and a decrease of 30 with
    /// an adder of 50 leaves 100 - 30 - 50 = 20.
    /// </summary>
    public static TheoryData<Case> Cases =>
    [
        new("a plain blow", 100, _ => { }),
        new("half the power", 50, f => f.Row.power = 500),
        new("defence takes a fifth", 80, f => f.B.defence = 250),
        new("no defence takes more than nine tenths", 10, f => f.B.defence = 5000),
        new("a negative defence adds", 108, f => f.B.defence = -100),
        new("reversed, the magic defence counts", 100, f => (f.B.defence, f.Row.isReverseDamage) = (250, true)),
        new("each of two hits has half", 50, f => f.Row.multiHit = 2),
        new("its own element helps the user", 125, f => f.Row.element = Element.Light),
        new("light against darkness", 150, f => f.B.unitElement = Element.Darkness),
        new("water against earth", 80, f => (f.A.unitElement, f.B.unitElement) = (Element.Water, Element.Earth)),
        new("the skill's element counts, not the user's", 80, f =>
            (f.A.unitElement, f.B.unitElement, f.Row.element) = (Element.Light, Element.Earth, Element.Water)),
        new("an element that the user fears", 80, f => (f.A.unitElement, f.Row.element) = (Element.Water, Element.Earth)),
        new("a class that preys on the other", 150, f => f.Battle.Data.Classes[1].predatorIDs = [1]),
        new("from above", 150, f => f.Battle.SetHeight(0, 0, 1)),
        new("from below", 100, f => f.Battle.SetHeight(1, 0, 1)),
        new("a share of a property is added", 130, f =>
        {
            // The ratio counts in thousandths: 60 x 500 / 1000 = 30, which is added to the plain
            // 100.
            f.A.magicPower = 60;
            (f.Row.propertyAddType, f.Row.refProperty, f.Row.propertyRatio) =
                (Skill.PropertyAdditionType.Self, [Property.MagicPower], [500]);
        }),
        new("races that the skill is made for", 170, f =>
        {
            // The three arrays run in parallel. Race 7 is at index 1, so the multiplier 500 and
            // the adder 20 apply: 100 x 1.5 + 20 = 170. Taking index 0 by mistake would give 280.
            f.B.Races = [7];
            (f.Row.affectRace, f.Row.affectRaceMultiplier, f.Row.affectRaceAdder) = ([3, 7], [900, 500], [90, 20]);
        }),
        new("B suffers less from some skills", 50, f => f.Against(f.B, Make.Effect(
            Faction.Enemy, TriggerTime.UsingSkill, PassiveSkill.Type.Damage, TypeEffect.Decrease,
            e => (e.skillTypeList, e.propertyMultiplier) = ([Skill.Type.PhysicalDamage], 50)))),
        new("A does more with some skills", 120, f => f.Against(f.A, Make.Effect(
            Faction.Player, TriggerTime.UsingSkill, PassiveSkill.Type.Damage, with:
            e => (e.param, e.propertyMultiplier) = ([700], 120)))),
        new("B is immune", 0, f => f.Against(f.B, Make.Effect(
            Faction.Enemy, TriggerTime.UsingSkill, PassiveSkill.Type.Damage, TypeEffect.Immune, e => e.skillTypeList = [Skill.Type.All]))),
        new("a family that B endures", 20, f => f.Against(f.B, Make.Effect(
            Faction.Enemy, TriggerTime.Attacked, PassiveSkill.Type.Cluster, TypeEffect.Decrease,
            e => (e.factionCluster, e.propertyMultiplier, e.propertyAdder) = ([1], 30, 50)))),
        new("a kind of unit that A has something against", 150, f => f.Against(f.A, Make.Effect(
            Faction.Player, TriggerTime.UsingSkill, PassiveSkill.Type.UnitID, with:
            e => (e.UnitId, e.propertyMultiplier) = ([-1], 50)))),
        new("a race whose blows do nothing to B", 0, f =>
        {
            f.A.Races = [2];
            f.Against(f.B, Make.Effect(
                Faction.Enemy, TriggerTime.Attacked, PassiveSkill.Type.Race, TypeEffect.Immune, e => e.factionRace = [2]));
        }),
        new("B lowers the attack", 80, f => f.Against(f.B, Make.Effect(
            Faction.Enemy, TriggerTime.Attacked, PassiveSkill.Type.Property, TypeEffect.Decrease,
            e => (e.propList, e.propertyMultiplier) = ([Property.SS_PAtk], 80)))),
        new("height does not matter to B", 100, f =>
        {
            // This is the height of the case "from above", which gives 150 without the effect. The
            // expected 100 therefore shows that the bonus is gone.
            f.Battle.SetHeight(0, 0, 1);
            f.Against(f.B, Make.Effect(Faction.Enemy, TriggerTime.Attacked, PassiveSkill.Type.Terrain, TypeEffect.Immune));
        }),
    ];

    [Theory]
    [MemberData(nameof(Cases))]
    public void A_blow_does_what_its_circumstances_make_of_it(Case one)
    {
        TestBattle battle = new();
        Fight fight = new() { Battle = battle, A = battle.Add(team: 0), B = battle.Add(team: 3, x: 1) };
        fight.A.attack = 100;
        // The change has to come before the Skill is built, so that the skill is made from the row
        // as the case left it.
        one.Set(fight);
        Skill skill = new(fight.Row);

        Assert.Equal((one.Damage, one.Damage), Strike(battle, fight.A, fight.B, skill));
    }

    [Fact]
    public void An_immune_element_leaves_one_point_and_counts_in_previews_only_all_through_the_battle()
    {
        TestBattle battle = new();
        (Unit a, Unit b) = (battle.Add(), battle.Add(team: 3, x: 1));
        a.attack = 100;
        Skill fire = Make.Blow(row => row.element = Element.Fire);
        // The same immunity works on opposite sides depending on its timing. With Attacked the
        // real blow falls to 1 and the preview still promises 100; with InBattle it is the other
        // way round. Unlike the Damage immunity in Cases, which gives 0, an immune element leaves
        // 1.
        foreach ((TriggerTime timing, int real, int preview) in new[] { (TriggerTime.Attacked, 1, 100), (TriggerTime.InBattle, 100, 1) })
        {
            // Assigning a new list drops the effect of the previous round, so the two timings
            // never work together.
            b.passiveSkills.property =
                [Make.Effect(Faction.Enemy, timing, PassiveSkill.Type.Element, TypeEffect.Immune, e => e.elemList = [Element.Fire])];
            Assert.Equal((real, preview), Strike(battle, a, b, fire));
        }
    }

    [Fact]
    public void Magic_rounds_halves_to_even_before_defence_and_never_falls_below_one()
    {
        TestBattle battle = new() { Data = { Constants = new RuleConstants(new Dictionary<string, string> { ["C_matk"] = "1" }) } };
        (Unit a, Unit b) = (battle.Add(), battle.Add(team: 3, x: 1));
        // Half of 5 is 2.5 and becomes 2, while half of 7 is 3.5 and becomes 4: halves go to the
        // even neighbour. No magic at all still gives 1. The row has three hits, yet 100 stays
        // 100, so magic is not divided among hits as the blow in Cases is.
        foreach ((int magic, int power, int expected) in new[] { (0, 1000, 1), (0, 500, 1), (5, 500, 2), (7, 500, 4), (100, 1000, 100) })
        {
            a.magicPower = magic;
            Skill spell = Make.Blow(row => (row.type, row.power, row.multiHit) = (Skill.Type.BlackMagic, power, 3));
            Assert.Equal((expected, expected), Strike(battle, a, b, spell));
        }
    }

    [Fact]
    public void In_a_war_of_legions_commanders_and_a_plain_share_of_defence_count()
    {
        TestBattle battle = new() { IsLegion = true };
        (Unit a, Unit b) = (battle.Add(), battle.Add(team: 3, x: 1));
        (a.attack, b.defence) = (100, 20);
        // The bonus belongs to the side of the attacker. Its 100 is halved into a percentage,
        // which makes the factor 1.5.
        battle.Rules.SetSide(GameState.Turn.Player, new SideBonuses { corpsBuffs = { [1] = 100 } });
        // 100 x (100 / 100) x (100 / 200 + 1) x (1 - 20 / 100)
        Assert.Equal(120, battle.Rules.GetResult(a, b, 1, Make.Blow()).Damage);

        // A unit of class 99 gets nothing from the bonus set above, so only the defence counts:
        // 100 x (1 - 20 / 100) = 80.
        Unit stray = battle.Add(unitClass: 99);
        stray.attack = 100;
        Assert.Equal(80, battle.Rules.GetResult(stray, b, 1, Make.Blow()).Damage);
    }

    [Theory]
    [InlineData(false, 100)]
    [InlineData(true, 150)]
    public void A_friend_who_joins_in_is_as_good_as_its_weapon(bool isArmed, int expected)
    {
        TestBattle battle = new() { Data = { Arms = new BattleWeapon { ComboLv = 2 } } };
        (Unit a, Unit b) = (battle.Add(), battle.Add(team: 3, x: 1));
        a.attack = 100;
        // The weapon object itself is empty; the combo level comes from Data.Arms. What matters
        // here is whether the unit holds a weapon at all.
        if (isArmed)
            a.weapon = new WeaponObject();
        SkillDataObject row = new() { id = battle.Data.Tables.ComboSkillIndex, rare = 1, power = 1000, occurrence = 1000 };
        // Levels count from 1, so ComboLv 2 picks the second entry: 100 x 1500 / 1000 = 150.
        // Without a weapon the first entry applies and gives 100.
        SkillLevelInfoObj[] levels = [new() { power = [1000] }, new() { power = [1500] }];
        Assert.Equal(expected, battle.Rules.GetResult(a, b, -1, new Skill(row, levels: levels), HitFlags.Combo).Damage);
    }

    [Fact]
    public void Losing_the_element_never_makes_anybody_stronger()
    {
        const int Colourless = 28;
        foreach (Element own in Enum.GetValues<Element>().Where(static one => one is >= Element.Light and <= Element.Wind))
        {
            foreach (Element other in Enum.GetValues<Element>().Where(static one => one is >= Element.Light and <= Element.Wind))
            {
                // Each pair of elements gets a new battle, so no buff or unit is carried over from
                // the pair before.
                TestBattle battle = new();
                (Unit a, Unit b) = (battle.Add(), battle.Add(team: 3, x: 1));
                (a.attack, a.unitElement, b.unitElement) = (100, own, other);
                int before = Damage();
                a.ApplyBuff(null, Colourless, 0, Unit.AddBuffType.Normal);
                Assert.InRange(Damage(), 1, before);
                // The attacker must have its element back before the target loses its own;
                // otherwise the second comparison with before would measure both losses at once.
                a.RemoveAllBuff();
                b.ApplyBuff(null, Colourless, 0, Unit.AddBuffType.Normal);
                Assert.InRange(Damage(), before, 1000);

                // Works the blow out anew at every call, so the same expression gives the damage
                // before and after each buff.
                int Damage() => battle.Rules.GetResult(a, b, 1, Make.Blow()).Damage;
            }
        }
    }

    [Fact]
    public void Relations_are_noted_for_the_panels()
    {
        TestBattle battle = new();
        (Unit a, Unit b) = (battle.Add(unitClass: 2), battle.Add(team: 3, x: 1, unitClass: 1));
        (a.attack, a.unitElement, b.unitElement) = (100, Element.Wind, Element.Fire);
        battle.SetHeight(0, 0, 1);
        BattleInfo info = battle.Rules.GetResult(a, b, 1, Make.Blow());
        Assert.Equal((Relation.Vulner, Relation.Overcome, Relation.Overcome), (info.ElementResult, info.ClassesResult, info.TerrainResult));

        battle.Data.Rates = new BattleRates(new Dictionary<string, int> { ["heightBonus"] = 100 });
        // The same info is passed in again and still says Overcome from the first blow. With a
        // bonus of 100 percent the rule has to write Balance over it, not just leave the field
        // alone.
        battle.Rules.getTerrainBonus(a.gridPos, b, b.gridPos, info, Dice.OnlyCertain);
        Assert.Equal(Relation.Balance, info.TerrainResult);
    }

    /// <summary>
    /// The product is cut towards zero: 1.5 becomes 1, -1.5 becomes -1 and 12.5 becomes 12. A
    /// positive damage that would be cut to 0, such as 1 x 0.5, is raised to 1, but a damage of 0
    /// stays 0.
    /// </summary>
    [Theory]
    [InlineData(0.5f, 10, 5)]
    [InlineData(0.5f, 3, 1)]
    [InlineData(0.5f, 1, 1)]
    [InlineData(0.5f, -3, -1)]
    [InlineData(0.5f, 0, 0)]
    [InlineData(1.25f, 10, 12)]
    public void A_stage_scales_damage_but_never_to_nothing(float ratio, int damage, int expected)
    {
        BattleLogic rules = new TestBattle().Rules;
        rules.StageDamageRatio = ratio;
        Assert.Equal(expected, rules.GetDamageInStage(damage));
    }

    /// <summary>
    /// Works out the same blow twice, first as a real result and then as a preview from the units'
    /// present cells. The preview gets its own BattleInfo, so it cannot overwrite anything that the
    /// real result noted.
    /// </summary>
    private static (int Real, int Preview) Strike(TestBattle battle, Unit a, Unit b, Skill skill) => (
        battle.Rules.GetResult(a, b, 1, skill).Damage,
        battle.Rules.ProbeResultValue(a, a.gridPos, b, b.gridPos, 1, skill, false, new BattleInfo()));
}
