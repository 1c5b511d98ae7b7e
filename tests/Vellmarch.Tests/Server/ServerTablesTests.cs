using Microsoft.Extensions.Logging.Abstractions;
using Vellmarch.Server;
using Vellmarch.Server.Files;
using Vellmarch.Server.Players;
using Vellmarch.Server.Settings;
using Vellmarch.Server.Shop;
using Vellmarch.Server.Stages;
using Vellmarch.Shared.Account;
using Vellmarch.Shared.Tables;

namespace Vellmarch.Tests.Server;

/// <summary>What the server gives and sells has to exist in the world.</summary>
public class ServerTablesTests
{
    private readonly Tables tables = new(ShippedFolders.Content, NullLogger.Instance);

    [Fact]
    public void Everything_that_is_given_or_sold_exists()
    {
        ShopTable shop = tables.Own<ShopTable>("Shop.json");
        List<(string From, string Word, int Id)> goods =
        [
            .. tables.Own<Starter>("Starter.json").units.Select(static id => ("Starter", "unit", id)),
            .. tables.Own<Starter>("Starter.json").items.Select(static item => ("Starter", "item", item.id)),
            .. tables.Own<List<Person>>("People.json").SelectMany(static person => person.units.Select(id => ("People", "unit", id))),
            .. tables.Own<List<LoginRewardObject>>("DailyRewards.json").Select(static day => ("DailyRewards", Player.WordOf(day.type), day.id)),
            .. shop.goods.Concat(shop.karmaGoods).Select(static item => ("Shop", Player.WordOf((ObjectType)item.type), item.id)),
            .. shop.stores.SelectMany(static store => store.slots).Select(static slot => ("Stores", Player.WordOf((ObjectType)slot.content.shopType), slot.content.id)),
            .. shop.stores.SelectMany(static store => store.slots).Where(static slot => slot.content.currency == "item").Select(static slot => ("Stores", "item", slot.content.currencyID)),
            .. tables.Own<List<AreaDrops>>("Drops.json").SelectMany(static area => area.drops).Select(static drop => ("Drops", drop.type!, drop.value)),
            .. tables.Own<List<AreaDrops>>("Drops.json").SelectMany(static area => area.always).Select(static drop => ("Drops", drop.type, drop.value)),
            .. tables.Own<List<GetSpecialGift.GiftCode>>("GiftCodes.json").SelectMany(static code => code.gifts).Select(static gift => ("GiftCodes", gift.type!, gift.value)),
        ];
        Assert.NotEmpty(goods);
        Assert.Empty(goods.Where(entry => !Exists(entry.Word, entry.Id)).Distinct());
    }

    [Fact]
    public void Drops_and_missions_are_about_stages_that_exist()
    {
        List<(int Area, int Stage)> stages =
        [
            .. tables.Own<List<AreaDrops>>("Drops.json").SelectMany(static row => row.stages.Select(id => (row.area, id))),
            .. tables.Own<List<LegionMissionDataObject>>("LegionMissions.json").Select(static mission => (mission.areaID, mission.questID)),
        ];
        Assert.DoesNotContain(stages, entry => tables.Stages(entry.Area) is { Count: > 0 } all && !all.Exists(stage => stage.id == entry.Stage));
    }

    [Fact]
    public async Task A_new_player_of_this_world_is_armed_and_ready()
    {
        string folder = Directory.CreateTempSubdirectory("server").FullName;
        try
        {
            await using GameServer server = await GameServer.StartAsync(new ServerOptions { DataFolder = folder });
            using TestClient player = await new TestClient(server.Address, server.Keys).Join();
            Assert.Equal("ok", (await player.Call("CreateAvatar", SmallWorld.Figure())).Text);
            UserDataObject account = (await player.Call("GetUserData")).Read<UserDataObject>();
            Assert.Equal([0, 2000, 2016, 2036], account.units!.Select(unit => unit.id));
            Assert.All(account.units!, unit => Assert.NotNull(unit.weapon));
            Assert.Equal(4, account.team!["t0"]!.Count);
            Assert.Equal("41", account.AP);
        }
        finally
        {
            Directory.Delete(folder, recursive: true);
        }
    }

    private bool Exists(string word, int id) => word switch
    {
        "item" => tables.Item(id) != null,
        "skill" => tables.SkillRow(id) != null,
        "unit" => tables.Unit(id) != null,
        "weapon" => tables.Weapons.GetWeaponDesignData(id) != null,
        _ => true,
    };
}
