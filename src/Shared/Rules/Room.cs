using Vellmarch.Shared.Account;
using Vellmarch.Shared.Tables;

namespace Vellmarch.Shared.Rules;

/// <summary>The room that a player has left for more goods.</summary>
public static class Room
{
    /// <summary>The most that a player can have of one item or skill.</summary>
    public const int MostOfAKind = 99_999;

    extension(UserDataObject account)
    {
        /// <summary>The slots of the store for weapons. Weapons carried by companions take none.</summary>
        public int WeaponPlaces(ConstDesignTable constants) =>
            Math.Max(0, constants.GetConstValue(ConstDesignTable.ConstID.WeaponLimit)) + account.weaponSlotsLimit;

        public int RoomForWeapons(ConstDesignTable constants) =>
            Math.Max(0, account.WeaponPlaces(constants) - (account.weapons?.Count ?? 0));

        /// <summary>
        /// How many more of a companion can be received: one to join, if there is a free slot, and one for each limit break.
        /// </summary>
        /// <param name="kind">The kind of companion, of which no player owns two.</param>
        public int RoomForCompanion(int kind) => account.GetUnitObjByID(kind) is { } owned
            ? Math.Max(0, UnitObject.MostLimitBreaks - owned.limit)
            : (account.units?.Count ?? 0) < account.unitCap ? UnitObject.MostLimitBreaks + 1 : 0;
    }
}
