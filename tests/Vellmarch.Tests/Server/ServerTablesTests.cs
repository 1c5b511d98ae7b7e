/*
 * Checks the shipped tables against each other, then plays the first minutes of a new account on a
 * real server. The first two tests gather ids from the tables that give, sell or mention
 * something, and look them up through the same Tables object. The last one starts a server in a
 * temporary folder and compares the account that a new player gets with fixed values.
 */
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
        Starter starter = tables.Own<Starter>("Starter.json");
        ShopTable shop = tables.Own<ShopTable>("Shop.json");
        List<ActivityStoreContent> slots = [.. shop.stores.SelectMany(static store => store.slots).Select(static slot => slot.content)];
        List<AreaDrops> drops = tables.OwnRows<AreaDrops>("Drops.json");
        // From only tells the reader of a failure which table to open. Word and Id are what Exists
        // looks up, so a new table that hands out goods needs a line here to be checked.
        List<(string From, string Word, int Id)> goods =
        [
            .. starter.units.Select(static id => ("Starter", "unit", id)),
            .. starter.items.Select(static item => ("Starter", "item", item.id)),
            .. tables.OwnRows<Person>("People.json").SelectMany(static person => person.units).Select(static id => ("People", "unit", id)),
            .. tables.OwnRows<LoginRewardObject>("DailyRewards.json").Select(static day => ("Days", Player.WordOf(day.type), day.id)),
            .. shop.goods.Concat(shop.karmaGoods).Select(static item => ("Shop", Player.WordOf((ObjectType)item.type), item.id)),
            .. slots.Select(static content => ("Stores", Player.WordOf((ObjectType)content.shopType), content.id)),
            .. slots.Where(static content => content.currency == "item").Select(static content => ("Stores", "item", content.currencyID)),
            .. drops.SelectMany(static area => area.drops).Select(static drop => ("Drops", drop.type!, drop.value)),
            .. drops.SelectMany(static area => area.always).Select(static drop => ("Drops", drop.type, drop.value)),
            .. tables.OwnRows<GetSpecialGift.GiftCode>("GiftCodes.json").SelectMany(static code => code.gifts)
                .Select(static gift => ("GiftCodes", gift.type!, gift.value)),
        ];
        // Without this, tables that came out empty would pass the next check with nothing looked
        // up.
        Assert.NotEmpty(goods);
        Assert.Empty(goods.Where(entry => !Exists(entry.Word, entry.Id)).Distinct());
    }

    [Fact]
    public void Drops_and_missions_are_about_stages_that_exist()
    {
        List<(int Area, int Stage)> stages =
        [
            .. tables.OwnRows<AreaDrops>("Drops.json").SelectMany(static row => row.stages.Select(id => (row.area, id))),
            .. tables.OwnRows<LegionMissionDataObject>("LegionMissions.json").Select(static mission => (mission.areaID, mission.questID)),
        ];
        // An area without any stages of its own is passed over. A row is reported only if its area
        // has stages and none of them bears the id.
        Assert.DoesNotContain(stages, entry =>
            tables.Stages(entry.Area) is { Count: > 0 } all && !all.Exists(stage => stage.id == entry.Stage));
    }

    [Fact]
    public async Task A_new_player_of_this_world_is_armed_and_ready()
    {
        string folder = Directory.CreateTempSubdirectory("server").FullName;
        try
        {
            // The server is disposed at the end of the try block, before the finally block deletes
            // the folder that it works in.
            await using GameServer server = await GameServer.StartAsync(new ServerOptions { DataFolder = folder });
            using TestClient player = await new TestClient(server.Address, server.Keys).Join();
            Assert.Equal("ok", (await player.Call("CreateAvatar", SmallWorld.Figure())).Text);
            UserDataObject account = (await player.Call("GetUserData")).Read<UserDataObject>();
            // The order counts as well as the ids, since the two sequences are compared place by
            // place.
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

    /// <summary>
    /// Words other than these four count as existing whatever their id, so a drop of "gem" passes
    /// with any number. A new kind of goods with ids of its own needs a case here, or its mistakes
    /// go unseen.
    /// </summary>
    private bool Exists(string word, int id) => word switch
    {
        "item" => tables.Item(id) != null,
        "skill" => tables.SkillRow(id) != null,
        "unit" => tables.Unit(id) != null,
        "weapon" => tables.Weapons.GetWeaponDesignData(id) != null,
        _ => true,
    };
}
