namespace Vellmarch.Shared.Tables;

public enum WeaponLabel
{
    All = 0,
    WithShield = 1,
    OneHand = 2,
    Hands = 3,
    Shoot = 4,
    Special = 9,
}

public enum WeaponType
{
    SwordAndShield = 11,
    SpearAndShield = 12,
    Sword = 21,
    Hammer = 22,
    Spear = 23,
    Axe = 24,
    Darts = 25,
    Dagger = 26,
    Staff = 27,
    Swords = 31,
    Scimitars = 32,
    Fists = 33,
    Katar = 34,
    Bow = 41,
    Crossbow = 42,
    Gun = 43,
    Special = 91,
}

/// <summary>A row of StaticData/Weapon_C.json.</summary>
public sealed class WeaponDesignData
{
    public int id { get; set; }
    public string? name { get; set; }
    public string? model_main { get; set; }
    public string? model_sub { get; set; }
    public string? model_view { get; set; }
    public string? icon_atlas { get; set; }
    public string? icon { get; set; }
    public WeaponLabel label { get; set; }
    public WeaponType type { get; set; }
    public string? type_name { get; set; }
    public string? type_desc { get; set; }
    public int rare { get; set; }
    public string? price_type { get; set; }
    public int price { get; set; }

    // Three attributes: the Property number, the value at level 1, and what a step of the level adds.
    public int base_type_1 { get; set; }
    public int base_1 { get; set; }
    public int lv_plus_1 { get; set; }
    public int base_type_2 { get; set; }
    public int base_2 { get; set; }
    public int lv_plus_2 { get; set; }
    public int base_type_3 { get; set; }
    public int base_3 { get; set; }
    public int lv_plus_3 { get; set; }

    /// <summary>"exp_1" to "exp_5": the column of the growth table.</summary>
    public string? growup_type { get; set; }

    // What each reform adds to the attribute chosen for it, per mille, and the cost row of that reform.
    public int forge_p1 { get; set; }
    public int forge_p2 { get; set; }
    public int forge_p3 { get; set; }
    public int forge_p4 { get; set; }
    public int forge_p5 { get; set; }
    public int forge_cost_1 { get; set; }
    public int forge_cost_2 { get; set; }
    public int forge_cost_3 { get; set; }
    public int forge_cost_4 { get; set; }
    public int forge_cost_5 { get; set; }

    /// <summary>Cost row of an enchantment.</summary>
    public int replace_cost { get; set; }

    // -1 for none; the first is the weapon's own skill.
    public int skill_1 { get; set; }
    public int skill_2 { get; set; }
    public int skill_3 { get; set; }
    public int skill_4 { get; set; }
    public int skill_5 { get; set; }

    // The units that may carry the weapon. Without any of these lists its type decides.
    public int[]? equipedUnits { get; set; }
    public int[]? equipedCluster { get; set; }
    public int[]? equipedRace { get; set; }

    /// <summary>The colour of each socket; below 0 any jewel fits.</summary>
    public int[]? jewelryColors { get; set; }

    // Prices by socket.
    public JewelryPay[]? addJewelryPay { get; set; }
    public JewelryPay[]? removeJewelryPay { get; set; }

    public int alchemyPoint { get; set; }

    /// <summary>The three attributes, by their Property numbers. Reforms name an attribute by its place here.</summary>
    public List<int> GetBaseTypes() => [base_type_1, base_type_2, base_type_3];

    /// <summary>Whether a kind of unit may carry it.</summary>
    /// <param name="cluster">The cluster of the unit's class.</param>
    public bool CanBeCarriedBy(UnitDataObject unit, int cluster)
    {
        if (equipedUnits is { Length: > 0 })
            return equipedUnits.Holds(unit.id);
        if (equipedCluster is not { Length: > 0 } && equipedRace is not { Length: > 0 })
            return unit.weapon_type.Holds((int)type);
        return (equipedCluster is null || equipedCluster.Holds(cluster))
            && (equipedRace is null || (unit.race ?? []).Any(race => equipedRace.Holds(race)));
    }

    /// <summary>The cost row of a reform, counted from 0; -1 when there is no such reform.</summary>
    public int GetForgeCost(int idx) => idx switch
    {
        0 => forge_cost_1,
        1 => forge_cost_2,
        2 => forge_cost_3,
        3 => forge_cost_4,
        4 => forge_cost_5,
        _ => -1,
    };

    /// <summary>The bonus of a reform, counted from 0, per mille.</summary>
    public int GetForgeBonus(int idx) => idx switch
    {
        0 => forge_p1,
        1 => forge_p2,
        2 => forge_p3,
        3 => forge_p4,
        4 => forge_p5,
        _ => 0,
    };
}

/// <summary>A price in goods.</summary>
public sealed class JewelryPay
{
    public string? type { get; set; }
    public int value { get; set; }
    public int amount { get; set; }
}

/// <summary>The models of a weapon in both hands.</summary>
public sealed class WeapenModelName
{
    /// <summary>The name used in place of a model: the unit keeps its natural weapon.</summary>
    public const string SPName = "SP";

    public string? mainMoedl { get; set; }
    public string? subModel { get; set; }
}
