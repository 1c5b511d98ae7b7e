using Vellmarch.Engine.World;

namespace Vellmarch.Ui.Effects;

/// <summary>Colours the mark at a unit's feet by its side.</summary>
public sealed class FXMarker : Component
{
    private static readonly Color Own = new(0.1f, 0.13f, 0.99f, 0.3f);
    private static readonly Color[] Others =
        [new(0.45f, 0.45f, 0.79f, 0.3f), new(0.89f, 0.4f, 0.4f, 0.3f), new(0.99f, 0.13f, 0.13f, 0.53f)];

    public int Team
    {
        get;
        set
        {
            field = value;
            Color color = value is >= 1 and <= 3 ? Others[value - 1] : Own;
            Object.Get<GroundMark>()?.Color = color;
            if (Object.Get<ModelRenderer>() is { Enabled: true } renderer)
                (renderer.Material.Look, renderer.Material.Color) = (MaterialLook.Faded, color);
        }
    }
}
