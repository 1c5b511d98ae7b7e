/*
 * Checks how a unit is built from its data rows and how its state changes as it acts: cool-downs,
 * pages, actions left, chase points, partner buffs and sides. Tests about set-up fill battle.Data
 * first and then call InitUnit, which reads from it; the others take ready units from battle.Add
 * and set the fields they need. Each test gets its own battle, so changes to battle.Data do not
 * reach the next one. Where skills or buffs are named by number, they come from the common content
 * tables and not from rows made here.
 */
using Vellmarch.Battle.Rules;
using Vellmarch.Shared.Tables.Battle;

namespace Vellmarch.Tests.Battle.Rules;

/// <summary>A unit's set-up, its actions and its change into another form.</summary>
public class UnitLifeTests
{
    private readonly TestBattle battle = new();

    [Fact]
    public void A_unit_is_set_up_from_its_kind_its_owner_and_its_weapon()
    {
        // The row holds values that set-up has to convert or filter: race -9 is dropped, a size of
        // 0 becomes 1, element 5 is read as Fire, and firstCDTime, not CDTime, gives the first
        // cool-down for the change.
        battle.Data.Units[2000] = new UnitDataObject
        {
            id = 2000, _class = 1, name = "latch", element = 5, race = [3, -9], passiveSkill = 1, size = 0, move = 4,
            block = 60, maxChasePoint = 4,
            maxHP = 1000, curveHP = 1, maxAtk = 100, curveAtk = 2, fixedSkill = [1, 14],
            change = new UnitChangeData { unitID = 2048, firstCDTime = 2, CDTime = 5 },
        };
        // Skill 29 comes with the weapon, and this is the level it gets in the unit's list, while
        // the fixed skills 1 and 14 get -2.
        battle.Data.SkillLevels[29] = 4;
        battle.Data.Arms = new BattleWeapon { skill = 29, Attributes = new Dictionary<int, int> { [(int)Property.Attack] = 10 } };
        battle.Data.Devotion[Property.Attack] = 5;

        Unit unit = new(battle.Rules)
        {
            UnitID = 2000, Lv = 60, weapon = new WeaponObject(), talent = new Talent(),
            temperament = [new musicNote { id = TemperamentType.HP, amount = 2 }, new musicNote { id = TemperamentType.Atk, amount = 3 }],
        };
        unit.InitUnit(false);
        // 700 by the curve and 5 for each point of temperament; 80 by the curve, weapon, devotion and temperament.
        Assert.Equal((710, 710, 98), (unit.MaxHP, unit.HP, unit.Attack));
        Assert.Equal((Element.Fire, 1, 4, 2, 1), (unit.UnitElement, unit.size, unit.chasePoint, unit.changeCDTime, unit.activeTimes));
        Assert.Equal([3], unit.Races);
        Assert.Equal([(1, -2, -2), (14, -2, -2), (29, -2, 4)], unit.Skills.Select(s => (s.skill.id, s.Num, s.Lv)));

        (unit.HP, unit.changeCDTime) = (20, 0);
        // A second set-up must keep what the battle has changed, so HP stays 20 and the cool-down
        // 0. It must not add the three skills again either.
        unit.InitUnit(false);
        Assert.Equal((20, 0, 3), (unit.HP, unit.changeCDTime, unit.Skills.Count));

        // A quest's values for a unit replace the unit's own; -1 means no value.
        Unit boss = new(battle.Rules) { UnitID = 2000, Lv = 60, udOverride = new UnitOverride { maxHP = 42000, atk = 7 } };
        // The override sets no movement, so MOV still comes from the row with 4, and HP starts at
        // the replaced maximum.
        boss.InitUnit(false);
        Assert.Equal((42000, 42000, 7, 4), (boss.HP, boss.MaxHP, boss.Attack, boss.MOV));
    }

    [Fact]
    public void Skills_cool_down_run_out_and_cost_morale()
    {
        Unit unit = battle.Add();
        // The skill may be used twice before it has to cool down for 3 turns, so the first use
        // leaves it castable and the second blocks it.
        Skill twice = Make.Blow(row => (row.CastRestrictions, row.CDTime) = (2, 3));
        unit.CountSkillUse(twice);
        Assert.True(unit.CanSkillCast(twice, false));
        unit.CountSkillUse(twice);
        Assert.Equal((false, 3), (unit.CanSkillCast(twice, false), unit.GetSkillCDTime(twice.id)));
        // A cool-down is held at 0 or more, so the negative amount ends at 0.
        unit.SetSkillCDTime(twice.id, -5, false);
        Assert.Equal(0, unit.GetSkillCDTime(twice.id));

        Assert.False(unit.CanSkillCast(Make.Blow(row => (row.id, row.MoraleCost) = (1, 40)), false));
        // A restriction of -1 bars the skill only when the second argument of CanSkillCast is
        // true; the same unit can cast it otherwise.
        Skill notForAI = Make.Blow(row => (row.id, row.AICastRestrictions) = (2, -1));
        Assert.Equal((true, false), (unit.CanSkillCast(notForAI, false), unit.CanSkillCast(notForAI, true)));
    }

