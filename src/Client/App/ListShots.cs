using Vellmarch.Client.Stories.Lessons;

namespace Vellmarch.Client.App;

/// <summary>Screenshots of lists, of tabs, and of everything that pops up over them, with the world's own goods and units.</summary>
public static class ListShots
{
    private const int Goods = 500;

    [AddsShots]
    public static void Register()
    {
        Shots.Add("list", () => Show("/samplepage/goods", static page => page.Goods.ScrollTo(Goods / 2)));
        Shots.Add("tabs", () => Show("/samplepage/units"));
        Shots.Add("list-empty", () => Show("/samplepage/nothing"));
        Shots.Add("list-details", () => Show("/samplepage/goods", static page => page.Press(8)));
        Shots.Add("filter-units", () => Show("/samplepage/units", static _ => FilterPanel.Open(
            [new(FilterUtility.TypeUnit.Element, 2), new(FilterUtility.TypeUnit.cluster, 4), new(FilterUtility.TypeUnit.Rare, 1)],
            static (_, _) => { })));
        foreach (string kind in (string[])["skill", "unit", "weapon"])
            Shots.Add("filter-" + kind, () => Show("/samplepage/goods", _ => Filter(kind)));
        foreach (string kind in (string[])["units", "friends", "library", "skills", "skillslib", "weapons", "guilds", "branchQuest"])
            Shots.Add("sort-" + kind, () => Show("/samplepage/units", page => Sort(kind, page)));
        Shots.Add("sort-goods", () => Show("/samplepage/goods", static _ => SortPanel.Open(
            new("jewelry", 1, SortComponent.Descending, SortUtility.GetBasicSortList("jewelry")), static _ => { })));
        Shots.Add("rewards", () => Show("/samplepage/goods", static _ => OpenRewards()));
        Shots.Add("acquired", () => Show("/samplepage/goods", static _ => AcquirePanel.Open(
            ["Back from the mill", "Nobody was hurt, and somebody found a cheese."],
            [.. SampleList.AllGoods.Where(static goods => goods.type == "item").Take(7)])));
        Shots.Add("tips", ShowTips);
    }

    private static IEnumerator Show(string url, Action<SampleList>? then = null)
    {
        UIFrameManager router = MakeWorld();
        router.Add(new SampleSection());
        foreach (TabLink tab in SampleSection.Tabs)
            router.Add(new SampleList(tab.URL));
        UIFrameManager.GoURL(url);
        // The list knows its size and its cells from the first frame on.
        yield return null;
        if (router.Pages.OfType<SampleSection>().First().ActiveTab is SampleList list)
            then?.Invoke(list);
    }

    /// <summary>Reads the tables and makes an account that has met all units and is in the middle of the story.</summary>
    internal static UIFrameManager MakeWorld()
    {
        ClientData.Tables.SetupMasterData();
        Teacher.KnowAll();
        ClientData.instance.UserData = new UserDataObject
        {
            units = [.. (ClientData.GetUnitDataList() ?? Enumerable.Empty<UnitDataObject>()).Where(static row => row.order > 0)
                .Select(static (row, i) => new UnitObject { id = row.id, exp = i * 731 % 40000, limit = i % 4 })],
            unitCap = 120,
            teamCap = 5,
            team = new() { ["t0"] = [2001, 2002, 2036, 2044] },
            questComplete = new() { ["1"] = [17, 7, 7, 7, 7, 7, 3], ["2"] = [5, 7, 1, 1] },
            questProgress = new() { ["1"] = 6, ["2"] = 3 },
            items = [.. SampleList.AllGoods.Where(static goods => goods.type == "item")
                .Select(static goods => new ObjectContainer { id = goods.id, num = goods.amount })],
        };
        return Scenes.Active.Add(new UIFrameManager());
    }

    private static void Filter(string kind)
    {
        UIFrameManager.GetOrAddPage<UIFilterPage>()!.SetUp(
            [3, 4, 5], [1, 4, 5, 11, 21, 22, 41], setNoShowLv: true, setNoShowNotHave: false, null);
        UIFrameManager.GoURL($"/filterpage/{kind}");
    }

    private static void Sort(string kind, UIFramePage page)
    {
        page.sortingKey = "Level";
        UISortingPage.Open(page, kind, null);
    }

