using System.Net;
using System.Text;
using Vellmarch.Server;
using Vellmarch.Shared.Requests;

namespace Vellmarch.Tests.Server;

/// <summary>What new players get in the real world.</summary>
public class FirstDayTests : RealWorld
{
    /// <summary>Neighbours are new to a new server, and may have somebody whom its owner has taken out of the world.</summary>
    [Theory]
    [InlineData("People.json", "2013")]
    [InlineData("Starter.json", "2036")]
    public async Task A_companion_who_has_left_the_world_keeps_nobody_from_beginning(string table, string companion)
    {
        string world = WorldCopy.Make(Path.Combine(DataFolder, "world"));
        string changed = Path.Combine(world, "Server", table);
        File.WriteAllText(changed, File.ReadAllText(changed).Replace(companion, "2999", StringComparison.Ordinal));
        await using GameServer server = await GameServer.StartAsync(new ServerOptions
        {
            DataFolder = Path.Combine(DataFolder, "new"), ContentFolder = world, AssetsFolder = AssetsFolder,
        });
        using TestClient player = await new TestClient(server.Address, server.Keys).Join();
        Assert.Equal("ok", (await player.Call("CreateAvatar", SmallWorld.Figure())).Text);
        Assert.Null((await player.Call("GetUserData")).Error);
    }

    [Fact]
    public async Task A_new_player_is_armed_and_ready()
    {
        using TestClient player = await Player();
        UserDataObject account = await Account(player);
        Assert.Equal([0, 2000, 2016, 2036], account.units!.Select(unit => unit.id));
        Assert.All(account.units!, unit => Assert.NotNull(unit.weapon));
        Assert.Equal(4, account.team!["t0"]!.Count);
        Assert.Equal("41", account.AP);
    }

    [Fact]
    public async Task Every_day_brings_a_present_and_so_do_the_first_week_and_coming_back()
    {
        using TestClient player = await Player();
        List<LoginRewardObject> calendar = (await player.Call("GetDailyRewardList")).Read<List<LoginRewardObject>>();
        Assert.Equal(29, calendar.Count);
        int gems = 0;
        for (int day = 1; day <= 31; day++, Time.Moment += TimeSpan.FromDays(1))
        {
            UserDataObject account = await Account(player);
            Assert.Equal(day, account.loginRewardCounter);
            Assert.Contains(account.eventQueue!, entry => entry.type == "dailyRewardCheck");
            await player.Ask(new CommitEvent { eventNames = ["dailyRewardCheck"] });
            if (day <= 7)
                Assert.Equal(("first_week", day), (account.loginExtraRewardList![0].campaignID, account.loginExtraRewardList[0].today));
            else
                Assert.Empty(account.loginExtraRewardList!);
            if (day >= 29)
                Assert.Equal(gems + calendar[28].amount, account.gem);
            gems = account.gem;
        }
        Time.Moment += TimeSpan.FromDays(29);
        for (int day = 1; day <= 3; day++, Time.Moment += TimeSpan.FromDays(1))
        {
            LoginExtraReward welcome = Assert.Single((await Account(player)).loginExtraRewardList!);
            Assert.Equal(("welcome_back", day), (welcome.campaignID, welcome.today));
        }
        Time.Moment += TimeSpan.FromDays(14);
        Assert.Empty((await Account(player)).loginExtraRewardList!);
    }

    [Fact]
    public async Task Gifts_wait_until_there_is_room_for_them()
    {
        using TestClient player = await Player();
        await Account(player);
        await player.Ask(new GetAllGifts());
        Assert.Equal("ok", (await player.Call("GetSpecialGift", new { code = "Stay put!" })).Text);
        Change(player, static account => account.unitCap = account.units!.Count);
        Assert.Equal("", (await player.Call("UseItem", new { itemID = 14, count = 1, unitID = 2000, type = "use" })).Text);
        Change(player, static account => account.items!.Add(new ObjectContainer { id = 1002, num = 1 }));
        Assert.Null((await player.Call("UseItem", new { itemID = 1002, count = 1, selectedIdx = 0, type = "use" })).Error);

        async Task<List<GiftsListsObject>> Box() => (await player.Call("ListGifts")).Read<List<GiftsListsObject>>();
        List<GiftsListsObject> box = await Box();
        Assert.Equal(["unit", "gold", "item"], box.Select(static gift => gift.gift!.type));
        Assert.Equal("A picture of where we were on Tuesday.", box[1].message);
        await player.Ask(new GetAllGifts { giftIDs = [box[2].giftID!] });
        Assert.Equal(["unit", "gold"], (await Box()).Select(static gift => gift.gift!.type));
        giftResult taken = (await player.Call("GetAllGifts")).Read<giftResult>();
        Assert.Equal([box[0].giftID!], taken.unitAddFail!);
        Assert.Equal(5000, (await Account(player)).gold);
        Change(player, static account => account.unitCap++);
        Assert.Empty((await player.Call("GetGift", new { box[0].giftID })).Read<giftResult>().unitAddFail!);
        Assert.Contains((await Account(player)).units!, unit => unit.id == box[0].gift!.value);
        Assert.Empty(await Box());
        Assert.Equal("error_GiftGone", (await player.Call("GetGift", new { box[0].giftID })).Error);
    }

