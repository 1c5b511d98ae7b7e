using Vellmarch.Shared.Account;

namespace Vellmarch.Server.Weapons;

/// <summary>The results of an enchantment, until the player chooses one.</summary>
public sealed class PendingEnchantment
{
    public string weapon = "";
    public int slot;
    public EnchantData former = new();
    public List<EnchantData> rolls = [];
}
