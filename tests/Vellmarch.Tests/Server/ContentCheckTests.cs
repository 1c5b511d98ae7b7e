using Vellmarch.Server.Check;

namespace Vellmarch.Tests.Server;

public sealed class ContentCheckTests : IDisposable
{
    private readonly string folder = Directory.CreateTempSubdirectory("world").FullName;

    public void Dispose() => Directory.Delete(folder, recursive: true);

    private void Write(string path, string text)
    {
        string file = Path.Combine(folder, path);
        Directory.CreateDirectory(Path.GetDirectoryName(file)!);
        File.WriteAllText(file, text);
    }

    [Theory]
    [InlineData("StaticData/Skill.txt", """[{"id":1,"power":5,"powr":6}]""", "powr")]
    [InlineData("StaticData/Skill.txt", """[{"id":1},{"id":1}]""", "Skill.txt: 1 stands there 2 times")]
    [InlineData("StaticData/Skill.txt", """[{"id":1,"buffIDs":[-7]}]""", "Skill.txt 1: buff 7 is not in Buff.txt")]
    [InlineData("StaticData/Unit.txt", """[{"id":9,"passiveSkill":3}]""", "Unit.txt 9: passive skill 3 is not in PassiveSkill.txt")]
    [InlineData("StaticData/Unit.txt", """[{"id":9}]""", "Unit.txt 9 has no caption 'unit_9'")]
    [InlineData("StaticData/QuestData/4.txt", """[{"id":2,"width":2,"height":2,"map":[1],"enemys":[{"id":77,"x":5}]}]""", "unit 77 is not in Unit.txt")]
    [InlineData("StaticData/QuestData/4.txt", """[{"id":2,"width":2,"height":2,"map":[1]}]""", "a map of 2 x 2 has 1 cells")]
    [InlineData("StaticData/QuestData/4.txt", """[{"id":2,"events":[{"eventID":"lost"}]}]""", "4.txt 2: there is no story 'lost'")]
    [InlineData("Event/one.json", """[{"command":"switch","option":[{"message":"Yes","to":"yes"}]}]""", "Event/one.json: nothing has the tag 'yes'")]
    [InlineData("Gacha/one.json", """[{"message":"a","tag":"a"},{"message":"b","to":"a"}]""", "Gacha/one.json: the story never ends after 'a'")]
    [InlineData("Tut/one.json", """[{"message":"a","to":"c"},{"message":"b"},{"message":"c","tag":"c"}]""", "Tut/one.json: 'b' is never told")]
    [InlineData("Event/one.json", """[{"name":"Wick","message":"Who?","faceID":4900}]""", "Event/one.json: Wick has no portrait at 'Who?'")]
    [InlineData("Server/Drops.json", """[{"drops":[{"type":"item","value":12,"amount":1}]}]""", "Server/Drops.json: there is no item 12")]
    [InlineData("Server/LegionMissions.json", """[{"id":1,"areaID":6201,"questID":9}]""", "there is no stage 9 in area 6201")]
    [InlineData("BattleDialog/77.json", """{"victory":["Ha!"]}""", "BattleDialog/77.json: nobody says this")]
    [InlineData("Server/GiftCodes.json", """[{""", "Server/GiftCodes.json")]
    [InlineData("StaticData/TC.txt", """{"a":"Two Units"}""", "caption 'a': the game says 'companion', not 'unit'")]
    public void A_slip_in_a_table_is_named(string path, string text, string fault)
    {
        Write("StaticData/QuestData/QuestInfo.txt", """[{"groupId":4}]""");
        Write("Server/Words.json", """{"unit":"companion"}""");
        Write(path, text);
        Assert.Contains(ContentCheck.Run(folder), line => line.Contains(fault, StringComparison.Ordinal));
    }
}
