using Vellmarch.Engine;

namespace Vellmarch.Client.App;

/// <summary>
/// What covers a running battle, such as a message, a hint or a story, holds its input, and lets it go again. This is the one question that
/// a battle asks before it listens to keys and pointer, be it for orders or to move the map.
/// </summary>
public static class StageHold
{
    private static readonly HashSet<EngineObject> Holders = [];

    static StageHold() => Loop.AddReset(Holders.Clear);

    public static bool IsHeld
    {
        get
        {
            Holders.RemoveWhere(static holder => !holder.IsAlive);
            return Holders.Count > 0;
        }
    }

    /// <summary>Does nothing outside of a battle.</summary>
    public static void Take(EngineObject holder)
    {
        if (GlobalStates.currentMode == GlobalStates.Mode.StageMode)
            Holders.Add(holder);
    }

    public static void Release(EngineObject holder) => Holders.Remove(holder);
}
