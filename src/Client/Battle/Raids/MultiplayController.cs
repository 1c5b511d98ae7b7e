using Vellmarch.Battle;
using Vellmarch.Battle.Computer;
using Vellmarch.Battle.Rules;
using Vellmarch.Session.Net;
using Vellmarch.Shared;
using Vellmarch.Shared.Rules;
using Vellmarch.Shared.Wire;

namespace Vellmarch.Client.Battle.Raids;

/// <summary>
/// Keeps a battle the same on the machines of several players. The room sends all orders to all machines in the same sequence, and each
/// machine carries them out only then, even those of its own player. The computer's moves follow from the battle, so each machine works
/// them out itself. The controller is created when the room starts, so that it receives messages while the stage is loading.
/// </summary>
public sealed partial class MultiplayController : IDisposable
{
    private readonly IRoomConnection line;
    private readonly RoomObject room;
    private readonly string uid;
    private readonly Func<double> clock;
    private readonly CustomAction custom;

    /// <summary>The members in the order in which they joined. Messages name players by their index here.</summary>
    private readonly List<string> initPlayerUIDs;

    /// <summary>What the room has told, and which of it counts.</summary>
    private readonly SharedOrders orders;

    /// <summary>The player's own orders, until the room has sent them back.</summary>
    private PlayerCmdBatch? given;
    private double givenAt;
    private AI computer = null!;

    /// <param name="line">The connection to the room.</param>
    /// <param name="room">The room at its start. Members who leave are removed from it.</param>
    /// <param name="uid">The player of this machine.</param>
    /// <param name="clock">Real time in seconds.</param>
    public MultiplayController(IRoomConnection line, RoomObject room, string uid, Func<double> clock)
    {
        (this.line, this.room, this.uid, this.clock) = (line, room, uid, clock);
        (initPlayerUIDs, playerOnHalt) = ([.. room.sequence], [.. room.sequence]);
        orders = new SharedOrders(initPlayerUIDs, room.hostID);
        custom = new CustomAction(line);
        Listen();
    }

    /// <summary>The battle on this machine; null before <see cref="Begin"/>. It is replaced when it differed from the host's.</summary>
    public StageBattle Battle { get; private set; } = null!;

    /// <summary>All orders that the room has sent.</summary>
    public List<PlayerCmdBatch> cmdQueue { get; } = [];

    /// <summary>
    /// The host at this point of the battle. It follows from the battle, so that all machines accept the same host's orders.
    /// </summary>
    public string hostUID => orders.HostOf(Battle);

    /// <summary>The player who is to decide.</summary>
    public string? tokenHolderUID => orders.DeciderOf(Battle);

    /// <summary>Whether this player can decide now.</summary>
    public bool IsMyTurn => AllDoneLoading && !IsGivenUp && given is null && tokenHolderUID == uid;

    /// <summary>Whether this player can give orders to a unit now.</summary>
    public bool IsMine(Unit unit) => unit.ownerUID == uid && !Battle.IsOver && IsMyTurn;

    /// <summary>Starts the battle when the stage is ready.</summary>
    public void Begin(StageBattle battle)
    {
        SetBattle(battle);
        startedAt = clock();
        foreach (string player in initPlayerUIDs)
            lastBeatTime[player] = startedAt + RaidTimes.Start + FirstBeat;
        // The others are compared with this player's own heartbeats, which must not lie ahead of theirs.
        lastBeatTime[uid] = startedAt;
    }

    /// <summary>
    /// The next orders to carry out; none while a player has to decide. The caller must carry out all possible ones before the next call.
    /// </summary>
    public IReadOnlyList<StageCommand> Next()
    {
        TakeAnswer();
        if (!AllDoneLoading || IsGivenUp || Battle.HasWon)
            return [];
        if (tokenHolderUID is not { } holder)
            return computer.DecideNext();
        NoteDecision(holder);
        SyncStage();
        while (orders.Take(Battle, out bool counts) is { } batch)
        {
            if (batch.from == uid)
                given = null;
            if (counts)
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

    /// <summary>Sends the player's orders to the room. The battle carries them out when they come back.</summary>
    public void SendCmds(List<StageCommand> cmds)
    {
        // The next player follows from the battle; this is only the sender's expectation.
        string next = orders.UnitsToLead(Battle).FirstOrDefault(unit => unit.ownerUID != uid)?.ownerUID ?? hostUID;
        given = new PlayerCmdBatch { from = uid, to = next, at = Battle.stageCommands.Count, cmds = cmds };
        SayGiven();
    }

    /// <summary>Stops listening, and closes the connection to the room.</summary>
    public void Dispose()
    {
        hasLeft = true;
        StopListening();
        line.Close();
    }

    private void SetBattle(StageBattle battle)
    {
        (Battle, computer) = (battle, new AI(battle));
        (given, decision) = (null, -1);
        passed.Clear();
    }
}
