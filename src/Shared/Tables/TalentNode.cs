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
