using System.Globalization;
using Vellmarch.Server.Titles;
using Vellmarch.Shared.Account;
using Vellmarch.Shared.Tables;
using Vellmarch.Shared.Wire;
using ConstID = Vellmarch.Shared.Tables.ConstDesignTable.ConstID;

namespace Vellmarch.Server.Weapons;

public sealed class EquipWeapon(Requests.EquipWeapon asked) : WeaponCommand
{
    public override object? Run(Call call)
    {
        UserDataObject account = call.Player.Account;
        WeaponObject weapon = Find(call, asked.weaponUID, Store);
        UnitDataObject? kind = call.Player.Unit(asked.unitID) is null ? null : call.Tables.Unit(asked.unitID);
        int cluster = call.Tables.ClusterOf(kind) ?? -1;
        Unless(kind != null && Design(call, weapon).CanBeCarriedBy(kind, cluster), WeaponErrorCode.UnitCantEquip);

        Dictionary<string, List<WeaponObject>> all = account.equipments ??= [];
        string key = asked.unitID.ToString(CultureInfo.InvariantCulture);
        if (!all.TryGetValue(key, out List<WeaponObject>? carried))
            all[key] = carried = [];
        int slot = Math.Min(asked.slotIdx, carried.Count);
        Unless(slot >= 0 && slot < call.Tables.Constant(ConstID.UnitDefaultSlot), WeaponErrorCode.UnitCantEquip);
        account.weapons!.Remove(weapon);
        if (slot < carried.Count)
        {
            account.weapons.Add(carried[slot]);
            carried[slot] = weapon;
        }
        else
            carried.Add(weapon);
        call.Player.OwnUnit(asked.unitID).weapon = asked.weaponUID;
        return null;
    }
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
        WeaponObject weapon = Find(call, asked.weaponUID, Store);
        Unless(weapon.locked != asked.@lock, WeaponErrorCode.WeaponLockStateSamewithDoLock);
        weapon.locked = asked.@lock;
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
        int price = call.Tables.Constant(ConstID.WeaponExpandSlotsAmount);
        Unless(price > 0, WeaponErrorCode.UnkownError);
        UserDataObject account = call.Player.Account;
        Unless(account.gem >= price, WeaponErrorCode.CostNotEnough);
        call.Player.Take(Goods.Gem(price));
        account.weaponSlotsLimit += call.Tables.Constant(ConstID.WeaponExpandSlots);
        return new Requests.ExpandSlots.Answer(account.weaponSlotsLimit, account.gem);
    }
}
