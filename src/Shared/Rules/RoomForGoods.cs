using Vellmarch.Shared.Account;
using Vellmarch.Shared.Tables;

namespace Vellmarch.Shared.Rules;

/// <summary>How many more of some goods a player can take, use and spare. Markets, boxes, parcels and the furnace all ask here.</summary>
public static class RoomForGoods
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

        /// <summary>The current kind of a companion who may have been promoted since.</summary>
        public int NowKnownAs(int kind, WorldTables world) => account.GetUnitObjByID(kind) is not null ? kind
            : world.Rows<UnitPromotionObject>()
                .Find(way => way.id == kind && account.GetUnitObjByID(way.promote) is not null)?.promote ?? kind;

        /// <summary>The companion of a kind, who may have been promoted since; null for somebody who never joined.</summary>
        public UnitObject? FindCompanion(int kind, WorldTables world) => account.GetUnitObjByID(account.NowKnownAs(kind, world));

        /// <summary>How many more of some goods the player can take now. The rest has to wait among the parcels.</summary>
        public int RoomFor(Goods goods, WorldTables world) => goods.Kind switch
        {
            GoodsKind.Unit when account.FindCompanion(goods.Id, world) is null && (account.units?.Count ?? 0) >= account.unitCap => 0,
            GoodsKind.Unit => account.UseOf(goods, world),
            GoodsKind.Weapon => account.RoomForWeapons(world.One<ConstDesignTable>() ?? ConstDesignTable.ParseDesignData("[]")),
            GoodsKind.Item or GoodsKind.Skill => account.Count(goods.Kind, goods.Id) is >= 0 and int held
                ? Math.Max(0, MostOfAKind - held)
                : int.MaxValue,
            _ => int.MaxValue,
        };

        /// <summary>
        /// How many more of some goods would ever have an effect: a companion can join and break their limits, and a look is needed once.
        /// </summary>
        public int UseOf(Goods goods, WorldTables world) => goods.Kind switch
        {
            GoodsKind.Unit when account.FindCompanion(goods.Id, world) is { } owned =>
                Math.Max(0, UnitObject.MostLimitBreaks - owned.limit),
            GoodsKind.Unit => UnitObject.MostLimitBreaks + 1,
            GoodsKind.Item when world.Find<ItemDataObject>(goods.Id) is { Effect: ItemEffect.BringsTheme } card =>
                account.GetThemes(card.basicValue) is null ? Math.Max(0, 1 - account.GetItemCount(goods.Id)) : 0,
            GoodsKind.Item when IsLook(goods.Id, world) => Math.Max(0, 1 - account.GetItemCount(goods.Id)),
            _ => int.MaxValue,
        };

        /// <summary>How many of some goods the player can give away. Coats and wallpapers only count while one is in the bag.</summary>
        public int CanSpare(Goods goods, WorldTables world)
        {
            int held = account.Count(goods.Kind, goods.Id);
            return goods.Kind == GoodsKind.Item && IsLook(goods.Id, world) ? Math.Max(0, held - 1) : held;
        }

        /// <summary>
        /// Whether a companion who waits among the parcels can be let go. Those who never leave the inn have to join it first: some come
        /// only once, and errands ask for them.
        /// </summary>
        public bool CanLetGo(int kind, WorldTables world) =>
            world.Find<UnitDataObject>(kind)?.dismiss == true || account.FindCompanion(kind, world) is not null;

        /// <summary>
        /// Whether one who waits among the parcels can be let go with many others: neither rare nor new, and of no more use to the one who
        /// has joined.
        /// </summary>
        public bool IsUnneeded(int kind, WorldTables world) => world.Find<UnitDataObject>(kind)?.rare < GiftsListsObject.Rare
            && account.CanLetGo(kind, world) && account.UseOf(Goods.Unit(kind), world) == 0;

        /// <summary>How many more beds would ever be slept in: by the player, and by one of each companion who can join.</summary>
        public int UseOfBeds(WorldTables world) => Math.Max(0, 1 + world.Rows<UnitDataObject>()
            .Where(static kind => kind.order > 0).Select(static kind => kind.origID).Distinct().Count() - account.unitCap);
    }

    private static bool IsLook(int item, WorldTables world) => world.Rows<AvatarStyleObject>().Exists(style => style.itemID == item)
        || world.Rows<UserProfileBackgroundObject>().Exists(wallpaper => wallpaper.itemID == item);
}
