using Vellmarch.Server.Players;
using Vellmarch.Shared.Account;

namespace Vellmarch.Server.Arena;

/// <summary>Opponents whose teams are about as strong as the player's.</summary>
public sealed class GetPVPList(Requests.GetPVPList asked) : Query
{
    private const int Most = 10;

    public override object Run(Call call)
    {
        call.Own<PvPStanding>().totalLevel = TeamLevel(call.Player);
        return PvPStanding.Near(call, asked.totalLevel, Most).Select(other => Describe(call, other));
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

    public static int TeamLevel(Player player) => player.CurrentTeam().Sum(id => player.Unit(id) is { } unit ? player.LevelOf(unit) : 0);
}

public sealed class GetPvPScore : Query
{
    public override object Run(Call call)
    {
        PvPStanding own = call.Own<PvPStanding>();
        return new PVPScore { score = own.score, oldScore = own.oldScore };
    }
}
