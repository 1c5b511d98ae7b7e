using Vellmarch.Battle.Rules;
using Vellmarch.Shared.Tables;
using Vellmarch.Shared.Tables.Battle;

namespace Vellmarch.Battle;

/// <summary>
/// A battle that runs by itself. It carries out one order at a time, completely, and reports the events; then it waits for the next order.
/// It uses no graphics, clock or accounts, and the same settings and orders always give the same battle.
/// </summary>
public partial class StageBattle : IBattle
{
    /// <summary>What has happened since the last order.</summary>
    private protected readonly List<Happening> told = [];

    protected StageBattle(IBattleData data, QuestObject quest, StageSettingData settings)
    {
        (this.quest, Settings) = (quest, settings);
        Board = new Board(quest);
        field = new LitCells(Board);
        ways = new GridAStar(Board, field);
        questConditions = QuestCondition.Of(quest);
        gameState.TurnLimit = quest.MaxTurn;
        AliveTactics.Stopped += singer => Tell(new Happening.SongEnded(singer.UniqueBattleFieldID));
        Zones.Ended += zone => Tell(new Happening.ZoneEnded(zone.unitPlaceId));
        Rules = new BattleLogic(data, this, new Dice(settings.randTableSeed, settings.randTableSize));
        Rules.SetQuest(quest);
        for (int side = 0; side < settings.sides.Count; side++)
            Rules.SetSide((GameState.Turn)side, settings.sides[side]);
        gameState.TurnBegun = side =>
        {
            Rules.UpdatePassive();
            Tell(new Happening.TurnBegan(side, gameState.TurnCount));
        };
    }

    public QuestObject quest { get; }

    public QuestCondition questConditions { get; }

    public StageSettingData Settings { get; }

    /// <summary>All orders so far. Together with the settings they describe the whole battle.</summary>
    public List<StageCommand> stageCommands { get; private init; } = [];

    public Board Board { get; }

    public BattleLogic Rules { get; }

    public GameMode mode => Settings.mode;

    public bool IsLegion => mode == GameMode.Legion;

    public bool IsCoOp => mode == GameMode.CoOp;

    public GameState gameState { get; } = new();

    public LiveTactics AliveTactics { get; } = new();

    public GroundZones Zones { get; } = new();

    public SaveState saveState { get; private set; }

    /// <summary>The units that can get an order now, in the order of the field; none when the battle is over.</summary>
    public IEnumerable<Unit> Ready => IsOver ? [] : Units.Where(IsReady);

    /// <summary>Sets a stage up and goes on to the first decision.</summary>
    public static StageBattle Begin(IBattleData data, QuestObject quest, StageSettingData settings, out IReadOnlyList<Happening> happenings)
    {
        StageBattle battle = Make(data, quest, settings);
        battle.SetupFromStageSetting();
        battle.StageStart();
        battle.GoOn();
        happenings = battle.TakeTold();
        return battle;
    }

    /// <summary>Carries out one order and all its effects, up to the next decision.</summary>
    /// <exception cref="InvalidOperationException">The order cannot be given now. Nothing has changed.</exception>
    public IReadOnlyList<Happening> Do(StageCommand order)
    {
        if (WhyNot(order) is { } reason)
            throw new InvalidOperationException(reason);
        stageCommands.Add(order);
        CarryOut(order);
        GoOn();
        return TakeTold();
    }

    /// <summary>Creates the kind of battle that the settings call for.</summary>
    private static StageBattle Make(IBattleData data, QuestObject quest, StageSettingData settings) => settings.mode == GameMode.Legion
        ? new LegionBattle(data, quest, settings)
        : new StageBattle(data, quest, settings);

    private bool IsAnybodyReady()
    {
        foreach (Unit unit in Units)
        {
            if (IsReady(unit))
                return true;
        }
        return false;
    }

    /// <summary>Whether a unit can get an order now. A player without actions left has finished the turn.</summary>
    private bool IsReady(Unit unit) =>
        unit.Team == (int)gameState.CurrentTurn && unit is { HP: > 0, IsActived: false }
        && (gameState.CurrentTurn != GameState.Turn.Player || gameState.CheckPlayerAction());

    protected void Tell(Happening happening) => told.Add(happening);

    private Happening[] TakeTold()
    {
        TellLooks();
        Happening[] news = [.. told];
        told.Clear();
        return news;
    }
}
