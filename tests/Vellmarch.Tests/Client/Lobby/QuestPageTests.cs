using Vellmarch.Client.Lobby.Quests;
using Vellmarch.Engine.Testing;
using Vellmarch.Session.Storage;
using Vellmarch.Skin;
using Vellmarch.Tests.Session;

namespace Vellmarch.Tests.Client.Lobby;

public class QuestPageTests : DataTest
{
    private readonly Driver player = new();

    public QuestPageTests()
    {
        GameSkin.Register();
        Tables["StaticData/QuestData/QuestInfo.txt"] = """
            [{"groupId":1,"name":"Hill","groupCondition":1,"groupCategory":0,"questFlag":"on the hill"},
             {"groupId":2,"name":"Dale","groupCondition":1,"groupCategory":0,"prevQuests":[1]},
             {"groupId":2500,"name":"Nobody's","groupCondition":1},
             {"groupId":2501,"name":"Nobody's either","groupCondition":1},
             {"groupId":5001,"name":"Fair","groupCondition":1,"groupCategory":2}]
            """;
        Tables["StaticData/QuestData/1.txt"] = """[{"id":1,"name":"Gate","levels":[1,2]},{"id":2,"name":"Well","levels":[3,4],"prevQuests":[0]}]""";
        Tables["StaticData/QuestData/2.txt"] = """[{"id":1,"name":"Ford","levels":[5]}]""";
        Tables["StaticData/QuestData/5001.txt"] = """[{"id":1,"name":"Stall","levels":[5]},{"id":2,"name":"Swing","levels":[6]}]""";
        LoadCaptions("""{"Gate":"Gate","Well":"Well","Ford":"Ford","Stall":"Stall","Swing":"Swing","Quests_level":"level {0}"}""");
        Account("""{"questComplete":{"1":[1,1,0],"5001":[1,1]},"questProgress":{"1":1} }""");
        QuestPage.AddTo(Scenes.Active.Add(new UIFrameManager()));
    }

    [Theory]
    [InlineData("/questpage/", "stage 2", "level 3")]
    [InlineData("/questpage/1/2#1", "stage 2", "level 4")]
    [InlineData("/questpage/1/2+1", "stage 2", "level 4")]
    [InlineData("/questpage/1/1", "stage 1", "level 1")]
    [InlineData("/questpage/1/1+0", "stage 1", "level 1")]
    [InlineData("/questpage/1/1+7", "stage 2", "level 3")]
    [InlineData("/questpage/2/1#0", "stage 2", "level 3")]
    [InlineData("/questpage/5001/1+0", "stage 1", "level 5")]
    [InlineData("/questpage/5001/2+0", "stage 2", "level 6")]
    [InlineData("/questpage/9999", "stage 2", "level 6")]
    public void A_link_leads_as_far_as_the_player_may_go(string url, string stage, string level)
    {
        UIFrameManager.GoURL(url);
        player.Step(5);
        Assert.Equal(level, player.TextOf("enemies"));
        Assert.True(player.Find(stage).Object.Get<StageSlip>()!.IsChosen);
    }

    [Fact]
    public void The_scene_of_an_area_is_told_once()
    {
        UIFrameManager.GoURL("/questpage/1");
        UIFrameManager.GoURL("/questpage/1");
        Assert.Equal("[\"on the hill\"]", LocalFileHandler.instance.Load("ZQ_QuestFlag"));
    }

    [Fact]
    public void An_area_that_nobody_can_reach_opens_no_tab()
    {
        UIFrameManager.GoURL("/questpage/2500");
        player.Step(2);
        Assert.False(player.Sees("stages"));
    }

    [Fact]
    public void Tabs_areas_stages_and_difficulties_are_chosen_with_the_pointer()
    {
        UIFrameManager.GoURL("/questpage/");
        player.Press("stage 1");
        player.Press("difficulty 1");
        Assert.Equal("level 2", player.TextOf("enemies"));
        // What lies behind them comes when they are won.
        Assert.False(player.Sees("area 2"));
        player.Press("tab questtabpage_2");
        Assert.Equal("level 6", player.TextOf("enemies"));
        Assert.False(player.Sees("difficulty 1"));
        player.Press("tab questtabpage_0");
        Assert.Equal("level 3", player.TextOf("enemies"));
    }

