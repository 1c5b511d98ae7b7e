using Vellmarch.Shared.Account;

namespace Vellmarch.Shared.Requests;

/// <summary>Gives a unit a weapon from the store. The weapon it had in that slot returns to the store.</summary>
public sealed record EquipWeapon : Request<string>
{
    public required string weaponUID;
    public required int unitID;
    public int slotIdx;
}

/// <summary>Equips one of the weapons that a unit carries.</summary>
public sealed record SelectWeapon : Request<string>
{
    public required string weaponUID;
    public required int unitID;
}

/// <summary>Protects a weapon from being sold, or removes the protection.</summary>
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

/// <summary>Sells weapons from the store, all or none. The player keeps their jewels.</summary>
public sealed record SellWeapon : Request<SellWeapon.Answer>
{
    public required List<string> uuidList;

    /// <param name="reward">By goods word: an id, and the player's new total.</param>
    public sealed record Answer(int price, List<string> deleteUID, int error, string wrongUID, Dictionary<string, int[]> reward);
}

/// <summary>Buys slots for more weapons.</summary>
public sealed record ExpandSlots : Request<ExpandSlots.Answer>
{
    public sealed record Answer(int slot, int gem);
}

/// <summary>Puts a jewel into a socket. An empty reply means success.</summary>
public sealed record AddJewelry : Request<string>
{
    public required string weaponUUID;
    public required int jewelryID;
    public required int slotIdx;
}

/// <summary>Removes a jewel from its socket and returns it to the items.</summary>
public sealed record RemoveJewelry : Request<string>
{
    public required string weaponUUID;
    public required int slotIdx;
}

/// <summary>Raises a jewel by some levels.</summary>
public sealed record LvUpJewelry : Request<string>
{
    public required int jewelryID;

    /// <summary>The number of levels.</summary>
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

/// <summary>Removes all reforms of a weapon.</summary>
public sealed record ResetReform : Request<ResetReform.Answer>
{
    public required string weaponUID;
    public int unitID = -1;

    public sealed record Answer(string uid, Dictionary<string, object> cost);
}

/// <summary>Enchants a weapon, once or ten times at once. The last roll applies until the player has chosen one.</summary>
public sealed record EnchantWeapon : Request<EnchantWeapon.Answer>
{
    public required string weaponUID;
    public required int enchantIdx;
    public int unitID = -1;
    public int times = 1;

    public sealed record Answer(int idx, List<EnchantData> enchant, Dictionary<string, object> cost);
}

/// <summary>Chooses between the former enchantment and the new rolls.</summary>
public sealed record RevertEnchant : Request<RevertEnchant.Answer>
{
    public required string weaponUID;
    public required int revertIdx;
    public int unitID = -1;

    /// <summary>The chosen one, since the player may look at an earlier choice; null from older clients.</summary>
    public EnchantData? seen;

    public sealed record Answer(int idx, EnchantData enchant);
}
