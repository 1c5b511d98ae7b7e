using Vellmarch.Shared.Account;
using Vellmarch.Shared.Rules;
using Vellmarch.Shared.Tables;

namespace Vellmarch.Server.Weapons;

public sealed class AddJewelry(Requests.AddJewelry asked) : WeaponCommand
{
    public override object Run(Call call)
    {
        WeaponObject weapon = FindAnywhere(call, asked.weaponUUID);
        WeaponDesignData design = Design(call, weapon);
        JewelryDataObject? jewel = call.Tables.Find<JewelryDataObject>(asked.jewelryID);
        WeaponCraft craft = call.Tables.Get<WeaponCraft>();
        Refusal.Unless(jewel?.Fits(design, asked.slotIdx, craft) == true, "error_JewelDoesNotFit");
        List<int> sockets = weapon.jewelry ??= [];
        while (sockets.Count <= asked.slotIdx)
            sockets.Add(-1);
        Refusal.Unless(sockets[asked.slotIdx] < 0, "error_SocketTaken");
        if (design.addJewelryPay?.ElementAtOrDefault(asked.slotIdx) is { amount: > 0 } price)
            call.Player.Take(price.Goods);
        call.Player.Take(Goods.Item(asked.jewelryID));
        sockets[asked.slotIdx] = asked.jewelryID;
        return "";
    }
}

public sealed class RemoveJewelry(Requests.RemoveJewelry asked) : WeaponCommand
{
    public override object Run(Call call)
    {
        WeaponObject weapon = FindAnywhere(call, asked.weaponUUID);
        Refusal.Unless(
            asked.slotIdx >= 0 && asked.slotIdx < weapon.jewelry?.Count && weapon.jewelry[asked.slotIdx] >= 0, "error_SocketEmpty");
        if (Design(call, weapon).removeJewelryPay?.ElementAtOrDefault(asked.slotIdx) is { amount: > 0 } price)
            call.Player.Take(price.Goods);
        call.Player.Give(Goods.Item(weapon.jewelry[asked.slotIdx]));
        weapon.jewelry[asked.slotIdx] = -1;
        return "";
    }
}

public sealed class LvUpJewelry(Requests.LvUpJewelry asked) : Command
{
    public override object Run(Call call)
    {
        Refusal.Unless(asked.amount > 0);
        List<JewelryDataObject> rows = call.Tables.Rows<JewelryDataObject>();
        JewelryDataObject jewel = rows.Find(row => row.itemID == asked.jewelryID) ?? throw new Refusal("error_JewelLevelMax");
        call.Player.Take(Goods.Item(jewel.itemID));
        for (int i = 0; i < asked.amount; i++)
        {
            jewel = jewel.NextLevel(rows) ?? throw new Refusal("error_JewelLevelMax");
            foreach (JewelartLvUpCost price in jewel.lvUpCost ?? [])
                call.Player.Take(price.Goods);
        }
        call.Player.Give(Goods.Item(jewel.itemID));
        return "ok";
    }
}
