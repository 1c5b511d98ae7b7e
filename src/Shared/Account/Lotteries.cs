using Vellmarch.Shared.Tables;

namespace Vellmarch.Shared.Account;

/// <summary>A lottery from which the player can draw.</summary>
public sealed class LotteryListObject
{
    public int lotteryID { get; set; }
    public string? bannerURL { get; set; }
    public string? URL { get; set; }
    public string? caption { get; set; }

    /// <summary>A currency, or "Item_" and the id of an item.</summary>
    public string? coinType { get; set; }

    public int coinNum { get; set; }

    /// <summary>Whether ten draws may be reduced to as many as the player can pay for.</summary>
    public bool canChangeCombo { get; set; }

    /// <summary>10: one draw or ten; -10: only ten; else only one.</summary>
    public int comboAmount { get; set; }

    /// <summary>The featured units.</summary>
    public List<int>? pickUpInfos { get; set; }

    public string? beginTime { get; set; }
    public string? endTime { get; set; }

    /// <summary>0 for no limit.</summary>
    public int dailyMax { get; set; }

    /// <summary>Whether only purchased gems can pay.</summary>
    public bool onlyPayment { get; set; }

    public int dailyCount { get; set; }

    /// <summary>Whether the list changes after each draw.</summary>
    public bool needRefresh { get; set; }

    public bool isOpenExtraBtn { get; set; }
    public string? extraBtnStr { get; set; }

    /// <summary>The draws of today that are missing until the extra can be had.</summary>
    public int extraMissing { get; set; }
}

/// <summary>A reward that was drawn, bought or received.</summary>
public sealed class LotteryResponseData
{
    public int id { get; set; }
    public ObjectType type { get; set; }
    public int amount { get; set; }

    /// <summary>The id of the new weapon itself.</summary>
    public string? otherResult { get; set; }
}
