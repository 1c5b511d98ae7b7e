using Vellmarch.Shared.Account;

namespace Vellmarch.Server.Guilds;

/// <summary>Finds guilds: by one or several ids, by exact name, or by part of the name.</summary>
public sealed class GetGuildList(Requests.GetGuildList asked) : Query
{
    private const int MostAtOnce = 50;

    private const string Matches = """
        instr(lower(json ->> 'name'), lower(@1)) > 0
        AND @2 IN ('', json ->> 'direction') AND @3 IN ('', json ->> 'joinMethod')
        ORDER BY owner LIMIT @4 OFFSET @5
        """;

    public override object Run(Call call)
    {
        if (asked.guildIDs != null || asked.guildID != "")
        {
            IEnumerable<string> ids = (asked.guildIDs ?? [asked.guildID]).Distinct().Take(MostAtOnce);
            return ids.Select(call.Work.Find<KnightsGuildObject>).Where(static guild => guild != null);
        }
        List<string> found = asked.limit is null
            ? call.Work.Owners<KnightsGuildObject>("json ->> 'name' = @1", asked.guildName ?? "")
            : call.Work.Owners<KnightsGuildObject>(
                Matches, asked.guildName ?? "", asked.direction ?? "", asked.joinMethod ?? "",
                Math.Clamp(asked.limit.Value, 0, MostAtOnce), Math.Max(0, asked.skip ?? 0));
        return found.Select(call.Work.Find<KnightsGuildObject>);
    }
}
