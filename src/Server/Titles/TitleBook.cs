namespace Vellmarch.Server.Titles;

/// <summary>The titles whose rewards a player has taken, and so may wear.</summary>
public sealed class TitleBook
{
    public List<int> received = [];
}

/// <summary>How many weapons of each rarity a player has sold.</summary>
public sealed class SoldWeapons
{
    public Dictionary<int, int> ByRarity = [];
}
