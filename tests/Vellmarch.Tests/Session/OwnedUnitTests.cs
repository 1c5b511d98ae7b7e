using Vellmarch.Shared.Tables.Battle;

namespace Vellmarch.Tests.Session;

public class OwnedUnitTests : DataTest
{
    private const string Unit2000 = """
        {"id":2000,"name":"Pell","_class":1,"rare":3,"element":4,"race":[1,2],"maxHP":1000,"curveHP":1,"maxAtk":500,"maxMag":100,
         "maxHit":300,"move":4,"passiveSkill":5,"talent":"pell","fixedSkill":[7,8],"DefenderProperty":[3]}
        """;

    public OwnedUnitTests()
    {
        LoadLevels();
        LoadClasses("""[{"id":1,"cluster":2,"type":3,"skill":[1],"supportPropertyRate":0.1}]""");
        LoadUnits($"[{Unit2000},{Unit2000.Replace("2000", "2001").Replace("[1,2]", "[2,1,9]")}]");
    }

    [Theory]
    [InlineData(-1, 0)]
    [InlineData(0, 1)]
    [InlineData(99, 1)]
    [InlineData(100, 2)]
    [InlineData(8899, 89)]
    [InlineData(8900, 90)]
    [InlineData(1000000, 90)]
    public void A_level_follows_from_experience(int exp, int level) => Assert.Equal(level, new UnitObject { id = 2000, exp = exp }.GetLv());

    [Fact]
    public void Levels_have_parts()
    {
        UnitObject unit = new() { id = 2000, exp = 250 };
        Assert.Equal(3, unit.GetLv());
        Assert.Equal((50, 100, 0.5f, 0.5f), (unit.GetExp(), unit.GetExpGapToNextLv(3), unit.GetExpRatio(250), unit.GetExpAsRatio()));
        Assert.Equal(1.25f, unit.GetLvDiffRatio(125));
        Assert.Equal(40, unit.GetMaxLv());
        unit.limit = 2;
        Assert.Equal(50, unit.GetMaxLv());
        unit.exp = 4900;
        Assert.Equal((50, 0, 1), (unit.GetLv(), unit.GetExp(), unit.GetExpAsRatio()));
    }

    [Fact]
    public void Values_are_those_of_the_kind_with_weapon_devotion_and_tuning()
    {
        Load("Weapon_C.json", """[{"id":40,"rare":1,"base_type_1":3,"base_1":100,"lv_plus_1":4,"base_type_2":5,"base_2":10}]""");
        Tables["StaticData/Talent/pell.txt"] = """
            [{"id":1,"preID":-1,"talentType":"tpPower","abilityType":3,"abilityAdd":10,"BuffAdd":[4]},
             {"id":2,"preID":1,"talentType":"tpPower","abilityType":3,"abilityAdd":20},
             {"id":2,"preID":1,"talentType":"tpPower","abilityType":5,"abilityAdd":7}]
            """;
        UserDataObject account = Account("""
            {"UID":"u1",
             "units":[{"id":2000,"exp":5900,"weapon":"w1","musicNote":[{"id":251,"amount":3},{"id":252,"amount":4}]},{"id":2001}],
             "equipments":{"2000":[{"uuid":"w1","id":40,"lv":1}]},
             "talentList":[{"unitName":"Pell","talent":[{"id":1,"abilityType":3},{"id":2,"abilityType":3},{"id":9,"abilityType":3}]}]}
            """);
        UnitObject pell = account.units![0];

        // At level 60 a stat of the second curve has reached 70 %, one of the first 60 %.
        Assert.Equal(700 + 15, pell.GetHp(null));
        Assert.Equal(300 + 100 + 30 + 4, pell.GetAttack(null));
        Assert.Equal(180 + 10, pell.GetPropertyByStr("Accuracy"));
        Assert.Equal(4, pell.GetMove(null));
        Assert.Equal([4], pell.GetDevotionTalentBuff()!);
        Assert.Equal((2, 4, 3, 3),
            (pell.GetPropertyByStr("UnitClass"), pell.GetPropertyByStr("UnitElem"), pell.GetPropertyByStr("Rare"), pell.GetMoveType(null)));
        Assert.Equal((-1, -1), (pell.GetPropertyByStr("Beauty"), pell.GetProperty(Property.Block)));
        Assert.Equal((8, -1), (pell.GetDefaultSkill(1), pell.GetDefaultSkill(2)));

        pell.weapon = "";
        Assert.Equal(334, pell.GetAttack(null));
    }

