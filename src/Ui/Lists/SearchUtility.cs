using Vellmarch.Shared;
using Vellmarch.Shared.Tables.Battle;

namespace Vellmarch.Ui.Lists;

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

    [FixedName]
    public static List<ActivityStoreContent> SortShopItem(List<ActivityStoreContent> shopItems, string input) =>
        [.. SearchGoods(shopItems, static entry => (entry.shopType.ToString().ToLowerInvariant(), entry.id), input)];

    /// <summary>Goods of any kind, for lists that mix them.</summary>
    public static IReadOnlyList<T> SearchGoods<T>(IEnumerable<T> goods, Func<T, (string Type, int Id)> read, string input)
    {
        List<UnitDataObject> units = GetRelativeUnits(input);
        return [.. goods.Where(entry => read(entry) switch
        {
            ("item", int id) => IsItem(id, input, units),
            ("skill", int id) => IsSkill(id, input, units),
            ("weapon", int id) => IsWeapon(id, input, units),
            ("unit", int id) => Contains(Caption.GetUnitName(id), input),
            ("gold", _) => Contains(Caption.Get("Gold"), input),
            _ => false,
        })];
    }

    /// <summary>Skills of the account; their level can be searched for too, as "+2".</summary>
    public static List<T> SearchBackpackSkill<T>(IEnumerable<T> skills, Func<T, int> idOf, string input)
    {
        List<UnitDataObject> units = GetRelativeUnits(input);
        return [.. skills.Where(entry =>
        {
            int id = idOf(entry);
            if (ClientData.instance.userData?.skillObjs?.Find(skill => skill.id == id) is not { } owned || Skill.GetSkill(id) is null)
                return false;
            string level = owned.GetLv() is > 1 and int lv ? $"+{lv - 1}" : "";
            return IsSkill(id, input, units) || Contains(NameOf("Skill_", id) + level, input);
        })];
    }

    public static List<T> SearchBackpackItems<T>(IEnumerable<T> items, Func<T, int> idOf, string input)
    {
        List<UnitDataObject> units = GetRelativeUnits(input);
        return [.. items.Where(entry => IsItem(idOf(entry), input, units))];
    }

    public static List<T> SearchBackpackWeapons<T>(IEnumerable<T> weapons, Func<T, int> idOf, string input)
    {
        List<UnitDataObject> units = GetRelativeUnits(input);
        return [.. weapons.Where(weapon => IsWeapon(idOf(weapon), input, units))];
    }

    public static List<T> SearchJBackpackJewelry<T>(IEnumerable<T> jewelrys, Func<T, int> idOf, string input) =>
        [.. jewelrys.Where(entry => Named("Item_", idOf(entry), input))];

    private static bool IsItem(int id, string input, List<UnitDataObject> units) => Named("Item_", id, input)
        || ClientData.GetItemData(id) is { effectType: { } madeFor } row
            && units.Exists(unit => row.type == UnitItem && madeFor.Contains(unit.id) || row.type == SingleUnitItem
                && row.basicValue == unit.id);

    private static bool IsSkill(int id, string input, List<UnitDataObject> units) => Named("Skill_", id, input)
        || Skill.GetSkill(id) is { } row && units.Exists(unit => row.equipedUnits.Contains(unit.id));

    private static bool IsWeapon(int id, string input, List<UnitDataObject> units) => Named("Weapon_", id, input)
        || ClientData.Tables.weaponDesignTable?.GetWeaponDesignData(id) is { } row
            && units.Exists(unit => row.equipedCluster.Holds(unit.GetCluster()) || row.equipedUnits.Holds(unit.id));

    private static bool Named(string kind, int id, string input) => Contains(NameOf(kind, id), input);

    private static string NameOf(string kind, int id) => Caption.Get($"{kind}{id}");

    private static bool Contains(string name, string input) => name != "" && name.Contains(input, StringComparison.OrdinalIgnoreCase);
}
