using Vellmarch.Engine.Interface.Drawing;
using Vellmarch.Engine.World;
using Vellmarch.Session.Storage;
using Vellmarch.Shared;

namespace Vellmarch.Client.Battle.Field;

/// <summary>The movements of a unit: walking, attacking, being hit, falling.</summary>
public sealed partial class UnitFigure
{
    private const float StepTime = 0.35f * Vellmarch.Battle.Rules.Unit.waitingTimeFactor;
    private const float TurnTime = 0.12f, FadeTime = 0.15f, SlideTime = 0.5f, ArrivalTime = 0.45f, LineGap = 14, LongestAct = 1.2f;
    private const float LungeTime = 0.9f, LungeGap = 0.9f, MostLunge = 1.6f;
    private const float WoundTime = 0.51f, FlashTime = 0.14f, DyingTime = 0.5f, GhostTime = 2;

    /// <summary>How far allies step aside for a walking unit, and how fast they go and return.</summary>
    private static readonly Vector3 Aside = new(0.2f, 0, 0.2f);

    private const float GoingAside = 6, ComingBack = 5, AsideForWalk = 0.6f, AsideForJump = 1.5f;

    private static readonly Vector3 SweptBack = new(0, 3, 7);

    private static readonly Color Ghost = new(1, 1, 0.3f);

    private float woundedUntil;

    /// <summary>How far the unit has stepped aside, from 0 to 1.</summary>
    private float aside;

    private bool hasStruck;

    /// <summary>Shows the unit appearing on its cell when it joins a running battle.</summary>
    public void Arrive() =>
        Tween.Value(this, "arrive", 0, 1, ArrivalTime, size => Object.LocalScale = new Vector3(size)).With(Ease.OutBack);

    /// <summary>Lets the unit run to its cell from the edge of the land behind it.</summary>
    public void RunIn(float seconds)
    {
        Vector3 goal = Object.Position;
        float edge = Unit.IsFoe ? field.Plan.Depth - 0.5f : 0;
        Vector3 from = goal with { Z = edge };
        Arrive();
        Play("Run");
        Tween.Value(this, "walk", 0, 1, seconds, part => Object.Position = Vector3.Lerp(from, goal, part)).With(Ease.OutSine)
            .Then(() => Play("Idle"));
    }

    /// <summary>Puts the unit onto a cell without walking.</summary>
    public void Place(Point cell)
    {
        ComeBack();
        (Unit.Cell, Object.Position) = (cell, field.PlaceOf(cell));
    }

    /// <param name="way">The cells of the path, in order.</param>
    /// <param name="others">All units on the field; allies step aside.</param>
    public IEnumerator Walk(IReadOnlyList<Point> way, IEnumerable<UnitFigure> others)
    {
        if (way.Count == 0)
            yield break;
        ComeBack();
        Unit.Cell = way[^1];
        Play("Run");
        foreach (Point cell in way)
        {
            Vector3 from = Object.Position, to = field.PlaceOf(cell);
            Face(to);
            bool leaps = MathF.Abs(to.Y - from.Y) > 0.1f;
            foreach (UnitFigure friend in others.Where(other => other != this && other.Unit.IsFriendly(Unit) && other.Unit.Covers(cell)))
                friend.PassShift(leaps ? AsideForJump : AsideForWalk);
            yield return Tween.Value(this, "walk", 0, 1, leaps ? StepTime * 1.4f : StepTime, part =>
                Object.Position = Vector3.Lerp(from, to, part) + new Vector3(0, leaps ? 0.35f * MathF.Sin(part * MathF.PI) : 0, 0));
        }
        Play("Idle");
    }

    /// <summary>Steps aside to let an ally pass, then returns.</summary>
    public void PassShift(float passTime) => StartRoutine("aside", MakeWay(passTime));

    private IEnumerator MakeWay(float passTime)
    {
        for (; aside < 1; aside = MathF.Min(1, aside + GoingAside * Clock.Delta))
        {
            Object.Position = field.PlaceOf(Unit.Cell) + Aside * aside;
            yield return null;
        }
        yield return Wait.Seconds(passTime);
        for (; aside > 0; aside = MathF.Max(0, aside - ComingBack * Clock.Delta))
        {
            Object.Position = field.PlaceOf(Unit.Cell) + Aside * aside;
            yield return null;
        }
        Object.Position = field.PlaceOf(Unit.Cell);
    }

    private void ComeBack()
    {
        StopRoutine("aside");
        aside = 0;
    }

    /// <summary>Slides straight to another cell, when knocked back or charging.</summary>
    public Tween Slide(Point cell, float delay = 0)
    {
        ComeBack();
        Unit.Cell = cell;
        Vector3 from = Object.Position, to = field.PlaceOf(cell);
        return Tween.Value(this, "walk", 0, 1, SlideTime, part => Object.Position = Vector3.Lerp(from, to, part))
            .With(Ease.OutCubic, delay);
    }

    /// <summary>Runs at a target and back, without reaching it.</summary>
    public void Lunge(Vector3 target)
    {
        Vector3 home = Object.Position, way = target - home;
        float reach = Math.Clamp(way.Length() - LungeGap, 0, MostLunge);
        if (reach > 0)
        {
            Tween.Value(this, "walk", 0, 1, LungeTime, part =>
                Object.Position = home + Vector3.Normalize(way) * reach * MathF.Sin(part * MathF.PI));
        }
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
        yield return Wait.Seconds(MathF.Min(state.Clip.Length, LongestAct));
        // In skipped turns, a clip may be over within a frame, before it tells of its hit.
        hasStruck = true;
        Play("Idle");
    }

