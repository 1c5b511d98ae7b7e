using System.Collections;
using System.Numerics;
using Vellmarch.Battle.Rules;
using Vellmarch.Client.Battle.Hud;
using Vellmarch.Client.Models;
using Vellmarch.Engine;
using Vellmarch.Engine.Interface;
using Vellmarch.Engine.World;
using Vellmarch.Session.Data;
using Vellmarch.Session.Storage;
using Vellmarch.Shared;
using Vellmarch.Shared.Tables;
using Vellmarch.Skin;

namespace Vellmarch.Client.Battle.Field;

/// <summary>A unit as one sees it on the field: its model, the ring at its feet, its health over its head.</summary>
public sealed class UnitFigure : Component
{
    private const float StepTime = 0.35f * Vellmarch.Battle.Rules.Unit.waitingTimeFactor;
    private const float TurnTime = 0.12f, FadeTime = 0.15f, SlideTime = 0.4f, ArrivalTime = 0.45f, LineHeight = 0.42f, WearyVividness = 0.15f;

    private static readonly Color Ours = Color.Hex("45B1FF"), Guests = Color.Hex("43B77B"), Theirs = Color.Hex("FF5D5D"), Weary = new(0.82f, 0.82f, 0.88f);

    private readonly Battlefield field;
    private readonly Animator? animator;
    private readonly UnitSounds sounds = new();
    private readonly List<AirText> said = [];
    private readonly GroundMark choice;

    private UnitFigure(SeenUnit unit, Battlefield field, SceneObject body, Model model, Panel signs)
    {
        (Unit, this.field, Height) = (unit, field, model.Height);
        body.Parent = Object;
        animator = body.Get<Animator>();
        body.Add(sounds).LoadSounds(ClientData.instance.BakeClassConfig(unit.Row?._class ?? -1)?.sfx);
        ModelRoot.LoadClassAnimConfig(body, unit.Row?._class ?? -1, unit.UnitID, showWeapon: unit.Side == GameState.Turn.Player);
        Object.Add(new GroundMark { Size = unit.Size - 0.14f, Color = unit.IsFoe ? Theirs : unit.Team == 0 ? Ours : Guests });
        Children.Add(choice = new GroundMark { Name = "choice", Shape = MarkShape.Frame, Size = unit.Size + 0.04f, Color = Palette.Marigold });
        choice.Hide();
        signs.Children.Add(Panel = new UnitPanel
        {
            Name = "unit panel", Owner = Object, Head = Height + 0.16f, Side = unit.Side, Element = unit.Row?.element ?? 0,
            MostChasePoints = unit.MaxChasePoint,
        });
        // Nobody breathes in step with the others.
        Play("Idle")?.Part = 0.8f * Random.Shared.NextSingle();
    }

    public SeenUnit Unit { get; }

    public float Height { get; }

    /// <summary>What hangs over its head.</summary>
    public UnitPanel Panel { get; }

    /// <summary>Whether it is this one's turn to do something.</summary>
    public bool IsChosen
    {
        set => choice.SetShown(value);
    }

    public static UnitFigure? Make(SeenUnit unit, Battlefield field, Panel signs)
    {
        string path = unit.Row?.GetModelPath(-1) ?? "";
        if ((FileManager.LoadAsset<Model>(path) ?? FileManager.LoadAsset<Model>(UnitDataObject.GetUnitPathByID(-1))) is not { } model)
        {
            Log.Error($"The unit {unit.UnitID} has no model.");
            return null;
        }
        SceneObject body = model.BuildUnit();
        UnitFigure figure = new(unit, field, body, model, signs) { Name = unit.Row?.name ?? "unit" };
        if (UnitDataObject.IsMyMainUnit(unit.UnitID) && ClientData.instance.AvatarData is { } look)
            CharactorGen.Dress(body, look);
        figure.Object.Position = field.PlaceOf(unit.Cell);
        return figure;
    }

    /// <summary>Shows health and whether the unit has acted.</summary>
    public void Refresh()
    {
        Panel.Show(Unit.HP, Unit.MaxHP, Unit.ChasePoint);
        (Color color, float vividness) = Unit.IsActived ? (Weary, WearyVividness) : (Color.White, 1);
        Object.SetColorAndGA(color, vividness);
    }

