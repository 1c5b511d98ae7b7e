using Vellmarch.Shared.Tables;

namespace Vellmarch.Shared.Account;

/// <summary>The bonuses of a weapon to the values of its bearer, by <see cref="Tables.Battle.Property"/> number.</summary>
public static class WeaponAttributes
{
    private const int Attributes = 3;

    /// <summary>The sum of all bonuses: the design with its growth, reforms, enchantments and jewels.</summary>
    public static Dictionary<int, int> GetTotal(WeaponObject weapon, WeaponDesignData? design, Func<int, JewelryDataObject?> findJewel)
    {
        Dictionary<int, int> total = GetBasic(weapon, design);
        foreach (Dictionary<int, int> part in new[] { GetForge(weapon, design), GetEnchant(weapon), GetEmbed(weapon, findJewel) })
        {
            foreach ((int type, int value) in part)
                Add(total, type, value);
        }
        return total;
    }

    /// <summary>
    /// The bonuses of the design at the weapon's level. Plain weapons raise one attribute a level, better ones two, the best all three,
    /// counting level 1 as well.
    /// </summary>
    public static Dictionary<int, int> GetBasic(WeaponObject weapon, WeaponDesignData? design)
    {
        if (design is null)
            return [];
        (int Type, int Start, int Growth)[] attributes =
        [
            (design.base_type_1, design.base_1, design.lv_plus_1),
            (design.base_type_2, design.base_2, design.lv_plus_2),
            (design.base_type_3, design.base_3, design.lv_plus_3),
        ];
        Dictionary<int, int> values = [];
        foreach ((int type, int start, _) in attributes)
            values[type] = start;

        int steps = weapon.lv - 1;
        if (steps <= 0)
            return values;
        for (int i = 0; i < Attributes; i++)
        {
            int times = design.rare switch
            {
                1 or 2 => StepsFor(i),
                3 or 4 => StepsFor(i) + StepsFor((i + Attributes - 1) % Attributes),
                5 => weapon.lv,
                _ => 0,
            };
            Add(values, attributes[i].Type, attributes[i].Growth * times);
        }
        return values;

        // The steps go to the attributes in turn; each step of a better weapon raises the next one as well.
        int StepsFor(int place) => (steps + Attributes - 1 - place) / Attributes;
    }

    public static Dictionary<int, int> GetForge(WeaponObject weapon, WeaponDesignData? design)
    {
        if (design is null || weapon.reform is null)
            return [];
        List<int> types = design.GetBaseTypes();
        Dictionary<int, int> perMille = [];
        for (int step = 0; step < weapon.reform.Count; step++)
        {
            if (weapon.reform[step] is >= 0 and < Attributes and int chosen)
                Add(perMille, types[chosen], design.GetForgeBonus(step));
        }
        Dictionary<int, int> basic = GetBasic(weapon, design);
        return perMille.ToDictionary(bonus => bonus.Key, bonus => (int)MathF.Floor(bonus.Value / 1000f * basic[bonus.Key]));
    }

    public static Dictionary<int, int> GetEnchant(WeaponObject weapon)
    {
        Dictionary<int, int> values = [];
        foreach (EnchantData enchantment in weapon.enchant ?? [])
            Add(values, enchantment.type, enchantment.value);
        return values;
    }

    public static Dictionary<int, int> GetEmbed(WeaponObject weapon, Func<int, JewelryDataObject?> findJewel)
    {
        Dictionary<int, int> values = [];
        foreach (int id in weapon.jewelry ?? [])
        {
            if (id < 0 || findJewel(id) is not { } jewel)
                continue;
            foreach ((int type, int value) in jewel.Bonuses)
                Add(values, type, value);
        }
        return values;
    }

    private static void Add(Dictionary<int, int> values, int type, int value) => values[type] = values.GetValueOrDefault(type) + value;
}
