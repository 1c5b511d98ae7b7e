using Vellmarch.Battle.Rules;
using Vellmarch.Shared.Tables.Battle;
using Vellmarch.Shared.Wire;

namespace Vellmarch.Tests.Session;

public class QuestTests : DataTest
{
    [Fact]
    public void Stages_are_read_once_an_area()
    {
        Tables["StaticData/QuestData/3.txt"] = """
            [{"id":1,"width":2,"height":3,"map":[3,0,1,1,1],"allies":[{"id":-1},{"id":0}],"playLogKey":"day","playLogLimit":3},{"id":2}]
            """;
        QuestObject stage = QuestObject.GetQuestObject(1, 3)!;
        Tables["StaticData/QuestData/3.txt"] = "no stages";
        Assert.Same(stage, QuestObject.GetQuestObject(1, 3));
        Assert.Null(QuestObject.GetQuestObject(9, 3));
        Assert.Null(QuestObject.GetQuestObjects(4));
        Assert.Equal((true, false), (stage.hasTeammate, stage.hasG));
        Assert.Equal([2, 0.5f, float.MinValue, float.MinValue],
            new[] { (0, 0), (0, 1), (-1, 0), (1, 2) }.Select(cell => stage.GetRawHeight(cell.Item1, cell.Item2)));

        // After a file that cannot be read, neither the stages of another area nor the old ones may remain.
        Assert.Null(QuestObject.ForceLoadQuests(3));
        Assert.Null(QuestObject.GetQuestObject(1, 3));
        Complaints.Take("areaID:3");
    }

    [Theory]
    [InlineData("StaticData/QuestData/3.txt", true)]
    [InlineData("StaticData/QuestData/../Unit.txt", false)]
    [InlineData("StaticData/QuestData/QuestInfo.txt", false)]
    [InlineData("StaticData/Unit.txt", false)]
    public void Only_stages_can_be_sent_for_a_single_battle(string path, bool areStages)
    {
        WebMasterData table = new() { path = path, data = Convert.ToBase64String("[]"u8) };
        Assert.Equal(areStages, AccountDocument.TakeStages(table));
    }

    [Theory]
    [InlineData("day", 3, 0, 3, true)]
    [InlineData("day", 3, 3, 0, false)]
    [InlineData("day", 3, 5, 0, false)]
    [InlineData("day", 0, 5, -1, true)]
    [InlineData("", 3, 5, -1, true)]
    public void Some_stages_can_be_played_only_so_often(string key, int limit, int played, int left, bool canUse)
    {
        Account($$"""{"playLogs":[{"key":"day","param1":-1,"counter":{{played}}}]}""");
        QuestObject stage = new() { playLogKey = key, playLogLimit = limit, recoverPlayLogKey = key, recoverPlayLogLimit = limit };
        Assert.Equal((left, canUse), (stage.RestDailyTimes(), stage.CanUse()));
        Assert.Equal((left, canUse), (stage.RestRecoverTimes(), stage.CanRecover()));
        Assert.Equal((key != "", key != "" && limit > 0), (stage.HasDailyLimit(false), stage.HasDailyLimit()));
    }

    [Theory]
    [InlineData(false, 2, 3, -1)]
    [InlineData(true, 0, 0, -1)]
    [InlineData(true, 2, 0, 2)]
    [InlineData(true, 0, 3, 3)]
    [InlineData(true, 5, 3, 3)]
    public void Each_quick_clear_also_counts_as_a_visit(bool canMopUp, int clears, int visits, int left)
    {
        QuestObject stage = new() { canMopUp = canMopUp, mopUpLimit = clears, playLogKey = "day", playLogLimit = visits };
        Assert.Equal(left, stage.RestQuickClears(1));
    }

    [Fact]
    public void Plays_of_former_days_no_longer_count()
    {
        int today = PlayLog.StampOf(EndTimeType.NextDay, ClientData.Today);
        Account($$"""{"playLogs":[{"key":"old","param2":{{today - 1}},"counter":3},{"key":"new","param2":{{today}},"counter":3}]}""");
        int LeftOf(string key) => new QuestObject { playLogKey = key, playLogLimit = 3 }.RestDailyTimes();
        Assert.Equal((3, 0), (LeftOf("old"), LeftOf("new")));
    }

