using Vellmarch.Server.Lobby;
using Vellmarch.Server.Players;
using Vellmarch.Server.Shop;
using Vellmarch.Shared.Account;
using Vellmarch.Shared.Rules;
using Vellmarch.Shared.Tables;

namespace Vellmarch.Server.Lotteries;

public sealed class Lottery(Requests.Lottery asked) : Command
{
    public override object Run(Call call)
    {
        LotteryRow row = LotteryRow.Find(call, asked.lotteryID);
        LotteryListObject lottery = row.lottery;
        int count = asked.combo ? asked.comboAmount : 1;
        Refusal.Unless(lottery.Allows(count));
        Player player = call.Player;
        Refusal.Unless(lottery.dailyMax <= 0 || player.CountPlays(row.PlayKey) + count <= lottery.dailyMax, "error_PlayLimit");
        player.NotePlay(row.PlayKey, EndTimeType.NextDay, count);
        Pay(call, lottery, count, asked.agreed);

        List<(LotteryRow.Pool Pool, int Id)> drawn = Draw(call, row, count);
        call.Own<DrawLog>().Note(
            call, lottery.caption ?? "",
            drawn.Select(static prize => new Requests.GoodsAmount(prize.Pool.type, prize.Id, prize.Pool.amount)));
        return drawn.SelectMany(prize => player.Give(Goods.Of(prize.Pool.type, prize.Id, prize.Pool.amount)))
            .Select(static given => given.Reply).ToList();
    }

    private static void Pay(Call call, LotteryListObject lottery, int count, int agreed)
    {
        ActivityDataObject? sale = GetActivityNow.Find(call, LotteryDraws.Sale, activity => activity.ConcernsLottery(lottery.lotteryID));
        Goods price = lottery.Price with { Amount = ShopPrices.During(sale, lottery.coinNum) };
        Price.Agree(price, count, agreed);
        call.Player.Take(Price.Times(price, count));
    }

    private static List<(LotteryRow.Pool Pool, int Id)> Draw(Call call, LotteryRow row, int count)
    {
        List<int> shownOff = row.ShownOff(call.Player);
        List<(LotteryRow.Pool Pool, int Id)> drawn = [];
        for (int i = 0; i < count; i++)
        {
            bool isLastOfTen = count == LotteryDraws.Ten && i == count - 1;
            int least = isLastOfTen && !drawn.Exists(prize => prize.Pool.rare >= row.leastInTen) ? row.leastInTen : 0;
            LotteryRow.Pool pool = Chance.Pick(row.pools.FindAll(one => one.rare >= least), static one => one.share);
            drawn.Add((pool, PickPrize(call, row, pool, shownOff)));
        }
        return drawn;
    }

    private static int PickPrize(Call call, LotteryRow row, LotteryRow.Pool pool, List<int> shownOff)
    {
        List<int> prizes = [.. row.PrizesFor(call, pool)];
        Refusal.Unless(prizes.Count > 0, "error_ItemNotFound");
        List<int> famous = prizes.FindAll(shownOff.Contains);
        int[] others = [.. prizes.Except(famous)];
        return famous.Count > 0 && (others.Length == 0 || Chance.Below(LotteryDraws.FeaturedOneIn) == 0)
            ? Chance.Pick(famous) : Chance.Pick(others);
    }
}
