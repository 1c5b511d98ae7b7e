using Vellmarch.Shared.Rules;

namespace Vellmarch.Tests.Shared.Rules;

public class DutyTests
{
    [Theory]
    [InlineData("", Duty.None)]
    [InlineData("""{"team":{"t1":[2002,2001]}}""", Duty.InTeam)]
    [InlineData("""{"arenaPVPTeam":{"t0":[2001]}}""", Duty.InTeam | Duty.Alone)]
    [InlineData("""{"guildID":"G1","knightGVGTeam":{"gt0":[2002,2001]}}""", Duty.InTeam)]
    [InlineData("""{"guildID":"G1","knightGVESubTeam":{"s0":[-1,2001]}}""", Duty.Supports)]
    [InlineData("""{"guildID":"","knightGVGTeam":{"gt0":[2002,2001]},"knightGVESubTeam":{"s0":[-1,2001]}}""", Duty.None)]
    [InlineData("""{"suppressTeam":{"t1":[2001]},"suppressComplete":{"5001":[3,-1,0]}}""", Duty.None)]
    [InlineData("""{"suppressTeam":{"t1":[2001]},"suppressComplete":{"5001":[3,-1,1]}}""", Duty.Holds)]
    [InlineData("""{"suppressTeam":{"t1":[2002]},"suppressSubTeam":{"s1":[2001]},"suppressComplete":{"5001":[3,1]}}""", Duty.Holds)]
    [InlineData("""{"legionTeam":{"t2":[-1,2001]}}""", Duty.Commands)]
    [InlineData("""{"legionTeam":{"t2":[2001]},"corpsOfLegion":[{"legion":2,"isWar":true}]}""", Duty.Commands | Duty.AtWar)]
    public void Companions_are_free_when_nothing_needs_them(string text, Duty expected)
    {
        UserDataObject account = text == "" ? new() : Json.Read<UserDataObject>(text)!;
        account.units = [new() { id = 2001, vanguard = -1 }];
        Assert.Equal(expected, account.DutiesOf(2001));
    }

    [Fact]
    public void Whoever_leaves_is_nowhere_any_more_and_the_others_keep_their_supporters()
    {
        UserDataObject account = new()
        {
            units = [new() { id = 1 }, new() { id = 2 }, new() { id = 3 }],
            team = new() { ["t0"] = [2], ["t1"] = [2, 3] },
            arenaPVPTeam = new() { ["t0"] = [2, 3, 1] }, arenaPVPSubTeam = new() { ["s0"] = [7, 8, 9, -1, -1] },
            knightGVGTeam = new() { ["gt0"] = [1, 3] }, knightGVGSubTeam = new() { ["s0"] = [-1, 2, -1, -1, -1] },
            legionTeam = new() { ["t0"] = [1, 2, 3] },
        };
        foreach (TeamStore kind in TeamStore.Stores)
            kind.TakeOut(account, 2, standIn: 1);
        Assert.Equal([1], account.team["t0"]!);
        Assert.Equal([3], account.team["t1"]!);
        Assert.Equal([3, 1], account.arenaPVPTeam["t0"]!);
        Assert.Equal([8, 9, -1, -1, -1], account.arenaPVPSubTeam["s0"]!);
        Assert.Equal([-1, -1, -1, -1, -1], account.knightGVGSubTeam["s0"]!);
        Assert.Equal([1, -1, 3], account.legionTeam["t0"]!);
    }

    [Fact]
    public void Whoever_leaves_for_a_while_keeps_their_supporter()
    {
        UserDataObject account = new()
        {
            units = [new() { id = 1, defender = 2 }, new() { id = 2, defender = 3, vanguard = 1 }, new() { id = 3, vanguard = 2 }],
            team = new() { ["t0"] = [2, 1], ["t2"] = [1, 2] }, subTeam = [],
            arenaPVPTeam = new() { ["t0"] = [2, 1] }, arenaPVPSubTeam = new() { ["s0"] = [3, 7, -1, -1, -1] },
            knightGVGTeam = new() { ["gt0"] = [1] }, knightGVGSubTeam = new() { ["s0"] = [2, -1, -1, -1, -1] },
            legionTeam = new() { ["t0"] = [1, 2, 3] },
        };
        foreach (TeamStore kind in TeamStore.Stores)
            kind.Leave(account, 2, isBehindToo: true);
        Assert.All(account.team.Values, static team => Assert.Equal([1], team!));
        Assert.Equal([(2, 3)], new SupportLinks(account, holdsAreas: false).Pairs);
        Assert.Equal([1], account.arenaPVPTeam["t0"]!);
        Assert.Equal([7, -1, -1, -1, -1], account.arenaPVPSubTeam["s0"]!);
        Assert.Equal([-1, -1, -1, -1, -1], account.knightGVGSubTeam["s0"]!);
        Assert.Equal([1, -1, 3, -1, -1, -1, -1, -1], account.legionTeam["t0"]!);
    }
}