    private static void OpenRewards()
    {
        RewardResultPage page = UIFrameManager.GetOrAddPage<RewardResultPage>()!;
        List<GiftContent> rewards =
        [
            .. new[] { 2036, 2001, 2002, 2001 }.Select(static id => new GiftContent { type = "unit", value = id, amount = 1 }),
            new() { type = "gold", amount = 12000 }, new() { type = "gem", amount = 30 },
            .. SampleList.AllGoods.Where(static (_, i) => i % 37 == 0).Select(static goods => new GiftContent
            {
            type = goods.type, value = goods.id, amount = goods.amount,
            }),
        ];
        Belongings before = new(new Dictionary<int, int> { [2036] = 6, [2001] = 1 }, new HashSet<int> { 2036, 2001 });
        page.Setup(RewardEntry.Of(rewards, before), hint: "Everything else lies in the armoury.");
        UIFrameManager.GoURL(page.URL);
    }

    private static IEnumerator ShowTips()
    {
        Scenes.Active.Add(new Backdrop());
        Panel ground = Scenes.Active.Add(new Panel());
        GlobalStates.currentMode = GlobalStates.Mode.StageMode;
        for (int i = 1; i <= 3; i++)
        {
            TipsHintBox notice = new() { seq_id = i, Position = new Vector2(-390, 250) };
            ground.Children.Add(notice);
            notice.Setup(TipsHintBox.DisplayType.PSkill, i, isEnemy: i == 2);
            notice.Open();
        }
        TipsHintBox box = new() { Position = new Vector2(0, -200) };
        ground.Children.Add(box);
        box.Setup(TipsHintBox.DisplayType.Class, 1);
        box.Open();
        yield break;
    }

    /// <summary>A section as pages of the lobby have them.</summary>
    private sealed class SampleSection : TabPage
    {
        public static readonly TabLink[] Tabs =
        [
            new("/samplegoods/", "Place_market", "goods"), new("/sampleunits/", "Place_units", "units"),
            new("/samplenothing/", "Place_guild", "nothing"),
        ];

        public override string URL => "/samplepage/";

        public override IReadOnlyList<TabLink> AllTabs => Tabs;

        protected override string TitleCaption => "Place_armory";
    }

    private sealed class SampleList(string url) : UIFramePage
    {
        private const float ListWidth = 1168, Rim = 20;

        public static IEnumerable<CommonlyObject> AllGoods =>
            (ClientData.Tables.staticItemData ?? Enumerable.Empty<ItemDataObject>())
                .Select(static (row, i) => new CommonlyObject("item", row.id, 1 + i * 37 % 250));

        public override string URL => url;

        public RecordList<CommonlyObject, CommonlyCard> Goods { get; private set; } = null!;

        private RecordList<UnitObject, PortraitCard> Units { get; set; } = null!;

        public override void OnOpen(string[] param)
        {
            Units.SetShown(URL.Contains("units"));
            Goods.SetShown(!Units.Object.Active);
            CommonlyObject[] all = [.. AllGoods];
            Goods.Records = URL.Contains("goods") ? [.. Enumerable.Range(0, ListShots.Goods).Select(i => all[i % all.Length])] : [];
            Units.Records = URL.Contains("units") ? ClientData.instance.userData?.units ?? [] : [];
            base.OnOpen(param);
        }

        public void Press(int place) => Goods.Shown.ElementAt(place).Cell.Object.FindBelow("goods")!.Get<Button>()!.Click();

        protected override void Build()
        {
            Depth = 20;
            Children.Add(new LacquerPanel
            {
                Name = "list", Width = ListWidth + 2 * Rim, Parts = { Anchor.Upright(SectionPage.SheetTop, SectionPage.SheetFoot) },
                Children =
                {
                    (Goods = new(
                        new(126, 146, PerLine: 9), static () => new CommonlyCard { IsOnLacquer = true },
                        static (card, goods) => card.Setup(goods))
                    {
                        Width = ListWidth, Ground = Palette.Petrol,
                        Parts = { InSheet() }, Empty = { Text = "Nothing here yet. The road will change that." },
                    }),
                    (Units = new(new(141, 180, PerLine: 8), static () => new PortraitCard(), Fill)
                    {
                        Width = ListWidth, Ground = Palette.Petrol,
                        Parts = { InSheet() },
                    }),
                },
            });
        }

        private static Anchor InSheet() => Anchor.Upright(SectionPage.SheetTop + Rim, SectionPage.SheetFoot + Rim);

        private static void Fill(PortraitCard card, UnitObject unit)
        {
            card.ShowFace(unit.id, owner: null);
            (card.UnitName, card.Level) = (unit.GetLocalName(), unit.GetLv());
            (card.Element, card.Family, card.Stars) = (unit.GetElement(), unit.Kind?.GetCluster() ?? 0, unit.Kind?.rare ?? 1);
        }
    }
}
