using System.Security.Cryptography;
using System.Text;
using Vellmarch.Battle;
using Vellmarch.Shared.Wire;
using Vellmarch.Shared;

namespace Vellmarch.Client.Battle.Raids;

/// <summary>Compares the battle with the host's, and repairs it after lost messages or differences.</summary>
public sealed partial class MultiplayController
{
    /// <summary>Seconds before a message or a request is repeated.</summary>
    private const float Patience = 3;

    /// <summary>The state of the battle at each decision so far.</summary>
    private readonly Dictionary<int, string> passed = [];

    private StageSyncInfo? told;
    private PlayerCmdBatch? answer;
    private bool differs;
    private int toldTurn = -1, wishes;

    /// <summary>The players who were asked for all orders and have not answered yet.</summary>
    private readonly HashSet<string> asked = [];
    private double wishedAt = double.NegativeInfinity;

    /// <summary>The state of a battle at a player's decision.</summary>
    public sealed class StageSyncInfo
    {
        /// <summary>The number of orders so far.</summary>
        public int sn { get; set; }

        public int turn { get; set; }

        /// <summary>The position in the random table.</summary>
        public int rIdx { get; set; }

        /// <summary>A hash of all orders so far.</summary>
        public string orders { get; set; } = "";

        public List<UnitSyncInfo> units { get; set; } = [];
    }

    public sealed record UnitSyncInfo(int initIdx, int hp, Point pos);

    private static StageSyncInfo BakeSyncInfo(StageBattle battle) => new()
    {
        sn = battle.stageCommands.Count, turn = battle.gameState.TurnCount, rIdx = battle.Rules.Dice.Table.Index,
        orders = Summarise(battle.stageCommands),
        units = battle.Units.ConvertAll(static unit => new UnitSyncInfo(unit.initIdx, unit.HP, unit.gridPos)),
    };

