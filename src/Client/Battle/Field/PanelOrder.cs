using Vellmarch.Client.Battle.Hud;
using Vellmarch.Engine.World;

namespace Vellmarch.Client.Battle.Field;

/// <summary>
/// Keeps the panels over the units apart in a crowd. Those of units that stand behind others are lifted over them, and whoever stands in
/// front also has the panel in front.
/// </summary>
/// <param name="figures">All units on the field.</param>
/// <param name="camera">The camera through which the player sees them.</param>
/// <param name="matters">Tells whom the player leads, points at or aims at: their panels are never covered.</param>
/// <param name="chests">The places of the chests that nobody has found yet. One sees them through the panels.</param>
public sealed class PanelOrder(
    Func<IEnumerable<UnitFigure>> figures, Camera camera, Func<UnitFigure, bool> matters, Func<IEnumerable<Vector3>> chests) : Component
{
    /// <summary>Above this, a panel would seem to belong to somebody else. Small units behind tall ones need nearly as much.</summary>
    private const float MostLift = 80;

    private const float Gap = 1, Speed = 240;

    /// <summary>How far panels may touch at their ends. Those of neighbours just fit beside each other.</summary>
    private const float Touch = 3;

    /// <summary>The size of a chest on the field, and in the picture.</summary>
    private const float ChestHeight = 0.5f, ChestWidth = 44;

    private readonly List<Box> taken = [];

    protected override void OnUpdate()
    {
        taken.Clear();
        Box[] sights = [.. figures().Where(matters).Select(FaceOf), .. chests().Select(ChestAt)];
        UnitFigure[] fromFront = [.. figures().Where(static figure => figure.Panel.IsShown())
            .OrderBy(figure => MathF.Round(WorldAnchor.ToInterface(camera, figure.Object.Position).Y))
            .ThenBy(static figure => figure.Unit.ID)];
        for (int i = 0; i < fromFront.Length; i++)
        {
            UnitPanel panel = fromFront[i].Panel;
            Vector2 head = WorldAnchor.ToInterface(camera, fromFront[i].Object.Position + new Vector3(0, panel.Head, 0));
            Box free = FindRoom(Box.At(head, panel.Width, panel.Height) with { Height = panel.Room });
            taken.Add(free);
            panel.Lift = Easing.Approach(panel.Lift, free.Bottom + panel.Height / 2 - head.Y, Speed * Clock.RealDelta);
            bool isFirst = matters(fromFront[i]);
            panel.Depth = isFirst ? -1 : -2 - i;
            // What the player compares stays readable, whatever it hides meanwhile.
            panel.IsInTheWay = !isFirst && panel.Forecast == "" && Array.Exists(sights, free.Overlaps);
        }
    }

    private Box FaceOf(UnitFigure figure)
    {
        Vector2 feet = WorldAnchor.ToInterface(camera, figure.Object.Position),
            head = WorldAnchor.ToInterface(camera, figure.Object.Position + new Vector3(0, figure.Height, 0));
        float height = head.Y - feet.Y;
        return new Box(head.X - height / 5, head.Y - height / 2, 0.4f * height, height / 2);
    }

    private Box ChestAt(Vector3 place)
    {
        Vector2 foot = WorldAnchor.ToInterface(camera, place),
            top = WorldAnchor.ToInterface(camera, place + new Vector3(0, ChestHeight, 0));
        return new Box(foot.X - ChestWidth / 2, foot.Y, ChestWidth, top.Y - foot.Y);
    }

    /// <summary>The lowest free place above the usual one, or that one if all near ones are taken.</summary>
    private Box FindRoom(Box usual)
    {
        Box room = usual;
        for (int i = 0; i < taken.Count && taken.FindIndex(room.Inset(Touch, 0).Overlaps) is >= 0 and var other; i++)
            room = usual with { Bottom = taken[other].Top + Gap };
        return room.Bottom - usual.Bottom > MostLift ? usual : room;
    }
}