    /// <summary>Comes out of nowhere, as somebody who joins a running battle.</summary>
    public void Arrive() => Tween.Value(this, "arrive", 0, 1, ArrivalTime, size => Object.LocalScale = new Vector3(size)).With(Ease.OutBack);

    /// <summary>Puts the unit onto a cell without a way.</summary>
    public void Place(Point cell) => (Unit.Cell, Object.Position) = (cell, field.PlaceOf(cell));

    public IEnumerator Walk(IReadOnlyList<Point> way)
    {
        if (way.Count == 0)
            yield break;
        Unit.Cell = way[^1];
        Play("Run");
        foreach (Point cell in way)
        {
            Vector3 from = Object.Position, to = field.PlaceOf(cell);
            Face(to);
            bool leaps = MathF.Abs(to.Y - from.Y) > 0.1f;
            yield return Tween.Value(this, "walk", 0, 1, leaps ? StepTime * 1.4f : StepTime, part =>
                Object.Position = Vector3.Lerp(from, to, part) + new Vector3(0, leaps ? 0.35f * MathF.Sin(part * MathF.PI) : 0, 0));
        }
        Play("Idle");
    }

    /// <summary>Brings the unit straight to where it stands now, as somebody who was pushed or who charges.</summary>
    public IEnumerator Slide()
    {
        Vector3 from = Object.Position, to = field.PlaceOf(Unit.Cell);
        yield return Tween.Value(this, "walk", 0, 1, SlideTime, part => Object.Position = Vector3.Lerp(from, to, part)).With(Ease.OutCubic);
    }

    public void Face(Vector3 place)
    {
        Vector3 way = place - Object.Position;
        if (way.X * way.X + way.Z * way.Z < 0.01f)
            return;
        float goal = MathF.Atan2(way.X, way.Z) * 180 / MathF.PI, from = Object.EulerAngles.Y;
        float turn = (goal - from + 540) % 360 - 180;
        Tween.Value(this, "turn", 0, 1, TurnTime, part => Object.EulerAngles = new Vector3(0, from + turn * part, 0));
    }

    /// <summary>Plays a clip by the name that skills and classes give it; afterwards the unit stands again.</summary>
    public IEnumerator Act(string name)
    {
        if (Play(name) is not { } state)
            yield break;
        yield return Wait.Seconds(MathF.Min(state.Clip.Length, 1.2f));
        Play("Idle");
    }

    /// <summary>What its weapon sounds like on somebody else.</summary>
    public void SoundHit(bool isCritical) => sounds.Play(isCritical ? sounds.SFXCriticalHit : sounds.SFXHit);

    public IEnumerator Block()
    {
        sounds.Play(sounds.SFXBlock);
        return Act("Block");
    }

    /// <summary>Lets a word or a number rise over the unit's head.</summary>
    public void Say(string text, Color color)
    {
        if (text == "" || !Panel)
            return;
        // What is said while other words still hang there stands above them.
        said.RemoveAll(static word => !word);
        AirText words = new() { Text = text, Over = Object, Place = new Vector3(0, Height + 0.25f + LineHeight * said.Count, 0) };
        words.Style = words.Style with { Size = text.Length > 6 ? 20 : 30, Fill = color };
        words.Object.Parent = Panel.Parent;
        said.Add(words);
    }

    /// <summary>Whether somebody points at the figure, not only at its cell.</summary>
    public bool IsAt(Vector2 point, Camera camera)
    {
        Vector2 feet = WorldAnchor.ToInterface(camera, Object.Position), head = WorldAnchor.ToInterface(camera, Object.Position + new Vector3(0, Height, 0));
        float height = head.Y - feet.Y;
        return point.Y > feet.Y - 0.1f * height && point.Y < head.Y && MathF.Abs(point.X - feet.X) < 0.3f * height;
    }

    public IEnumerator Fall()
    {
        Panel.Hide();
        Play("Dead");
        yield return Wait.Seconds(0.7f);
        yield return Tween.Value(this, "fall", 1, 0, 0.35f, size => Object.LocalScale = new Vector3(size));
        Vanish();
    }

    /// <summary>Gives its place to another form of the unit.</summary>
    public void Vanish()
    {
        Panel.Destroy();
        Destroy();
    }

    private ClipState? Play(string name)
    {
        if (animator?.Has(name) != true)
            return null;
        animator.Play(name, FadeTime);
        return animator.State;
    }
}
