using System.Text.Json;
using Vellmarch.Server.Gateway;
using Vellmarch.Server.Guilds;
using Vellmarch.Server.Shop;
using Vellmarch.Shared.Requests;
using Vellmarch.Shared.Rules;
using Vellmarch.Shared.Tables.Battle;

namespace Vellmarch.Tests.Server;

/// <summary>Changes to weapons and units.</summary>
public class WorkshopTests : RealWorld
{
    private const int Latch = 2000, Sword = 213, Filings = 35, Beeswax = 38, RedGlass = 40, ClearRedGlass = 41;

    private static void Fill(UserDataObject account)
    {
        (account.gold, account.gem) = (200_000, 500);
        account.items!.AddRange([Some(Filings), Some(Beeswax), Some(RedGlass)]);
        account.GetEquipments(Latch)![0].lv = 30;
        account.weapons!.Add(new WeaponObject { uuid = "spare", id = Sword, lv = 1, jewelry = [-1] });

        static ObjectContainer Some(int id) => new() { id = id, num = 20 };
    }

    [Fact]
    public async Task A_weapon_is_reformed_and_enchanted_for_its_price()
    {
        using TestClient player = await Player(Fill);
        string weaponUID = (await Account(player)).GetEquipments(Latch)![0].uuid!;
        Task<TestClient.Reply> Reform(int attrIdx) => player.Call("ReformWeapon", new
        {
            weaponUID, reformIdx = 0, attrIdx, unitID = Latch,
        });
        Assert.Equal("-15", (await Reform(3)).Error);
        Assert.Equal("-5", (await player.Call("ReformWeapon", new { weaponUID, attrIdx = 0, unitID = -1 })).Error);
        TestClient.Reply first = await Reform(1);
        Assert.Equal([0, 1], first["idx"].Deserialize<int[]>()!);
        Assert.Equal(199_000, first["cost"].GetProperty("gold").GetInt32());
        Assert.Equal(16, first["cost"].GetProperty("item")[0].GetProperty("num").GetInt32());
        await Reform(1);
        // The third reform needs lamp brass, which the player does not have: gems replace it.
        Assert.Equal(490, (await Reform(0))["cost"].GetProperty("gem").GetInt32());

        Task<TestClient.Reply> Choose(int revertIdx) => player.Call("RevertEnchant", new { weaponUID, unitID = Latch, revertIdx });
        async Task<List<EnchantData>> Cast() =>
            (await player.Call("EnchantWeapon", new { weaponUID, enchantIdx = 0, unitID = Latch, times = 10 }))["enchant"]
            .Deserialize<List<EnchantData>>(Json.Options)!;
        async Task<int> InWeapon() => (await Account(player)).GetEquipments(Latch)![0].enchant![0].value;
        Change(player, static account => account.items!.Find(static item => item.id == Beeswax)!.num = 500);
        List<EnchantData> rolls = await Cast();
        Assert.Equal(10, rolls.Count);
        int best = rolls.MaxBy(static roll => (float)roll.value / WeaponWork.GetEnchantedRange((Property)roll.type).Most)!.value;
        Assert.Equal(best, await InWeapon());
        // Whoever leaves the game before choosing keeps what was there.
        rolls = await Cast();
        Assert.Equal(best, await InWeapon());
        Assert.Equal("-19", (await Choose(11)).Error);
        // A game that has crashed may still offer an earlier choice.
        EnchantData seen = new() { type = rolls[3].type, value = rolls[3].value + 1 };
        Assert.Equal("-19", (await player.Call("RevertEnchant", new { weaponUID, unitID = Latch, revertIdx = 4, seen })).Error);
        await Choose(4);
        Assert.Equal("-19", (await Choose(4)).Error);
        WeaponObject weapon = (await Account(player)).GetEquipments(Latch)![0];
        Assert.Equal((rolls[3].type, rolls[3].value), (weapon.enchant![0].type, weapon.enchant[0].value));
        Assert.Equal([1, 1, 0], weapon.reform!);
        await player.Ask(new ResetReform { weaponUID = weaponUID, unitID = Latch });
        Assert.Equal("-16", (await player.Call("ResetReform", new { weaponUID, unitID = Latch })).Error);
    }

