using Vellmarch.Battle;
using Vellmarch.Battle.Computer;
using Vellmarch.Battle.Rules;
using Vellmarch.Engine;
using Vellmarch.Session.Net;
using Vellmarch.Shared;
using Vellmarch.Shared.Wire;
using CommandType = Vellmarch.Battle.StageCommand.CommandType;

namespace Vellmarch.Client.Battle.Raids;

/// <summary>
/// Keeps a battle the same on the machines of several players. Every machine carries out what the room passes on, orders of its own
/// player too, and the room says everything to everybody in the same order. What the computer does follows from the battle, so each
/// machine works it out by itself. It is made when the room starts, so that it hears all that is said while the stage still loads.
/// </summary>
public sealed partial class MultiplayController : IDisposable
{
    /// <summary>The place of orders that count wherever the battle stands when their turn comes.</summary>
    private const int Anywhere = -1;

    private readonly IRoomConnection line;
    private readonly RoomObject room;
    private readonly string uid;
    private readonly Func<float> clock;
    private readonly CustomAction custom;

    /// <summary>The members in the order in which they came; their places are the numbers by which messages name them.</summary>
    private readonly List<string> initPlayerUIDs;
    private readonly string firstHostUID;

    /// <summary>What the room has said and the battle has not come to yet.</summary>
    private readonly List<PlayerCmdBatch> pending = [];

    /// <summary>The player's own orders, until the room has passed them on.</summary>
    private PlayerCmdBatch? given;
    private float givenAt;
    private AI computer = null!;

    /// <param name="line">The line to the room.</param>
    /// <param name="room">The room as it was when it started. Members who leave are taken out.</param>
    /// <param name="uid">The player of this machine.</param>
    /// <param name="clock">Real time in seconds.</param>
    public MultiplayController(IRoomConnection line, RoomObject room, string uid, Func<float> clock)
    {
        (this.line, this.room, this.uid, this.clock) = (line, room, uid, clock);
        (initPlayerUIDs, firstHostUID, playerOnHalt) = ([.. room.sequence], room.hostID, [.. room.sequence]);
        custom = new CustomAction(line);
        Listen();
    }

    /// <summary>
    /// The battle as this machine knows it; none before <see cref="Begin"/>. It is another one after a difference to the host's has been
    /// mended.
    /// </summary>
    public StageBattle Battle { get; private set; } = null!;

    /// <summary>Every batch that the room has passed on.</summary>
    public List<PlayerCmdBatch> cmdQueue { get; } = [];

    /// <summary>The host as far as the battle has come. It decides whose orders count, on all machines alike.</summary>
    public string hostUID => IsPlaying(firstHostUID) ? firstHostUID : initPlayerUIDs.Find(IsPlaying) ?? "";

    /// <summary>The player for whom the battle waits: the owner of the first unit that is ready, after a defeat the host.</summary>
    public string? tokenHolderUID => Battle switch
    {
        { HasWon: true } => null,
        { IsOver: true } => hostUID,
        _ => UnitsToLead.FirstOrDefault()?.ownerUID,
    };

    /// <summary>The ready units that players of the room lead. The computer moves the others when these have acted.</summary>
    private IEnumerable<Unit> UnitsToLead => Battle.Ready.Where(unit =>
        unit is { Team: (int)GameState.Turn.Player, aiTakeOver: false, ownerUID: { } owner } && initPlayerUIDs.Contains(owner));

    /// <summary>The player can decide now.</summary>
    public bool IsMyTurn => AllDoneLoading && !IsGivenUp && given is null && missed.Count == 0 && tokenHolderUID == uid;

    /// <summary>The player can give orders to a unit now.</summary>
    public bool IsMine(Unit unit) => unit.ownerUID == uid && !Battle.IsOver && IsMyTurn;

    /// <summary>Takes the battle over when the stage is ready.</summary>
    public void Begin(StageBattle battle)
    {
        SetBattle(battle);
        foreach (string player in initPlayerUIDs)
            lastBeatTime[player] = clock() + LongestStart + FirstBeat;
        startedAt = clock();
    }

    /// <summary>
    /// What the battle does next; nothing as long as somebody has to decide. The orders have to be carried out as far as they are possible
    /// before the next question.
    /// </summary>
    public IReadOnlyList<StageCommand> Next()
    {
        TakeAnswer();
        if (missed.Count > 0)
        {
            StageCommand[] orders = [.. missed];
            missed.Clear();
            return orders;
        }

        if (!AllDoneLoading || IsGivenUp || Battle.HasWon)
            return [];
        if (tokenHolderUID is not { } holder)
            return computer.DecideNext();

        NoteDecision(holder);
        SyncStage();
        while (TakeBatch() is { } batch)
        {
            if (batch.from == uid)
                given = null;
            if (batch.at == Anywhere)
                batch.cmds = [Leave(batch.from!)];
            if (IsLegal(batch))
            {
                IsGivenUp = batch.cmds.Count == 0;
                return batch.cmds;
            }

            Log.Warning($"Illegal cmd: {Json.Write(batch)}");
        }

        CheckTime(holder);
        CheckLoss();
        return [];
    }

    /// <summary>Tells the room what the player has decided. The battle carries it out when it comes back.</summary>
    public void SendCmds(List<StageCommand> cmds)
    {
        // Who is next follows from the battle; this only tells what the sender expects.
        string next = UnitsToLead.FirstOrDefault(unit => unit.ownerUID != uid)?.ownerUID ?? hostUID;
        given = new PlayerCmdBatch { from = uid, to = next, at = Battle.stageCommands.Count, cmds = cmds };
        SayGiven();
    }

    /// <summary>Ends the part of this machine, and the line to the room.</summary>
    public void Dispose()
    {
        StopListening();
        line.Close();
    }

    private void SetBattle(StageBattle battle)
    {
        (Battle, computer) = (battle, new AI(battle));
        (given, decision) = (null, -1);
        passed.Clear();
        missed.Clear();
    }

    private bool IsPlaying(string player) => !Battle.HasLeft(player);

    /// <summary>What the room has said next about the decision that the battle waits for.</summary>
    private PlayerCmdBatch? TakeBatch()
    {
        int count = Battle.stageCommands.Count;
        bool isSomebodyFurther = PlayersAhead.Any();
        pending.RemoveAll(batch => batch.at != Anywhere && (batch.at < count || (batch.at > count && !isSomebodyFurther)));
        int next = pending is [{ at: Anywhere }, ..] ? 0 : pending.FindIndex(batch => batch.at == count);
        if (next < 0)
            return null;
        PlayerCmdBatch found = pending[next];
        pending.RemoveAt(next);
        return found;
    }

    /// <summary>Follows from the battle alone, so that all machines refuse the same.</summary>
    private bool IsLegal(PlayerCmdBatch batch)
    {
        if (batch.cmds is not [var first, ..])
            return batch.from == hostUID && Battle.IsOver;
        return Battle.WhyNot(first) is null && (batch.at == Anywhere || batch.cmds.TrueForAll(order => MayGive(batch.from, order)));
    }

    private bool MayGive(string? player, StageCommand order) => order.type switch
    {
        CommandType.PlayerLeft => false,
        CommandType.Retry => player == hostUID,
        // The host lets units rest whose players say nothing.
        CommandType.Activated when player == hostUID => true,
        _ => player == tokenHolderUID && Battle.GetUnitWithInitIdx(order.subUnitIdx)?.ownerUID == player,
    };
}
