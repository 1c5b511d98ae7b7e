using System.Globalization;
using Vellmarch.Shared.Account;
using Vellmarch.Shared.Rules;
using Vellmarch.Shared.Tables;

namespace Vellmarch.Server.Players;

public sealed partial class Player
{
    /// <summary>Puts a new weapon into the store, or into the gift box when the store is full.</summary>
    /// <returns>The id of the new weapon; null when it is in the gift box.</returns>
    private string? GiveWeapon(int id)
    {
        if (!HasRoomFor(Goods.Weapon(id)))
        {
            KeepForLater(Goods.Weapon(id));
            return null;
        }
        WeaponObject weapon = MakeWeapon(id);
        (Account.weapons ??= []).Add(weapon);
        return weapon.uuid;
    }

    /// <summary>Removes a weapon from the store. Its jewels stay with the player.</summary>
    public void RemoveWeapon(WeaponObject weapon)
    {
        Account.weapons!.Remove(weapon);
        foreach (int jewel in (weapon.jewelry ?? []).Where(static jewel => jewel >= 0))
            Give(Goods.Item(jewel));
    }

    /// <summary>Equips a unit with a new weapon.</summary>
    private void ArmUnit(UnitObject unit, int weaponID)
    {
        WeaponObject weapon = MakeWeapon(weaponID);
        string key = unit.id.ToString(CultureInfo.InvariantCulture);
        Dictionary<string, List<WeaponObject>> carried = Account.equipments ??= [];
        if (!carried.TryGetValue(key, out List<WeaponObject>? own))
            carried[key] = own = [];
        own.Add(weapon);
        unit.weapon = weapon.uuid;
    }

    /// <summary>Gives a unit's weapons experience from a battle.</summary>
    public void TrainWeapons(UnitObject unit, int stageLevel)
    {
        foreach (WeaponObject weapon in Account.equipments?.GetValueOrDefault(unit.id.ToString(CultureInfo.InvariantCulture)) ?? [])
            weapon.Learn(
                WeaponWork.ExperienceFrom(stageLevel), tables.WeaponLevels, tables.Weapons.GetWeaponDesignData(weapon.id)?.growup_type);
    }

    private WeaponObject MakeWeapon(int id)
    {
        WeaponDesignData design = tables.Weapons.GetWeaponDesignData(id) ?? throw new InvalidDataException($"There is no weapon {id}.");
        return new WeaponObject
        {
            uuid = Guid.NewGuid().ToString("N"),
            id = id,
            lv = 1,
            OwnSkill = design.skill_1,
            reform = [],
            enchant = [],
            jewelry = [.. (design.jewelryColors ?? []).Select(static _ => -1)],
        };
    }
}
