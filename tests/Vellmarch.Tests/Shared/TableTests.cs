using System.Globalization;

namespace Vellmarch.Tests.Shared;

public class TableTests
{
    private static readonly DateTime Now = new(2026, 5, 2, 11, 59, 0);

    [Theory]
    [InlineData("""{"dateBegin":"2026-05-01","dateEnd":"2026/5/2 11:59:00","hourEnd":24}""", true)]
    [InlineData("""{"dateBegin":"2026-05-01","dateEnd":"2026-05-02","hourEnd":24}""", false)]
    [InlineData("""{"dateBegin":"2026-05-01","dateEnd":"2027-01-01","hourBegin":10,"hourEnd":12}""", true)]
    [InlineData("""{"dateBegin":"2026-05-01","dateEnd":"2027-01-01","hourBegin":10,"hourEnd":11}""", false)]
    [InlineData("""{"dateBegin":"2026-05-01","dateEnd":"2027-01-01","weekdays":[0,6],"hourEnd":24}""", true)]
    [InlineData("""{"dateBegin":"2026-05-01","dateEnd":"2027-01-01","weekdays":[1],"hourEnd":24}""", false)]
    [InlineData("""{"dateBegin":"2026-05-01","dateEnd":"2027-01-01"}""", false)]
    [InlineData("""{"dateBegin":"2026-05-01","dateEnd":"","weekdays":[1]}""", true)]
    [InlineData("""{"dateBegin":"","hourEnd":24}""", false)]
    [InlineData("""{"dateBegin":"","dateEnd":"","hourEnd":25}""", false)]
    public void Windows_of_time(string period, bool open) => Assert.Equal(open, Json.Read<TimePeriod>(period)!.IsInTime(Now));

    [Theory]
    [InlineData("""{"hourEnd":24}""", "2026-06-30")]
    [InlineData("""{"hourBegin":8,"hourEnd":20}""", "2026-06-12T20:00")]
    [InlineData("""{"hourEnd":24,"weekdays":[5]}""", "2026-06-13")]
    [InlineData("""{"hourEnd":24,"weekdays":[0,1,5,6]}""", "2026-06-16")]
    [InlineData("""{"hourEnd":24,"weekdays":[0,1,2,3,4,5,6]}""", "2026-06-30")]
    public void Windows_of_time_close_at_their_next_end(string period, string end)
    {
        TimePeriod window = Json.Read<TimePeriod>(period)!;
        (window.dateBegin, window.dateEnd) = ("2026-06-01", "2026-06-30");
        Assert.Equal(DateTime.Parse(end, CultureInfo.InvariantCulture), window.GetClosingTime(new DateTime(2026, 6, 12, 15, 0, 0)));
    }

    [Fact]
    public void A_table_that_another_program_holds_for_a_moment_is_read_again()
    {
        bool isHeld = true;
        WorldTables world = new(_ => isHeld ? throw new IOException("It is held.") : "{}");
        Assert.Throws<IOException>(() => world.RuleConstants);
        isHeld = false;
        Assert.Empty(world.RuleConstants.Unreadable);
    }

    [Fact]
    public void Design_tables_keep_the_last_row_of_an_id()
    {
        ConstDesignTable constants = ConstDesignTable.ParseDesignData("""[{"id":9,"value":1},{"id":9,"value":2}]""");
        Assert.Equal((2, -1), (constants.GetConstValue(ConstDesignTable.ConstID.WeaponLimit), constants.GetConstValue(10)));

        WeaponDesignTable weapons = WeaponDesignTable.ParseDesignData("""[{"id":1,"type":21,"forge_cost_5":7,"base_type_2":3}]""");
        Assert.Equal((7, -1, -1), (weapons.GetForgeCost(1, 4), weapons.GetForgeCost(1, 5), weapons.GetForgeCost(2, 0)));
        Assert.Equal(("", 0), (weapons.GetMainModelName(2), weapons.GetIdxToBasicAttrList(2).Count));
        Assert.Single(weapons.getWenponsByType(21));

        WeaponLvUpDesignTable levels = WeaponLvUpDesignTable.ParseDesignData("""[{"lv":1,"exp_2":30}]""");
        Assert.Equal((30, 0, 0), (levels.GetNeedExp(1, "exp_2"), levels.GetNeedExp(1, "exp_9"), levels.GetNeedExp(2, "exp_2")));

        WeaponCostDesignTable costs = WeaponCostDesignTable.ParseDesignData(
            """[{"id":1,"gem_3":9,"type_1":"item","item_1":4,"num_1":2,"type_2":"0","type_3":"gold","num_3":50}]""");
        Assert.Equal([("item", 4, 2), ("gold", 0, 50)], costs.GetMainCostData(1).Select(cost => (cost.type, cost.itemID, cost.amount)));
        Assert.Equal([0, 0, 9], costs.GetSubCostData(1).Select(cost => cost.amount));
        Assert.Empty(costs.GetMainCostData(2));
    }

