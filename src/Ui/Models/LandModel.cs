using Vellmarch.Engine.World;
using Vellmarch.Skin.Land;

namespace Vellmarch.Ui.Models;

/// <summary>A unit that stands on a <see cref="LandModel"/>.</summary>
/// <param name="Turn">0 looks away to the upper left, 180 towards the lower right.</param>
/// <param name="Clip">What it does.</param>
/// <param name="Part">The moment of the clip at which the picture is taken, from 0 to 1.</param>
public readonly record struct LandFigure(
    int UnitID, float X, float Z, float Turn, float Size = 1, string Clip = "Idle", float Part = 0);

/// <summary>
/// Land as a model on the table, seen from above and fitted into the picture, whatever its shape and heights. The picture is taken once;
/// it costs nothing while it is looked at.
/// </summary>
public class LandModel : Picture
{
    private const float Distance = 60, Air = 0.15f, TableStep = 200;

    private const int FramesToDraw = 3, Fineness = 2, Tables = 64;

    private static int made;

    private readonly Camera camera;
    private readonly LandRenderer ground = new();
    private readonly List<SceneObject> people = [];
    private MapPlan? plan;
    private Routine? taking;

    public LandModel()
    {
        Room = SceneObject.Spawn("land on the table");
        // Each model has a table of its own, so that no camera sees another's land.
        Room.Position = new Vector3(made++ % Tables * TableStep, -1400, 0);
        // The lobby and its pages outlast the battles in between.
        Room.KeepAcrossScenes();
        ground.Object.Parent = Room;
        ground.Object.LocalPosition = Landscape.Corner;
        Marks.Object.Parent = Room;
        camera = new Camera { Angle = 0, Far = 2 * Distance, Background = Color.Clear with { R = 0, G = 0, B = 0 }, Parent = Room };
        // Until there is land to draw, the camera would look into the window, over whatever is there.
        Room.Active = false;
    }

    /// <summary>The camera's angle from above, in degrees. A smaller one shows more of houses and units.</summary>
    public float Pitch { get; init; } = 41;

    /// <summary>The direction from which the camera looks, in degrees.</summary>
    public float Yaw { get; init; } = 315;

    /// <summary>The colour behind the picture; the land fades into it, not into a sky.</summary>
    public Color Behind { get; init; } = Palette.Petrol;

    /// <summary>The height below which cliffs are only hinted at.</summary>
    public float Foot { get; init; } = -0.5f;

    /// <summary>Free room above the land, for the units there.</summary>
    public float Headroom { get; init; }

    /// <summary>The root of everything on the table.</summary>
    protected SceneObject Room { get; }

    /// <summary>Lights up cells of the land; all are dark when the land has just been shown.</summary>
    protected CellOverlay Marks { get; } = new();

    public void Show(MapPlan land, params IReadOnlyList<LandFigure> figures)
    {
        plan = land;
        Landscape made = Landscape.Make(land, alone: true);
        (ground.Ground, ground.Liquids) = (made.Firm.ToMesh(), made.Liquid.ToMesh());
        ground.Shadowed = new Extent(Vector3.Zero, new Vector3(land.Width, 3, land.Depth));
        Marks.Resize(land.Width, land.Depth);
        for (int i = 0; i < Marks.Heights.Length; i++)
            Marks.Heights[i] = land.Height(i / land.Depth, i % land.Depth);
        Look(land, made);
        Clear();
        foreach (LandFigure one in figures)
            Put(land, one);
        Room.Active = true;
        taking?.Stop();
        taking = ground.StartRoutine(TakePicture());
    }

    /// <summary>The place on the picture that belongs to a place of the land, for what is pinned to it.</summary>
    public Vector2 PlaceOf(float x, float z, float above = 0)
    {
        float height = plan?.Height((int)MathF.Round(x), (int)MathF.Round(z)) ?? 0;
        Vector3 seen = camera.Lens.ToPicture(Room.Position + new Vector3(x, height + above, z));
        return new Vector2(Box.Left + seen.X * Width, Box.Bottom + seen.Y * Height);
    }

    /// <summary>Puts the land away once its picture is there, also when the page has been closed meanwhile.</summary>
    private IEnumerator TakePicture()
    {
        for (int i = 0; i < FramesToDraw; i++)
            yield return null;
        Room.Active = false;
        // Only the picture is kept, since the land takes much memory.
        ground.Ground = ground.Liquids = MeshData.Empty;
        Clear();
    }

    protected override void OnDestroyed()
    {
        if (Room.IsAlive)
            Room.Destroy();
        base.OnDestroyed();
    }

    private void Look(MapPlan land, Landscape made)
    {
        camera.Object.EulerAngles = new Vector3(Pitch, Yaw, 0);
        Texture = camera.Target = new Texture("land", (int)Width * Fineness, (int)Height * Fineness);
        Vector2 low = new(float.MaxValue), high = new(float.MinValue);
        foreach (MeshVertex vertex in made.Firm.Vertices)
        {
            Vector3 point = vertex.Position with { Y = Math.Max(Foot, vertex.Position.Y) };
            Vector2 seen = new(Vector3.Dot(point, camera.Object.Right), Vector3.Dot(point, camera.Object.Up));
            (low, high) = (Vector2.Min(low, seen), Vector2.Max(high, seen));
        }
        high.Y += Headroom;
        Vector2 size = high - low, middle = (high + low) / 2;
        camera.HalfHeight = Math.Max(size.X * Height / Width, size.Y) / 2 + Air;
        camera.Light = land.Region.Light with { Haze = Behind, SkyLow = Behind, SkyHigh = Behind };
        Vector3 seenMiddle = Room.Position + Landscape.Corner + camera.Object.Right * middle.X + camera.Object.Up * middle.Y;
        camera.Object.Position = seenMiddle - camera.Object.Forward * Distance;
    }

    private void Put(MapPlan land, LandFigure one)
    {
        if (UnitModels.BuildFigure(one.UnitID, one.Clip) is not { } figure)
            return;
        figure.Parent = Room;
        figure.LocalPosition = new Vector3(one.X, land.Height((int)MathF.Round(one.X), (int)MathF.Round(one.Z)), one.Z);
        (figure.LocalEulerAngles, figure.LocalScale) = (new Vector3(0, one.Turn, 0), new Vector3(one.Size));
        if (figure.Get<Animator>() is { } animator && animator.Has(one.Clip))
        {
            animator.Play(one.Clip);
            animator.State!.Part = one.Part;
        }
        people.Add(figure);
    }

    private void Clear()
    {
        foreach (SceneObject one in people)
            one.Destroy();
        people.Clear();
    }
}
