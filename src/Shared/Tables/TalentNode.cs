using System.Text.Json.Serialization;
using Vellmarch.Shared.Tables.Battle;

namespace Vellmarch.Shared.Tables;

/// <summary>The branches of devotion.</summary>
public enum DevotionTalentType
{
    Empty = -5566,
    tpRandom = 0,
    tpPower = 1,
    tpMage = 2,
    tpDefence = 3,
}

/// <summary>A node of a unit's devotion table, StaticData/Talent/.</summary>
public sealed class TalentNode
{
    private const int Root = -1;

    /// <summary>Unique together with <see cref="abilityType"/>.</summary>
    public int id { get; set; } = -1;

    /// <summary>The node that must be learned first; -1 for a root.</summary>
    public int preID { get; set; } = Root;

    public DevotionTalentType devotionTalentType { get; set; } = DevotionTalentType.Empty;
    public int talentCost { get; set; }
    public Property abilityType { get; set; } = Property.None;
    public int abilityAdd { get; set; }
    public int[]? BuffAdd { get; set; }

    /// <summary>The branch by its name, as the tables write it.</summary>
    public string talentType
    {
        set => devotionTalentType = value switch
        {
            nameof(DevotionTalentType.tpPower) => DevotionTalentType.tpPower,
            nameof(DevotionTalentType.tpMage) => DevotionTalentType.tpMage,
            nameof(DevotionTalentType.tpDefence) => DevotionTalentType.tpDefence,
            _ => DevotionTalentType.Empty,
        };
    }

    [JsonIgnore]
    public bool IsRoot => preID == Root;

    // The links of the tree, which are set when the table is read.

    [JsonIgnore]
    public TalentNode? parent { get; set; }

    [JsonIgnore]
    public List<TalentNode> child { get; } = [];

    [JsonIgnore]
    public string? tableName { get; set; }

    /// <summary>Whether another node directly follows this one.</summary>
    public bool IsBefore(TalentNode other) =>
        other != this && other.devotionTalentType == devotionTalentType && other.abilityType == abilityType && other.preID == id;
}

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

/// <summary>The bonus of a player's sympathy to one value of the units that it affects.</summary>
public sealed class SympathyStatus
{
    public Property property { get; set; }
    public int value { get; set; }
    public List<SympathyProvider>? providerList { get; set; }
}

public sealed class SympathyProvider
{
    public int unitID { get; set; }
    public int value { get; set; }
}
