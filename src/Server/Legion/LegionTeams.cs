using Vellmarch.Server.Players;
using Vellmarch.Server.Teams;
using Vellmarch.Shared;
using Vellmarch.Shared.Account;
using Vellmarch.Shared.Rules;
using TeamMap = System.Collections.Generic.Dictionary<string, System.Collections.Generic.List<int>?>;

namespace Vellmarch.Server.Legion;

public sealed class CommitLegionTeamData(Requests.CommitLegionTeamData asked) : TeamCommand
{
    protected override object Describe(UserDataObject account, string error) =>
        new Requests.CommitLegionTeamDataResult(error, account.legionTeam, account.corpsOfLegion);

    protected override void Change(Player player, UserDataObject account)
    {
        Refusal.Unless(Json.TryRead(asked.legionTeam, out TeamMap? sent));
        TeamMap? wanted = TeamStore.Legion.Merge(TeamStore.Legion.Read(account), new(sent, null, 0) { Changed = asked.changed }).Teams;
        TeamMap teams = [];
        HashSet<int> used = [];
        for (int i = 0; i < UserDataObject.Legions; i++)
        {
            string key = $"t{i}";
            List<int> team = wanted?.GetValueOrDefault(key) ?? [];
            Refusal.Unless(team.Count <= TeamRules.Legion.Places);
            Refusal.Unless(!player.IsAtWar(i) || Places(team).SequenceEqual(Places(player.CommandersOf(i))), "error_LegionAtWar");
            foreach (int id in team.Where(static id => id >= 0))
            {
                Refusal.Unless(used.Add(id), "error_UnitTwiceInTeam");
                player.NeedFree(player.OwnUnit(id), Duty.Away);
            }
            teams[key] = team.ConvertAll(static id => Math.Max(id, TeamArrangement.Nobody));
        }
        account.legionTeam = teams;
        player.ForgetFormations();

        static IReadOnlyList<int> Places(List<int> team) => new TeamArrangement(team, null, TeamRules.Legion).Front;
    }
}

public sealed class CommitCorpsOfLegion(Requests.CommitCorpsOfLegion asked) : Command
{
    public override object Run(Call call)
    {
        Player player = call.Player;
        List<int> troops = asked.corpsOfLegion.corps ?? [];
        Refusal.Unless(asked.corpsOfLegion.legion is >= 0 and < UserDataObject.Legions && troops.Count <= LegionOrders.MostTroops);
        List<CorpsOfLegionData> all = player.Account.corpsOfLegion ??= [];
        CorpsOfLegionData? stored = all.Find(entry => entry.legion == asked.corpsOfLegion.legion);
        Refusal.Unless(stored?.isWar != true, "error_LegionAtWar");

        foreach (IGrouping<int, int> kind in troops.GroupBy(static id => id))
        {
            int elsewhere = all.Where(entry => entry != stored).Sum(entry => entry.corps?.Count(id => id == kind.Key) ?? 0);
            Refusal.Unless(elsewhere + kind.Count() <= Troops.Find(call, kind.Key).amount, "error_CorpsNotEnough");
        }
        Refusal.Unless(player.KnowsFormation(asked.corpsOfLegion), "error_FormationNotReady");

        if (stored is null)
            all.Add(stored = new CorpsOfLegionData { legion = asked.corpsOfLegion.legion });
        (stored.corps, stored.formation) = (troops, Math.Max(asked.corpsOfLegion.formation, -1));
        stored.corpsHP = troops.ConvertAll(id => Troops.FullHealth(call, id));
        return new Requests.Verdict("");
    }
}
