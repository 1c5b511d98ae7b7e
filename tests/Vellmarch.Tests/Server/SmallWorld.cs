namespace Vellmarch.Tests.Server;

/// <summary>As much of a world as an account needs: some units, one area, a shop.</summary>
public abstract class SmallWorld : ServerTest
{
    public override Task InitializeAsync()
    {
        Table("Unit.txt", """
            [{"id":0,"name":"Way","_class":1,"rare":5,"weapon":213,"fixedSkill":[1]},{"id":1000,"name":"Way","_class":1,"rare":5,"weapon":213},
            {"id":2000,"name":"Latch","_class":1,"rare":3,"element":1,"weapon":213,"fixedSkill":[1,14]},{"id":2001,"name":"Umbrit","rare":4,"element":6},
            {"id":2002,"name":"Pell","rare":3},{"id":2003,"name":"Pell","rare":3}]
            """);
        Table("LevelInfo.txt", "[" + string.Join(',', Enumerable.Range(1, 90).Select(level => $$"""{"Level":{{level}},"apLimit":{{40 + level}},"expType":[100,100,100],"rare":[5,20,60,200,600]}""")) + "]");
        Table("SkillLevelInfo.txt", """[{"Level":1,"expType":[50,50,50,50,50]}]""");
        Table("Skill.txt", """[{"id":14,"rare":2,"maxLevel":3,"element":5}]""");
        Table("Weapon_C.json", """[{"id":213,"growup_type":"exp_1","jewelryColors":[-1]}]""");
        Table("WeaponGrowth_C.json", """[{"lv":1,"exp_1":10},{"lv":2,"exp_1":0}]""");
        Table("Constant_C.json", """[{"id":9,"value":5},{"id":42,"value":13},{"id":43,"value":1},{"id":50,"value":5}]""");
        Table("Item.txt", """
            [{"id":0,"basicValue":20,"canUseMultiple":true,"useMultipleMax":10},{"id":14,"basicValue":150,"canUseMultiple":true,"useMultipleMax":99},
            {"id":17,"basicValue":40,"effectType":[100,100,100,100,100,150],"canUseMultiple":true,"useMultipleMax":99},
            {"id":19,"type":1,"basicValue":39},{"id":35},{"id":1000,"selectable":true,"extraGiftBox":{"myGriftBox":[{"type":"gold","id":0,"amount":7},{"type":"unit","id":2001,"amount":1}]}}]
            """);
        Table("AvatarStyle.txt", "[" + string.Join(',', Enumerable.Range(1, 6).SelectMany(part => Enumerable.Range(0, 4).SelectMany(index => Enumerable.Range(0, 2)
            .Select(gender => $$"""{"avatarPart":{{part}},"gender":{{gender}},"index":{{index}},"itemID":{{(index == 3 ? 5 : -1)}}}""")))) + "]");
        Table("ThemesList.txt", """[{"id":0,"path":"Theme/Inn"},{"id":1,"path":"Theme/Rim"}]""");
        Table("QuestData/QuestInfo.txt", """
            [{"groupId":1,"groupCondition":1,"completionRewards":{"50%":[{"type":4,"value":0,"amount":20}]}},
            {"groupId":2,"groupCondition":1,"prevQuests":[1]},{"groupId":5101,"groupCondition":1,"isSuppress":true,"suppressRewardsID":9}]
            """);
        Table("QuestData/1.txt", """
            [{"id":1,"cost":5,"levels":[1,10],"exps":[100,200],"rewardGolds":[90,100],"firstRewards":[1,2],"prevQuests":[-1],"turnBonusThres":[6,6],"turnBonusRewardIDs":[3,3],"canMopUp":true,"mopUpLimit":2},
            {"id":2,"cost":5,"levels":[2,12],"exps":[100,200],"rewardGolds":[90,100],"prevQuests":[0]}]
            """);
        Table("QuestData/2.txt", """[{"id":1,"cost":5,"levels":[5]}]""");
        Table("QuestData/5101.txt", """[{"id":1,"cost":5,"levels":[1]},{"id":2,"cost":5,"levels":[1],"prevQuests":[0]}]""");
        Table("QuestData/RewardInfo.txt", """
            [{"id":1,"content":[{"type":"gem","amount":3},{"type":"unit","value":2001,"amount":1}]},{"id":3,"content":[{"type":"item","value":17,"amount":3}]},
            {"id":9,"content":[{"type":"gem","amount":20}]}]
            """);
        Table("captions/server.json", """{"error_UnitTwiceInTeam":"Nobody can stand in two places at once.","Item_0":"Drop of Oil"}""");
        Table("../Server/Starter.json", """{"gold":3000,"gem":30,"units":[2000],"items":[{"id":0,"num":3},{"id":14,"num":2},{"id":17,"num":1},{"id":19,"num":1},{"id":1000,"num":1},{"id":13,"num":5}]}""");
        Table("../Server/DailyRewards.json", """[{"id":0,"type":3,"amount":500},{"id":0,"type":4,"amount":1}]""");
        Table("../Server/Shop.json", """
            {"goods":[{"id":35,"type":0,"price":200},{"id":2000,"type":2,"currency":1,"price":10}],
            "stores":[{"zone":{"id":1},"slots":[{"content":{"shopID":1,"id":35,"num":5,"price":100,"currency":"gold","limit":3},"period":"day"}]}]}
            """);
        Table("../Server/Drops.json", """[{"area":1,"chests":1,"rewards":1,"drops":[{"type":"item","value":35,"amount":2,"C_probability":1}]}]""");
        Table("../Server/GiftCodes.json", """[{"code":"SOUP","gifts":[{"type":"gold","amount":5}]}]""");
        Table("../Server/People.json", """[{"uid":"U1","name":"Marnie","level":6,"units":[2002]}]""");
        return Start();
    }

    internal static object Figure(string name = "Wren") =>
        new { name, classID = 0, gender = 0, faceID = 1, hairID = 2, hairColorID = 0, skinColorID = 1, eyesColorID = 2 };

    /// <summary>Somebody who has an account and a figure.</summary>
    protected async Task<TestClient> Player()
    {
        TestClient player = await Client().Join();
        Assert.Equal("ok", (await player.Call("CreateAvatar", Figure())).Text);
        return player;
    }
}
