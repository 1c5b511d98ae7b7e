namespace Vellmarch.Tests.Shared.Account;

public class TeamArrangementTests
{
    /// <summary>Makes a team from letters: the front, the supporters behind it, "." for an empty place. "Z" has the name of "A".</summary>
    private static TeamArrangement Team(string front, string behind = "", TeamRules? rules = null) =>
        new(front.Select(Unit), behind.Select(Unit), rules ?? new());

    private static int Unit(char letter) => letter == '.' ? -1 : letter;

    private static string? NameOf(int unit) => unit == 'Z' ? "A" : $"{(char)unit}";

    private static string Written(TeamArrangement team)
    {
        string behind = Written(team.Supporters).TrimEnd('.');
        return Written(team.Front) + (behind == "" ? "" : " " + behind);
    }

    private static string Written(IEnumerable<int> units) => string.Concat(units.Select(static unit => unit < 0 ? '.' : (char)unit));

    [Theory]
    [InlineData("ABC", 0, 1, "BAC .ac")]
    [InlineData("ABC", 0, 3, "BCA .ca")]
    [InlineData("ABC", 1, 12, "AcC a.B")]
    [InlineData("ABC", 0, 11, "BC Ac")]
    [InlineData("ABC", 10, 2, "ABa C.c")]
    [InlineData("ABC", 10, 3, "ABCa ..c")]
    [InlineData("ABC", 10, 12, "ABC c.a")]
    [InlineData("ABC", 0, 14, "ABC a.c")]
    [InlineData("ABC", 11, 0, "ABC a.c")]
    [InlineData("ABC", 1, 1, "ABC a.c")]
    [InlineData("ABC", 1, 11, "ABC a.c")]
    public void Two_places_change_whom_they_hold(string front, int from, int to, string result) =>
        Assert.Equal((result, ""), (Written(Team(front, "a.c").Swap(from, to).Team), Team(front, "a.c").Swap(from, to).Refusal));

    [Theory]
    [InlineData('D', 1, "ADC a.c")]
    [InlineData('D', 4, "ABCD a.c")]
    [InlineData('D', 11, "ABC aDc")]
    [InlineData('D', 13, "ABC a.c")]
    [InlineData('B', 4, "ACB ac")]
    [InlineData('c', 0, "cBC a.A")]
    [InlineData('c', 11, "ABC ac")]
    [InlineData('Z', 0, "ZBC a.c")]
    [InlineData('Z', 1, "BZC .ac")]
    [InlineData('Z', 4, "BCA .ca")]
    [InlineData('B', 11, "ABC a.c")]
    [InlineData('.', 0, "BC .c")]
    [InlineData('.', 10, "ABC ..c")]
    public void Somebody_is_put_at_a_place(char unit, int place, string result) =>
        Assert.Equal(result, Written(Team("ABC", "a.c").Put(Unit(unit), place, NameOf).Team));

    [Theory]
    [InlineData('D', 1, "ADC adc")]
    [InlineData('D', 4, "ABCD a.cd")]
    [InlineData('Z', 0, "ZBC d.c")]
    [InlineData('D', 11, "ABC aDc")]
    public void Whoever_joins_brings_their_supporter_and_whoever_is_replaced_takes_theirs_away(char unit, int place, string result) =>
        Assert.Equal(result, Written(Team("ABC", "a.c").Put(Unit(unit), place, NameOf, Unit('d')).Team));

    [Fact]
    public void At_the_free_end_a_namesake_is_replaced_only_in_contests()
    {
        Assert.Equal("BA ba", Written(Team("AB", "ab").Put('Z', 2, NameOf).Team));
        Assert.Equal("BZ ba", Written(Team("AB", "ab", TeamRules.Contest).Put('Z', 2, NameOf).Team));
    }

    [Fact]
    public void The_last_one_in_front_stays()
    {
        TeamArrangement alone = Team("A", "a");
        foreach (TeamMove move in new[] { alone.TakeOut(0), Team("A").Swap(0, 10), Team("A").Put('A', 10) })
            Assert.Equal(("TeamSizeCanNotBeZero", "A"), (move.Refusal, Written(move.Team).Split(' ')[0]));
        Assert.Equal("a A", Written(alone.Swap(0, 10).Team));
        Assert.Equal("A", Written(alone.TakeOut(10).Team));
    }

    [Theory]
    [InlineData('E', 6, "ABED....")]
    [InlineData('E', 1, "AE.D....")]
    [InlineData('D', 0, "DBA.....")]
    [InlineData('.', 0, ".B.D....")]
    public void Teams_with_posts_keep_them_and_a_move_closes_gaps_between_the_others(char unit, int place, string result) =>
        Assert.Equal(result, Written(Team("AB.D", rules: TeamRules.Legion).Put(Unit(unit), place).Team));
}
