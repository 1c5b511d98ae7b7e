using Vellmarch.Shared;
using Vellmarch.Shared.Account;

namespace Vellmarch.Server.Lotteries;

public sealed class GetLotteryOdds : Command
{
    private const int All = 1000;

    public override object Run(Call call) => LotteryRow.Open(call).ConvertAll(row =>
    {
        int total = Math.Max(1, row.pools.Sum(static pool => pool.share));
        List<Requests.GetLotteryOdds.Chance> chances = row.pools.ConvertAll(pool => new Requests.GetLotteryOdds.Chance(
            pool.rare, pool.share * All / total,
                [.. row.PrizesFor(call, pool).Select(id => new Requests.GoodsAmount(pool.type, id, pool.amount))]));
        return new Requests.GetLotteryOdds.Odds(row.lottery.lotteryID, chances, row.leastInTen, row.ShownOffUntil(call));
    });
}

public sealed class ListLotterys : Command
{
    public override object Run(Call call) => LotteryRow.Open(call).Select(row =>
    {
        LotteryListObject shown = Json.Copy(row.lottery);
        if (row.FestivalOf(call) is { } window)
            (shown.beginTime, shown.endTime) = (window.BeginText, window.EndText);
        shown.caption = call.Tables.Caption(shown.caption ?? "");
        shown.dailyCount = call.Player.CountPlays(row.PlayKey);
        shown.pickUpInfos = row.ShownOff(call.Player);
        if (row.extra is { } extra && call.Player.CountPlays(row.ExtraKey) == 0)
        {
            shown.extraMissing = Math.Max(0, extra.draws - shown.dailyCount);
            string words = call.Tables.Caption(shown.extraMissing > 0 ? "Lottery_extra" : "Lottery_extraReady");
            (shown.isOpenExtraBtn, shown.extraBtnStr) = (true, Blanks.Fill(words, shown.dailyCount, extra.draws));
        }
        return shown;
    });
}
