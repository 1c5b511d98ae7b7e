using System.Numerics;
using Vellmarch.Skin.Widgets;

namespace Vellmarch.Tests.Play;

public class BackpackTests : PlayTest
{
    private const int Sword = 214, PlainSword = 211, Axe = 241, SmallGlass = 40, ClearGlass = 41, Oil = 0, Card = 30, Box = 1000, Book = 14,
        Ink = 17, Brass = 35, Skill = 4, Note = 252, DoorKey = 19;

    [Fact]
    public void A_blade_becomes_the_best_that_its_owner_can_afford()
    {
        OpenArmory(static account =>
        {
            (account.gold, account.gem, account.weapons) = (500_000, 5000, [Forge(Sword, level: 40), Forge(PlainSword, level: 1)]);
            account.items = [new() { id = SmallGlass, num = 3 }];
        });
        Player.Press("tab Bag_jewels");
        Player.Press("main");
        Player.Press("yes");
        Player.WaitUntil("clear glass", static () => ClientData.instance.GetItemNum(ClearGlass) == 1);
        Assert.Equal(0, ClientData.instance.GetItemNum(SmallGlass));
        Player.WaitUntilGone("triumph");
        Player.Press($"item {ClearGlass}");
        Player.Press("other");
        Player.Press("set in");
        Player.Press("yes");
        Player.WaitUntil("the glass in its socket", static () => Owned(Sword)!.jewelry is [ClearGlass, ..]);
        Player.WaitUntilGone("triumph");

        Player.Press("Weapon_reforms");
        for (int i = 1; i <= 3; i++)
        {
            Player.Press("value 1");
            Player.Press("reform");
            Player.Press("yes");
            Player.WaitUntil("the reform", () => Owned(Sword)!.reform?.Count == i);
            Player.WaitUntilGone("triumph");
        }
        Player.Press("Weapon_enchants");
        Player.Press("ten times");
        Player.Press("yes");
        Player.Press("cast 7");
        Player.Press("once");
        Player.WaitUntilGone("cast 7");
        Assert.InRange(Owned(Sword)!.enchant![0].value, 10, 120);
        Player.WaitUntilGone("triumph");
        Player.Tap(Key.Escape);

        Player.Press("tab Bag_jewels");
        Player.Press("in use");
        Player.Press("main");
        Player.Press("take out");
        Player.Press("yes");
        Player.WaitUntil("the glass in the bag", static () => ClientData.instance.GetItemNum(ClearGlass) == 1);
        Player.WaitUntilGone("triumph");
        Player.Tap(Key.Escape);

        Player.Press("tab Bag_weapons");
        Player.Press("sort out");
        Player.Press($"weapon {PlainSword}");
        Player.Press("sell");
        Player.Press("yes");
        Player.WaitUntil("the sale", static () => Owned(PlainSword) is null);
    }

    [Fact]
    public void Items_are_used_or_tell_why_not()
    {
        OpenArmory(static account =>
        {
            account.AP = "5";
            account.items = [.. new[] { Oil, Card, Box, Book, Brass, Note, DoorKey }.Select(static id => new ObjectContainer
            {
                id = id, num = 2,
            })];
        });
        Player.Press("tab Bag_items");
        Player.Press($"item {Oil}");
        Player.Press("most");
        Player.Press("main");
        Player.Find("yes");
        Assert.Equal(Caption.Get("ItemUse_waste", "Drop of Oil x2", "40", "36"), Player.TextOf("text"));
        Player.Press("yes");
        Player.WaitUntil("the oil", static () => ClientData.instance.GetItemNum(Oil) == 0);
        Assert.Equal(41, ClientData.instance.userData!.GetAP());

        Player.Press($"item {Card}");
        Player.Press("main");
        Player.Press("yes");
        Player.WaitUntil("the place", static () => ClientData.instance.GetItemNum(Card) == 1);
        Player.Find(Caption.Get("error_ThemeOwned"));
        Player.Press($"item {Brass}");
        Player.Find(Caption.Get("error_cannot_use_this_item"));

        Player.Press($"item {Box}");
        Player.Press("main");
        Player.Press("take");
        Player.Press("yes");
        Player.Press("ok");
        Player.WaitUntil("the open box", static () => ClientData.instance.GetItemNum(Box) == 1);

        Player.Press($"item {Book}");
        Player.Press("main");
        Player.Press("unit 1000");
        Player.Press("act");
        Player.Find("up to level");
        Player.Tap(Key.Escape);

        Player.Press($"item {Note}");
        Player.Press("main");
        Player.Press("unit 2000");
        Player.Press("act");
        Player.Find("note 1");
        Player.Tap(Key.Escape);

        Player.Press($"item {DoorKey}");
        Player.Press("main");
        Player.Press("unit 2000");
        Player.Press("act");
        Player.Press("yes");
        Player.WaitUntil("the open door", static () => ClientData.instance.GetUnit(2000)!.limit == 1);
    }

