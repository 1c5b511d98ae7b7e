using Vellmarch.Battle;
using Vellmarch.Battle.Computer;
using Vellmarch.Battle.Rules;
using Vellmarch.Shared.Tables.Battle;
using Vellmarch.Tests.Battle.Rules;
using CommandType = Vellmarch.Battle.StageCommand.CommandType;
using Turn = Vellmarch.Battle.Rules.GameState.Turn;

namespace Vellmarch.Tests.Battle;

/// <summary>What only a few stages of the world ask for.</summary>
public class RareRulesTests
{
    private const int More = 2;

    [Fact]
    public void Things_close_the_way_until_they_are_broken()
    {
        const int Crate = 'x';
        Skirmish skirmish = new("A.....b");
        skirmish.Kind(Crate).Height = 1;
        skirmish.Quest.props = [new UnitSlot { id = Crate, x = 1, hp = [600] }];
        StageBattle battle = skirmish.Battle;
        StageCommand walk = StageCommand.BakeMoveCommand(skirmish['A'].initIdx, new Point(2, 0), turn: 1);
        Assert.NotNull(battle.WhyNot(walk));
        int blows = 0;
        for (; blows < 9 && battle.props.Count > 0; blows++)
        {
            battle.Do(StageCommand.BakeSkillCommand(skirmish['A'].initIdx, new Point(1, 0), Skirmish.Blow, turn: 1));
            skirmish.Pass();
        }
        Assert.Equal(7, blows);
        battle.Do(walk);
        Assert.Equal(new Point(2, 0), skirmish['A'].gridPos);
    }

    [Fact]
    public void The_computer_breaks_what_closes_its_way()
    {
        const int Crate = 'x';
        Skirmish skirmish = new("A.......b");
        skirmish.Kind(Crate).Height = 1;
        skirmish.Quest.props = [new UnitSlot { id = Crate, x = 3, hp = [600] }];
        AI computer = new(skirmish.Battle);
        while (skirmish.Battle is { IsOver: false, props.Count: > 0, gameState.TurnCount: < 9 })
            computer.DecideNext().ForEach(order => skirmish.Battle.Do(order));
        Assert.Empty(skirmish.Battle.props);
    }

    [Fact]
    public void One_copy_of_a_skill_serves_one_companion()
    {
        const int Page = 9;
        Skirmish skirmish = new("AbC", Skirmish.Attack(Page));
        skirmish.Settings.playerData[0].skillNumList = [new ObjectContainer { id = Page, num = 1 }];
        foreach (char own in "AC")
            skirmish.Setting(own).skillIDs = [new UnitSaveData.EquipSkillData { id = Page, num = 1 }];
        skirmish.Strike('A', 'b', Page);
        Assert.Equal(Obstacle.UsedUp, skirmish['C'].WhyNot(skirmish['C'].Skills[0]));
    }

    [Fact]
    public void When_the_players_actions_are_used_up_the_others_move_and_a_new_try_begins_like_the_first()
    {
        Skirmish skirmish = new("ABCD....e .........");
        (skirmish.Quest.playerAction, skirmish.Quest.actionRestorePerTurn) = (2, 1);
        StageBattle battle = skirmish.Battle;
        int first = battle.gameState.playerActionRemain;
        Assert.Equal((first, Turn.Enemy), (CountActions(), battle.gameState.CurrentTurn));
        skirmish.Pass();
        Assert.Equal(1, CountActions());

        // Lost in the player's own turn.
        skirmish.Pass();
        skirmish.Quest.timeLimitSec = 1;
        battle.Do(new StageCommand { type = CommandType.TimeUp });
        battle.Do(new StageCommand { type = CommandType.Retry });
        Assert.Equal((first, 4), (battle.gameState.playerActionRemain, battle.Ready.Count()));

        int CountActions()
        {
            int count = 0;
            for (; battle.gameState.CurrentTurn == Turn.Player; count++)
                battle.Do(StageCommand.BakeActivatedCommand(battle.Ready.First().initIdx, battle.gameState.TurnCount));
            return count;
        }
    }

