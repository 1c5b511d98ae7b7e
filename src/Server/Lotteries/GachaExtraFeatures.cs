using Vellmarch.Shared;
using Vellmarch.Shared.Tables;

namespace Vellmarch.Server.Lotteries;

/// <summary>Offers what a lottery gives, once a day, to players who draw often, and hands it out when they agree.</summary>
public sealed class GachaExtraFeatures(Requests.GachaExtraFeatures asked) : Command
{
    public override object Run(Call call)
    {
        LotteryRow row = LotteryRow.Find(call, asked.lotteryID);
        LotteryRow.Present extra = row.extra ?? throw new Refusal("error_NoLotteryExtra");
        Refusal.Unless(call.Player.CountPlays(row.ExtraKey) == 0, "error_LotteryExtraHad");
        Refusal.Unless(call.Player.CountPlays(row.PlayKey) >= extra.draws, "error_LotteryExtraEarly");
        if (!asked.isAsk)
        {
            call.Player.NotePlay(row.ExtraKey, EndTimeType.NextDay);
            call.Player.Give(extra.Goods);
        }
        string words = call.Tables.Caption(asked.isAsk ? "Lottery_extraAsk" : "Lottery_extraGiven");
        return new Requests.GachaExtraFeatures.Answer(
            "", call.Tables.Caption(row.lottery.caption ?? ""),
            Blanks.Fill<object>(words, extra.amount, call.Tables.Caption(extra.Goods.Caption), extra.draws));
    }
}