    [Fact]
    public void Another_players_unit_is_worked_out_from_what_is_known_of_its_owner()
    {
        Load("Weapon_C.json", """[{"id":40,"rare":1,"base_type_1":3,"base_1":100}]""");
        Account("""{"UID":"u1","units":[]}""");
        ClientData.Players.friendUserDataCache =
        [
            Json.Read<UserDataObject>("""
                {"UID":"u2","displayUnit":2000,"displayUnitEquipments":{"2000":[{"uuid":"x","id":40}]},
                 "units":[{"id":2000,"exp":5900,"weapon":"x",
                 "musicNote":[{"id":252,"amount":6}]}]}
                """)!,
            new UserDataObject { UID = "u3" },
        ];
        UnitObject theirs = ClientData.Players.friendUserDataCache[0].units![0];
        Assert.Equal("u2", theirs.userID);
        Assert.Equal(300 + 100 + 6, theirs.GetAttack(null));
    }

    [Fact]
    public void Sympathy_and_partners_add_their_share()
    {
        Tables["StaticData/PassiveSkill.txt"] = """
            [{"id":5,"property":[{"id":1,"faction":0,"timing":13,"effectType":1,"power":500},{"id":2,"faction":0,"timing":13,"effectType":1,"power":300},
              {"id":3,"faction":0,"timing":7,"effectType":1,"power":999}]}]
            """;
        Load("UnitRace.txt", """[{"id":1},{"id":2}]""");
        UserDataObject account = Account("""
            {"UID":"u1","units":[{"id":2000,"exp":5900},{"id":2001,"exp":5900}],"sympathy":[{"property":14,"value":50}]}
            """);
        (UnitObject front, UnitObject defender) = (account.units![0], account.units[1]);
        Assert.Equal(300 + 40, UnitValues.GetSSPAtk(front));
        Assert.Equal(0, UnitValues.GetSympathyPropertyValue(Property.SS_PDef, 2000, "u1"));

        Assert.Equal(0.3f, UnitValues.GetDefenderPropertyRate(front, defender), 5);
        Assert.Equal(90, UnitValues.GetDefenderPropertyValue(0, front, defender));
        Assert.Equal(0, UnitValues.GetDefenderPropertyValue(1, front, defender));
        Assert.Equal(0, UnitValues.GetDefenderPropertyValue(Property.HP, front, defender));
        Assert.Equal(0, UnitValues.GetDefenderPropertyRate(null, defender));
        Assert.Equal(300 + 40 + 90, new Support(front, defender).InBattle(Property.SS_PAtk));
    }

    [Fact]
    public void Karma_and_skills_of_a_kind()
    {
        Tables["StaticData/Skill.txt"] = """[{"id":0,"type":1},{"id":1,"type":2},{"id":2,"type":2,"equipedUnits":[2000]}]""";
        Tables["StaticData/PassiveSkill.txt"] = """[{"id":5,"property":[{"effectType":0,"param":[9]}]}]""";
        Assert.Equal([true, false, true], new[] { 0, 1, 2 }.Select(skill => ClientData.GetUnitData(2000)!.CanEquipSkill(skill)));
        Assert.False(ClientData.GetUnitData(2001)!.CanEquipSkill(2));

        Load("LevelInfo.txt", """[{"rare":[1,1,3]},{"rare":[1,1,4]}]""");
        Assert.Equal(7, ClientData.GetUnitData(2000)!.GetKP(2, 1));
        ClientData.Shops.activityData = [new() { type = "dismissKPMul", value = 1500 }];
        Assert.Equal(10, ClientData.GetUnitData(2000)!.GetKP(2, 1));
    }
}
