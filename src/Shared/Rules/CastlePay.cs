namespace Vellmarch.Shared.Rules;

/// <summary>What counts in a war between two guilds, which pages also explain.</summary>
public static class CastlePay
{
    /// <summary>The strength of a whole wall.</summary>
    public const int Wall = 500;

    /// <summary>The seconds for which a team rests after a battle or after mending, and the item that wakes it.</summary>
    public const int Rest = 300, FreshSocks = 11;

    /// <summary>The standing for winners and for all others, and how many wars a day bring it.</summary>
    public const int Victory = 20, Defeat = 8, PaidWars = 2;

    /// <summary>The points with which a player earns one more standing, and how many more they can earn in a war.</summary>
    public const int PointsForMore = 40, MostMore = 12;

    /// <summary>
    /// How many victories a day bring gold and experience. These battles cost no oil, so a program could fight them all day.
    /// </summary>
    public const int PaidVictories = 30;

    /// <summary>The points for sending a team of the enemy home.</summary>
    public const int Duel = 30;

    /// <param name="points">What the player has added to their side's points.</param>
    public static int StandingFor(bool hasWon, int points) => (hasWon ? Victory : Defeat) + Math.Min(points / PointsForMore, MostMore);

    /// <summary>What a won attack takes from the wall.</summary>
    /// <param name="standing">The number of units that still stand.</param>
    public static int Damage(int standing) => 20 + 10 * standing;

    /// <summary>What a team mends of the wall.</summary>
    public static int Mending(int units) => 5 * units;
}
