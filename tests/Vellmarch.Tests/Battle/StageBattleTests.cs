using Vellmarch.Battle;
using Vellmarch.Battle.Rules;
using Vellmarch.Shared.Tables.Battle;
using Vellmarch.Tests.Battle.Rules;
using CommandType = Vellmarch.Battle.StageCommand.CommandType;
using Turn = Vellmarch.Battle.Rules.GameState.Turn;

namespace Vellmarch.Tests.Battle;

/// <summary>The course of battles: which units appear, which may act, how a battle ends and restarts.</summary>
public class StageBattleTests
{
    [Fact]
    public void Reinforcements_come_before_their_side_acts_and_again_after_some_turns()
    {
        Skirmish skirmish = new("A......b ........");
        skirmish.Kind('c');
        skirmish.Settings.units.Add(new UnitSaveData
        {
            ID = 'c', Lv = 90, team = (int)Turn.Enemy, gridPos = new Point(7, 0),
            where = UnitSaveData.Whereabouts.Coming, turn = 2, rec = 2,
        });
        List<Happening> news = [];
        while (skirmish.Battle.gameState.TurnCount < 6)
            news.AddRange(skirmish.Pass());

        string course = string.Join(' ', news.Select(static one => one switch
        {
            Happening.TurnBegan turn => $"{turn.Side}{turn.Turn}",
            Happening.Entered entered => $"{(char)entered.Kind}",
            _ => "",
        }).Where(static word => word != ""));
        Assert.Equal("Enemy1 Player2 c Enemy2 Player3 Enemy3 Player4 c Enemy4 Player5 Enemy5 Player6", course);
        Assert.Equal(4, skirmish.Battle.Units.Select(static unit => unit.gridPos).Distinct().Count());
    }

    [Fact]
    public void After_a_defeat_the_players_side_stands_up_again_and_its_foes_are_as_they_were_left()
    {
        Skirmish skirmish = new("Ab.. ....");
        skirmish.Setting('A').HP = 10;
        skirmish.Settings.fallenBefore = 1;
        skirmish.Strike('A', 'b');
        int left = skirmish['b'].HP;
        Assert.InRange(left, 1, Skirmish.Health - 1);
        skirmish.Strike('b', 'A');
        Assert.True(skirmish.Battle is { IsOver: true, HasWon: false, numNonEnemyDeath: 2 });

        skirmish.Battle.Do(new StageCommand { type = CommandType.Retry });
        Assert.True(skirmish.Battle is { IsOver: false, numNonEnemyDeath: 1, gameState: { TurnCount: 1, CurrentTurn: Turn.Player } });
        Assert.Equal((Skirmish.Health, left), (skirmish['A'].HP, skirmish['b'].HP));
        Assert.Equal(['A'], skirmish.Battle.Ready.Select(static unit => (char)unit.UnitID));
    }

    [Fact]
    public void Whoever_was_on_the_way_when_time_ran_out_can_walk_in_the_next_try()
    {
        Skirmish skirmish = new("A......b ........");
        skirmish.Quest.timeLimitSec = 5;
        skirmish.Walk('A', 1, 0);
        skirmish.Battle.Do(new StageCommand { type = CommandType.TimeUp });
        skirmish.Battle.Do(new StageCommand { type = CommandType.Retry });
        Assert.True(skirmish.Battle.CanWalk(skirmish['A'], new Point(1, 1)));
    }

    [Fact]
    public void Guests_are_healed_for_another_try_as_well()
    {
        Skirmish skirmish = new("Ab..C... ........");
        (skirmish.Setting('C').team, skirmish.Setting('C').HP, skirmish.Setting('A').HP) = ((int)Turn.Guest, 300, 10);
        while (skirmish.Battle.gameState.CurrentTurn != Turn.Enemy)
            skirmish.Pass();
        skirmish.Strike('b', 'A');
        skirmish.Battle.Do(new StageCommand { type = CommandType.Retry });
        Assert.Equal(Skirmish.Health, skirmish['C'].HP);
    }

