using System.Numerics;
using Vellmarch.Battle.Rules;
using Vellmarch.Client.Ui.Effects;
using Vellmarch.Client.Ui.Widgets;
using Vellmarch.Engine;
using Vellmarch.Engine.Interface;
using Vellmarch.Engine.World;
using Vellmarch.Shared;

namespace Vellmarch.Client.Battle.Stage;

/// <summary>How a cell is marked.</summary>
public enum CellMark : byte
{
    None,
    Way,
    Reach,
    Target,

    /// <summary>Would be hit.</summary>
    Hit,

    /// <summary>Somebody else could walk there.</summary>
    Stride,

    /// <summary>Somebody else could strike there.</summary>
    Danger,
}

/// <summary>The player's eye on the battle: it follows what happens, and the player can move, turn and bring it closer.</summary>
public sealed class BattleView : Component, IEffectStage
{
    private const float Distance = 60, Pitch = 35, StepTurn = 90, LookTime = 0.35f, KeySpeed = 6, DragLength = 6;
    private const float Nearest = 6, Farthest = 17;

    /// <summary>The part of the interface in which things need no other view.</summary>
    private const float CalmWidth = 760, CalmBottom = -150, CalmTop = 190;

    private readonly Battlefield ground;
    private readonly Camera camera;
    private readonly CellOverlay marks = new()
    {
        Styles =
        [
            new(Color.Hex("3C9CFF").WithAlpha(0.8f)), new(Color.Hex("FFB52E").WithAlpha(0.7f)), new(Color.Hex("FF5A4D").WithAlpha(0.9f), Running: true),
            new(Color.Hex("FF3A2E")), new(Color.Hex("C86BFF").WithAlpha(0.85f)), new(Color.Hex("FF7A9A").WithAlpha(0.6f)),
        ],
    };

    private Vector3 focus;
    private float yaw = 315, angle = 11;
    private float quake;

    public BattleView(Battlefield ground)
    {
        this.ground = ground;
        camera = new Camera { Name = "battle camera", Light = ground.Plan.Region.Light, Angle = angle };
        Children.Add(camera);
        Children.Add(marks);
        marks.Resize(ground.Plan.Width, ground.Plan.Depth);
        foreach (Point cell in ground.Cells)
            marks.Heights[cell.X * ground.Plan.Depth + cell.Y] = ground.PlaceOf(cell).Y;
        focus = new Vector3(ground.Plan.Width / 2f - 0.5f, 1, ground.Plan.Depth / 2f - 0.5f);
    }

    /// <summary>The player has dragged the picture since the pointer went down, so its release is no click.</summary>
    public bool WasDragged { get; private set; }

    /// <summary>The cell under the pointer; null where there is none, or a widget lies before it.</summary>
    public Point? CellUnderPointer => ground.Find(camera.RayAt(Screen.ToPixels(Pointer.Position)));

    /// <summary>The unit whose figure is under the pointer, the foremost of several.</summary>
    public UnitFigure? UnitUnderPointer(IEnumerable<UnitFigure> figures) =>
        figures.Where(figure => figure.IsAt(Pointer.Position, camera)).MinBy(figure => WorldAnchor.ToInterface(camera, figure.Object.Position).Y);

    /// <summary>Brings a place into the middle unless it can be seen well already.</summary>
    public void LookAt(Vector3 place)
    {
        Vector2 seen = WorldAnchor.ToInterface(camera, place);
        if (MathF.Abs(seen.X) < CalmWidth / 2 && seen.Y is > CalmBottom and < CalmTop)
            return;
        Vector3 from = focus;
        Tween.Value(this, "look", 0, 1, LookTime, part => focus = Vector3.Lerp(from, place, part)).With(Ease.OutCubic);
    }

    public void Mark(IEnumerable<Point> cells, CellMark mark)
    {
        foreach (Point cell in cells)
            marks[cell.X, cell.Y] = (byte)mark;
    }

    public void ClearMarks() => marks.Clear();

    public void Quake() => quake = 0.3f;

    (Vector3 Place, Quaternion Facing) IEffectStage.Find(Unit unit) => (ground.PlaceOf(unit.gridPos), Quaternion.Identity);

    Vector3 IEffectStage.Find(Point cell) => ground.PlaceOf(cell);

    protected override void OnUpdate()
    {
        if (Pointer.WentDown())
            WasDragged = false;
        if (Pointer.IsDown() && !Pointer.Over && !DragDisabler.DragDiabled && (WasDragged || Pointer.Movement.Length() > DragLength))
        {
            WasDragged = true;
            Pan(-Pointer.Movement / Screen.LayoutHeight * angle * 1.1f);
        }
        angle = Math.Clamp(angle - Pointer.WheelTurns, Nearest, Farthest);
        Vector2 keys = new(Held(Key.D, Key.Right) - Held(Key.A, Key.Left), Held(Key.W, Key.Up) - Held(Key.S, Key.Down));
        Pan(keys * KeySpeed * Clock.Delta);
        if (Keys.WentDown(Key.Q) || Keys.WentDown(Key.E))
            Turn(Keys.WentDown(Key.Q) ? StepTurn : -StepTurn);
        Place();
    }

    private static float Held(Key one, Key other) => Keys.IsDown(one) || Keys.IsDown(other) ? 1 : 0;

    private void Pan(Vector2 way)
    {
        if (way == Vector2.Zero)
            return;
        Vector3 ahead = camera.Object.Forward with { Y = 0 };
        focus += camera.Object.Right * way.X + Vector3.Normalize(ahead) * way.Y * 1.4f;
        focus = Vector3.Clamp(focus, Vector3.Zero, new Vector3(ground.Plan.Width, 4, ground.Plan.Depth));
    }

    private void Turn(float by)
    {
        float from = yaw;
        Tween.Value(this, "turn", 0, 1, LookTime, part => yaw = from + by * part).With(Ease.OutCubic);
    }

    private void Place()
    {
        camera.Angle = angle;
        camera.Object.EulerAngles = new Vector3(Pitch, yaw, 0);
        Vector3 shaken = focus;
        if (quake > 0)
        {
            quake -= Clock.Delta;
            shaken += new Vector3(Random.Shared.NextSingle() - 0.5f, Random.Shared.NextSingle() - 0.5f, 0) * quake * 0.4f;
        }
        camera.Object.Position = shaken - camera.Object.Forward * Distance;
    }
}
