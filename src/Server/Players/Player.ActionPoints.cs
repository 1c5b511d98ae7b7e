using System.Globalization;
using Vellmarch.Shared.Rules;

namespace Vellmarch.Server.Players;

/// <summary>Action points come back by themselves until there are as many as the player's level allows.</summary>
public sealed partial class Player
{
    public const string NotEnoughPoints = "not_enough_ap";
    public const string PointsFull = "error_APFull";

    private const double SecondsEach = 300;

    /// <summary>A present for each level.</summary>
    private const int PointsForLevel = 25;

    public int MostActionPoints => tables.Levels is { Count: > 0 } levels ? levels[Math.Min(Level, levels.Count) - 1].apLimit : 0;

    private double ActionPoints
    {
        get => double.TryParse(Account.AP, CultureInfo.InvariantCulture, out double points) ? points : 0;
        set => Account.AP = value.ToString("0.####", CultureInfo.InvariantCulture);
    }

    /// <summary>Adds what has come back since the last look.</summary>
    public void RecoverActionPoints()
    {
        double points = ActionPoints;
        int most = MostActionPoints;
        if (points < most)
            ActionPoints = Math.Min(most, points + Math.Max(0, now.Seconds - Account.lastAPUpdate) / SecondsEach);
        Account.lastAPUpdate = now.Seconds;
    }

    public bool HasActionPoints(int count)
    {
        RecoverActionPoints();
        return ActionPoints >= count;
    }

    public void SpendActionPoints(int count)
    {
        Refusal.Unless(HasActionPoints(count), NotEnoughPoints);
        ActionPoints -= count;
    }

    /// <summary>Adds points from a drink; nobody drinks with a full tank.</summary>
    public void AddActionPoints(int count)
    {
        RecoverActionPoints();
        Refusal.Unless(ActionPoints < MostActionPoints, PointsFull);
        ActionPoints += Refill.Gain(ActionPoints, count, MostActionPoints);
    }
}
