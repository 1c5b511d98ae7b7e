namespace Vellmarch.Engine.Interface;

/// <summary>
/// Passes on the reported pointer and key events, the pointer first: a player who clicks into a field and types at once means
/// that field.
/// </summary>
internal static class Inputs
{
    static Inputs()
    {
        Loop.Add(FramePhase.Input, static () =>
        {
            Pointer.Advance();
            Keys.Advance();
        });
        Loop.AddReset(static () =>
        {
            Pointer.Reset();
            Keys.Reset();
        });
    }

    /// <summary>Starts the class if it is not running yet; called by pointer and keyboard when they are first used.</summary>
    public static void Begin()
    {
    }
}
