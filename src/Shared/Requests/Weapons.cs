using Vellmarch.Shared.Account;

namespace Vellmarch.Shared.Requests;

/// <summary>Gives a unit a weapon of the store to carry. What it carried in that place goes back to the store.</summary>
public sealed record EquipWeapon : Request<string>
{
    public required string weaponUID;
    public required int unitID;
    public int slotIdx;
}

/// <summary>Puts one of the weapons that a unit carries into its hands.</summary>
public sealed record SelectWeapon : Request<string>
{
    public required string weaponUID;
    public required int unitID;
}

/// <summary>Keeps a weapon from being sold, or lets it go again.</summary>
public sealed record LockWeapon : Request<string>
{
    public required string weaponUID;
    public required bool @lock;
}

public sealed record LockWeapons : Request<string>
{
    public required List<string> weaponUIDs;
    public required bool @lock;
}

/// <summary>Sells weapons of the store, all or none. Their jewels stay with the player.</summary>
public sealed record SellWeapon : Request<SellWeapon.Answer>
{
    public required List<string> uuidList;

    /// <param name="reward">By goods word: an id, and how much the player has now.</param>
    public sealed record Answer(int price, List<string> deleteUID, int error, string wrongUID, Dictionary<string, int[]> reward);
}

/// <summary>Buys room for more weapons.</summary>
public sealed record ExpandSlots : Request<ExpandSlots.Answer>
{
    public sealed record Answer(int slot, int gem);
}

/// <summary>Puts a jewel into a socket. An empty reply says that it sits.</summary>
public sealed record AddJewelry : Request<string>
{
    public required string weaponUUID;
    public required int jewelryID;
    public required int slotIdx;
}

/// <summary>Takes a jewel out of its socket, back to the items.</summary>
public sealed record RemoveJewelry : Request<string>
{
    public required string weaponUUID;
    public required int slotIdx;
}

/// <summary>Raises a jewel by some levels.</summary>
public sealed record LvUpJewelry : Request<string>
{
    public required int jewelryID;

    /// <summary>How many levels.</summary>
    public int amount = 1;
}

/// <summary>Strengthens one of a weapon's three attributes. Each weapon can be reformed five times.</summary>
public sealed record ReformWeapon : Request<ReformWeapon.Answer>
{
    public required string weaponUID;
    public required int attrIdx;
    public int unitID = -1;

    public sealed record Answer(int[] idx, Dictionary<string, object> cost);
}

/// <summary>Takes all reforms of a weapon back.</summary>
public sealed record ResetReform : Request<ResetReform.Answer>
{
    public required string weaponUID;
    public int unitID = -1;

    public sealed record Answer(string uid, Dictionary<string, object> cost);
}

/// <summary>Enchants a weapon, once or ten times at once. The last roll holds until the player has chosen one.</summary>
public sealed record EnchantWeapon : Request<EnchantWeapon.Answer>
{
    public required string weaponUID;
    public required int enchantIdx;
    public int unitID = -1;
    public int times = 1;

    public sealed record Answer(int idx, List<EnchantData> enchant, Dictionary<string, object> cost);
}

/// <summary>Chooses between the former enchantment and the rolls that were to replace it.</summary>
public sealed record RevertEnchant : Request<RevertEnchant.Answer>
{
    public required string weaponUID;
    public required int revertIdx;
    public int unitID = -1;

    public sealed record Answer(int idx, EnchantData enchant);
}
