namespace Vellmarch.Engine.World;

/// <summary>Flat signs that can lie on the ground; mark.frag draws them and knows their numbers.</summary>
public enum MarkShape : byte
{
    /// <summary>Four corners around something that is chosen.</summary>
    Frame,

    /// <summary>A ring around a unit's feet, with a small arrow in the direction in which it looks.</summary>
    Ring,

    /// <summary>A piece of a way, with light running towards the goal.</summary>
    Path,

    /// <summary>Two rings with turning signs between them.</summary>
    Circle,

    /// <summary>A soft dark spot, as a shadow for what floats or stands where no sun shines.</summary>
    Spot,

    /// <summary>A closed frame around the cell that the keys have chosen.</summary>
    Choice,

    /// <summary>The ring of a foe: its jags tell it from the others without their colours.</summary>
    JaggedRing,
}

/// <summary>Lays a sign flat onto the ground at its object's place, turned as the object is.</summary>
public sealed class GroundMark : Component
{
    /// <summary>How far signs lie above the ground, so that it does not swallow them.</summary>
    internal const float Lift = 0.03f;

    public MarkShape Shape { get; set; } = MarkShape.Ring;

    /// <summary>Edge of the square that it fills.</summary>
    public float Size { get; set; } = 0.86f;

    public Color Color { get; set; } = Color.White;

    /// <summary>Whether it can be made out behind things that hide it.</summary>
    public bool ShinesThrough { get; set; }

    protected override void OnEnabled() => Shown<GroundMark>.Set(this, true);

    protected override void OnDisabled() => Shown<GroundMark>.Set(this, false);
}
