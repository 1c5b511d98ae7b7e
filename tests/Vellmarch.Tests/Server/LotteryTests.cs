using Vellmarch.Shared.Requests;

namespace Vellmarch.Tests.Server;

public class LotteryTests : RealWorld
{
    private static Task<TestClient.Reply> Draw(
        TestClient player, int lotteryID, bool combo = false, int comboAmount = 1, int? repeated = null) =>
        player.Call("Lottery", new { lotteryID, combo, comboAmount }, repeated);

    [Fact]
    public async Task Ten_draws_keep_their_promises_and_every_draw_has_its_price()
    {
        using TestClient player = await Player(static account => (account.gem, account.unitCap) = (30 * 41, 90));
        List<UnitDataObject> kinds = Server.Parts.Tables.Rows<UnitDataObject>();
        int Rarity(LotteryResponseData prize) => kinds.Find(kind => kind.id == prize.id)!.rare;
        List<LotteryResponseData> all = [];
        for (int i = 0; i < 4; i++)
        {
            List<LotteryResponseData> ten = (await Draw(player, 1, combo: true, comboAmount: 10)).Read<List<LotteryResponseData>>();
            Assert.Equal(10, ten.Count);
            Assert.Contains(ten, prize => Rarity(prize) >= 4);
            all.AddRange(ten);
        }
        // Captain Ell can only be drawn by players who have met her.
        Assert.DoesNotContain(all, static prize => prize.id == 2014);
        HashSet<int> owned = [.. (await Account(player)).units!.Select(static unit => unit.id)];
        Assert.All(all, prize => Assert.Contains(prize.id, owned));

        Assert.Equal(await Draw(player, 1, repeated: 7), await Draw(player, 1, repeated: 7));
        Assert.Equal("error_NotEnough_gem", (await Draw(player, 1)).Text);
        Assert.Equal("error_BadRequest", (await Draw(player, 1, combo: true, comboAmount: 11)).Text);
        Assert.Equal(0, (await Account(player)).gem);
    }

    /// <summary>They would be strangers in the story, and refuse to come along, while they already sit at the table.</summary>
    [Fact]
    public async Task Pell_and_Wick_can_be_drawn_once_they_have_joined_in_the_story()
    {
        const int Pell = 2008, Wick = 2032;
        using TestClient player = await Player();
        Assert.Equal([], await Drawable());
        Change(player, static account => account.questComplete = new() { ["1"] = [1, 1, 1, 1] });
        Assert.Equal([Pell], await Drawable());
        Change(player, static account => account.questComplete = new() { ["1"] = [1, 1, 1, 1, 1, 1] });
        Assert.Equal([Pell, Wick], await Drawable());

        async Task<IEnumerable<int>> Drawable() => (await player.Ask(new GetLotteryOdds()))
            .SelectMany(static bell => bell.chances).SelectMany(static chance => chance.prizes)
            .Where(static prize => prize is { type: "unit", id: Pell or Wick }).Select(static prize => prize.id).Distinct().Order();
    }

    /// <summary>A sale may end between the question to the player and the order.</summary>
    [Fact]
    public async Task Nothing_is_bought_at_another_price_than_the_one_that_was_agreed()
    {
        using TestClient player = await Player(static account => (account.gem, account.gold) = (100, 5000));
        ActivityStoreContent goods = (await player.Ask(new GetActivityShopItems { activityID = 1 }))[0];
        int ring = (await player.Ask(new ListLotterys())).Find(static bell => bell.lotteryID == 1)!.coinNum;
        Assert.Equal("error_PriceChanged", await player.Refused(new Lottery { lotteryID = 1, agreed = ring - 1 }));
        Assert.Equal("error_PriceChanged", await player.Refused(
            new BuyActivityItem { activityID = 1, shopID = goods.shopID, amount = 2, agreed = goods.price }));
        Assert.Equal("error_PriceChanged", await player.Refused(
            new BuyMultipleShopItem { activityID = [1], shopID = [goods.shopID], amount = [2], agreed = [goods.price] }));
        Assert.Equal((100, 5000), ((await Account(player)).gem, (await Account(player)).gold));
        await player.Ask(new Lottery { lotteryID = 1, agreed = ring });
        await player.Ask(new BuyActivityItem { activityID = 1, shopID = goods.shopID, amount = 2, agreed = 2 * goods.price });
        Assert.Equal((100 - ring, 5000 - 2 * goods.price), ((await Account(player)).gem, (await Account(player)).gold));
    }

