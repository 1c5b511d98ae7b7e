namespace Vellmarch.Server.Expeditions;

/// <summary>The current and past journeys of a player's units.</summary>
public sealed class Journeys
{
    public List<Journey> away = [];

    /// <summary>Past journeys, the latest last.</summary>
    public List<Requests.GetExpeditionHistory.Past> past = [];

    public sealed class Journey
    {
        public int id;
        public List<int> units = [];
        public DateTime startedAt, completeTime;

        // Computed at departure, since units do not train during a journey.
        public double successRate;
        public int greatRate;

        /// <summary>Whether the lobby was asked today to announce the return.</summary>
        public bool wasTold;

        /// <summary>How much of the journey is done, from 0 to 1. A party that is called home early brings something less often.</summary>
        public double Done(DateTime now) => completeTime <= now ? 1 : (now - startedAt) / (completeTime - startedAt);
    }

    /// <summary>
    /// The player's journeys. Those that began in the future, as the server's clock was wrong for a while, end at once.
    /// </summary>
    public static Journeys Of(Call call)
    {
        Journeys own = call.Own<Journeys>();
        foreach (Journey journey in own.away.Where(journey => journey.startedAt > call.Now.Date))
            journey.startedAt = journey.completeTime = call.Now.Date;
        return own;
    }

    /// <summary>Has the lobby announce the units that have returned.</summary>
    public static void TellOfReturns(Call call)
    {
        foreach (Journey back in Of(call).away.Where(journey => !journey.wasTold && journey.completeTime <= call.Now.Date))
        {
            back.wasTold = true;
            call.Player.Announce("newExpedition");
        }
    }
}
