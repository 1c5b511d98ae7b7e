using Vellmarch.Server.Players;
using Vellmarch.Shared.Account;
using Vellmarch.Shared.Tables;

namespace Vellmarch.Server.Guilds;

/// <summary>The internal data of a guild, stored by the guild's id.</summary>
public sealed class GuildHall
{
    public List<KnightsGuildBuilding> buildings = [];

    /// <summary>The members' accounts, in order of joining.</summary>
    public List<string> members = [];

    /// <summary>Requests to join that nobody has answered yet, the oldest first.</summary>
    public List<ListGuildRequestsResult> requests = [];

    /// <summary>The server-controlled players who have been invited and have not answered yet, and when that was, in seconds.</summary>
    public Dictionary<string, long> invited = [];

    /// <summary>The server-controlled members whom a player has invited.</summary>
    public List<string> guests = [];

    /// <summary>The building that a player gave something to last; 0 for none.</summary>
    public int fed;

    /// <summary>
    /// The last day, as a number, on which a player was here and the server-controlled members did their share; 0 for none yet.
    /// </summary>
    public int day;

    /// <summary>The last day on which one of them answered a player on the board.</summary>
    public int answered;

    /// <summary>
    /// On how many days members have come since somebody was here who may answer requests to join. Null in halls of earlier versions.
    /// </summary>
    public int? daysAlone;

    /// <summary>The buildings that support a player in battles; none without a guild.</summary>
    public static IReadOnlyList<KnightsGuildBuilding> BuildingsOf(Call call, UserDataObject account) =>
        account.guildID is { Length: > 0 } guild ? call.Work.Find<GuildHall>(guild)?.buildings ?? [] : [];
}

/// <summary>Commands about guilds.</summary>
public abstract class GuildCommand : Command
{
    protected const string NoGuild = "error_notInAGuild", NoPermission = "error_NoPermission";

    /// <summary>The longest page of a list.</summary>
    protected const int MostAtOnce = 100;

    internal static KnightsGuildSetting Settings(Call call) => call.Tables.Get<KnightsGuildSetting>();

    /// <summary>The player's guild.</summary>
    protected static KnightsGuildObject Own(Call call) => FindOwn(call) ?? throw new Refusal(NoGuild);

    /// <summary>The player's guild. Refuses unless the player's rank allows an action, named as in the guild's settings.</summary>
    protected static KnightsGuildObject Own(Call call, string action)
    {
        KnightsGuildObject guild = Own(call);
        Refusal.Unless(Settings(call).IsAllowed(call.Player.Account.guildJob, action), NoPermission);
        return guild;
    }

    /// <summary>Another member of the player's guild.</summary>
    protected static Player Member(Call call, KnightsGuildObject guild, string uid)
    {
        Refusal.Unless(uid != call.UID);
        return call.FindPlayer(uid) is { } member && member.Account.guildID == guild.guildID
            ? member : throw new Refusal("error_NotAMember");
    }

    /// <summary>The guild of the player who sent the command; null for none. Refuses as long as its records cannot be read.</summary>
    internal static KnightsGuildObject? FindOwn(Call call)
    {
        NeedRecords(call, call.Player.Account.guildID);
        return Find(call.Work, call.Player);
    }

    /// <summary>Refuses as long as a guild's records cannot be read.</summary>
    internal static void NeedRecords(Call call, string? guild) =>
        Refusal.Unless(!call.Server.Database.Damage.Harms(guild ?? ""), Requests.LeaveGuild.ClosedGuild);

    internal static KnightsGuildObject? Find(Storage.Work work, Player player) =>
        player.Account.guildID is { Length: > 0 } id ? work.Find<KnightsGuildObject>(id) : null;

    /// <summary>The unit for a guild's banner. Main units can't be there, since everybody would see another face.</summary>
    protected static int Sign(Call call, int unit)
    {
        Refusal.Unless(call.Tables.Unit(unit) != null && !UnitDataObject.IsMyMainUnit(unit));
        return unit;
    }

    /// <summary>One page of a list.</summary>
    protected static IEnumerable<T> Page<T>(IEnumerable<T> all, int limit, int skip) =>
        all.Skip(Math.Max(0, skip)).Take(Math.Clamp(limit, 0, MostAtOnce));
}