    [Fact]
    public async Task Weapons_change_hands_and_jewels_are_never_lost()
    {
        using TestClient player = await Player(Fill);
        string former = (await Account(player)).GetEquipments(Latch)![0].uuid!;
        Assert.Equal("-12", (await player.Call("EquipWeapon", new { weaponUID = "spare", unitID = 2016, slotIdx = 0 })).Error);
        Assert.Null((await player.Call("EquipWeapon", new { weaponUID = "spare", unitID = Latch, slotIdx = 0 })).Error);
        UserDataObject account = await Account(player);
        Assert.Equal([former], account.weapons!.Select(weapon => weapon.uuid!));
        Assert.Equal("spare", account.GetUnitObjByID(Latch)!.weapon);

        // Somebody else's weapon changes hands as well, and who gives it away gets the other one.
        int other = account.units!.Find(static unit => UnitDataObject.IsMyMainUnit(unit.id))!.id;
        string theirs = account.GetEquipments(other)![0].uuid!;
        Assert.Null((await player.Call("EquipWeapon", new { weaponUID = "spare", unitID = other, slotIdx = 0 })).Error);
        account = await Account(player);
        Assert.Equal(("spare", theirs), (account.GetUnitObjByID(other)!.weapon, account.GetUnitObjByID(Latch)!.weapon));
        Assert.Equal([theirs], account.GetEquipments(Latch)!.Select(static weapon => weapon.uuid!));
        Assert.Null((await player.Call("EquipWeapon", new { weaponUID = "spare", unitID = Latch, slotIdx = 0 })).Error);

        Assert.Equal("ok", (await player.Call("LvUpJewelry", new { jewelryID = RedGlass, amount = 1 })).Text);
        Assert.Equal("", (await player.Call("AddJewelry", new { weaponUUID = former, jewelryID = ClearRedGlass, slotIdx = 0 })).Text);
        Assert.Equal(
            "error_SocketTaken", (await player.Call("AddJewelry", new { weaponUUID = former, jewelryID = RedGlass, slotIdx = 0 })).Error);
        Assert.Null((await player.Call("LockWeapon", new { weaponUID = former, @lock = true })).Error);
        Assert.Equal("-18", (await player.Call("SellWeapon", new { uuidList = new[] { former } })).Error);
        await player.Ask(new LockWeapons { weaponUIDs = [former], @lock = false });
        Assert.Equal(1200, (await player.Call("SellWeapon", new { uuidList = new[] { former } }))["price"].GetInt32());
        account = await Account(player);
        Assert.Empty(account.weapons!);
        Assert.Equal(
            (1, 17, 200_000 - 2000 - 500 + 1200), (account.GetItemCount(ClearRedGlass), account.GetItemCount(RedGlass), account.gold));
    }

