using System.Globalization;
using Vellmarch.Server.Check;

namespace Vellmarch.Tests.Server;

public class LedgerTests
{
    /// <summary>Each change is written like "3gold+1ore=1sword"; the results are averages.</summary>
    [Theory]
    [InlineData(null, "10gold=1sword", "1sword=9gold")]
    [InlineData(null, "10gold=1sword", "1sword=10gold")]
    [InlineData("sword", "10gold=1sword", "1sword=11gold")]
    [InlineData("heat", "10gold=1sword", "1sword=5heat", "20heat=0.5sword+45gold")]
    [InlineData(null, "10gold=1sword", "1sword=5heat", "20heat=0.5sword+30gold")]
    [InlineData(null, "1sword=11gold")]
    [InlineData(null, "2gold=1ore", "10gold=1sword", "1sword+3ore=1blade", "1blade=16gold")]
    [InlineData("blade", "2gold=1ore", "10gold=1sword", "1sword+3ore=1blade", "1blade=17gold")]
    [InlineData("karma", "1gold=4karma", "3karma=1gold")]
    public void A_circle_that_gains_is_found(string? gaining, params string[] changes)
    {
        Ledger ledger = new();
        foreach (string[] sides in changes.Select(static change => change.Split('=')))
            ledger.Add("step", Parts(sides[0]), Parts(sides[1]));
        string? gain = ledger.FindGain(new("gold"));
        Assert.Equal(gaining is null, gain is null);
        Assert.StartsWith(gaining ?? "", gain ?? "");
    }

    private static IEnumerable<(Ledger.Good, double)> Parts(string side) => side.Split('+').Select(static part =>
    {
        int digits = part.TakeWhile(static letter => char.IsDigit(letter) || letter == '.').Count();
        return (new Ledger.Good(part[digits..]), double.Parse(part[..digits], CultureInfo.InvariantCulture));
    });
}
