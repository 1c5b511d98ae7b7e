using System.Reflection;
using System.Runtime.CompilerServices;

namespace Vellmarch.Tests.Session;

public class AccountTests : DataTest
{
    [Fact]
    public void An_account_keeps_what_the_reply_does_not_say()
    {
        UserDataObject account = Account("""{"UID":"u1","units":[{"id":3,"userID":"x"}],"beauty":9,"titleStatus":[{"titleID":4,"status":2}]}""");
        Assert.Equal((-1, -1), (account.respectPoint, account.titleID));
        Assert.Empty(account.weapons!);
        Assert.Equal("u1", account.units![0].userID);
        Assert.True(Data.IsAccountLoaded);

        // Titles and guild are kept when the account is read again, and other players' titles do not count.
        account = Account("""{"UID":"u1","weapons":null}""");
        Assert.Null(account.weapons);
        Assert.Equal(1, account.GetGotAchievementTitleCount());
        Assert.Equal(AchievementTitleStatusType.Undone, account.GetAchievementTitle(5).status);
        ClientData.Players.friendUserDataCache = [Json.Read<UserDataObject>("""{"UID":"u2","titleStatus":[]}""")!];
        Assert.Equal(1, account.GetGotAchievementTitleCount());
    }

    [Fact]
    public void What_the_server_has_emptied_stays_empty()
    {
        Assert.True(AccountDocument.Take("""{"UID":"u1","talentList":[{"unitName":"Pell"}],"sympathy":[{"value":1}],"equipments":{"2":[]},"units":[{"id":3}]}"""));
        Assert.True(AccountDocument.Take("""{"UID":"u1","talentList":[],"sympathy":[],"equipments":{}}"""));
        UserDataObject account = Data.userData!;
        Assert.Equal((0, 0, 0, 1), (account.talentList!.Count, account.sympathy!.Count, account.equipments!.Count, account.units!.Count));
    }

    [Fact]
    public void Nobody_inherits_from_a_former_account()
    {
        // These fields belong to the device, to all players, or to the next login.
        string[] staying =
        [
            nameof(ClientData.LocalDataCache), nameof(ClientData.TransferID), nameof(ClientData.clientInfo),
            nameof(ClientData.pushDataObject), nameof(ClientData.UserData),
            nameof(ClientData.HidesTemperament), nameof(ClientData.hasUserData), nameof(ClientData.forceUpdateUserData),
        ];
        UserDataObject former = Account("""{"UID":"u1","guildID":"g"}""");
        former.KnightsGuild = new KnightsGuildObject();
        former.GuildBuildings.Add(new KnightsGuildBuilding());
        List<PropertyInfo> own = [.. typeof(ClientData).GetProperties(BindingFlags.Public | BindingFlags.Instance)
            .Where(one => one.SetMethod is { IsPublic: true } && one.Name != nameof(ClientData.stageCache) && !staying.Contains(one.Name))];
        List<object?> blank = [.. own.Select(static one => one.GetValue(Data))];
        foreach (PropertyInfo one in own)
            one.SetValue(Data, Something(one.PropertyType));

        object[] known = Services();

        Data.ForgetAccount();
        Assert.Empty(known.Intersect(Services()));
        Assert.Equal(own.Zip(blank, static (one, value) => (one.Name, value)), own.Select(static one => (one.Name, one.GetValue(Data))));
        Assert.True(AccountDocument.Take("""{"UID":"u2"}"""));
        Assert.Equal((null, 0, false), (former.KnightsGuild, former.GuildBuildings.Count, Data.userData!.HasGuild));

        static object[] Services() =>
            [ClientData.Arena, ClientData.Guild, ClientData.Legion, ClientData.Players, ClientData.Raids,
                ClientData.OfAccount<List<string>>()];

        static object Something(Type type) => type == typeof(string) ? "x" : type == typeof(int) ? 7
            : type.IsArray ? Array.CreateInstance(type.GetElementType()!, 0)
            : type.IsInterface ? Array.CreateInstance(type.GenericTypeArguments[0], 0)
            : RuntimeHelpers.GetUninitializedObject(type);
    }

