using Vellmarch.Shared;
using Vellmarch.Shared.Account;

namespace Vellmarch.Server.Lotteries;

/// <summary>The lotteries from which the player can draw.</summary>
public sealed class ListLotterys : Query
{
    public override object Run(Call call) => LotteryRow.Open(call).Select(row =>
    {
        LotteryListObject shown = Json.Copy(row.lottery);
        if (row.FestivalOf(call) is { } window)
            (shown.beginTime, shown.endTime) = (window.BeginText, window.EndText);
        shown.caption = call.Tables.Caption(shown.caption ?? "");
        shown.dailyCount = call.Player.CountPlays(row.PlayKey);
        shown.pickUpInfos = row.ShownOff(call.Player);
        return shown;
    });
}
