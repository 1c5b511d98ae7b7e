using Vellmarch.Client.Lobby.Units;
using Vellmarch.Skin.Widgets;

namespace Vellmarch.Tests.Play;

public class CompanionTests : PlayTest
{
    private const int SmallBook = 14, Books = 5, Sword = 213, FineSword = 214, CleanCut = 29, Friend = 2000;

    private int leader;

    [Fact]
    public void A_companion_studies_and_takes_up_another_weapon()
    {
        EnterLobby(account =>
        {
            account.items = [new() { id = SmallBook, num = Books }];
            leader = account.units![0].id;
            account.equipments = new() { [$"{leader}"] = [Forge("former")], [$"{Friend}"] = [Forge("lent", FineSword)] };
            account.equipments[$"{Friend}"][0].OwnSkill = CleanCut;
            account.weapons = [.. Enumerable.Range(1, 4).Select(static spare => Forge($"spare {spare}")), Forge("another")];
        });
        Player.Press("units");
        int before = Owned.exp, worth = ClientData.GetItemData(SmallBook)!.basicValue;
        Player.Press($"unit {leader}");
        Player.Press("details");

        Player.Press("UnitTab_growth");
        Player.Press("most");
        Player.Press("commit");
        Player.WaitUntil("the books to be read", () => Owned.exp > before);
        Assert.Equal(before + (Books - ClientData.instance.GetItemNum(SmallBook)) * worth, Owned.exp);

        Player.Press("UnitTab_arms");
        Player.Press("change weapon");
        Player.Drag($"weapon {Sword}", "place 1");
        Player.Press("yes");
        Player.WaitUntil("the other weapon", () => Owned.weapon == "another");
        Assert.Contains(ClientData.instance.userData!.weapons!, static weapon => weapon.uuid == "former");

        // A press on a place does the same with the weapon that was chosen.
        Player.Press($"weapon {Sword}");
        Player.Press("place 1");
        Player.Press("yes");
        Player.WaitUntil("the former weapon", () => Owned.weapon == "former");

        // In the free place it would be taken in hand as well, so it is compared with the one that is there now.
        Player.Press($"weapon {Sword}");
        Player.Press("place 2");
        Player.Press("no");
        Player.Find(Caption.Get("Equip_instead", Caption.Get($"Weapon_{Sword}"), Caption.Get($"Weapon_{Sword}")));

        // A weapon that is held for so long tells what it is, over the places.
        Player.Drag($"weapon {FineSword}", "place 1", held: 0.6f);
        Player.Find(Caption.Get(
            "EquipWeaponAsk_exchange", "Good Morning with Clean Cut", Caption.GetUnitName(Friend), Caption.Get($"Weapon_{Sword}")));
        Player.Press("yes");
        Player.WaitUntil("the exchange", () => Owned.weapon == "lent");
        Assert.Equal("former", Assert.Single(ClientData.instance.userData!.GetEquipments(Friend)!).uuid);
    }

    [Theory]
    [InlineData(2039, 2051)] // Tuppit changes their class.
    [InlineData(2000, 2056)] // Latch awakens.
    public void The_question_before_a_promotion_names_all_that_stays_behind(int id, int successor)
    {
        const int TieYourLaces = 27;
        UnitPromotionObject way = null!;
        EnterLobby(account =>
        {
            way = ClientData.GetPromotionObject(id)!;
            UnitDataObject kind = ClientData.GetUnitData(id)!;
            account.units!.RemoveAll(unit => unit.id == id);
            account.units.Add(new UnitObject
            {
                id = id, limit = 6, skill1 = kind.fixedSkill![0], skill2 = kind.fixedSkill[1], skill3 = TieYourLaces, weapon = "dear",
            });
            account.equipments![$"{id}"] = [Forge("dear", kind.weapon)];
            (account.gold, account.karma) = (way.gold, way.kp);
            account.items = [.. way.GetItems().Select(static item => new ObjectContainer { id = item.id, num = item.amount })];
        });
        int[] before = ClientData.instance.GetUnit(id)!.SkillIds;
        UnitDetailPage.OpenGrowth(ShownUnit.Own(id)!, "/transferpage/");
        Player.Press("commit");
        Player.Find("yes");
        string question = Player.TextOf("text");
        Player.Press("yes");
        Player.WaitUntil("the successor", () => Stored.units!.Exists(unit => unit.id == successor));
        int[] after = Stored.units!.Find(unit => unit.id == successor)!.SkillIds;
        Assert.All(before, skill => Assert.Equal(!after.Contains(skill), question.Contains(Caption.Get($"Skill_{skill}"))));
        bool isStored = Stored.weapons!.Exists(static weapon => weapon.uuid == "dear");
        Assert.Equal(isStored, question.Contains(Caption.Get($"Weapon_{ClientData.GetUnitData(id)!.weapon}")));
    }

