using System.Globalization;
using Vellmarch.Shared.Account;
using Vellmarch.Shared.Rules;

namespace Vellmarch.Server.Players;

/// <summary>Action points, which refill over time up to the maximum of the player's level.</summary>
public sealed partial class Player
{
    public const string NotEnoughPoints = "not_enough_ap";
    private const string PointsFull = "error_APFull";

    public int MostActionPoints => tables.Levels is { Count: > 0 } levels ? levels[Math.Min(Level, levels.Count) - 1].apLimit : 0;

    /// <summary>The account as it is now, for clients that replace theirs by it.</summary>
    public UserDataObject Document
    {
        get
        {
            RecoverActionPoints();
            return Account;
        }
    }

    private double ActionPoints
    {
        get => double.TryParse(Account.AP, CultureInfo.InvariantCulture, out double points) ? points : 0;
        set => Account.AP = value.ToString("0.####", CultureInfo.InvariantCulture);
    }

    /// <summary>Adds the points that have refilled since the last update.</summary>
    public void RecoverActionPoints()
    {
        double points = ActionPoints;
        int most = MostActionPoints;
        if (points < most)
            ActionPoints = Math.Min(most, points + Math.Max(0, now.Seconds - Account.lastAPUpdate) / (double)Refill.SecondsForPoint);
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

    /// <summary>Gives back points that were spent for nothing, beyond the maximum if necessary.</summary>
    public void ReturnActionPoints(int count)
    {
        RecoverActionPoints();
        ActionPoints += count;
    }

    /// <summary>Adds points from a drink; refused when they are full.</summary>
    /// <returns>How many have found room.</returns>
    public double AddActionPoints(int count)
    {
        RecoverActionPoints();
        Refusal.Unless(ActionPoints < MostActionPoints, PointsFull);
        double gain = Refill.Gain(ActionPoints, count, MostActionPoints);
        ActionPoints += gain;
        return gain;
    }
}