    [Fact]
    public void An_entry_tells_its_price_and_what_is_left_of_it_today()
    {
        Tables["StaticData/QuestData/2.txt"] = """
            [{"id":1,"name":"Ford","levels":[5],"cost":8,"canMopUp":true,"mopUpLimit":5},
             {"id":2,"name":"Dam","levels":[6],"cost":9,"canMopUp":true,"mopUpLimit":5,"playLogType":0,"playLogKey":"dam","playLogLimit":3}]
            """;
        LoadCaptions("""{"PlayLogLimit":"{0} tries","Quests_quickClears":"{0} quick"}""");
        Account("""
            {"questComplete":{"1":[2,1,1],"2":[1,1]},"questProgress":{"1":2},
             "playLogs":[{"key":"dam","param1":-1,"counter":1},{"key":"mopup_2_1","param1":-1,"counter":2}]}
            """);
        UIFrameManager.GoURL("/questpage/2");
        player.Step(5);
        Assert.Equal([("8", "3 quick"), ("9", "2 tries")], new[] { "stage 1", "stage 2" }.Select(TextsOf));

        (string, string) TextsOf(string stage)
        {
            SceneObject entry = player.Find(stage).Object;
            return (entry.FindShown("stage price")!.FindShown("price")!.Get<Label>()!.Text, entry.FindShown("note")!.Get<Label>()!.Text);
        }
    }

    [Theory]
    [InlineData("left to pass", false)]
    [InlineData("left to finish", true)]
    public void Areas_without_anything_left_can_be_left_out(string choice, bool staysWithStars)
    {
        Account("""{"questComplete":{"1":[2,1,1],"2":[1,1]},"questProgress":{"1":2} }""");
        UIFrameManager.GoURL("/questpage/");
        player.Press(choice);
        player.Step(5);
        Assert.Equal((staysWithStars, false), (player.Sees("area 1"), player.Sees("area 2")));
        UIFrameManager.GoURL("/questpage/2/1");
        player.Step(5);
        Assert.True(player.Sees("area 2"));
        player.Press(choice);
        player.Step(5);
        Assert.True(player.Sees("area 1"));
    }

    [Fact]
    public void Side_stories_are_ordered_and_filtered_by_their_heroes()
    {
        LoadUnits("""[{"id":2500,"name":"First","order":1,"rare":2},{"id":2501,"name":"Second","order":2,"rare":5}]""");
        Account("""{"units":[{"id":2500},{"id":2501}]}""");
        UIFrameManager.GoURL("/branchsection/");
        Assert.Equal([2500, 2501], Stories());
        player.Press("sort");
        player.Press("Rare");
        Assert.Equal([2500, 2501], Stories());
        player.Press("sort");
        player.Press("order");
        player.Press("close sorting");
        Assert.Equal([2501, 2500], Stories());
        player.Press("filter");
        player.Press("hide all");
        player.Press("ok");
        Assert.Empty(Stories());

        int[] Stories()
        {
            player.Step(30);
            return [.. new[] { 2500, 2501 }.Where(id => player.Sees($"area {id}"))
                .OrderByDescending(static id => SceneObject.Find($"area {id}")!.LocalPosition.Y)];
        }
    }

    [Fact]
    public void Signs_tell_what_is_different_about_a_stage()
    {
        QuestObject plain = new(), last = new() { miscFlag = QuestObject.MiscFlag.NoRetry, knightGuildBuildingRatio = 150 };
        LoadCaptions("""{"Quests_noRetry":"once","KnightBuildingEffectInfo_change":"x{0}","KnightBuildingEffectInfo_disable":"none"}""");
        Assert.Empty(StageCosts.SignsOf(plain));
        Assert.Equal(["once", "x150"], StageCosts.SignsOf(last));
        Assert.Equal(["none"], StageCosts.SignsOf(new QuestObject { knightGuildBuildingRatio = 0 }));
    }

    [Fact]
    public void A_stage_tells_what_it_is_good_for_once_it_was_won()
    {
        Load("ExtIcons.txt", """{"miscIcons":[{"id":7,"atlasPath":"icons","sprite":"cheese"}]}""");
        Tables["StaticData/QuestData/2.txt"] = """[{"id":1,"name":"Ford","levels":[5],"isMission":true,"extraHintID":[7]},{"id":2,"name":"Dam","levels":[6],"extraHintID":[7]}]""";
        Account("""{"questComplete":{"1":[2,1,1],"2":[1,1]},"questProgress":{"1":2} }""");
        UIFrameManager.GoURL("/questpage/2/1+0");
        player.Step(5);
        Assert.True(player.Sees("hint 7"));
        Assert.True(player.Sees("task"));
        player.Press("stage 2");
        player.Step(5);
        Assert.False(player.Sees("hint 7"));
        Assert.False(player.Sees("task"));
    }

    [Theory]
    [InlineData(0, "", "")]
    [InlineData(1, "Stall row", "")]
    [InlineData(2, "", "Come early")]
    [InlineData(3, "Stall row", "Come early")]
    public void An_area_can_leave_its_name_to_its_picture(int shown, string name, string info)
    {
        LoadCaptions("""{"Row":"Stall row","QuestInfo_Row":"Come early"}""");
        QuestGroupObject area = new() { name = "Row", showTC = (QuestGroupObject.TCFlag)shown };
        Assert.Equal((name, info), (area.ListedName, area.Description));
    }
}
