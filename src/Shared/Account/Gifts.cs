namespace Vellmarch.Shared.Account;

/// <summary>An entry of the gift box.</summary>
public sealed class GiftsListsObject
{
    /// <summary>The stars from which on a unit stays in the box when all common ones are dismissed.</summary>
    public const int Rare = 4;

    public string? UID { get; set; }
    public GiftContent? gift { get; set; }
    public string? message { get; set; }
    public string? from { get; set; }
    public string? giftID { get; set; }
}

public sealed class GiftContent
{
    /// <summary>A goods word.</summary>
    public string? type { get; set; }

    public int value { get; set; }
    public int amount { get; set; }
}

/// <summary>The reply to taking gifts.</summary>
public sealed class giftResult
{
    public string? result { get; set; }

    /// <summary>The units for which there was no room.</summary>
    public List<string>? unitAddFail { get; set; }

    /// <summary>The ids of new weapons, in the order of the gifts.</summary>
    public List<string>? otherRes { get; set; }
}

/// <summary>A message from the server that the lobby shows.</summary>
public sealed class NoticeMsgResult
{
    public string? title { get; set; }
    public string? msg { get; set; }
    public string? command { get; set; }
    public string? type { get; set; }
    public string? imgURL { get; set; }
}
