using System.Diagnostics.CodeAnalysis;

namespace Vellmarch.Engine;

/// <summary>
/// Something that lives in a scene and can be destroyed. A reference to a destroyed one reads as absent:
/// <c>if (label)</c> is false for it, just as for null.
/// </summary>
public abstract class EngineObject
{
    /// <summary>False from the call that destroys it on, even though the work is done at the end of the frame.</summary>
    public bool IsAlive { get; internal set; } = true;

    public static implicit operator bool([NotNullWhen(true)] EngineObject? thing) => thing is { IsAlive: true };
}
