/*
 * Checks how UIFrameManager opens, closes and leads back through pages. The constructor registers
 * the skin and adds a router, to which each test adds small pages: Sheet notes what it hears,
 * Place is a section, and CloseUp is one page used for changing topics. GoURL goes on to a page,
 * GoAside looks elsewhere and remembers the way back, and StepBack undoes one step. Further tests
 * cover stored sort directions, the cover shown while something waits, and the fading of closed
 * pages.
 */
using System.Collections;
using Vellmarch.Engine.Interface.Drawing;
using Vellmarch.Session.Storage;
using Vellmarch.Skin;
using Vellmarch.Tests.Client;

namespace Vellmarch.Tests.Ui;


public class PageTests : ClientTest
{
    private readonly UIFrameManager router;

    public PageTests()
    {
        GameSkin.Register();
        router = Scenes.Active.Add(new UIFrameManager());
    }

    /// <summary>
    /// Pages are matched by URL, and section is returned as positionURL, so tests can set both
    /// freely.
    /// </summary>
    private sealed class Sheet(string url, string section = "") : UIFramePage
    {
        public List<string> Heard { get; } = [];

        public override string URL => url;

        public override string positionURL => section;

        public override void OnOpen(string[] param)
        {
            base.OnOpen(param);
            Heard.Add(string.Join('|', param));
        }

        public override void OnClose()
        {
            base.OnClose();
            // OnClose must come after the object was switched off. The other text makes any
            // comparison with "closed" fail if the order is wrong.
            Heard.Add(Object.Active ? "closed too early" : "closed");
        }

        protected override void Build()
        {
        }
    }

    [Fact]
    public void An_address_opens_its_page_and_hands_it_the_rest()
    {
        Sheet quests = router.Add(new Sheet("/questpage/", "/questpage/")), second = router.Add(new Sheet("/questpage/other"));
        UIFrameManager.GoURL("/questpage/3/12+1");
        // Opening the same address again must reach the page a second time but be listed only
        // once. The third address lacks the slash in front, so it opens nothing and only leaves a
        // complaint.
        UIFrameManager.GoURL("/questpage/3/12+1");
        UIFrameManager.GoURL("questpage/");
        // The address is split at its slashes, so the first parameter is the empty text before the
        // leading one. The plus sign is passed on as it is.
        Assert.Equal(["|questpage|3|12+1", "|questpage|3|12+1"], quests.Heard);
        Assert.Empty(second.Heard);
        Assert.Equal(["/questpage/3/12+1"], UIFrameManager.GetAllOpeningURL);
        Assert.Contains(Complaints, static line => line.Contains("'questpage/'", StringComparison.Ordinal));

        // The short address closes the page although it was opened with a longer one. Afterwards
        // the page is still the active one and its address is still listed, so only OpenPages and
        // IsShown tell that it is closed.
        UIFrameManager.CloseURL("/questpage/");
        Assert.Equal("closed", quests.Heard[^1]);
        Assert.False(quests.IsShown());
        Assert.Same(quests, UIFrameManager.activePage);
        Assert.Contains("/questpage/3/12+1", UIFrameManager.GetAllOpeningURL);
        Assert.Empty(UIFrameManager.OpenPages);
    }

    /// <summary>
    /// Pages with the same key share a setting, as the two skill pages do. Where no key is set for
    /// a page, it is made from the address with underscores for slashes, with "filter" in front for
    /// the filter. Null means that there is no filter to store.
    /// </summary>
    [Theory]
    [InlineData("/unitlibrarylistpage/", "UnitLibSortKey", "UnitLibFilterKey")]
    [InlineData("/ownunitslistpage/", "UnitSortKey", "UnitFilterKey")]
    [InlineData("/purchaseskillpage/", "SkillSortKey", null)]
    [InlineData("/managefriendspage/", "FriendSortKey", null)]
    [InlineData("/changeteammatepage/", "_changeteammatepage_", "filter_changeteammatepage_")]
    [InlineData("/equipskillpage/", "SkillSortKey", null)]
    public void Pages_of_one_kind_share_their_settings(string url, string sort, string? filter) =>
        Assert.Equal((sort, filter), (PageSettings.SortFile(url), PageSettings.FilterFile(url)));

    [Fact]
    public void Directions_of_all_pages_live_side_by_side()
    {
        Sheet units = router.Add(new Sheet("/ownunitslistpage/")), friends = router.Add(new Sheet("/managefriendspage/"));
        Assert.False(units.listOrderIsAscending);
        units.listOrderIsAscending = true;
        friends.listOrderIsAscending = true;
        // All directions are kept in one flag, under the sort keys of the pages and not under
        // their addresses.
        Assert.Equal("""{"UnitSortKey":true,"FriendSortKey":true}""", ClientFlag.GetStr("PageListOrder"));
        // With the file gone, the next change must start from nothing. If the friends' entry came
        // back, the directions would have been taken from memory and not from the file.
        File.Delete(Path.Combine(Folders.Data, "ClientFlags", "PageListOrder"));
        units.listOrderIsAscending = false;
        Assert.Equal("""{"UnitSortKey":false}""", ClientFlag.GetStr("PageListOrder"));
    }

