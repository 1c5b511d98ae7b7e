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

    /// <summary>A weapon that another player's unit carries, or the first without an id.</summary>
    [FixedName]
    public WeaponObject? GetUserCacheLeaderEquipment(string? uid, int unitID, string? weapon_id) =>
        ClientData.Players.FindOtherPlayer(uid, unitID)?.FindWeapon(unitID, weapon_id);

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