    [Fact]
    public void Skills_are_improved_and_taught_and_weapons_handed_out()
    {
        OpenArmory(static account =>
        {
            account.weapons = [Forge(Axe, level: 1), Forge(Sword, level: 1)];
            account.items = [new() { id = Ink, num = 20 }];
            (account.skills, account.skillObjs) = ([new() { id = Skill, num = 2 }], [new() { id = Skill, lv = 1 }]);
            account.units!.Add(new UnitObject { id = 2003, skill1 = -1, skill2 = -1, skill3 = -1 });
        });
        Player.Write("search", "good");
        Player.WaitUntilGone($"weapon {Axe}");
        Player.Press($"weapon {Sword}");
        Player.Press("other");
        Player.Press("unit 1000");
        Player.Press("carry");
        Player.Press("yes");
        Player.WaitUntil("the sword in a hand", static () =>
            ClientData.instance.userData!.GetEquipments(1000)?.Exists(static weapon => weapon.id == Sword) == true);

        Player.Press("tab Bag_skills");
        Player.Press("other");
        Player.Press("most");
        Player.Press("commit");
        Player.WaitUntil("a better skill", static () => ClientData.instance.GetSkill(Skill).GetLv() > 3);
        Player.Find("triumph");
        Player.WaitUntilGone("triumph");
        Player.Tap(Key.Escape);
        Player.Press("main");
        // The list comes again until everybody has learned it.
        foreach (int pupil in (int[])[2000, 2003])
        {
            Player.Press($"unit {pupil}");
            Player.Press("act");
            Player.Press("learn");
            Player.WaitUntilGone("learn");
        }
        Player.Find(Caption.Get("Backpack_allKnow"));
    }

    [Fact]
    public void The_first_stored_weapon_takes_the_place_of_those_in_use()
    {
        OpenArmory(static account => account.weapons = []);
        Player.Find("main");
        Player.Press("tab Bag_items");
        Give(static account => account.weapons = [Forge(Axe, level: 1)]);
        Player.Press("tab Bag_weapons");
        Player.Find($"weapon {Axe}");
    }

    [Fact]
    public void Whoever_comes_back_from_work_on_a_weapon_finds_the_list_where_they_left_it()
    {
        OpenArmory(static account => account.weapons = [.. Enumerable.Range(0, 60)
            .Select(static number => new WeaponObject { id = Axe, lv = 1, uuid = $"axe {number}", jewelry = [] })]);
        ScrollView list = Player.Find($"weapon {Axe}").Object.GetAbove<ScrollList>()!.View;
        list.SetDragAmount(0, 1, updateScrollBars: true);
        Vector2 before = list.Position;
        Player.Press("main");
        Player.Press("Weapon_reforms");
        Player.Tap(Key.Escape);
        Player.WaitUntilGone("Weapon_reforms");
        Assert.Equal(before, list.Position);
        Assert.NotEqual(Vector2.Zero, before);
    }

    private void OpenArmory(Action<UserDataObject> furnish)
    {
        EnterLobby(furnish);
        Player.Press("armory");
        Player.Press("tab Bag_weapons");
    }

    private static WeaponObject Forge(int id, int level) => new() { id = id, lv = level, uuid = $"forged {id}", jewelry = [] };

    private static WeaponObject? Owned(int id) => ClientData.instance.userData!.weapons!.Find(weapon => weapon.id == id);
}
