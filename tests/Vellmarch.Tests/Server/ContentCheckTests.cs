using Vellmarch.Server;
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
    [InlineData("StaticData/Weapon_C.json", """[{"id":3,"forge_cost_5":7}]""", "Weapon_C.json 3: price 7 is not in WeaponConsume_C.json")]
    [InlineData("StaticData/Unit.txt", """[{"id":9}]""", "Unit.txt 9 has no caption 'unit_9'")]
    [InlineData("StaticData/Unit.txt", """[{"id":9,"order":1,"origID":8}]""", "Unit.txt 9 counts as unit 8")]
    [InlineData("StaticData/QuestData/4.txt", """[{"id":2,"width":2,"height":2,"map":[1],"enemys":[{"id":77,"x":5}]}]""", "unit 77 is not in Unit.txt")]
    [InlineData("StaticData/QuestData/4.txt", """[{"id":2,"width":2,"height":2,"map":[1]}]""", "a map of 2 x 2 has 1 cells")]
    [InlineData("StaticData/QuestData/4.txt", """[{"id":2,"events":[{"eventID":"lost"}]}]""", "4.txt 2: there is no story 'lost'")]
    [InlineData("Event/one.json", """[{"command":"switch","option":[{"message":"Yes","to":"yes"}]}]""", "Event/one.json: nothing has the tag 'yes'")]
    [InlineData("Gacha/one.json", """[{"message":"a","tag":"a"},{"message":"b","to":"a"}]""", "Gacha/one.json: the story never ends after 'a'")]
    [InlineData("Tut/one.json", """[{"message":"a","to":"c"},{"message":"b"},{"message":"c","tag":"c"}]""", "Tut/one.json: 'b' is never told")]
    [InlineData("Event/one.json", """[{"name":"Wick","message":"Who?","faceID":4900}]""", "Event/one.json: Wick has no portrait at 'Who?'")]
    [InlineData("Server/Drops.json", """[{"drops":[{"type":"item","value":12,"amount":1}]}]""", "Server/Drops.json: there is no item 12")]
    [InlineData("Server/LegionMissions.json", """[{"id":1,"areaID":6201,"questID":9}]""", "there is no stage 9 in area 6201")]
    [InlineData("StaticData/Arena.txt", """[{"id":1,"arenaAreaID":4}]""", "Arena.txt 1: there is no stage 1 in area 4")]
    [InlineData("Server/LegionMissions.json", """[{"id":1,"type":2,"areaID":4,"mapPrefab":"Far"}]""", "StaticData/Maps/Far.json is missing")]
    [InlineData("StaticData/GuildBuilding.json.txt", """[{"id":1,"building_id":6}]""", "the building 6 has no place")]
    [InlineData("BattleDialog/77.json", """{"victory":["Ha!"]}""", "BattleDialog/77.json: nobody says this")]
    [InlineData("Server/GiftCodes.json", """[{""", "Server/GiftCodes.json")]
    [InlineData("Server/GiftCodes.json", """[{"code":"SOUP"},{"code":"SOUP"}]""", "GiftCodes.json: SOUP stands there 2 times")]
    [InlineData("StaticData/Unit.txt", """[{"id":2005,"origID":2005,"name":"Wick"},{"id":2006,"origID":2006,"name":"Wick"}]""",
        "Unit.txt, name: Wick stands there 2 times")]
    [InlineData("StaticData/TC.txt", """{"a":"Two Units"}""", "caption 'a': the game says 'companion', not 'unit'")]
    [InlineData("StaticData/RaidBuff.txt", """[{"id":1,"efectTime":60}]""", "efectTime")]
    [InlineData("StaticData/QuestData/4.txt", "[null]", "StaticData/QuestData/4.txt: a row is null")]
    [InlineData("StaticData/Formation.txt", "[]", "StaticData/AvatarStyle.txt is missing")]
    [InlineData("StaticData/AvatarStyle.txt", "[]", "StaticData/AvatarStyle.txt is missing or empty")]
    [InlineData("StaticData/LevelInfo.txt", """[{"Level":91}]""", "LevelInfo.txt 91: players of this level have no oil")]
    [InlineData("StaticData/QuestData/4.txt", "[]", "QuestInfo.txt 4 has no stages")]
    [InlineData("StaticData/QuestData/QuestInfo.txt", """[{"groupId":4,"prevQuests":[4]}]""", "4 never opens: it waits for itself")]
    [InlineData("StaticData/QuestData/QuestInfo.txt", """[{"groupId":4,"prevQuests":[5]},{"groupId":5,"prevQuests":[4]}]""",
        "4 never opens")]
    [InlineData("StaticData/QuestData/4.txt", """[{"id":1,"prevQuests":[1]}]""", "4.txt 1 never opens")]
    [InlineData("StaticData/QuestData/4.txt", """[{"id":1,"levels":[1,9],"exps":[5]}]""", "need a number for each of the levels")]
    [InlineData("StaticData/Expedition.txt", """[{"ID":1,"rewardType":["item"],"rewardID":[12]}]""", "1: there is no item 12")]
    [InlineData("StaticData/Title.txt", """[{"titleID":1}]""", "Title.txt 1 has no caption 'title_name_1'")]
    [InlineData("StaticData/Title.txt", """[{"titleID":1,"conditionList":[{},{},{},{}]}]""", "players see only 3 conditions")]
    [InlineData("BaseDialog/7.json", "{\"gossip\":[\"Caf\uFFFD\"]}", "BaseDialog/7.json is not saved as UTF-8")]
    [InlineData("StaticData/Constant_C.json", """[{"id":1,"value":5}]""", "the row 12 is missing (UnitDefaultSlot)")]
    [InlineData("StaticData/GiftBox_C.json", """[{"id":1,"value":[{"type":"gold"}]}]""", "without an amount, players get nothing")]
    [InlineData("StaticData/Item.txt", """[{"id":5,"extraGiftBox":{}}]""", "Item.txt 5: nothing is in it")]
    [InlineData("Server/Sympathy.json", """[{"property":14}]""", "'perLimit'")]
    [InlineData("News/goats.md", "title: Goats\nto: 10.01.2027\n\nThey are out.", "News/goats.md: '10.01.2027' is no date")]
    [InlineData("StaticData/captions/own.json.txt", "{}", "own.json.txt: nothing reads this file")]
    [InlineData("StaticData/Itm.txt", "[]", "StaticData/Itm.txt: nothing reads this file")]
    [InlineData("StaticData/captions/a.json", """{"a":"b" "c":"d"}""", "StaticData/captions/a.json cannot be read")]
    [InlineData("StaticData/QuestData/RewardInfo.txt", """[{"id":1,"content":[{"type":"itm","value":1,"amount":1}]}]""", "no goods of the kind 'itm'")]
    [InlineData("Server/DailyRewards.json", """[{"type":3,"amount":-50}]""", "an amount cannot be -50")]
    [InlineData("StaticData/QuestData/4.txt", """[{"id":1,"rewardGolds":[5,-1]}]""", "an amount cannot be [5,-1]")]
    [InlineData("Server/Drops.json", """[{"area":4,"chests":2000000000}]""", "0 to 100 chests")]
    [InlineData("Server/Shop.json", """{"stores":[{"slots":[{"content":{"currency":"coins"}}]}]}""", "no goods of the kind 'coins'")]
    [InlineData("Server/Shop.json", """{"stores":[{"zone":{"id":6},"slots":[{"content":{"shopID":1}},{"content":{"shopID":1}}]}]}""",
        "Shop.json 6, shopID: 1 stands there 2 times")]
    [InlineData("StaticData/TC.txt", """{"buyUnitCap_Disc":"Ten more beds?"}""", "'buyUnitCap_Disc' does not name the price, {1}")]
    [InlineData("Server/Shop.json", """{"stores":[{"slots":[{"period":"week"}]}]}""", "not each 'week'")]
    [InlineData("Server/Shop.json", """{"goods":[{"id":1,"price":5},{"id":1,"price":9}]}""", "item 1 for Gold stands there 2 times")]
    [InlineData("Server/Shop.json", """{"goods":[{"id":1}]}""", "Shop.json: item 1 has no price")]
    [InlineData("Server/GiftCodes.json", """[{"code":"SOUP"}]""", "GiftCodes.json SOUP brings no gifts")]
    [InlineData("Server/Lotteries.json", """[{"lottery":{"lotteryID":7,"URL":"web/bell/1"}}]""", "its chances are at 'web/bell/7'")]
    [InlineData("Server/Lotteries.json", """[{"lottery":{"coinType":"Item_abc"}}]""", "there is no 'Item_abc'")]
    [InlineData("Server/Lotteries.json", """[{"lottery":{"endTime":"24.12.2026"}}]""", "'24.12.2026' is no date")]
    [InlineData("Server/Notices.json", """[{"id":"a","time":{"dateBegin":"2026-12-24","dateEnd":"2027-01-06"}}]""", "it is never open")]
    [InlineData("Server/Notices.json", """[{"id":"a","time":{"dateBegin":"2026-12-24","hourEnd":24}}]""", "without both dateBegin and dateEnd")]
    [InlineData("Server/Notices.json", """[{"id":"a","time":{"dateBegin":"","dateEnd":"","weekdays":[6]}}]""", "open every day")]
    [InlineData("Server/Festivals.json", """[{"name":"a","months":[13],"firstDay":1,"days":3}]""", "months from 1 to 12")]
    [InlineData("Server/Activities.json", """[{"type":"cheap"}]""", "there is no activity 'cheap'")]
    [InlineData("Server/Activities.json", """[{"type":"shopMul"}]""", "changes nothing without a value")]
    [InlineData("Server/Activities.json", """[{"type":"shopMul","value":800}]""", "never begins without a startTime")]
    [InlineData("StaticData/QuestData/4.txt", """[{"id":1,"allies":[{"id":-2}]}]""", "4.txt 1: the company has no place there")]
    [InlineData("StaticData/QuestData/4.txt", """[{"id":1,"allies":[{"id":-1}]}]""", "4.txt 1 has no levels")]
    [InlineData("StaticData/QuestData/4.txt", """[{"id":11}]""", "QuestData/4.txt: its stages must have the numbers from 1 to 1")]
    [InlineData("StaticData/QuestData/4.txt", """[{"id":1,"width":1,"height":1,"map":[1],"conditionTypes":[2],"conditions":[{"list":[7,0]}]}]""",
        "nobody can reach the goal 2 [7, 0]")]
    [InlineData("StaticData/QuestData/4.txt", """[{"id":1,"conditionTypes":[4],"conditions":[{"list":[0,0]}]}]""", "no goal tells how to win")]
    [InlineData("StaticData/Item.txt", """[{"id":5,"name":"Hat"}]""", "Item.txt 5 'Hat': nobody can get this")]
    [InlineData("StaticData/Skill.txt", """[{"id":1,"hitFX":"FX/Hit/Slsh"}]""", "there is no 'FX/Hit/Slsh'")]
    [InlineData("StaticData/Item.txt", """[{"id":5,"fxName":"FX/War/Bulge"}]""", "Item.txt 5: there is no 'FX/War/Bulge'")]
    [InlineData("StaticData/Skill.txt", """[{"id":1,"sign":"Swrod"}]""", "Skill.txt 1: there is no icon 'Swrod'")]
    public void A_slip_in_a_table_is_named(string path, string text, string fault)
    {
        Write("StaticData/QuestData/QuestInfo.txt", """[{"groupId":4}]""");
        Write("Server/Words.json", """{"unit":"companion"}""");
        Write("StaticData/Maps/GuildYard.json", "{}");
        Write(path, text);
        Assert.Contains(ContentCheck.Run(folder), line => line.Contains(fault, StringComparison.Ordinal));
    }

    /// <summary>What no rule names comes to light when somebody plays: here, a bell without any prize of the promised rarity.</summary>
    [Fact]
    public void A_day_in_the_world_finds_what_fails_for_everybody()
    {
        foreach (string file in Directory.GetFiles(ShippedFolders.Content, "*", SearchOption.AllDirectories))
            Write(Path.GetRelativePath(ShippedFolders.Content, file), File.ReadAllText(file));
        Assert.Empty(ContentCheck.Run(folder));
        string bells = Path.Combine(folder, "Server", "Lotteries.json");
        File.WriteAllText(bells, File.ReadAllText(bells).Replace("\"leastInTen\": 4", "\"leastInTen\": 9", StringComparison.Ordinal));
        Assert.Contains(ContentCheck.Run(folder), static line => line.Contains("Lotteries.json 1 fails in play", StringComparison.Ordinal));
    }
}
