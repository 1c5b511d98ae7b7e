using Vellmarch.Client.Lobby.Titles;
using Vellmarch.Tests.Session;

namespace Vellmarch.Tests.Client.Lobby;

public class TitleConditionTests : DataTest
{
    public TitleConditionTests()
    {
        Tables["StaticData/QuestData/QuestInfo.txt"] = """[{"groupId":1,"name":"Hill"}]""";
        Tables["StaticData/QuestData/1.txt"] = """[{"id":2,"name":"Well"}]""";
        LoadCaptions("""
            {"Hill":"Hill","Well":"Well","unit_2000":"Latch","unit_2001":"Pell","unit_2002":"Wick","Item_9":"Lunch","Item_1":"Oil","Item_2":"Barrel","Element_4":"Water","UnitProp_3":"Attack","Difficulty_2":"Dark",
             "HaveElementUnit":"{0}: {1}","HavePropertyUnit":"{2} {1}: {0}","HaveLevelUnit":"level {0}: {1}","HaveUnit":"with {1}","HaveUnit_continue":", with {1}","UnitHaveMaxLimit":"all of {1}",
             "UseUnitToBattle_begin":"beside {1}{2}","UseUnitToBattle_continue":", {1}{2}","UseUnitToBattle_end":": {0}","UseUnitToBattle_or":" (or {0})","UseUnitToBattle_or_begin":"{1}","UseUnitToBattle_or_continue":", {1}",
             "HaveGoldOverAmount":"gold {0}","SellRareWeaponOverAmount":"{0} stars: {1}","HaveItem":"{0}","HaveItemSub":", {0}","HaveItemSubEnd":" and {0}","HaveItemOverAmount":"{0}: {1}",
             "UseUnitInTeam":"with {1}","UseUnitInTeam_continue":", {1}","UseUnitInTeam_end":": ","CompleteAreaID":"{1}","CompleteQuestID":": {0}","CompleteDifficulty":" ({0})","OverAmount":", {0} times"}
            """);
    }

    [Theory]
    [InlineData("""{"type":"unit","element":4,"property":3,"value":500,"amount":3}""", "Water: 3")]
    [InlineData("""{"type":"unit","property":3,"value":500,"amount":1}""", "500 Attack: 1")]
    [InlineData("""{"type":"unit","lv":30,"amount":4}""", "level 30: 4")]
    [InlineData("""{"type":"unit","id":[2000,2001,2002]}""", "with Latch, with Pell, with Wick")]
    [InlineData("""{"type":"unit","id":[2000],"maxLimit":6}""", "all of Latch")]
    [InlineData("""{"type":"unit","id":[2000],"maxLimit":3}""", "")]
    [InlineData("""{"type":"unit","userUnits":[2000,2001],"unitsInclude":[{"id":2001,"or":[2002,2000]}],"amount":5}""", "beside Latch, Pell (or Wick, Latch): 5")]
    [InlineData("""{"type":"gold","questType":"unit","amount":100000}""", "gold 100,000")]
    [InlineData("""{"type":"weapon","rare":3,"amount":10}""", "3 stars: 10")]
    [InlineData("""{"type":"item","id":[9,1,2],"amount":20}""", "Lunch, Oil and Barrel: 20")]
    [InlineData("""{"type":"weapon","areaID":1,"amount":1}""", "Hill")]
    [InlineData("""{"areaID":1,"questID":2,"difficulty":2,"amount":2}""", "Hill: Well (Dark), 2 times")]
    [InlineData("""{"areaID":1,"userUnits":[2000,2001]}""", "with Latch, Pell: Hill")]
    public void Conditions_are_told_in_words(string condition, string words) =>
        Assert.Equal(words, TitleConditions.GetTitleConditionString(Json.Read<AchievementTitleCondition>(condition)!));
}