    /// <summary>
    /// The natural skill needs 2 of item 5 and a devotion of 100, and the change needs 3 of the
    /// same item but no devotion. So 2 items allow only the first, 99 devotion allows only the
    /// second, and a unit that has acted can do neither.
    /// </summary>
    [Theory]
    [InlineData(99, 3, false, false, true)]
    [InlineData(100, 3, false, true, true)]
    [InlineData(100, 2, false, true, false)]
    [InlineData(100, 1, false, false, false)]
    [InlineData(100, 3, true, false, false)]
    public void What_costs_items_needs_them_and_a_unit_that_can_still_act(
        int devotion, int items, bool hasActed, bool canUseNature, bool canChange)
    {
        Unit unit = new(battle.Rules) { UnitID = 1, talent = new Talent { devotionPoint = devotion } };
        battle.Data.Units[1] = new UnitDataObject
        {
            id = 1, naturalSkill = new NaturalSkill { skillID = 1, itemID = 5, itemNum = 2 },
            change = new UnitChangeData { unitID = 2, itemID = 5, itemNum = 3 },
        };
        battle.Data.Items[5] = items;
        unit.InitUnit(false);
        unit.BypassSetIsActived(hasActed);
        Assert.Equal((canUseNature, canChange), (unit.CanUseNaturalSkill(), unit.CanUnitChange()));
        // A change on cool-down is refused whatever the items say, which is why this holds for all
        // the cases.
        unit.changeCDTime = 1;
        Assert.False(unit.CanUnitChange());
    }

    [Fact]
    public void A_buff_or_a_song_bans_skills()
    {
        const int TongueTied = 21;
        (Unit unit, Unit singer) = (battle.Add(), battle.Add(team: 3));
        (Skill spell, Skill blow) = (Content.Tables.GetSkill(9)!, Content.Tables.GetSkill(1)!);
        // The buff bans skill 9 but leaves skill 1 free, so a ban depends on the skill as well as
        // on the unit.
        unit.ApplyBuff(null, TongueTied, 0, Unit.AddBuffType.Normal);
        Assert.Equal((true, false), (unit.SkillIsBanned(spell), unit.SkillIsBanned(blow)));
        unit.RemoveBuff(TongueTied);
        Assert.False(unit.SkillIsBanned(spell));

        Skill song = Make.Blow(row => (row.type, row.usage, row.buffIDs) = (Skill.Type.Song, Skill.Usage.Enemy, [TongueTied]));
        // The buff was removed above, so the ban now comes from the song alone. The song is meant
        // for enemies, so the singer keeps the use of the same skill.
        battle.AliveTactics.StartSinging(song, singer, singer.gridPos, 1);
        Assert.Equal((true, false), (unit.SkillIsBanned(spell), singer.SkillIsBanned(spell)));
    }

    [Fact]
    public void Units_of_one_player_share_their_pages()
    {
        (Unit user, Unit empty, Unit full, Unit borrowed) = (battle.Add(), battle.Add(), battle.Add(), battle.Add());
        borrowed.isBorrowed = true;
        Skill page = Content.Tables.GetSkill(29)!;
        // The four units cover the cases: one that uses a page, one that has none, one that has
        // enough, and a borrowed one that does not share the player's stock.
        foreach ((Unit unit, int num) in new[] { (user, 1), (empty, 0), (full, 3), (borrowed, 0) })
            unit.Skills.Add(new EquipSkill(page, num));
        battle.Data.SkillStock[29] = 6;

        Assert.True(user.ConsumeSkill(29));
        // The single page is gone after the first call, so a second use fails, as does a page the
        // unit does not hold.
        Assert.False(user.ConsumeSkill(29));
        Assert.False(user.ConsumeSkill(30));
        // The stock of 6 less the page used gives the empty unit 5. The full unit keeps its 3, and
        // the borrowed one stays at 0.
        Assert.Equal([0, 5, 3, 0], battle.Units.Select(unit => unit.Skills[0].Num));
    }