    [Fact]
    public void A_shared_battle_begins_again_without_the_units_of_players_who_have_left()
    {
        Skirmish skirmish = new("AbC..... ........");
        skirmish.Settings.mode = GameMode.CoOp;
        skirmish.Settings.playerData.Add(new MultiPlayUserData { UID = "other" });
        skirmish.Setting('C').ownerUID = "other";
        (skirmish.Setting('A').HP, skirmish.Setting('C').HP) = (1, 1);
        foreach (char victim in "AC")
        {
            skirmish.Pass();
            skirmish.Strike('b', victim);
        }
        skirmish.Battle.Do(StageCommand.BakeLeaveCommand(player: 1, turn: 2));
        StageBattle resumed = StageBattle.Resume(skirmish.Data, skirmish.Quest, skirmish.Battle.Save());
        resumed.Do(new StageCommand { type = CommandType.Retry });
        Assert.Equal(['A'], resumed.Ready.Select(static unit => (char)unit.UnitID));
    }

    [Fact]
    public void Effects_of_an_earlier_try_end_as_soon_as_they_would_have()
    {
        const int Short = 1;
        Skirmish skirmish = new("Ab...... ........", Rules.Make.Tables(
            [new() { id = Short, maxStackCount = 1, durationTurns = 2 }], [Skirmish.Attack(Skirmish.Blow)]));
        skirmish.Settings.mode = GameMode.CoOp;
        while (skirmish.Battle.gameState.TurnCount < 4)
            skirmish.Pass();
        skirmish['b'].ApplyBuff(null, Short, 0, Unit.AddBuffType.Normal);
        skirmish['A'].HP = 1;
        skirmish.Pass();
        skirmish.Strike('b', 'A');
        skirmish.Battle.Do(new StageCommand { type = CommandType.Retry });
        StageBattle resumed = StageBattle.Resume(skirmish.Data, skirmish.Quest, skirmish.Battle.Save());
        Unit foe = resumed.GetUnitWithID('b')!;
        while (foe.buffs.Count > 0 && resumed.gameState.TurnCount < 9)
            resumed.Do(StageCommand.BakeActivatedCommand(resumed.Ready.First().initIdx, resumed.gameState.TurnCount));
        Assert.Equal(3, resumed.gameState.TurnCount);
    }

    [Theory]
    [InlineData(CommandType.Move, 'b', 1, 1)]
    [InlineData(CommandType.Move, 'A', 7, 0)]
    [InlineData(CommandType.Move, 'A', 0, 0)]
    [InlineData(CommandType.Move, 'A', -3, 99)]
    [InlineData(CommandType.Move, 'C', 0, 0)]
    [InlineData(CommandType.Skill, 'A', 7, 0)]
    [InlineData(CommandType.Skill, 'A', 1, 0)]
    [InlineData(CommandType.Skill, 'A', 1, 1, 77)]
    [InlineData(CommandType.SupportBuff, 'A', 0, 0)]
    [InlineData(CommandType.UnitChange, 'A', 0, 0)]
    [InlineData(CommandType.StopSinging, 'A', 0, 0)]
    [InlineData(CommandType.ChangeTurn, 'A', 0, 0)]
    [InlineData(CommandType.Exchange, 'A', 0, 0)]
    [InlineData(CommandType.Retry, 'A', 0, 0)]
    [InlineData(CommandType.PlayerLeft, 'A', 0, 0)]
    [InlineData((CommandType)99, 'A', 0, 0)]
    public void An_order_that_cannot_be_given_changes_nothing(CommandType type, char unit, int x, int y, int skill = Skirmish.Blow)
    {
        // C has moved already.
        Skirmish skirmish = new("A..C...b ........");
        skirmish.Walk('C', 4, 1);
        string before = Json.Write(skirmish.Battle.Save());
        StageCommand order = new() { type = type, subUnitIdx = skirmish[unit].initIdx, objCellX = x, objCellY = y, sklID = skill };
        Assert.Throws<InvalidOperationException>(() => skirmish.Battle.Do(order));
        Assert.Equal(before, Json.Write(skirmish.Battle.Save()));
    }