    [Fact]
    public void Who_ends_the_turn_keeps_the_actions_of_all_who_have_done_nothing()
    {
        PassiveSkill quick = new()
        {
            id = 1, property = [Make.Special(PassiveSkill.Special.TimeBackTrack, static effect => effect.power = 2)],
        };
        Skirmish skirmish = new("ABC.....d .........", Make.Tables(skills: [Skirmish.Attack(Skirmish.Blow)], passives: [quick]));
        skirmish.Kind('A').passiveSkill = quick.id;
        (skirmish.Quest.playerAction, skirmish.Quest.actionRestorePerTurn) = (2, 1);
        GameState state = skirmish.Battle.gameState;
        int first = state.playerActionRemain;
        EndTurn("ABC");
        Assert.Equal((Turn.Enemy, first), (state.CurrentTurn, state.playerActionRemain));

        // Only the one who walks acts.
        skirmish.Pass();
        skirmish.Walk('C', 3, 0);
        EndTurn("ABC");
        Assert.Equal((Turn.Enemy, first + 1 - 1), (state.CurrentTurn, state.playerActionRemain));

        void EndTurn(string units)
        {
            foreach (char unit in units)
                skirmish.Battle.Do(StageCommand.BakeActivatedCommand(skirmish[unit].initIdx, state.TurnCount) with { endsTurn = true });
        }
    }

    [Fact]
    public void Whoever_has_two_actions_walks_and_strikes_twice_also_after_a_break()
    {
        PassiveSkill quick = new()
        {
            id = 1, property = [Make.Special(PassiveSkill.Special.TimeBackTrack, static effect => effect.power = 2)],
        };
        Skirmish skirmish = new("A.....b .......", Make.Tables(skills: [Skirmish.Attack(Skirmish.Blow)], passives: [quick]));
        skirmish.Kind('A').passiveSkill = quick.id;
        skirmish.Walk('A', 3, 0);
        IReadOnlyList<Happening> news = skirmish.Battle.Do(StageCommand.BakeActivatedCommand(skirmish['A'].initIdx, turn: 1));
        Assert.Single(news.OfType<Happening.PassiveWorked>());
        StageBattle resumed = StageBattle.Resume(skirmish.Data, skirmish.Quest, skirmish.Battle.Save());
        Unit unit = Assert.Single(resumed.Ready);
        resumed.Do(StageCommand.BakeMoveCommand(unit.initIdx, new Point(5, 0), turn: 1));
        resumed.Do(StageCommand.BakeSkillCommand(unit.initIdx, new Point(6, 0), Skirmish.Blow, turn: 1));
        Assert.Equal(Turn.Enemy, resumed.gameState.CurrentTurn);
    }

    [Fact]
    public void Foes_call_others_to_their_side()
    {
        Skirmish skirmish = new("A......b ........", new SkillDataObject
        {
            id = More, type = Skill.Type.Summon, power = 'c', range = 1, occurrence = 1000, CDTime = 9,
            behaviour = Skill.SkillBehaviour.Summon, usage = Skill.Usage.Teammate,
        });
        skirmish.Kind('b').fixedSkill = [Skirmish.Blow, More];
        skirmish.Kind('c');
        skirmish.Pass();
        AI computer = new(skirmish.Battle);
        while (skirmish.Battle.gameState.CurrentTurn == Turn.Enemy)
            computer.DecideNext().ForEach(order => skirmish.Battle.Do(order));
        Assert.Equal((Turn.Enemy, true), (skirmish['c'].Side, skirmish['c'].isSummoned));
    }

    [Fact]
    public void Somebody_who_was_called_obeys_and_is_no_lost_companion()
    {
        Skirmish skirmish = new("A......b ........", new SkillDataObject
        {
            id = More, type = Skill.Type.Summon, power = 'C', range = 1, occurrence = 1000, usage = Skill.Usage.Teammate,
            isReverseDamage = true,
        });
        skirmish.Kind('A').fixedSkill = [More];
        skirmish.Kind('C');
        skirmish.Battle.Do(StageCommand.BakeSkillCommand(skirmish['A'].initIdx, new Point(0, 1), More, turn: 1));
        Unit called = Assert.Single(skirmish.Battle.Ready);
        called.Death();
        Assert.Equal((Turn.Player, 0), (called.Side, skirmish.Battle.numNonEnemyDeath));
    }

