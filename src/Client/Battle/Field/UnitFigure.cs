using Vellmarch.Client.Battle.Hud;
using Vellmarch.Engine.World;
using Vellmarch.Session.Storage;

namespace Vellmarch.Client.Battle.Field;

/// <summary>A unit's figure on the field: its model, the ring at its feet, its health over its head.</summary>
public sealed partial class UnitFigure : Component
{
    private const string UsualStep = "Company";
    private const float WearyVividness = 0.15f, Lit = 0.95f;

    private static readonly Color Weary = new(0.82f, 0.82f, 0.88f);

    /// <summary>How the steps of people sound, by the region's theme.</summary>
    private static readonly Dictionary<string, string> Steps = new()
    {
        ["Village"] = "Step/Grass", ["VillageNight"] = "Step/Grass", ["Snow"] = "Step/Snow", ["Quarry"] = "Step/Stone",
        ["Fen"] = "Step/Grass", ["Church"] = "Step/Stone",
    };

    private readonly Battlefield field;
    private readonly SceneObject body;
    private readonly Animator? animator;
    private readonly UnitSounds sounds = new();
    private readonly GroundMark choice;
    private float brightness = 1, veil;

    private UnitFigure(SeenUnit unit, Battlefield field, SceneObject body, float height, Panel signs)
    {
        (Unit, this.field, this.body, Height) = (unit, field, body, height);
        body.Parent = Object;
        // The head of a mount would reach into the next cell.
        if (body.Children.Any(static child => child.Get<Horse>()))
            seat = new Vector3(0, 0, -SeatBack);
        Shift = Vector3.Zero;
        animator = body.Get<Animator>();
        animator?.Heard += Hear;
        body.Add(sounds).LoadSounds(ClientData.Tables.BakeClassConfig(unit.Row?._class ?? -1)?.sfx);
        if (sounds.SFXStep?.Name == UsualStep && Steps.TryGetValue(field.Plan.Region.Theme, out string? step))
            sounds.LoadSounds(new Sfx { step = step });
        if (!unit.IsProp)
        {
            Object.Add(new GroundMark { Size = unit.Size - 0.14f });
            Object.Add<FXMarker>().Team = unit.Team;
        }
        Children.Add(choice = new GroundMark
        {
            Name = "choice", Shape = MarkShape.Frame, Size = unit.Size + 0.04f, Color = Palette.Marigold,
            Parts = { new ScalingBump { Speed = 4, XYZ = new Vector3(0.05f, 0, 0.05f) } },
        });
        choice.Hide();
        signs.Children.Add(Panel = new UnitPanel
        {
            Name = "unit panel", Owner = Object, Head = Height + 0.16f, Side = unit.Side, Element = unit.Row?.element ?? 0,
            MostChasePoints = unit.MaxChasePoint, IsOfThing = unit.IsProp,
        });
        // Each figure starts at a random point of the clip, so that they do not breathe in step.
        Play("Idle")?.Part = 0.8f * Random.Shared.NextSingle();
    }

    public SeenUnit Unit { get; }

    public float Height { get; }

    /// <summary>The panel over the unit's head.</summary>
    public UnitPanel Panel { get; }

    /// <summary>Hides the model during attacks in which the attacker disappears.</summary>
    public bool IsVisible
    {
        set => Object.LocalScale = new Vector3(value ? 1 : 0.001f);
    }

    /// <summary>Whether the unit stays bright while an action darkens the scene.</summary>
    public bool IsInLight { get; set; }

    /// <summary>Whether the unit is marked as the selected one.</summary>
    public bool IsChosen
    {
        get => choice.IsShown();
        set
        {
            choice.SetShown(value);
            Panel.IsChosen = value;
        }
    }

    /// <summary>How much one looks through the unit, to see who stands behind.</summary>
    public float Veil
    {
        get => veil;
        set
        {
            if (veil == value)
                return;
            veil = value;
            body.Paint(material => material.Veil = value);
        }
    }