    [Fact]
    public void A_gift_is_paid_with_its_item_alone_even_if_the_unit_has_also_learned_the_skill()
    {
        const int Known = 2, Match = 18;
        Skirmish skirmish = new("Ab......", Skirmish.Attack(Known));
        skirmish.Kind('A').naturalSkill = new NaturalSkill { skillID = Known, itemID = Match, itemNum = 1 };
        skirmish.Setting('A').skillIDs = [new() { id = Known, num = 1 }];
        skirmish.Setting('A').to = new Talent { devotionPoint = 100 };
        skirmish.Settings.playerData[0].itemNumList = [new ObjectContainer { id = Match, num = 3 }];
        Unit unit = skirmish['A'];
        StageCommand order = StageCommand.BakeSkillCommand(unit.initIdx, skirmish['b'].gridPos, Known, turn: 1);
        skirmish.Battle.Do(order with { isGift = true });
        Assert.Equal((1, 2), (unit.Skills[0].Num, skirmish.Battle.GetItemNum(unit, Match)));
        skirmish.Pass();
        skirmish.Battle.Do(order);
        Assert.Equal((0, 2), (unit.Skills[0].Num, skirmish.Battle.GetItemNum(unit, Match)));
        Assert.DoesNotContain("isGift", Json.Write(order), StringComparison.Ordinal);
    }

    [Theory]
    [InlineData(Skill.Type.BattleTech)]
    [InlineData(Skill.Type.BlackMagic)]
    public void Blows_and_magic_can_push(Skill.Type type)
    {
        const int Push = 2;
        Skirmish skirmish = new("Ab......", Skirmish.Attack(Push, row => (row.type, row.targetMove) = (type, 1)));
        skirmish.Kind('A').fixedSkill = [Push];
        Assert.Contains(skirmish.Strike('A', 'b', Push), static one => one is Happening.Pushed);
        Assert.Equal(new Point(2, 0), skirmish['b'].gridPos);
    }

    [Theory]
    [InlineData("......... .A.b..... .........", 5)]
    [InlineData("......... .A.b..... ......c..", 3)]
    [InlineData("......... .A.b..... ......#..", 3)]
    [InlineData("...... .A.b.. ......", 3)]
    public void A_big_unit_is_pushed_only_where_all_of_it_has_room(string map, int column)
    {
        const int Push = 2;
        Skirmish skirmish = new(map, Skirmish.Attack(Push, static row => row.targetMove = 2));
        (skirmish.Kind('A').fixedSkill, skirmish.Kind('b').size) = ([Push], 3);
        Point side = skirmish['b'].gridPos - new Point(1, 0);
        skirmish.Battle.Do(StageCommand.BakeSkillCommand(skirmish['A'].initIdx, side, Push, turn: 1));
        Assert.True(skirmish['b'].HP < Skirmish.Health);
        Assert.Equal(new Point(column, 1), skirmish['b'].gridPos);
    }

    [Fact]
    public void A_rider_charges_a_big_unit_along_the_line_of_the_attack()
    {
        const int Charge = 2;
        Skirmish skirmish = new("A....... .....b.. ........", Skirmish.Attack(Charge, static row =>
            (row.pattern, row.range, row.effectedRange, row.selfMove) = (Skill.AttackPattern.LineAE, 4, 1, 1)));
        (skirmish.Kind('A').fixedSkill, skirmish.Kind('b').size) = ([Charge], 3);
        skirmish.Battle.Do(StageCommand.BakeSkillCommand(skirmish['A'].initIdx, new Point(4, 0), Charge, turn: 1));
        Assert.True(skirmish['b'].HP < Skirmish.Health);
        Assert.Equal(new Point(3, 0), skirmish['A'].gridPos);
    }

