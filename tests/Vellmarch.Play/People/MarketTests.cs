using System.Numerics;
using Vellmarch.Client.App;
using Vellmarch.Client.Lobby;
using Vellmarch.Client.Lobby.Bells;
using Vellmarch.Engine.Net;
using Vellmarch.Skin.Widgets;

namespace Vellmarch.Tests.Play;

public class MarketTests : PlayTest
{
    private const int Almanac = 14, Letter = 1002, MarketBell = 2;

    [Fact]
    public void Stalls_stand_under_the_tab_of_their_kind()
    {
        EnterLobby();
        Player.Press("market");
        Player.Press("tab Shop_monthly");
        Player.Find("The Crumb Shop");
        Assert.False(Player.Sees("The Pantry"));
        Player.Press("tab Shop_stalls");
        Player.Find("The Pantry");
        Assert.False(Player.Sees("The Crumb Shop"));
        Player.Press("tab Shop_festival");
        Player.Find(ClientData.Shops.activityZone!.Any(static stall => stall.type == 0) ? "buy" : "no stalls");
    }

    [Fact]
    public void Whoever_looks_for_a_weapon_sees_what_it_would_change()
    {
        const int Latch = 2000, TrustySword = 212;
        EnterLobby();
        Player.Press("market");
        Player.Press("tab Shop_stalls");
        Player.Press("Trusty Iron");
        Player.Press($"weapon {TrustySword}");
        Player.Press("who can use it");
        Player.Press($"unit {Latch}");
        Player.Find("Trusty Sword instead of Company Sword");
        ChangeRow attack = Player.Find("changes").Object.GetAllBelow<ChangeRow>().First();
        Assert.Equal("Attack 36 -> 28", $"{attack.Text} {attack.Now} -> {attack.Then}");
    }

    [Fact]
    public void The_counter_stays_where_it_is_after_a_purchase()
    {
        EnterLobby(static account => account.gold = 10_000);
        Player.Press("market");
        ScrollView counter = Player.Find($"item {Almanac}").Object.GetAbove<ScrollList>()!.View;
        counter.SetDragAmount(0, 1, updateScrollBars: true);
        Vector2 before = counter.Position;
        Player.Press("buy");
        Player.Press("yes");
        Player.WaitUntil("the price to be paid", static () => ClientData.instance.userData!.gold < 10_000);
        Player.Step(10);
        Assert.Equal(before, counter.Position);
        Assert.NotEqual(Vector2.Zero, before);
    }

    [Fact]
    public void A_lost_answer_does_not_close_a_stall_whose_goods_are_known()
    {
        EnterLobby();
        Player.Press("market");
        foreach (string tab in (string[])["tab Shop_monthly", "tab Shop_stalls"])
        {
            int known = ClientData.Shops.activityStoreList.Count;
            Player.Press(tab);
            Player.WaitUntil("its goods", () => ClientData.Shops.activityStoreList.Count > known);
        }
        SpoiltLine line = new(Trouble.NotSent) { Spoils = static path => path.Contains("GetActivityShopItem", StringComparison.Ordinal) };
        Transfer.Route(line);
        Player.Press("tab Shop_monthly");
        Player.WaitUntil("the answer to be lost", () => line.Spoilt.Count > 0);
        Player.Wait(2);
        Assert.False(Player.Sees("ok"));
        Player.Press("buy");
    }

    [Fact]
    public void What_is_earned_buys_supplies_and_rings_for_somebody_new()
    {
        EnterLobby();
        PlayLog rings = new()
        {
            key = $"lottery_{MarketBell}", counter = 9, param2 = PlayLog.StampOf(EndTimeType.NextDay, ClientData.Today),
        };
        Give(account => (account.gold, account.gem, account.playLogs) = (2500, 400, [rings]));
        Player.Press("market");
        Player.Press($"item {Almanac}");
        int before = ClientData.instance.GetItemNum(Almanac);
        Player.Write("number", "2");
        Player.Press("buy");
        Player.Press("yes");
        Player.WaitUntil("two almanacs", () => ClientData.instance.GetItemNum(Almanac) == before + 2);
        Assert.Equal(2200, ClientData.instance.userData!.gold);

        Player.Press("tab Karma");
        Player.Press("kind Shop_items");
        Player.Press($"item {Letter}");
        Player.Press("who can use it");
        Player.Find(Caption.Get("PickOne_preview"));
        Assert.False(Player.Sees("take"));
        Player.Tap(Key.Escape);

        HashSet<int> known = [.. ClientData.instance.userData.units!.Select(static unit => unit.id)];
        Player.Press("summon");
        Player.Press("Market Bell");
        Player.Find("A present for ringing: 9 of 10");
        Player.Press("Open Bell");
        Player.Press("ring together");
        Player.Press("yes");
        Player.WaitUntil("ten rings", static () => ClientData.instance.userData!.gem == 100);
        Player.Press("results");
        Player.Press("welcome");

        // Whoever has seen everything come up the hill needs no list of it.
        Player.Press("Market Bell");
        Player.Press("ring once");
        Player.Press("yes");
        Player.Find("results");
        Player.WaitUntil("the end of the hill", () =>
        {
            Player.Tap(Key.Space);
            return !Player.Sees("results");
        });
        Assert.False(Player.Sees("welcome"));

        before = ClientData.instance.GetItemNum(Almanac);
        Player.Press("extra");
        Player.Press("yes");
        Player.WaitUntil("the present for ten rings", () => ClientData.instance.GetItemNum(Almanac) == before + 5);
        Player.Press("ok");
        Player.WaitUntilGone("extra");
        Player.Press("units");
        int newcomer = ClientData.instance.userData.units!.First(unit => !known.Contains(unit.id)).id;
        Player.Find($"unit {newcomer}");
    }

    [Theory, InlineData(5, false), InlineData(6, true)]
    public void A_bell_names_those_who_would_only_wait_among_the_parcels(int limit, bool areNamed)
    {
        EnterLobby(account =>
        {
            account.gem = 100;
            account.units!.RemoveAll(static unit => !UnitDataObject.IsMyMainUnit(unit.id));
            account.units.AddRange(ClientData.GetUnitDataList()!.Where(static kind => kind.order > 0 && kind.id == kind.origID)
                .Select(kind => new UnitObject { id = kind.id, limit = limit }));
        });
        Player.Press("summon");
        Player.Press("Open Bell");
        Player.Press("ring once");
        Player.Find("yes");
        Assert.Equal(areNamed, Player.TextOf("text").Contains("nothing left to learn", StringComparison.OrdinalIgnoreCase));
    }

    /// <summary>The answer may come when the player has gone back to the title, where another account then takes their place.</summary>
    [Fact]
    public void What_a_bell_brings_too_late_does_not_silence_it_for_the_next_player()
    {
        EnterLobby();
        BaseLobbyMode.GoBackTitle();
        Player.Find("begin");
        BringGuest();
        InitPrefab.Forget();
        Player.Press("begin");
        Player.Find("way on");
        BringGuest();
        Player.Find("results");

        static void BringGuest() => Reveal.Play(
            RewardEntry.Of([new LotteryResponseData { type = ObjectType.Unit, id = 2001, amount = 1 }], Belongings.Now()), fromBell: true);
    }
}
