using Vellmarch.Shared.Account;

namespace Vellmarch.Shared.Rules;

/// <summary>The daily gift basket for members of the club.</summary>
public static class ClubBasket
{
    private const int HoursOfDay = 24;

    extension(UserDataObject account)
    {
        public bool IsInClub(DateTime now) => DateTimeTextConverter.TryParse(account.clubEndDate, out DateTime end) && end > now;

        /// <summary>Whether the basket can be taken: on a new day, or after 24 hours.</summary>
        public bool HasBasket(DateTime now) => !DateTimeTextConverter.TryParse(account.clubLastGetTime, out DateTime last)
            || (now - last).TotalHours >= HoursOfDay || now.Day != last.Day;
    }
}
