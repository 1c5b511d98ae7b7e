namespace Vellmarch.Engine.Interface;

/// <summary>
/// Hands out what was told of pointer and keyboard, the pointer first: whoever clicks into a field and writes at once means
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

    /// <summary>Makes sure that it is at work; called by both when they are first used.</summary>
    public static void Begin()
    {
    }
}
