namespace Vellmarch.Ui.Overlays;

/// <summary>
/// Blocks the input of a running battle while something covers it, such as a message, a hint or a story. A battle checks only this
/// before it reads keys and pointer, for orders as well as to move the map.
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

    /// <summary>Blocks the battle's input; does nothing outside of a battle.</summary>
    public static void Take(EngineObject holder)
    {
        if (GlobalStates.currentMode == GlobalStates.Mode.StageMode)
            Holders.Add(holder);
    }

    public static void Release(EngineObject holder) => Holders.Remove(holder);
}