    [Fact]
    public async Task A_sale_holds_at_counters_and_not_at_stalls()
    {
        const int Page = 26, Pages = 2, Pieces = 7;
        Time.Moment = new DateTimeOffset(2027, 3, 20, 12, 0, 0, TimeSpan.Zero);
        using TestClient player = await Player(static account => account.gold = 10_000);
        ShopItem counter = (await player.Ask(new GetShopContent())).Find(static one => one.type == ShopItemType.Skill && one.id == Page)!;
        ActivityStoreContent stall =
            (await player.Ask(new GetActivityShopItems { activityID = Pages })).Find(static one => one.id == Page)!;
        int price = counter.price * 85 / 100;
        await player.Ask(new BuyStuff { itemType = counter.type, itemID = Page, itemCount = Pieces, agreed = Pieces * price });
        await player.Ask(new BuyMultipleShopItem
        {
            activityID = [Pages], shopID = [stall.shopID], amount = [Pieces], agreed = [Pieces * stall.price],
        });
        Assert.Equal((counter.price, 10_000 - Pieces * (price + stall.price)), (stall.price, (await Account(player)).gold));
    }

    [Fact]
    public async Task More_beds_cost_what_the_table_says()
    {
        using TestClient player = await Player(static account => account.gem = 100);
        int beds = (await Account(player)).unitCap;
        GetRoomForSale.Lot lot = await player.Ask(new GetRoomForSale { forFriends = false });
        Assert.Equal("error_PriceChanged", await player.Refused(new BuyUnitCap { agreed = lot.price - 1 }));
        await player.Ask(new BuyUnitCap { agreed = lot.price });
        Assert.Equal((beds + lot.places, 100 - lot.price), ((await Account(player)).unitCap, (await Account(player)).gem));
    }

    [Fact]
    public async Task A_hundred_thousand_rings_match_the_odds_that_players_are_shown()
    {
        const int Bell = 3, Coin = 10, Rings = 100_000;
        using TestClient player = await Player(static account => account.items = [new ObjectContainer { id = Coin, num = Rings }]);
        GetLotteryOdds.Odds odds = (await player.Call("GetLotteryOdds")).Read<List<GetLotteryOdds.Odds>>()
            .Find(static one => one.lotteryID == Bell)!;
        Dictionary<int, int> drawn = [];
        Server.Parts.Database.Do(work =>
        {
            Vellmarch.Server.Call call = new(
                Server.Parts, new Vellmarch.Server.Gateway.Session("", "", Time.Moment), player.UID, work, "");
            Vellmarch.Server.Lotteries.Lottery lottery = new(new() { lotteryID = Bell });
            for (int i = 0; i < Rings; i++)
            {
                int id = ((List<LotteryResponseData>)lottery.Run(call))[0].id;
                drawn[id] = drawn.GetValueOrDefault(id) + 1;
            }
            return true;
        });
        foreach (GetLotteryOdds.Chance chance in odds.chances)
        {
            double share = chance.prizes.Sum(prize => drawn.GetValueOrDefault(prize.id)) / (double)Rings, told = chance.share / 1000.0;
            Assert.InRange(share, told - 0.008, told + 0.008);
            Assert.All(chance.prizes, prize => Assert.InRange(drawn.GetValueOrDefault(prize.id), 1, Rings));
        }
        Assert.Equal(Rings, odds.chances.SelectMany(static chance => chance.prizes).Sum(prize => drawn.GetValueOrDefault(prize.id)));
    }

    [Fact]
    public async Task A_market_bell_rings_ten_times_a_day()
    {
        using TestClient player = await Player(static account => account.gold = 1_000_000);
        GachaExtraFeatures ask = new() { lotteryID = 2, isAsk = true }, take = ask with { isAsk = false };
        Assert.NotEmpty((await Draw(player, 2)).Read<List<LotteryResponseData>>());
        Assert.Equal("error_LotteryExtraEarly", await player.Refused(ask));
        Assert.Equal("error_PlayLimit", (await Draw(player, 2, combo: true, comboAmount: 10)).Text);
        Assert.NotEmpty((await Draw(player, 2, combo: true, comboAmount: 9)).Read<List<LotteryResponseData>>());
        async Task<LotteryListObject> Shown() => (await player.Call("ListLotterys")).Read<List<LotteryListObject>>()[1];
        Assert.Equal((10, "Market Bell"), ((await Shown()).dailyCount, (await Shown()).caption));

        // Whoever has rung so often gets a present, once.
        const int Almanac = 14;
        async Task<int> Almanacs() => (await Account(player)).GetItemCount(Almanac);
        int before = await Almanacs();
        await player.Ask(ask);
        Assert.Equal((before, true), (await Almanacs(), (await Shown()).isOpenExtraBtn));
        await player.Ask(take);
        Assert.Equal("error_LotteryExtraHad", await player.Refused(take));
        Assert.Equal((before + 5, false), (await Almanacs(), (await Shown()).isOpenExtraBtn));
        Time.Moment += TimeSpan.FromDays(1);
        Assert.Equal((0, true), ((await Shown()).dailyCount, (await Shown()).isOpenExtraBtn));

        // Whoever rings late in the evening, and forgets it, finds it among the parcels.
        await Draw(player, 2, combo: true, comboAmount: 10);
        for (int day = 0; day < 2; day++)
        {
            Time.Moment += TimeSpan.FromDays(1);
            await Account(player);
            Assert.Single(
                await player.Ask(new ListGifts()), static gift => gift is { from: "Market Bell", gift: { value: Almanac, amount: 5 } });
        }
    }
}
