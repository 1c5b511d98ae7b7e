using Vellmarch.Client.Lobby.Account;
using Vellmarch.Session.Net;
using Vellmarch.Shared;
using Vellmarch.Shared.Requests;
using Vellmarch.Shared.Rules;
using static Vellmarch.Skin.Numbers;

namespace Vellmarch.Client.Lobby.Bells;

/// <summary>Fetches the available bells, and rings them.</summary>
public static class BellRinging
{
    /// <param name="found">Receives the bells; null when the request failed.</param>
    public static IEnumerator Fetch(Action<IReadOnlyList<Bell>?> found)
    {
        // The activities are known already, and new ones come with the others. Nobody has to wait for them.
        CoroutineHub.GetInstance().StartRoutine(Activities.Update());
        Reply<List<LotteryListObject>> list = new();
        Reply<List<GetLotteryOdds.Odds>> odds = new();
        yield return CoroutineHub.AtOnce(Server.Do(new ListLotterys(), list), Server.Do(new GetLotteryOdds(), odds));
        if (list.Value is not { } lotteries || odds.Value is not { } chances)
        {
            found(null);
            yield break;
        }
        ClientData.instance.lotteryListObject = lotteries;
        found([.. lotteries.Select(lottery => Read(lottery, chances.Find(one => one.lotteryID == lottery.lotteryID)))]);
    }

    /// <summary>Asks whether to pay, rings a bell, and shows the results.</summary>
    /// <param name="ended">Called once the player has seen all results, or when the request failed.</param>
    public static void Ring(Bell bell, int times, Action ended)
    {
        int price = bell.Price.Amount * times, has = bell.Price.Held;
        string coin = bell.Price.Name;
        string text = Caption.Get(
            "LotteryASk", (bell.Price with { Amount = price }).AsPrice,
            times > 1 ? Caption.Get("LotteryCombo", $"{times}", bell.Name) : bell.Name);
        text += "\n" + Caption.Get("Bell_rest", Written(has), Written(has - price), coin);
        if (bell.DailyMost > 0)
            text += "\n" + Caption.Get("Bell_today", $"{bell.DailyMost - bell.DailyRung}", $"{bell.DailyMost}");
        Message.AskPrice(Caption.Get("gacha_title"), text + AboutLearned(bell), () => Draw(bell, times, ended));
    }

    /// <summary>Warns of a bell that mostly calls companions whose limits are all open. They could only wait among the parcels.</summary>
    private static string AboutLearned(Bell bell)
    {
        Goods[] guests =
            [.. bell.Chances.SelectMany(static chance => chance.Who).Where(static one => one.Kind == GoodsKind.Unit).Distinct()];
        int learned = guests.Count(static one => ClientData.instance.userData?.UseOf(one, ClientData.Tables.World) == 0);
        return learned > 0 && learned * 2 >= guests.Length ? "\n" + Caption.Get("Bell_learned", $"{learned}", $"{guests.Length}") : "";
    }

    private static void Draw(Bell bell, int times, Action ended)
    {
        // Others have come while the question was open, and the player has agreed to ring for those before them.
        if (bell.FeaturedUntil <= ClientData.ServerNow)
        {
            Server.Refusing?.Invoke(Refusal.Of("error_ItemNotFound"));
            ended();
            return;
        }
        Belongings before = Belongings.Now();
        Lottery order = new() { lotteryID = bell.ID, combo = times > 1, comboAmount = times, agreed = bell.Price.Amount * times };
        Orders.Send(order, drawn => Reveal.Play(RewardEntry.Of(drawn ?? [], before), ended, fromBell: true), refused: ended);
    }

    private static Bell Read(LotteryListObject lottery, GetLotteryOdds.Odds? odds)
    {
        ActivityDataObject? sale = ClientData.Shops.GetActivityDataObject(
            activity => activity.type == LotteryDraws.Sale && activity.ConcernsLottery(lottery.lotteryID));
        if (lottery.CoinItem is null && lottery.coinType?.StartsWith("Item_", StringComparison.Ordinal) == true)
            DebugUI.SendErrorMsg($"gacha currency use item but no give ID, lotID[{lottery.lotteryID}]");
        DateTime? ends = DateTimeTextConverter.TryParse(lottery.endTime, out DateTime end) ? end : null;
        return new Bell(
            lottery.caption ?? "", lottery.Price with { Amount = ShopPrices.During(sale, lottery.coinNum) },
            [.. (odds?.chances ?? []).Select(static chance => new Chance(
                chance.rare, chance.share,
                [.. chance.prizes.Select(static prize => prize.Goods)]))])
        {
            ID = lottery.lotteryID, UsualPrice = Math.Max(1, lottery.coinNum),
            Lottery = lottery, Featured = lottery.pickUpInfos ?? [], FeaturedUntil = odds?.changes,
            Left = ends - ClientData.ServerNow, DailyMost = lottery.dailyMax, DailyRung = lottery.dailyCount,
            Extra = lottery.isOpenExtraBtn ? lottery.extraBtnStr ?? "" : "", LeastInTen = odds?.leastInTen ?? 0,
        };
    }
}
