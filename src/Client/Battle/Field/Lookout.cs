using Vellmarch.Engine.World;
using Vellmarch.Shared;
using Vellmarch.Skin.Land;

namespace Vellmarch.Client.Battle.Field;

/// <summary>Makes trees and houses transparent when they hide a unit, a chest, a goal or the cell under the pointer.</summary>
public sealed class Lookout(Battlefield field, AutoCamara view, LandRenderer land, IReadOnlyList<Extent> tops,
    Func<IEnumerable<UnitFigure>> figures, Func<IEnumerable<Point>> finds) : Component
{
    private const float Clearness = 0.72f, FadeTime = 0.25f, Slimmer = 0.12f, LowThing = 0.25f;

    private readonly List<Vector3> wanted = [];

    /// <summary>The cell under the pointer, which must stay visible even when it is empty.</summary>
    public Point? PointedAt { get; set; }

    protected override void OnUpdate()
    {
        wanted.Clear();
        foreach (UnitFigure figure in figures())
        {
            wanted.Add(figure.Object.Position + new Vector3(0, figure.Height * 0.35f, 0));
            wanted.Add(figure.Object.Position + new Vector3(0, figure.Height * 0.85f, 0));
        }
        wanted.AddRange(finds().Select(cell => field.PlaceOf(cell) + new Vector3(0, LowThing, 0)));
        if (PointedAt is { } pointed)
            wanted.Add(field.PlaceOf(pointed) + new Vector3(0, 0.1f, 0));

        Vector3 back = -view.Camera.Object.Forward;
        for (int i = 0; i < tops.Count; i++)
        {
            // The outer leaves of a tree hide no unit, so its box is made smaller.
            (Vector3 low, Vector3 high) =
                (tops[i].Low + Landscape.Corner + new Vector3(Slimmer, 0, Slimmer), tops[i].High + Landscape.Corner - new Vector3(Slimmer));
            float goal = wanted.Exists(place => Meets(place, back, low, high)) ? Clearness : 0;
            land.Veils[i + 1] = Easing.Approach(land.Veils[i + 1], goal, Clearness * Clock.RealDelta / FadeTime);
        }
    }

    /// <summary>Whether a ray comes through a box.</summary>
    private static bool Meets(Vector3 start, Vector3 way, Vector3 low, Vector3 high)
    {
        Vector3 one = (low - start) / way, other = (high - start) / way;
        Vector3 near = Vector3.Min(one, other), far = Vector3.Max(one, other);
        float enters = MathF.Max(near.X, MathF.Max(near.Y, near.Z));
        return enters <= MathF.Min(far.X, MathF.Min(far.Y, far.Z)) && enters > 0;
    }
}
