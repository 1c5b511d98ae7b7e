using Vellmarch.Session.Net;
using Vellmarch.Shared.Rules;

namespace Vellmarch.Client.Battle.Raids;

/// <summary>
/// The way back for a player whose line to the room was lost. The others wait as long as for any silent player, and the room repeats what
/// has been said meanwhile, so that the battle goes on as if the messages had only taken longer.
/// </summary>
public sealed partial class MultiplayController
{
    private const float SearchPause = 1;

    private int heard;
    private double lostAt;
    private bool hasLeft;

    /// <summary>Whether the line is lost, and the game looks for the way back.</summary>
    public bool IsAway { get; private set; }

    /// <summary>Whether this player is out of the room for good. The others play on, if there are any.</summary>
    public bool IsCutOff { get; private set; }

    /// <summary>Connects again whenever the line is lost, until the player leaves. Must run from the start of the battle.</summary>
    public IEnumerator KeepLine()
    {
        while (!hasLeft && !IsCutOff)
        {
            yield return null;
            if (!IsAway)
                continue;
            SocketUtil.SocketResponse response = new();
            yield return line.ComeBack(room.roomUID, heard, response);
            if (response.error == 0)
            {
                (IsAway, beatAt) = (false, double.NegativeInfinity);
                // What was said on the way back may be lost, and the others would not know since when this player thinks.
                if (decisionAt >= lostAt && tokenHolderUID == uid)
                    TellCaughtUp();
                continue;
            }
            IsCutOff = response.error == SocketUtil.NoMemberError || clock() - lostAt > RaidTimes.Search;
            for (double next = clock() + SearchPause; clock() < next;)
                yield return null;
        }
    }

    /// <summary>The line also tells it when it is open, but carries nothing any more.</summary>
    private void OnDisconnect(SocketUtil.SocketResponse response)
    {
        if (!IsAway)
            (IsAway, lostAt) = (true, clock());
    }

    private void Count(SocketUtil.SocketResponse response) => heard++;
}