    [Fact]
    public void The_innkeeper_names_the_price_of_more_beds()
    {
        EnterLobby(static account => account.gem = 50);
        int beds = ClientData.instance.userData!.unitCap;
        Player.Press("units");
        Player.Press("more room");
        Player.Find("The innkeeper would put up 10 more beds for 10 gems.");
        Player.Press("yes");
        Player.Find("10 more may stay.");
        Assert.Equal((beds + 10, 40), (ClientData.instance.userData.unitCap, ClientData.instance.userData.gem));
    }

    [Fact]
    public void A_weapon_can_be_improved_from_every_page_that_leads_to_its_bearer()
    {
        EnterLobby(account =>
        {
            leader = account.units![0].id;
            account.units[0].weapon = "former";
            account.equipments = new() { [$"{leader}"] = [Forge("former")] };
        });
        PrepareNext();
        Player.WaitUntil("presses to count", static () => !Pointer.IsResting);
        Pointer.MoveTo(Player.Find("place 0").Object.FindBelow("unit")!.Get<Widget>()!);
        Player.Step(2);
        Pointer.Press();
        Player.Wait(0.8f);
        Pointer.Release();
        Improve("/deploypage/");
        Player.Press("back");

        // The chat is a tab, and has no way out of its own.
        UIFrameManager.GoURL("/friendpage/chat");
        UnitDetailPage.Open(ShownUnit.Own(leader)!, [leader]);
        Improve("/friendpage/");

        void Improve(string place)
        {
            Player.Press("UnitTab_arms");
            Player.Press("improve weapon");
            Player.Press("Weapon_reforms");
            Player.Tap(Key.Escape);
            Player.Find("improve weapon");
            Player.Tap(Key.Escape);
            Player.WaitUntil("the place", static () => !UIFrameManager.IsOpen<UnitDetailPage>());
            Assert.True(UIFrameManager.GetPageFromURL(place).IsShown());
        }
    }

    [Fact]
    public void A_look_at_a_candidate_leads_back_to_the_list_and_to_the_one_they_would_support()
    {
        EnterLobby();
        int[] units = [.. ClientData.instance.userData!.units!.Select(static unit => unit.id)];
        UnitDetailPage.Open(ShownUnit.Own(units[0])!, units);
        Player.Press("change supporter");
        Player.Wait(0.5f);
        UnitDetailPage.Open(ShownUnit.Own(units[1])!, units);
        Player.Wait(0.5f);
        Player.Tap(Key.Escape);
        Assert.True(UIFrameManager.IsOpen<SelectListPage>());
        Player.Tap(Key.Escape);
        Assert.False(UIFrameManager.IsOpen<SelectListPage>());
        Assert.Equal(units[0], UIFrameManager.GetPage<UnitDetailPage>()!.Unit.id);
    }

