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

/// <summary>Asks about the extra that a lottery may have, or takes it.</summary>
public sealed record GachaExtraFeatures : Request<GachaExtraFeatures.Answer>
{
    public required int lotteryID;
    public required bool isAsk;

    /// <param name="error">Empty, or what the player reads.</param>
    public sealed record Answer(string error, string title, string msg);
}

/// <summary>What every open lottery can bring, and how likely it is. Nothing is drawn that does not stand here.</summary>
public sealed record GetLotteryOdds : Request<List<GetLotteryOdds.Odds>>
{
    /// <param name="leastInTen">The stars that at least one of ten has; 0 for no such promise.</param>
    /// <param name="changes">When others are shown off; null when nobody is.</param>
    public sealed record Odds(int lotteryID, List<Chance> chances, int leastInTen, DateTime? changes);

    /// <param name="share">In thousandths of all draws.</param>
    public sealed record Chance(int rare, int share, List<GoodsAmount> prizes);
}
