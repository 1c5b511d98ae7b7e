namespace Vellmarch.Engine.World;

/// <summary>
/// Finds the quality that a machine can carry from the time its frames take. It gives way quickly when the picture stutters
/// and climbs only when there is plenty of time left; a step up that did not hold is not tried again for long.
/// </summary>
public static class QualityGuide
{
    /// <summary>Frames slower than this, in seconds, are felt.</summary>
    private const float Slow = 1 / 28f;

    /// <summary>Drawing that takes less leaves room for the next step.</summary>
    private const float Easy = 1 / 110f;

    private const int FramesToGiveWay = 20, FramesToClimb = 90, FramesAfterFall = 3600;

    private static int level = 1, patience, slowFrames, easyFrames;

    public static Quality Quality => Quality.All[level];

    /// <summary>Tells how long the drawing of a frame took; the window calls it after each.</summary>
    public static void Measure(float seconds)
    {
        patience = Math.Max(0, patience - 1);
        slowFrames = seconds > Slow ? slowFrames + 1 : Math.Max(0, slowFrames - 2);
        easyFrames = seconds < Easy ? easyFrames + 1 : 0;
        if (slowFrames >= FramesToGiveWay && level > 0)
        {
            Change(-1);
            patience = FramesAfterFall;
        }
        else if (easyFrames >= FramesToClimb && patience == 0 && level < Quality.All.Count - 1)
        {
            Change(1);
        }
    }

    private static void Change(int by)
    {
        level += by;
        slowFrames = easyFrames = 0;
        Log.Info($"The world is drawn at {Quality.Name} quality now.");
    }
}