    [Fact]
    public void The_other_form_takes_over_shares_and_buffs_has_its_aura_at_once_and_is_kept_for_next_time()
    {
        const int Own = 1, Glow = 2, Aura = 5;
        PassiveSkill aura = new()
        {
            id = Aura,
            property =
            [
                Rules.Make.Effect(
                    Faction.Neutral, PassiveSkill.TriggerTime.Existing, PassiveSkill.Type.Buff, PassiveSkill.TypeEffect.Giving,
                    static effect => (effect.param, effect.UnitId) = ([Glow], ['B', 'T'])),
            ],
        };
        Skirmish skirmish = new("A.B....c", Rules.Make.Tables(
            [.. new[] { Own, Glow }.Select(static id => new Buff { id = id, maxStackCount = 1, durationTurns = 0 })],
            [Skirmish.Attack(Skirmish.Blow)], [aura]));
        (skirmish.Kind('A').maxChasePoint, skirmish.Kind('T').maxChasePoint) = (4, 0);
        (skirmish.Kind('T').maxHP, skirmish.Kind('T').passiveSkill) = (2 * Skirmish.Health, Aura);
        skirmish.Kind('A').change = new UnitChangeData { unitID = 'T', itemID = -1, turn = 2, CDTime = 5, shareCD = true };
        (Unit somebody, Unit friend) = (skirmish['A'], skirmish['B']);
        (somebody.HP, somebody.chasePoint) = (300, 0);
        somebody.ApplyBuff(null, Own, 0, Unit.AddBuffType.Normal);

        StageCommand change = new() { type = CommandType.UnitChange, subUnitIdx = somebody.initIdx };
        Assert.False(Assert.Single(skirmish.Battle.Do(change).OfType<Happening.Changed>()).IsBack);
        Unit taper = skirmish['T'];
        Assert.Equal((600, 0, 5, new Point(0, 0)), (taper.HP, taper.chasePoint, taper.changeCDTime, taper.gridPos));
        Assert.Equal((1, 2), (taper.GetBuffStack(Own), taper.GetChangeCountDown()));
        Assert.Equal((1, 1, somebody), (friend.GetBuffStack(Glow), taper.GetBuffStack(Glow), taper.BeforeUnit));

        taper.HP = 200;
        while (skirmish.Battle.Units.Contains(taper))
            skirmish.Pass();
        Assert.Equal((3, 100, 4, 1), (skirmish.Battle.gameState.TurnCount, somebody.HP, somebody.chasePoint, somebody.GetBuffStack(Own)));
        Assert.Equal((0, 0, taper), (friend.GetBuffStack(Glow), somebody.GetBuffStack(Glow), somebody.ChangedUnit));

        // Its skills rest while it is away.
        taper.SetSkillCDTime(Skirmish.Blow, 1, force: true);
        while (skirmish.Battle.gameState.TurnCount < 4)
            skirmish.Pass();
        Assert.Equal(0, taper.GetSkillCDTime(Skirmish.Blow));
    }

    [Fact]
    public void Whoever_turns_back_while_dozing_dozes_on_and_can_act_after_the_next_change()
    {
        const int Doze = 1;
        Skirmish skirmish = new("A.B....c", Rules.Make.Tables(
            [new Buff { id = Doze, type = Buff.Type.Disable, maxStackCount = 1, durationTurns = 2 }], [Skirmish.Attack(Skirmish.Blow)]));
        skirmish.Kind('T').move = 1;
        skirmish.Kind('A').change = new UnitChangeData { unitID = 'T', itemID = -1, turn = 1 };
        StageCommand change = new() { type = CommandType.UnitChange, subUnitIdx = skirmish['A'].initIdx };
        skirmish.Battle.Do(change);
        skirmish.Battle.Rules.HandleBuff(null, skirmish['T'], Doze);
        while (skirmish.Battle.gameState.TurnCount < 2)
            skirmish.Pass();
        Assert.True(skirmish['A'].IsActived);
        while (skirmish.Battle.gameState.TurnCount < 4)
            skirmish.Pass();
        skirmish.Battle.Do(change);
        Assert.False(skirmish['T'].IsActived);
    }

    [Fact]
    public void Whoever_ends_an_action_on_a_chest_has_it()
    {
        Skirmish skirmish = new("A......b ........");
        skirmish.Settings.Chests = [new Point(1, 1), new Point(7, 1)];
        skirmish.Walk('A', 1, 1);
        Assert.Equal([false], skirmish.Pass().OfType<Happening.ChestFound>().Select(static chest => chest.IsLost));
        skirmish.Walk('b', 7, 1);
        Assert.Equal([true], skirmish.Pass().OfType<Happening.ChestFound>().Select(static chest => chest.IsLost));
        Assert.Equal((0, 1), (skirmish.Battle.Chests.Count, skirmish.Battle.GetReport().openedCount));
    }

    [Fact]
    public void Whoever_falls_by_the_answer_to_their_blow_takes_no_chest_along()
    {
        Skirmish skirmish = new("A......b ........");
        skirmish.Settings.Chests = [new Point(0, 0)];
        skirmish['A'].HP = 0;
        skirmish.Battle.UnitActed(skirmish['A']);
        Assert.Single(skirmish.Battle.Chests);
    }

