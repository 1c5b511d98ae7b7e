using Vellmarch.Shared.Account;
using Vellmarch.Shared.Tables;

namespace Vellmarch.Shared.Requests;

/// <summary>Buys several goods in one shop, all or none.</summary>
public sealed record BuyActivityItems : Request<Verdict>
{
    public required int activityID;
    public required List<int> shopID;
    public required List<int> amount;
}

/// <summary>Buys several goods in several shops, all or none.</summary>
public sealed record BuyMultipleShopItem : Request<Verdict>
{
    public required List<int> activityID;
    public required List<int> shopID;
    public required List<int> amount;

    /// <summary>The price of each that the player has agreed to; empty when the client doesn't tell. Other prices are refused.</summary>
    public List<int> agreed = [];
}

/// <summary>Buys goods of one kind.</summary>
public sealed record BuyActivityItem : Request<string>
{
    public required int activityID;
    public required int shopID;
    public required int amount;

    /// <summary>The price for all that the player has agreed to; below 0 when the client doesn't tell. Another price is refused.</summary>
    public int agreed = -1;
}

/// <summary>Buys goods for a currency. The price comes from the shop's table, not from the client.</summary>
public sealed record BuyStuff : Request<UserDataObject>
{
    public required ShopItemType itemType;
    public required int itemID;
    public required int itemCount;

    /// <summary>The name of a <see cref="GameCurrency"/>; empty for the shop's own.</summary>
    public string currency = "";

    public bool buyKPItem;

    /// <summary>The price for all that the player has agreed to; below 0 when the client doesn't tell. Another price is refused.</summary>
    public int agreed = -1;
}

/// <summary>Buys several goods, all or none.</summary>
public sealed record BuyStuffs : Request<UserDataObject>
{
    public required List<Entry> items;

    public sealed record Entry(ShopItemType itemType, int itemID, int itemCount, string currency = "", bool buyKPItem = false);
}

/// <summary>Tells what more slots for units or for friends cost.</summary>
[MayRunAgain]
public sealed record GetRoomForSale : Request<GetRoomForSale.Lot>
{
    public required bool forFriends;

    /// <param name="price">In gems.</param>
    public sealed record Lot(int places, int price);
}

/// <summary>Buys slots for more units.</summary>
public sealed record BuyUnitCap : Request<string>
{
    /// <summary>The price that the player has agreed to; below 0 when the client doesn't tell. Another price is refused.</summary>
    public int agreed = -1;
}

/// <summary>Refills the action points.</summary>
public sealed record UseGemToRecoveryAP : Request<string>
{
    /// <summary>The least points that the player has agreed to. If it would be fewer, nothing is done.</summary>
    public int atLeast;
}

/// <summary>Buys slots for more friends.</summary>
public sealed record BuyFriendCap : Request<string>
{
    /// <summary>The price that the player has agreed to; below 0 when the client doesn't tell. Another price is refused.</summary>
    public int agreed = -1;
}

[MayRunAgain]
public sealed record GetShopContent : Request<List<ShopItem>>;

[MayRunAgain]
public sealed record GetKPShopContent : Request<List<ShopItem>>;

[MayRunAgain]
public sealed record GetActivityShopList : Request<List<ActivityStoreZone>>;

[MayRunAgain]
public sealed record GetActivityShopItems : Request<List<ActivityStoreContent>>
{
    public required int activityID;
}

/// <summary>Buys a month of club membership, or extends it by one.</summary>
public sealed record JoinClub : Request<string>
{
    /// <summary>The index of the club's price to pay.</summary>
    public required int price;
}

/// <summary>Sends today's gifts for members to the gift box. A refusal is a failed call.</summary>
public sealed record ReceiveClubGifts : Request<string>;

/// <summary>The prices and the gifts of the club; each row has goods and their amount.</summary>
[MayRunAgain]
public sealed record GetClubTerms : Request<GetClubTerms.Answer>
{
    /// <param name="days">The length of one membership.</param>
    public sealed record Answer(int days, List<GoodsAmount> prices, List<GoodsAmount> daily);
}

public sealed record GoodsAmount(string type, int id, int amount);
