using Vellmarch.Engine.World;
using Vellmarch.Session.Storage;
using Vellmarch.Shared;

namespace Vellmarch.Client.Battle.Field;

/// <summary>The movements of a unit: walking, attacking, being hit, falling.</summary>
public sealed partial class UnitFigure
{
    /// <summary>Seconds for a cell, and the speed of the clip with which the feet stand still on the ground meanwhile.</summary>
    private const float StepTime = 0.22f, RunSpeed = 2.2f;

    private const float TurnTime = 0.12f, FadeTime = 0.15f, SlideTime = 0.5f, GrowTime = 0.45f;
    private const float LungeTime = 0.9f, LungeGap = 0.9f, MostLunge = 1.6f;
    private const float WoundTime = 0.51f, FlashTime = 0.14f, GhostTime = 2;

    /// <summary>A leap over a step of the ground: bending the knees, flying, landing.</summary>
    private const float CrouchTime = 0.05f, LeapTime = 0.24f, LandingTime = 0.05f, LeapHeight = 0.4f;

    /// <summary>How long figures stand still as a blow lands, which gives it weight.</summary>
    private const float HitStop = 0.05f, LastHitStop = 0.09f;

    /// <summary>Seconds from the deadly blow to the golden light, and until the body has come to rest.</summary>
    private const float LightTime = 0.6f, RestTime = 1.05f;

    /// <summary>A step towards the target of a weapon that would not reach it.</summary>
    private const float StepInTime = 0.15f, StayTime = 0.2f, StepBackTime = 0.25f, LeastStep = 0.05f, MostStep = 0.6f;
    private const float MostRide = 0.1f, BodyRadius = 0.15f;

    private const float ChargeGap = 0.8f, ChargeStart = 0.15f, ChargePerCell = 0.13f, ChargeSwing = 0.15f, BrakeTime = 0.25f;
    private const float LeapInTime = 0.3f, LeapInWay = 3, LeapInHeight = 0.9f, GuestShine = 0.25f, PartingTime = 0.35f, NodTime = 0.16f,
        NodAngle = 14;
    private const float SwayAngle = 3, SwayTime = 0.52f, HopHeight = 0.1f, HopTime = 0.12f;
    private const float SeatBack = 0.25f, RockTime = 0.12f, RockAngle = 4;

    /// <summary>How far allies step aside for a walking unit, and how fast they go and return.</summary>
    private static readonly Vector3 Aside = new(0.2f, 0, 0.2f);

    private const float GoingAside = 6, ComingBack = 5, AsideForWalk = 0.6f, AsideForJump = 1.5f;

    private const string HitMark = "HitCallback";

    private static readonly Vector3 SweptBack = new(0, 3, 7);

    private static readonly Color Ghost = new(1, 1, 0.3f);

    private double woundedUntil, fallingSince;
    private bool isFalling;

    /// <summary>What a charge leaves behind it.</summary>
    private Effect? dust;

    /// <summary>Where the body is while it rests: riders sit further back.</summary>
    private readonly Vector3 seat;

    /// <summary>How far the unit has stepped aside, from 0 to 1.</summary>
    private float aside;

    private bool hasStruck;

    /// <summary>Seconds from a deadly blow until the unit lies on the ground.</summary>
    public static float FallTime => 0.95f;

    /// <summary>How far the body is from the unit's place, seen from the unit: ahead while it strikes, above while it leaps.</summary>
    private Vector3 Shift
    {
        set => body.LocalPosition = seat + value;
    }

    /// <summary>Lets a partner, who has no place on the field, leap in beside a target, in a golden light.</summary>
    /// <param name="target">The target, to which the partner turns.</param>
    public void LeapIn(Vector3 target)
    {
        Panel.Hide();
        Object.Get<GroundMark>()?.Enabled = false;
        Vector3 goal = Object.Position, from = goal + Vector3.Normalize((goal - target) with { Y = 0 }) * LeapInWay;
        Object.Position = from;
        Face(target);
        Object.Paint(static material => material.Flash = Ghost.WithAlpha(GuestShine));
        Tween.Value(this, "walk", 0, 1, LeapInTime, part =>
            Object.Position = Vector3.Lerp(from, goal, part) + new Vector3(0, LeapInHeight * MathF.Sin(part * MathF.PI), 0));
    }

