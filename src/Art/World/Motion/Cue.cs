namespace Vellmarch.Art.World.Motion;

/// <summary>Moments in a clip that the game waits for.</summary>
public enum Cue
{
    Step, Jump, Landing, Whoop, Hit, Cast,
}
