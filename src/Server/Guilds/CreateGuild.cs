using System.Security.Cryptography;
using Vellmarch.Server.Players;
using Vellmarch.Shared.Account;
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
        Player player = call.Player;
        Refusal.Unless(Find(call.Work, player) is null, "error_HasGuild");
        Refusal.Unless(player.Level >= Settings(call).Restricts?.level, "error_GuildLevel");
        player.Need(Price(call));
    }

    protected static List<DropItem> Price(Call call) =>
        [.. (Settings(call).Requirements ?? []).Select(static part => new DropItem { type = part.type, value = part.id, amount = part.amount })];
}

/// <summary>Founds a guild with the player as its leader.</summary>
public sealed class CreateGuild(Requests.CreateGuild asked) : CanCreateGuild
{
    public override object Run(Call call)
    {
        Check(call);
        KnightsGuildSetting settings = Settings(call);
        string name = PlayerText.Line(asked.name, settings.Restricts?.nameLen ?? 0);
        Refusal.Unless(name != "", "error_KnightsName_empty");
        Refusal.Unless(call.Work.Owners<KnightsGuildObject>("json ->> 'name' = @1", name).Count == 0, "error_KnightsName_Exist");
        Refusal.Unless(call.Tables.Unit(asked.iconID) != null);
        foreach (DropItem part in Price(call))
            call.Player.Take(part.type!, part.value, part.amount);

        KnightsGuildObject guild = new()
        {
            guildID = "G" + Convert.ToHexStringLower(RandomNumberGenerator.GetBytes(8)),
            leaderID = call.UID,
            name = name,
            iconID = asked.iconID,
            level = 1,
            maxMemberAmount = call.Tables.Rows<KnightsGuildLevelUp>("GuildLevelUp.json.txt").FirstOrDefault()?.guild_member ?? 1,
            direction = settings.Directions?.FirstOrDefault(),
            joinMethod = settings.JoinMethods?.FirstOrDefault(),
            isHiring = true,
            hireBoard = "",
            noticeBoard = "",
            createdAt = call.Now.Date,
        };
        call.Work.Put(guild.guildID, guild);
        call.Work.Put(guild.guildID, new GuildHall { buildings = EmptyPlots(call, guild.guildID) });
        Enter(call, call.Player, guild, President);
        return new CreateGuildResult { result = "ok", guild = guild };
    }

    private static List<KnightsGuildBuilding> EmptyPlots(Call call, string guildID) =>
    [
        .. call.Tables.Rows<GuildBuilding>("GuildBuilding.json.txt").Where(static row => row.lv == 0).Select(row => new KnightsGuildBuilding
        {
            guildID = guildID, building_id = row.building_id, id = row.id, resource = [], createdAt = call.Now.Date, updatedAt = call.Now.Date,
        }),
    ];
}
