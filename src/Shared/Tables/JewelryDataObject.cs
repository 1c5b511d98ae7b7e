using System.Globalization;
using System.Text.Json.Serialization;

namespace Vellmarch.Shared.Tables;

/// <summary>A row of StaticData/Jewelry.txt: one level of a jewel.</summary>
public sealed class JewelryDataObject
{
    /// <summary>The item id of the jewel.</summary>
    public int itemID { get; set; } = -1;

    /// <summary>The skill that it gives its weapon; below 0 for none.</summary>
    public int skillID { get; set; } = -1;

    // Buffs for the targets of attacks, for the attacker, and for the bearer at the start of a battle, with their odds.
    public int[]? buffIDs { get; set; }
    public int[]? buffProbs { get; set; }
    public int[]? sBuffIDs { get; set; }
    public int[]? sBuffProbs { get; set; }
    public int[]? initBuffIDs { get; set; }
    public int[]? initBuffProbs { get; set; }

    public int color { get; set; }

    // Three bonuses: a Property number and a value.
    public int baseType1 { get; set; }
    public int baseValue1 { get; set; }
    public int baseType2 { get; set; }
    public int baseValue2 { get; set; }
    public int baseType3 { get; set; }
    public int baseValue3 { get; set; }

    /// <summary>Those bonuses that it has.</summary>
    [JsonIgnore]
    public IEnumerable<(int Property, int Value)> Bonuses =>
        new[] { (baseType1, baseValue1), (baseType2, baseValue2), (baseType3, baseValue3) }.Where(static bonus => bonus.Item1 > 0);

    public int lv { get; set; }

    /// <summary>The same jewel one level higher; below 0 for the highest.</summary>
    public int nextLvItemID { get; set; }

    /// <summary>The category of the jewel in the backpack.</summary>
    public int weaponType { get; set; } = -1;

    /// <summary>The price of this level.</summary>
    public JewelartLvUpCost[]? lvUpCost { get; set; }
}

public sealed class JewelartLvUpCost
{
    public string? type { get; set; }
    public int value { get; set; }
    public int amount { get; set; }
}

/// <summary>StaticData/WeaponCraft.txt: which items are jewels, and which sockets they fit.</summary>
public sealed class WeaponCraft
{
    public int jewelryItemType { get; set; }

    /// <summary>The colours of jewels that fit, by the colour of the socket.</summary>
    public Dictionary<string, int[]?>? weaponSlotColorToJewelryColor { get; set; }

    [FixedName]
    public bool CheckIsJewelry(int itemType) => itemType == jewelryItemType;

    public bool JewelryCanEmbedToSlot(int jewelryColor, int slotColor) =>
        slotColor < 0
        || (weaponSlotColorToJewelryColor?.GetValueOrDefault(slotColor.ToString(CultureInfo.InvariantCulture))).Holds(jewelryColor);
}
