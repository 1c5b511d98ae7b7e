using Vellmarch.Client.Lobby.YardWindows;
using Vellmarch.Engine.Testing;
using Vellmarch.Skin;
using Vellmarch.Tests.Session;

namespace Vellmarch.Tests.Client.Lobby;

public class YardQuestTests : DataTest
{
    private readonly Driver player = new();

    public YardQuestTests()
    {
        GameSkin.Register();
        Tables["StaticData/QuestData/QuestInfo.txt"] = """
            [{"groupId":1,"name":"Hill","groupCondition":1},{"groupId":2,"name":"Dale","groupCondition":1,"prevQuests":[1]},
             {"groupId":3,"name":"Moor","groupCondition":1,"prevQuests":[2]},{"groupId":2105,"name":"Hers","groupCondition":1},{"groupId":2106,"name":"Nobody's","groupCondition":1}]
            """;
        Tables["StaticData/QuestData/1.txt"] = """[{"id":1,"cost":1,"levels":[1]}]""";
        Tables["StaticData/QuestData/2.txt"] = """[{"id":1,"cost":5,"levels":[2,4]},{"id":2,"cost":99,"levels":[3],"prevQuests":[0]},{"id":3,"levels":[3],"prevQuests":[0]}]""";
        Tables["StaticData/QuestData/2105.txt"] = """[{"id":1,"levels":[1]}]""";
        LoadUnits("""[{"id":2105,"name":"Her"}]""");
        LoadCaptions("""{"Difficulty_0":"easy","Difficulty_1":"hard"}""");
        Account("""{"AP":"9","units":[{"id":2105}],"questComplete":{"1":[1,1],"2":[1,1]},"questProgress":{"1":1} }""");
        Scenes.Active.Add(new UIFrameManager());
    }

    [Fact]
    public void Only_what_is_open_is_listed()
    {
        QuestPanel panel = UIFrameManager.GetOrAddPage<QuestPanel>()!;
        panel.openMainQuest();
        player.Step(5);
        Assert.Equal([true, true, false], new[] { "chapter 1", "chapter 2", "chapter 3" }.Select(player.Sees));
        panel.openBranchQuest();
        player.Step(5);
        Assert.Equal([true, false], new[] { "chapter 2105", "chapter 2106" }.Select(player.Sees));
    }

    [Fact]
    public void A_stage_asks_how_hard_it_shall_be()
    {
        UIFrameManager.GetOrAddPage<QuestPanel>()!.openMainQuest();
        player.Press("chapter 2");
        player.Step(5);
        Assert.False(player.Sees("quest 3"));
        player.Press("quest 1");
        Assert.Equal("easy", player.TextOf("level"));
        player.Press("harder");
        Assert.Equal("hard", player.TextOf("level"));
        Assert.False(player.Sees("harder"));
    }
}
