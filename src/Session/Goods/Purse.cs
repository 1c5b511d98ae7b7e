using Vellmarch.Shared.Account;
using Vellmarch.Shared.Rules;
using Vellmarch.Shared.Tables;

namespace Vellmarch.Session;

/// <summary>The amounts that the player owns of anything that can be paid, bought or delivered.</summary>
public static class Purse
{
    /// <summary>The type word of the arena's standing.</summary>
    public const string Standing = "respectpoint";

    public static int WeaponPlaces(UserDataObject account) =>
        ClientData.Tables.constDesignTable is { } constants ? account.WeaponPlaces(constants) : account.weaponSlotsLimit;

    public static long AmountOf(CommonlyObject goods) => AmountOf(goods.type ?? "", goods.id);

    /// <param name="type">The type word of the goods.</param>
    public static long AmountOf(string type, int id) => Goods.KindOf(type) is { } kind ? new Goods(kind, id).Held : 0;
}
