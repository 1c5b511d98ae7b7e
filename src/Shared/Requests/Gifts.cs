using Vellmarch.Shared.Account;

namespace Vellmarch.Shared.Requests;

/// <summary>The gifts waiting for the player, the newest first.</summary>
[MayRunAgain]
public sealed record ListGifts : Request<List<GiftsListsObject>>;

public sealed record GetGift : Request<giftResult>
{
    public required string giftID;
}

public sealed record GetAllGifts : Request<giftResult>
{
    /// <summary>The gifts to take; null for all.</summary>
    public List<string>? giftIDs;
}

public sealed record GetGiftButUnitWeapon : Request<giftResult>;

public sealed record GetAllGiftByCategory : Request<giftResult>
{
    /// <summary>A goods word.</summary>
    public required string category;
}

public sealed record DismissGiftUnit : Request<giftResult>
{
    public required string giftID;
}

/// <summary>Dismisses all of them except the rare ones.</summary>
public sealed record DismissButSRUnit : Request<giftResult>
{
    /// <summary>The gifts that the player has seen; null for all.</summary>
    public List<string>? giftIDs;
}
