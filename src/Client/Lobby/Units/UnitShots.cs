using Vellmarch.Client.App;
using Vellmarch.Client.Lobby.Home;
using Vellmarch.Shared.Tables.Battle;

namespace Vellmarch.Client.Lobby.Units;

/// <summary>Pictures of the pages about units.</summary>
public static class UnitShots
{
    private const int Vernier = 2002, Umbrit = 2001, Stook = 2003, Tuppit = 2039, Latch = 2000, Leader = 0, Somebody = 2030;

    [AddsShots]
    public static void Register()
    {
        Shots.Add("unit-status", () => ShowUnit(Vernier, 0));
        Shots.Add("unit-greeting", () => ShowUnit(Vernier, 0, static () => UnitDetailPage.Open(ShownUnit.Own(Vernier)!)));
        Shots.Add("unit-level", () => ShowUnit(Vernier, 1, static () => UIFrameManager.GetPage<UpgradePage>()!.AimFor(40)));
        Shots.Add("unit-level-done", new Shot(() => ShowUnit(Vernier, 1, static () =>
        {
            UnitDetailPage page = UIFrameManager.GetPage<UnitDetailPage>()!;
            page.Unit.exp = page.Unit.GetLevelExp(40) + 900;
            page.OpenTab(1);
            page.Celebrate();
        })) { Settle = 0.6f });
        Shots.Add("unit-unmet", () => ShowUnit(Latch, 0, static () => UnitDetailPage.Open(ShownUnit.InLibrary(2038)!)));
        Shots.Add("unit-level-end", () => ShowUnit(Latch, 1));
        Shots.Add("unit-notes", () => ShowWay<TemperamentPage>(static page =>
        {
            page.Choose(TemperamentType.Atk, 25);
            page.Choose(TemperamentType.Crit, 8);
        }));
        Shots.Add("unit-devotion", () => ShowWay<DevotionPage>(static page =>
            page.Mark(ClientData.Tables.Talents.GetTalentTree("sharp", DevotionTalentType.tpPower)![0].child[0])));
        Shots.Add("unit-gift", () => ShowUnit(Somebody, 0, static () => DetailInfoPage.Open(
            UIFrameManager.GetPage<UnitStatusPage>()!.Object.GetAllBelow<SkillSlip>().First(),
            SkillDetails.OfGift(ClientData.GetUnitData(Somebody)!), whilePointedAt: false)));
        Shots.Add("unit-nature", () => ShowUnit(Vernier, 2, static () => DetailInfoPage.Open(
            UIFrameManager.GetPage<UnitArmsPage>()!.Object.GetAllBelow<SkillSlip>().First(),
            SkillDetails.OfNature(ClientData.GetUnitData(Vernier))!, whilePointedAt: false)));
        Shots.Add("unit-promotion", () => ShowWay<TransferPage>(unit: Stook));
        Shots.Add("unit-promotion-skills", () => ShowWay<TransferPage>(
            static page => page.Object.FindBelow("views")!.Get<ChoiceRow<Chip>>()!.Choose(1), Stook));
        Shots.Add("unit-promotion-ask", () => ShowWay<TransferPage>(static page =>
        {
            UIFrameManager.ins!.Add(new MessagePage(Message.URL));
            page.Object.FindBelow("commit")!.Get<Button>()!.Click();
        }, Tuppit));
        Shots.Add("unit-arms", () => ShowUnit(Umbrit, 2));
        Shots.Add("unit-stories", () => ShowUnit(Latch, 3));
        Shots.Add("unit-sympathy", () => ShowUnit(Leader, 4));
        Shots.Add("library", () => Show(new UnitLibraryPage(), static _ => { }));
        Shots.AddPage("details", "/teampage/", "details");
        Shots.AddPage("hand-out", "/teampage/", "details", "UnitTab_arms", "change weapon");
        Shots.AddPage("teach", "/teampage/", "details", "UnitTab_arms", "change skills");
        foreach (string tab in (string[])["growth", "arms", "stories", "sympathy"])
            Shots.AddPage($"details-{tab}", "/teampage/", "details", $"UnitTab_{tab}");
        Shots.Add("library-search", () => Show(new UnitLibraryPage(), static page => page.Find("st")));
        Shots.Add("choose-place", () => Choose(static () => Purposes.Place(TeamKind.Quests, 0), Vernier));
        Shots.Add("choose-supporter", () => Choose(static () => Purposes.Place(TeamKind.Quests, 11)));
        Shots.Add("choose-key", () => Choose(static () => Purposes.LimitKey(21), Vernier));
        Shots.Add("choose-locks", () => Choose(static () => Purposes.Locks, 2000, 2003));
        Shots.Add("choose-books", () => Choose(static () => Purposes.Growth("/unitupgradepage/"), 2003));
        Shots.Add("choose-dismiss", () => Choose(static () => Purposes.Dismissal, 2003, 2011, 2019, 2001, 2023, 2031, 2039));
        Shots.Add("team", () => Show(new EditTeamPage(), static page => page.ChoosePlace(2)));
        foreach (TeamView view in (TeamView[])[TeamView.Values, TeamView.Skills])
            Shots.Add($"team-{view}".ToLowerInvariant(), () => Show(
                new EditTeamPage(), page => page.Object.FindBelow("views")!.Get<ChoiceRow<Chip>>()!.Choose((int)view)));
        Shots.Add("team-arena", () => Show(new EditTeamPage(), static _ => EditTeamPage.Open(TeamKind.Arena)));
        Shots.Add("team-castles", () => Show(new EditTeamPage(), static _ =>
        {
            TeamCommits.Set(TeamKind.GuildWar, 0, TeamKind.Quests[ClientData.instance.userData, UserDataObject.Selected]);
            TeamCommits.Select(TeamKind.GuildWar, 1);
            EditTeamPage.Open(TeamKind.GuildWar, 0);
        }));
        Shots.Add("team-legion", () => Show(new EditTeamPage(), static page =>
        {
            EditTeamPage.Open(TeamKind.Legion, 2);
            page.Object.FindBelow("views")!.Get<ChoiceRow<Chip>>()!.Choose((int)TeamView.Values);
        }));
        Shots.Add("team-carried", Carry);
        Shots.Add("team-states", ShowTeams);
        Shots.Add("notice", new Shot(() => Show(new EditTeamPage(), static _ => Notice.Show(Caption.Get("Team_kept")))) { Settle = 0.6f });
    }

