using Vellmarch.Shared.Account;
using Vellmarch.Shared.Tables;

namespace Vellmarch.Server.Players;

/// <summary>Goods that a player has just received.</summary>
/// <param name="Weapon">The id of a new weapon itself; null for all else, and for a weapon that waits in the gift box.</param>
public readonly record struct Given(Goods Goods, string? Weapon = null)
{
    /// <summary>The goods as clients show them.</summary>
    public LotteryResponseData Reply => new() { id = Goods.Id, type = Goods.Type, amount = Goods.Amount, otherResult = Weapon };
}
