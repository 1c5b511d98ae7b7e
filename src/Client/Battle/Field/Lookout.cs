using Vellmarch.Engine.World;
using Vellmarch.Shared;
using Vellmarch.Skin.Land;

namespace Vellmarch.Client.Battle.Field;

/// <summary>
/// Makes trees and houses transparent when they hide a unit, a chest, a goal or the cell under the pointer. While a unit is chosen,
/// others become transparent, too, when they hide the face of a unit that matters, which is one whom the player leads, points at or aims
/// at, and all but giants when they hide a chest, a goal or that cell. Those who matter always stay solid.
/// </summary>
public sealed class Lookout(Battlefield field, AutoCamara view, LandRenderer land, IReadOnlyList<Extent> tops,
    Func<IEnumerable<UnitFigure>> figures, Func<UnitFigure, bool> matters, Func<IEnumerable<Point>> finds) : Component
{
    private const float Clearness = 0.72f, FadeTime = 0.25f, Slimmer = 0.12f, LowThing = 0.25f, Aside = 0.28f;

    /// <summary>How much one looks through a unit, and how far around its middle it hides others, if it covers one cell.</summary>
    private const float UnitClearness = 0.5f, Shoulders = 0.25f;

    private readonly List<Vector3> wanted = [];

    /// <summary>The cell under the pointer, which must be visible when it is empty.</summary>
    public Point? PointedAt { get; set; }

    protected override void OnUpdate()
    {
        wanted.Clear();
        // Half a chest is easily overlooked.
        Vector3 aside = view.Camera.Object.Right * Aside, back = -view.Camera.Object.Forward;
        foreach (Vector3 find in finds().Select(cell => field.PlaceOf(cell) + new Vector3(0, LowThing, 0)))
            wanted.AddRange([find - aside, find + aside]);
        if (PointedAt is { } pointed && !figures().Any(figure => figure.Unit.Covers(pointed)))
            wanted.Add(field.PlaceOf(pointed) + new Vector3(0, 0.1f, 0));
        SeeThroughUnits(back);

        foreach (UnitFigure figure in figures())
            wanted.AddRange([PartOf(figure, 0.35f), PartOf(figure, 0.85f)]);
        for (int i = 0; i < tops.Count; i++)
        {
            // The outer leaves of a tree hide no unit, so its box is made smaller.
            Vector3 low = tops[i].Low + Landscape.Corner + new Vector3(Slimmer, 0, Slimmer),
                high = tops[i].High + Landscape.Corner - new Vector3(Slimmer);
            land.Veils[i + 1] = Fade(land.Veils[i + 1], Hides(low, high, back, wanted), Clearness);
        }
    }

    /// <summary>
    /// Only while the player gives orders; otherwise everybody is worth a look. Other foes may stay hidden: their panels tell that they are
    /// there, and nobody can tell transparent figures apart in a crowd.
    /// </summary>
    private void SeeThroughUnits(Vector3 back)
    {
        bool isOrdering = figures().Any(static figure => figure.IsChosen);
        List<Vector3> faces = isOrdering ? [.. figures().Where(matters).Select(static figure => PartOf(figure, 0.7f))] : [];
        wanted.AddRange(faces);
        foreach (UnitFigure figure in figures())
        {
            float half = figure.Unit.Size * Shoulders;
            Vector3 feet = figure.Object.Position;
            // A giant may stand before a chest for a whole battle, and is more of a sight.
            bool isInTheWay = isOrdering && !matters(figure) && Hides(
                feet - new Vector3(half, 0, half), feet + new Vector3(half, figure.Height, half), back,
                figure.Unit.Size > 1 ? faces : wanted);
            figure.Veil = Fade(figure.Veil, isInTheWay, UnitClearness);
        }
    }

    private static Vector3 PartOf(UnitFigure figure, float height) => figure.Object.Position + new Vector3(0, figure.Height * height, 0);

    private static float Fade(float veil, bool isInTheWay, float most) =>
        Easing.Approach(veil, isInTheWay ? most : 0, most * Clock.RealDelta / FadeTime);

    /// <summary>Whether a box stands before one of some places.</summary>
    private static bool Hides(Vector3 low, Vector3 high, Vector3 back, List<Vector3> places) =>
        places.Exists(place => Meets(place, back, low, high));

    /// <summary>Whether a ray comes through a box.</summary>
    private static bool Meets(Vector3 start, Vector3 way, Vector3 low, Vector3 high)
    {
        Vector3 one = (low - start) / way, other = (high - start) / way;
        Vector3 near = Vector3.Min(one, other), far = Vector3.Max(one, other);
        float enters = MathF.Max(near.X, MathF.Max(near.Y, near.Z));
        return enters <= MathF.Min(far.X, MathF.Min(far.Y, far.Z)) && enters > 0;
    }
}
