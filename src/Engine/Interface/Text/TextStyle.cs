using System.Numerics;
using Vellmarch.Engine.Interface.Drawing;

namespace Vellmarch.Engine.Interface.Text;

/// <summary>How a text looks. Lengths are in layout units.</summary>
public sealed record TextStyle(IFace Face, float Size, Tint Fill)
{
    /// <summary>The style of texts that have no style of their own.</summary>
    public static TextStyle Plain { get; } = new(Fonts.Medium, 17, Color.White);

    public float Tracking { get; init; }

    /// <summary>From one line to the next, in em.</summary>
    public float LineHeight { get; init; } = 1.32f;

    public Color Outline { get; init; }
    public float OutlineWidth { get; init; }

    public Color Shadow { get; init; } = Color.Clear;
    public float ShadowBlur { get; init; }

    /// <summary>Where the shadow falls; y points up like everywhere in the layout.</summary>
    public Vector2 ShadowOffset { get; init; }

    public TextStyle In(Tint fill) => this with { Fill = fill };

    public TextStyle At(float size) => this with { Size = size };
}
