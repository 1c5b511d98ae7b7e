using Vellmarch.Shared.Requests;
using Vellmarch.Shared.Rules;
using Vellmarch.Shared.Tables.Battle;

namespace Vellmarch.Tests.Shared.Rules;

/// <summary>Costs and results of work on weapons, jewels and units. Pages and server use the same rules.</summary>
public class CraftTests
{
    private const int Brass = 36;

    /// <summary>Reforms from level 10, 20 and so on, enchantments from 5, 15 and 25.</summary>
    private static readonly ConstDesignTable Constants = ConstDesignTable.ParseDesignData("""
        [{"id": 1, "value": 10}, {"id": 2, "value": 20}, {"id": 3, "value": 30}, {"id": 4, "value": 40}, {"id": 5, "value": 50},
         {"id": 6, "value": 5}, {"id": 7, "value": 15}, {"id": 8, "value": 25}, {"id": 55, "value": 300}, {"id": 58, "value": 250}]
        """);

    [Theory]
    [InlineData(30, 1000, 1, 0)]
    [InlineData(12, 1000, 1, 31)]
    [InlineData(0, 400, 1, 50 + 6)]
    [InlineData(300, 10_000, 10, 0)]
    [InlineData(150, 10_000, 10, 250)]
    public void Gems_stand_in_for_the_share_that_is_missing(int brass, int gold, int times, int gems)
    {
        WeaponCostDesignTable costs = WeaponCostDesignTable.ParseDesignData(
            $$"""[{"id": 1, "type_1": "item", "item_1": {{Brass}}, "num_1": 30, "gem_1": 50, "type_2": "gold", "num_2": 1000, "gem_2": 10, "type_3": "0"}]""");
        WorkPrice price = WorkPrice.Of(costs, 1, times, part => part.type == "item" ? brass : gold);
        Assert.Equal([(Brass, 30 * times), (0, 1000 * times)], price.Goods.Select(static part => (part.itemID, part.amount)));
        Assert.Equal(gems, price.Gems);
    }

    [Theory]
    [InlineData(9, 0, false)]
    [InlineData(10, 0, true)]
    [InlineData(19, 1, false)]
    [InlineData(50, 4, true)]
    [InlineData(60, 5, false)]
    public void Each_reform_asks_for_a_higher_level(int level, int done, bool canBe) =>
        Assert.Equal(canBe, new WeaponObject { lv = level, reform = [.. new int[done]] }.CanBeReformed(Constants));

    [Theory]
    [InlineData(4, 0, 0, false)]
    [InlineData(5, 0, 0, true)]
    [InlineData(60, 0, 1, false)]
    [InlineData(15, 1, 1, true)]
    [InlineData(15, 2, 0, true)]
    [InlineData(60, 3, 3, false)]
    [InlineData(60, 3, -1, false)]
    public void Enchantments_are_filled_in_their_order_and_can_be_made_anew(int level, int done, int slot, bool canBe) =>
        Assert.Equal(canBe, new WeaponObject { lv = level, enchant = [.. new EnchantData[done]] }.CanBeEnchanted(Constants, slot));

    [Theory]
    [InlineData(9, 1, 9)]
    [InlineData(10, 2, 0)]
    [InlineData(35, 3, 5)]
    [InlineData(900, 4, 0)]
    public void Weapons_learn_up_to_their_highest_level(int experience, int level, int rest)
    {
        WeaponLvUpDesignTable levels = WeaponLvUpDesignTable.ParseDesignData(
            """[{"lv": 1, "exp_2": 10}, {"lv": 2, "exp_2": 20}, {"lv": 3, "exp_2": 40}, {"lv": 4, "exp_2": 0}]""");
        WeaponObject weapon = new() { lv = 1 };
        weapon.Learn(experience, levels, "exp_2");
        Assert.Equal((level, rest), (weapon.lv, weapon.exp));
    }

    [Theory]
    [InlineData(0, -1, true)]
    [InlineData(0, (int)WeaponType.Sword, true)]
    [InlineData(0, (int)WeaponType.Bow, false)]
    [InlineData(1, -1, false)]
    [InlineData(2, -1, true)]
    [InlineData(3, -1, false)]
    [InlineData(-1, -1, false)]
    public void Jewels_fit_by_colour_and_by_weapon(int socket, int weaponType, bool fits)
    {
        WeaponCraft craft = new() { weaponSlotColorToJewelryColor = new() { ["1"] = [1, 4], ["2"] = [2] } };
        WeaponDesignData sword = new() { type = WeaponType.Sword, jewelryColors = [1, 2, -1] };
        Assert.Equal(fits, new JewelryDataObject { color = 4, weaponType = weaponType }.Fits(sword, socket, craft));
    }

    [Theory]
    [InlineData(9, null)]
    [InlineData(10, 10)]
    [InlineData(39, 10)]
    [InlineData(5_000_000_000, 40)]
    public void The_furnace_gives_the_best_that_the_points_pay_for(long points, int? row) =>
        Assert.Equal(row, AlchemyRow.For(points, [new() { points = 40 }, new() { points = 10 }])?.points);

