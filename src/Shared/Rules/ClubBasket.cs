using Vellmarch.Shared.Account;

namespace Vellmarch.Shared.Rules;

/// <summary>The basket that members of the club get every day.</summary>
public static class ClubBasket
{
    private const int HoursOfDay = 24;

    extension(UserDataObject account)
    {
        public bool IsInClub(DateTime now) => DateTimeTextConverter.TryParse(account.clubEndDate, out DateTime end) && end > now;

        /// <summary>Whether it can be taken: once a day, or after a whole one.</summary>
        public bool HasBasket(DateTime now) => !DateTimeTextConverter.TryParse(account.clubLastGetTime, out DateTime last)
            || (now - last).TotalHours >= HoursOfDay || now.Day != last.Day;
    }
}
