using System.Collections;
using Vellmarch.Engine;
using Vellmarch.Session.Net;
using Vellmarch.Shared.Account;
using Vellmarch.Shared.Requests;
using Vellmarch.Shared.Wire;

namespace Vellmarch.Session;

/// <summary>The raids, the player's room and the buffs that players have bought for raids, as last sent by the server.</summary>
public sealed class RaidRecords
{
    /// <summary>The room of the raid that the player is in.</summary>
    public RoomObject? raidCache { get; set; }

    /// <summary>The raids of each area.</summary>
    public Dictionary<int, RaidDataObject[]> raidDataList { get; } = [];

    /// <summary>The buffs that the player has bought for raids.</summary>
    public List<RaidBuff>? raidBuffs { get; set; }

    /// <summary>The raid buffs of all players in the room.</summary>
    public List<RaidBuffCache>? raidBuffInfoCaches { get; set; }

    public IEnumerator AcquireRaidData(int regionID)
    {
        Reply<List<RaidDataObject>> reply = new();
        // Without them, the raids seem to bring nothing.
        yield return Server.Ask(new GetRaidData { areaID = regionID }, reply);
        if (reply.Value is not { Count: > 0 } raids)
            yield break;
        raidDataList[regionID] = [.. raids];
        Log.Info($"set raid data {regionID}");
    }

    /// <summary>Updates the player's raid buffs; the list is never null afterwards.</summary>
    public IEnumerator UpdatingRaidBuffList()
    {
        Reply<List<RaidBuff>> reply = new();
        // Without the answer, players would hire again who is with them already.
        yield return Server.InsistQuietly(new GetRaidBuff(), reply);
        raidBuffs = reply.Value ?? raidBuffs ?? [];
    }
}
