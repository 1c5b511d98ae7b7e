using Vellmarch.Shared.Account;

namespace Vellmarch.Shared.Requests;

/// <summary>The lotteries from which the player can draw.</summary>
[MayRunAgain]
public sealed record ListLotterys : Request<List<LotteryListObject>>;

/// <summary>Draws from a lottery, once or several times.</summary>
public sealed record Lottery : Request<List<LotteryResponseData>>
{
    public required int lotteryID;
    public bool combo;

    /// <summary>Older pages do not send it; then it is ten.</summary>
    public int comboAmount = 10;

    /// <summary>The price for all that the player has agreed to; below 0 when the client doesn't tell. Another price is refused.</summary>
    public int agreed = -1;
}

/// <summary>Queries the extra reward that a lottery may have, or takes it.</summary>
public sealed record GachaExtraFeatures : Request<GachaExtraFeatures.Answer>
{
    public required int lotteryID;
    public required bool isAsk;

    /// <param name="error">Empty, or the message for the player.</param>
    public sealed record Answer(string error, string title, string msg);
}

/// <summary>All possible prizes of every open lottery, with their odds. Only listed prizes can be drawn.</summary>
[MayRunAgain]
public sealed record GetLotteryOdds : Request<List<GetLotteryOdds.Odds>>
{
    /// <param name="leastInTen">The stars guaranteed for at least one of ten draws; 0 for no guarantee.</param>
    /// <param name="changes">When the featured units change; null without any.</param>
    public sealed record Odds(int lotteryID, List<Chance> chances, int leastInTen, DateTime? changes);

    /// <param name="share">In thousandths of all draws.</param>
    public sealed record Chance(int rare, int share, List<GoodsAmount> prizes);
}
