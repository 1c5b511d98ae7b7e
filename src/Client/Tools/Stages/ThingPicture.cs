using Vellmarch.Skin.Land;

namespace Vellmarch.Client.Tools.Stages;

/// <summary>A small picture of something that can stand on a cell, taken from its model.</summary>
public sealed class ThingPicture : LandModel
{
    private (Region, Thing) shown;

    public ThingPicture(float side) => (Width, Height, Pitch, Foot, Headroom) = (side, side, 30, 0.4f, 0.55f);

    public void Show(Region region, Thing thing)
    {
        if (shown == (region, thing))
            return;
        shown = (region, thing);
        Show(new MapPlan(region, 1, 1, [1], [(int)thing]));
    }
}
