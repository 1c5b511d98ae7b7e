namespace Vellmarch.Server.Titles;

/// <summary>The number of weapons of each rarity that a player has sold.</summary>
public sealed class SoldWeapons
{
    public Dictionary<int, int> ByRarity = [];
}
