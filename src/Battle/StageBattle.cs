using Vellmarch.Battle.Rules;
using Vellmarch.Shared;
using Vellmarch.Shared.Tables;

namespace Vellmarch.Battle;

/// <summary>
/// A battle that runs by itself. It carries out one order at a time, completely, and tells what happened; then it waits for whoever
/// leads the side to move.
/// </summary>
public partial class StageBattle
{
    private readonly QuestObject quest;
    private readonly QuestCondition conditions;
    private readonly LitCells field;
    private readonly GridAStar ways;
    private readonly List<Point> cells = [];
    private readonly List<Happening> told = [];
    private readonly Dictionary<int, Happening.Seen> seen = [];
    private int unitHeadCount;

    protected StageBattle(IBattleData data, QuestObject quest, StageSettings settings)
    {
        (this.quest, Settings) = (quest, settings);
        Board = new Board(quest);
        field = new LitCells(Board);
        ways = new GridAStar(Board, field);
        conditions = QuestCondition.Of(quest);
        gameState.TurnLimit = quest.MaxTurn;
        if (quest.playerAction > 0)
            gameState.SetPlayerActionData(quest.playerAction, quest.actionRestorePerTurn);
        AliveTactics = new LiveTactics(this);
        AliveTactics.Stopped += () => Tell(new Happening.SongEnded());
        Rules = new BattleLogic(data, this, new Dice(settings.Seed, settings.TableSize));
        Rules.SetQuest(quest);
        gameState.TurnBegun = _ => Rules.UpdatePassive();
    }

    public StageSettings Settings { get; }

    public Board Board { get; }

    public BattleLogic Rules { get; }

    public bool IsOver { get; private set; }

    public bool HasWon { get; private set; }

    /// <summary>Those who can get an order now, in their order.</summary>
    public IEnumerable<Unit> Ready => IsOver ? [] : Units.Where(IsReady);

    /// <summary>Sets a stage up and opens the first turn.</summary>
    public static StageBattle Begin(IBattleData data, QuestObject quest, StageSettings settings, out IReadOnlyList<Happening> happenings)
    {
        var battle = Make(data, quest, settings);
        battle.SetUp();
        battle.GoOn();
        happenings = battle.Told();
        return battle;
    }

    /// <summary>Carries out one order with all that follows from it.</summary>
    /// <exception cref="InvalidOperationException">The order cannot be given now. Nothing has changed.</exception>
    public IReadOnlyList<Happening> Do(StageCommand order)
    {
        told.Clear();
        switch (order.type)
        {
            case StageCommand.CommandType.ServerEffects:
                serverEffects = order.effects ?? [];
                return [];
            case StageCommand.CommandType.Retry when IsOver && !HasWon:
                RestartQuest();
                GoOn();
                return Told();
        }

        if (!IsOver && DoOther(order))
            return Told();

        var unit = Units.Find(unit => unit.initIdx == order.subUnitIdx);
        if (IsOver || unit is null || !IsReady(unit))
            throw new InvalidOperationException($"Unit {order.subUnitIdx} cannot do anything now: {order.type} {unit?.HP} {unit?.IsActived} over {IsOver} {HasWon}.");

        var cell = new Point(order.objCellX, order.objCellY);
        switch (order.type)
        {
            case StageCommand.CommandType.Move:
                Move(unit, cell);
                break;
            case StageCommand.CommandType.Skill:
                var skill = unit.Skills.Find(one => one.skill.id == order.sklID)
                    ?? throw new InvalidOperationException($"Unit {order.subUnitIdx} has no skill {order.sklID}.");
                Use(unit, skill, cell);
                unit.FinishAction();
                break;
            case StageCommand.CommandType.Activated:
                unit.FinishAction();
                break;
            case StageCommand.CommandType.UnitChange when unit.CanUnitChange():
                unit.SetUnitChangeCDTime(false);
                unit.UnitChange(revert: false);
                if (unit.ChangedUnit is { } form)
                    (form.lastGridPos, form.godOfWarActivated) = (form.gridPos, false);
                break;
            case StageCommand.CommandType.SupportBuff when unit is { supportBuffOn: true, supporterUnit: not null }:
                unit.UseSupportBuff();
                break;
            case StageCommand.CommandType.StopSinging when IsSinging(unit):
                AliveTactics.StopSinging();
                break;
            default:
                throw new InvalidOperationException($"{order.type} is not an order.");
        }

        GoOn();
        return Told();
    }

