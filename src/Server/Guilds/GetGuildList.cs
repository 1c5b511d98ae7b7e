using Vellmarch.Shared.Account;

namespace Vellmarch.Server.Guilds;

public sealed class GetGuildList(Requests.GetGuildList asked) : Command
{
    private const int MostAtOnce = 50;

    private const string Name = $"json ->> '{nameof(KnightsGuildObject.name)}'";

    private const string Matches = $"""
        EXISTS (SELECT 1 FROM json_each(@0) WHERE instr(lower(records.{Name}), lower(value)) > 0)
        AND @1 IN ('', json ->> '{nameof(KnightsGuildObject.direction)}')
        AND @2 IN ('', json ->> '{nameof(KnightsGuildObject.joinMethod)}')
        ORDER BY json ->> '{nameof(KnightsGuildObject.rank)}', owner LIMIT @3 OFFSET @4
        """;

    public override object Run(Call call)
    {
        if (asked.guildIDs != null || asked.guildID != "")
        {
            GuildCommand.NeedRecords(call, asked.guildID);
            IEnumerable<string> ids = (asked.guildIDs ?? [asked.guildID]).Distinct().Take(MostAtOnce);
            return ids.Select(call.Work.Find<KnightsGuildObject>).Where(static guild => guild != null);
        }
        if (asked.limit is null)
            return Named(call, asked.guildName ?? "");
        return call.Work.All<KnightsGuildObject>(
            Matches, PlayerText.Spellings(asked.guildName ?? ""), asked.direction ?? "", asked.joinMethod ?? "",
            Math.Clamp(asked.limit.Value, 0, MostAtOnce), Math.Max(0, asked.skip ?? 0));
    }

    /// <summary>The guilds with a name, in small or capital letters.</summary>
    internal static KnightsGuildObject[] Named(Call call, string name) =>
    [
        // The database only knows the capitals of English.
        .. call.Work.All<KnightsGuildObject>($"length({Name}) = @0", name.EnumerateRunes().Count())
            .Where(guild => string.Equals(guild.name, name, StringComparison.OrdinalIgnoreCase)),
    ];
}