    /// <summary>Special gifts are numbers, too: the eighth lets units act several times.</summary>
    [Fact]
    public void The_number_of_a_joint_attack_is_no_other_gift()
    {
        const int Low = 8;
        PassiveSkill joins = new()
        {
            id = 1, property = [Make.Effect(
                Faction.Player, PassiveSkill.TriggerTime.UsingSkill, PassiveSkill.Type.Special, PassiveSkill.TypeEffect.Other,
                static effect => effect.param = [Low])],
        };
        Skirmish skirmish = new("A......b", Make.Tables(skills: [Skirmish.Attack(Skirmish.Blow), Skirmish.Attack(Low)], passives: [joins]));
        skirmish.Kind('A').passiveSkill = joins.id;
        Assert.Equal(1, skirmish['A'].activeTimes);
    }

    [Fact]
    public void Skills_can_cost_health_steal_it_and_be_used_only_so_often()
    {
        Skirmish skirmish = new("Ab......", Skirmish.Attack(More, static row =>
        {
            row.usage |= Skill.Usage.Heal | Skill.Usage.UseHP;
            (row.extra, row.CastRestrictions) = ([0.5f, 0], 1);
        }));
        skirmish.Kind('A').fixedSkill = [More];
        skirmish['A'].HP = 400;
        IReadOnlyList<Happening> news = skirmish.Strike('A', 'b', More);
        Assert.Equal([Happening.Cause.Price, Happening.Cause.Drain], news.OfType<Happening.HealthChanged>().Select(static one => one.Why));
        Assert.InRange(skirmish['A'].HP, 201, Skirmish.Health);

        skirmish['A'].SetSkillCastTime(More, 1, force: true);
        Assert.Equal(Obstacle.CastLimit, skirmish['A'].WhyNot(skirmish['A'].Skills[0]));
    }

    [Theory]
    [InlineData("xxx", true)]
    [InlineData("xx-xx", false)]
    public void The_third_letter_in_a_row_sends_home(string turns, bool isSentHome)
    {
        const int Letter = 134, Last = 135;
        int named = 0;
        Skirmish skirmish = new("A..b ....", Rules.Content.Tables);
        skirmish.Kind('b').fixedSkill = [Letter];
        skirmish.Kind('A').maxHP = 100 * Skirmish.Health;
        foreach (char turn in turns)
        {
            skirmish.Pass();
            if (turn == 'x')
                named = skirmish.Strike('b', 'A', Letter).OfType<Happening.Acted>().First().Skill;
            else
                skirmish.Pass();
        }
        Assert.Equal((isSentHome, isSentHome ? Last : Letter), (skirmish['A'].HP == 0, named));
    }

    [Fact]
    public void The_partner_behind_a_foe_strikes_whoever_is_worn_down()
    {
        const int Chase = 3;
        Skirmish skirmish = new("Ab......", Skirmish.Attack(Chase));
        (skirmish.Kind('p').ChaseSkill, skirmish.Kind('A').maxChasePoint) = (Chase, 1);
        skirmish.Settings.units.Add(new UnitSaveData
        {
            ID = 'p', Lv = 90, team = (int)Turn.Enemy, where = UnitSaveData.Whereabouts.Behind,
        });
        skirmish.Setting('b').supporter = 2;
        skirmish['A'].chasePoint = 0;
        skirmish.Pass();
        IEnumerable<Happening.Acted> acts = skirmish.Strike('b', 'A').OfType<Happening.Acted>();
        Assert.Contains(acts, static one => one is { Skill: Chase, As: Happening.Role.Chase });
    }

    [Theory, InlineData(1), InlineData(Skirmish.Health)]
    public void A_partner_offers_the_blessing_whether_the_worn_down_foe_stands_or_falls(int health)
    {
        const int Chase = 3, Blessing = 33;
        Skirmish skirmish = new("Ab.....c", Skirmish.Attack(Chase));
        (skirmish.Kind('p').ChaseSkill, skirmish.Kind('p').DefenderBuff, skirmish.Kind('b').maxChasePoint) = (Chase, Blessing, 1);
        skirmish.Settings.units.Add(new UnitSaveData { ID = 'p', Lv = 90, where = UnitSaveData.Whereabouts.Behind });
        skirmish.Setting('A').supporter = 3;
        (skirmish['b'].HP, skirmish['b'].chasePoint) = (health, 0);
        Assert.Contains(skirmish.Strike('A', 'b'), static one => one is Happening.SupportOffered);
    }
}
