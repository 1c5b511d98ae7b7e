using Vellmarch.Shared.Account;
using Vellmarch.Shared.Tables;
using Vellmarch.Shared.Tables.Battle;
using static Vellmarch.Shared.Tables.ConstDesignTable;

namespace Vellmarch.Shared.Rules;

/// <summary>The work that a weapon's level allows, and the effects of work and battles on it.</summary>
public static class WeaponWork
{
    public const int MostReforms = 5, MostEnchantments = 3, ReformChoices = 3;

    public static IReadOnlyList<Property> EnchantedValues { get; } =
        [Property.MaxHP, Property.Attack, Property.Deffence, Property.HitRate, Property.Dodge, Property.Critical, Property.MagicPower];

    /// <summary>
    /// The range of an enchantment's bonus to one of the <see cref="EnchantedValues"/>; all numbers in it are equally likely. What counts
    /// less in a fight gets more.
    /// </summary>
    public static (int Least, int Most) GetEnchantedRange(Property value) => value switch
    {
        Property.MaxHP or Property.Dodge or Property.Critical => (30, 120),
        Property.Deffence => (20, 80),
        _ => (10, 40),
    };

    /// <summary>The weapon level that a reform requires, counted from 0.</summary>
    public static int LevelForReform(ConstDesignTable constants, int reform) => constants.GetConstValue(ConstID.ReformNeedLv1 + reform);

    /// <summary>The weapon level that an enchantment requires, counted from 0.</summary>
    public static int LevelForEnchantment(ConstDesignTable constants, int slot) => constants.GetConstValue(ConstID.EnchantNeedLv1 + slot);

    /// <summary>The experience that a carried weapon gets from a stage.</summary>
    public static int ExperienceFrom(int stageLevel) => 8 + 7 * stageLevel / 5;

    extension(WeaponObject weapon)
    {
        /// <summary>Whether the next reform is possible.</summary>
        public bool CanBeReformed(ConstDesignTable constants) =>
            weapon.reform?.Count is not >= MostReforms && weapon.lv >= LevelForReform(constants, weapon.reform?.Count ?? 0);

        /// <summary>Whether an enchantment can be made or replaced. The slots are filled one after the other.</summary>
        public bool CanBeEnchanted(ConstDesignTable constants, int slot) =>
            slot is >= 0 and < MostEnchantments && slot <= (weapon.enchant?.Count ?? 0)
                && weapon.lv >= LevelForEnchantment(constants, slot);

        /// <summary>Adds experience and raises the level accordingly; at the highest level no experience is kept.</summary>
        public void Learn(int experience, WeaponLvUpDesignTable levels, string? growth)
        {
            weapon.exp += experience;
            int needed;
            for (; (needed = levels.GetNeedExp(weapon.lv, growth)) > 0 && weapon.exp >= needed; weapon.lv++)
                weapon.exp -= needed;
            if (needed <= 0)
                weapon.exp = 0;
        }
    }
}
