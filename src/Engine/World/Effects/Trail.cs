using System.Numerics;

namespace Vellmarch.Engine.World;

/// <summary>
/// The light that an edge leaves behind on its way, like a blade in a blow. On the joint of a playing model it also knows where
/// the edge was between two frames, so the arc stays round however few frames there are.
/// </summary>
public sealed class Trail : Component
{
    private const int StepsPerFrame = 5;

    private readonly List<Mark> marks = [];

    /// <summary>The ends of the edge, in the object's own space.</summary>
    public Vector3 Near { get; set; }

    public Vector3 Far { get; set; } = new(0, 0, 0.5f);

    public Color Color { get; set; } = Color.Hex("FFDF7A");

    /// <summary>How long the light stays, in seconds.</summary>
    public float Length { get; set; } = 0.14f;

    /// <summary>Whether it leaves light right now; what is there fades by itself.</summary>
    public bool IsDrawing { get; set; }

    /// <summary>Where the edge was, oldest first, with how much of the light is left.</summary>
    internal IEnumerable<(Vector3 Near, Vector3 Far, float Left)> Marks =>
        marks.Select(mark => (mark.Near, mark.Far, 1 - (float)(Clock.Time - mark.Time) / Length));

    protected override void OnEnabled() => Shown<Trail>.Set(this, true);

    protected override void OnDisabled()
    {
        marks.Clear();
        Shown<Trail>.Set(this, false);
    }

    protected override void OnLateUpdate()
    {
        marks.RemoveAll(mark => Clock.Time - mark.Time >= Length);
        if (!IsDrawing)
            return;
        Rig? rig = Object.Parent?.Get<Rig>();
        for (int i = rig is null || marks.Count == 0 ? 0 : StepsPerFrame - 1; i >= 0; i--)
        {
            float ago = Clock.Delta * i / StepsPerFrame;
            if ((i == 0 ? Object.World : rig!.PlaceAgo(Object, ago)) is { } place)
                marks.Add(new Mark(Clock.Time - ago, Vector3.Transform(Near, place), Vector3.Transform(Far, place)));
        }
    }

    private readonly record struct Mark(double Time, Vector3 Near, Vector3 Far);
}
