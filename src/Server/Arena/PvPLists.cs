using Vellmarch.Server.Players;
using Vellmarch.Shared.Account;

namespace Vellmarch.Server.Arena;

/// <summary>How a player stands in the older arena.</summary>
public sealed class PvPStanding
{
    public int totalLevel;
    public int score;
    public int oldScore;
}

/// <summary>Opponents whose teams are about as strong as the player's.</summary>
public sealed class GetPVPList : Query
{
    private const int Most = 10;

    public required int totalLevel;

    public override object Run(Call call)
    {
        call.Own<PvPStanding>().totalLevel = TeamLevel(call.Player);
        return call.Work.Owners<PvPStanding>("owner <> @1 ORDER BY abs((json ->> 'totalLevel') - @2) LIMIT @3", call.UID, totalLevel, Most)
            .Select(call.FindPlayer).OfType<Player>().Select(other => Describe(call, other));
    }

    private static RankingObject Describe(Call call, Player player)
    {
        List<int> team = player.CurrentTeam();
        return new RankingObject
        {
            UID = player.UID,
            score = call.Work.Get<PvPStanding>(player.UID).score,
            team = team,
            subTeam = team.ConvertAll(id => player.Unit(id)?.defender ?? -1),
            totalLevel = TeamLevel(player),
            units = [.. player.Units.Where(unit => team.Contains(unit.id) || team.Contains(unit.vanguard))],
        };
    }

    private static int TeamLevel(Player player) => player.CurrentTeam().Sum(id => player.Unit(id) is { } unit ? player.LevelOf(unit) : 0);
}

public sealed class GetPvPScore : Query
{
    public override object Run(Call call)
    {
        PvPStanding own = call.Own<PvPStanding>();
        return new PVPScore { score = own.score, oldScore = own.oldScore };
    }
}