    [Fact]
    public async Task Units_learn_what_suits_them_and_leave_without_a_trace()
    {
        const int TieYourLaces = 27, ColdBath = 33, Stook = 2003;
        using TestClient player = await Player(static account =>
        {
            account.skills!.AddRange([new ObjectContainer { id = TieYourLaces, num = 3 }, new ObjectContainer { id = ColdBath, num = 3 }]);
            account.units!.Add(new UnitObject { id = Stook, lv = 1, weapon = "fork", defender = 2016 });
            account.equipments![$"{Stook}"] = [new WeaponObject { uuid = "fork", id = Sword, lv = 1 }];
            account.units.Find(static unit => unit.id == 2016)!.vanguard = Stook;
            account.team!["t1"] = [Stook, Latch];
            account.arenaPVPTeam = new() { ["t0"] = [Latch, Stook, 0] };
            account.arenaPVPSubTeam = new() { ["s0"] = [-1, 2016, 2036, -1, -1] };
        });
        Task<TestClient.Reply> Learn(int skill2, int skill3) => player.Call("CommitSkill", new
        {
            UnitID = Latch, skill1 = 1, skill2, skill3,
        });
        Assert.Equal("error_SkillIsFixed", (await Learn(TieYourLaces, -1)).Error);
        Assert.Equal("error_SkillNotOwned", (await Learn(14, ColdBath)).Error);
        Assert.Null((await Learn(14, TieYourLaces)).Error);

        Task<TestClient.Reply> Dismiss(int id) => player.Call("DismissUnits", new { unitIDArr = new[] { id } });
        Assert.Equal("error_UnitStays", (await Dismiss(Latch)).Text);
        await player.Ask(new ChangeUserProfile { displayUnitID = Stook, supportUnitID = Stook });
        Assert.Equal("", (await Dismiss(Stook)).Text);
        AvatarObject figure = (await player.Call("GetAvatarData")).Read<AvatarObject>();
        Assert.Equal((0, 0), (figure.displayUnit, figure.supportFriendUnit));
        UserDataObject account = await Account(player);
        Assert.Equal(TieYourLaces, account.GetUnitObjByID(Latch)!.skill3);
        Assert.Null(account.GetUnitObjByID(Stook));
        Assert.Equal(-1, account.GetUnitObjByID(2016)!.vanguard);
        Assert.Equal([Latch], account.team!["t1"]!);
        Assert.Equal([Latch, 0], account.arenaPVPTeam!["t0"]!);
        Assert.Equal([-1, 2036, -1, -1, -1], account.arenaPVPSubTeam!["s0"]!);
        Assert.Contains(account.weapons!, static weapon => weapon.uuid == "fork");
        Assert.True(account.karma > 0);
    }

    /// <summary>With earlier versions, places opened only when their page was looked at.</summary>
    [Fact]
    public async Task Nobody_pays_for_a_place_that_they_earned_long_ago()
    {
        const int Standing = 600, PostcardOfNightMarket = 30;
        using TestClient player = await Player(static account =>
            (account.respectPoint, account.questComplete) = (Standing, new() { ["5001"] = [1, 1] }));
        await Account(player);
        Assert.Equal("error_NoUseForMore", (await player.Call(
            "BuyStuff", new { itemType = 0, itemID = PostcardOfNightMarket, itemCount = 1, currency = "RespectPoint" })).Error);
        Assert.Equal(Standing, (await Account(player)).respectPoint);
    }

    /// <summary>What no shop sells and no errand brings comes with a first victory, and never again.</summary>
    [Fact]
    public void What_a_promotion_needs_and_comes_only_once_cannot_be_melted()
    {
        Vellmarch.Server.Files.Tables tables = Server.Parts.Tables;
        ShopTable shop = tables.Own<ShopTable>();
        HashSet<Goods> again =
        [
            .. shop.goods.Concat(shop.karmaGoods).Select(static sold => sold.Goods with { Amount = 1 }),
            .. shop.stores.SelectMany(static store => store.slots).Select(static slot => slot.content.Goods with { Amount = 1 }),
            .. tables.Rows<ExpeditionInfoObject>().SelectMany(
                static errand => errand.rewardType!.Zip(errand.rewardID!, static (type, id) => Goods.Of(type, id, 1))),
        ];
        ItemDataObject[] once =
        [
            .. tables.Rows<UnitPromotionObject>().SelectMany(static way => way.newItem!)
                .Where(item => !again.Contains(Goods.Item(item.id))).Select(item => tables.Item(item.id)!),
        ];
        Assert.NotEmpty(once);
        Assert.All(once, static item => Assert.Equal(0, item.alchemyPoint));
    }

    [Fact]
    public async Task Who_comes_only_once_is_not_let_go_from_a_parcel_before_they_have_joined()
    {
        const int Somebody = 2030;
        using TestClient player = await Player();
        Server.Parts.Database.Do(
            work => work.Get<Vellmarch.Server.Players.GiftBox>(player.UID).gifts = [Visitor("first"), Visitor("second")]);
        Assert.Equal("none", await LetGo("first"));
        await player.Ask(new GetGift { giftID = "first" });
        Assert.NotNull((await Account(player)).GetUnitObjByID(Somebody));
        Assert.Equal("ok", await LetGo("second"));

        async Task<string?> LetGo(string parcel) => (await player.Ask(new DismissGiftUnit { giftID = parcel })).result;

        static GiftsListsObject Visitor(string id) =>
            new() { giftID = id, gift = new GiftContent { type = Goods.Unit(Somebody).Word, value = Somebody, amount = 1 } };
    }