    [Fact]
    public async Task Of_many_companions_in_one_parcel_as_many_come_as_are_of_use()
    {
        const int Somebody = 2030;
        using TestClient player = await Player();
        Server.Parts.Database.Do(work => work.Get<Vellmarch.Server.Players.GiftBox>(player.UID).gifts =
            [new() { giftID = "many", gift = new GiftContent { type = Goods.Unit(Somebody).Word, value = Somebody, amount = 20 } }]);
        await player.Ask(new GetAllGifts());
        Assert.Equal(UnitObject.MostLimitBreaks, (await Account(player)).GetUnitObjByID(Somebody)?.limit);
        GiftsListsObject rest = Assert.Single((await player.Call("ListGifts")).Read<List<GiftsListsObject>>());
        Assert.Equal(19 - UnitObject.MostLimitBreaks, rest.gift!.amount);
    }

    [Fact]
    public async Task Five_hundred_letters_are_taken_once_however_often_the_request_comes()
    {
        using TestClient player = await Player(static account => account.gold = 0);
        Server.Parts.Database.Do(work =>
        {
            work.Get<Vellmarch.Server.Players.GiftBox>(player.UID).gifts.AddRange(Enumerable.Range(0, 500).Select(static i =>
                new GiftsListsObject { giftID = $"g{i}", gift = new GiftContent { type = "gold", amount = 2 } }));
            return true;
        });
        for (int i = 0; i < 3; i++)
        {
            Assert.Equal("ok", (await player.Call("GetAllGifts", repeated: 77)).Read<giftResult>().result);
            await player.OpenSession();
            await player.Login();
        }
        Assert.Equal(1000, (await Account(player)).gold);
    }

    [Fact]
    public async Task A_festival_opens_its_area_its_store_and_its_bell_together()
    {
        using TestClient player = await Player(static account => account.questProgress = new() { ["1"] = 99 });
        Time.Moment = new DateTimeOffset(2027, 3, 7, 12, 0, 0, TimeSpan.Zero);
        await player.OpenSession();
        await player.Login();
        Assert.Equal((false, false, "incorrect_time"), await Look());
        string before = (await player.Call("GetClientDataMD5")).Text;
        await Pass(TimeSpan.FromDays(3), player);
        (bool hasStore, bool hasBell, string stage) = await Look();
        Assert.Equal((true, true), (hasStore, hasBell));
        Assert.NotEqual("incorrect_time", stage);
        using TestClient newcomer = await Player(static _ => { });
        Assert.Contains("After Kettlefold", await Invitation(newcomer));
        Assert.Contains("Go there", await Invitation(player));
        Assert.Equal(["stageApMul"], await Sales());
        Assert.Equal(before, (await player.Call("GetClientDataMD5")).Text);
        await Pass(TimeSpan.FromDays(10), player);
        Assert.Equal(["stageApMul", "shopMul", "lotteryMul"], await Sales());
        await Pass(TimeSpan.FromDays(4), player);
        Assert.Equal((false, false, "incorrect_time"), await Look());
        Assert.Empty(await Sales());
        Assert.NotEqual(before, (await player.Call("GetClientDataMD5")).Text);

        static async Task<string> Invitation(TestClient guest) => Encoding.UTF8.GetString(await guest.Get(
            $"web/event/5001?ticket={WebUtility.UrlEncode((await guest.Call("GetWebTicket")).Text)}"));

        async Task<IEnumerable<string?>> Sales() =>
            (await player.Call("GetActivityNow")).Read<List<ActivityDataObject>>().Select(static activity => activity.type);

        async Task<(bool, bool, string)> Look()
        {
            List<ActivityStoreZone> stores = (await player.Call("GetActivityShopList")).Read<List<ActivityStoreZone>>();
            List<LotteryListObject> bells = (await player.Call("ListLotterys")).Read<List<LotteryListObject>>();
            string stage = (await player.Call("CreateStage", new { region = 5001, questID = 1, difficulty = 0, userUnits = new { } })).Text;
            return (stores.Exists(static store => store.id == 5001), bells.Exists(static bell => bell.lotteryID == 5), stage);
        }
    }

    [Fact]
    public async Task A_story_that_begins_when_its_hero_comes_is_told_of()
    {
        const int Latch = 2000;
        using TestClient player = await Player(static account =>
        {
            account.questProgress = new() { ["1"] = 99 };
            account.units!.RemoveAll(static unit => unit.id == Latch);
        });
        Assert.DoesNotContain((await Account(player)).eventQueue!, static news => news.type == "newRoads");
        Change(player, static account => account.units!.Add(new UnitObject { id = Latch }));
        Assert.Contains((await Account(player)).eventQueue!, static news => news.type == "newRoads");
    }

