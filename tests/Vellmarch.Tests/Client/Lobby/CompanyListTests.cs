/*
 * Shows the unit list page with 500 generated units and checks the order of its ids and the cost
 * of scrolling. The constructor loads assets, tables and an account, then opens the page and runs
 * a few frames before it looks for the list. The tests set the sorting on the page or the kind of
 * team on the list, and call Reload before they read the ids.
 */
using Vellmarch.Client.Lobby.Units;
using Vellmarch.Engine.Assets;
using Vellmarch.Server;
using Vellmarch.Skin;
using Vellmarch.Tests.Session;

namespace Vellmarch.Tests.Client.Lobby;

public class CompanyListTests : DataTest
{
    private const int First = 2000, Units = 500;

    private readonly TeamUnitListPage page;
    private readonly CompanyList list;

    public CompanyListTests()
    {
        AssetStore.MountAll(ShippedFolders.Assets);
        GameSkin.Register();
        LoadLevels();
        LoadClasses("""[{"id":1,"cluster":2}]""");
        // Ids run from 2000 to 2499 and share 40 images. Rarity goes from 1 to 5, so 2004 is the
        // first with 5; order equals the id.
        LoadUnits($"[{string.Join(',', Enumerable.Range(First, Units).Select(static id => $$"""{"id":{{id}},"image":"{{First + id % 40}}","_class":1,"rare":{{1 + id % 5}},"order":{{id}}}"""))}]");
        Account($$"""
            {"UID":"u1","teamCap":1,"team":{"t0":[2007,2003]},
             "legionTeam":{"t0":[2005],"t1":[2007,2003],"t2":[2001,2009]},
             "units":[{{string.Join(',', Enumerable.Range(First, Units).Select(static id => $$"""{"id":{{id}},"exp":{{id % 7 * 100}}}"""))}}]}
            """);
        page = Scenes.Active.Add(new UIFrameManager()).Add(new TeamUnitListPage());
        UIFrameManager.GoURL(page.URL);
        Frames(3);
        list = page.Object.GetBelow<CompanyList>()!;
    }

    public override void Dispose()
    {
        AssetStore.Clear();
        base.Dispose();
    }

    /// <summary>
    /// Experience is id % 7 * 100, so 2001 has the most, 600, and leads by level. Both 2002 and
    /// 2499 have 0, yet 2499 leads the ascending list: ties turn round with the order, while the
    /// team's own order stays.
    /// </summary>
    [Theory]
    [InlineData("Level", false, "2007,2003,2001")]
    [InlineData("Level", true, "2007,2003,2499")]
    [InlineData("Rare", false, "2007,2003,2004")]
    [InlineData("Seniority", false, "2007,2003,2499")]
    [InlineData("Seniority", true, "2007,2003,2000")]
    public void The_team_heads_the_list_whatever_its_order(string key, bool isAscending, string first)
    {
        (page.sortingKey, page.listOrderIsAscending) = (key, isAscending);
        list.Reload();
        Assert.Equal(first, string.Join(',', list.Ids.Take(3)));
    }

    [Theory]
    [InlineData(false, "2007,2003,2005,2009,2001,2499")]
    [InlineData(true, "2007,2003,2005,2001,2009,2000")]
    public void In_the_list_for_a_legion_the_others_follow_one_after_the_other(bool isAscending, string first)
    {
        // Team t1 heads the list as stored. Then come t0 and t2, each sorted within itself, so
        // 2001 and 2009 change places with the order.
        Data.userData!.legionTeamCurrent = 1;
        (page.sortingKey, page.listOrderIsAscending, list.Teams) = ("Seniority", isAscending, TeamKind.Legion);
        list.Reload();
        Assert.Equal(first, string.Join(',', list.Ids.Take(6)));
    }

    [Fact]
    public void Scrolling_through_hundreds_makes_nothing_new()
    {
        const int Steps = 100, MostBytes = 400;
        ScrollView view = list.List.View;
        // The first pass is not measured, so that what is made only once does not count.
        Scroll();
        long before = GC.GetAllocatedBytesForCurrentThread();
        Scroll();
        Assert.InRange((GC.GetAllocatedBytesForCurrentThread() - before) / Steps, 0, MostBytes);
        // Far fewer cards than the 500 units, so cards must be used again while scrolling.
        Assert.InRange(list.Object.GetAllBelow<UnitsCard>().Count(), 10, 40);

        void Scroll()
        {
            for (int i = 0; i < Steps; i++)
            {
                view.SetDragAmount(0, i / (float)Steps, updateScrollBars: true);
                BackgroundWork.AwaitAll(TimeSpan.FromSeconds(1));
                Loop.Step(0.02f);
            }
        }
    }
}