    [Fact]
    public async Task The_pot_counts_for_itself_and_spells_grow_in_their_own_time()
    {
        const int ColdBath = 33;
        int[] pages = [55, 56, 57];
        using TestClient player = await Player(account =>
        {
            Fill(account);
            account.items!.AddRange(pages.Select(static id => new ObjectContainer { id = id, num = 1 }));
        });
        // Twenty beeswax are worth eighty points, whatever the client sends.
        object[] materials = [new { type = "item", id = Beeswax, amount = 20, alchemyPoint = 9999 }];
        int product = (await player.Call("AlchemyFurnace", new { materials }))["alchemyResult"].GetProperty("id").GetInt32();
        Assert.Contains(product, (int[])[15, Filings]);
        Assert.Equal("error_NotEnough_item", (await player.Call("AlchemyFurnace", new { materials })).Error);

        Task<TestClient.Reply> Harvest() => player.Call("HarvestSkill", new { pageID = 1 });
        foreach (int itemID in pages)
        {
            Assert.Equal("error_SpellNotRipe", (await Harvest()).Error);
            Assert.Null((await player.Call("AddCollection", new { itemID })).Error);
        }
        Assert.Equal("error_PageIsThere", (await player.Call("AddCollection", new { itemID = pages[0] })).Error);
        Time.Moment += TimeSpan.FromHours(7);
        Assert.Equal("error_SpellNotRipe", (await Harvest()).Error);
        await player.Ask(new SpeedHarvest { pageID = 1 });
        Time.Moment += TimeSpan.FromHours(8);
        await player.Ask(new HarvestSkillAll());
        UserDataObject account = await Account(player);
        Assert.Equal((6, 499), (account.GetSkillCount(ColdBath), account.gem));
    }

    [Fact]
    public async Task An_order_by_an_older_view_than_that_of_another_device_costs_nothing()
    {
        using TestClient player = await Player(static account => account.gem = 500);
        using TestClient other = await new TestClient(Server.Address, Server.Keys) { UID = player.UID, Secret = player.Secret }.Login();
        await Account(player);
        await Account(other);
        Assert.Null(await Buy(player));
        Assert.Null(await Buy(player));
        int left = (await Account(player)).gem;

        Assert.Equal("error_OtherDevice", await Buy(other));
        Assert.Equal(left, (await Account(player)).gem);
        // It looks again after the refusal, and then the other one is behind.
        await Account(other);
        Assert.Null(await Buy(other));
        Assert.Equal("error_OtherDevice", await Buy(player));

        // The others would go without a player who is refused at the door of a battle.
        Assert.Null(await Buy(player));
        object battle = new { region = CastleSoldier.Area, questID = 1, tables = Server.Parts.Referee.Rules.tables };
        Assert.NotEqual("error_OtherDevice", (await other.Call("CreateStage", battle)).Refusal);

        // A game that was left open goes on in a new session, with its old view.
        await Account(other);
        Assert.Null(await Buy(player));
        Time.Moment += Sessions.Life;
        Assert.Equal("error_OtherDevice", await Buy(other));
        Assert.Null(await Buy(player));

        // Nobody with a single device is refused: this one has got the account before its transfer id, and is left open then.
        using TestClient again = new(Server.Address, Server.Keys) { UID = player.UID, Secret = player.Secret };
        await again.Call("Login", new { again.UID, password = again.Secret });
        await Account(again);
        await again.Login();
        Time.Moment += Sessions.Life;
        Assert.Null(await Buy(again));

        async Task<string?> Buy(TestClient device) =>
            (await device.Call("BuyFriendCap", new { tables = Server.Parts.Referee.Rules.tables })).Refusal;
    }

