using System.Text.Json;
using Vellmarch.Shared.Requests;
using Changed = Vellmarch.Shared.Requests.ChangeThemes.Changed;

namespace Vellmarch.Tests.Server;

public class PlayerTests : SmallWorld
{
    private static object Look(int faceID) => new { clothesID = 0, faceID, hairID = 1, hairColorID = 2, skinColorID = 0, eyesColorID = 1 };

    [Fact]
    public async Task A_new_player_gets_a_figure_and_something_to_begin_with()
    {
        using TestClient player = await Client().Join();
        Assert.Equal("error_NoAvatar", (await player.Call("GetUserData")).Error);
        Assert.Equal("error_AvatarName_Limit", (await player.Call("CreateAvatar", Figure("Sevenly"))).Text);
        Assert.Equal("error_AvatarName_empty", (await player.Call("CreateAvatar", Figure("\u3000"))).Text);
        Assert.Equal("error_StyleNotOwned", (await player.Call("CreateAvatar", Figure(face: 3))).Text);
        Assert.Equal("ok", (await player.Call("CreateAvatar", Figure())).Text);
        Assert.Equal("error_AvatarExists", (await player.Call("CreateAvatar", Figure())).Text);

        UserDataObject account = await Account(player);
        Assert.Equal((player.UID, 3500, 30, "41"), (account.UID, account.gold, account.gem, account.AP));
        Assert.Equal([0, 2000], account.units!.Select(unit => unit.id));
        Assert.Equal([0, 2000], account.team!["t0"]!);
        Assert.Equal(account.equipments!["2000"][0].uuid, account.units![1].weapon);
        Assert.Equal("dailyRewardCheck", Assert.Single(account.eventQueue!).type);

        AvatarObject avatar = (await player.Call("GetAvatarData")).Read<AvatarObject>();
        Assert.Equal(("Wren", 2, account.publicID), (avatar.name, avatar.unitsAmount, avatar.publicID));
    }

    [Fact]
    public async Task Action_points_come_back_and_a_day_brings_one_present()
    {
        using TestClient player = await Player();
        await player.Ask(new CreateStage { region = 1, questID = 1, difficulty = 0 });
        await player.Ask(new ConfirmCreateStage());
        Assert.Equal("36", (await Account(player)).AP);
        Time.Moment += TimeSpan.FromSeconds(450);
        Assert.Equal("37.5", (await Account(player)).AP);
        Time.Moment += TimeSpan.FromHours(8);
        UserDataObject later = await Account(player);
        Assert.Equal(("41", 1), (later.AP, later.loginRewardCounter));
        Time.Moment += TimeSpan.FromHours(24);
        Assert.Equal((2, 31), ((await Account(player)).loginRewardCounter, (await Account(player)).gem));
    }

    [Theory]
    [InlineData(-5)]
    [InlineData(1)]
    [InlineData(13)]
    public async Task A_long_evening_where_the_server_runs_is_one_day(int hoursEast)
    {
        Time.HoursEast = hoursEast;
        Time.Moment = new DateTimeOffset(2026, 5, 1, 22, 30, 0, TimeSpan.FromHours(hoursEast));
        using TestClient player = await Player();
        List<int> presents = [];
        foreach (int hours in new[] { 0, 6, 1 })
        {
            Time.Moment += TimeSpan.FromHours(hours);
            presents.Add((await Account(player)).loginRewardCounter);
        }
        Assert.Equal([1, 1, 2], presents);
    }

