using Vellmarch.Shared.Account;

namespace Vellmarch.Shared.Requests;

/// <summary>The lotteries from which the player can draw.</summary>
public sealed record ListLotterys : Request<List<LotteryListObject>>;

/// <summary>Draws from a lottery, once or several times.</summary>
public sealed record Lottery : Request<List<LotteryResponseData>>
{
    public required int lotteryID;
    public bool combo;

    /// <summary>Older pages do not send it, and mean ten.</summary>
    public int comboAmount = 10;
}