    [Fact]
    public async Task A_festival_is_new_only_to_those_who_have_never_been_there()
    {
        // The first day is in May, on which neither festival is open.
        using TestClient player = await Player(static account => account.questProgress = new() { ["1"] = 99, ["5001"] = 2 });
        Assert.Empty(await News());
        await Pass(TimeSpan.FromDays(10), player);
        Assert.Empty(await News());
        await Pass(TimeSpan.FromDays(30), player);
        Assert.Single(await News());

        async Task<IEnumerable<EventQueueObject>> News() =>
            (await Account(player)).eventQueue!.Where(static news => news.type == "newRoads");
    }

    [Fact]
    public async Task Members_of_the_club_get_something_each_day()
    {
        using TestClient player = await Player(static account => account.gem = 60);
        Assert.Equal("error_NoMember", (await player.Call("ReceiveClubGifts")).Error);
        Assert.Equal("ok", (await player.Call("JoinClub", new { price = 0 })).Text);
        Assert.Equal(0, (await Account(player)).gem);
        for (int day = 1; day <= 2; day++, Time.Moment += TimeSpan.FromDays(1))
        {
            await player.OpenSession();
            await player.Login();
            Assert.Equal("ok", (await player.Call("ReceiveClubGifts")).Text);
            Assert.Equal("error_ClubToday", (await player.Call("ReceiveClubGifts")).Error);
        }
        List<GiftsListsObject> parcels = (await player.Call("ListGifts")).Read<List<GiftsListsObject>>();
        Assert.Equal(2, parcels.Count(static parcel => parcel.gift!.value == 17));

        // The server's clock is a year behind while somebody pays.
        using TestClient other = await Player(static account => account.gem = 60);
        Time.Moment -= TimeSpan.FromDays(365);
        Assert.Equal("ok", (await other.Call("JoinClub", new { price = 0 })).Text);
        Time.Moment += TimeSpan.FromDays(365);
        Assert.Equal("ok", (await other.Call("ReceiveClubGifts")).Text);
    }

    [Fact]
    public async Task Companions_lend_the_Wayleader_what_they_are_good_at_and_are_not_rung_for_as_they_were()
    {
        using TestClient player = await Player(static account => account.units!.Find(static unit => unit.id == 2000)!.limit = 4);
        UserDataObject account = await Account(player);
        Assert.Contains(
            account.sympathy!, static status => status.value > 0 && status.providerList!.Exists(static one => one.unitID == 2000));
        Assert.NotEmpty(account.supportUnitEquipments!);

        Change(player, static own => own.units!.Add(new UnitObject { id = 2050 }));
        Vellmarch.Server.Players.Player Owner(Vellmarch.Server.Storage.Work work) =>
            Vellmarch.Server.Players.Player.Find(work, Server.Parts.Tables, new Vellmarch.Server.ServerTime(Time.Moment), player.UID)!;
        UnitPromotionObject way = Server.Parts.Tables.Rows<UnitPromotionObject>()
            .Find(static row => row.promote == 2050)!;
        Server.Parts.Database.Do(work => Owner(work).Give(Goods.Unit(way.id)));
        account = await Account(player);
        Assert.DoesNotContain(account.units!, unit => unit.id == way.id);
        Assert.Equal(1, account.units!.Find(static unit => unit.id == 2050)!.limit);

        // One more than the promoted one has use for waits as who they are, and is sent home for as much.
        Change(player, static own => own.units!.Find(static unit => unit.id == 2050)!.limit = UnitObject.MostLimitBreaks);
        Server.Parts.Database.Do(work => Owner(work).Give(Goods.Unit(way.id)));
        GiftsListsObject parcel = (await player.Ask(new ListGifts())).Find(static one => one.gift!.Goods.Kind == GoodsKind.Unit)!;
        Assert.Equal(way.id, parcel.gift!.value);
        await player.Ask(new DismissGiftUnit { giftID = parcel.giftID! });
        int common = Server.Parts.Tables.Levels[0].rare![Server.Parts.Tables.Unit(way.id)!.rare - 1];
        Assert.Equal(account.karma + common, (await Account(player)).karma);
    }

    [Fact]
    public async Task Victories_bring_the_Wayleader_nearer_to_the_company_once_a_day()
    {
        using TestClient player = await Player();
        for (int day = 1; day <= 2; day++)
        {
            for (int i = 0; i < 2; i++)
            {
                await player.Call("CreateStage", new { region = 1, questID = 1, difficulty = 0, userUnits = new { } });
                Assert.Equal("{}", (await Finish(player, 1, 1, won: true)).Text);
            }
            await Pass(TimeSpan.FromDays(1), player);
        }
        Assert.Equal(2, await Devotion());
        Change(player, static account => account.HasWon(1, 2, 3, 4, 5, 6));
        Assert.Equal(100, await Devotion());

        async Task<int> Devotion() =>
            (await Account(player)).talentList!.Find(static talent => talent.unitName == "Wayleader")!.devotionPoint;
    }
}
