using Vellmarch.Shared.Account;
using Vellmarch.Shared.Tables;

namespace Vellmarch.Shared.Rules;

/// <summary>How much more a player can take in.</summary>
public static class Room
{
    /// <summary>So many of an item or a skill find room.</summary>
    public const int MostOfAKind = 99_999;

    extension(UserDataObject account)
    {
        /// <summary>The places of the store for weapons. What companions carry takes none.</summary>
        public int WeaponPlaces(ConstDesignTable constants) =>
            Math.Max(0, constants.GetConstValue(ConstDesignTable.ConstID.WeaponLimit)) + account.weaponSlotsLimit;

        public int RoomForWeapons(ConstDesignTable constants) =>
            Math.Max(0, account.WeaponPlaces(constants) - (account.weapons?.Count ?? 0));

        /// <summary>How often a companion can still come: once to join, if there is a place, and once for each limit to break.</summary>
        /// <param name="kind">Nobody owns two of a kind.</param>
        public int RoomForCompanion(int kind) => account.GetUnitObjByID(kind) is { } owned
            ? Math.Max(0, UnitObject.MostLimitBreaks - owned.limit)
            : (account.units?.Count ?? 0) < account.unitCap ? UnitObject.MostLimitBreaks + 1 : 0;
    }
}
