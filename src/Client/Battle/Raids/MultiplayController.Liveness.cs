using Vellmarch.Battle;
using Vellmarch.Session.Net;
using Vellmarch.Shared.Wire;
using Vellmarch.Shared;
using Vellmarch.Shared.Rules;

namespace Vellmarch.Client.Battle.Raids;

/// <summary>Heartbeats, time limits for the start and for decisions, and players who leave.</summary>
public sealed partial class MultiplayController
{
    /// <summary>Seconds between two heartbeats, and how long the others wait for one that does not come.</summary>
    public const float heartBeatPeriod = RaidTimes.Beat, heartBeatThreshold = RaidTimes.Silence;

    /// <summary>Seconds that a player has for a decision, and how much longer the host waits before it acts for a silent player.</summary>
    public const float thinkTimeThres = RaidTimes.Turn, hostTimerThres = 20;

    /// <summary>Seconds that the host has for a decision after a defeat, and that the others wait for it.</summary>
    public const float HostVote = 30, GuestVote = 45;

    /// <summary>Extra seconds for a machine that has not reported that it has shown everything, or reports it again and again.</summary>
    private const float LongestShow = 60;

    /// <summary>Seconds after the latest start within which a player's first heartbeat must arrive.</summary>
    private const float FirstBeat = 10;

    private const float StartPause = 0.25f, KickPause = 2;

    /// <summary>The time in which one of two heartbeats arrives, even if the room drops the other because the line was slow.</summary>
    private const float TwoBeats = 2 * heartBeatPeriod + 2;

    private readonly Dictionary<string, double> lastBeatTime = [];

    /// <summary>For each player, the last decision up to which their machine has shown the battle, and when.</summary>
    private readonly Dictionary<string, (int At, double Time)> caughtUp = [];

    /// <summary>Players who still load the stage.</summary>
    private readonly List<string> playerOnHalt;

    private double startedAt, beatAt = double.NegativeInfinity, startToldAt = double.NegativeInfinity;

    /// <summary>The decision that the battle waits for, by the number of orders before it. The next field is the time it began.</summary>
    private int decision = -1;
    private double decisionAt;

    /// <summary>Whether this machine is the host, which alone watches the others and reports the state of the battle.</summary>
    public bool IsHosting => uid == room.hostID;

    /// <summary>How many players are still loading the stage.</summary>
    public int PlayerOnHaltCount => playerOnHalt.Count;

    /// <summary>Whether the battle can start. Players who load for too long catch up later.</summary>
    public bool AllDoneLoading => playerOnHalt.Count == 0 || clock() - startedAt >= RaidTimes.Start;

    /// <summary>Seconds until the battle starts without the players who are still loading.</summary>
    public float StartLeft => (float)Math.Max(0, RaidTimes.Start - (clock() - startedAt));

    /// <summary>Whether this player, as the host, is paying for another try, so that the time limit waits for it.</summary>
    public bool IsPaying { get; set; }

    /// <summary>Whether the host has declined another try, or has not answered in time.</summary>
    public bool IsGivenUp { get; private set; }

    /// <summary>Seconds after a defeat until the raid ends for this player without a decision.</summary>
    public float Vote => tokenHolderUID == uid ? HostVote : GuestVote;

    /// <summary>Seconds left for the player who is to decide; null while no other player waits, or somebody still loads.</summary>
    public float? TimeLeft => AllDoneLoading && tokenHolderUID is { } holder && room.sequence.Count > 1
        ? (float)Math.Max(0, (Battle.IsOver ? Vote : thinkTimeThres) - Math.Max(0, TimePassed(holder)))
        : null;

    /// <summary>Whether the battle waits for a player who has lost the line. If it is this player's own, nobody is heard.</summary>
    public bool IsHolderAway => tokenHolderUID is { } holder && lastBeatTime[uid] - lastBeatTime[holder] > TwoBeats;

    /// <summary>Sends heartbeats and removes silent players. Called in every frame, whatever is being shown.</summary>
    public void Update()
    {
        if (Battle is null)
            return;
        double now = clock();
        if (now - beatAt >= heartBeatPeriod)
        {
            beatAt = now;
            Say(RoomWords.Beat, Number(initPlayerUIDs.IndexOf(uid)));
        }
        if (!AllDoneLoading && now - startToldAt >= StartPause)
        {
            startToldAt = now;
            TellCaughtUp();
        }
        if (!IsHosting)
            return;
        // Compared with the host's own heartbeats, which come back from the room: whoever was away has not heard the others either.
        double latest = lastBeatTime[uid];
        foreach (string player in room.sequence.Where(
            player => player != uid && latest - lastBeatTime[player] > RaidTimes.LongestSilence))
        {
            lastBeatTime[player] += KickPause;
            Say(RoomWords.TakeOut, new Dictionary<string, string> { ["UID"] = player, ["msg"] = Number(initPlayerUIDs.IndexOf(player)) });
        }
    }

    /// <summary>Sends the host's decision after a defeat.</summary>
    /// <param name="decision">1 for another try, -1 for none.</param>
    public void Retry(int decision) => SendCmds(decision == 1 ? [new StageCommand { type = StageCommand.CommandType.Retry }] : []);

    private void TellCaughtUp() => Say(RoomWords.CaughtUp, $"F{uid}");

    private double TimePassed(string holder)
    {
        if (holder == uid)
            return clock() - decisionAt;
        (int at, double time) = caughtUp.GetValueOrDefault(holder);
        return clock() - (at == decision && time > 0 ? Math.Min(time, decisionAt + LongestShow) : decisionAt + LongestShow);
    }

    /// <summary>Ends a decision that takes too long. A player alone has no time limit.</summary>
    private void CheckTime(string holder)
    {
        if (given is not null || room.sequence.Count < 2)
            return;
        double time = TimePassed(holder);
        if (Battle.IsOver && holder == uid && time >= HostVote && !IsPaying)
            Retry(-1);
        else if (Battle.IsOver && holder != uid && time >= GuestVote)
            IsGivenUp = true;
        else if (!Battle.IsOver && time >= (holder == uid ? thinkTimeThres : thinkTimeThres + hostTimerThres))
            EndTurn();
    }

    /// <summary>Ends the turn of the player who is to decide, as soon as the room has heard that they had time enough.</summary>
    private void EndTurn()
    {
        int unit = orders.UnitsToLead(Battle).First().initIdx;
        // Whoever has several actions must not let the others wait once for each.
        StageCommand rest = StageCommand.BakeActivatedCommand(unit, Battle.gameState.TurnCount) with { endsTurn = true };
        if (orders.IsLegal(Battle, new PlayerCmdBatch { from = uid, at = Battle.stageCommands.Count, cmds = [rest] }))
            SendCmds([rest]);
    }

    /// <summary>Closes the connection when the host has removed this player.</summary>
    private void OnKicked(SocketUtil.SocketResponse response)
    {
        if (!Json.TryRead(response.result, out Departure? kicked) || kicked.UID != uid)
            return;
        IsCutOff = true;
        line.Close();
    }

    /// <summary>Queues a player's departure for the battle, like every message of the room.</summary>
    private void OnSomeoneDisconnect(SocketUtil.SocketResponse response)
    {
        if (Json.TryRead(response.result, out Departure? departure) && departure.UID is { } player && TakeOut(player))
            orders.Leave(player);
    }

    private bool TakeOut(string player)
    {
        playerOnHalt.Remove(player);
        room.member.Remove(player);
        bool wasThere = room.sequence.Remove(player);
        if (room.hostID == player)
            room.hostID = room.sequence.FirstOrDefault("");
        return wasThere;
    }
}
