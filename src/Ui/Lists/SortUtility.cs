using Vellmarch.Shared.Tables.Battle;

namespace Vellmarch.Ui.Lists;

/// <summary>
/// The keys by which goods and units are sorted. Each record of a list keeps its values for all keys, so that another choice
/// of the player only compares numbers.
/// </summary>
public static class SortUtility
{
    /// <summary>The value of a key that does not apply to a record.</summary>
    public const int defaultData = -99999999;

    private const int ClustersApart = 100000;

    public enum TypeItem
    {
        Gain,
        ID,
        Rare,
        Type,
        Amount,
        AlchemyPoint,
    }

    public enum TypeSkill
    {
        Gain,
        ID,
        Rare,
        Type,
        Amount,
        Level,
        AlchemyPoint,
    }

    public enum TypeWeapon
    {
        Gain,
        ID,
        Rare,
        Type,
        Level,
        AlchemyPoint,
    }

    public enum TypeUnit
    {
        Gain,
        ID,
        Rare,
        Element,
        Class,
        MoveType,
        Level,
        LimitBreak,
        HP = 11,
        Attak,
        MagicPower,
        Defence,
        Move,
        CriticalHit,
        Dodge,
        Accuracy,
    }

    public enum TypeJewelry
    {
        MaxHP,
        Attack,
        Deffence,
        HitRate,
        Dodge,
        Critical,
        Counter,
        Block,
        MagicPower,
    }

    public static string GetSortName(string type, int sortIndex) =>
        Caption.Get($"sort_{type}_{sortIndex}");

    /// <summary>The keys that most lists offer.</summary>
    public static int[] GetBasicSortList(string type) => type switch
    {
        "item" or "skill" or "weapon" => [1, 2, 3],
        "unit" => [1, 2, 3, 4, 5],
        "jewelry" => [.. Enum.GetValues<TypeJewelry>().Cast<int>()],
        _ => [],
    };

    [FixedName]
    public static int[] GetAllSortList(string type) => type == "unit" ? [.. Enum.GetValues<TypeUnit>().Cast<int>()] : [];

    [FixedName]
    public static bool DidntAssignData(int data) => data == defaultData;

    /// <summary>The values of a record for all keys of the component; zeros where the record is not known.</summary>
    /// <remarks>The list itself has to add the time at which something was gained, since only the list knows it.</remarks>
    public static int[] GetDataByComponent(SortComponent component, CommonlyObject obj)
    {
        Func<int, int>? valueOf = component.type switch
        {
            "item" => OfItem(obj),
            "skill" => OfSkill(obj),
            "weapon" => OfWeapon(obj),
            "unit" => OfUnit(obj),
            "jewelry" => OfJewel(obj),
            _ => null,
        };
        return [.. component.sortData.Select(valueOf ?? (static _ => 0))];
    }

    /// <summary>The amount that a jewel adds to a property, which is named by its number.</summary>
    public static int GetJewelryValue(JewelryDataObject jewelData, int type) =>
        (jewelData.baseType1 == type ? jewelData.baseValue1 : 0)
        + (jewelData.baseType2 == type ? jewelData.baseValue2 : 0)
        + (jewelData.baseType3 == type ? jewelData.baseValue3 : 0);

    /// <summary>The number by which a record is sorted, the lowest first.</summary>
    public static int GetSortSerialNumber(SortComponent component, CommonlyObject obj)
    {
        int place = component.sortIndex < 0 ? -1 : Array.IndexOf(component.sortData, component.sortIndex);
        return place >= 0 && place < obj.dataCache?.Length ? obj.dataCache[place] * component.order : 0;
    }

    /// <summary>The records in the chosen order. Equal ones stand by their ids, upwards in both directions.</summary>
    public static List<CommonlyObject> Sort(SortComponent component, IEnumerable<CommonlyObject> records) =>
        [.. records.OrderBy(record => GetSortSerialNumber(component, record)).ThenBy(static record => record.id)];

    private static Func<int, int>? OfItem(CommonlyObject obj) =>
        ClientData.GetItemData(obj.id) is not { } row ? null : key => (TypeItem)key switch
        {
            TypeItem.ID => obj.id,
            TypeItem.Rare => row.rare,
            TypeItem.Type => row.type,
            TypeItem.Amount => obj.amount,
            TypeItem.AlchemyPoint => row.alchemyPoint,
            _ => defaultData,
        };

    private static Func<int, int>? OfSkill(CommonlyObject obj)
    {
        if (Skill.GetSkill(obj.id) is not { } row
            || ClientData.instance.userData?.skillObjs?.Find(skill => skill.id == obj.id) is not { } owned)
            return null;
        return key => (TypeSkill)key switch
        {
            TypeSkill.ID => obj.id,
            TypeSkill.Rare => row.Rare,
            TypeSkill.Type => (int)row.skillType,
            TypeSkill.Amount => obj.amount,
            TypeSkill.Level => owned.GetLv(),
            TypeSkill.AlchemyPoint => row.alchemyPoint,
            _ => defaultData,
        };
    }

    private static Func<int, int>? OfWeapon(CommonlyObject obj)
    {
        if (ClientData.Tables.weaponDesignTable?.GetWeaponDesignData(obj.id) is not { } row
            || ClientData.instance.weaponSystem.GetWeapon(obj.uuid) is not { } owned)
            return null;
        return key => (TypeWeapon)key switch
        {
            TypeWeapon.ID => obj.id,
            TypeWeapon.Rare => row.rare,
            TypeWeapon.Type => (int)row.type,
            TypeWeapon.Level => owned.lv,
            TypeWeapon.AlchemyPoint => row.alchemyPoint,
            _ => defaultData,
        };
    }

    private static Func<int, int>? OfUnit(CommonlyObject obj)
    {
        if (ClientData.instance.GetUnit(obj.id) is not { Kind: { } row } unit
            || ClientData.instance.GetClassData(row._class) is not { } ownClass)
            return null;
        return key => (TypeUnit)key switch
        {
            TypeUnit.ID => obj.id,
            TypeUnit.Rare => row.rare,
            TypeUnit.Element => row.element,
            TypeUnit.Class => row._class + ownClass.cluster * ClustersApart,
            TypeUnit.MoveType => ownClass.type,
            TypeUnit.Level => unit.GetLv(),
            TypeUnit.LimitBreak => unit.limit,
            TypeUnit.HP => unit.GetHp(null),
            TypeUnit.Attak => unit.GetAttack(null),
            TypeUnit.MagicPower => unit.GetMagicPower(null),
            TypeUnit.Defence => unit.GetDefence(null),
            TypeUnit.Move => unit.GetMove(null),
            TypeUnit.CriticalHit => unit.GetCritHit(null),
            TypeUnit.Dodge => unit.GetDodge(null),
            TypeUnit.Accuracy => unit.GetHitRate(null),
            _ => defaultData,
        };
    }

    private static Func<int, int>? OfJewel(CommonlyObject obj) =>
        ClientData.GetJewelryData(obj.id) is not { } row ? null : key => (TypeJewelry)key switch
        {
            TypeJewelry.MaxHP => GetJewelryValue(row, (int)Property.MaxHP),
            >= TypeJewelry.Attack and <= TypeJewelry.MagicPower => GetJewelryValue(row, key + 2),
            _ => defaultData,
        };
}
