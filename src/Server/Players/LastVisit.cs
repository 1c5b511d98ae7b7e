namespace Vellmarch.Server.Players;

/// <summary>The days of a player's logins.</summary>
public sealed class LastVisit
{
    public string day = "";

    /// <summary>The last day before the player stayed away, or before the server's clock went wrong.</summary>
    public string former = "";

    /// <summary>What the player held in another month. It comes back if that one has not ended: the server's clock may be wrong.</summary>
    public Month? left;

    /// <summary>The day that the player has reached in each campaign.</summary>
    public Dictionary<string, int> campaigns = [];

    /// <summary>Whether companies in which the game itself had put somebody are empty again.</summary>
    public bool hasOwnCompanies;

    /// <param name="places">The teams that hold stages.</param>
    /// <param name="chests">The areas whose chests are open.</param>
    public sealed record Month(string name, Dictionary<string, List<int>> places, List<int> chests);
}
