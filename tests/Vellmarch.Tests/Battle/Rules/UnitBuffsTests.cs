/*
 * Checks how a unit gains, orders, counts and loses buffs, whether they come from another unit, a
 * passive skill, the ground or a song. The cases run against one small buff table, built once and
 * shared, so no test may alter its rows. xUnit builds the class anew for each test, which gives
 * every test its own battle and turn counter. Most tests add a unit, give it buffs through Give or
 * ApplyBuff, and then read unit.buffs, where order matters as well as content.
 */
using Vellmarch.Battle;
using Vellmarch.Battle.Rules;
using Vellmarch.Shared.Tables.Battle;

namespace Vellmarch.Tests.Battle.Rules;

public class UnitBuffsTests
{
    /// <summary>
    /// Each row differs in the one trait its test needs, so changing a row can break several
    /// expected numbers. Buff 5 names passive skill 50 in param, and that skill's two properties
    /// name buffs 1 and 2.
    /// </summary>
    private static readonly BattleTables Tables = Make.Tables(
        buffs:
        [
            new Buff { id = 1, maxStackCount = 1, durationTurns = 3 },
            new Buff { id = 2, maxStackCount = 3, durationTurns = 3, effectType = Buff.EffectType.debuff },
            new Buff { id = 3, maxStackCount = 1, type = Buff.Type.Taunt },
            new Buff { id = 4, maxStackCount = 1, type = Buff.Type.Taunt },
            new Buff { id = 5, maxStackCount = 1, type = Buff.Type.PSkill, param = 50, durationTurns = 2 },
            new Buff { id = 6, maxStackCount = 2, activationTimes = 3 },
            new Buff { id = 7, maxStackCount = 1, priorityAscending = -1 },
            new Buff
            {
                id = 8, maxStackCount = 1, type = Buff.Type.AffectHPOverTime, HPEffectValue = 50, effectType = Buff.EffectType.debuff,
            },
        ],
        passives: [new PassiveSkill { id = 50, property = [new() { id = 0, param = [1] }, new() { id = 1, param = [2] }] }]);

    private readonly TestBattle battle = new(tables: Tables);

    [Fact]
    public void A_buff_that_does_not_stack_is_refreshed()
    {
        (Unit unit, Unit giver) = (battle.Add(), battle.Add());
        // The second giver differs from the first and still adds no second instance, because buff
        // 1 has a stack limit of 1; only the start moves to turn 4.
        Give(unit, 1, giver);
        battle.gameState.TurnCount = 4;
        Give(unit, 1, unit);
        Assert.Equal(4, Assert.Single(unit.buffs).activationTurn);
    }

    [Fact]
    public void Stacks_grow_to_their_limit_and_one_source_of_a_passive_skill_counts_once()
    {
        Unit unit = battle.Add();
        for (int i = 0; i < 5; i++)
            Give(unit, 2);
        Assert.Equal(3, unit.GetBuffStack(2));

        unit.RemoveBuff(2);
        // The limit of buff 2 is 3, yet five applications with the same passive skill and
        // component leave a single instance.
        for (int i = 0; i < 5; i++)
            unit.ApplyBuff(unit, 2, 0, Unit.AddBuffType.Normal, 0, passiveSkill: 9, component: 0);
        Assert.Equal(1, unit.GetBuffStack(2));
    }

    /// <summary>
    /// Buffs 3 and 4 have different ids, so their own stack limits would let both stay; the shared
    /// Taunt type is what drives the older one out.
    /// </summary>
    [Fact]
    public void The_newest_taunt_replaces_any_other()
    {
        Unit unit = battle.Add();
        Give(unit, 3);
        Give(unit, 4);
        Assert.Equal(4, Assert.Single(unit.buffs).id);
    }

    [Fact]
    public void Buffs_stand_by_priority_and_the_newest_first()
    {
        Unit unit = battle.Add();
        // Buff 7 has priority -1 and leads although it was given third. The others share the
        // default priority, so they stand in reverse order of giving: 6, 2, 1.
        foreach (int buff in new[] { 1, 2, 7, 6 })
            Give(unit, buff);
        Assert.Equal([7, 6, 2, 1], unit.buffs.Select(buff => buff.id));
    }

    /// <summary>
    /// Buff 1 lasts 3 turns by its row, so a shorter life is expressed as an earlier start: 2 turns
    /// given on turn 10 make the start 10 + 2 - 3 = 9. With 0 turns the start stays at 10. The
    /// Place case starts at 8, which is one turn left of three, although 5 turns are passed.
    /// </summary>
    [Theory]
    [InlineData(Unit.AddBuffType.Normal, 0, 10)]
    [InlineData(Unit.AddBuffType.Pskill, 2, 9)]
    [InlineData(Unit.AddBuffType.Place, 5, 8)]
    public void A_duration_given_sets_the_start_back(Unit.AddBuffType how, int turns, int expectedStart)
    {
        Unit unit = battle.Add();
        battle.gameState.TurnCount = 10;
        unit.ApplyBuff(null, 1, 0, how, turns);
        Assert.Equal(expectedStart, unit.buffs[0].activationTurn);
    }

    /// <summary>
    /// Buff 5 itself never shows up in the list. Its two components are applied in order, 1 and
    /// then 2, so 2 stands first as the newest.
    /// </summary>
    [Fact]
    public void A_buff_can_stand_for_two_others()
    {
        Unit unit = battle.Add();
        Give(unit, 5);
        Assert.Equal([2, 1], unit.buffs.Select(buff => buff.id));
    }

