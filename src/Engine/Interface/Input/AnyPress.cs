using System.Collections;

namespace Vellmarch.Engine.Interface;

/// <summary>Any press of the player. It ends pauses in which the game only shows something: whoever knows that need not wait.</summary>
public static class AnyPress
{
    /// <summary>The real times of the last two frames with a press.</summary>
    private static double last = double.NegativeInfinity, before = double.NegativeInfinity;

    static AnyPress() => Loop.AddReset(static () => (LastFrame, last, before) = (-1, double.NegativeInfinity, double.NegativeInfinity));

    /// <summary>
    /// The frame in which the pointer or a key has last gone down, whatever else it did. Alt and its like don't count, nor the key for
    /// pictures.
    /// </summary>
    public static int LastFrame { get; private set; } = -1;

    /// <summary>The real time of the last press. In the frame of a press, it is that of the one before.</summary>
    internal static double LastTime => IsThere ? before : last;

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

    internal static void Note()
    {
        if (!IsThere)
            before = last;
        (LastFrame, last) = (Clock.Frame, Clock.RealTime);
    }
}