    [Fact]
    public void A_unit_acts_as_often_as_it_may_and_a_leader_gives_it_one_more()
    {
        Unit unit = battle.Add(passive: Make.Special(PassiveSkill.Special.TimeBackTrack, e => e.power = 2));
        // The unit starts as one that has already acted, so GetReady has to clear that mark as
        // well as grant the two actions of its passive skill.
        unit.BypassSetIsActived(true);
        unit.GetReady();
        unit.SpendAction();
        Assert.False(unit.IsActived);
        unit.SpendAction();
        Assert.True(unit.IsActived);
        // Being led reopens a finished unit with exactly one action, not with its full two.
        unit.BeingLead();
        Assert.Equal((false, 1), (unit.IsActived, unit.activeTimes));
        unit.HP = 0;
        // Two actions are left, yet a fallen unit is finished after one call.
        unit.activeTimes = 2;
        unit.SpendAction();
        Assert.True(unit.IsActived);
    }

    [Fact]
    public void Hits_wear_a_unit_down_until_partners_may_chase_it()
    {
        (Unit unit, Unit attacker) = (battle.Add(team: 3), battle.Add());
        attacker.supporterUnit = battle.Add();
        (unit.maxChasePoint, unit.chasePoint, unit.breakBuff) = (3, 3, [12]);
        // Points fall from 3 to 1, which is not a break, so no buff is given.
        Assert.False(attacker.AddChasePointToOtherAndCheckBeChased(unit, 2));
        Assert.Equal((1, 0), (unit.chasePoint, unit.buffs.Count));
        // The next 2 points stop at 0 instead of going to -1, and the break buff lands. This hit
        // still returns false: a chase is open only to a hit on a unit that is already worn down.
        Assert.False(attacker.AddChasePointToOtherAndCheckBeChased(unit, 2));
        Assert.Equal((0, 1), (unit.chasePoint, unit.buffs.Count));
        Assert.True(attacker.AddChasePointToOtherAndCheckBeChased(unit, 1));
        // A negative amount gives points back, capped at the maximum of 3.
        unit.AddChasePointAndCheckBeChased(-9);
        Assert.Equal(3, unit.chasePoint);
    }

    [Fact]
    public void A_partner_offers_its_buff_once()
    {
        (Unit unit, Unit partner) = (battle.Add(), battle.Add());
        // Without a partner there is nothing to offer. The button opens once a partner with a buff
        // is set, and using it closes it again.
        Assert.False(unit.OpenSupportBuffButton());
        (unit.supporterUnit, partner.supportBuff) = (partner, 3);
        Assert.True(unit.OpenSupportBuffButton());
        unit.UseSupportBuff();
        Assert.Equal((1, false), (unit.GetBuffStack(3), unit.OpenSupportBuffButton()));
    }

    /// <summary>
    /// Teams 0 and 1 are on one side, team 3 is against them and team 2 is neutral. A prop counts
    /// as hostile even to a unit of its own team.
    /// </summary>
    [Theory]
    [InlineData(0, 0, false, Unit.Attitude.Friendly)]
    [InlineData(0, 1, false, Unit.Attitude.Friendly)]
    [InlineData(0, 3, false, Unit.Attitude.Hostile)]
    [InlineData(2, 0, false, Unit.Attitude.Neutral)]
    [InlineData(0, 0, true, Unit.Attitude.Hostile)]
    public void Sides_follow_from_teams_and_things_are_on_none(int teamA, int teamB, bool isProp, Unit.Attitude expected)
    {
        (Unit a, Unit b) = (battle.Add(teamA), battle.Add(teamB));
        b.isProp = isProp;
        Assert.Equal(expected, Unit.GetAttitudeFlags(a, b));
        Assert.Equal(expected == Unit.Attitude.Friendly, a.IsFriendly(b));
    }

    /// <summary>
    /// The flags are compared as one number, so a bit added to or taken from a class's movement
    /// fails its case.
    /// </summary>
    [Theory]
    [InlineData(1, 128)]
    [InlineData(2, 3)]
    [InlineData(3, 130)]
    public void Classes_move_in_their_own_ways(int unitClass, int expected) =>
        Assert.Equal(expected, (int)battle.Add(unitClass: unitClass).GetMoveOptionFlag());

    [Fact]
    public void A_broken_thing_does_not_stand_in_the_way()
    {
        Unit wall = battle.Add();
        (wall.isProp, wall.Height) = (true, 2);
        Assert.Equal(2, wall.Height);
        wall.HP = 0;
        // Height is computed from HP and reads 0 for a broken prop, while rawHeight keeps the
        // value that was set.
        Assert.Equal((0, 2), (wall.Height, wall.rawHeight));
    }
}
