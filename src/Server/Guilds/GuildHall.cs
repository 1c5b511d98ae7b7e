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
}

/// <summary>Commands about guilds. Refusals are sent as good replies, where clients look for the word.</summary>
public abstract class GuildCommand : Command
{
    protected const string President = "president";
    protected const string NoGuild = "error_notInAGuild";

    public override object? Refused(string word, string text) => word;

    protected static KnightsGuildSetting Settings(Call call) => call.Tables.Get<KnightsGuildSetting>("Guild.json.txt");

    /// <summary>The player's guild.</summary>
    protected static KnightsGuildObject Own(Call call) => Find(call.Work, call.Player) ?? throw new Refusal(NoGuild);

    internal static KnightsGuildObject? Find(Storage.Work work, Player player) =>
        player.Account.guildID is { Length: > 0 } id ? work.Find<KnightsGuildObject>(id) : null;

    protected static void Enter(Call call, Player player, KnightsGuildObject guild, string job)
    {
        UserDataObject account = player.Account;
        (account.guildID, account.guildName, account.guildJob) = (guild.guildID, guild.name, job);
        (account.guildActive, account.joinDate, account.guildPoint) = (true, call.Now.Date, 0);
        GuildHall hall = call.Work.Get<GuildHall>(guild.guildID!);
        hall.members.Add(player.UID);
        guild.memberAmount = hall.members.Count;
    }

    protected static void Leave(Call call, Player player, KnightsGuildObject guild)
    {
        UserDataObject account = player.Account;
        (account.guildID, account.guildName, account.guildJob, account.guildActive) = ("", "", "", false);
        GuildHall hall = call.Work.Get<GuildHall>(guild.guildID!);
        hall.members.Remove(player.UID);
        guild.memberAmount = hall.members.Count;
    }
}
