using Vellmarch.Engine;

namespace Vellmarch.Skin.Solids;

/// <summary>How a surface looks: its colour, how it shines (0 cloth, 1 polished metal) and how it glows by itself.</summary>
/// <param name="Dye">Which of the material's three dyes multiplies the colour, so that a player can choose it; 0 for none.</param>
public readonly record struct Paint(Color Color, float Gloss = 0, float Glow = 0, byte Dye = 0)
{
    public static implicit operator Paint(Color color) => new(color);

    public Paint Darker(float amount) => this with { Color = Color.Darker(amount) };

    public Paint Lighter(float amount) => this with { Color = Color.Lighter(amount) };
}

/// <summary>Light and shade as this world has them.</summary>
public static class Shades
{
    /// <summary>Lighter the way sunlight does it: towards warm cream, not towards grey.</summary>
    public static Color Lighter(this Color color, float amount) => color.Mix(Hue.Sunlight, amount);

    /// <summary>Darker the way shade does it: towards plum, not towards black.</summary>
    public static Color Darker(this Color color, float amount) => color.Mix(new Color(color.R * 0.42f, color.G * 0.30f, color.B * 0.50f),
        amount);

    public static Color Mix(this Color color, Color other, float amount) => Color.Lerp(color, other, amount);

    public static Color Times(this Color color, float factor) => new(color.R * factor, color.G * factor, color.B * factor, color.A);
}
