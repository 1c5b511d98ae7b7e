using Vellmarch.Shared.Account;

namespace Vellmarch.Shared.Rules;

/// <summary>The daily gift basket for members of the club.</summary>
public static class ClubBasket
{
    extension(UserDataObject account)
    {
        /// <summary>Whether the account is that of a member, whose last day counts as a whole.</summary>
        /// <param name="now">The server's time.</param>
        /// <param name="dayBegins">The hour at which a day begins.</param>
        public bool IsInClub(DateTime now, int dayBegins) => DateTimeTextConverter.TryParse(account.clubEndDate, out DateTime end)
            && DayOf(end, dayBegins) >= DayOf(now, dayBegins);

        /// <summary>The days until the membership ends; 0 on its last one, and for non-members.</summary>
        /// <param name="now">The server's time.</param>
        /// <param name="dayBegins">The hour at which a day begins.</param>
        public int DaysInClub(DateTime now, int dayBegins) => DateTimeTextConverter.TryParse(account.clubEndDate, out DateTime end)
            ? Math.Max(0, (DayOf(end, dayBegins) - DayOf(now, dayBegins)).Days) : 0;

        /// <summary>Whether the basket can be taken, once a day.</summary>
        /// <param name="now">The server's time.</param>
        /// <param name="dayBegins">The hour at which a day begins.</param>
        public bool HasBasket(DateTime now, int dayBegins) => !DateTimeTextConverter.TryParse(account.clubLastGetTime, out DateTime last)
            || DayOf(now, dayBegins) != DayOf(last, dayBegins);
    }

    private static DateTime DayOf(DateTime moment, int dayBegins) => moment.AddHours(-dayBegins).Date;
}