    [Fact]
    public async Task Name_look_and_theme_can_be_changed_to_what_the_player_owns()
    {
        using TestClient player = await Player();
        Assert.Equal("Robin", (await player.Call("ChangeAvatarName", new { avatarName = "Robin" })).Read<AvatarObject>().name);
        Assert.Equal("error_AvatarName_Limit", (await player.Call("ChangeAvatarName", new { avatarName = "Robin Redbreast" })).Error);
        Assert.Equal("success", (await player.Call("ChangeAvatarStyle", Look(faceID: 2))).Text);
        Assert.Equal("error_StyleNotOwned", (await player.Call("ChangeAvatarStyle", Look(faceID: 3))).Text);
        Assert.Empty((await player.Call("GetUnlockedAvatarExtraStyle")).Read<AvatarExtraStyle>().faceIDs!);
        Assert.Equal(2, (await player.Call("GetAvatarData")).Read<AvatarObject>().faceID);

        Assert.Equal([0], (await player.Call("GetThemesState")).Read<List<MyThemes>>().Select(theme => theme.id));
        Assert.Equal("Theme/Inn", (await player.Call("ChangeThemes", new { themesID = 0 })).Read<Changed>().lobbyGOPath);
        Assert.Equal("error_ThemeNotOwned", (await player.Call("ChangeThemes", new { themesID = 1 })).Error);
    }

    [Fact]
    public async Task A_purchase_runs_once_even_when_the_server_is_started_anew_and_the_player_s_machine_sleeps_for_weeks()
    {
        using TestClient player = await Player(), other = await Player();
        object order = new { itemType = 0, itemID = 35, itemCount = 2, currency = "Gold" };
        TestClient.Reply first = await player.Call("BuyStuff", order, repeated: 50);
        Assert.Equal(2600, first.Read<UserDataObject>().gold);
        Assert.Equal(first, await player.Call("BuyStuff", order, repeated: 50));
        await Restart();
        await other.Follow(Server.Address);
        // The server's clock is wrong for a moment, and then right again.
        foreach (int days in (int[])[30, 400, -400, 30])
        {
            await Pass(TimeSpan.FromDays(days), other);
            await other.Call("BuyStuff", order);
        }
        using TestClient again = new(Server.Address, Server.Keys) { UID = player.UID, Secret = player.Secret };
        await again.Login();
        Assert.Equal(first, await again.Call("BuyStuff", order, repeated: 50));
        Assert.Equal(3100, (await Account(again)).gold);
        Assert.Equal(2700, (await again.Call("BuyStuff", order, repeated: 51)).Read<UserDataObject>().gold);

        async Task<string> Order(int itemID, int itemCount) => (await again.Call("BuyStuff", new { itemType = 0, itemID, itemCount })).Text;
        Assert.Equal("error_NotEnough_gold", await Order(35, 20));
        Assert.Equal("error_BuyingTooMuch", await Order(35, int.MaxValue));
        Assert.Equal("error_BadRequest", await Order(35, -5));
        Assert.Equal("error_ItemNotFound", await Order(17, 1));
        Assert.Equal(2700, (await Account(again)).gold);
    }

    [Fact]
    public async Task A_store_sells_only_so_much_a_day()
    {
        using TestClient player = await Player();
        async Task<int> Left() =>
            (await player.Call("GetActivityShopItems", new { activityID = 1 })).Read<List<ActivityStoreContent>>()[0].limit;
        object Order(int amount) => new { activityID = 1, shopID = new[] { 1 }, amount = new[] { amount } };
        Assert.Equal("", (await player.Call("BuyActivityItems", Order(2)))["error"].GetString());
        Assert.Equal("error_SoldOut", (await player.Call("BuyActivityItems", Order(2))).Error);
        Assert.Equal(1, await Left());
        Assert.Equal(10, (await Account(player)).items!.Find(item => item.id == 35)!.num);
        Time.Moment += TimeSpan.FromDays(1);
        Assert.Equal(3, await Left());
    }

