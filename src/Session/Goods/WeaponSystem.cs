using System.Globalization;
using Vellmarch.Shared.Account;
using Vellmarch.Shared.Tables;

namespace Vellmarch.Session;

/// <summary>The rules of weapons. Has no data of its own: weapons are in the account, their designs in the master tables.</summary>
public sealed partial class WeaponSystem
{
    /// <summary>A weapon of the store.</summary>
    public WeaponObject? GetWeapon(string? uuid) => ClientData.instance.userData?.weapons?.Find(weapon => weapon.uuid == uuid);

    /// <summary>A weapon that a unit carries.</summary>
    public WeaponObject? GetEquipment(string? uuid, int unitID) =>
        ClientData.instance.userData?.GetEquipments(unitID)?.Find(weapon => weapon.uuid == uuid);

    /// <summary>
    /// The weapon of another player's unit. Shown and lent units have lists of their own, whose first weapon replaces a missing one.
    /// </summary>
    public WeaponObject? GetUserCacheLeaderEquipment(string? uid, int unitID, string? weapon_id)
    {
        if (string.IsNullOrEmpty(uid) || (ClientData.Players.FindOtherPlayer(uid) ?? ClientData.Players.allyUserCache) is not { } owner)
            return null;
        string key = unitID.ToString(CultureInfo.InvariantCulture);
        Dictionary<string, List<WeaponObject>>? shown =
            unitID == owner.displayUnit && owner.displayUnitEquipments is not null ? owner.displayUnitEquipments
            : unitID == owner.supportFriendUnit ? owner.supportUnitEquipments
            : null;
        if (shown?.GetValueOrDefault(key) is { Count: > 0 } list)
            return list.Find(weapon => weapon.uuid == weapon_id) ?? list[0];
        List<WeaponObject>? carried = owner.GetEquipments(unitID);
        return weapon_id is null ? carried?.FirstOrDefault() : carried?.Find(weapon => weapon.uuid == weapon_id);
    }

    /// <summary>The bonuses of a weapon to its bearer's values, by property number.</summary>
    public Dictionary<int, int> GetWeaponAttr(WeaponObject? weapon) =>
        weapon is null ? [] : WeaponAttributes.GetTotal(weapon, GetDesign(weapon), ClientData.GetJewelryData);

    /// <param name="uuid">The weapon.</param>
    /// <param name="unitid">Below 0 for a weapon of the store.</param>
    public Dictionary<int, int> GetWeaponAttr(string? uuid, int unitid) =>
        GetWeaponAttr(unitid < 0 ? GetWeapon(uuid) : GetEquipment(uuid, unitid));

    /// <summary>The level of the bearer's follow-up attack.</summary>
    public int GetComboLvByWeaponLv(WeaponObject? wo) =>
        wo is null ? 1 : ClientData.Tables.weaponLvUpDesignTable?.GetComboLevel(wo.lv) ?? 1;

    /// <summary>The weapon's models for both hands of its bearer.</summary>
    public WeapenModelName GetWeaponModelName(WeaponObject weapon) => GetDesign(weapon) switch
    {
        { type: WeaponType.Special } => new WeapenModelName { mainMoedl = WeapenModelName.SPName, subModel = WeapenModelName.SPName },
        { } design => new WeapenModelName { mainMoedl = design.model_main, subModel = design.model_sub },
        null => new WeapenModelName(),
    };

    private static WeaponDesignData? GetDesign(WeaponObject weapon) =>
        ClientData.Tables.weaponDesignTable?.GetWeaponDesignData(weapon.id);
}
