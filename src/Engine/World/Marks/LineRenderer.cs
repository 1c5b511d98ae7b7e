using System.Numerics;

namespace Vellmarch.Engine.World;

/// <summary>A glowing line through any number of points, which may change every frame. Its flat side faces the viewer.</summary>
public sealed class LineRenderer : Component
{
    /// <summary>In the object's own space.</summary>
    public Vector3[] Points { get; set; } = [];

    public float StartWidth { get; set; } = 0.1f;

    public float EndWidth { get; set; } = 0.1f;

    public Color StartColor { get; set; } = Color.White;

    public Color EndColor { get; set; } = Color.White;

    protected override void OnEnabled() => Shown<LineRenderer>.Set(this, true);

    protected override void OnDisabled() => Shown<LineRenderer>.Set(this, false);
}
