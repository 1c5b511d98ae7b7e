using Vellmarch.Shared.Account;

namespace Vellmarch.Shared.Rules;

/// <summary>How strong a team is, by the levels of its units. The arena finds opponents by it, and guards of castles follow it.</summary>
public static class TeamStrength
{
    /// <summary>
    /// For how many of its level the best unit counts at least: alone, it fights about as well as five who have twice its level together.
    /// Otherwise it could wait for beginners, with others beside it who have never fought.
    /// </summary>
    private const int WorthOfBest = 2;

    /// <summary>The levels of all units together, or more if one of them stands out.</summary>
    public static int Of(IEnumerable<int> levels)
    {
        int[] all = [.. levels];
        return Math.Max(all.Sum(), WorthOfBest * all.DefaultIfEmpty().Max());
    }

    /// <summary>The level that stands for a whole team: the average, or that of five equals who are as strong.</summary>
    public static int LevelOf(IEnumerable<int> levels)
    {
        int[] all = [.. levels];
        return Math.Max((int)all.DefaultIfEmpty(1).Average(), Of(all) / UserDataObject.TeamPlaces);
    }
}
