using Vellmarch.Shared.Account;
using Vellmarch.Shared.Tables;

namespace Vellmarch.Shared.Requests;

/// <summary>Buys several things in one shop, all or none.</summary>
public sealed record BuyActivityItems : Request<Verdict>
{
    public required int activityID;
    public required List<int> shopID;
    public required List<int> amount;
}

/// <summary>The same over several shops.</summary>
public sealed record BuyMultipleShopItem : Request<Verdict>
{
    public required List<int> activityID;
    public required List<int> shopID;
    public required List<int> amount;
}

/// <summary>Buys one thing.</summary>
public sealed record BuyActivityItem : Request<string>
{
    public required int activityID;
    public required int shopID;
    public required int amount;
}

/// <summary>Buys something for a currency. The price comes from the shop's table, whatever the client thinks.</summary>
public sealed record BuyStuff : Request<UserDataObject>
{
    public required ShopItemType itemType;
    public required int itemID;
    public required int itemCount;

    /// <summary>The name of a <see cref="GameCurrency"/>; with none, whatever the shop asks for.</summary>
    public string currency = "";

    public bool buyKPItem;
}

/// <summary>Buys several things, all or none.</summary>
public sealed record BuyStuffs : Request<UserDataObject>
{
    public required List<Entry> items;

    public sealed record Entry(ShopItemType itemType, int itemID, int itemCount, string currency = "", bool buyKPItem = false);
}

/// <summary>Buys room for more units.</summary>
public sealed record BuyUnitCap : Request<string>;

/// <summary>Fills the tank of action points.</summary>
public sealed record UseGemToRecoveryAP : Request<string>;

/// <summary>Buys room for more friends.</summary>
public sealed record BuyFriendCap : Request<string>;

public sealed record GetShopContent : Request<List<ShopItem>>;

public sealed record GetKPShopContent : Request<List<ShopItem>>;

public sealed record GetActivityShopList : Request<List<ActivityStoreZone>>;

public sealed record GetActivityShopItems : Request<List<ActivityStoreContent>>
{
    public required int activityID;
}

/// <summary>Buys a month on the club's bench, or a month more.</summary>
public sealed record JoinClub : Request<string>
{
    /// <summary>Which of the club's prices is paid.</summary>
    public required int price;
}

/// <summary>Takes what members get today. A refusal is a failed call.</summary>
public sealed record ReceiveClubGifts : Request<string>;

/// <summary>What the club costs, and what it brings; a row is goods and their amount.</summary>
public sealed record GetClubTerms : Request<GetClubTerms.Answer>
{
    /// <param name="days">Of one membership.</param>
    public sealed record Answer(int days, List<GoodsAmount> prices, List<GoodsAmount> daily);
}

public sealed record GoodsAmount(string type, int id, int amount);
