namespace Vellmarch.Server.Raids;

/// <summary>
/// The points that a player has won in raids. The ranking begins anew every month, or whoever came first would lead for good.
/// </summary>
public sealed class RaidScore
{
    /// <summary>The members by which all scores are searched.</summary>
    internal const string MonthKey = $"json ->> '{nameof(month)}'", PointsKey = $"json ->> '{nameof(pointsOfMonth)}'";

    /// <summary>All points that the player has ever won.</summary>
    public int points;

    /// <summary>The month of the latest victory, and its points.</summary>
    public string month = "";
    public int pointsOfMonth;

    /// <summary>The month before. It comes back if that one has not ended: the server's clock may be wrong.</summary>
    public Month? former;

    public sealed record Month(string name, int points);

    /// <param name="today">The present month.</param>
    public void Add(string today, int won)
    {
        if (month != today)
            (former, month, pointsOfMonth) = (new Month(month, pointsOfMonth), today, PointsIn(today));
        points += won;
        pointsOfMonth += won;
    }

    public int PointsIn(string name) => name == month ? pointsOfMonth : name == former?.name ? former.points : 0;
}