    [Fact]
    public void A_jewel_lends_its_weapon_a_skill_and_is_not_stored_as_the_weapons_own()
    {
        Load("Jewelry.txt", """[{"itemID":8},{"itemID":9,"skillID":40}]""");
        WeaponObject weapon = Json.Read<WeaponObject>("""{"uuid":"w","id":2,"skill":7,"jewelry":[-1,8,9]}""")!;
        Assert.Equal(40, weapon.skill);
        Assert.Contains("\"skill\":7", Json.Write(weapon));
        weapon.jewelry = null;
        Assert.Equal(7, weapon.skill);
    }

    [Fact]
    public void Teams_are_found_by_number_and_made_when_missing()
    {
        UserDataObject account = Account("""
            {"units":[{"id":12},{"id":2000}],"teamCurrent":1,"team":{"t0":[],"t1":[2000,12]},"suppressTeam":{"t2":[5]},"suppressTeamCurrent":2,
             "knightGVETeam":{"kt0":[3,4],"kt1":[4],"kt2":[]},"arenaPVPTeam":{"t0":[12]},"arenaPVPDefendTeam":{"t0":[2000,9]},"legionTeam":{"t3":[7,8]}}
            """);
        Assert.Equal([2000, 12], account.GetTeamList(-1)!);
        Assert.Equal(2000, account.GetLeader()!.id);
        Assert.Equal(5, TeamKind.Suppression[account, -1][0]);

        Assert.Same(account.GetArenaTeamList(5), account.arenaPVPTeam!["t5"]);
        Assert.Empty(account.GetKnightGVGTeamList(0)!);
        Assert.Null(account.knightGVGTeam);
        account.knightGVGTeam = [];
        Assert.Null(account.GetKnightGVGTeamList(0));
        Assert.Equal([3, 4, 4], account.GetKnightGVETeamAllList());
        Assert.Null(account.GetGvELeader());

        Assert.Equal(17, account.IsInAnyTeam(2000));
        Assert.Equal(8, account.IsLastOneTeammate(12));
        Assert.Equal(
            (3, 8, -1), (account.GetLegionIndexWithUnit(8), account.GetLegionTeamAdviserID(3), account.GetLegionIndexWithUnit(2000)));

        UserDataObject.CorrectTeamData(account);
        Assert.Equal([12], account.team!["t0"]!);
        Assert.Equal([2000, 12], account.team["t1"]!);
    }

    [Theory]
    [InlineData(1, 2, true)]
    [InlineData(1, 1, false)]
    [InlineData(1, -1, true)]
    [InlineData(0, -1, false)]
    [InlineData(2, 0, false)]
    [InlineData(-1, 0, false)]
    [InlineData(1, 5, false)]
    [InlineData(1, -2, false)]
    public void Stages_remember_on_which_difficulties_they_were_cleared(int stage, int difficulty, bool passed) =>
        Assert.Equal(passed, new UserDataObject { questComplete = new() { ["3"] = [0, 5] } }.QuestPassed(3, stage, difficulty));

    [Fact]
    public void Action_points_keep_the_way_to_the_next_one()
    {
        UserDataObject account = new() { AP = "12.75" };
        Assert.Equal(12, account.GetAP());
        Assert.Equal((0.25f, 1), (account.GetMissingAP(), new UserDataObject { AP = "12" }.GetMissingAP()));
        account.AddAP(1);
        Assert.Equal("13.75", account.AP);
        account.AP = "many";
        account.AddAP(2);
        Assert.Equal("2", account.AP);

        LoadLevels();
        LoadUnits("""[{"id":0},{"id":2000}]""");
        Assert.Equal(20 + 3, Account("""{"units":[{"id":0,"exp":250},{"id":2000,"exp":5000}]}""").GetAPMax());
    }

