using System.Text.Json;
using Vellmarch.Server.Players;
using Vellmarch.Shared.Account;
using Vellmarch.Shared.Tables;

namespace Vellmarch.Server.Guilds;

/// <summary>Changes one setting of the player's guild, if the player's rank allows it.</summary>
public sealed class SetGuildInfo(Requests.SetGuildInfo asked) : GuildCommand
{
    public override object Run(Call call)
    {
        KnightsGuildObject guild = Own(call);
        KnightsGuildSetting settings = Settings(call);
        Refusal.Unless(settings.IsAllowed(call.Player.Account.guildJob, asked.key), "error_NoPermission");
        switch (asked.key)
        {
            case "iconID":
                int icon = asked.val.ValueKind == JsonValueKind.Number && asked.val.TryGetInt32(out int number) ? number : -1;
                Refusal.Unless(call.Tables.Unit(icon) != null);
                guild.iconID = icon;
                break;
            case "isHiring":
                Refusal.Unless(asked.val.ValueKind is JsonValueKind.True or JsonValueKind.False);
                guild.isHiring = asked.val.GetBoolean();
                break;
            case "direction":
                guild.direction = OneOf(settings.Directions);
                break;
            case "joinMethod":
                guild.joinMethod = OneOf(settings.JoinMethods);
                break;
            case "noticeBoard":
                guild.noticeBoard = Text(settings.NoticeBoardTextLimit);
                break;
            case "hireBoard":
                guild.hireBoard = Text(settings.HireBoardTextLimit);
                break;
            default:
                throw new Refusal(Refusal.BadRequest);
        }
        return "ok";
    }

    private string OneOf(string[]? words)
    {
        string text = Text(int.MaxValue);
        Refusal.Unless(words?.Contains(text) == true);
        return text;
    }

    private string Text(int longest)
    {
        Refusal.Unless(asked.val.ValueKind == JsonValueKind.String);
        return PlayerText.Lines(asked.val.GetString()!, longest);
    }
}

/// <summary>Lets the player leave the guild.</summary>
public sealed class LeaveGuild : GuildCommand
{
    public override object Run(Call call)
    {
        KnightsGuildObject guild = Own(call);
        // A leader must hand the guild over or close it first.
        Refusal.Unless(Settings(call).IsAllowed(call.Player.Account.guildJob, nameof(LeaveGuild)), "error_NoPermission");
        Leave(call, call.Player, guild);
        return "ok";
    }
}

/// <summary>Closes a guild for good.</summary>
public sealed class DestroyGuild : GuildCommand
{
    public override object Run(Call call)
    {
        KnightsGuildObject guild = Own(call);
        Refusal.Unless(Settings(call).IsAllowed(call.Player.Account.guildJob, nameof(DestroyGuild)), "error_NoPermission");
        foreach (Player member in call.Work.Get<GuildHall>(guild.guildID!).members.ToArray().Select(call.FindPlayer).OfType<Player>())
            Leave(call, member, guild);
        call.Work.Remove<KnightsGuildObject>(guild.guildID!);
        call.Work.Remove<GuildHall>(guild.guildID!);
        call.Work.Remove<GuildDungeon>(guild.guildID!);
        return "ok";
    }
}
