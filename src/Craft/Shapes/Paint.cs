namespace Vellmarch.Craft.Shapes;

/// <summary>How a surface looks: its colour, how it shines (0 cloth, 1 polished metal) and how it glows by itself.</summary>
public readonly record struct Paint(Rgb Color, float Gloss = 0, float Glow = 0)
{
    public static implicit operator Paint(Rgb colour) => new(colour);

    public Paint Darker(float amount) => this with { Color = Color.Darker(amount) };

    public Paint Lighter(float amount) => this with { Color = Color.Lighter(amount) };
}
