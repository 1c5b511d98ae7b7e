using Vellmarch.Battle.Rules;
using Vellmarch.Shared;
using Vellmarch.Shared.Rules;
using Vellmarch.Shared.Wire;
using CommandType = Vellmarch.Battle.StageCommand.CommandType;

namespace Vellmarch.Battle;

/// <summary>
/// The orders of a battle that several players fight together, as their room tells them, and the rules by which they count. That depends
/// only on the battle and on what was told before, so that all machines and the server agree.
/// </summary>
/// <param name="players">The players in the order in which they joined.</param>
/// <param name="firstHost">The host at the start.</param>
public sealed class SharedOrders(IEnumerable<string> players, string firstHost)
{
    /// <summary>The position of departures, which are valid at any point of the battle.</summary>
    private const int Anywhere = -1;

    /// <summary>More than anybody orders at a time.</summary>
    private const int MostAtOnce = 20;

    /// <summary>The word before a player's orders in a message, and before all orders of the battle, for another player who asks.</summary>
    public const string Given = "_CMd_", All = "_aLL_";

    private readonly List<string> players = [.. players];

    /// <summary>All orders and departures that were told, and those that the battle has not reached yet.</summary>
    private readonly List<PlayerCmdBatch> told = [], pending = [];

    /// <summary>The number of heartbeats of each player so far, and when some orders were told. Each heartbeat makes a new list.</summary>
    private Dictionary<string, int> beats = [];
    private readonly Dictionary<PlayerCmdBatch, Dictionary<string, int>> beatsBefore = [];

    /// <summary>The last orders that have counted.</summary>
    private PlayerCmdBatch? latest;

    /// <summary>A word of a player to all others.</summary>
    /// <param name="UID">The sender. The server makes sure that it is the right one.</param>
    /// <param name="at">The number of orders in the sender's battle; below 0 while it is loading.</param>
    /// <param name="msg">The content.</param>
    public sealed record Message(string? UID, int at, string? msg);

    /// <summary>All that was told once more, for another battle to take it.</summary>
    public SharedOrders Copy()
    {
        SharedOrders copy = new(players, firstHost);
        copy.pending.AddRange(told);
        foreach (PlayerCmdBatch orders in told)
            copy.beatsBefore[orders] = beatsBefore[orders];
        return copy;
    }

    /// <summary>The host at this point of a battle.</summary>
    public string HostOf(StageBattle battle) => players.Prepend(firstHost).FirstOrDefault(player => !battle.HasLeft(player), "");

    /// <summary>The player who is to decide: the owner of the first ready unit, the host after a defeat; null for the computer.</summary>
    public string? DeciderOf(StageBattle battle) => battle switch
    {
        { HasWon: true } => null,
        { IsOver: true } => HostOf(battle),
        _ => UnitsToLead(battle).FirstOrDefault()?.ownerUID,
    };

    /// <summary>The ready units that belong to players. The computer moves the others afterwards.</summary>
    public IEnumerable<Unit> UnitsToLead(StageBattle battle) => battle.Ready.Where(unit =>
        unit is { Side: GameState.Turn.Player, aiTakeOver: false, ownerUID: { } owner } && players.Contains(owner));

    /// <summary>Hears what a player says.</summary>
    /// <param name="word">The kind of message.</param>
    /// <returns>The orders in it; null if there are none.</returns>
    public PlayerCmdBatch? Hear(string word, Message message)
    {
        if (word == RoomWords.Beat && message.UID is { } player)
            beats = new(beats) { [player] = beats.GetValueOrDefault(player) + 1 };
        PlayerCmdBatch? orders = word switch
        {
            RoomWords.Orders => ReadOrders(message),
            RoomWords.Retry => ReadDecision(message),
            _ => null,
        };
        if (orders is not null)
            Add(orders);
        return orders;
    }

    /// <summary>Hears that a player has left. The computer leads the unit from then on.</summary>
    public void Leave(string player) => Add(new PlayerCmdBatch { from = player, at = Anywhere });

    /// <summary>Lets a player leave at the next decision, since the room's word of it was lost.</summary>
    public void LeaveNow(string player)
    {
        PlayerCmdBatch departure = new() { from = player, at = Anywhere };
        pending.Insert(0, departure);
        beatsBefore[departure] = beats;
    }

