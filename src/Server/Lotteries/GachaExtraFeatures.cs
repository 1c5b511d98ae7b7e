namespace Vellmarch.Server.Lotteries;

/// <summary>No lottery has an extra reward at the moment, and the player is told so.</summary>
public sealed class GachaExtraFeatures(Requests.GachaExtraFeatures asked) : Command
{
    public override object Run(Call call)
    {
        LotteryRow.Find(call, asked.lotteryID);
        throw new Refusal("error_NoLotteryExtra");
    }
}
