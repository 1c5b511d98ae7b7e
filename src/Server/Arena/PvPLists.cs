using Vellmarch.Server.Players;
using Vellmarch.Server.Storage;
using Vellmarch.Shared.Account;
using Vellmarch.Shared.Tables;

namespace Vellmarch.Server.Arena;

public sealed class GetPVPList(Requests.GetPVPList asked) : Command
{
    public override object Run(Call call)
    {
        ArenaData season = Seasons.Current(call);
        return call.FindPlayers(PvPStanding.BeginDay(call, season, []).offers.Select(static offer => offer.UID))
            .Select(other => Describe(call, other, season))
            .OrderBy(other => Math.Abs((long)other.totalLevel - asked.totalLevel));
    }

    private static RankingObject Describe(Call call, Player player, ArenaData season)
    {
        List<int> team = player.Account.GetArenaDefendTeamList(UserDataObject.Selected) ?? [];
        List<int> behind = player.Account.GetArenaDefendSubTeamList(UserDataObject.Selected) ?? [];
        return new RankingObject
        {
            UID = player.UID,
            score = call.Work.Get<PvPStanding>(player.UID).In(season).score,
            team = team,
            subTeam = behind,
            totalLevel = PvPStanding.DefenceLevel(player),
            units = [.. player.Units.Where(unit => team.Contains(unit.id) || behind.Contains(unit.id))],
        };
    }
}

public sealed class GetPvPScore : Command
{
    public override object Run(Call call)
    {
        PvPStanding.Season own = call.Own<PvPStanding>().In(Seasons.Current(call));
        return new PVPScore { score = own.score, oldScore = own.oldScore };
    }
}

/// <summary>The best players of a season.</summary>
public static class PvPRanking
{
    public static List<ArenaRank> Of(Work work, int season, int most)
    {
        List<ArenaRank> ranks = [];
        foreach (string uid in work.Owners<PvPStanding>(
            $"{PvPStanding.SeasonKey} = @0 AND {PvPStanding.ScoreKey} > 0 ORDER BY {PvPStanding.ScoreKey} DESC LIMIT @1",
            season, most))
        {
            int score = work.Get<PvPStanding>(uid).score;
            // Equal scores share a place.
            int place = ranks is [.., var last] && last.score == score ? last.place : ranks.Count + 1;
            ranks.Add(new ArenaRank { UID = uid, score = score, place = place });
        }
        return ranks;
    }
}
