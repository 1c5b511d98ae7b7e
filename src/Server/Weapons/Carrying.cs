using System.Globalization;
using Vellmarch.Server.Titles;
using Vellmarch.Shared.Account;
using Vellmarch.Shared.Tables;
using Vellmarch.Shared.Wire;
using ConstID = Vellmarch.Shared.Tables.ConstDesignTable.ConstID;

namespace Vellmarch.Server.Weapons;

/// <summary>
/// Gives a unit a weapon from the store, or one that another unit carries. That one gets the replaced weapon, if it can carry it.
/// </summary>
public sealed class EquipWeapon(Requests.EquipWeapon asked) : WeaponCommand
{
    public override object? Run(Call call)
    {
        UserDataObject account = call.Player.Account;
        UnitObject? bearer = call.Player.Units.FirstOrDefault(
            unit => unit.id != asked.unitID && account.GetEquipments(unit.id)?.Exists(one => one.uuid == asked.weaponUID) == true);
        WeaponObject weapon = Find(call, asked.weaponUID, bearer?.id ?? Store);
        Unless(call.Player.Unit(asked.unitID) is { } unit && CanCarry(call, unit, weapon), WeaponErrorCode.UnitCantEquip);

        Dictionary<string, List<WeaponObject>> all = account.equipments ??= [];
        string key = asked.unitID.ToString(CultureInfo.InvariantCulture);
        if (!all.TryGetValue(key, out List<WeaponObject>? carried))
            all[key] = carried = [];
        int slot = Math.Min(asked.slotIdx, carried.Count);
        Unless(slot >= 0 && slot < call.Tables.Constant(ConstID.UnitDefaultSlot), WeaponErrorCode.UnitCantEquip);
        List<WeaponObject> store = account.weapons ??= [], former = bearer is null ? store : account.GetEquipments(bearer.id)!;
        former.Remove(weapon);
        if (slot < carried.Count)
        {
            (bearer is not null && CanCarry(call, bearer, carried[slot]) ? former : store).Add(carried[slot]);
            carried[slot] = weapon;
        }
        else
            carried.Add(weapon);
        call.Player.OwnUnit(asked.unitID).weapon = asked.weaponUID;
        if (bearer?.weapon == asked.weaponUID)
            bearer.weapon = former.LastOrDefault()?.uuid ?? "";
        return null;
    }

    private static bool CanCarry(Call call, UnitObject unit, WeaponObject weapon) => call.Tables.Unit(unit.id) is { } kind
        && Design(call, weapon).CanBeCarriedBy(kind, call.Tables.ClusterOf(kind) ?? -1);
}

public sealed class SelectWeapon(Requests.SelectWeapon asked) : WeaponCommand
{
    public override object? Run(Call call)
    {
        bool hasIt = call.Player.Account.GetEquipments(asked.unitID)?.Exists(weapon => weapon.uuid == asked.weaponUID) == true;
        Unless(hasIt, WeaponErrorCode.UnitDontHaveEquipment);
        call.Player.OwnUnit(asked.unitID).weapon = asked.weaponUID;
        return null;
    }
}

public sealed class LockWeapon(Requests.LockWeapon asked) : WeaponCommand
{
    public override object? Run(Call call)
    {
        Find(call, asked.weaponUID, Store).locked = asked.@lock;
        return null;
    }
}

public sealed class LockWeapons(Requests.LockWeapons asked) : WeaponCommand
{
    public override object? Run(Call call)
    {
        foreach (string uuid in asked.weaponUIDs)
            Find(call, uuid, Store).locked = asked.@lock;
        return null;
    }
}

public sealed class SellWeapon(Requests.SellWeapon asked) : WeaponCommand
{
    public override object Run(Call call)
    {
        Dictionary<string, int[]> reward = [];
        int price = 0;
        foreach (string uuid in asked.uuidList)
        {
            WeaponObject weapon = Find(call, uuid, Store);
            Unless(!weapon.locked, WeaponErrorCode.WeaponIsLock);
            WeaponDesignData design = Design(call, weapon);
            call.Player.RemoveWeapon(weapon);
            Dictionary<int, int> sold = call.Own<SoldWeapons>().ByRarity;
            sold[design.rare] = sold.GetValueOrDefault(design.rare) + 1;
            call.Player.Give(design.Price);
            reward[design.Price.Word] = [0, call.Player.Count(design.Price.Kind)];
            price += design.price;
        }
        return new Requests.SellWeapon.Answer(price, asked.uuidList, 0, "", reward);
    }
}

public sealed class ExpandSlots : WeaponCommand
{
    public override object Run(Call call)
    {
        int price = call.Tables.Constant(ConstID.WeaponExpandSlotsAmount), slots = call.Tables.Constant(ConstID.WeaponExpandSlots);
        Unless(price > 0 && slots > 0, WeaponErrorCode.UnkownError);
        UserDataObject account = call.Player.Account;
        Unless(account.gem >= price, WeaponErrorCode.CostNotEnough);
        call.Player.Take(Goods.Gem(price));
        account.weaponSlotsLimit += slots;
        return new Requests.ExpandSlots.Answer(account.weaponSlotsLimit, account.gem);
    }
}
