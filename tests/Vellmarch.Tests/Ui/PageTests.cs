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
        UIFrameManager.GoURL("/questpage/3/12+1");
        UIFrameManager.GoURL("questpage/");
        Assert.Equal(["|questpage|3|12+1", "|questpage|3|12+1"], quests.Heard);
        Assert.Empty(second.Heard);
        Assert.Equal(["/questpage/3/12+1"], UIFrameManager.GetAllOpeningURL);
        Assert.Contains(Complaints, static line => line.Contains("'questpage/'", StringComparison.Ordinal));

        UIFrameManager.CloseURL("/questpage/");
        Assert.Equal("closed", quests.Heard[^1]);
        Assert.False(quests.IsShown());
        Assert.Same(quests, UIFrameManager.activePage);
        Assert.Contains("/questpage/3/12+1", UIFrameManager.GetAllOpeningURL);
        Assert.Empty(UIFrameManager.OpenPages);
    }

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
        Assert.Equal("""{"UnitSortKey":true,"FriendSortKey":true}""", ClientFlag.GetStr("PageListOrder"));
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
        Sheet bar = router.Add(new Sheet("/bottomicon/"));
        router.Add(new Place("/a/"));
        router.Add(new Place("/b/"));
        UIFrameManager.GoURL("/a/");
        UIFrameManager.CloseURL("/b/");
        Assert.True(bar.IsShown());
        UIFrameManager.CloseURL("/a/");
        Assert.False(bar.IsShown());
    }

    [Fact]
    public void The_cover_stays_as_long_as_anybody_waits_and_goes_with_a_routine_that_is_ended()
    {
        ConnectingPage cover = router.Add(new ConnectingPage());
        IDisposable first = Waiting.Cover();
        Panel page = Scenes.Active.Add(new Panel());
        page.StartRoutine("ask", Ask());
        first.Dispose();
        first.Dispose();
        Assert.True(cover.IsShown());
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
        Assert.False(busy.IsShown());
        Composition.Build();
        int leaving = Composition.Quads;
        Assert.True(leaving > 0);
        UIFrameManager.GoURL("/connecting/");
        Frames(5);
        Composition.Build();
        Assert.Equal(leaving, Composition.Quads);
        Assert.Equal(1, busy.Alpha);
        UIFrameManager.CloseURL("/connecting/");
        Frames(5);
        Composition.Build();
        Assert.Equal(0, Composition.Quads);
    }
}