    [Fact]
    public async Task Items_do_what_they_are_for()
    {
        using TestClient player = await Player();
        Task<TestClient.Reply> Use(
            int itemID, int count = 1, int unitID = -1, int skillID = -1, int selectedIdx = -1, string type = "use") =>
            player.Call("UseItem", new { itemID, count, unitID, skillID, questID = -1, selectedIdx, type });

        Assert.Equal("error_APFull", (await Use(0)).Text);
        Assert.Equal("Drop of Oil", (await Use(0, count: 0, type: "ask"))["title"].GetString());
        Assert.Equal("", (await Use(14, count: 2, unitID: 2000)).Text);
        Assert.Equal("error_NotEnough_item", (await Use(14, unitID: 2000)).Text);
        Assert.Equal("", (await Use(17, skillID: 14)).Text);
        Assert.Equal("error_KeyDoesNotFit", (await Use(19, unitID: 0)).Text);
        Assert.Equal("", (await Use(19, unitID: 2000)).Text);
        Assert.Equal(2001, (await Use(1000, selectedIdx: 1)).Read<List<GiftContent>>()[0].value);
        Assert.Equal("karma", (await Use(1000, selectedIdx: 2)).Read<List<GiftContent>>()[0].type);

        UserDataObject account = await Account(player);
        UnitObject latch = account.units!.Find(unit => unit.id == 2000)!;
        Assert.Equal((300, 4, 1), (latch.exp, latch.lv, latch.limit));
        SkillObject learned = account.skillObjs!.Find(skill => skill.id == 14)!;
        Assert.Equal((60, 2), (learned.exp, learned.lv));
        Assert.Contains(account.units!, unit => unit.id == 2001);
        Assert.Equal(3, account.items!.Find(item => item.id == 0)!.num);
    }

    [Fact]
    public async Task Others_see_the_public_part_only()
    {
        using TestClient player = await Player(), friend = await Player();
        object wish = new { f0 = friend.UID, f1 = "nobody", f2 = "U1", f3 = friend.UID, ignoreArr = new[] { "Skills" } };
        JsonElement seen = (await player.Call("FetchUserData", wish)).Read<JsonElement>();
        Assert.Equal(2, seen.GetArrayLength());
        string[] keys = [.. seen[0].EnumerateObject().Select(entry => entry.Name)];
        Assert.Contains("units", keys);
        string[] secrets = ["gold", "gem", "items", "skills", "friends", "stageCache", "eventQueue", "titleStatus", "KnightsGuild"];
        Assert.Empty(keys.Intersect(secrets));
        // What was written once is not shown when the account has changed meanwhile, nor in another form, before a restart and after it.
        foreach (int unit in (int[])[0, 2000])
        {
            await friend.Ask(new ChangeUserProfile { displayUnitID = unit });
            Assert.Equal(unit, await Shown());
            await Restart();
            await player.Follow(Server.Address);
            Assert.Equal(unit, await Shown());
            await friend.Follow(Server.Address);
        }
        async Task<int> Shown() =>
            (await player.Call("FetchUserData", wish)).Read<JsonElement>()[0].GetProperty("displayUnit").GetInt32();
        async Task<JsonElement> Fetch(params string[] ignoreArr) =>
            (await player.Call("FetchUserData", new { f0 = friend.UID, ignoreArr })).Read<JsonElement>()[0];
        Assert.True((await Fetch()).TryGetProperty("skills", out _));
        Assert.True((await Fetch("Skills Units")).TryGetProperty("units", out _));
        Assert.False((await Fetch("Skills", "Units")).TryGetProperty("units", out _));

        List<AvatarObject> figures = (await player.Call("FetchAvatarData", new { f0 = "U1", f1 = "nobody" })).Read<List<AvatarObject>>();
        Assert.Equal("Marnie", Assert.Single(figures).name);
    }

    [Fact]
    public async Task A_gift_code_works_once_and_events_are_gone_when_they_were_shown()
    {
        using TestClient player = await Player();
        Assert.Equal("ok", (await player.Call("GetSpecialGift", new { code = "soup" })).Text);
        Assert.Equal("error_GiftCodeUsed", (await player.Call("GetSpecialGift", new { code = "SOUP" })).Text);
        Assert.Equal(["newGift", "dailyRewardCheck"], (await Account(player)).eventQueue!.Select(entry => entry.type));
        await player.Ask(new CommitEvent { eventNames = ["newGift"] });
        Assert.Equal(["dailyRewardCheck"], (await Account(player)).eventQueue!.Select(entry => entry.type));
        await player.Ask(new CommitEvent { eventNames = ["questCompletion", "dailyRewardCheck", "cutscene"] });
        Assert.Empty((await Account(player)).eventQueue!);
    }
}