    private static IEnumerator ShowUnit(int id, int tab, Action? then = null)
    {
        UIFrameManager router = Open();
        UnitDetailPage.AddTo(router);
        UnitDetailPage page = UIFrameManager.GetPage<UnitDetailPage>()!;
        page.Neighbours = [.. ClientData.instance.userData!.units!.Select(static unit => unit.id)];
        page.Setup(ShownUnit.Own(id)!);
        UIFrameManager.GoURL(page.URL);
        page.OpenTab(tab);
        yield return null;
        then?.Invoke();
    }

    private static IEnumerator Show<TPage>(TPage page, Action<TPage> then) where TPage : UIFramePage
    {
        Open().Add(page);
        UIFrameManager.GoURL(page.URL);
        yield return null;
        then(page);
    }

    private static IEnumerator Choose(Func<Purpose> purpose, params int[] chosen)
    {
        Open();
        SelectListPage.Open(purpose());
        yield return null;
        UIFrameManager.GetPage<SelectListPage>()!.Choose(chosen);
    }

    /// <summary>Shows a unit that is being dragged from the list to a place.</summary>
    private static IEnumerator Carry()
    {
        yield return Show(new EditTeamPage(), static _ => { });
        yield return null;
        EditTeamPage page = UIFrameManager.GetPage<EditTeamPage>()!;
        Pointer.MoveTo(page.Object.FindBelow($"unit {Latch}")!.Get<Widget>()!);
        yield return null;
        Pointer.Press();
        yield return null;
        Pointer.MoveTo(page.Object.FindBelow("place 1")!.FindBelow("behind")!.Get<Widget>()!);
        yield return null;
    }

    /// <summary>Shows a team that is free, and one that holds a stage.</summary>
    private static IEnumerator ShowTeams()
    {
        Open();
        Scenes.Active.Add(new Backdrop());
        TeamRow[] rows = [new(), new()];
        for (int i = 0; i < rows.Length; i++)
        {
            Scenes.Active.Add(new PaperPanel
            {
                Width = 1232, Height = 214, Position = new Vector2(0, 120 - i * 240), Children = { rows[i] },
            });
        }
        UserDataObject account = ClientData.instance.userData!;
        (account.suppressTeam, account.suppressComplete) = (new() { ["t0"] = [Vernier, Latch] }, new() { ["5101"] = [2, 0, -1] });
        (rows[0].Chosen, rows[1].Kind) = (11, TeamKind.Suppression);
        foreach (TeamRow row in rows)
            row.RefreshCards(0);
        yield break;
    }