    /// <summary>Lets a partner nod to their friend after the attack, and dissolve.</summary>
    public IEnumerator Dissolve(Vector3 friend)
    {
        Face(friend);
        yield return Wait.Seconds(TurnTime);
        Tween nod = Tween.Value(this, "nod", 0, Angles.Radians(NodAngle), NodTime, angle =>
            body.LocalRotation = Quaternion.CreateFromAxisAngle(Vector3.UnitX, angle)).With(Ease.InOutSine);
        nod.Returns = true;
        yield return Wait.Seconds(PartingTime);
        IsInLight = false;
        Object.Paint(static material => (material.Look, material.Flash) = (MaterialLook.Additive, Color.Clear));
        yield return Tween.Value(this, "fall", 1, 0, PartingTime, alpha =>
            Object.Paint(material => material.Color = Ghost.WithAlpha(alpha)));
        Vanish();
    }

    /// <summary>Lets the body sway to a song until it ends.</summary>
    public void Sway(bool isSinging)
    {
        Tween.Stop(this, "sway");
        body.LocalRotation = Quaternion.Identity;
        if (!isSinging)
            return;
        Tween sway = Tween.Value(this, "sway", -SwayAngle, SwayAngle, SwayTime, angle =>
            body.LocalRotation = Quaternion.CreateFromAxisAngle(Vector3.UnitZ, Angles.Radians(angle))).With(Ease.InOutSine);
        (sway.Loops, sway.Returns) = (true, true);
    }

    /// <summary>A small hop, as the music passes.</summary>
    public void Hop(float delay) => Tween.Value(this, "hop", 0, HopHeight, HopTime, height => Shift = new Vector3(0, height, 0))
        .With(Ease.OutSine, delay).Returns = true;

    /// <summary>Cheers, and keeps the proud pose at the end.</summary>
    public IEnumerator Cheer(float delay)
    {
        yield return Wait.Seconds(delay);
        Play("Victory");
    }

    /// <summary>Shows the unit appearing on its cell when it joins a running battle.</summary>
    public void Arrive() =>
        Tween.Value(this, "arrive", 0, 1, GrowTime, size => Object.LocalScale = new Vector3(size)).With(Ease.OutBack);

    /// <summary>Puts the unit at the edge of the land behind it.</summary>
    public void StepBack() => Object.Position = field.PlaceOf(Unit.Cell) with { Z = Unit.IsFoe ? field.Plan.Depth - 0.5f : 0 };

    /// <summary>Lets the unit run to its cell from where it waits.</summary>
    public void RunIn(float seconds)
    {
        Vector3 from = Object.Position, goal = field.PlaceOf(Unit.Cell);
        Play("Run", RunSpeed);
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
        // Whether the unit is running already; otherwise it gathers speed first.
        bool isFast = false;
        for (int i = 0; i < way.Count; i++)
        {
            Vector3 from = Object.Position, to = field.PlaceOf(way[i]);
            Face(to);
            bool leaps = IsStep(from, to);
            foreach (UnitFigure friend in others.Where(other => other != this && other.Unit.IsFriendly(Unit) && other.Unit.Covers(way[i])))
                friend.PassShift(leaps ? AsideForJump : AsideForWalk);
            if (leaps)
            {
                yield return Leap(from, to);
                isFast = false;
                continue;
            }
            Play("Run", RunSpeed);
            bool starts = !isFast;
            isFast = i + 1 < way.Count && !IsStep(to, field.PlaceOf(way[i + 1]));
            Vector3? next = isFast ? field.PlaceOf(way[i + 1]) : null;
            yield return Tween.Value(this, "walk", 0, 1, StepTime * PaceOf(starts, next is null), part =>
            {
                Object.Position = Vector3.Lerp(from, to, Pace(part, starts, next is null));
                // The body turns before the corner, so that nobody runs sideways.
                if (part > 0.7f && next is { } ahead)
                {
                    next = null;
                    Face(ahead - to + Object.Position);
                }
            });
        }
        Play("Idle");
    }

    private static bool IsStep(Vector3 from, Vector3 to) => MathF.Abs(to.Y - from.Y) > 0.1f;

    /// <summary>The time for a cell, in steps at full speed: a quarter that is run up or braked takes twice as long.</summary>
    private static float PaceOf(bool starts, bool ends) => 1 + (starts ? 0.25f : 0) + (ends ? 0.25f : 0);

    /// <summary>The finished part of a cell after a part of its time.</summary>
    private static float Pace(float part, bool starts, bool ends)
    {
        float whole = PaceOf(starts, ends), now = part * whole;
        if (starts && now < 0.5f)
            return now * now;
        if (ends && whole - now < 0.5f)
            return 1 - (whole - now) * (whole - now);
        return starts ? now - 0.25f : now;
    }

