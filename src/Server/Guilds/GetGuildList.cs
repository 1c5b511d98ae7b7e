using Vellmarch.Shared.Account;

namespace Vellmarch.Server.Guilds;

/// <summary>Finds guilds: one or several by id, one by its exact name, or those whose name holds a text.</summary>
public sealed class GetGuildList : Query
{
    private const int MostAtOnce = 50;

    private const string Matches = """
        instr(lower(json ->> 'name'), lower(@1)) > 0
        AND @2 IN ('', json ->> 'direction') AND @3 IN ('', json ->> 'joinMethod')
        ORDER BY owner LIMIT @4 OFFSET @5
        """;

    public string guildID = "";
    public List<string>? guildIDs;
    public string guildName = "";
    public string direction = "";
    public string joinMethod = "";
    public int? limit;
    public int skip;

    public override object Run(Call call)
    {
        if (guildIDs != null || guildID != "")
            return (guildIDs ?? [guildID]).Select(call.Work.Find<KnightsGuildObject>).Where(static guild => guild != null);
        List<string> found = limit is null
            ? call.Work.Owners<KnightsGuildObject>("json ->> 'name' = @1", guildName)
            : call.Work.Owners<KnightsGuildObject>(
                Matches, guildName, direction, joinMethod, Math.Clamp(limit.Value, 0, MostAtOnce), Math.Max(0, skip));
        return found.Select(call.Work.Find<KnightsGuildObject>);
    }
}