    [Fact]
    public void Whoever_earns_another_action_has_the_chest_under_them_even_with_the_last_blow_and_crates_earn_none()
    {
        const int Crate = 'x';
        PassiveSkill eager = new() { id = 1, property = [Make.Special(PassiveSkill.Special.GodOfWar, static effect => effect.power = 1)] };
        Skirmish skirmish = new("A...b .....", Make.Tables(skills: [Skirmish.Attack(Skirmish.Blow)], passives: [eager]));
        skirmish.Kind('A').passiveSkill = eager.id;
        skirmish.Kind(Crate);
        skirmish.Quest.props = [new UnitSlot { id = Crate, x = 0, y = 1, hp = [1] }];
        skirmish.Settings.Chests = [new Point(3, 0)];
        skirmish['b'].HP = 1;
        skirmish.Battle.Do(StageCommand.BakeSkillCommand(skirmish['A'].initIdx, new Point(0, 1), Skirmish.Blow, turn: 1));
        Assert.Equal((0, Turn.Enemy), (skirmish.Battle.props.Count, skirmish.Battle.gameState.CurrentTurn));

        skirmish.Pass();
        skirmish.Walk('A', 3, 0);
        skirmish.Strike('A', 'b');
        Assert.Equal((true, 1), (skirmish.Battle.HasWon, skirmish.Battle.GetReport().openedCount));
    }

    [Theory]
    [InlineData(0, false, "BE")]
    [InlineData(1, false, "D")]
    [InlineData(0, true, "")]
    public void Those_join_in_who_were_foretold(int push, bool isLonely, string expected)
    {
        const int More = 2, Joint = 53;
        PassiveSkill lonely = new() { id = 1, property = [Make.Special(PassiveSkill.Special.Analysis)] };
        SkillDataObject[] skills =
            [Skirmish.Attack(Skirmish.Blow), Skirmish.Attack(More, row => row.targetMove = push), Skirmish.Attack(Joint)];
        Skirmish skirmish = new(".E... Ac... .BD..", Make.Tables(skills: skills, passives: [lonely]));
        skirmish.Kind('A').fixedSkill = [Skirmish.Blow, More];
        skirmish.Kind('c').passiveSkill = isLonely ? lonely.id : 0;
        (Unit one, Unit target) = (skirmish['A'], skirmish['c']);
        IEnumerable<char> foretold = skirmish.Battle.Rules.ProbeComboAttackers(one, one.gridPos, target, one.Skills[1].skill)
            .Select(static joining => (char)joining.Unit.UnitID).ToArray();
        IEnumerable<char> joined = skirmish.Strike('A', 'c', More).OfType<Happening.Acted>()
            .Where(static acted => acted.As == Happening.Role.Combo)
            .Select(acted => (char)skirmish.Battle.Units.First(unit => unit.UniqueBattleFieldID == acted.Unit).UnitID);
        Assert.Equal((expected, expected), (string.Concat(foretold.Order()), string.Concat(joined.Order())));
    }

    [Fact]
    public void Zones_lie_for_their_turns_and_then_their_end_is_told()
    {
        const int Ground = 1;
        BattleTables tables = Rules.Make.Tables(
            [new() { id = 1, maxStackCount = 1 }], [Skirmish.Attack(Skirmish.Blow)], zones: [new()
            {
                id = Ground, buffs = [1], range = 1,
            }]);
        Skirmish skirmish = new("A......b", tables);
        skirmish.Quest.map_buffs = [new() { id = Ground, x = 0, y = 0, dir = 2 }];
        Assert.Equal((1, 0), (skirmish['A'].GetBuffStack(1), skirmish['b'].GetBuffStack(1)));
        Happening.ZoneLaid laid = Assert.Single(skirmish.Opening.OfType<Happening.ZoneLaid>());
        Assert.Equal((2, 2), (laid.Turns, laid.Cells.Length));

        List<Happening> news = [];
        while (skirmish.Battle.gameState.TurnCount < 3)
        {
            Assert.DoesNotContain(news, static one => one is Happening.ZoneEnded);
            news.AddRange(skirmish.Pass());
        }
        Assert.Contains(new Happening.ZoneEnded(laid.Id), news);
        Assert.Equal(0, skirmish['A'].GetBuffStack(1));
    }

    [Fact]
    public void When_the_clock_has_run_out_the_battle_is_lost()
    {
        Skirmish skirmish = new("A......b");
        StageCommand timeUp = new() { type = CommandType.TimeUp };
        Assert.NotNull(skirmish.Battle.WhyNot(timeUp));
        skirmish.Quest.timeLimitSec = 60;
        IReadOnlyList<Happening> news = skirmish.Battle.Do(timeUp);
        Assert.Equal(new Happening.Ended(false, SpeakEvent.overLimitTurn), news[^1]);
    }
}
