using Vellmarch.Client.Lobby.YardWindows;
using Vellmarch.Client.Lobby.Units;
using Vellmarch.Engine.Assets;
using Vellmarch.Engine.Net;
using Vellmarch.Server;
using Vellmarch.Session.Storage;
using Vellmarch.Skin;
using Vellmarch.Skin.Widgets;
using Vellmarch.Tests.Session;
using Vellmarch.Tests.Session.Net;

namespace Vellmarch.Tests.Client.Lobby;

public sealed class YardTeamTests : DataTest
{
    public YardTeamTests()
    {
        AssetStore.MountAll(ShippedFolders.Assets);
        GameSkin.Register();
        LoadLevels();
        LoadClasses("""[{"id":1,"cluster":2}]""");
        LoadUnits($"[{string.Join(',', Enumerable.Range(2001, 6).Select(static id => $$"""{"id":{{id}},"name":"u{{id}}","_class":1,"rare":1,"order":{{id}}}"""))}]");
        Transfer.Route(new PaperServer { Answer = static (_, param) => $$"""{"error":"","team":{{param["team"]}},"subTeam":{{param["subTeam"]}}}""" });
        Data.LocalDataCache = new LocalDataCacheObject { seqID = "u1" };
        Account($$"""
            {"UID":"u1","teamCap":2,"unitCap":30,"team":{"t0":[2001,2002]},
             "units":[{{string.Join(',', Enumerable.Range(2001, 6).Select(static id => $$"""{"id":{{id}}}"""))}}]}
            """);
        Scenes.Active.Add(new UIFrameManager());
    }

    private static List<int> Team => Data.userData!.team!["t0"]!;

    public override void Dispose()
    {
        AssetStore.Clear();
        base.Dispose();
    }

    private static T Panel<T>() where T : UIFramePage => UIFrameManager.GetPage<T>()!;

    private static IEnumerable<UnitInfo> Lines => Panel<TeamPanel>().Object.GetAllBelow<UnitInfo>().Where(static line => line.IsShown());

    [Fact]
    public void The_team_panel_lists_the_team_or_everybody_and_takes_them_along()
    {
        TeamPanel.Open();
        Frames(3);
        Assert.Equal(2, Lines.Count());
        Panel<TeamPanel>().Object.GetBelow<ChoiceRow<Chip>>()!.Choose(1);
        Frames(3);
        UnitInfo third = Lines.First(static line => line.Object.FindBelow("unit 2003") is not null);
        third.Object.GetBelow<JoinKey>()!.Click();
        Assert.Equal([2001, 2002, 2003], Team);
        Frames(3);
        third.Object.GetBelow<JoinKey>()!.Click();
        Assert.Equal([2001, 2002], Team);
    }

    [Fact]
    public void Arrows_lead_around_the_list_past_those_who_have_left()
    {
        UnitDetailInfo.Open(ShownUnit.Own(2003)!, [2001, 2002, 2003]);
        Frames(3);
        Assert.Equal(2001, Press("next"));
        Assert.Equal(2003, Press("previous"));
        Data.userData!.units!.RemoveAll(static unit => unit.id == 2002);
        Data.UserData = Data.userData;
        Frames(3);
        Assert.Equal(2001, Press("previous"));
        Data.userData.units.RemoveAll(static unit => unit.id == 2001);
        Data.UserData = Data.userData;
        Frames(3);
        Assert.False(Panel<UnitDetailInfo>().IsShown());

        static int Press(string key)
        {
            Panel<UnitDetailInfo>().Object.FindBelow(key)!.Get<Button>()!.Click();
            return Panel<UnitDetailInfo>().Who!.Id;
        }
    }

    [Fact]
    public void A_place_takes_whoever_looks_for_one_and_otherwise_asks_on_a_page_that_leads_back()
    {
        UISelectTeam.Open(ShownUnit.Own(2004));
        Frames(3);
        PressFirstPlace();
        Assert.Equal([2004, 2002], Team);
        UISelectTeam.Open();
        PressFirstPlace();
        Assert.Equal([2004, 2002], Team);
        Assert.True(Panel<SelectListPage>().IsShown());
        Frames(3);
        Keys.Tap(Keys.Back);
        Frames(3);
        Assert.Equal((false, true), (Panel<SelectListPage>().IsShown(), Panel<UISelectTeam>().IsShown()));

        static void PressFirstPlace() => Panel<UISelectTeam>().Object.FindBelow("front")!.Get<Button>()!.Click();
    }
}
