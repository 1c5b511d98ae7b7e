namespace Vellmarch.Server.Lotteries;

/// <summary>No lottery has an extra reward at the moment, and the player is told so.</summary>
public sealed class GachaExtraFeatures(Requests.GachaExtraFeatures asked) : Command
{
    public override object Refused(string word, string text) => new Requests.GachaExtraFeatures.Answer(text, "", "");

    public override object Run(Call call)
    {
        LotteryRow row = LotteryRow.Find(call, asked.lotteryID);
        return new Requests.GachaExtraFeatures.Answer(
            call.Tables.Caption("error_NoLotteryExtra"), call.Tables.Caption(row.lottery.caption ?? ""), "");
    }
}
