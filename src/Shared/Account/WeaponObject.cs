using System.Text.Json.Serialization;
using Vellmarch.Shared.Tables;

namespace Vellmarch.Shared.Account;

/// <summary>A weapon in a player's account.</summary>
public sealed class WeaponObject
{
    public string? uuid { get; set; }

    /// <summary>The weapon's design.</summary>
    public int id { get; set; }

    public int lv { get; set; }
    public int exp { get; set; }

    /// <summary>Its own skill; a jewel can replace it.</summary>
    [JsonPropertyName("skill")]
    public int OwnSkill { get; set; } = -1;

    /// <summary>The skill that the weapon gives: that of its first jewel with a skill, or else its own.</summary>
    public int SkillWith(Func<int, JewelryDataObject?> findJewel) =>
        (jewelry ?? []).Select(findJewel).FirstOrDefault(static jewel => jewel is { skillID: >= 0 })?.skillID ?? OwnSkill;

    /// <summary>The attribute chosen for each reform, 0 to 2.</summary>
    public List<int>? reform { get; set; }

    public List<EnchantData>? enchant { get; set; }

    /// <summary>New enchantments that have been paid for, until the player chooses one; null for none.</summary>
    [JsonIgnore(Condition = JsonIgnoreCondition.WhenWritingNull)]
    public PendingEnchantment? pending { get; set; }

    /// <summary>The jewel in each socket; below 0 for an empty one.</summary>
    public List<int>? jewelry { get; set; }

    /// <summary>Whether it is protected from being sold.</summary>
    public bool locked { get; set; }

    public override string ToString() => $"The weapon uuid = {uuid}, id = {id}";
}

/// <summary>An enchantment: a bonus to one property.</summary>
public sealed class EnchantData
{
    public int type { get; set; }
    public int value { get; set; }
}

/// <summary>The results of an enchantment, until the player chooses one.</summary>
public sealed class PendingEnchantment
{
    /// <summary>The weapon's uuid, where an earlier version has stored this beside the account.</summary>
    [JsonIgnore(Condition = JsonIgnoreCondition.WhenWritingNull)]
    public string? weapon;

    public int slot;

    /// <summary>What was in this slot before; type 0 for nothing.</summary>
    public EnchantData former = new();

    public List<EnchantData> rolls = [];

    /// <summary>All that the player can choose from, as the server counts them.</summary>
    [JsonIgnore]
    public List<EnchantData> Choices => [former, .. rolls];
}