    private sealed class Place(string url) : SectionPage
    {
        public override string URL => url;

        protected override string TitleCaption => "";
    }

    [Fact]
    public void Closing_a_place_that_is_not_open_leaves_the_way_to_the_others()
    {
        // The bar at the foot is shown as long as a place is open. Closing "/b/", which never was,
        // must not hide it.
        Sheet bar = router.Add(new Sheet("/bottomicon/"));
        router.Add(new Place("/a/"));
        router.Add(new Place("/b/"));
        UIFrameManager.GoURL("/a/");
        UIFrameManager.CloseURL("/b/");
        Assert.True(bar.IsShown());
        UIFrameManager.CloseURL("/a/");
        Assert.False(bar.IsShown());
    }

    /// <summary>A page that can be used for one thing after the other.</summary>
    private sealed class CloseUp(string url) : CloseUpPage
    {
        public string Topic { get; private set; } = "";

        public int Returns { get; private set; }

        public override string URL => url;

        public void Open(string topic)
        {
            // Free comes before the new topic is set, because the bookmark for the earlier use
            // reads Topic and would otherwise lead back to the new one.
            UIFrameManager.Free(this);
            Topic = topic;
            UIFrameManager.GoURL(url);
        }

        public override void CatchUp() => Returns++;

        protected override Action Bookmark()
        {
            // The topic is copied into a local, as a lambda that read the property would see
            // whatever the page shows later.
            string topic = Topic;
            return () => Open(topic);
        }
    }

    private void GoBack(SectionPage place)
    {
        // The click handler is called directly, and the frames give the way back time to finish.
        place.BackButton.OnIconClick();
        Frames(20);
    }

    [Fact]
    public void Whatever_was_open_is_there_again_after_a_look_elsewhere_unless_the_player_goes_on()
    {
        Place stage = router.Add(new Place("/stage/")), letters = router.Add(new Place("/letters/")),
            market = router.Add(new Place("/market/"));
        CloseUp company = router.Add(new CloseUp("/company/"));
        UIFrameManager.GoURL("/stage/");
        company.Open("the second");
        // Each look aside puts away all that was open, here the stage together with the company
        // page on it.
        UIFrameManager.GoAside("/letters/");
        UIFrameManager.GoAside("/market/");
        Assert.Equal([market], UIFrameManager.OpenPages);
        // Whoever has come from there goes back.
        UIFrameManager.GoAside("/letters/");
        // The letters are already on the way back, so going there again returns to them and
        // forgets the market. One more step therefore leads to the stage and not to the market.
        Assert.Equal([letters], UIFrameManager.OpenPages);
        GoBack(letters);
        Assert.Equal([stage, company], UIFrameManager.OpenPages);
        // The company page comes back with its topic and is told to catch up once, although two
        // looks aside lay between.
        Assert.Equal(("the second", 1), (company.Topic, company.Returns));

        UIFrameManager.GoAside("/letters/");
        // GoURL gives up the remembered way, so going back from the market leads nowhere and the
        // market stays open.
        UIFrameManager.GoURL("/market/");
        GoBack(market);
        Assert.Equal([market], UIFrameManager.OpenPages);
    }

    [Fact]
    public void A_page_that_is_needed_for_something_else_is_as_it_was_afterwards()
    {
        Place stage = router.Add(new Place("/stage/"));
        CloseUp companion = router.Add(new CloseUp("/companion/")), list = router.Add(new CloseUp("/list/"));
        UIFrameManager.GoURL("/stage/");
        // Each round takes the companion page away from its former use, and the list that lay on
        // it has to wait with it.
        foreach (string who in (string[])["Latch", "Umbrit", "Stook"])
        {
            companion.Open(who);
            list.Open("behind " + who);
        }
        // The way back runs in reverse. The first step closes the list, and the second gives the
        // companion page back to the person before, together with that person's list. After the
        // last one only the stage is left.
        foreach (string who in (string[])["Stook", "Umbrit", "Latch"])
        {
            Assert.Equal([stage, companion, list], UIFrameManager.OpenPages);
            Assert.Equal((who, "behind " + who), (companion.Topic, list.Topic));
            UIFrameManager.StepBack();
            Assert.Equal([stage, companion], UIFrameManager.OpenPages);
            UIFrameManager.StepBack();
        }
        Assert.Equal([stage], UIFrameManager.OpenPages);
    }