    /// <summary>Jumps up or down a step. Only the body flies; its ring stays near the ground.</summary>
    private IEnumerator Leap(Vector3 from, Vector3 to)
    {
        Play("Jump", RunSpeed);
        yield return Wait.Seconds(CrouchTime);
        yield return Tween.Value(this, "walk", 0, 1, LeapTime, part =>
        {
            float ground = from.Y + (to.Y - from.Y) * Ease.InOutCubic.At(part);
            float flight = from.Y + (to.Y - from.Y) * part + LeapHeight * MathF.Sin(part * MathF.PI);
            Object.Position = Vector3.Lerp(from, to, part) with { Y = ground };
            Shift = new Vector3(0, Math.Max(0, flight - ground), 0);
        });
        yield return Wait.Seconds(LandingTime);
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

    /// <summary>Slides straight to another cell, when knocked back.</summary>
    public Tween Slide(Point cell, float seconds = SlideTime)
    {
        ComeBack();
        Unit.Cell = cell;
        Vector3 from = Object.Position, to = field.PlaceOf(cell);
        return Tween.Value(this, "walk", 0, 1, seconds, part => Object.Position = Vector3.Lerp(from, to, part)).With(Ease.OutCubic);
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
        float goal = Angles.Degrees(MathF.Atan2(way.X, way.Z)), from = Object.EulerAngles.Y;
        float turn = MiscUtilities.WrapDegree(goal - from);
        Tween.Value(this, "turn", 0, 1, TurningTime, part => Object.EulerAngles = new Vector3(0, from + turn * part, 0));
    }

    /// <summary>Seconds that the unit takes to turn: the larger it is, the heavier it moves.</summary>
    public float TurningTime => TurnTime * (2 * Unit.Size - 1);

    /// <summary>Plays a clip by the name that skills and classes give it; afterwards the unit stands again.</summary>
    /// <param name="from">The second of the clip at which it begins.</param>
    public IEnumerator Act(string name, float from = 0, float delay = 0)
    {
        if (delay > 0)
            yield return Wait.Seconds(delay);
        if (Play(name) is not { } state)
            yield break;
        state.Time = from;
        yield return Wait.Seconds(state.Clip.Length - from);
        // In skipped turns, a clip may be over within a frame, before it tells of its hit.
        hasStruck = true;
        Play("Idle");
    }

    /// <summary>Starts an attack or casting clip, and stops any other.</summary>
    /// <param name="target">Whom it hits with a weapon: if that is too short, the unit steps in.</param>
    /// <param name="swing">Seconds from the beginning to the hit, where the drawing back is left out.</param>
    /// <param name="delay">Seconds to wait before.</param>
    public void Begin(string name, UnitFigure? target = null, float swing = float.PositiveInfinity, float delay = 0)
    {
        hasStruck = animator?.Has(name) != true;
        float from = Math.Max(0, TimeToHit(name) - swing);
        StartRoutine("clip", Act(name, from, delay));
        if (target && !hasStruck)
            StepIn(name, target, delay + TimeToHit(name) - from);
    }

    /// <summary>Seconds from the start of a clip to its hit; 0 for a clip that the unit lacks.</summary>
    public float TimeToHit(string name) => animator?[name]?.Clip.TimeOf(HitMark) ?? 0;

    private void StepIn(string name, UnitFigure target, float seconds)
    {
        float way = Vector3.Distance(Object.Position with { Y = 0 }, target.Object.Position with { Y = 0 });
        float missing = way - BodyRadius - (target.Unit.Size - 1) / 2f - Reach.Of(body, animator![name]!.Clip, HitMark) - seat.Z;
        if (missing < LeastStep)
            return;
        // A mount would push its head into the target.
        float step = Math.Min(missing, seat == Vector3.Zero ? MostStep : MostRide);
        Tween.Value(this, "step", 0, step, StepInTime, Step).With(Ease.OutCubic, Math.Max(0, seconds - StepInTime))
            .Then(() => Tween.Value(this, "step", step, 0, StepBackTime, Step).With(Ease.InOutSine, StayTime));

        void Step(float ahead) => Shift = new Vector3(0, 0, ahead);
    }

    /// <summary>Runs at a target and strikes when it gets there.</summary>
    public IEnumerator Charge(UnitFigure target, string name)
    {
        ComeBack();
        hasStruck = false;
        Vector3 from = Object.Position, way = target.Object.Position - from;
        float length = Math.Max(0, way.Length() - ChargeGap - (target.Unit.Size - 1) / 2f);
        Vector3 to = from + Vector3.Normalize(way) * length;
        float seconds = ChargeStart + ChargePerCell * length;
        Play("Run", RunSpeed);
        dust = FileManager.LoadFX("FX/Dust")?.Copy(Object).Get<Effect>();
        Tween.Value(this, "walk", 0, 1, seconds, part => Object.Position = Vector3.Lerp(from, to, part)).With(Ease.InQuad);
        yield return Wait.Seconds(seconds - ChargeSwing);
        Begin(name, swing: ChargeSwing);
    }

    /// <summary>Comes to a halt on a cell after a charge.</summary>
    public void Brake(Point cell) => Slide(cell, seconds: BrakeTime).Then(() => dust?.StopGiving());

    /// <summary>Whether the clip has reached its hit.</summary>
    public bool HasStruck => hasStruck || !this;

    /// <summary>Waits until the clip reaches its hit.</summary>
    public Wait UntilStruck(float limit) => Wait.Until($"the blow of {Name}", () => HasStruck, limit);

    /// <summary>Plays the hit sound of the unit's weapon.</summary>
    public void SoundHit(bool isCritical) => sounds.Play(isCritical ? sounds.SFXCriticalHit : sounds.SFXHit);

    /// <summary>Shows the unit being hit.</summary>
    /// <param name="hurts">Whether the hit does damage; otherwise the unit only flashes.</param>
    /// <param name="kills">Whether it is the last one, so that the unit falls at once.</param>
    public void Wound(bool hurts, bool kills = false)
    {
        Tween.Value(this, "flash", 0.85f, 0, FlashTime, share => Object.Paint(material => material.Flash = Color.White.WithAlpha(share)));
        if (kills)
        {
            Collapse();
            return;
        }
        woundedUntil = Clock.Time + WoundTime;
        if (!hurts)
            return;
        StartRoutine("clip", Act("Wound"));
        Hold(HitStop);
    }

    /// <summary>Waits until the unit has got over the last hit.</summary>
    public Wait UntilSteady() => Wait.Seconds(Math.Max(0, woundedUntil - Clock.Time));

    /// <summary>Lets something that does not turn rock away from a blow.</summary>
    public void Rock(Vector3 blow)
    {
        Vector3 way = Vector3.Transform(Object.Position - blow, Quaternion.Inverse(Object.Rotation));
        Vector3 axis = Vector3.Normalize(new Vector3(way.Z, 0, -way.X));
        Tween.Value(this, "rock", 0, Angles.Radians(RockAngle), RockTime, angle =>
            body.LocalRotation = Quaternion.CreateFromAxisAngle(axis, angle)).With(Ease.OutSine).Returns = true;
    }

    /// <summary>Stops the movement for a moment.</summary>
    public void Hold(float seconds = HitStop)
    {
        if (animator?.State is not { Loops: false } state)
            return;
        float speed = state.Speed;
        state.Speed = 0;
        Tween.After(this, "hold", seconds, () => state.Speed = speed);
    }

    /// <summary>Raises the guard. The sound follows with the blow.</summary>
    public void Block() => StartRoutine("clip", Act("Block"));

    public void SoundBlock() => sounds.Play(sounds.SFXBlock);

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
        FloatingWords.Place(words, field.Headroom);
    }

    private void Collapse()
    {
        if (isFalling)
            return;
        (isFalling, fallingSince) = (true, Clock.Time);
        Panel.Hide();
        choice.Hide();
        Object.Get<GroundMark>()?.Enabled = false;
        EndLastingEffects();
        StopRoutine("clip");
        Play("Dead");
        Hold(LastHitStop);
    }

    /// <summary>Shows the unit's death: it sinks down, and fades in a golden light.</summary>
    public IEnumerator Fall()
    {
        Collapse();
        yield return Wait.Seconds(Math.Max(0, fallingSince + LightTime - Clock.Time));
        SceneObject? light = FileManager.LoadFX("FX/Dead")?.Copy().Spawn();
        light?.Position = Object.Position + new Vector3(0, 0.1f, 0);
        yield return Wait.Seconds(RestTime - LightTime);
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

    private void Hear(string what) => hasStruck |= what == HitMark;

    private ClipState? Play(string name, float speed = 1)
    {
        if (animator?.Has(name) != true)
            return null;
        animator.Play(name, FadeTime);
        animator.State!.Speed = speed;
        return animator.State;
    }
}
