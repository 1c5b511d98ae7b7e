using System.Globalization;
using Vellmarch.Engine;
using Vellmarch.Session.Net;
using Vellmarch.Shared.Rules;

namespace Vellmarch.Session;

/// <summary>The player's action points. They refill one at a time up to the player's maximum.</summary>
public static class ActionPoints
{
    /// <summary>Seconds until one action point refills.</summary>
    public const int PointTime = Refill.SecondsForPoint;

    static ActionPoints() => Loop.AddReset(static () => Remaining = PointTime);

    /// <summary>Seconds until the next action point.</summary>
    public static float Remaining { get; set; } = PointTime;

    /// <summary>Advances the timer; true when a point was refilled.</summary>
    public static bool Pass(float seconds)
    {
        if (ClientData.instance.userData is not { } account)
            return false;
        // Nothing refills at the maximum: the timer starts when the first point is spent.
        int shown = (int)Remaining;
        Remaining = account.GetAP() >= account.GetAPMax() ? PointTime : Remaining - seconds;
        bool hasCome = Remaining < 0;
        if (hasCome)
        {
            account.AddAP(1);
            Remaining = PointTime;
        }
        if ((int)Remaining != shown)
            Topics.Tell(Topic.ActionPoints);
        return hasCome;
    }

    /// <summary>Adds or removes action points, and updates the time at which they will be full.</summary>
    public static void Add(float points)
    {
        if (ClientData.instance.userData is not { } account)
            return;
        float ap = (float.TryParse(account.AP, CultureInfo.InvariantCulture, out float former) ? former : 0) + points;
        account.AP = ap.ToString(CultureInfo.InvariantCulture);
        NotificationsManager.apMaxTime = Clock.Now + TimeSpan.FromSeconds((account.GetAPMax() - ap) * PointTime);
        Topics.Tell(Topic.ActionPoints);
    }
}