    [Fact]
    public void A_page_that_waits_twice_leads_back_only_from_where_it_is_open()
    {
        Place stage = router.Add(new Place("/stage/")), letters = router.Add(new Place("/letters/"));
        CloseUp companion = router.Add(new CloseUp("/companion/")), list = router.Add(new CloseUp("/list/"));
        UIFrameManager.GoURL("/stage/");
        companion.Open("Latch");
        list.Open("behind Latch");
        companion.Open("Umbrit");
        // The companion page now waits twice: for Latch behind Umbrit, and for Umbrit behind the
        // letters.
        UIFrameManager.GoAside("/letters/");
        companion.Open("Stook");
        // This step ends only the use for Stook. It must stop at the letters, because Umbrit
        // belongs to the stage and comes back only when the letters are left.
        UIFrameManager.StepBack();
        Assert.Equal([letters], UIFrameManager.OpenPages);
        GoBack(letters);
        Assert.Equal([stage, companion], UIFrameManager.OpenPages);
        Assert.Equal("Umbrit", companion.Topic);
        // Back on the stage, the older bookmark is valid again and brings Latch with the list.
        UIFrameManager.StepBack();
        Assert.Equal([stage, companion, list], UIFrameManager.OpenPages);
        Assert.Equal("Latch", companion.Topic);
    }

    [Fact]
    public void A_chosen_tab_ends_all_looks_around_in_its_section()
    {
        Place home = router.Add(new Place("/home/")), market = router.Add(new Place("/market/"));
        CloseUp titles = router.Add(new CloseUp("/titles/")), profile = router.Add(new CloseUp("/profile/"));
        TabRow tabs = new(100, [new TabLink("/shelf/", "")]);
        market.Children.Add(tabs);
        UIFrameManager.GoURL("/home/");
        UIFrameManager.GoAside("/market/");
        titles.Open("all");
        UIFrameManager.GoAside("/market/2");
        titles.Open("all");
        profile.Open("own");
        titles.Open("all");
        UIFrameManager.GoAside("/market/3");
        // The chosen tab must drop all bookmarks that the visits to the market have gathered. One
        // step back from the titles then leaves the bare market and not an earlier use of the
        // titles or the profile. The way home is older than the section and must survive.
        tabs.Chosen!(0);
        titles.Open("all");
        UIFrameManager.StepBack();
        Assert.Equal([market], UIFrameManager.OpenPages);
        GoBack(market);
        Assert.Equal([home], UIFrameManager.OpenPages);
    }

    [Fact]
    public void The_cover_stays_as_long_as_anybody_waits_and_goes_with_a_routine_that_is_ended()
    {
        ConnectingPage cover = router.Add(new ConnectingPage());
        IDisposable first = Waiting.Cover();
        Panel page = Scenes.Active.Add(new Panel());
        // The routine must reach its own cover before the first one is let go, as no frame passes
        // in between.
        page.StartRoutine("ask", Ask());
        first.Dispose();
        // Letting go twice must count once. Otherwise the second call would take away the hold of
        // the routine, and the cover would vanish too early.
        first.Dispose();
        Assert.True(cover.IsShown());
        // Hiding the panel ends its routine, which disposes the using inside it. The wait of 100
        // seconds is far from over, so only this can remove the cover.
        page.Hide();
        Frames(2);
        Assert.False(cover.IsShown());

        static IEnumerator Ask()
        {
            using IDisposable wait = Waiting.Cover();
            yield return Wait.Seconds(100);
        }
    }

    [Fact]
    public void A_closed_page_fades_while_it_may_open_again()
    {
        ConnectingPage busy = router.Add(new ConnectingPage());
        UIFrameManager.GoURL("/connecting/");
        Frames(5);
        Composition.Build();
        UIFrameManager.CloseURL("/connecting/");
        Frames(1);
        // The page counts as closed at once, while its quads are still drawn for the fading.
        Assert.False(busy.IsShown());
        Composition.Build();
        int leaving = Composition.Quads;
        Assert.True(leaving > 0);
        UIFrameManager.GoURL("/connecting/");
        Frames(5);
        Composition.Build();
        // The page was opened again in the middle of its fading. An equal number of quads shows
        // that it is drawn once, without a fading copy beside it, and its alpha must be back at 1.
        Assert.Equal(leaving, Composition.Quads);
        Assert.Equal(1, busy.Alpha);
        UIFrameManager.CloseURL("/connecting/");
        Frames(5);
        Composition.Build();
        // After a closing that nothing interrupts, five frames are enough for the last quad to go.
        Assert.Equal(0, Composition.Quads);
    }
}