    [Theory]
    [InlineData(0, 0, 100, 30_000)]
    [InlineData(90, 60, 10, 3_000)]
    [InlineData(40, 200, 10, 3_000)]
    [InlineData(100, 0, 0, 0)]
    public void A_unit_takes_only_so_many_notes(int had, int others, int room, int price)
    {
        UnitObject unit = new()
        {
            musicNote = [new() { id = TemperamentType.Atk, amount = had }, new() { id = TemperamentType.Def, amount = others }],
        };
        int most = Tuning.RoomFor(TemperamentType.Atk, unit, Constants);
        Assert.Equal((room, price), (most, Tuning.PriceOf(most, Constants)));
    }

    [Theory]
    [InlineData(DevotionTalentType.tpPower, 0, 50)]
    [InlineData(DevotionTalentType.tpPower, 99, 1)]
    [InlineData(DevotionTalentType.tpRandom, 94, 2)]
    [InlineData(DevotionTalentType.tpRandom, 100, 0)]
    public void No_thread_is_wasted(DevotionTalentType branch, int devotion, int threads) =>
        Assert.Equal(threads, DevotionTree.RoomForThreads(branch, new Talent { devotionPoint = devotion }, most: 100));

    /// <summary>Two talents of each branch cost 30 points, and all branches share 70.</summary>
    [Theory]
    [InlineData(0, 0, 0, 15)]
    [InlineData(30, 0, 0, 0)]
    [InlineData(0, 30, 0, 15)]
    [InlineData(0, 30, 30, 5)]
    [InlineData(30, 30, 0, 0)]
    [InlineData(30, 0, 30, 0)]
    [InlineData(21, 0, 0, 5)]
    public void Threads_of_one_branch_leave_enough_for_the_others(int own, int second, int third, int threads)
    {
        TalentNode[] nodes =
        [
            .. from branch in (DevotionTalentType[])[DevotionTalentType.tpPower, DevotionTalentType.tpMage, DevotionTalentType.tpDefence]
               from id in (int[])[1, 2]
               select new TalentNode
               {
                   id = id, preID = id == 1 ? -1 : 1, talentCost = 10 * id, abilityType = (Property)branch, devotionTalentType = branch,
               },
        ];
        Talent talent = new() { tpPower = own, tpMage = second, tpDefence = third, devotionPoint = own + second + third };
        Assert.Equal(threads, new DevotionTree(nodes, talent).UsefulThreads(DevotionTalentType.tpPower, most: 70));
    }

    /// <summary>The song needs two pages, and then a hundred minutes from the last one.</summary>
    [Theory]
    [InlineData("1", 0, null)]
    [InlineData("12", 0, 100.0)]
    [InlineData("21", 70, 30.0)]
    [InlineData("12", 170, 0.0)]
    [InlineData("12", -5, 100.0)]
    public void Songs_grow_when_they_are_whole(string pages, int minutes, double? left)
    {
        DateTime now = new(2026, 3, 1, 12, 0, 0);
        SpellObject song = new() { period = 100, pagingCollection = [1, 2] };
        SpellPageDatum found = new()
        {
            collections = [.. pages.Select(static page => page - '0')], lastUsedTime = now.AddMinutes(-minutes).ToString("s"),
        };
        Assert.Equal(left, song.MinutesLeft(found, now));
        Assert.Null(song.MinutesLeft(null, now));
    }

    /// <summary>A first talent leads to two that exclude each other, one of these to a last one. Each costs its number in points.</summary>
    [Theory]
    [InlineData("", "1", 1, "")]
    [InlineData("", "1", 0, DevotionTree.NotEnoughPoints)]
    [InlineData("", "2", 9, DevotionTree.NotReady)]
    [InlineData("", "12", 3, "")]
    [InlineData("", "123", 9, DevotionTree.NotReady)]
    [InlineData("12", "3", 9, DevotionTree.NotReady)]
    [InlineData("13", "4", 9, DevotionTree.NotReady)]
    [InlineData("12", "4", 4, "")]
    [InlineData("", "124", 6, DevotionTree.NotEnoughPoints)]
    public void Talents_come_one_after_the_other(string learned, string wanted, int points, string problem)
    {
        TalentNode[] nodes = [Node(1, -1), Node(2, 1), Node(3, 1), Node(4, 2)];
        Talent talent = new()
        {
            tpMage = points, talent = [.. learned.Select(static id => new TalentInfo { id = id - '0', abilityType = Property.Attack })],
        };
        DevotionTree tree = new(nodes, talent);
        Assert.Equal(problem, tree.WhyNot([.. nodes.Where(node => wanted.Contains($"{node.id}"))]));
        Assert.Equal("124".Where(id => !learned.Contains(id)), tree.WayTo(nodes[3]).Select(static node => (char)('0' + node.id)));

        static TalentNode Node(int id, int before) => new()
        {
            id = id, preID = before, talentCost = id, abilityType = Property.Attack, devotionTalentType = DevotionTalentType.tpMage,
        };
    }
}
