using System.Globalization;
using Vellmarch.Shared.Account;

namespace Vellmarch.Shared.Rules;

/// <summary>How often a lottery can be drawn at once, and what it takes.</summary>
public static class LotteryDraws
{
    /// <summary>The kind of activity that changes the price.</summary>
    public const string Sale = "lotteryMul";

    private const int Ten = 10;
    private const string ItemCoin = "Item_";

    extension(LotteryListObject lottery)
    {
        private bool OffersTen => Math.Abs(lottery.comboAmount) == Ten;

        private bool OffersFewer => lottery is { canChangeCombo: true, comboAmount: Ten };

        /// <summary>Whether so many draws can be made at once.</summary>
        public bool Allows(int draws) => draws switch
        {
            1 => lottery.comboAmount != -Ten,
            Ten => lottery.OffersTen,
            > 1 and < Ten => lottery.OffersFewer,
            _ => false,
        };

        /// <summary>The draws that are offered together; 1 where each is made by itself.</summary>
        /// <param name="possible">How many the player could pay and make now.</param>
        public int Together(long possible) => lottery.OffersFewer ? (int)Math.Clamp(possible, 2, Ten) : lottery.OffersTen ? Ten : 1;

        /// <summary>The item that pays for it; null where a currency does.</summary>
        public int? CoinItem => lottery.coinType is { } coin && coin.StartsWith(ItemCoin, StringComparison.Ordinal)
            && int.TryParse(coin.AsSpan(ItemCoin.Length), NumberStyles.None, CultureInfo.InvariantCulture, out int item) ? item : null;
    }
}