    [Fact]
    public void Books_that_would_be_wasted_cannot_be_laid_out()
    {
        const int LargeBook = 16;
        EnterLobby();
        leader = ClientData.instance.userData!.units![0].id;
        (int end, int worth) = (Owned.GetLevelExp(Owned.GetMaxLv()), ClientData.GetItemData(SmallBook)!.basicValue);
        Give(account =>
        {
            account.units![0].exp = end - 2 * worth - 1;
            account.items = [new() { id = SmallBook, num = Books }, new() { id = LargeBook, num = Books }];
        });
        Player.Press("units");
        Player.Press($"unit {leader}");
        Player.Press("details");
        Player.Press("UnitTab_growth");
        AmountPicker[] books = [.. new[] { 0, 2 }.Select(book => Player.Find($"book {book}").Object.GetBelow<AmountPicker>()!)];
        foreach (AmountPicker book in books)
            book.Value = Books;
        Assert.Equal([3, 0], books.Select(static book => book.Value));
        Player.Press("commit");
        Player.WaitUntil("the books to be read", () => Owned.exp == end);
        Assert.Equal((2, 5), (ClientData.instance.GetItemNum(SmallBook), ClientData.instance.GetItemNum(LargeBook)));
    }

    [Fact]
    public void A_companion_is_tuned_learns_talents_and_a_skill_and_can_go_back_on_it()
    {
        const int Latch = 2000, RedThread = 24, SeamRipper = 27, AttackNote = 252, TieYourLaces = 27;
        EnterLobby();
        Give(static account =>
        {
            (account.gold, account.team!["t0"]) = (5000, [Latch]);
            account.items = [new() { id = RedThread, num = 5 }, new() { id = SeamRipper, num = 1 }, new() { id = AttackNote, num = 3 }];
            account.skills!.Add(new() { id = TieYourLaces, num = 1 });
        });
        leader = Latch;
        Player.Press("units");
        Player.Press($"unit {Latch}");
        Player.Press("details");

        Player.Press("UnitTab_growth");
        Player.Press("Growth_notes");
        Player.Press(Player.Find("note 1").Object.FindBelow("most")!.Get<Widget>()!);
        Player.Press("commit");
        Player.WaitUntil("the notes to be played", () => Owned.GetTemperamentTotal() == 3);
        Assert.Equal(
            5000 - 3 * ClientData.GetConstValue(ConstDesignTable.ConstID.Temperament_ExtraCost), ClientData.instance.userData!.gold);

        Player.Press("Growth_devotion");
        Player.Press(Player.Find("branch 0").Object.FindBelow("thread")!.Get<Widget>()!);
        Player.Write("number", "4");
        Player.Press("yes");
        Player.WaitUntil("points", () => Devotion?.tpPower == 8);
        TalentNode first = ClientData.Tables.Talents.GetTalentTree(Owned.Kind!.talent, DevotionTalentType.tpPower)![0];
        Player.Press($"talent {first.devotionTalentType} {first.abilityType} {first.id}");
        Player.Press("commit");
        Player.Press("yes");
        Player.WaitUntil("the talent", () => Devotion!.talent is [_]);
        Player.Press("other 1");
        Player.Press("yes");
        Player.WaitUntil("the points to come back", () => Devotion is { talent: [], tpPower: 8 });
        Player.Press("Growth_notes");
        Assert.True(((Chip)Player.Find("Growth_notes")).IsOn, "A way that is opened again is not marked.");

        Player.Press("UnitTab_arms");
        Player.Press("change skills");
        Player.Press($"skill {TieYourLaces}");
        Player.Press("learn");
        Player.WaitUntil("the skill", () => Owned.skill3 == TieYourLaces);
        Player.Press("place 3");
        Player.Press("forget");
        Player.WaitUntil("the free place", () => Owned.skill3 < 0);

        // A skill that is dragged to its place is learned at once.
        Player.WaitUntil("presses to count", static () => !Pointer.IsResting);
        Pointer.MoveTo(Player.Find($"skill {TieYourLaces}").Object.FindBelow("thing")!.Get<Widget>()!);
        Player.Step();
        Pointer.Press();
        Player.Step();
        Pointer.MoveTo(Player.Find("place 3"));
        Player.Step(2);
        Pointer.Release();
        Player.WaitUntil("the skill again", () => Owned.skill3 == TieYourLaces);
    }

