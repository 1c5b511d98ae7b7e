using Vellmarch.Engine;
using Vellmarch.Engine.Interface;

namespace Vellmarch.Skin.Widgets;

/// <summary>A text that appears letter by letter, at the same pace on every screen.</summary>
public sealed class TypedLabel : Label
{
    /// <summary>A mark longer than this is text.</summary>
    private const int LongestMark = 30;

    private float passed;

    /// <summary>Seconds for each character.</summary>
    public float TypingSpeed { get; set; } = 1 / 60f;

    /// <summary>Whether all characters but the last are shown.</summary>
    public bool IsWritten => Written is null || Written >= Text.Length - 1;

    /// <summary>Begins to write a text.</summary>
    public void Type(string text)
    {
        (Text, passed) = (text, 0);
        Written = text == "" ? null : 0;
    }

    /// <summary>Writes the rest at once.</summary>
    public void Finish() => Written = null;

    protected override void OnUpdate()
    {
        if (Written is not { } written)
            return;
        for (passed += Clock.RealDelta; passed >= TypingSpeed && written < Text.Length; passed -= TypingSpeed)
        {
            // Marks are not seen, so they take no time of their own.
            if (Text[written] == '[' && Text.IndexOf(']', written, Math.Min(LongestMark, Text.Length - written)) is >= 0 and int end)
                written = end;
            written++;
        }
        Written = written < Text.Length ? written : null;
    }
}
