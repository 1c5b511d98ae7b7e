using Vellmarch.Client.App;
using Vellmarch.Client.Lobby.Home;
using Vellmarch.Shared;

namespace Vellmarch.Client.Lobby.Equipment;

/// <summary>Pictures of the equipment pages for an account that is some weeks old.</summary>
public static class EquipmentShots
{
    private const int ElbowRoom = 14;

    [AddsShots]
    public static void Register()
    {
        Shots.AddPage("bag-items", "/backpackpage/item");
        Shots.AddPage("bag-skills", "/backpackpage/skill");
        Shots.AddPage("bag-weapons", ArmoryPage.Address + ArmoryPage.WeaponTab);
        Shots.AddPage("bag-weapons-used", ArmoryPage.Address + ArmoryPage.WeaponTab, "in use", "kind Hand_two");
        Shots.AddPage("bag-jewels", "/backpackpage/jewelry");
        Shots.AddPage("bag-jewels-set", "/backpackpage/jewelry", "in use");
        Shots.AddPage("bag-filter", ArmoryPage.Address + ArmoryPage.WeaponTab, "filter");
        Shots.AddPage("equip-who", ArmoryPage.Address + ArmoryPage.WeaponTab, "other");
        Shots.AddPage("equip-ask", ArmoryPage.Address + ArmoryPage.WeaponTab, "other", "unit 2000", "carry");
        Shots.AddPage("market-box", "/shoppage/karma", "kind Shop_items", "item 1002", "who can use it");
        Shots.AddPage("skill-up", "/backpackpage/skill", "other", "most");
        Shots.AddPage("armory", "/dismissweapontpage/");
        Shots.AddPage("armory-ask", "/dismissweapontpage/", "all", "rare too", "sell");
        Shots.AddPage("armory-weapon", "/dismissweapontpage/", "thing", "details");
        Shots.Add("weapon-values", () => Show<WeaponDetailPage>(static page => page.Setup(Carried, 0)));
        Shots.Add("weapon-reforms", () => Show<WeaponDetailPage>(static page =>
        {
            page.Setup(Carried, 1);
            page.ChooseReform(0);
        }));
        Shots.Add("weapon-charms", () => Show<WeaponDetailPage>(static page => page.Setup(Carried, 2)));
        Shots.Add("weapon-charms-cast", () => Show<WeaponDetailPage>(static page =>
        {
            Thing sword = Carried;
            sword.Weapon!.pending = new PendingEnchantment
            {
                former = sword.Weapon.enchant![0],
                rolls = [.. new[] { (4, 9), (3, 7), (3, 18), (1, 40), (7, 4), (5, 11), (3, 14), (6, 8), (10, 13), (4, 15) }
                    .Select(static cast => new EnchantData { type = cast.Item1, value = cast.Item2 })],
            };
            page.Setup(sword, 2);
            page.ChooseEnchantment(3);
        }));
        Shots.Add("weapon-jewels", () => Show<WeaponDetailPage>(static page => page.Setup(Carried, 3)));
        Shots.Add(
            "equip-weapon",
            () => Show<EquipWeaponPage>(static page => page.ShowFor(ClientData.instance.GetUnit(2001)!, place: 0, chosen: 2)));
        Shots.Add("equip-weapon-who", () => Show<EquipWeaponPage>(static page => page.ShowFor(Carried with { Bearer = -1 }, chosen: 1)));
        Shots.Add("sell-weapons", () => Show<SelectWeaponListPage>(static page => page.PickFirst(14)));
        Shots.Add(
            "equip-skill", () => Show<EquipSkillPage>(static page => page.ShowFor(ClientData.instance.GetUnit(2001)!, skill: ElbowRoom)));
        Shots.Add("skill-about", () => Show<EquipSkillPage>(static page =>
        {
            page.ShowFor(ClientData.instance.GetUnit(2001)!, skill: ElbowRoom);
            DetailInfoPage.Open(
                page.Object.FindBelow("chosen")!.Get<Widget>()!, GoodsDetails.InFull(Goods.Skill(ElbowRoom)), whilePointedAt: false);
        }));
        Shots.Add("pick-one", () => Show<SelectWeaponListPage>(static _ => Offer(
            1000,
            [
                Goods.Weapon(214), Goods.Item(21), Goods.Skill(44), Goods.Item(16, 5), Goods.Unit(2036), Goods.Item(37, 8), Goods.Gem(60),
                Goods.Gold(50000), Goods.Item(45), Goods.Item(10, 3),
            ])));
        Shots.Add("spell-book", () => Show<SpellPage>(static page => page.Open(ClientData.instance.GetSpellDataWithID(2)), Write));
        Shots.Add("spell-book-gaps", () => Show<SpellPage>(static page => page.Open(ClientData.instance.GetSpellDataWithID(4)), Write));
        Shots.Add("furnace-amount", () => Show<AlchemyPanel>(static page =>
        {
            page.Put(new Thing(Goods.Item(35, 40)));
            MaterialPage.Open(new Thing(Goods.Item(14, 37)), now: 12, others: 40, hottest: 1500, static _ => { });
        }));
        Shots.Add("furnace-too-hot", () => Show<AlchemyPanel>(static page => page.Put(new Thing(Goods.Item(35, 4800)))));
        Shots.AddPage("melt", "/alchemypanel/");
        Shots.AddPage("songs", "/spellpage/");
        Shots.Add("furnace-cold", () => Show<AlchemyPanel>(static page => page.Open(1)));
        Shots.Add("furnace", () => Show<AlchemyPanel>(static page =>
        {
            page.Open(2);
            foreach (WeaponObject weapon in ClientData.instance.userData!.weapons!.Where(static weapon => !weapon.locked).Skip(12).Take(5))
                page.Put(Thing.Of(weapon));
            page.Put(new Thing(Goods.Item(35, 40)));
            page.Put(new Thing(Goods.Skill(1, 6)));
        }));
        AddTriumph("reform", new("Done_reform", "Attack +16", "Anvil", Palette.Marigold, Carried));
        AddTriumph("enchant", new("Done_enchant", "Attack +18", "Creation", Palette.OfElement(2), Carried));
        AddTriumph("jewel", new("Done_jewel", "Magic +18", "DiamondStone", Palette.Sky, new Thing(Goods.Item(44))));
        AddTriumph("furnace", new("Done_furnace", "Star Brass x3", "Fire", Palette.Coral, new Thing(Goods.Item(37, 3))));
    }

