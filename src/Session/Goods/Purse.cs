using Vellmarch.Shared.Account;
using Vellmarch.Shared.Rules;

namespace Vellmarch.Session;

/// <summary>What the player has room for, and the word of a currency that only one shop takes.</summary>
public static class Purse
{
    /// <summary>The type word of the arena's standing.</summary>
    public const string Standing = "respectpoint";

    public static int WeaponPlaces(UserDataObject account) =>
        ClientData.Tables.constDesignTable is { } constants ? account.WeaponPlaces(constants) : account.weaponSlotsLimit;
}
