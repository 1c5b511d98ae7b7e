using Vellmarch.Server.Players;
using Vellmarch.Shared.Account;
using Vellmarch.Shared.Tables;

namespace Vellmarch.Server.Weapons;

/// <summary>Puts a jewel into a socket. An empty reply says that it sits.</summary>
public sealed class AddJewelry : WeaponCommand
{
    public required string weaponUUID;
    public required int jewelryID;
    public required int slotIdx;

    public override object Run(Call call)
    {
        WeaponObject weapon = FindAnywhere(call, weaponUUID);
        WeaponDesignData design = Design(call, weapon);
        JewelryDataObject? jewel = call.Tables.Rows<JewelryDataObject>("Jewelry.txt").Find(row => row.itemID == jewelryID);
        Refusal.Unless(jewel != null && slotIdx >= 0 && slotIdx < design.jewelryColors?.Length, "error_JewelDoesNotFit");
        WeaponCraft craft = call.Tables.Get<WeaponCraft>("WeaponCraft.txt");
        Refusal.Unless(craft.JewelryCanEmbedToSlot(jewel.color, design.jewelryColors[slotIdx]), "error_JewelDoesNotFit");
        List<int> sockets = weapon.jewelry ??= [];
        while (sockets.Count < design.jewelryColors.Length)
            sockets.Add(-1);
        Refusal.Unless(sockets[slotIdx] < 0, "error_SocketTaken");
        if (design.addJewelryPay?.ElementAtOrDefault(slotIdx) is { amount: > 0 } price)
            call.Player.Take(price.type!, price.value, price.amount);
        call.Player.Take(Player.Item, jewelryID, 1);
        sockets[slotIdx] = jewelryID;
        return "";
    }
}

/// <summary>Takes a jewel out of its socket, back to the items.</summary>
public sealed class RemoveJewelry : WeaponCommand
{
    public required string weaponUUID;
    public required int slotIdx;

    public override object Run(Call call)
    {
        WeaponObject weapon = FindAnywhere(call, weaponUUID);
        Refusal.Unless(slotIdx >= 0 && slotIdx < weapon.jewelry?.Count && weapon.jewelry[slotIdx] >= 0, "error_SocketEmpty");
        if (Design(call, weapon).removeJewelryPay?.ElementAtOrDefault(slotIdx) is { amount: > 0 } price)
            call.Player.Take(price.type!, price.value, price.amount);
        call.Player.Give(Player.Item, weapon.jewelry[slotIdx], 1);
        weapon.jewelry[slotIdx] = -1;
        return "";
    }
}

/// <summary>Turns a jewel into the same one of the next level.</summary>
public sealed class LvUpJewelry : Command
{
    public required int jewelryID;
    public int amount = 1;

    public override object Refused(string word, string text) => word;

    public override object Run(Call call)
    {
        Refusal.Unless(amount > 0);
        List<JewelryDataObject> rows = call.Tables.Rows<JewelryDataObject>("Jewelry.txt");
        int nextID = rows.Find(row => row.itemID == jewelryID)?.nextLvItemID ?? -1;
        JewelryDataObject next = rows.Find(row => row.itemID == nextID) ?? throw new Refusal("error_JewelLevelMax");
        call.Player.Take(Player.Item, jewelryID, amount);
        foreach (JewelartLvUpCost price in next.lvUpCost ?? [])
            call.Player.Take(price.type!, price.value, Shop.Price.Times(price.amount, amount));
        call.Player.Give(Player.Item, nextID, amount);
        return "ok";
    }
}