    [Fact]
    public void Units_have_levels_of_their_own_or_those_of_their_stage()
    {
        UnitSlot strong = new() { levels = [9] };
        Assert.Equal((9, 20, 10), (strong.GetLevel(0, [10, 20]), strong.GetLevel(1, [10, 20]), strong.GetLevel(2, [10, 20])));
    }

    [Theory]
    [InlineData("""{"MaxTurn":9}""", QuestConditionType.WipeEnemyInTurns, 9)]
    [InlineData("""{"MaxTurn":9,"conditionTypes":[1],"conditions":[]}""", QuestConditionType.WipeEnemyInTurns, 9)]
    [InlineData("""{"conditionTypes":[1],"conditions":[{"list":[2005]}]}""", QuestConditionType.Assassinate, 2005)]
    public void Stages_say_how_they_are_won(string stage, QuestConditionType type, int value)
    {
        (QuestConditionType Type, int[] Values) condition = Assert.Single(QuestCondition.Of(Json.Read<QuestObject>(stage)!).Conditions);
        Assert.Equal((type, value), (condition.Type, Assert.Single(condition.Values)));
    }

    [Fact]
    public void Areas_are_open_or_only_known()
    {
        Assert.Null(QuestGroupObject.GetQuestArea(1));
        Complaints.Take("No quest loaded");
        Tables["StaticData/QuestData/QuestInfo.txt"] = """
            [{"groupId":1,"name":"shut"},{"groupId":1,"name":"open","groupCondition":1},{"groupId":7000,"BossTag":true},
             {"groupId":7001,"BossTag":true,"time":{"dateBegin":"2001-01-01","dateEnd":"2001-01-02","hourEnd":24}},{"groupId":7002}]
            """;
        ClientData.Tables.World.Clear();
        Assert.Equal(("shut", "open"), (QuestGroupObject.GetQuestObjByID(1)!.name, QuestGroupObject.GetQuestArea(1)!.name));

        Tables["StaticData/QuestData/7000.txt"] = """[{"id":1,"levels":[20]},{"id":2,"levels":[40]},{"id":3,"levels":[30]}]""";
        Tables["StaticData/QuestData/7001.txt"] = """[{"id":1,"levels":[30]}]""";
        Assert.Equal(3, QuestGroupObject.GetCurrentRaidQuest().Count);
        Account("""{"units":[{"id":1,"lv":30}]}""");
        Assert.Equal((7000, 3), QuestGroupObject.GetMostOKRaidQuest().Place);
        Account("""{"units":[{"id":1,"lv":3}]}""");
        Assert.Equal((7000, 1), QuestGroupObject.GetMostOKRaidQuest().Place);
    }

    [Fact]
    public void Some_activities_are_only_for_some_stages()
    {
        Tables["StaticData/QuestData/QuestInfo.txt"] = """[{"groupId":2500,"groupCondition":1},{"groupId":3,"groupCondition":1,"groupCategory":4}]""";
        Assert.False(ClientData.Shops.HasActivity("stageApMul", 3));
        ClientData.Shops.activityData = [new() { type = "stageApMul", stage = [new() { region = 2500 }, new() { region = 3 }] }];
        Assert.Equal((true, false), (ClientData.Shops.HasActivity("stageApMul", 3), ClientData.Shops.HasActivity("stageApMul", 4)));
        Assert.Equal(
            [false, true, false, true],
            new[] { QuestCategory.main, QuestCategory.branch, QuestCategory.gaiden, QuestCategory.guild }.Select(
                tab => ClientData.Shops.HasActivity("stageApMul", tab)));
        ClientData.Shops.activityData[0].stage = [];
        Assert.True(ClientData.Shops.HasActivity("stageApMul", 4));
        Assert.False(ClientData.Shops.HasActivity("dismissKPMul", 4));
    }
}
