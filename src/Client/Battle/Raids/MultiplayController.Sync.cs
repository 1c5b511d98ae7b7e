using System.Security.Cryptography;
using System.Text;
using Vellmarch.Battle;
using Vellmarch.Engine;
using Vellmarch.Shared;

namespace Vellmarch.Client.Battle.Raids;

/// <summary>Compares the battle with the host's, and mends it after a loss or a difference.</summary>
public sealed partial class MultiplayController
{
    /// <summary>How long to wait before something is said or asked again.</summary>
    private const float Patience = 3;

    /// <summary>How the battle stood at each decision that it has come to.</summary>
    private readonly Dictionary<int, string> passed = [];

    /// <summary>Orders that others have carried out already.</summary>
    private readonly List<StageCommand> missed = [];

    private StageSyncInfo? told;
    private PlayerCmdBatch? answer;
    private bool differs;
    private int toldTurn = -1, wishes;
    private float wishedAt = float.NegativeInfinity;

    /// <summary>How a battle stands when a player has to decide.</summary>
    public sealed class StageSyncInfo
    {
        /// <summary>The number of orders so far.</summary>
        public int sn { get; set; }

        public int turn { get; set; }

        /// <summary>The place in the random table.</summary>
        public int rIdx { get; set; }

        /// <summary>Stands for all orders so far.</summary>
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

    /// <summary>Notes a decision to which the battle has come just now. At the start of each turn the host tells how it stands.</summary>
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

    /// <summary>Looks at what the host has told, once this battle has come as far.</summary>
    private void SyncStage()
    {
        if (told is not { } info || info.sn > Battle.stageCommands.Count)
            return;
        told = null;
        differs |= !CheckConsistency(info);
    }

    /// <summary>Compares with how this battle stood at the same decision. While catching up it notes none.</summary>
    private bool CheckConsistency(StageSyncInfo info) => passed.TryGetValue(info.sn, out string? standing)
        ? standing == Json.Write(info)
        : info.orders == Summarise(Battle.stageCommands.Take(info.sn));

    /// <summary>Players whose battles have come further than this one.</summary>
    private IEnumerable<string> PlayersAhead =>
        room.sequence.Where(player => player != uid && counts.GetValueOrDefault(player) > Battle.stageCommands.Count);

    /// <summary>
    /// Says again what has not come back, and asks for what others have carried out already. The line loses nothing as long as it holds,
    /// but nobody must wait forever.
    /// </summary>
    private void CheckLoss()
    {
        if (given is { } own && own.at != Battle.stageCommands.Count)
        {
            // Something else came first. What is still possible is said again for the battle as it stands now.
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
    /// Compares all orders of another machine with those of this one. Missing ones are carried out like any others. Where both went
    /// different ways, the host's counts, and the battle is played again from its settings.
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
            // The others find out by this that the host went another way, and follow.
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

    /// <summary>Null when the orders cannot have been given.</summary>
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
