using System.Globalization;
using Vellmarch.Shared.Account;

namespace Vellmarch.Shared.Rules;

/// <summary>How often a lottery can be drawn at once, and the price.</summary>
public static class LotteryDraws
{
    /// <summary>The kind of activity that changes the price.</summary>
    public const string Sale = "lotteryMul";

    /// <summary>One in so many prizes of a rarity is a featured one, if the bell has any.</summary>
    public const int FeaturedOneIn = 2;

    /// <summary>The most draws at once. A lottery may promise how rare one of so many is.</summary>
    public const int Ten = 10;

    private const string ItemCoin = "Item_";

    extension(LotteryListObject lottery)
    {
        private bool OffersTen => Math.Abs(lottery.comboAmount) == Ten;

        private bool OffersFewer => lottery is { canChangeCombo: true, comboAmount: Ten };

        /// <summary>Whether this number of draws can be made at once.</summary>
        public bool Allows(int draws) => draws switch
        {
            1 => lottery.comboAmount != -Ten,
            Ten => lottery.OffersTen,
            > 1 and < Ten => lottery.OffersFewer,
            _ => false,
        };

        /// <summary>The number of draws offered together; 1 when only single draws are possible.</summary>
        /// <param name="possible">How many draws the player could pay for and make now.</param>
        public int Together(long possible) => lottery.OffersFewer ? (int)Math.Clamp(possible, 2, Ten) : lottery.OffersTen ? Ten : 1;

        /// <summary>The item that pays for it; null for a currency.</summary>
        public int? CoinItem => lottery.coinType is { } coin && coin.StartsWith(ItemCoin, StringComparison.Ordinal)
            && int.TryParse(coin.AsSpan(ItemCoin.Length), NumberStyles.None, CultureInfo.InvariantCulture, out int item) ? item : null;
    }
}
