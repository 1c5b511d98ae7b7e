using Vellmarch.Server.Players;
using Vellmarch.Server.Stages;
using ConstID = Vellmarch.Shared.Tables.ConstDesignTable.ConstID;

namespace Vellmarch.Tests.Play;

/// <summary>A player whose unit list, armory and backpack are full goes on quests of every kind.</summary>
public class FullBagTests : QuestRoad
{
    private const int Blade = 912, Newcomer = 2028, Thing = 15, MostThings = 99_999, Slip = 13, Slips = 3;
    private const int ThreeWaves = 3;

    /// <summary>The rewards of each victory and each errand in this world.</summary>
    private static readonly (string Type, int ID)[] found = [("weapon", Blade), ("unit", Newcomer), ("item", Thing)];

    private int BladesOwned => Stored.weapons!.Count(static weapon => weapon.id == Blade);

    private int ThingsOwned => Stored.items!.Find(static item => item.id == Thing)!.num;

    [Fact]
    public void What_finds_no_room_waits_among_the_gifts_once_and_nothing_is_lost()
    {
        EnterWith(static account =>
        {
            HoldMostOfAnArea(account);
            account.unitCap = account.units!.Count;
            account.items = [new() { id = Slip, num = Slips }, new() { id = Thing, num = MostThings }];
            int places = ClientData.GetConstValue(ConstID.WeaponLimit) + account.weaponSlotsLimit;
            account.weapons =
                [.. Enumerable.Range(0, places).Select(static i => new WeaponObject { uuid = $"full {i}", id = 112, lv = 1 })];
        });
        FillTheWorld();

        Expect(1, () => Fight(0, 1, 1, 1));
        Expect(ThreeWaves, () => Fight(5, 5201, 4, 0));
        Expect(1, () => Fight(2, HeldArea, 3, 0));
        int presents = Own<GiftBox>().gifts.Count;
        Player.Press("open the chest");
        Player.Press("ok");
        Assert.Equal(presents + ClientData.GetRewardInfo(ChestRewards)!.content!.Length, Own<GiftBox>().gifts.Count);
        Expect(Slips, () =>
        {
            ChooseStage(0, 1, 1, 0);
            Player.Press("mop up");
            Player.Press("PlusThick");
            Player.Press("PlusThick");
            Player.Press("yes");
        });
        Player.Press("back");
        Expect(1, RunErrand);

        const int all = 1 + ThreeWaves + 1 + Slips + 1;
        ChangeAccount(static account => (account.weapons, account.items!.Find(static item => item.id == Thing)!.num) = ([], 0));
        Player.Press("letters");
        Player.Press("take all");
        Player.WaitUntil("everything to be taken", () => BladesOwned == all);
        Assert.Equal(all, ThingsOwned);
    }

    /// <summary>Checks that a quest adds each reward this many times to the gifts, and nothing anywhere else.</summary>
    private void Expect(int times, Action walk)
    {
        string told = Caption.Get("Gift_keptForLater");
        (string?, int)[] before = Waiting();
        int units = Stored.units!.Count, weapons = Stored.weapons!.Count;
        walk();
        Player.WaitUntil("the player to be told", () => Player.Sees(told));
        (string?, int)[] after = Waiting();
        Assert.All(found, thing => Assert.Equal(times, after.Count(gift => gift == thing) - before.Count(gift => gift == thing)));
        Assert.Equal((units, weapons, 0, MostThings), (Stored.units!.Count, Stored.weapons!.Count, BladesOwned, ThingsOwned));
        // Weapons and units are shown one by one before the list of all results.
        if (Player.Sees("results"))
        {
            Player.Find(Caption.Get("Reveal_noRoom"));
            Player.Press("results");
            Player.Find("ok");
        }
        if (Player.Sees("ok"))
            Player.Press("ok");
        Player.WaitUntil("the words to go", () => !Player.Sees(told));

        // Equal companions and weapons share a parcel.
        (string?, int)[] Waiting() =>
            [.. Own<GiftBox>().gifts.SelectMany(static gift => Enumerable.Repeat((gift.gift!.type, gift.gift.value), gift.gift.amount))];
    }

    private void Fight(int tab, int area, int stage, int difficulty)
    {
        ChooseStage(tab, area, stage, difficulty);
        Player.Press("to battle");
        WinAndGoHome();
    }

    private void RunErrand()
    {
        SendOut(Errand);
        ServerClock.More += TimeSpan.FromMinutes(30);
        ClientData.GetApproxServerTime(forceSync: true);
        Player.Press($"send {Errand}");
        Player.Find("ok");
    }

    private void FillTheWorld()
    {
        foreach (AreaDrops drops in Server.Parts.Tables.OwnRows<AreaDrops>())
        {
            (drops.chests, drops.rewards, drops.hidden) = (0, 0, 0);
            drops.always = [.. found.Select(static thing => new AreaDrops.Certain(thing.Type, thing.ID, [1, 1, 1]))];
        }
        ExpeditionInfoObject errand =
            Server.Parts.Tables.Find<ExpeditionInfoObject>(Errand)!;
        (errand.rewardType, errand.rewardID) = ([.. found.Select(static thing => thing.Type)], [.. found.Select(static thing => thing.ID)]);
        errand.baseSuccessRate = 1000;
        (errand.rewardNum, errand.rewardLevel, errand.rewardProb) = ([1, 1, 1], [0, 0, 0], [1000, 1000, 1000]);
    }
}
