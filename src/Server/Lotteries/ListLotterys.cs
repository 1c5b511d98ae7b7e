using Vellmarch.Shared;
using Vellmarch.Shared.Account;

namespace Vellmarch.Server.Lotteries;

/// <summary>The lotteries from which the player can draw.</summary>
public sealed class ListLotterys : Query
{
    public override object Run(Call call) => call.Tables.OwnRows<LotteryRow>("Lotteries.json").Select(row =>
    {
        LotteryListObject shown = Json.Copy(row.lottery);
        shown.caption = call.Tables.Caption(shown.caption ?? "");
        shown.dailyCount = call.Player.CountPlays(row.PlayKey);
        shown.pickUpInfos = row.ShownOff(call.Player);
        return shown;
    });
}