    /// <summary>Carries out orders that only one kind of battle knows.</summary>
    protected virtual bool DoOther(StageCommand order) => false;

    private static StageBattle Make(IBattleData data, QuestObject quest, StageSettings settings) =>
        settings.Mode == Vellmarch.Shared.Tables.Battle.GameMode.Legion ? new LegionBattle(data, quest, settings) : new StageBattle(data, quest, settings);

    private bool IsReady(Unit unit) => unit.Team == (int)gameState.CurrentTurn && unit is { HP: > 0, IsActived: false, isProp: false };

    /// <summary>Goes on until somebody has to decide, or the battle is over.</summary>
    protected virtual void GoOn()
    {
        while (!CheckWinLoseCondition() && (!Units.Exists(IsReady) || IsOutOfActions))
        {
            // Getting ready rolls, so it has its moment: a side when it has moved, the player's when the guests have.
            if (gameState.CurrentTurn != GameState.Turn.Player)
                SetTeamMemberActive((int)gameState.CurrentTurn);
            if (gameState.CurrentTurn == GameState.Turn.Guest)
                SetTeamMemberActive((int)GameState.Turn.Player);
            if (gameState.CurrentTurn == GameState.Turn.Enemy)
            {
                BeginNextTurn();
                continue;
            }

            gameState.ChangeTurn(gameState.CurrentTurn + 1);
            RevertUnitChange((int)gameState.CurrentTurn);
            if (Units.Exists(IsReady))
                TellTurn();
        }
    }

    private void SetTeamMemberActive(int team)
    {
        foreach (var unit in Units.FindAll(unit => unit.Team == team))
            (unit.IsMoved, unit.IsActived) = (false, false);
    }

    private bool IsOutOfActions => gameState.CurrentTurn == GameState.Turn.Player && !gameState.CheckPlayerAction();

    protected bool CheckWinLoseCondition()
    {
        var outcome = conditions.CheckConditions(this);
        if (IsOver || outcome == QuestCondition.Outcome.GoingOn)
            return IsOver;
        (IsOver, HasWon) = (true, outcome == QuestCondition.Outcome.Won);
        Tell(new Happening.Ended(HasWon));
        return true;
    }

    private void TellTurn()
    {
        Tell(new Happening.TurnBegan(gameState.CurrentTurn, gameState.TurnCount));
        foreach (var story in quest.events ?? [])
        {
            if (story.onTurn == gameState.TurnCount && story.team == (int)gameState.CurrentTurn)
                Tell(new Happening.StoryDue(story.eventID));
        }
    }

    private void BeginNextTurn()
    {
        gameState.TurnCount++;
        CurrentTurnDeadUnits.Clear();
        if (CheckWinLoseCondition())
            return;
        gameState.ChangeTurn(GameState.Turn.Player);
        foreach (var unit in Units)
        {
            unit.lastGridPos = unit.gridPos;
            unit.hadAddChase = false;
            if (unit.chasePoint < 1)
                unit.ResetChasePoint();
            unit.ClearCastRestrictionsTimeAll();
            unit.ExcuteCD();
        }

        HandleServerEffect();
        foreach (var change in Rules.HandleBuffAndPassive())
        {
            if (change.Amount != 0)
                Tell(new Happening.HealthChanged(change.Unit.UniqueBattleFieldID, change.Amount, change.Unit.HP, change.Source, change.IsBuff));
        }

        // Whom the turn has felled goes in this order, the last first.
        dying.AddRange(Units.Where(static unit => unit.HP < 1).Reverse());
        LetFall();
        RevertUnitChange((int)GameState.Turn.Player);
        EnterOthers(slot => slot.EntersIn(gameState.TurnCount), Happening.Arrival.Reinforcement);
        TellTurn();
    }

    protected void Tell(Happening happening)
    {
        if (Settings.Tells)
            told.Add(happening);
    }

    private IReadOnlyList<Happening> Told()
    {
        if (!Settings.Tells)
            return [];
        foreach (var unit in Units)
        {
            var look = new Happening.Seen(unit.UniqueBattleFieldID, unit.gridPos, unit.HP, unit.MaxHP, unit.IsActived, unit.chasePoint,
                string.Join(' ', unit.buffs.Select(static buff => buff.id)));
            if (seen.GetValueOrDefault(look.Unit) == look)
                continue;
            seen[look.Unit] = look;
            told.Add(look);
        }

        return [.. told];
    }
}
