namespace Vellmarch.Shared.Tables;

/// <summary>A row of StaticData/LevelInfo.txt: one level of units and of the player, found by its index in the file.</summary>
public sealed class LevelInfoObject
{
    public int Level { get; set; }

    /// <summary>The kind of activity that changes the karma.</summary>
    public const string KarmaActivity = "dismissKPMul";

    /// <summary>The most action points that a player of this level can collect.</summary>
    public int apLimit { get; set; }

    /// <summary>Experience from this level to the next, by experience curve.</summary>
    public int[]? expType { get; set; }

    /// <summary>The karma for a unit of this level, by rarity.</summary>
    public int[]? rare { get; set; }

    /// <summary>The karma for a unit with its limit breaks; each counts as much as a whole unit of level 1.</summary>
    public int GetKarma(int rarity, int limit, LevelInfoObject firstLevel) =>
        rare.At(rarity - 1) + limit * firstLevel.rare.At(rarity - 1);
}