    [Fact]
    public void Whoever_has_reached_their_limit_becomes_somebody_better()
    {
        const int Stook = 2003;
        EnterLobby();
        Give(static account => account.units!.Add(new UnitObject { id = Stook, exp = 9000, limit = 6 }));
        UnitPromotionObject way = Promote(Stook);
        Assert.Null(ClientData.instance.GetUnit(Stook));
        Assert.Equal((0, 0), (ClientData.instance.GetUnit(way.promote)!.exp, ClientData.instance.GetUnit(way.promote)!.limit));
        Assert.Equal((1, 0), (ClientData.instance.userData!.gold, ClientData.instance.userData!.karma));
    }

    [Fact]
    public void Whoever_awakens_keeps_their_place_among_the_companions()
    {
        EnterLobby();
        UnitPromotionObject way = Promote(Friend);
        Player.Press("back");
        Player.WaitUntilGone("UnitTab_growth");
        Assert.True(Player.Sees(Caption.GetUnitTitle(way.promote)), "Somebody else is chosen in the list.");
    }

    [Fact]
    public void The_page_only_tells_about_companions_of_others_and_about_those_in_the_book()
    {
        const int Latch = 2000, Shingle = 2016;
        EnterLobby();
        ShownUnit theirs = new(ClientData.GetUnitData(Latch)!, new UnitObject { id = Latch, exp = 900, userID = "them" }, "them");
        Assert.True(UnitDetailPage.Open(theirs, [Latch]));
        Player.Find(Caption.GetLegionSkillNameByUnitID(Latch));
        Assert.DoesNotContain(new[] { "dismiss", "lock", "next" }, Player.Sees);
        Player.Press("back");
        AvatarObject look = new() { name = "Them", UID = "them", gender = 1, hairID = 2, faceID = 1, clothesID = 1 };
        Assert.True(UnitDetailPage.Open(new(ClientData.GetUnitData(1000)!, new() { id = 1000, userID = "them" }, "them", look), [1000]));
        Picture portrait = Player.Find("portrait").Object.FindBelow("picture")!.Get<Picture>()!;
        Player.WaitUntil("their own look", () => portrait.Texture == UnitPhoto.Of(look));
        Player.Press("back");

        UIFrameManager.GoURL("/unitlibrarylistpage/");
        Player.Write("search", Caption.GetUnitName(Shingle));
        Player.Press($"unit {Shingle}");
        Player.Press("next");
        Assert.NotEqual(Shingle, UIFrameManager.GetPage<UnitDetailPage>()!.Who!.Id);
        Assert.DoesNotContain(new[] { "dismiss", "lock" }, Player.Sees);
    }

    /// <summary>Gives what a promotion costs and one gold piece more, and leads a unit through it to their new page.</summary>
    private UnitPromotionObject Promote(int unit)
    {
        UnitPromotionObject way = ClientData.GetPromotionObject(unit)!;
        Give(account =>
        {
            (account.gold, account.karma) = (way.gold + 1, way.kp);
            account.items = [.. way.GetItems().Select(static item => new ObjectContainer { id = item.id, num = item.amount })];
        });
        foreach (string button in (string[])
            ["units", $"unit {unit}", "details", "UnitTab_growth", "Growth_promotion", "commit", "yes", "results", "welcome"])
            Player.Press(button);
        return way;
    }

    private Talent? Devotion => ClientData.instance.GetUnitTalent(Owned.Kind!.name);

    private static WeaponObject Forge(string name, int id = Sword) => new() { id = id, lv = 1, uuid = name, jewelry = [] };

    private UnitObject Owned => ClientData.instance.GetUnit(leader)!;
}
