namespace Vellmarch.Art.World.Painting;

/// <summary>The faces that people and creatures can pull.</summary>
public enum Mood
{
    Calm, Blink, Joy, Shout, Hurt, Faint, Sing, Grim, Sad, Wonder,
}
