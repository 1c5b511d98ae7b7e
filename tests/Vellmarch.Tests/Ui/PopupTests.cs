using Vellmarch.Engine.Testing;
using Vellmarch.Skin;
using Vellmarch.Skin.Widgets;
using Vellmarch.Tests.Session;

namespace Vellmarch.Tests.Ui;

/// <summary>Windows and hints that open over lists, used as a player would use them.</summary>
public class PopupTests : DataTest
{
    private readonly Driver player = new();

    public PopupTests()
    {
        GameSkin.Register();
        Scenes.Active.Add(new UIFrameManager());
        LoadClasses("""[{"id":1,"cluster":4},{"id":2,"cluster":3}]""");
    }

    private sealed class List : UIFramePage
    {
        public override string URL => "/ownunitslistpage/";

        protected override void Build()
        {
        }
    }

    [Fact]
    public void A_filter_gives_back_what_is_off_and_what_is_on()
    {
        List<FilterComponent>? hidden = null, shown = null;
        List<FilterComponent> before = [new(FilterUtility.TypeUnit.Element, 2), new(FilterUtility.TypeUnit.Gender, 1)];
        Open();
        player.Press("Element 5");
        player.Press("Rare 1");
        player.Press("Rare 1");
        player.Press("ok");
        Assert.Equal(
            [new(FilterUtility.TypeUnit.Gender, 1), new(FilterUtility.TypeUnit.Element, 2), new(FilterUtility.TypeUnit.Element, 5)],
                hidden);
        Assert.Equal(5 + 5, shown!.Count);
        Assert.Equal(2, before.Count);

        Open();
        player.Press("hide all");
        player.Tap(Keys.Back);
        Assert.False(player.Sees("ok"));
        Assert.Equal(3, hidden!.Count);

        Open();
        player.Press("show all");
        player.Press("ok");
        Assert.Equal([new(FilterUtility.TypeUnit.Gender, 1)], hidden);
        Assert.Equal(5 + 7, shown.Count);

        void Open() => FilterPanel.Open(
            before, (off, on) => (hidden, shown) = (off, on), [FilterUtility.TypeUnit.Rare, FilterUtility.TypeUnit.Element]);
    }

    [Fact]
    public void One_switch_turns_a_whole_kind()
    {
        List<FilterComponent>? hidden = null;
        FilterPanel.Open([new(FilterUtility.TypeUnit.Rare, 3)], (off, _) => hidden = off, [FilterUtility.TypeUnit.Rare]);
        player.Press("all");
        player.Press("ok");
        Assert.Empty(hidden!);
        FilterPanel.Open([], (off, _) => hidden = off, [FilterUtility.TypeUnit.Rare]);
        player.Press("all");
        player.Press("ok");
        Assert.Equal(5, hidden!.Count);
    }

    [Fact]
    public void The_wheel_leads_to_the_last_kind()
    {
        List<FilterComponent>? hidden = null;
        FilterPanel.Open([], (off, _) => hidden = off);
        player.Step(20);
        Assert.False(player.Sees("Temperament 2"));
        player.Press("Temperament 2");
        player.Press("ok");
        Assert.Equal([new(FilterUtility.TypeUnit.Temperament, 2)], hidden);
    }

    [Fact]
    public void A_sort_counts_only_when_the_player_agrees()
    {
        SortComponent sort = new("item", 1, SortComponent.Ascending, [1, 2, 3]) { show = [true, true, false] };
        int told = 0;
        SortPanel.Open(sort, _ => told++);
        Assert.Null(SceneObject.Find("key 3"));
        player.Press("key 2");
        player.Press("order");
        player.Press("cancel");
        Assert.Equal((1, SortComponent.Ascending, 0), (sort.sortIndex, sort.order, told));
        SortPanel.Open(sort, _ => told++);
        player.Press("key 2");
        player.Press("order");
        player.Press("ok");
        Assert.Equal((2, SortComponent.Descending, 1), (sort.sortIndex, sort.order, told));
    }

    [Fact]
    public void A_page_keeps_the_key_that_was_chosen_for_it()
    {
        List page = UIFrameManager.ins!.Add(new List());
        UISortingPage sorting = UIFrameManager.GetOrAddPage<UISortingPage>()!;
        int back = 0;
        sorting.Setup(page, "Seniority", () => back++);
        UIFrameManager.GoURL("/sortingpage/friends");
        Assert.Null(SceneObject.Find("ID"));
        player.Step(10);
        Pointer.Click(SceneObject.Find("LimitBreak")!.Get<Widget>()!);
        player.Step(2);
        Assert.True(sorting.IsShown());
        player.Press("order");
        player.Press("Level");
        Assert.Equal(("Level", true, 1, false), (page.sortingKey, page.listOrderIsAscending, back, sorting.IsShown()));
    }

