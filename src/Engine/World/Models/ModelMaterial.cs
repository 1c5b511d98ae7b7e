using System.Numerics;

namespace Vellmarch.Engine.World;

public enum MaterialLook
{
    /// <summary>Lit by the sun, with an outline.</summary>
    Solid,

    /// <summary>Adds its colour as light; black is invisible.</summary>
    Additive,

    /// <summary>Lets through what is behind it, as far as the colour's alpha says.</summary>
    Faded,
}

/// <summary>
/// How a surface is painted. Every renderer has materials of its own, so a change shows on one object only; setting the same
/// material on several renderers changes them together. Values can also be set by the names that shaders give them.
/// </summary>
public sealed class ModelMaterial(string name)
{
    public string Name => name;

    public MaterialLook Look { get; set; }

    /// <summary>The colour by which the whole surface is multiplied.</summary>
    public Color Color { get; set; } = Color.White;

    /// <summary>
    /// How much the surface keeps of its own colours: 1 is normal; below that it turns grey, and a dark
    /// <see cref="Color"/> darkens it less.
    /// </summary>
    public float Vividness { get; set; } = 1;

    /// <summary>Colours for the parts of the surface that can be dyed. On a face they are the eyes, their white and the skin.</summary>
    public Color Dye1 { get; set; } = Color.White;

    public Color Dye2 { get; set; } = Color.White;

    public Color Dye3 { get; set; } = Color.White;

    /// <summary>A colour that is laid over the whole surface, as much as its alpha says.</summary>
    public Color Flash { get; set; } = Color.Clear;

    /// <summary>How much of a solid surface is left out, in an even pattern, so that one looks through it.</summary>
    public float Veil { get; set; }

    public Texture? Texture { get; set; }

    /// <summary>Red, green and blue tell how much of the three dyes shows at a place of the texture.</summary>
    public Texture? DyeMask { get; set; }

    /// <summary>Shifts the texture, in parts of its size.</summary>
    public Vector2 Offset { get; set; }

    /// <summary>How often the texture repeats.</summary>
    public Vector2 Scale { get; set; } = Vector2.One;

    public void Set(string property, Color value)
    {
        switch (property)
        {
            case "_Color" or "_TintColor":
                Color = value;
                break;
            case "_Color1":
                Dye1 = value;
                break;
            case "_Color2":
                Dye2 = value;
                break;
            case "_Color3":
                Dye3 = value;
                break;
            default:
                Complain(property);
                break;
        }
    }

    public void Set(string property, float value)
    {
        if (property == "_GA")
            Vividness = value;
        else
            Complain(property);
    }

    public void Set(string property, Texture? value)
    {
        if (property == "_MainTex")
            Texture = value;
        else if (property == "_ColorWeight")
            DyeMask = value;
        else
            Complain(property);
    }

    private void Complain(string property) => Log.Warning($"The material '{name}' has no property '{property}' of that kind.");
}
