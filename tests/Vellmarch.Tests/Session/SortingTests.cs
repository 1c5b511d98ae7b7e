namespace Vellmarch.Tests.Session;

public class SortingTests : DataTest
{
    public SortingTests()
    {
        LoadLevels();
        LoadUnits("""
            [{"id":0,"order":1,"rare":1,"element":1},{"id":1000,"order":2,"rare":1},
             {"id":2000,"order":9,"origID":2000,"rare":4,"element":2,"maxAtk":100},{"id":2001,"order":8,"origID":2001,"rare":4,"element":1,"maxAtk":300},
             {"id":2002,"order":7,"origID":2001,"rare":2,"element":2,"maxAtk":100,"copyBranchID":2001},{"id":5000,"order":-1}]
            """);
        Account("""
            {"units":[{"id":2002},{"id":2001},{"id":2000,"exp":5900,"limit":2},{"id":0}],"team":{"t0":[2000,0]},
             "legionTeam":{"t2":[2001],"t1":[2002]},"knightGVETeam":{"kt0":[2001]}}
            """);
    }

    [Theory]
    [InlineData("Seniority", UnitSortType.PVE, "2000,0,2002,2001")]
    [InlineData("Attack", UnitSortType.PVE, "2000,0,2001,2002")]
    [InlineData("Attack", UnitSortType.KnightGVE, "2001,2000,2002,0")]
    [InlineData("UnitElem", UnitSortType.KnightGVG, "0,2001,2000,2002")]
    [InlineData("ID", UnitSortType.KnightGVG, "0,2002,2001,2000")]
    [InlineData("Seniority", UnitSortType.Legion, "2002,2001,2000,0")]
    [InlineData("Attack", UnitSortType.BranchQuest, "2001,2001,2000,0")]
    [InlineData("LimitBreak", UnitSortType.BranchQuest, "2000,0,2001,2001")]
    public void The_team_stands_first_then_the_key_decides(string key, UnitSortType type, string order) =>
        Assert.Equal(order, string.Join(',', UnitSorting.SortUnit(key, null, type)));

    [Fact]
    public void Lists_can_leave_units_out()
    {
        Assert.Equal([2000, 2001], UnitSorting.SortUnit("ID", id => id is 2000 or 2001, UnitSortType.PVE));
        Assert.Equal([2001], UnitSorting.FilterUnits([2000, 2001, 2002], [4], [1, 2], true));
        Assert.Equal([2000, 2001], UnitSorting.FilterUnits([2000, 2001, 2002], [4], [1, 2], false));
        Assert.Empty(UnitSorting.FilterUnits([2000], [], [2], false));
        Data.GetUnit(2000)!.exp -= 100;
        Assert.False(UnitSorting.IsBeFilteredUnit(2000, [4], [2], true));
        Assert.Equal([2001, 2000, 0], UnitSorting.GetBranchList());
    }

    [Fact]
    public void The_library_shows_everybody_but_monsters_and_the_other_figure()
    {
        Assert.Equal([0, 2001, 2002, 2000], UnitSorting.SortUnitLibrary("Seniority"));
        Assert.Equal([0, 2002, 2001, 2000], UnitSorting.SortUnitLibrary("ID"));
        Data.AvatarData = new() { gender = 1 };
        Assert.Equal([2000, 2001, 2002, 1000], UnitSorting.SortUnitLibrary("Rare"));
    }

    [Fact]
    public void Journeys_choose_their_travellers()
    {
        LoadClasses("""[{"id":0,"cluster":2}]""");
        ExpeditionInfoObject journey = new()
        {
            levelLowerBound = 5,
            bonusLvAvg = [30, 50],
            bonusLvIncreaseSuccess = [1, 1],
            bonusSkillID = [-1, 7],
            teamCondition = new() { type = "rare", specify = 2 },
        };
        Assert.False(journey.UnitIsMatchCondition(Data.GetUnit(2000)));
        journey.teamCondition.specify = 4;
        Assert.True(journey.UnitIsMatchCondition(Data.GetUnit(2000)));
        Assert.False(journey.UnitIsMatchCondition(Data.GetUnit(2001)));

        Assert.False(journey.UnitIsMatchBonus(Data.GetUnit(2001)));
        Data.GetUnit(2001)!.skill2 = 7;
        Assert.False(journey.UnitIsMatchBonus(Data.GetUnit(2001)));
        foreach (int copies in (int[])[1, ObjectContainer.Unlimited])
        {
            OwnedGoods.SetAnyNum("skill", 7, copies);
            Assert.True(journey.UnitIsMatchBonus(Data.GetUnit(2001)));
        }
    }

    [Theory]
    [InlineData("""{"type":"rare","specify":4}""", true)]
    [InlineData("""{"type":"rare","specify":4,"mustEqual":true}""", false)]
    [InlineData("""{"type":"rare","avg":3}""", true)]
    [InlineData("""{"type":"rare","avg":2}""", false)]
    [InlineData("""{"type":"rare","summary":9}""", false)]
    [InlineData("""{"type":"rare"}""", false)]
    [InlineData("""{"type":"element","has":[{"id":2,"amount":2},{"id":1,"amount":1}]}""", true)]
    [InlineData("""{"type":"element","has":[{"id":2,"amount":3}]}""", false)]
    [InlineData("""{"type":"unit","has":[{"id":2001,"amount":1}]}""", true)]
    [InlineData("""{"type":"cluster","has":[]}""", true)]
    [InlineData("""{"type":"cluster"}""", false)]
    public void Parties_meet_conditions(string condition, bool met) =>
        Assert.Equal(met, Json.Read<TeamCondition>(condition)!.IsMatchCondition([2000, 2001, 2002]));
}
