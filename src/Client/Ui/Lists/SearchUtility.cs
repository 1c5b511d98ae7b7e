using System.Globalization;
using Vellmarch.Session.Data;
using Vellmarch.Shared;
using Vellmarch.Shared.Account;
using Vellmarch.Shared.Tables;
using Vellmarch.Shared.Tables.Battle;

namespace Vellmarch.Client.Ui.Lists;

/// <summary>
/// Finds goods by a part of their name, in small letters. The name of a unit also finds what is made for that unit. Results keep
/// the order of the list.
/// </summary>
public static class SearchUtility
{
    private const int UnitItem = 1, SingleUnitItem = 23;

    /// <summary>The units that can be found by their names.</summary>
    public static IEnumerable<UnitDataObject> UnitDatas =>
        (ClientData.GetUnitDataList() ?? Enumerable.Empty<UnitDataObject>()).Where(static row => row.order > 0);

    public static List<UnitDataObject> GetRelativeUnits(string input) => [.. UnitDatas.Where(row => Named("unit_", row.id, input))];

    public static List<ActivityStoreContent> SortShopItem(List<ActivityStoreContent> shopItems, string input)
    {
        List<UnitDataObject> units = GetRelativeUnits(input);
        return shopItems.FindAll(entry => entry.shopType switch
        {
            ShopItemType.Item => IsItem(entry.id, input, units),
            ShopItemType.Skill => IsSkill(entry.id, input, units),
            ShopItemType.Weapon => IsWeapon(entry.id, input, units),
            ShopItemType.Unit => Contains(Caption.GetUnitName(entry.id), input),
            ShopItemType.Gold => Contains(Caption.Get("Gold"), input),
            _ => false,
        });
    }

    /// <summary>Skills of the account; their level can be searched for too, as "+2".</summary>
    public static List<CommonlyObject> SearchBackpackSkill(List<CommonlyObject> skills, string input)
    {
        List<UnitDataObject> units = GetRelativeUnits(input);
        return skills.FindAll(entry =>
        {
            if (ClientData.instance.userData?.skillObjs?.Find(skill => skill.id == entry.id) is not { } owned || Skill.GetSkill(entry.id) is null)
                return false;
            string level = owned.GetLv() > 1 ? string.Create(CultureInfo.InvariantCulture, $"+{owned.lv - 1}") : "";
            return IsSkill(entry.id, input, units) || Contains(NameOf("Skill_", entry.id) + level, input);
        });
    }

    public static List<CommonlyObject> SearchBackpackItems(List<CommonlyObject> items, string input)
    {
        List<UnitDataObject> units = GetRelativeUnits(input);
        return items.FindAll(entry => IsItem(entry.id, input, units));
    }

    public static List<WeaponObject> SearchBackpackWeapons(List<WeaponObject> weapons, string input)
    {
        List<UnitDataObject> units = GetRelativeUnits(input);
        return weapons.FindAll(weapon => IsWeapon(weapon.id, input, units));
    }

    public static List<CommonlyObject> SearchJBackpackJewelry(List<CommonlyObject> jewelrys, string input) =>
        jewelrys.FindAll(entry => Named("Item_", entry.id, input));

    /// <summary>Anything that is found by its own name alone.</summary>
    public static List<T> SearchNames<T>(List<T> records, Func<T, string> nameOf, string input) => records.FindAll(record => Contains(nameOf(record), input));

    private static bool IsItem(int id, string input, List<UnitDataObject> units) => Named("Item_", id, input)
        || ClientData.GetItemData(id) is { effectType: { } madeFor } row
            && units.Exists(unit => row.type == UnitItem && madeFor.Contains(unit.id) || row.type == SingleUnitItem && row.basicValue == unit.id);

    private static bool IsSkill(int id, string input, List<UnitDataObject> units) => Named("Skill_", id, input)
        || Skill.GetSkill(id) is { } row && units.Exists(unit => row.equipedUnits.Contains(unit.id));

    private static bool IsWeapon(int id, string input, List<UnitDataObject> units) => Named("Weapon_", id, input)
        || ClientData.instance.weaponDesignTable?.GetWeaponDesignData(id) is { } row
            && units.Exists(unit => row.equipedCluster.Holds(unit.GetCluster()) || row.equipedUnits.Holds(unit.id));

    private static bool Named(string kind, int id, string input) => Contains(NameOf(kind, id), input);

    private static string NameOf(string kind, int id) => Caption.Get(kind + id.ToString(CultureInfo.InvariantCulture));

    private static bool Contains(string name, string input) => name != "" && name.Contains(input, StringComparison.OrdinalIgnoreCase);
}
