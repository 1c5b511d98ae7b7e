using Vellmarch.Shared.Account;

namespace Vellmarch.Tests.Server;

/// <summary>What new players find in the real world.</summary>
public class FirstDayTests : RealWorld
{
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
    public async Task Every_day_brings_a_present_and_the_first_week_another()
    {
        using TestClient player = await Player();
        List<LoginRewardObject> calendar = (await player.Call("GetDailyRewardList")).Read<List<LoginRewardObject>>();
        Assert.Equal(29, calendar.Count);
        int gold = 0;
        for (int day = 1; day <= 31; day++, Time.Moment += TimeSpan.FromDays(1))
        {
            UserDataObject account = await Account(player);
            Assert.Equal(day, account.loginRewardCounter);
            Assert.Contains(account.eventQueue!, entry => entry.type == "dailyRewardCheck");
            await player.Call("CommitEvent", new { eventNames = new[] { "dailyRewardCheck" } });
            if (day <= 7)
                Assert.Equal(("first_week", day), (account.loginExtraRewardList![0].campaignID, account.loginExtraRewardList[0].today));
            else
                Assert.Empty(account.loginExtraRewardList!);
            if (day >= 29)
                Assert.Equal(gold + calendar[28].amount, account.gold);
            gold = account.gold;
        }
    }

    [Fact]
    public async Task Gifts_wait_until_there_is_room_for_them()
    {
        using TestClient player = await Player();
        Assert.Equal("ok", (await player.Call("GetSpecialGift", new { code = "stay put" })).Text);
        Change(player, static account => account.unitCap = account.units!.Count);
        Assert.Equal("", (await player.Call("UseItem", new { itemID = 14, count = 1, unitID = 2000, type = "use" })).Text);
        Change(player, static account => account.items!.Add(new ObjectContainer { id = 1002, num = 1 }));
        Assert.Null((await player.Call("UseItem", new { itemID = 1002, count = 1, selectedIdx = 0, type = "use" })).Error);

        async Task<List<GiftsListsObject>> Box() => (await player.Call("ListGifts")).Read<List<GiftsListsObject>>();
        List<GiftsListsObject> box = await Box();
        Assert.Equal(["unit", "gold", "item"], box.Select(static gift => gift.gift!.type));
        Assert.Equal("A picture of where we were on Tuesday.", box[1].message);
        giftResult taken = (await player.Call("GetAllGifts")).Read<giftResult>();
        Assert.Equal([box[0].giftID!], taken.unitAddFail!);
        Assert.Equal(5000, (await Account(player)).gold);
        Change(player, static account => account.unitCap++);
        Assert.Empty((await player.Call("GetGift", new { box[0].giftID })).Read<giftResult>().unitAddFail!);
        Assert.Contains((await Account(player)).units!, unit => unit.id == box[0].gift!.value);
        Assert.Empty(await Box());
        Assert.Equal("error_GiftGone", (await player.Call("GetGift", new { box[0].giftID })).Error);
    }
}
