using System.Collections;

namespace Vellmarch.Engine.Interface;

/// <summary>Any press of the player. It ends pauses in which the game only shows something: whoever knows that need not wait.</summary>
public static class AnyPress
{
    static AnyPress() => Loop.AddReset(static () => (LastFrame, LastTime) = (-1, double.NegativeInfinity));

    /// <summary>
    /// The frame in which the pointer or a key has last gone down, whatever else it did. Alt and its like don't count, nor the key for
    /// pictures.
    /// </summary>
    public static int LastFrame { get; private set; } = -1;

    /// <summary>The real time of that frame. While a press is handled, it is still that of the one before.</summary>
    internal static double LastTime { get; private set; } = double.NegativeInfinity;

    public static bool IsThere => LastFrame == Clock.Frame;

    /// <summary>Waits for some seconds of game time, or until the player presses anything.</summary>
    /// <param name="least">Seconds that it takes in any case, such as those in which a curtain closes.</param>
    /// <param name="since">The first frame whose presses count; the next one if there is none.</param>
    public static IEnumerator OrAfter(float seconds, float least = 0, int? since = null)
    {
        int first = since ?? Clock.Frame + 1;
        for (float passed = 0; passed < (LastFrame >= first ? least : seconds); passed += Clock.Delta)
            yield return null;
    }

    internal static void Note() => (LastFrame, LastTime) = (Clock.Frame, Clock.RealTime);
}