    /// <summary>
    /// Takes the next orders for the decision that a battle waits for. All possible ones must be carried out before the next call.
    /// </summary>
    /// <param name="counts">Whether they count; otherwise they are dropped.</param>
    /// <returns>The orders; null if none were told yet. After a defeat, none at all mean that the host gives up.</returns>
    public PlayerCmdBatch? Take(StageBattle battle, out bool counts)
    {
        counts = false;
        int count = battle.stageCommands.Count;
        pending.RemoveAll(orders => orders.at != Anywhere && orders.at < count);
        int next = pending.FindIndex(orders => orders.at == Anywhere || orders.at == count);
        if (next < 0)
            return null;
        PlayerCmdBatch found = pending[next];
        pending.RemoveAt(next);
        if (found.at == Anywhere)
        {
            Dictionary<string, int> before = beatsBefore[found];
            found = new PlayerCmdBatch { from = found.from, at = Anywhere, cmds = [Departure(battle, found.from)] };
            beatsBefore[found] = before;
        }
        counts = IsLegal(battle, found);
        if (counts)
            latest = found;
        return found;
    }

    /// <summary>Whether orders are allowed now.</summary>
    public bool IsLegal(StageBattle battle, PlayerCmdBatch batch)
    {
        if (batch.cmds is not [var first, ..])
            return batch.from == HostOf(battle) && battle.IsOver;
        return battle.WhyNot(first) is null && (batch.at == Anywhere || batch.cmds.TrueForAll(order => MayGive(battle, batch, order)));
    }

    /// <summary>
    /// Whether orders may end the turn of a unit's owner, who is to decide and has not since some other orders. The host may give them, and
    /// everybody if the host itself keeps them waiting. All machines hear heartbeats in the same order, so that they agree on the time.
    /// </summary>
    public bool MayEndTurn(StageBattle battle, string? owner, PlayerCmdBatch? former, PlayerCmdBatch orders)
    {
        string host = HostOf(battle);
        return owner is not null && owner == DeciderOf(battle) && (orders.from == host || owner == host)
            && Count(orders) - (former is null ? 0 : Count(former))
                >= (orders.from == host ? RaidTimes.BeatsOfATurn : RaidTimes.BeatsOfOthers);

        // Orders that were not told yet would come now.
        int Count(PlayerCmdBatch batch) => beatsBefore.GetValueOrDefault(batch, beats).GetValueOrDefault(orders.from ?? "");
    }

    /// <summary>Reads orders after a word; null for texts that begin otherwise, or that hold what nobody may order.</summary>
    public static PlayerCmdBatch? Read(string? text, string word) =>
        text?.StartsWith(word, StringComparison.Ordinal) == true && Json.TryRead(text[word.Length..], out PlayerCmdBatch? batch)
        && batch.cmds?.TrueForAll(static order => order is { type: not CommandType.ServerEffects, effects: null }) == true ? batch : null;

    /// <summary>Another try has a word of its own, for which the room wants to see it paid.</summary>
    private static PlayerCmdBatch? ReadOrders(Message message) =>
        Read(message.msg, Given) is { at: >= 0, cmds.Count: > 0 and <= MostAtOnce } orders && orders.from == message.UID
        && !orders.cmds.Exists(static order => order.type == CommandType.Retry) ? orders : null;

    /// <summary>
    /// Treats the host's decision after a defeat as an order, so that its place among departures is the same on all machines.
    /// </summary>
    private static PlayerCmdBatch? ReadDecision(Message message) => message is { at: >= 0, msg: { } decision } ? new PlayerCmdBatch
    {
        from = message.UID, at = message.at, cmds = decision == "1" ? [new StageCommand { type = CommandType.Retry }] : [],
    } : null;

    private static StageCommand Departure(StageBattle battle, string? player) =>
        StageCommand.BakeLeaveCommand(battle.Settings.playerData.FindIndex(one => one.UID == player), battle.gameState.TurnCount);

    private void Add(PlayerCmdBatch orders)
    {
        told.Add(orders);
        pending.Add(orders);
        beatsBefore[orders] = beats;
    }

    private bool MayGive(StageBattle battle, PlayerCmdBatch batch, StageCommand order)
    {
        string? owner = battle.GetUnitWithInitIdx(order.subUnitIdx)?.ownerUID;
        return order.type switch
        {
            CommandType.PlayerLeft => false,
            CommandType.Retry => batch.from == HostOf(battle),
            CommandType.Activated when MayEndTurn(battle, owner, latest, batch) => true,
            _ => batch.from == DeciderOf(battle) && owner == batch.from,
        };
    }
}
