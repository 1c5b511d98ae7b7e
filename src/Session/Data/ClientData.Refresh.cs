using System.Collections;
using Vellmarch.Engine;
using Vellmarch.Session.Net;
using Vellmarch.Shared;
using Vellmarch.Shared.Account;
using Vellmarch.Shared.Requests;

namespace Vellmarch.Session.Data;

/// <summary>Lists of the arena, of raids and of the login calendar, as the server last sent them.</summary>
public sealed partial class ClientData
{
    private const int NoneChosen = -1;

    /// <summary>The days of the login calendar; they are fetched once.</summary>
    public static List<LoginRewardObject> loginRewards { get; private set; } = [];

    public List<RankingObject>? PvPRankingDataList { get; set; }

    public List<AvatarObject>? PvPAvatarData { get; set; }

    // The opponent that was chosen in both lists.
    public int PvPRankingObjIndex { get; set; } = NoneChosen;
    public int PvPAvatarObjIndex { get; set; } = NoneChosen;

    public PVPScore? pvpScore { get; set; }

    /// <summary>The raids of each area.</summary>
    public Dictionary<int, RaidDataObject[]> raidDataList { get; } = [];

    /// <summary>The buffs that the player has bought for raids.</summary>
    public List<RaidBuff>? raidBuffs { get; set; }

    /// <summary>Those of everybody in the room.</summary>
    public List<RaidBuffCache>? raidBuffInfoCaches { get; set; }

    public IEnumerator GetPvPList()
    {
        if (userData is not { } account || account.GetTeamList(UserDataObject.Selected, true) is not { } team)
        {
            Log.Error($"Bad user data:{userData?.UID}");
            yield break;
        }
        int totalLevel = team.Sum(id => account.GetUnitObjByID(id)?.lv ?? 0);
        Reply<List<RankingObject>> reply = new();
        yield return Server.AskQuietly(new GetPVPList { UID = account.UID, totalLevel = totalLevel }, reply);
        if (Read<List<RankingObject>>(reply, "Failed to get PvP list!!!") is not { } ranking)
            yield break;
        PvPRankingDataList = ranking;

        ServerResponseObject avatars = new();
        yield return FetchAvatar([.. ranking.Select(opponent => opponent.UID).OfType<string>()], avatars);
        if (!avatars.IsFailed && FetchAvatarCache is not null)
            PvPAvatarData = [.. FetchAvatarCache];
    }

    public IEnumerator GetPvPScore()
    {
        Reply<PVPScore> reply = new();
        yield return Server.AskQuietly(new GetPvPScore { UID = userData?.UID }, reply);
        pvpScore = Read<PVPScore>(reply, "Failed to get PvP score!!!") ?? pvpScore;
    }

    public static IEnumerator AcquireRaidData(int regionID)
    {
        Reply<List<RaidDataObject>> reply = new();
        yield return Server.AskQuietly(new GetRaidData { areaID = regionID }, reply);
        if (Read<RaidDataObject[]>(reply) is not { Length: > 0 } raids)
            yield break;
        instance.raidDataList[regionID] = raids;
        Log.Info($"set raid data {regionID}");
    }

    /// <summary>Afterwards there is a list in any case.</summary>
    public static IEnumerator UpdatingRaidBuffList()
    {
        Reply<List<RaidBuff>> reply = new();
        yield return Server.AskQuietly(new GetRaidBuff(), reply);
        instance.raidBuffs = Read<List<RaidBuff>>(reply) ?? instance.raidBuffs ?? [];
    }

    public static IEnumerator GetDailyRewardList()
    {
        if (loginRewards.Count > 0)
            yield break;
        Reply<List<LoginRewardObject>> reply = new();
        yield return Server.AskQuietly(new GetDailyRewardList(), reply);
        loginRewards = Read<List<LoginRewardObject>>(reply, "[DailyRewardPanel] GetDailyRewardList Call fail") ?? loginRewards;
    }

    /// <summary>What a reply holds; null when the call failed or nobody can read it.</summary>
    public static T? Read<T>(ServerResponseObject reply, string failure = "")
        where T : class
    {
        if (reply.IsFailed)
        {
            if (failure != "")
                Log.Warning(failure);
            return null;
        }
        if (Json.TryRead(reply.Result, out T? value, out string problem))
            return value;
        Log.Error($"A reply of the server cannot be read: {problem}");
        return null;
    }
}
