using Vellmarch.Shared.Rules;

namespace Vellmarch.Tests.Shared;

public class ClubBasketTests
{
    /// <summary>The chair was taken for 30 days, in the evening of December 25.</summary>
    [Theory]
    [InlineData("2026-12-25 23:40:01", 30)]
    [InlineData("2026-12-26 04:59:00", 30)]
    [InlineData("2026-12-26 05:00:00", 29)]
    [InlineData("2027-01-23 20:00:00", 1)]
    [InlineData("2027-01-24 20:00:00", 0)]
    [InlineData("2027-02-01 20:00:00", 0)]
    public void A_chair_in_the_club_is_kept_for_whole_days(string now, int days)
    {
        UserDataObject account = new() { clubEndDate = "2027-01-24 23:40:00" };
        Assert.Equal(days, account.DaysInClub(DateTime.Parse(now, System.Globalization.CultureInfo.InvariantCulture), dayBegins: 5));
    }
}
