using Vellmarch.Battle;
using Vellmarch.Session.Net;
using Vellmarch.Shared;

namespace Vellmarch.Client.Battle.Raids;

/// <summary>Presence and time limits: beats, the start, thinking, the decision after a defeat, departures.</summary>
public sealed partial class MultiplayController
{
    public const float heartBeatPeriod = 8, heartBeatThreshold = 22;

    /// <summary>How long a player may think, and what the host adds before it acts for somebody who says nothing.</summary>
    public const float thinkTimeThres = 45, hostTimerThres = 20;

    /// <summary>How long the host may think after a defeat, and how long the others wait for that.</summary>
    public const float HostVote = 30, GuestVote = 45;

    /// <summary>The stage begins without those who need longer; they catch up.</summary>
    private const float LongestStart = 45;

    /// <summary>A machine that never says that it has caught up is given so much longer to show the battle.</summary>
    private const float LongestShow = 60;

    /// <summary>How long after the latest start a player may be heard of for the first time.</summary>
    private const float FirstBeat = 10;

    private const float StartPause = 0.25f, KickPause = 2;

    private readonly Dictionary<string, float> lastBeatTime = [];

    /// <summary>When somebody's machine had shown everything up to a decision, and up to which one.</summary>
    private readonly Dictionary<string, (int At, float Time)> caughtUp = [];

    /// <summary>Players who still load the stage.</summary>
    private readonly List<string> playerOnHalt;

    private float startedAt, beatAt = float.NegativeInfinity, startToldAt = float.NegativeInfinity;

    /// <summary>The decision that the battle waits for, by the number of orders before it, and since when.</summary>
    private int decision = -1;
    private float decisionAt;

    /// <summary>This machine does what only one may do: watch the others and tell how the battle stands.</summary>
    public bool IsHosting => uid == room.hostID;

    /// <summary>How many players are still loading the stage.</summary>
    public int PlayerOnHaltCount => playerOnHalt.Count;

    /// <summary>The battle can begin.</summary>
    public bool AllDoneLoading => playerOnHalt.Count == 0 || clock() - startedAt >= LongestStart;

    /// <summary>The host does not want another try, or has not answered in time.</summary>
    public bool IsGivenUp { get; private set; }

    /// <summary>How long the player for whom the battle waits may still think; null while nobody else waits.</summary>
    public float? TimeLeft => tokenHolderUID is { } holder && room.sequence.Count > 1
        ? Math.Max(0, (Battle.IsOver ? HostVote : thinkTimeThres) - TimePassed(holder))
        : null;

    /// <summary>Does what has to be done from time to time, whatever is shown meanwhile.</summary>
    public void Update()
    {
        if (Battle is null)
            return;
        float now = clock();
        if (now - beatAt >= heartBeatPeriod)
        {
            beatAt = now;
            Say("_beat", Number(initPlayerUIDs.IndexOf(uid)));
        }

        if (!AllDoneLoading && now - startToldAt >= StartPause)
        {
            startToldAt = now;
            TellCaughtUp();
        }

        if (!IsHosting)
            return;
        foreach (string player in room.sequence.Where(player => player != uid && now - lastBeatTime[player] > heartBeatThreshold))
        {
            lastBeatTime[player] = now - heartBeatThreshold + KickPause;
            Say("_kicked", new Dictionary<string, string> { ["UID"] = player, ["msg"] = Number(initPlayerUIDs.IndexOf(player)) });
        }
    }

    /// <summary>The host's decision after a defeat.</summary>
    /// <param name="decision">1 for another try, -1 for none.</param>
    public void Retry(int decision) => SendCmds(decision == 1 ? [new StageCommand { type = StageCommand.CommandType.Retry }] : []);

    private void TellCaughtUp() => Say("_wAIt", $"F{uid}");

    private float TimePassed(string holder)
    {
        if (holder == uid)
            return clock() - decisionAt;
        (int at, float time) = caughtUp.GetValueOrDefault(holder);
        return clock() - (at == decision && time > 0 ? time : decisionAt + LongestShow);
    }

    /// <summary>Ends a decision that takes too long. A player who is alone has all the time there is.</summary>
    private void CheckTime(string holder)
    {
        if (given is not null || room.sequence.Count < 2)
            return;
        float time = TimePassed(holder);
        if (Battle.IsOver && holder == uid && time >= HostVote)
            Retry(-1);
        else if (Battle.IsOver && holder != uid && time >= GuestVote)
            IsGivenUp = true;
        else if (!Battle.IsOver && (holder == uid ? time >= thinkTimeThres : IsHosting && time >= thinkTimeThres + hostTimerThres))
            SendCmds([StageCommand.BakeActivatedCommand(UnitsToLead.First().initIdx, Battle.gameState.TurnCount)]);
    }

    /// <summary>Ends the line when the host sends this player away.</summary>
    private void OnKicked(SocketUtil.SocketResponse response)
    {
        if (Json.TryRead(response.result, out Departure? kicked) && kicked.UID == uid)
            line.Close();
    }

    private void OnDisconnect(SocketUtil.SocketResponse response) => IsCutOff = true;

    /// <summary>The battle hears of it in its turn, like everything that the room says.</summary>
    private void OnSomeoneDisconnect(SocketUtil.SocketResponse response)
    {
        if (Json.TryRead(response.result, out Departure? departure) && departure.UID is { } player && TakeOut(player))
            pending.Add(new PlayerCmdBatch { from = player, at = Anywhere });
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
