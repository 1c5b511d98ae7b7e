using System.Security.Cryptography;
using Vellmarch.Shared.Account;
using Vellmarch.Shared.Rules;
using Vellmarch.Shared.Tables;

namespace Vellmarch.Server.Guilds;

/// <summary>Checks whether the player may found a guild now.</summary>
public class CanCreateGuild : GuildCommand
{
    public override object Run(Call call)
    {
        Check(call);
        return "ok";
    }

    protected static void Check(Call call)
    {
        Refusal.Unless(call.Player.Level >= Settings(call).Restricts?.level, "error_GuildLevel");
        Membership.Check(call, call.Player);
        call.Player.Need(Price(call));
    }

    protected static List<DropItem> Price(Call call) =>
        [.. (Settings(call).Requirements ?? []).Select(static part => new DropItem
        {
            type = part.type, value = part.id, amount = part.amount,
        })];
}

public sealed class CreateGuild(Requests.CreateGuild asked) : CanCreateGuild
{
    public override object Run(Call call)
    {
        Check(call);
        KnightsGuildSetting settings = Settings(call);
        string name = PlayerText.Line(asked.name, settings.Restricts?.nameLen ?? 0);
        Refusal.Unless(name != "", "error_KnightsName_empty");
        Refusal.Unless(GetGuildList.Named(call, name).Length == 0, "error_KnightsName_Exist");
        int sign = Sign(call, asked.iconID);
        foreach (DropItem part in Price(call))
            call.Player.Take(part.Goods);

        KnightsGuildObject guild = new()
        {
            guildID = "G" + Convert.ToHexStringLower(RandomNumberGenerator.GetBytes(8)),
            leaderID = call.UID,
            name = name,
            iconID = sign,
            direction = settings.Directions?.FirstOrDefault(),
            joinMethod = GuildDoor.Asks,
            isHiring = true,
            hireBoard = "",
            noticeBoard = "",
            rank = call.Work.Count<KnightsGuildObject>("1 = 1") + 1,
            createdAt = call.Now.Date,
        };
        Found(call, guild, points: 0);
        Membership.Enter(call, call.Player, guild);
        return new CreateGuildResult { result = "ok", guild = guild };
    }

    /// <summary>Stores a new guild without members, at the level that its points give.</summary>
    internal static void Found(Call call, KnightsGuildObject guild, int points)
    {
        call.Work.Put(guild.guildID!, guild);
        GuildPoints.Add(call, guild, points);
        guild.activityPoint = 0;
    }
}
