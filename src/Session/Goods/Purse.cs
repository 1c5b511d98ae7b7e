using Vellmarch.Shared.Account;
using Vellmarch.Shared.Rules;

namespace Vellmarch.Session;

/// <summary>The amounts that the player owns of anything that can be paid, bought or delivered.</summary>
public static class Purse
{
    /// <summary>The type word of the arena's standing.</summary>
    public const string Standing = "respectpoint";

    /// <summary>The free places for weapons.</summary>
    public static int RoomForWeapons => ClientData.Tables.constDesignTable is { } constants
        ? ClientData.instance.userData?.RoomForWeapons(constants) ?? 0
        : 0;

    public static int WeaponPlaces(UserDataObject account) =>
        ClientData.Tables.constDesignTable is { } constants ? account.WeaponPlaces(constants) : account.weaponSlotsLimit;

    public static long AmountOf(CommonlyObject goods) => AmountOf(goods.type ?? "", goods.id);

    /// <param name="type">The type word of the goods.</param>
    public static long AmountOf(string type, int id) => type.ToLowerInvariant() switch
    {
        "gold" => ClientData.instance.userData?.gold ?? 0,
        "gem" => ClientData.instance.userData?.gem ?? 0,
        "karma" => ClientData.instance.userData?.karma ?? 0,
        Standing => Math.Max(0, ClientData.instance.userData?.respectPoint ?? 0),
        "item" => ClientData.instance.GetItemNum(id),
        "skill" => ClientData.instance.GetSkillNum(id),
        "unit" => ClientData.instance.GetUnit(id) is null ? 0 : 1,
        _ => 0,
    };
}
