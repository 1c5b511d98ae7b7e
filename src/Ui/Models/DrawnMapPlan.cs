using Vellmarch.Skin.Land;

namespace Vellmarch.Ui.Models;

public static class DrawnMapPlan
{
    /// <summary>Reads the letters of a map.</summary>
    public static MapPlan ToPlan(this DrawnMap map) => MapSketch.Read(map.region, map.heights, map.things);
}