    /// <summary>Starts an attack or casting clip, and stops any other.</summary>
    public void Begin(string name)
    {
        hasStruck = animator?.Has(name) != true;
        StartRoutine("clip", Act(name));
    }

    /// <summary>Whether the clip has reached its hit.</summary>
    public bool HasStruck => hasStruck || !this;

    /// <summary>Waits until the clip reaches its hit.</summary>
    public Wait UntilStruck(float limit) => Wait.Until($"the blow of {Name}", () => HasStruck, limit);

    /// <summary>Plays the hit sound of the unit's weapon.</summary>
    public void SoundHit(bool isCritical) => sounds.Play(isCritical ? sounds.SFXCriticalHit : sounds.SFXHit);

    /// <summary>Shows the unit being hit.</summary>
    /// <param name="hurts">Whether the hit does damage; otherwise the unit only flashes.</param>
    public void Wound(bool hurts)
    {
        woundedUntil = Clock.Time + WoundTime;
        Tween.Value(this, "flash", 0.85f, 0, FlashTime, share => Object.Paint(material => material.Flash = Color.White.WithAlpha(share)));
        if (hurts)
            StartRoutine("clip", Act("Wound"));
    }

    public void Block()
    {
        sounds.Play(sounds.SFXBlock);
        StartRoutine("clip", Act("Block"));
    }

    public void Dodge()
    {
        sounds.Play(FileManager.LoadSFX("SFX/Dodge"));
        StartRoutine("clip", Act("Dodge"));
    }

    /// <summary>Shows a word or a number over the unit's head.</summary>
    /// <param name="size">The size of the letters; 0 to choose it by the length of the text.</param>
    public void Say(string text, Color color, float size = 0)
    {
        if (text == "" || !Panel)
            return;
        AirText words = new() { Text = text, Over = Object, Place = new Vector3(0, Height + 0.25f, 0) };
        float height = size > 0 ? size : text.Length > 6 ? 20 : 30;
        words.Style = words.Style with { Size = height, Fill = color, OutlineWidth = height < 24 ? 2.6f : 4 };
        words.Object.Parent = Panel.Parent;
        // New words take the lowest place that is free of all words still shown, also of those over neighbours. They rise only to
        // the first place: on the way to a higher one they would cross the others.
        float first = words.Rise, place = first, foot = words.Object.Position.Y;
        foreach (AirText other in (Panel.Parent?.Children ?? []).Select(static child => child.Get<AirText>()).OfType<AirText>()
            .Where(other => other != words && IsAbove(other)).OrderBy(TopOf))
        {
            float room = (other.Style.Size + height) / 2 + LineGap;
            if (Math.Abs(TopOf(other) - place) < room)
                place = TopOf(other) + room;
        }
        if (place > first)
            words.Rise = 0;
        words.Object.Get<WorldAnchor>()!.Aside = new Vector2(0, place - words.Rise);
        // The next words may follow before it is placed.
        words.Object.Position += new Vector3(0, place - words.Rise, 0);

        float TopOf(AirText word) => word.Object.Position.Y + word.Rise - foot;

        bool IsAbove(AirText other) =>
            Math.Abs(other.Object.Position.X - words.Object.Position.X) < (WidthOf(other) + WidthOf(words)) / 2;

        static float WidthOf(AirText word) => Pen.Measure(word.Text, word.Style).X;
    }

    /// <summary>Shows the unit's death: it finishes its last clip, sinks down, and fades in a golden light.</summary>
    public IEnumerator Fall()
    {
        Panel.Hide();
        choice.Hide();
        Object.Get<GroundMark>()?.Enabled = false;
        EndLastingEffects();
        if (woundedUntil > Clock.Time)
            yield return Wait.Seconds(woundedUntil - Clock.Time);
        StopRoutine("clip");
        Play("Dead");
        yield return Wait.Seconds(DyingTime);
        SceneObject? light = FileManager.LoadFX("FX/Dead")?.Copy().Spawn();
        light?.Position = Object.Position + new Vector3(0, 0.1f, 0);
        yield return Wait.Seconds(DyingTime);
        (IsInLight, brightness) = (false, 1);
        Object.Paint(static material => (material.Look, material.Flash) = (MaterialLook.Additive, Color.Clear));
        yield return Tween.Value(this, "fall", 1, 0, GhostTime, alpha => Object.Paint(material => material.Color = Ghost.WithAlpha(alpha)));
        Vanish();
    }

    /// <summary>Sweeps a beaten unit back to its own side, in legion battles.</summary>
    public IEnumerator FlyOff()
    {
        Panel.Hide();
        EndLastingEffects();
        Play("Idle");
        Vector3 from = Object.Position, way = SweptBack with { Z = Unit.IsFoe ? SweptBack.Z : -SweptBack.Z };
        yield return Tween.Value(this, "walk", 0, 1, SlideTime, part => Object.Position = from + way * part).With(Ease.OutSine);
        Vanish();
    }

    private void Hear(string what) => hasStruck |= what == "HitCallback";

    private ClipState? Play(string name)
    {
        if (animator?.Has(name) != true)
            return null;
        animator.Play(name, FadeTime);
        return animator.State;
    }
}
