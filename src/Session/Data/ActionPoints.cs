using System.Globalization;
using Vellmarch.Engine;
using Vellmarch.Session.Net;

namespace Vellmarch.Session.Data;

/// <summary>The player's action points. They come back by themselves, one after the other, until the player has them all.</summary>
public static class ActionPoints
{
    /// <summary>Seconds that one action point takes.</summary>
    public const int PointTime = 300;

    static ActionPoints() => Loop.AddReset(static () => Remaining = PointTime);

    /// <summary>Seconds until the next action point.</summary>
    public static float Remaining { get; set; } = PointTime;

    /// <summary>Lets time pass; true when it has brought a point.</summary>
    public static bool Pass(float seconds)
    {
        if (ClientData.instance.userData is not { } account)
            return false;
        // A full tank does not fill: the next point begins when the first is spent.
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

    /// <summary>Gives or takes action points, and works out when the player has them all.</summary>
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
