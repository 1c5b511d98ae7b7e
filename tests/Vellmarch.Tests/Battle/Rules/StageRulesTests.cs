using Vellmarch.Battle.Rules;
using Vellmarch.Shared.Tables.Battle;
using Outcome = Vellmarch.Battle.Rules.QuestCondition.Outcome;

namespace Vellmarch.Tests.Battle.Rules;

/// <summary>Turns, actions, victory and defeat.</summary>
public class StageRulesTests
{
    private readonly TestBattle battle = new();

    [Fact]
    public void The_players_actions_run_out_and_come_back_with_the_turn()
    {
        GameState state = battle.gameState;
        Assert.True(state.CheckPlayerAction());
        state.SetPlayerActionData(3, 1);
        for (int i = 0; i < 4; i++)
            state.DoPlayerAction();
        Assert.False(state.CheckPlayerAction());

        List<GameState.Turn> turns = [];
        state.TurnBegun = turns.Add;
        state.ChangeTurn(GameState.Turn.Player);
        state.ChangeTurn(GameState.Turn.Enemy);
        state.ChangeTurn(GameState.Turn.Player);
        Assert.Equal([GameState.Turn.Enemy, GameState.Turn.Player], turns);
        Assert.Equal(1, state.playerActionRemain);
    }

    [Fact]
    public void The_turn_shown_stops_at_the_limit_and_heals_count_against_damage()
    {
        GameState state = new();
        Assert.Equal((1, 6, GameState.Turn.Player), (state.ShownTurn, state.TurnLimit, state.CurrentTurn));
        (state.TurnLimit, state.TurnCount) = (10, 11);
        Assert.Equal(10, state.ShownTurn);

        state.AddTotalDamage(7, 30);
        state.AddTotalDamage(8, 5);
        state.AddTotalDamage(7, -10);
        Assert.Equal([(7, 20), (8, 5)], state.CurrentTotalDamage.Select(total => (total.uniqueBattleFieldID, total.totalDamage)));
    }

    /// <summary>The turn, the units present (p player, n neutral, e enemy at 1,1), and the outcome of a stage with the condition.</summary>
    [Theory]
    [InlineData("wipe", 5, "pe", Outcome.GoingOn)]
    [InlineData("wipe", 6, "pe", Outcome.Lost)]
    [InlineData("wipe", 5, "pn", Outcome.Won)]
    [InlineData("wipe", 5, "e", Outcome.Lost)]
    [InlineData("survive", 10, "pe", Outcome.GoingOn)]
    [InlineData("survive", 11, "pe", Outcome.Won)]
    [InlineData("vip alive", 1, "p", Outcome.Won)]
    [InlineData("vip dead", 1, "p", Outcome.Lost)]
    [InlineData("guard", 1, "pe", Outcome.Lost)]
    [InlineData("occupy", 1, "pe", Outcome.GoingOn)]
    [InlineData("occupy free", 1, "pn", Outcome.GoingOn)]
    [InlineData("occupy held", 1, "pn", Outcome.Won)]
    [InlineData("kill", 1, "pe", Outcome.GoingOn)]
    [InlineData("none", 1, "pe", Outcome.Lost)]
    public void A_stage_is_won_or_lost_by_its_conditions(string what, int turn, string who, Outcome expected)
    {
        foreach (char one in who)
            battle.Add(team: one switch { 'p' => 0, 'n' => 2, _ => 3 }, x: one == 'p' ? 0 : 1, y: one == 'p' ? 0 : 1);
        battle.gameState.TurnCount = turn;
        QuestCondition conditions = new();
        conditions.AddCondition(QuestConditionType.WipeEnemyInTurns, what is "wipe" ? 5 : 20);
        switch (what)
        {
            case "survive":
                conditions.AddCondition(QuestConditionType.SurviveTurns, 10);
                break;
            case "vip alive" or "vip dead":
                conditions.AddCondition(QuestConditionType.DefendVIP, what == "vip alive" ? battle.Units[0].UnitID : 77);
                break;
            case "guard":
                conditions.AddCondition(QuestConditionType.DefendSpot, 0, 5, 1, 1);
                break;
            case "occupy" or "occupy free" or "occupy held":
                conditions = new QuestCondition();
                int[] spots = what switch { "occupy" => [1, 1], "occupy free" => [0, 0, 3, 3], _ => [0, 0, 9] };
                conditions.AddCondition(QuestConditionType.OccupySpot, spots);
                break;
            case "kill":
                conditions = new QuestCondition();
                conditions.AddCondition(QuestConditionType.Assassinate, 77, battle.Units[1].UnitID);
                break;
            case "none":
                conditions = new QuestCondition();
                break;
        }
        Assert.Equal(expected, conditions.CheckConditions(battle, out _));
    }

    [Fact]
    public void Past_the_last_turn_only_a_victory_counts()
    {
        battle.Add();
        battle.Add(team: 3);
        QuestCondition conditions = new();
        conditions.AddCondition(QuestConditionType.Assassinate, battle.Units[1].UnitID);
        battle.gameState.TurnCount = battle.gameState.TurnLimit + 1;
        Assert.Equal((Outcome.Lost, SpeakEvent.overLimitTurn), (conditions.CheckConditions(battle, out SpeakEvent remark), remark));
        battle.Units[1].Death();
        Assert.Equal(Outcome.Won, conditions.CheckConditions(battle, out _));
    }

    [Fact]
    public void Whoever_has_to_be_beaten_may_also_stand_on_the_players_side()
    {
        Unit own = battle.Add(), wanted = battle.Add(team: 3);
        battle.Add(team: 3);
        own.UnitID = wanted.UnitID;
        QuestCondition conditions = new();
        conditions.AddCondition(QuestConditionType.Assassinate, wanted.UnitID);
        Assert.Equal(Outcome.GoingOn, conditions.CheckConditions(battle, out _));
        wanted.Death();
        Assert.Equal(Outcome.Won, conditions.CheckConditions(battle, out _));
    }

    [Fact]
    public void Whoever_has_to_be_kept_safe_may_also_be_in_the_players_team()
    {
        Unit own = battle.Add(), guest = battle.Add(team: 1);
        battle.Add(team: 3);
        (own.UnitID, own.ownerUID, guest.ownerUID) = (guest.UnitID, "me", Unit.ComputerOwner);
        QuestCondition conditions = new();
        conditions.AddCondition(QuestConditionType.DefendVIP, guest.UnitID);
        conditions.AddCondition(QuestConditionType.WipeEnemyInTurns, 9);
        Assert.Equal(Outcome.GoingOn, conditions.CheckConditions(battle, out _));
        guest.Death();
        Assert.Equal((Outcome.Lost, SpeakEvent.mainCharacterRetreat), (conditions.CheckConditions(battle, out SpeakEvent remark), remark));
    }
}
