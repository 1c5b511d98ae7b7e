using Vellmarch.Client.Lobby.Bells;
using Vellmarch.Shared.Rules;
using static Vellmarch.Skin.Numbers;

namespace Vellmarch.Client.Lobby.YardWindows;

/// <summary>One way to ring a bell: once, or several times together. For the yard.</summary>
public sealed record LotteryCard(Bell Bell, int Times)
{
    public string Title => Times > 1 ? Caption.Get("LotteryCombo", Written(Times), Bell.Name) : Bell.Name;

    /// <summary>The price of all rings together.</summary>
    public Goods Cost => Bell.Price with { Amount = Bell.Price.Amount * Times };

    public static IEnumerable<LotteryCard> Of(Bell bell)
    {
        if (bell.Lottery.Allows(1))
            yield return new LotteryCard(bell, 1);
        if (bell.Together is > 1 and int together)
            yield return new LotteryCard(bell, together);
    }

    public void ShowOn(GachaCard card)
    {
        card.Show(Bell with { Name = Title, Price = Cost, UsualPrice = Bell.UsualPrice * Times }, isChosen: false);
        if (Times == LotteryDraws.Ten && Bell.LeastInTen > 0)
            card.Promise = Caption.Get("Bell_promiseHere", Written(Bell.LeastInTen));
        card.Enabled = Bell.MostNow >= Times;
    }
}
