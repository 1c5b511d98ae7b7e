using Vellmarch.Server.Files;
using Vellmarch.Shared.Account;
using Vellmarch.Shared.Rules;
using Vellmarch.Shared.Tables;

namespace Vellmarch.Server.Guilds;

/// <summary>The buildings of a guild, which its members raise together.</summary>
public static class Yard
{
    public static List<GuildBuilding> Rows(Call call) => call.Tables.Rows<GuildBuilding>();

    /// <summary>The row of a building's next level, if the guild may build it now.</summary>
    public static GuildBuilding? NextOf(Call call, KnightsGuildObject guild, KnightsGuildBuilding building)
    {
        GuildBuilding? next = Rows(call).Find(row => row.building_id == building.building_id && row.lv == building.lv + 1);
        return next?.IsOpenTo(guild, call.Work.Get<GuildHall>(guild.guildID!).buildings) == true ? next : null;
    }

    /// <summary>All buildings as they are before anybody has worked on them.</summary>
    public static IEnumerable<KnightsGuildBuilding> Beginnings(Tables tables, string guild) =>
        tables.Rows<GuildBuilding>().Where(static row => row.lv == 0)
            .Select(row => new KnightsGuildBuilding { guildID = guild, building_id = row.building_id, id = row.id, resource = [] });

    /// <summary>Adds materials to a building, at most what is missing for its next level.</summary>
    /// <returns>The amount that found use.</returns>
    public static int Add(Call call, KnightsGuildObject guild, KnightsGuildBuilding building, string type, int id, int amount)
    {
        if (NextOf(call, guild, building) is not { } next)
            return 0;
        int needed = next.GetMaterials().Where(material => (material.Type, material.Id) == (type, id))
            .Sum(static material => material.Amount);
        amount = Math.Min(amount, building.Missing(type, id, needed));
        if (amount <= 0)
            return 0;
        List<KnightsGuildBuildingResource> all = building.resource ??= [];
        KnightsGuildBuildingResource? heap = all.FindLast(entry => entry.type == type && entry.id == id);
        if (heap is null)
            all.Add(heap = new KnightsGuildBuildingResource { type = type, id = id });
        heap.num += amount;
        building.updatedAt = call.Now.Date;
        return amount;
    }

    /// <summary>
    /// Raises all buildings that have everything for their next level. Levels without materials are reached by themselves.
    /// </summary>
    public static void RaiseAll(Call call, KnightsGuildObject guild)
    {
        foreach (KnightsGuildBuilding building in call.Work.Get<GuildHall>(guild.guildID!).buildings)
        {
            while (NextOf(call, guild, building) is { } next
                && next.GetMaterials().All(material => building.Missing(material.Type, material.Id, material.Amount) == 0))
            {
                (building.lv, building.id, building.active, building.resource) = (next.lv, next.id, true, []);
                building.updatedAt = call.Now.Date;
                if (building.lv > 1)
                    GuildDeeds.Note(call, guild, GuildDeeds.Building, 1);
            }
        }
    }
}

/// <summary>Commands about the buildings of the player's guild.</summary>
public abstract class YardCommand : GuildCommand
{
    /// <summary>A building that stands.</summary>
    protected static KnightsGuildBuilding Building(Call call, KnightsGuildObject guild, int kind) =>
        call.Work.Get<GuildHall>(guild.guildID!).buildings.Find(building => building.building_id == kind && building.lv > 0)
            ?? throw new Refusal(Refusal.BadRequest);
}

public sealed class ListGuildBuild(Requests.ListGuildBuild asked) : Command
{
    public override object Run(Call call)
    {
        if (asked.guildID == "")
            return Array.Empty<KnightsGuildBuilding>();
        Refusal.Unless(call.Player.Account.guildID == asked.guildID, "error_notInAGuild");
        GuildCommand.NeedRecords(call, asked.guildID);
        return call.Work.Find<GuildHall>(asked.guildID)?.buildings ?? [];
    }
}

public sealed class HelpGuildBuild(Requests.HelpGuildBuild asked) : YardCommand
{
    public override object Run(Call call)
    {
        KnightsGuildObject guild = Own(call);
        KnightsGuildBuilding building = Building(call, guild, asked.building_id);
        Refusal.Unless(asked.resource.TrueForAll(static part => part.amount >= 0));
        Refusal.Unless((asked.level ?? building.lv) == building.lv, "error_BuildingGrown");
        Refusal.Unless(Yard.NextOf(call, guild, building) != null, "error_BuildingNotReady");
        int points = 0, given = 0;
        foreach (HelpGuildBuildResource part in asked.resource)
        {
            int used = Yard.Add(call, guild, building, part.type, part.id, part.amount);
            if (used == 0)
                continue;
            Goods goods = Goods.Of(part.type, part.id, used);
            call.Player.Take(goods);
            given += used;
            points += GuildBuildings.PointsFor(goods);
        }
        Refusal.Unless(given > 0, "error_BuildingHasEnough");
        call.Work.Get<GuildHall>(guild.guildID!).fed = building.building_id;
        Yard.RaiseAll(call, guild);
        GuildPoints.Earn(call, points);
        return "ok";
    }
}

public sealed class UseGuildBuild(Requests.UseGuildBuild asked) : YardCommand
{
    public override object Run(Call call)
    {
        KnightsGuildBuilding building = Building(call, Own(call), asked.building_id);
        GuildBuilding? row = Yard.Rows(call).Find(row => row.id == building.id);
        Refusal.Unless(row?.type == BuildingType.Gifts);
        UserDataObject account = call.Player.Account;
        List<DropItem> gifts = call.Tables.OwnRows<DropItem>();
        Refusal.Unless(
            gifts.Count > 0 && row.GetRest(account.buildingDate500, call.Now.Date) == TimeSpan.Zero, "error_LetterBoxEmpty");
        account.buildingDate500 = GuildBuildings.Written(call.Now.Date);
        DropItem gift = Chance.Pick(gifts);
        call.Player.Give(gift.Goods);
        return new[] { new UseGuildBuildResult { type = gift.type!, value = gift.value, amount = gift.amount } };
    }
}

public sealed class GetBuildingDate : Command
{
    public override object Run(Call call) => new Requests.GetBuildingDate.Answer(call.Player.Account.buildingDate500 ?? "");
}
