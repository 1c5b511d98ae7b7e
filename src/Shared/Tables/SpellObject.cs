namespace Vellmarch.Shared.Tables;

/// <summary>A row of StaticData/Spellbook.txt: a song whose pages are collected, and which then yields a skill at intervals.</summary>
public sealed class SpellObject
{
    /// <summary>The number of lines that fit on a leaf of the book.</summary>
    public const int MostLines = 4;

    public int id { get; set; }
    public string? name { get; set; }
    public bool active { get; set; }

    /// <summary>The skill that it yields.</summary>
    public int harvestId { get; set; }

    public int amount { get; set; }

    /// <summary>Minutes between two harvests.</summary>
    public int period { get; set; }

    /// <summary>The items that are its pages.</summary>
    public int[]? pagingCollection { get; set; }

    /// <summary>Minutes that one gem saves.</summary>
    public int minPerGem { get; set; }

    public string[]? lyrics { get; set; }

    /// <summary>The lines that are hidden until their pages are found, in the order of the pages.</summary>
    public int[]? lostLyrics { get; set; }

    /// <summary>The page that reveals a line; null for a line that was never hidden.</summary>
    public int? ItemFor(int line)
    {
        int lost = Array.IndexOf(lostLyrics ?? [], line);
        return lost >= 0 && lost < pagingCollection?.Length ? pagingCollection[lost] : null;
    }
}