    [Fact]
    public void The_ground_gives_its_buffs_until_the_unit_leaves_or_falls()
    {
        Unit unit = battle.Add();
        battle.Zones.Lay(new GroundZones.GridBuff(new PlaceZoneBuff { buffs = [8, 1] }, unit.gridPos, [unit.gridPos]) { buffTurn = 3 });
        unit.CheckPlaceBuff();
        // A repeated check on the same ground must leave the list as it was.
        unit.CheckPlaceBuff();
        Assert.Equal([1, 8], unit.buffs.Select(buff => buff.id));
        // 50 per mille of 1000, and a loss because the buff is a harmful one.
        Assert.Equal(-50, unit.buffs[1].hpEffectValue);

        unit.HP = 0;
        // The unit still stands in the zone here, so zero HP alone makes the check take the buffs
        // away.
        unit.CheckPlaceBuff();
        Assert.Empty(unit.buffs);
    }

    /// <summary>
    /// Buff 2 can stack to 3, so the instance from the ground and the one from another unit can
    /// exist side by side. When the debuffs were cleared first, the ground has nothing left to take
    /// back, and the check must not take the other unit's instance instead.
    /// </summary>
    [Theory, InlineData(true), InlineData(false)]
    public void Who_leaves_the_ground_keeps_what_others_give_as_well(bool isFreedBefore)
    {
        Unit unit = battle.Add();
        battle.Zones.Lay(new GroundZones.GridBuff(new PlaceZoneBuff { buffs = [2] }, unit.gridPos, [unit.gridPos]) { buffTurn = 3 });
        unit.CheckPlaceBuff();
        if (isFreedBefore)
            unit.RemoveAllDebuff();
        unit.gridPos = new Point(5, 5);
        Give(unit, 2, battle.Add());
        unit.CheckPlaceBuff();
        Assert.Single(unit.buffs);
    }

    [Fact]
    public void Icons_count_instances_or_uses_left()
    {
        Unit unit = battle.Add();
        foreach (int buff in new[] { 2, 2, 6, 6 })
            Give(unit, buff);
        // The number for buff 6 is the sum of uses left over its instances: 3 + 3 - 1 = 5. Buff 2
        // counts two instances and one from the song, which makes 3, and buff 1 comes from the
        // song alone.
        unit.buffs.Find(buff => buff.id == 6)!.timesUsed = 1;
        Skill song = Make.Blow(row => (row.type, row.usage, row.buffIDs) = (Skill.Type.Song, Skill.Usage.Teammate, [1, 2]));
        battle.AliveTactics.StartSinging(song, unit, unit.gridPos, 1);

        List<Happening.Buffed> shown = [];
        battle.Rules.GetShownBuffs(unit, shown);
        Assert.Equal([(1, 1), (2, 3), (6, 5)], shown.Select(buff => (buff.Buff, buff.Number)).Order());
    }

    [Fact]
    public void What_a_passive_skill_gave_goes_with_its_owner()
    {
        (Unit unit, Unit owner) = (battle.Add(), battle.Add());
        // Both buffs come from the same owner; only the one tied to a passive skill may go when
        // the owner exits.
        unit.ApplyBuff(owner, 1, 0, Unit.AddBuffType.Normal, 0, passiveSkill: 9, component: 1);
        unit.ApplyBuff(owner, 2, 0, Unit.AddBuffType.Normal);
        owner.HandleExitPassiveSkill();
        Assert.Equal([2], unit.buffs.Select(buff => buff.id));
    }

    [Fact]
    public void The_other_form_takes_over_only_what_reaches_it()
    {
        (Unit old, Unit form) = (battle.Add(), battle.Add());
        Give(old, 1);
        // This buff belongs to the old form's own passive skill, so it is dropped on the move and
        // not handed over.
        old.ApplyBuff(old, 2, 0, Unit.AddBuffType.Normal, 0, passiveSkill: 9, component: 1);
        old.MoveAllBuffToOther(form);
        Assert.Empty(old.buffs);
        Assert.Equal([1], form.buffs.Select(buff => buff.id));
    }

    /// <summary>
    /// Turns and times set directly win over the amount and its unit, as 4 and 2 do over 9.
    /// Otherwise the unit decides which of the two the amount fills, Empty counting as turns in the
    /// first case, and an amount of 0 leaves both at -1.
    /// </summary>
    [Theory]
    [InlineData(-1, -1, 1, Buff.DurationUnit.Empty, 1, -1)]
    [InlineData(-1, -1, 3, Buff.DurationUnit.Times, -1, 3)]
    [InlineData(-1, -1, 0, Buff.DurationUnit.Turns, -1, -1)]
    [InlineData(4, 2, 9, Buff.DurationUnit.Turns, 4, 2)]
    public void Durations_can_be_given_in_two_ways(int turns, int times, int amount, Buff.DurationUnit unit, int lasts, int works)
    {
        Buff buff = new() { durationTurns = turns, activationTimes = times, durationMultiplier = amount, durationUnit = unit };
        Assert.Equal((lasts, works), (buff.GetDurationTurns(), buff.GetActivationTimes()));
    }

    private static void Give(Unit unit, int buff, Unit? from = null) => unit.ApplyBuff(from, buff, 0, Unit.AddBuffType.Normal);
}
