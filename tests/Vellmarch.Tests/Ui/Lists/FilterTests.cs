using Vellmarch.Tests.Session;
using static Vellmarch.Ui.Lists.FilterUtility;

namespace Vellmarch.Tests.Ui.Lists;

public class FilterTests : DataTest
{
    public FilterTests()
    {
        LoadLevels();
        LoadClasses("""[{"id":1,"cluster":4},{"id":2,"cluster":3},{"id":3,"cluster":10000}]""");
        Load("UnitRace.txt", """[{"id":1,"isShowFilter":true},{"id":2,"isShowFilter":true},{"id":9}]""");
        LoadUnits("""
            [{"id":2000,"name":"Latch","order":1,"rare":4,"element":3,"_class":1,"race":[1]},
             {"id":2001,"order":2,"rare":5,"element":2,"_class":2},
             {"id":2002,"order":3,"rare":6,"element":3,"_class":3,"race":[9]}]
            """);
        LoadConstants("""[{"id":58,"value":100},{"id":59,"value":10}]""");
        Account("""
            {"units":[{"id":2000,"exp":500},{"id":2001,"musicNote":[{"id":251,"amount":100}]},{"id":2002}],
             "talentList":[{"unitName":"Latch","devotionPoint":3}]}
            """);
    }

    private static List<FilterComponent> Read(string filter) =>
        [.. filter.Split(' ', StringSplitOptions.RemoveEmptyEntries).Select(static entry => entry.Split(':'))
            .Select(static part => new FilterComponent(Enum.Parse<TypeUnit>(part[0]), int.Parse(part[1])))];

    private static bool Shows(string hide, string show, int unit) =>
        NeedShowFilter(Read(hide), Read(show), Data.GetUnit(unit)!.Kind!, Data.GetUnit(unit)!);

    [Theory]
    [InlineData("", "", "2000 2001 2002")]
    [InlineData("Element:2", "", "2000 2002")]
    [InlineData("", "Rare:5", "2001 2002")]
    [InlineData("", "Rare:4 Rare:5", "2000 2001 2002")]
    [InlineData("Element:2", "Rare:5 Element:3", "2002")]
    [InlineData("Rare:4", "Rare:5", "2001 2002")]
    [InlineData("Element:3", "Rare:4", "")]
    [InlineData("cluster:4", "cluster:3", "2001 2002")]
    [InlineData("race:1", "race:2", "2001 2002")]
    [InlineData("Devotion:2", "Devotion:0 Devotion:1", "2000")]
    [InlineData("Temperament:2", "Temperament:0 Temperament:1", "2001")]
    [InlineData("CanPromote:3", "CanPromote:0", "")]
    [InlineData("", "TypeUnit_Expedition:0", "")]
    public void Units_stay_when_one_value_left_on_is_true_of_each_kind(string hide, string show, string units) =>
        Assert.Equal(units, string.Join(' ', new[] { 2000, 2001, 2002 }.Where(unit => Shows(hide, show, unit))));

    [Fact]
    public void What_is_new_in_the_world_begins_switched_on()
    {
        List<FilterComponent> show = Read("race:1 cluster:3");
        CheckNewFilter(Read("cluster:4"), show);
        Assert.Equal(Read("race:1 cluster:3 race:2"), show);
        Assert.Equal([3, 4], GetValues(TypeUnit.cluster));
    }

    [Theory]
    [InlineData(2000, "0 2")]
    [InlineData(2001, "1 3")]
    public void Journeys_ask_for_their_own_travellers(int unit, string values)
    {
        ExpeditionInfoObject journey = new() { levelLowerBound = 5, bonusElement = [3] };
        IEnumerable<int> own = GetValues(TypeUnit.TypeUnit_Expedition)
            .Where(
                value => NeedFilter([new(TypeUnit.TypeUnit_Expedition, value)], Data.GetUnit(unit)!.Kind!, Data.GetUnit(unit)!, journey));
        Assert.Equal(values, string.Join(' ', own));
    }

    /// <summary>The first is asked for and brings a bonus, the second neither.</summary>
    [Theory]
    [InlineData("1", "2000")]
    [InlineData("3", "2000")]
    [InlineData("0", "2001")]
    [InlineData("13", "2000")]
    [InlineData("03", "")]
    public void A_traveller_stays_only_if_both_answers_are_lit(string hidden, string units)
    {
        ExpeditionInfoObject journey = new() { levelLowerBound = 5, bonusElement = [3] };
        List<FilterComponent> all =
            GetValues(TypeUnit.TypeUnit_Expedition).ConvertAll(static value => new FilterComponent(TypeUnit.TypeUnit_Expedition, value));
        List<FilterComponent> off = all.FindAll(one => hidden.Contains($"{one.value}"));
        Assert.Equal(units, string.Join(' ', new[] { 2000, 2001 }.Where(unit => NeedShowFilter(
            off, [.. all.Except(off)], Data.GetUnit(unit)!.Kind!, Data.GetUnit(unit)!, journey))));
    }

    /// <summary>Promoted companions keep the side story of their former selves.</summary>
    [Theory]
    [InlineData(2000, 1, "0")]
    [InlineData(2000, 2, "1")]
    [InlineData(2056, 1, "0")]
    [InlineData(2056, 2, "1")]
    public void Side_stories_are_found_by_how_far_their_hero_has_come(int hero, int played, string values)
    {
        LoadUnits("""[{"id":2000,"order":1},{"id":2056,"order":2,"copyBranchID":2000}]""");
        Load("QuestData/2000.txt", """[{"id":1},{"id":2}]""");
        Account($$"""{"units":[{"id":{{hero}}}],"questProgress":{"2000":{{played}} } }""");
        UnitObject unit = Data.GetUnit(hero)!;
        IEnumerable<int> own = GetValues(TypeUnit.TypeUnit_BranchQuest).Where(value => NeedShowFilter(
            [], [new(TypeUnit.TypeUnit_BranchQuest, value)], unit.Kind!, unit, null, new QuestGroupObject { groupId = 2000 }));
        Assert.Equal(values, string.Join(' ', own));
    }
}
