using System.Collections;
using Vellmarch.Engine;
using Vellmarch.Session.Net;
using Vellmarch.Shared.Account;
using Vellmarch.Shared.Requests;
using Vellmarch.Shared.Tables;

namespace Vellmarch.Session;

/// <summary>The player's standing in the arena and the opponents, as last sent by the server.</summary>
public sealed class ArenaRecords
{
    public ArenaUserData? myArenaData { get; private set; }

    /// <summary>Today's opponents.</summary>
    public IReadOnlyList<ArenaPvPData> arenaList { get; private set; } = [];

    /// <summary>The season that the standing belongs to; null between seasons.</summary>
    public ArenaData? Season =>
        myArenaData is { } own && ClientData.GetArenaData(own.id) is { } season && season.IsInTime(ClientData.ServerNow) ? season : null;

    // ---- The list of the yard

    public List<RankingObject>? PvPRankingDataList { get; private set; }

    public List<AvatarObject>? PvPAvatarData { get; private set; }

    public PVPScore? pvpScore { get; private set; }

    /// <summary>Takes over a reply with the player's standing. The victories in all seasons come from the account.</summary>
    /// <returns>Whether the reply has a standing; otherwise all stays as it was.</returns>
    public bool Take(ArenaDataAndListRes? reply)
    {
        if (reply?.myArenaData is not { } own)
            return false;
        if (ClientData.instance.userData is { } account)
            (own.totalWinCount, own.totalDefendWinCount) = (account.totalWinCount, account.totalDefendWinCount);
        (myArenaData, arenaList) = (own, reply.arenaList ?? []);
        (ClientData.Players.arenaUserDataCache, ClientData.Players.arenaAvatarCache) = (reply.arenaUserDataCache, reply.arenaAvatarCache);
        Topics.Tell(Topic.Arena);
        return true;
    }

    /// <summary>Fetches the opponents of the yard, with their figures.</summary>
    public IEnumerator GetPvPList()
    {
        if (ClientData.instance.userData is not { } account || account.GetTeamList(UserDataObject.Selected) is not { } team)
        {
            Log.Error($"Bad user data:{ClientData.instance.userData?.UID}");
            yield break;
        }
        int totalLevel = team.Sum(id => account.GetUnitObjByID(id)?.lv ?? 0);
        Reply<List<RankingObject>> reply = new();
        yield return Server.AskQuietly(new GetPVPList { UID = account.UID, totalLevel = totalLevel }, reply);
        if (reply.Value is not { } ranking)
        {
            Log.Warning("Failed to get PvP list!!!");
            yield break;
        }
        PvPRankingDataList = ranking;

        ServerResponseObject avatars = new();
        yield return ClientData.Players.FetchAvatar([.. ranking.Select(opponent => opponent.UID).OfType<string>()], avatars);
        if (!avatars.IsFailed && ClientData.Players.FetchAvatarCache is { } found)
            PvPAvatarData = [.. found];
    }

    public IEnumerator GetPvPScore()
    {
        Reply<PVPScore> reply = new();
        yield return Server.AskQuietly(new GetPvPScore { UID = ClientData.instance.userData?.UID }, reply);
        if (reply.Value is null)
            Log.Warning("Failed to get PvP score!!!");
        pvpScore = reply.Value ?? pvpScore;
    }
}
