using Vellmarch.Client.Battle.Raids;
using Vellmarch.Client.Battle.Stage;
using Vellmarch.Session.Net;
using Vellmarch.Shared;

namespace Vellmarch.Client.Lobby.Raids;

/// <summary>The way from the room into the battle.</summary>
public sealed partial class RaidRoom
{
    /// <summary>The page to open after the battle.</summary>
    public string WayBack { get; set; } = RaidPage.Address;

    /// <summary>
    /// Takes over the connection for the battle at once, since the others may send orders while this player is still loading. The room has
    /// told all members who takes part right before this message.
    /// </summary>
    private void OnStartStage(SocketUtil.SocketResponse response)
    {
        if (Json.TryRead(response.result, out RoomMessage? start) && start.UID is { } host)
            About.hostID = host;
        isOver = true;
        Listen(false);
        MultiplayController shared = new(line, Json.Copy(About), Own.UID!, static () => Clock.RealTime);
        Ended?.Invoke("");
        CoroutineHub.GetInstance().StartRoutine(shared.KeepLine());
        CoroutineHub.GetInstance().StartRoutine(StartingRaid(shared));
    }

    /// <summary>
    /// Opens the stage, pays for it and enters it. If that fails, the player leaves the room and the computer leads their unit.
    /// </summary>
    private IEnumerator StartingRaid(MultiplayController shared)
    {
        StageVisit visit = new(new RaidStage(About.roomUID), About.areaID, About.questID) { Shared = shared, WayBack = WayBack };
        yield return StageRoad.Go(visit);
        if (QuestPassData.Visit == visit)
            yield break;
        shared.Dispose();
        UIFrameManager.GoURL(WayBack);
    }
}
