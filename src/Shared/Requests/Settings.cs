using Vellmarch.Shared.Account;

namespace Vellmarch.Shared.Requests;

[MayRunAgain]
public sealed record GetInviteCode : Request<string>;

[MayRunAgain]
public sealed record GetPushData : Request<PushData>;

/// <summary>Exchanges a gift code. Every player can use each code once.</summary>
public sealed record GetSpecialGift : Request<string>
{
    public required string code;
}

public sealed record SetPushData : Request<PushData>
{
    /// <summary>The record as JSON.</summary>
    public required string pushData;

    /// <summary>The kind of device, as a number.</summary>
    public int? platform;
}
