namespace Vellmarch.Art.World.Faces;

/// <summary>The faces that people and creatures can pull.</summary>
public enum Mood
{
    Calm, Blink, Joy, Shout, Hurt, Faint, Sing, Grim,
}

public enum FaceKind
{
    Woman, Man, Critter,
}
