using System.Security.Cryptography;
using System.Text;
using Vellmarch.Battle;
using Vellmarch.Shared;

namespace Vellmarch.Client.Battle.Raids;

/// <summary>Compares the battle with the host's, and repairs it after lost messages or differences.</summary>
public sealed partial class MultiplayController
{
    /// <summary>Seconds before a message or a request is repeated.</summary>
    private const float Patience = 3;

    /// <summary>The state of the battle at each decision so far.</summary>
    private readonly Dictionary<int, string> passed = [];

    /// <summary>Orders that only other machines have carried out so far.</summary>
    private readonly List<StageCommand> missed = [];

    private StageSyncInfo? told;
    private PlayerCmdBatch? answer;
    private bool differs;
    private int toldTurn = -1, wishes;
    private float wishedAt = float.NegativeInfinity;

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
        Say("_cmd", Snapshot + standing);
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
            if (IsLegal(own))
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
        Say("_cmd", Wish + others[wishes++ % others.Length]);
    }

    /// <summary>
    /// Compares all orders of another machine with this one's. Missing orders are carried out as usual. If the orders differ, the host's
    /// count, and the battle is rebuilt from its settings.
    /// </summary>
    private void TakeAnswer()
    {
        if (answer is not { } all)
            return;
        answer = null;
        foreach (StageCommand order in all.cmds.Where(static order => order.type == StageCommand.CommandType.PlayerLeft))
            TakeOut(Battle.Settings.playerData.ElementAtOrDefault(order.objUnitIdx)?.UID ?? "");

        List<StageCommand> own = Battle.stageCommands;
        int common = Math.Min(own.Count, all.cmds.Count);
        bool isSameWay = Summarise(own.Take(common)) == Summarise(all.cmds.Take(common));
        if (!isSameWay && all.from != room.hostID)
        {
            // This tells the others that the host's battle differs, so that they follow it.
            if (IsHosting)
                Say("_cmd", Snapshot + Json.Write(BakeSyncInfo(Battle)));
            return;
        }
        differs = false;
        List<StageCommand> right = isSameWay && own.Count > common ? own : all.cmds;
        if (PlayAgain(right.Take(own.Count)) is not { } again)
            return;
        if (isSameWay && Json.Write(BakeSyncInfo(again)) == Json.Write(BakeSyncInfo(Battle)))
        {
            missed.AddRange(right.Skip(own.Count));
            return;
        }
        Log.Warning("Out-of-sync!!");
        if (PlayAgain(right) is { } whole)
            SetBattle(whole);
    }

    /// <summary>Rebuilds the battle from orders; null if one of them is not allowed.</summary>
    private StageBattle? PlayAgain(IEnumerable<StageCommand> orders)
    {
        StageBattle battle = StageBattle.Begin(Battle.Rules.Data, Battle.quest, Battle.Settings, out _);
        foreach (StageCommand order in orders)
        {
            if (battle.WhyNot(order) is not null)
                return null;
            battle.Do(order);
        }
        return battle;
    }

    private StageCommand Leave(string player) =>
        StageCommand.BakeLeaveCommand(Battle.Settings.playerData.FindIndex(one => one.UID == player), Battle.gameState.TurnCount);
}