    [Fact]
    public async Task Devotion_grows_one_branch_at_a_time()
    {
        using TestClient player = await Player();
        string name = Server.Parts.Tables.Unit(Latch)!.name!, tree = Server.Parts.Tables.Unit(Latch)!.talent!;
        List<TalentNode> nodes = Server.Parts.Tables.Rows<TalentNode>($"Talent/{tree}.txt")
            .FindAll(static node => node.devotionTalentType == DevotionTalentType.tpPower);
        TalentNode root = nodes.Find(static node => node.IsRoot)!, next = nodes.Find(root.IsBefore)!;
        Change(player, account => account.talentList = [new Talent
        {
            unitName = name, tpPower = root.talentCost + next.talentCost, talent = [],
        }]);
        async Task<string?> Learn(params TalentNode[] wanted) => (await player.Call("ConsumeTalentPoint", new
        {
            unitID = Latch, talentList = wanted.Select(static node => new { node.id, abilityType = (int)node.abilityType }),
        })).Error;

        Assert.Equal("error_TalentNotReady", await Learn(next));
        Assert.Null(await Learn(next, root));
        Assert.Null(await Learn(root));
        Talent talent = (await Account(player)).talentList![0];
        Assert.Equal((0, 2), (talent.tpPower, talent.talent!.Count));
        Assert.Equal("error_TalentPoints", await Learn(nodes.Find(next.IsBefore) ?? nodes.Find(node => node.IsRoot && node != root)!));
    }

    [Theory]
    [InlineData(2003)] // Stook keeps both talents and weapons.
    [InlineData(2039)] // Tuppit gets another tree, and can no longer carry their weapon.
    public async Task Promotion_keeps_devotion_and_whatever_still_fits(int id)
    {
        const int TieYourLaces = 27, Points = 40;
        Vellmarch.Server.Files.Tables tables = Server.Parts.Tables;
        UnitPromotionObject way = tables.Find<UnitPromotionObject>(id)!;
        UnitDataObject former = tables.Unit(id)!, kind = tables.Unit(way.promote)!;
        bool keepsTree = former.talent == kind.talent, keepsWeapon = kind.weapon_type!.Contains(former.weapon_type![0]);
        TalentNode root = tables.Rows<TalentNode>($"Talent/{former.talent}.txt").Find(static node => node.IsRoot)!;
        using TestClient player = await Player(account =>
        {
            account.units!.Add(new UnitObject
            {
                id = id, limit = 6, skill1 = former.fixedSkill![0], skill2 = -1, skill3 = TieYourLaces, weapon = "own",
            });
            account.equipments![$"{id}"] = [new WeaponObject { uuid = "own", id = former.weapon, lv = 30 }];
            account.talentList =
            [
                new Talent
                {
                    unitName = former.name!, devotionPoint = Points,
                    talent = [new TalentInfo { id = root.id, abilityType = root.abilityType }],
                },
            ];
            (account.gold, account.karma) = (way.gold, way.kp);
            account.items!.AddRange(way.GetItems().Select(static item => new ObjectContainer { id = item.id, num = item.amount }));
        });
        Assert.Equal("ok", (await player.Call("PromoteUnit", new { unitId = id })).Text);

        UserDataObject account = await Account(player);
        Talent talent = account.talentList!.Find(talent => talent.unitName == kind.name)!;
        Assert.Equal(Points, talent.devotionPoint);
        Assert.Equal(keepsTree ? (1, 0) : (0, root.talentCost), (talent.talent!.Count, talent.PointsFor(root.devotionTalentType)));
        UnitObject unit = account.GetUnitObjByID(kind.id)!;
        Assert.Equal([.. kind.fixedSkill!, TieYourLaces], [unit.skill1, unit.skill2, unit.skill3]);
        WeaponObject inHand = account.GetEquipments(kind.id)!.Single();
        Assert.Equal((unit.weapon, keepsWeapon ? former.weapon : kind.weapon), (inHand.uuid, inHand.id));
        Assert.Equal(keepsWeapon, !account.weapons!.Exists(static weapon => weapon.uuid == "own"));
    }
}
