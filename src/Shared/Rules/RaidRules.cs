using Vellmarch.Shared.Tables;

namespace Vellmarch.Shared.Rules;

/// <summary>The prices and limits of raids.</summary>
public static class RaidRules
{
    public const int MostMembers = 4;

    /// <summary>The largest number of hours for which a helper can be paid at once.</summary>
    public const int MostHours = 24;

    /// <summary>The price of a helper, in gems.</summary>
    public static int PriceOf(RaidBuffObject helper, int hours) => helper.price * hours;

    /// <summary>The price of another try after a defeat: a gem for each player who gets up again.</summary>
    public static int PriceOfRetry(int players) => players;

    /// <summary>An amount with a bonus in percent, rounded up.</summary>
    public static int WithBonus(int amount, int percent) => amount + (amount * percent + 99) / 100;
}
