using Vellmarch.Battle;
using Vellmarch.Battle.Computer;
using Vellmarch.Battle.Rules;
using Vellmarch.Server;

namespace Vellmarch.Tests.Server;

/// <summary>The real world on a server that checks victories, so that tests have to fight their battles.</summary>
public abstract class FoughtWorld : RealWorld
{
    protected const string NotWon = "error_NotWon";

    private static readonly TableData Tables = new(Path.Combine(ShippedFolders.Content, "StaticData"));

    protected override bool BelievesVictories => false;

    /// <summary>Lets the computer play on both sides.</summary>
    /// <param name="change">Changes the settings as a cheating player might.</param>
    /// <param name="idle">The side that takes no action.</param>
    protected static StageBattle Fight(StageCache stage, Action<StageSettingData>? change = null, GameState.Turn? idle = null)
    {
        StageBattle battle = Begin(stage, change);
        GoOn(battle, idle);
        return battle;
    }

    protected static StageBattle Begin(StageCache stage, Action<StageSettingData>? change = null)
    {
        StageSettingData settings = Packed.Read<StageSettingData>(stage.setup!);
        change?.Invoke(settings);
        return StageBattle.Begin(Tables, Array.Find(Tables.ReadQuests(stage.region), quest => quest.id == stage.questID)!, settings, out _);
    }

    protected static void GoOn(StageBattle battle, GameState.Turn? idle = null)
    {
        AI computer = new(battle);
        while (!battle.IsOver)
        {
            Unit next = battle.Ready.First();
            if (next.CanUnitChange())
            {
                battle.Do(new StageCommand { type = StageCommand.CommandType.UnitChange, subUnitIdx = next.initIdx });
                continue;
            }
            List<StageCommand> orders = next.Team == (int?)idle
                ? [StageCommand.BakeActivatedCommand(next.initIdx, battle.gameState.TurnCount)]
                : computer.DecideNext();
            foreach (StageCommand order in orders.TakeWhile(order => battle.WhyNot(order) is null))
                battle.Do(order);
        }
    }

    protected static async Task<string> Report(
        TestClient player, StageCache stage, IEnumerable<StageCommand>? orders, string command = "CommitBattleResult", bool won = true) =>
        (await player.Call(command, new
        {
            areaID = stage.region, areaProgress = stage.questID, result = won ? "true" : "false", retry = "false", skillLog = "[]",
            turnCount = 1, openedCount = 9,
            orders = orders is null ? null : Packed.Write(orders),
        })).Text;
}
