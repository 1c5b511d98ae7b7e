using System.Reflection;
using System.Runtime.CompilerServices;

namespace Vellmarch.Tests.Session;

public class AccountTests : DataTest
{
    [Fact]
    public void An_account_keeps_what_the_reply_does_not_say()
    {
        UserDataObject account = Account("""{"UID":"u1","units":[{"id":3,"userID":"x"}],"beauty":9}""");
        Assert.Equal((-1, -1), (account.respectPoint, account.titleID));
        Assert.Empty(account.weapons!);
        Assert.Equal("u1", account.units![0].userID);
        Assert.True(Data.IsAccountLoaded);
        Assert.Null(Account("""{"UID":"u1","weapons":null}""").weapons);
    }

    [Fact]
    public void Titles_are_kept_when_the_account_is_read_again_and_those_of_others_do_not_count()
    {
        const int Won = 4, Open = 5;
        Account($$"""{"UID":"u1","titleStatus":[{"titleID":{{Won}},"status":{{(int)AchievementTitleStatusType.DoneAndReceived}}}]}""");
        UserDataObject account = Account("""{"UID":"u1"}""");
        ClientData.Players.friendUserDataCache = [Json.Read<UserDataObject>("""{"UID":"u2","titleStatus":[]}""")!];
        Assert.Equal(1, account.GetGotAchievementTitleCount());
        Assert.Equal(AchievementTitleStatusType.DoneAndReceived, account.GetAchievementTitle(Won).status);
        Assert.Equal(AchievementTitleStatusType.Undone, account.GetAchievementTitle(Open).status);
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
            nameof(ClientData.hasUserData), nameof(ClientData.forceUpdateUserData),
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
    }

    [Fact]
    public void The_level_of_the_players_own_figure_says_how_many_action_points_there_can_be()
    {
        const int AtNone = 20, Level = 3;
        LoadLevels();
        LoadUnits("""[{"id":0},{"id":2000}]""");
        Assert.Equal(AtNone + Level, Account("""{"units":[{"id":0,"exp":250},{"id":2000,"exp":5000}]}""").GetAPMax());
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
}
