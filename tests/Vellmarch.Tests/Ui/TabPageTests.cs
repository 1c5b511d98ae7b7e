using Vellmarch.Client.Lobby.Quests;
using Vellmarch.Skin;
using Vellmarch.Skin.Widgets;
using Vellmarch.Tests.Session;

namespace Vellmarch.Tests.Ui;

public class TabPageTests : DataTest
{
    private readonly UIFrameManager router;
    private readonly Section section;

    public TabPageTests()
    {
        GameSkin.Register();
        router = Scenes.Active.Add(new UIFrameManager());
        router.Add(new ConnectingPage());
        router.Add(new Sheet("/homepage/"));
        section = router.Add(new Section("/shoppage/"));
        foreach (string url in new[] { "/goods/", "/trade", "/gems/" })
            router.Add(new Sheet(url));
    }

    private sealed class Section(string url) : TabPage
    {
        private static readonly TabLink[] Tabs =
            [new("/goods/", "goods"), new("/trade", "trade", "trade"), new("/gems/", "gems", "gem"), new("/nowhere/", "nowhere")];

        public override string URL => url;

        public override IReadOnlyList<TabLink> AllTabs => Tabs;

        protected override string? OutdatedBy => url == "/knightspage/" ? "error_notInAGuild" : null;

        protected override string TitleCaption => "shop";
    }

    private sealed class Sheet(string url) : UIFramePage
    {
        public string Heard { get; private set; } = "";

        public override string URL => url;

        public override void OnOpen(string[] param)
        {
            base.OnOpen(param);
            Heard = string.Join('/', param);
        }

        protected override void Build()
        {
        }
    }

    private string Open =>
        string.Join(' ', router.Pages.OfType<Sheet>().Where(static page => page.IsShown()).Select(static page => page.Heard));

    private Tab Button(string name) => section.Object.FindBelow("tab " + name)!.Get<Tab>()!;

    [Theory]
    [InlineData("/shoppage/", "/goods/")]
    [InlineData("/shoppage/gem", "/gems/")]
    [InlineData("/shoppage/gem/7", "/gems/7")]
    [InlineData("/shoppage/trade/7", "/trade/7")]
    [InlineData("/shoppage/unheardof", "/goods/")]
    public void An_address_leads_to_its_tab(string url, string open)
    {
        UIFrameManager.GoURL(url);
        Assert.Equal(open, Open);
    }

    [Fact]
    public void Tabs_change_with_a_press_and_the_last_one_opens_again()
    {
        UIFrameManager.GoURL("/shoppage/");
        Frames(5);
        Pointer.Click(Button("gems"));
        Frames(2);
        Assert.Equal(("/gems/", true, false), (Open, Button("gems").IsOn, Button("goods").IsOn));
        Assert.False(Button("nowhere").IsShown());
        UIFrameManager.CloseURL("/shoppage/");
        Assert.Equal("", Open);
        UIFrameManager.GoURL("/shoppage/");
        Assert.Equal("/gems/", Open);
    }

    [Fact]
    public void Escape_leads_home()
    {
        UIFrameManager.GoURL("/shoppage/");
        Frames(5);
        Keys.Tap(Keys.Back);
        Frames(10);
        Assert.Equal("/homepage/", Open);
        Assert.False(section.IsShown());
    }

    [Fact]
    public void The_world_closes_and_hides_tabs()
    {
        Load("MasterDataSwitcher.txt", """{"topButtonSwitch":[{"buttonURL":"/goods/"},{"buttonURL":"/gems/","invisiable":true,"active":true}]}""");
        UIFrameManager.GoURL("/shoppage/");
        Frames(5);
        Assert.Equal("/trade", Open);
        Assert.False(Button("gems").IsShown());
        Pointer.Click(Button("goods"));
        Frames(2);
        Assert.Equal("/trade", Open);
    }

    [Fact]
    public void Whoever_has_left_the_guild_sees_its_pages_anew()
    {
        Section guild = router.Add(new Section("/knightspage/"));
        UIFrameManager.GoURL("/knightspage/gem");
        UIFrameManager.HandleError("error_full");
        Assert.Equal("/gems/", Open);
        UIFrameManager.HandleError("error_notInAGuild");
        Assert.True(guild.IsShown());
        Assert.Equal("/gems/", Open);
        Assert.Equal("/homepage/", ((Sheet)UIFrameManager.GetPageFromURL("/homepage/")!).Heard);
    }

    [Theory]
    [InlineData("/questpage/3/12#1", 3, 12, 1)]
    [InlineData("/questpage/3/12+1", 3, 12, 1)]
    [InlineData("/questpage/3/12", 3, 12, -1)]
    [InlineData("/questpage/3", 3, -1, -1)]
    public void Links_to_stages_are_read(string url, int section, int stage, int difficulty) =>
        Assert.Equal(new QuestLink(section, stage, difficulty), QuestLink.Read(url.Split('/')));
}
