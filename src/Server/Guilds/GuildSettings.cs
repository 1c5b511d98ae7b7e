using System.Text.Json;
using Vellmarch.Server.Chat;
using Vellmarch.Server.Players;
using Vellmarch.Shared;
using Vellmarch.Shared.Account;
using Vellmarch.Shared.Tables;

namespace Vellmarch.Server.Guilds;

public sealed class SetGuildInfo(Requests.SetGuildInfo asked) : GuildCommand
{
    public override object Run(Call call)
    {
        KnightsGuildObject guild = Own(call, asked.key);
        KnightsGuildSetting settings = Settings(call);
        switch (asked.key)
        {
            case "iconID":
                guild.iconID = Sign(
                    call, asked.val.ValueKind == JsonValueKind.Number && asked.val.TryGetInt32(out int unit) ? unit : -1);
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
                guild.noticeBoard = Instead(guild.noticeBoard, settings.NoticeBoardTextLimit, "error_OtherNotice");
                break;
            case "hireBoard":
                guild.hireBoard = Instead(guild.hireBoard, settings.HireBoardTextLimit, "error_OtherWelcome");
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

    /// <summary>The new text. It only takes the place of one that its writer has read.</summary>
    private string Instead(string? former, int longest, string refusal)
    {
        Refusal.Unless(asked.was is null || Cleaned(asked.was) == Cleaned(former ?? ""), refusal);
        return Text(longest);

        static string Cleaned(string text) => PlayerText.Lines(text, int.MaxValue);
    }

    private string Text(int longest)
    {
        Refusal.Unless(Json.TryRead(asked.val.GetRawText(), out string? text));
        return PlayerText.Lines(text, longest);
    }
}

public sealed class LeaveGuild : GuildCommand
{
    public override object Run(Call call)
    {
        // Nobody can hand over or close a guild whose records cannot be read, so its president may leave, too.
        if (call.Server.Database.Damage.Harms(call.Player.Account.guildID ?? ""))
            Membership.End(call, call.Player);
        else
            Membership.Leave(call, call.Player, Own(call, nameof(LeaveGuild)));
        return "ok";
    }
}

public sealed class DestroyGuild : GuildCommand
{
    public override object Run(Call call)
    {
        KnightsGuildObject guild = Own(call, nameof(DestroyGuild));
        foreach (Player member in call.FindPlayers(call.Work.Get<GuildHall>(guild.guildID!).members.ToArray()))
            Membership.Leave(call, member, guild);
        call.Own<GuildLetters>().closed = call.Now.Seconds;
        CastleWar.Forget(call, guild.guildID!);
        call.Work.Remove<KnightsGuildObject>(guild.guildID!);
        call.Work.Remove<GuildHall>(guild.guildID!);
        call.Work.Remove<GuildDungeon>(guild.guildID!);
        call.Work.Remove<ChatRoom>(GuildBoard.Name(guild.guildID!));
        return "ok";
    }
}