    [Theory]
    [InlineData(999, 0, "Unit/_builtin/AvatarUnit_Female")]
    [InlineData(1000, 0, "Unit/_builtin/AvatarUnit_Male")]
    [InlineData(2000, 0, "Unit/3003")]
    [InlineData(2000, 7, "Unit/big")]
    [InlineData(-1, 0, null)]
    public void Models_are_found_by_path(int id, int supporter, string? path) =>
        Assert.Equal(path, new UnitDataObject { id = id, model = "", DefenderModelChange = ["7", "big"] }.GetModelPath(supporter));

    [Fact]
    public void Kinds_answer_for_themselves()
    {
        Assert.Equal([30, 30, 40, 50, 60, 60], Enumerable.Range(1, 6).Select(rare => new UnitDataObject { rare = rare }.GetMaxLv(0)));
        Assert.Equal((3, 7), (new UnitDataObject { id = 3 }.GetStoryID(), new UnitDataObject { id = 3, copyStoryID = 7 }.GetStoryID()));
        Assert.Equal(("Unit/CV/12/12_", null), (new UnitDataObject { CV = 12 }.GetCVPath(), new UnitDataObject { CV = -1 }.GetCVPath()));
        Assert.Equal("Unit/3003", UnitDataObject.GetUnitPathByID(-5));
        Assert.Equal([false, true, true, false], new[] { -1, 0, 1999, 2000 }.Select(UnitDataObject.IsMyMainUnit));
        Assert.Equal(150, new ItemDataObject { basicValue = 100, effectType = [50, 150] }.GetSkillExp(1, 1));
        Assert.Equal(
            [(17, 2), (4, 1)], new UnitPromotionObject { breakThrough = [2, 0, 1] }.GetItems().Select(item => (item.id, item.amount)));
    }

    [Fact]
    public void Branches_of_devotion_are_written_as_words()
    {
        TalentNode[] nodes = Json.Read<TalentNode[]>("""[{"talentType":"tpMage"},{"talentType":"tpRandom"},{}]""")!;
        Assert.Equal(
            [DevotionTalentType.tpMage, DevotionTalentType.Empty, DevotionTalentType.Empty], nodes.Select(node => node.devotionTalentType));
        Assert.DoesNotContain("talentType\"", Json.Write(nodes[0]));
    }

    [Fact]
    public void Sockets_take_jewels_by_colour()
    {
        WeaponCraft craft = Json.Read<WeaponCraft>("""{"jewelryItemType":21,"weaponSlotColorToJewelryColor":{"2":[1,3]}}""")!;
        Assert.Equal([true, true, false, false],
            new[] { (5, -1), (3, 2), (2, 2), (1, 4) }.Select(pair => craft.JewelryCanEmbedToSlot(pair.Item1, pair.Item2)));
    }

    [Fact]
    public void Troops_cost_more_the_more_were_hired()
    {
        CorpsDataObject troops = new()
        {
            hire = [new() { counter = 1, amount = 1 }, new() { counter = 3, amount = 2 }, new() { counter = 6, amount = 3 }],
        };
        Assert.Equal([1, 2, 3], new[] { 0, 2, 9 }.Select(hired => troops.GetHireCost(hired)!.amount));

        LegionFormationDataObject formation = new() { unitIDs = [10], requireLevel = 20 };
        Assert.Equal(
            [true, false, true, false],
            new[] { (10, 20, 1, 1), (11, 50, 1, 90), (11, 50, 10, 20), (10, 19, 11, 50) }.Select(
                who => formation.CanUseFormation(who.Item1, who.Item2, who.Item3, who.Item4)));
    }

    [Fact]
    public void Guild_levels_show_how_far_they_are()
    {
        KnightsGuildLevelUp[] levels = [new() { guild_exp = 100 }, new() { guild_exp = 300 }];
        Assert.Equal(
            [(0, 100), (100, 300), (300, 300)], new[] { -5, 150, 400 }.Select(exp => KnightsGuildLevelUp.GetSpan(levels, exp)));
    }

    [Fact]
    public void A_legion_is_copied_with_its_lists()
    {
        CorpsOfLegionData legion = new() { legion = 2, corps = [1] }, copy = legion.Clone();
        copy.corps!.Add(5);
        Assert.Equal((1, 0, 2), (legion.corps.Count, copy.corpsHP!.Count, copy.legion));
    }
}