    /// <summary>Adds a picture of a success animation, half a second after its start.</summary>
    private static void AddTriumph(string name, TriumphLook look) =>
        Shots.Add("done-" + name, new Shot(() => Celebrate(look)) { Settle = 0.5f });

    private static IEnumerator Celebrate(TriumphLook look)
    {
        yield return Show<WeaponDetailPage>(static page => page.Setup(Carried, 1));
        yield return Wait.Seconds(1);
        Scenes.Active.Add(new Triumph()).Play(look with { Words = Caption.Get(look.Words) });
    }

    private static void Offer(int box, IEnumerable<Goods> content)
    {
        SelectableRewardPage page = UIFrameManager.GetOrAddPage<SelectableRewardPage>()!;
        UIFrameManager.GoURL(page.URL);
        page.Setup(box, [.. content.Select(static goods => new Thing(goods))], isPreview: false);
    }

    private static void Write() => SpellPage.pageData = new(
    [
        new() { id = 1, collections = [55, 56, 57], lastUsedTime = Ago(600) },
        new() { id = 2, collections = [58, 59, 60], lastUsedTime = Ago(152) },
        new() { id = 3, collections = [61, 62, 63], lastUsedTime = Ago(2000) }, new() { id = 4, collections = [64], lastUsedTime = Ago(0) },
    ]);

    private static string Ago(int minutes) => DateTimeTextConverter.ToText(ClientData.ServerNow.AddMinutes(-minutes));

    /// <summary>A good sword with a few improvements.</summary>
    private static Thing Carried => Thing.Of(
        new WeaponObject
        {
            id = 215, uuid = "best", OwnSkill = 29, lv = 34, exp = 620, locked = true, reform = [0, 0, 2], jewelry = [42, -1, 48],
            enchant = [new EnchantData { type = 3, value = 12 }, new EnchantData { type = 7, value = 4 }],
        }, bearer: 2001);

    private static IEnumerator Show<T>(Action<T> then, Action? prepare = null) where T : UIFramePage, new()
    {
        UIFrameManager router = ListShots.MakeWorld();
        Furnish();
        prepare?.Invoke();
        T page = new();
        router.Add(page);
        router.Add(new BottomIconPage());
        UIFrameManager.GoURL(page.URL);
        yield return null;
        then(page);
    }

    /// <summary>Gives the account skills, stored and carried weapons, and money.</summary>
    private static void Furnish()
    {
        UserDataObject account = ClientData.instance.userData!;
        UnitObject pupil = account.GetUnitObjByID(2001)!;
        (pupil.skill1, pupil.skill2, pupil.skill3) = (pupil.GetDefaultSkill(0), pupil.GetDefaultSkill(1), -1);
        pupil.weapon = "best";
        foreach (ButtonSwitcher place in ClientData.GetMasterData()?.homeButtonSwitch ?? [])
            place.active = true;
        (account.gold, account.gem) = (128450, 326);
        account.items!.RemoveAll(static item => item.id == 66);
        account.items.Find(static item => item.id == 37)!.num = 1;
        account.skills = [.. Enumerable.Range(1, 60).Select(static id => new ObjectContainer { id = id, num = 1 + id * 7 % 12 })];
        account.skillObjs = [.. account.skills.Select(static skill => new SkillObject { id = skill.id, lv = 1 + skill.id * 3 % 9 })];
        int[] designs = [215, 214, 225, 235, 224, 234, 245, 213, 223, 254, 265, 275, 233, 243, 264, 274, 253, 212, 222, 263, 115, 114, 124,
            315, 324, 415, 424, 434, 915, 211, 221, 232, 242, 252];
        account.weapons = [.. designs.Select(static (id, i) => Forge(id, $"w{i}", i))];
        account.equipments = new() { ["2001"] = [Carried.Weapon!, Forge(213, "e1", 9)], ["2036"] = [Forge(274, "e2", 4)] };
    }

    private static WeaponObject Forge(int id, string uuid, int place) => new()
    {
        id = id, uuid = uuid, lv = 1 + (40 - place) * 13 % 50, exp = 40, locked = place % 7 == 1,
        reform = [.. Enumerable.Range(0, place % 4).Select(static step => step % 3)],
        enchant = place % 3 == 0 ? [new EnchantData { type = 3, value = 12 }, new EnchantData { type = 7, value = 4 }] : [],
        jewelry = place % 2 == 0 ? [41, -1, 48] : [-1],
    };
}
