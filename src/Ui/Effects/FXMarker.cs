using Vellmarch.Engine.World;

namespace Vellmarch.Ui.Effects;

/// <summary>Colours the mark at a unit's feet by its side.</summary>
public sealed class FXMarker : Component
{
    /// <summary>The colours of signs on the ground, and those of models, whose material doubles them.</summary>
    private static readonly (Color Sign, Color Model)[] Sides =
    [
        (Color.Hex("45B1FF"), new(0.1f, 0.13f, 0.99f, 0.3f)), (Color.Hex("43B77B"), new(0.45f, 0.45f, 0.79f, 0.3f)),
        (Color.Hex("FF5D5D"), new(0.89f, 0.4f, 0.4f, 0.3f)), (Color.Hex("FF5D5D"), new(0.99f, 0.13f, 0.13f, 0.53f)),
    ];

    public int Team
    {
        get;
        set
        {
            field = value;
            (Color sign, Color model) = Sides[value is >= 1 and <= 3 ? value : 0];
            if (Object.Get<GroundMark>() is { } mark)
                (mark.Color, mark.Shape) = (sign, value is 2 or 3 ? MarkShape.JaggedRing : MarkShape.Ring);
            if (Object.Get<ModelRenderer>() is { Enabled: true } renderer)
                (renderer.Material.Look, renderer.Material.Color) = (MaterialLook.Faded, model);
        }
    }
}
