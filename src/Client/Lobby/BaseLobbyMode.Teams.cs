using System.Collections;
using Vellmarch.Engine;
using Vellmarch.Session.Data;
using Vellmarch.Session.Net;
using Vellmarch.Shared;
using Vellmarch.Shared.Requests;

namespace Vellmarch.Client.Lobby;

/// <summary>
/// Tells the server which teams the player has put together. A page that changes them only says so; the lobby sends them a moment
/// later, and again until the server has them.
/// </summary>
public sealed partial class BaseLobbyMode
{
    private const float CommitPause = 0.5f;

    private float teamCommitWatchdogTime;

    /// <summary>Takes what the server has stored; null when it could not be asked.</summary>
    public delegate void CommitTeamDataCallback(CommitTeamDataResult? result);

    /// <summary>The server does not know the teams yet as they are here.</summary>
    public static bool deployCommitTeammate { get; set; }

    /// <summary>The server has the last word.</summary>
    public IEnumerator CommitTeamDataBackground(bool openConnect, CommitTeamDataCallback? callback)
    {
        if (ClientData.instance.userData is not { } account)
            yield break;
        deployCommitTeammate = false;
        CommitTeamDataResponseObject reply = new();
        try
        {
            if (openConnect)
                OpenConnectingPage();
            yield return ServerUtil.RESTCall(
                new CommitTeamData { team = Json.Write(account.team), teamCurrent = account.teamCurrent }, reply);
        }
        finally
        {
            if (openConnect)
                CloseConnectingPage();
        }
        CommitTeamDataResult? stored = reply.IsFailed ? null : reply.res;
        if (stored is null)
        {
            Log.Error("CommitTeamDataBackground Failed!");
            deployCommitTeammate = true;
            teamCommitWatchdogTime = -RetryAfter;
        }
        else if (ClientData.instance.userData is { } present)
        {
            present.team = stored.team?.ToDictionary(static entry => entry.Key, static entry => (List<int>?)entry.Value) ?? present.team;
            present.subTeam = stored.subTeam?.ToDictionary(static entry => entry.Key, static entry => (List<int>?)entry.Value) ?? present.subTeam;
        }
        if (!string.IsNullOrEmpty(stored?.error))
            OpenMsg(Caption.Get("Error"), Caption.Get(stored.error), null);
        RefreshTeammates();
        callback?.Invoke(stored);
    }

    private void WatchTeams()
    {
        if (deployCommitTeammate && teamCommitWatchdogTime > CommitPause)
        {
            teamCommitWatchdogTime = 0;
            StartRoutine(CommitTeamDataBackground(openConnect: true, null));
        }
        teamCommitWatchdogTime += Clock.Delta;
    }
}