    [Fact]
    public void A_list_hears_of_each_choice_in_its_filter()
    {
        List<int> stars = [4], kinds = [];
        bool hidesFull = false;
        UIFrameManager.GetOrAddPage<UIFilterPage>()!.SetUp(stars, kinds, false, false, (_, _, full, _) => hidesFull = full, [11, 12]);
        UIFrameManager.GoURL("/filterpage/weapon");
        player.Press("Rare_5");
        player.Press("Rare_4");
        Chip all = SceneObject.Find("kinds")!.FindBelow("all")!.Get<Chip>()!;
        player.Press(all);
        Assert.Equal("11 12", string.Join(' ', kinds));
        player.Press(all);
        player.Press("WeaponType_12");
        Assert.False(all.IsOn);
        player.Press("hide full");
        Assert.Null(SceneObject.Find("WeaponType_21"));
        Assert.Null(SceneObject.Find("hide missing"));
        player.Press("done");
        Assert.Equal(("5", "12", true), (string.Join(' ', stars), string.Join(' ', kinds), hidesFull));
    }

    [Fact]
    public void A_card_tells_more_until_it_is_pressed_again()
    {
        LoadCaptions("""{"Item_1":"Can of Oil","Item_Info_1":"Restores oil.","DetailInfo_Own_Num":"You have {0}"}""");
        Account("""{"items":[{"id":1,"num":4}]}""");
        CommonlyCard card = Scenes.Active.Add(new CommonlyCard());
        card.Setup(new CommonlyObject("item", 1, 1));
        player.Press("goods");
        Assert.True(player.Sees("You have 4") && player.Sees("Restores oil."));
        player.Press("goods");
        Assert.False(DetailInfoPage.IsOpening);
        player.Press("goods");
        player.Tap(Keys.Back);
        Assert.False(DetailInfoPage.IsOpening);

        // The keys beside the card stay free, and the slip never eats more than one press.
        player.Press("goods");
        Widget slip = SceneObject.Find("details")!.Get<Widget>()!;
        Assert.True(slip.WorldBox.Bottom > card.WorldBox.Top);
        player.Press(slip);
        Assert.False(DetailInfoPage.IsOpening);

        // Arrows reach what it covers.
        Widget covered = Scenes.Active.Add(new GoldButton { Position = slip.Position, Clicked = static () => { } });
        foreach (Key key in (Key[])[Key.Up, Key.Down, Key.Enter])
            player.Tap(key);
        Assert.True(DetailInfoPage.IsOpening && slip.WorldBox.Contains(covered.TouchPoint));
        player.Tap(Key.Up);
        Assert.Equal((covered, false), (KeyFocus.Current, DetailInfoPage.IsOpening));
    }

    [Fact]
    public void Things_explain_themselves_while_the_pointer_rests_on_them_or_when_they_are_asked()
    {
        Button thing = Scenes.Active.Add(new Button
        {
            Width = 80, Height = 80, Parts = { new Explains(static () => new("Lamp", "", "Still warm.")) },
        });
        Pointer.MoveTo(400, 0);
        player.Step();
        Point(thing, 0.3f);
        Assert.False(DetailInfoPage.IsOpening);
        player.Wait(0.5f);
        Assert.True(player.Sees("Still warm."));
        Pointer.MoveTo(400, 0);
        player.Step(2);
        Assert.False(DetailInfoPage.IsOpening);

        Point(thing, 0.1f);
        Pointer.Press(PointerButton.Second);
        Pointer.Release(PointerButton.Second);
        player.Step(2);
        Pointer.MoveTo(400, 0);
        player.Step(2);
        Assert.True(DetailInfoPage.IsOpening);
        player.Tap(Keys.Back);
        Assert.False(DetailInfoPage.IsOpening);

        Point(thing, 0.1f);
        Pointer.Press();
        player.Wait(0.7f);
        Pointer.Release();
        player.Step(2);
        Assert.True(DetailInfoPage.IsOpening);

        void Point(Widget widget, float seconds)
        {
            Pointer.MoveTo(widget);
            player.Wait(seconds);
        }
    }

    [Fact]
    public void Companions_who_come_again_break_their_limits()
    {
        // The third one has found no bed.
        Account("""{"units":[{"id":1},{"id":2}]}""");
        GiftContent[] rewards =
            [Unit(1), Unit(1), Unit(1), Unit(2), Unit(2), Unit(3), new() { type = "gold", amount = 5 }, new() { type = "riddle" }];
        List<RewardEntry> entries = RewardEntry.Of(rewards, new Belongings(new Dictionary<int, int> { [1] = 4 }, new HashSet<int> { 1 }));
        Assert.Equal("5 6 6full 0new 1new 0fullnew 0",
            string.Join(' ', entries.Select(static entry => $"{entry.Limit}{(entry.IsFull ? "full" : "")}{(entry.IsNew ? "new" : "")}")));

        static GiftContent Unit(int id) => new() { type = "unit", value = id, amount = 1 };
    }

    [Fact]
    public void Notices_of_a_battle_leave_by_themselves()
    {
        TipsHintBox notice = Scenes.Active.Add(new TipsHintBox { seq_id = 3 }), box = Scenes.Active.Add(new TipsHintBox
        {
            blockCtrl = true,
        });
        GlobalStates.currentMode = GlobalStates.Mode.StageMode;
        notice.Open();
        box.Open();
        Assert.True(StageHold.IsHeld);
        player.Wait(3.9f);
        Assert.True(notice.IsShown());
        player.Wait(1);
        Assert.False(notice);
        Assert.True(box.IsShown());
        box.OnClick();
        Assert.False(box.IsShown() || StageHold.IsHeld);
        GlobalStates.currentMode = GlobalStates.Mode.InitMode;
    }
}