    private static string Summarise(IEnumerable<StageCommand> orders) =>
        Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(Json.Write(orders.ToList()))).AsSpan(0, 8));

    /// <summary>Records the state at a new decision. The host also sends it to the others once per turn.</summary>
    private void NoteDecision(string holder)
    {
        if (decision == Battle.stageCommands.Count)
            return;
        (decision, decisionAt) = (Battle.stageCommands.Count, clock());
        string standing = passed[decision] = Json.Write(BakeSyncInfo(Battle));
        if (holder == uid)
            TellCaughtUp();
        if (!IsHosting || toldTurn == Battle.gameState.TurnCount)
            return;
        toldTurn = Battle.gameState.TurnCount;
        Say(RoomWords.Orders, Snapshot + standing);
    }

    /// <summary>Checks the state that the host has sent, once this battle has come as far.</summary>
    private void SyncStage()
    {
        if (told is not { } info || info.sn > Battle.stageCommands.Count)
            return;
        told = null;
        differs |= !CheckConsistency(info);
    }

    /// <summary>Compares the host's state with this battle's at the same decision, or only the orders if none was recorded.</summary>
    private bool CheckConsistency(StageSyncInfo info) => passed.TryGetValue(info.sn, out string? standing)
        ? standing == Json.Write(info)
        : info.orders == Summarise(Battle.stageCommands.Take(info.sn));

    /// <summary>Players whose battles have come further than this one.</summary>
    private IEnumerable<string> PlayersAhead =>
        room.sequence.Where(player => player != uid && counts.GetValueOrDefault(player) > Battle.stageCommands.Count);

    /// <summary>
    /// Repeats orders that have not come back, and requests missing ones. An open connection loses nothing, but no player must wait
    /// forever.
    /// </summary>
    private void CheckLoss()
    {
        if (given is { } own && own.at != Battle.stageCommands.Count)
        {
            // Another order came first. If this one is still possible, it is sent again for the current state.
            given = null;
            if (orders.IsLegal(Battle, own))
                SendCmds(own.cmds);
        }
        else if (given is not null && clock() - givenAt >= Patience)
        {
            SayGiven();
        }
        string[] others = differs && !IsHosting ? [room.hostID] : [.. PlayersAhead];
        if (others.Length == 0 || clock() - wishedAt < Patience)
            return;
        wishedAt = clock();
        string other = others[wishes++ % others.Length];
        asked.Add(other);
        Say(RoomWords.Orders, Wish + other);
    }

    /// <summary>
    /// Compares all orders of another machine with this one's. Missing ones are never taken from there, since only what the room tells all
    /// counts. If the orders differ, and this battle has not gone as the room has told, the host's count, and the battle is rebuilt.
    /// </summary>
    private void TakeAnswer()
    {
        if (answer is not { } all)
            return;
        answer = null;
        List<StageCommand> own = Battle.stageCommands;
        int common = Math.Min(own.Count, all.cmds.Count);
        bool isSameWay = Summarise(own.Take(common)) == Summarise(all.cmds.Take(common));
        if (!isSameWay && all.from != room.hostID)
        {
            // This tells the others that the host's battle differs, so that they follow it.
            if (IsHosting)
                Say(RoomWords.Orders, Snapshot + Json.Write(BakeSyncInfo(Battle)));
            return;
        }
        differs = false;
        if (!isSameWay && IsAsTold())
            return;
        if (PlayAgain(isSameWay ? own : all.cmds) is not { } right)
            return;
        if (!isSameWay || Json.Write(BakeSyncInfo(right)) != Json.Write(BakeSyncInfo(Battle)))
        {
            Log.Warning("Out-of-sync!!");
            SetBattle(right);
        }
        if (isSameWay)
            TakeDeparture(all);
    }

    /// <summary>Whether the battle has gone as everybody has heard, and as the server will judge it.</summary>
    private bool IsAsTold()
    {
        StageBattle told = BattleReplay.Play(Battle.Rules.Data, Battle.quest, Battle.Settings, orders.Copy(), TimeSpan.MaxValue);
        return Summarise(told.stageCommands.Take(Battle.stageCommands.Count)) == Summarise(Battle.stageCommands);
    }

    /// <summary>Takes a player out whose departure this machine has not heard of.</summary>
    private void TakeDeparture(PlayerCmdBatch all)
    {
        if (all.cmds.ElementAtOrDefault(Battle.stageCommands.Count) is { type: StageCommand.CommandType.PlayerLeft } left
            && PlayerAt(left) is { } player && clock() - lastBeatTime.GetValueOrDefault(player) > heartBeatThreshold)
        {
            TakeOut(player);
            orders.LeaveNow(player);
        }
    }

    /// <summary>Rebuilds the battle from orders; null if one is not allowed, or neither its player's nor the computer's.</summary>
    private StageBattle? PlayAgain(IEnumerable<StageCommand> all)
    {
        PlayerCmdBatch? former = null;
        return BattleReplay.Play(
            Battle.Rules.Data, Battle.quest, Battle.Settings, all, TimeSpan.MaxValue,
            (battle, order) => WasTold(battle, order, ref former));
    }

    /// <param name="former">The last orders of a player before this one.</param>
    private bool WasTold(StageBattle battle, StageCommand order, ref PlayerCmdBatch? former)
    {
        if (order.type == StageCommand.CommandType.PlayerLeft)
            return PlayerAt(order) is { } player && !room.sequence.Contains(player);
        int at = battle.stageCommands.Count;
        string? owner = battle.GetUnitWithInitIdx(order.subUnitIdx)?.ownerUID, host = orders.HostOf(battle);
        PlayerCmdBatch? before = former, told = cmdQueue.Find(batch => batch.cmds.ElementAtOrDefault(at - batch.at) == order
            && (batch.from == owner || IsForOthers(batch)));
        former = told ?? former;
        return told is not null;

        bool IsForOthers(PlayerCmdBatch batch) => order.type == StageCommand.CommandType.Retry ? batch.from == host
            : order.type == StageCommand.CommandType.Activated && orders.MayEndTurn(battle, owner, before, batch);
    }

    /// <summary>The player whom an order names by their place.</summary>
    private string? PlayerAt(StageCommand order) => Battle.Settings.playerData.ElementAtOrDefault(order.objUnitIdx)?.UID;
}
