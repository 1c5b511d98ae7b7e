using System.Diagnostics;
using Vellmarch.Battle;
using Vellmarch.Battle.Computer;
using Vellmarch.Shared;
using Vellmarch.Shared.Account;
using Vellmarch.Shared.Tables;

namespace Vellmarch.Server.Stages;

/// <summary>
/// Replays battles to check the outcome that clients report. Both sides begin with the settings that the server has made, so the player's
/// orders are all that is needed. What several players have ordered together, the server has heard itself.
/// </summary>
/// <param name="tables">The world's tables.</param>
/// <param name="log">Receives errors during replays.</param>
public sealed class Referee(Files.Tables tables, ILogger log)
{
    /// <summary>The time limit of a replay. The longest battles take a tenth of a second.</summary>
    private static readonly TimeSpan Limit = TimeSpan.FromSeconds(5);

    /// <summary>The largest number of orders in a battle. The longest ones have some hundred.</summary>
    private const int MostOrders = 4000;

    /// <summary>Limits the number of replays at a time, so that other commands always find a free processor.</summary>
    private readonly SemaphoreSlim seats = new(Math.Max(1, Environment.ProcessorCount / 2));

    /// <summary>Worked out again after a failure, since another program may hold a table for a moment.</summary>
    private readonly Lazy<PlayedRules> rules =
        new(() => new PlayedRules(tables.Content.Digest, BattleRules.Code), LazyThreadSafetyMode.PublicationOnly);

    /// <summary>The tables of battles.</summary>
    public TableData Data { get; } = new(tables.World);

    /// <summary>
    /// The version of tables and program that battles use. A battle that began under another version cannot be replayed.
    /// </summary>
    public PlayedRules Rules => rules.Value;

    /// <summary>A finished battle, as a client reports it.</summary>
    /// <param name="Quest">The stage.</param>
    /// <param name="SetUp">The settings, packed.</param>
    /// <param name="Retries">The number of paid retries.</param>
    /// <param name="Effects">The events that the server has sent, by the turn for which they were.</param>
    public sealed record Claim(QuestObject Quest, string SetUp, int Retries, SortedDictionary<int, List<CommitMidBattleEffect>> Effects)
    {
        /// <summary>What the players of a shared battle have ordered, as their room has told it.</summary>
        public SharedOrders? Told { get; init; }
    }

    /// <param name="claim">The reported battle.</param>
    /// <param name="orders">All orders, as the client packed them. They do not count if the server has heard them itself.</param>
    /// <returns>The battle after the last order; null when these orders are impossible.</returns>
    /// <exception cref="TimeoutException">The machine was too busy; the same report may be checked again.</exception>
    public async Task<StageBattle?> Check(Claim claim, string orders)
    {
        await seats.WaitAsync();
        try
        {
            return Play(claim, orders);
        }
        finally
        {
            seats.Release();
        }
    }

    private StageBattle? Play(Claim claim, string orders)
    {
        try
        {
            StageSettingData settings = Packed.Read<StageSettingData>(claim.SetUp);
            if (claim.Told is { } told)
                return BattleReplay.Play(Data, claim.Quest, settings, told, Limit);
            List<StageCommand> all = Packed.ReadList<StageCommand>(orders, MostOrders);
            if (all.Count(static order => order.type == StageCommand.CommandType.Retry) > claim.Retries)
                return null;
            Weather weather = new(claim.Effects);
            return BattleReplay.Play(
                Data, claim.Quest, settings, all, Limit,
                (battle, order) => weather.IsTrue(order, battle.gameState.TurnCount) && BattleReplay.IsOfPlayers(battle, order));
        }
        catch (FormatException)
        {
            return null;
        }
        catch (Exception problem) when (problem is not (OutOfMemoryException or TimeoutException))
        {
            // Modified clients may send orders that the rules do not expect.
            log.LogWarning(problem, "A battle broke off when it was played again");
            return null;
        }
    }

    /// <summary>Notes a victory that is none when it is played again. Its player may ask the server's owner what has happened.</summary>
    public void NoteRefusal(string player, int area, int stage) =>
        log.LogWarning("The victory of {Player} in stage {Area}-{Stage} does not count: played again, it is none", player, area, stage);

    /// <summary>Lets the computer play both sides of a battle.</summary>
    /// <param name="quest">The stage.</param>
    /// <param name="setUp">The settings, packed.</param>
    /// <returns>The battle after its end; null when it could not be played.</returns>
    public async Task<StageBattle?> PlayOut(QuestObject quest, string setUp)
    {
        await seats.WaitAsync();
        try
        {
            StageBattle battle = StageBattle.Begin(Data, quest, Packed.Read<StageSettingData>(setUp), out _);
            AI computer = new(battle);
            long begun = Stopwatch.GetTimestamp();
            while (!battle.IsOver)
            {
                foreach (StageCommand order in computer.DecideNext().TakeWhile(_ => !battle.IsOver))
                    battle.Do(order);
                if (Stopwatch.GetElapsedTime(begun) > Limit)
                    throw new TimeoutException("The battle does not end.");
            }
            return battle;
        }
        catch (Exception problem) when (problem is not OutOfMemoryException)
        {
            log.LogError(problem, "A battle of the computer against itself broke off");
            return null;
        }
        finally
        {
            seats.Release();
        }
    }

    /// <summary>The events of a battle, of which each happens once, in its own turn or later.</summary>
    private sealed class Weather(SortedDictionary<int, List<CommitMidBattleEffect>> sent)
    {
        private int last = int.MinValue;

        /// <summary>Whether this server has sent the events of an order, and they have not happened yet.</summary>
        public bool IsTrue(StageCommand order, int turn)
        {
            // Another try begins with the first turn.
            if (order.type == StageCommand.CommandType.Retry)
                last = int.MinValue;
            if (order.effects is not { Count: > 0 } told)
                return true;
            string text = Json.Write(told);
            foreach ((int at, List<CommitMidBattleEffect> effects) in sent)
            {
                if (at <= last || at > turn || Json.Write(effects) != text)
                    continue;
                last = at;
                return true;
            }
            return false;
        }
    }
}