    [Fact]
    public void Goods_are_counted_by_word()
    {
        Load("Item.txt", """[{"id":1},{"id":30,"type":8,"basicValue":2},{"id":31,"type":20}]""");
        Account("""{"gold":5,"items":[{"id":31,"num":0},{"id":30,"num":3}],"skills":[{"id":1,"num":1},{"id":2,"num":-2}],"skillObjs":[{"id":53,"lv":9},{"id":1,"lv":4}]}""");
        Assert.Equal((5, 3, -1), (OwnedGoods.GetAnyNum("Gold", 0), OwnedGoods.GetAnyNum("item", 30), OwnedGoods.GetAnyNum("joy", 0)));
        OwnedGoods.SetAnyNum("Gold", 0, 9);
        OwnedGoods.SetAnyNum("item", 77, 4);
        Assert.Equal((5, 4), (OwnedGoods.GetAnyNum("gold", 0), Data.GetItemNum(77)));
        Complaints.Take("Error type: joy");
        Complaints.Take("Error type: Gold");

        Assert.False(OwnedGoods.ConsumeItem(30, 5));
        Assert.Equal((-2, -2), (OwnedGoods.GetTalentItemNum(DevotionTalentType.tpMage), Data.GetItemNum(30)));
        Assert.False(OwnedGoods.HasLegionItem());
        Assert.Equal((0, -2, -1), (OwnedGoods.ConsumeSkill(1), OwnedGoods.ConsumeSkill(2), OwnedGoods.ConsumeSkill(3)));
        Assert.Equal((1, 4, 1), (Data.GetSkill(53).lv, Data.GetSkill(1).lv, Data.GetSkill(5).lv));
    }

    [Fact]
    public void Skills_that_run_out_are_listed_when_a_shop_sells_them()
    {
        LoadUnits("""[{"id":2000,"fixedSkill":[10]},{"id":2001}]""");
        UserDataObject account = Account("""
            {"team":{"t0":[2000,2001,9]},"skills":[{"id":11,"num":2},{"id":12,"num":9}],
             "units":[{"id":2000,"skill1":10,"skill2":11,"skill3":12},{"id":2001,"skill1":13,"skill2":14,"skill3":-1}]}
            """);
        ClientData.Shops.activityStoreList[4] = [new() { shopType = ShopItemType.Skill, id = 11, currency = "gold" }, new()
        {
            shopType = ShopItemType.Skill, id = 14, currency = "gem",
        }];
        Assert.Equal(new Dictionary<int, int> { [11] = 18 }, account.CheckSkillPossessed(5, 20));
        Assert.Equal(4, ClientData.Shops.GetShopTradeContentByMultiShops(ShopItemType.Skill, 11)!.activityShopID);
    }

    [Fact]
    public void Legions_know_their_strength_and_cost()
    {
        LoadUnits("""[{"id":50,"_class":1,"maxHP":1000,"rare":2},{"id":51,"_class":2}]""");
        LoadClasses("""[{"id":1,"cluster":1,"supportCorpsClusters":[1,2],"supportCorpsValues":[5,7]},{"id":2,"cluster":2}]""");
        LoadConstants("""[{"id":65,"value":100},{"id":73,"value":1000},{"id":82,"value":2000}]""");
        LoadLevels();
        Load("Corps.txt", """[{"id":7,"unitID":50,"level":60,"cost":3},{"id":8,"unitID":51,"level":1,"cost":4}]""");
        UserDataObject account = Account("""
            {"corpsData":[{"id":7,"level":60},{"id":8,"level":1}],"legionTeam":{"t0":[50]},
             "corpsOfLegion":[{"legion":1,"corps":[7,7,8],"corpsHP":[10,0,5]},{"legion":2,"corps":[7]}]}
            """);
        Assert.Equal((15, 1200), (account.GetHPOfCorpsOfLegion(1, false), account.GetHPOfCorpsOfLegion(1, true)));
        Assert.Equal((7, 10), (account.GetCostOfCorpsOfLegion(1, false), account.GetCostOfCorpsOfLegion(1, true)));
        Assert.Equal((2, 3), (account.GetUsedCorpsAmount(7, 2), account.GetUsedCorpsAmount(7, 9)));
        account.corpsOfLegion![0].CorpsToMaxHP();
        Assert.Equal([600, 600, 0], account.corpsOfLegion[0].corpsHP!);

        Assert.Equal((107, 100), (account.GetCorpsBuff(0, 2), account.GetCorpsBuff(0, 3)));
        account.units = [new UnitObject { id = 50, exp = 1000000 }];
        Assert.Equal(2107, account.GetCorpsBuff(0, 2));

        LegionFormationDataObjectDetail[] places =
            [new() { positionIndex = 4, clusterSort = [2] }, new() { positionIndex = 6, clusterSort = [2, 1] }, new()
            {
                positionIndex = 9,
            }];
        Assert.Equal(new Dictionary<int, int> { [4] = 1, [6] = 0 }, Troops.GetCorpsPositionByFormation([7, 8], places));
        Assert.Empty(Troops.GetCorpsPositionByFormation([7], 99));
    }
}