    public static UnitFigure? Make(SeenUnit unit, Battlefield field, Panel signs)
    {
        if ((unit.IsProp ? MakeProp(unit, field) : MakeBody(unit)) is not var (body, height))
            return null;
        UnitFigure figure = new(unit, field, body, height, signs) { Name = unit.Row?.name ?? "unit" };
        figure.Object.Position = field.PlaceOf(unit.Cell);
        return figure;
    }

    /// <summary>Builds a unit's model as it looks in battle, with its clips and its weapon; null without any model.</summary>
    public static (SceneObject Body, float Height)? MakeBody(SeenUnit unit)
    {
        string path = unit.Row?.GetModelPath(unit.Partner) ?? "";
        if ((FileManager.LoadAsset<Model>(path) ?? FileManager.LoadAsset<Model>(UnitDataObject.GetUnitPathByID(-1))) is not { } model)
        {
            Log.Error($"The unit {unit.UnitID} has no model.");
            return null;
        }
        SceneObject body = model.BuildUnit();
        ModelRoot.LoadClassAnimConfig(body, unit.Row?._class ?? -1, unit.UnitID, unit.Weapon);
        if (UnitDataObject.IsMyMainUnit(unit.UnitID) && (unit.Look ?? ClientData.instance.AvatarData) is { } look)
            CharactorGen.Dress(body, look);
        return (body, model.Height);
    }

    /// <summary>Builds the model of a prop, which every region has in its own style.</summary>
    public static (SceneObject Body, float Height)? MakeProp(SeenUnit prop, Battlefield field)
    {
        string path = $"Tiles/{field.Plan.Region.Theme}/Object/{prop.Row?.GetModelPath(-1)}";
        if (FileManager.LoadAsset<Model>(path) is { } model)
            return (model.Build(), model.Height);
        Log.Warning($"The prop {path} has no model.");
        return null;
    }

    /// <summary>Shows health and whether the unit has acted.</summary>
    public void Refresh()
    {
        if (isFalling)
            return;
        Panel.Show(Unit.HP, Unit.MaxHP, Unit.ChasePoint);
        Tint();
        ShowLastingEffects();
    }

    /// <summary>Whether the pointer is on the figure, not only on its cell.</summary>
    public bool IsAt(Vector2 point, Camera camera)
    {
        Vector2 feet = WorldAnchor.ToInterface(camera, Object.Position),
            head = WorldAnchor.ToInterface(camera, Object.Position + new Vector3(0, Height, 0));
        float height = head.Y - feet.Y;
        return point.Y > feet.Y - 0.1f * height && point.Y < head.Y && MathF.Abs(point.X - feet.X) < 0.3f * height;
    }

    /// <summary>Whether the pointer is on the panel over the unit's head.</summary>
    public bool IsPanelAt(Vector2 point) => Panel.IsShown() && Panel.WorldBox.Contains(point);

    /// <summary>The part of the screen that the unit takes, with the panel over its head.</summary>
    public Box BoxIn(Camera camera)
    {
        Vector2 feet = WorldAnchor.ToInterface(camera, Object.Position);
        // Giants are wider than their panel.
        Vector2 edge = WorldAnchor.ToInterface(camera, Object.Position + camera.Object.Right * (Unit.Size / 2f));
        float width = Math.Max(Panel.WorldBox.Width, Unit.Size > 1 ? 2 * Vector2.Distance(feet, edge) : 0);
        return Panel.WorldBox.Join(new Box(feet.X - width / 2, feet.Y, width, 1));
    }

    protected override void OnUpdate()
    {
        float now = IsInLight ? Math.Max(1, Lit / Light.Ambient.R) : 1;
        if (MathF.Abs(now - brightness) < 0.01f)
            return;
        brightness = now;
        Tint();
    }

    private void Tint()
    {
        (Color color, float vividness) = Unit.IsActived ? (Weary, WearyVividness) : (Color.White, 1);
        Object.SetColorAndGA(new Color(color.R * brightness, color.G * brightness, color.B * brightness), vividness);
    }

    /// <summary>Removes the figure and its panel.</summary>
    public void Vanish()
    {
        Panel.Destroy();
        Destroy();
    }
}
