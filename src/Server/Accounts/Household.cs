namespace Vellmarch.Server.Accounts;

/// <summary>
/// The household in which a player's account was made. One person can have many accounts, but only so many households: in a full list, the
/// largest crowd from one of them makes room for others.
/// </summary>
public sealed class Household
{
    /// <summary>How many places of a full list a household keeps in any case: a party behind one router is no crowd.</summary>
    private const int MostPlaces = 30;

    /// <summary>
    /// A number that tells whether two are the same; 0 where nobody knows. It comes from the player's address, which can be found out by
    /// whoever has the accounts and tries all addresses.
    /// </summary>
    public int number;

    /// <summary>Finds out who makes room in a full list because too many of their household are there.</summary>
    /// <param name="players">The players in the list.</param>
    /// <returns>The first place of the largest crowd; null when no household has more places than it may keep.</returns>
    public static int? FindCrowd(Call call, IEnumerable<string> players) => players.Index()
        .GroupBy(one => NumberOf(call, one.Item), static one => one.Index)
        .Where(static all => all.Key != 0 && all.Count() > MostPlaces).MaxBy(static all => all.Count())?.First();

    /// <summary>That of a newcomer lies in their own record until the first victory.</summary>
    private static int NumberOf(Call call, string uid) =>
        call.Work.Find<Household>(uid)?.number ?? call.Work.Find<Newcomer>(uid)?.household ?? 0;
}