    private static IEnumerator ShowWay<TPage>(Action<TPage>? then = null, int unit = Vernier) where TPage : GrowthPage
    {
        yield return ShowUnit(unit, 1);
        UIFrameManager.CloseURL("/unitupgradepage/");
        TPage page = UIFrameManager.GetPage<TPage>()!;
        UIFrameManager.GoURL(page.URL);
        then?.Invoke(page);
    }

    /// <summary>Opens the lobby with an account that is a month old.</summary>
    internal static UIFrameManager Open()
    {
        UIFrameManager router = ListShots.MakeWorld();
        ClientData.Tables.SetupStaticUnitPromotionData();
        ClientData.instance.AvatarData = new AvatarObject
        {
            name = "Wilhelmina Ashdown", gender = 0, faceID = 2, hairID = 5, hairColorID = 3, clothesID = 4, eyesColorID = 2,
        };
        UserDataObject account = ClientData.instance.userData!;
        (account.gold, account.gem, account.karma) = (128450, 326, 745);
        account.units!.Add(new UnitObject { id = Leader, exp = 31000 });
        UnitObject shown = account.units.Find(static unit => unit.id == Vernier)!;
        (shown.exp, shown.limit, shown.weapon, shown.defender) = (26000, 3, "a", 2036);
        shown.musicNote = [new() { id = TemperamentType.HP, amount = 40 }, new() { id = TemperamentType.Atk, amount = 60 },
            new() { id = TemperamentType.Hit, amount = 100 }];
        account.equipments = new()
        {
            [$"{Vernier}"] = [new WeaponObject { uuid = "a", id = 215, lv = 12 }],
            [$"{Tuppit}"] = [new WeaponObject { uuid = "c", id = ClientData.GetUnitData(Tuppit)!.weapon, lv = 40 }],
            [$"{Umbrit}"] = [new WeaponObject { uuid = "b", id = 214, lv = 8, jewelry = [41, 46, -1] }],
        };
        account.units.Find(static unit => unit.id == Umbrit)!.weapon = "b";
        foreach (ObjectContainer item in account.items!)
            item.num = 1 + item.num % 43;
        account.team = new() { ["t0"] = [Latch, Vernier, 2016, 2044] };
        account.arenaPVPTeam = new() { ["t0"] = [Vernier, 2044, 2036] };
        account.legionTeam = new() { ["t0"] = [Vernier, Latch, -1, 2044, 2036], ["t1"] = [2016] };
        UnitObject veteran = account.units.Find(static unit => unit.id == Latch)!;
        (veteran.exp, veteran.locked) = (veteran.GetLevelExp(veteran.GetMaxLv()), true);
        account.units.Find(static unit => unit.id == 2036)!.vanguard = Vernier;
        new SupportLinks(account, holdsAreas: false).Refresh();
        account.unitsLibrary = [.. account.units.Where(static unit => unit.id % 3 != 1).Select(static unit => new UnitLibraryObj
        {
            id = unit.id, maxLimit = unit.limit,
        })];
        account.talentList =
        [
            new Talent
            {
                unitName = shown.Kind!.name ?? "", devotionPoint = 64, tpPower = 14, tpMage = 9, tpDefence = 4,
                talent =
                    [new TalentInfo { id = 1, abilityType = Property.Attack }, new TalentInfo { id = 1, abilityType = Property.MaxHP }],
            },
        ];
        account.sympathy = [.. Abilities.InBattle.Take(7).Select(static (entry, i) => new SympathyStatus
        {
            property = entry.Value, value = 34 - 4 * i,
            providerList = [new() { unitID = 2002, value = 14 - i }, new() { unitID = 2036, value = 11 - 2 * i },
                new() { unitID = 2016, value = 9 - i }],
        })];
        router.Add(new TopStatePage());
        UIFrameManager.GoURL("/topstate/");
        return router;
    }
}
