using Vellmarch.Engine.World;
using Vellmarch.Shared;

namespace Vellmarch.Client.Battle.Field;

/// <summary>
/// The camera of a battle. It shows the whole field between the bars of the interface and moves only when something important is out of
/// view; the player can move, turn and zoom it.
/// </summary>
public sealed class AutoCamara : Component
{
    private const float Distance = 60, Pitch = 35, Quarter = 90, LookTime = 0.5f, TurnTime = 0.5f, ZoomTime = 0.55f, Around = 330,
        StepTime = 0.1f, ShakeTime = 0.3f, ShakeWidth = 0.4f;
    private const float KeySpeed = 6, Margin = 14, CalmMargin = 46, HeadHeight = 1.6f, SettleTime = 0.1f;

    /// <summary>The smallest angle of view, in degrees. Any closer, units would fill the picture.</summary>
    private const float Nearest = 6;

    /// <summary>The smallest angle of view for actions, which leaves room for their words and numbers.</summary>
    private const float NearestWatch = 9.5f;

    private const int ZoomSteps = 5;

    /// <summary>Those who have won are seen from here: degrees above the ground, and the height of the picture in cells.</summary>
    private const float EyePitch = 16, EyeHeight = 5.2f;

    /// <summary>How far the view may go around them to see their faces and no hill, in degrees.</summary>
    private static readonly float[] Sides = [25, -25, 65, -65, 115, -115, 155, -155];

    private readonly Camera camera;
    private Battlefield field;

    /// <summary>The square of the distance from which a press is a drag and not a click.</summary>
    private readonly float panSqrThreshold = InputConfig.Read(ClientData.Tables.inputConfig?.panningThres, 36);

    /// <summary>The movement of the pointer since the press, as far as the view has not followed it.</summary>
    private Vector2 pan;

    private Vector3 lookAtPos;
    private float tiltDegreeCW = 315, angle = 11, originalFoV = 11, zoomingDist, shakeTime, shakeForce;
    private bool isTumbling, isMoved;

    /// <summary>The view of an action that is shown closer for a while.</summary>
    private Sight? watched;

    public AutoCamara(Battlefield field)
    {
        this.field = field;
        camera = new Camera { Name = "battle camera", Light = field.Plan.Region.Light, Angle = angle };
        Children.Add(camera);
        lookAtPos = field.Middle;
    }

    /// <summary>What the camera looks at, and by how many degrees it is lower than usual, or more at the side.</summary>
    private readonly record struct Sight(Vector3 Focus, float Angle, float Lower = 0, float Aside = 0);

    public Camera Camera => camera;

    /// <summary>The largest angle of view, in degrees. Above the default, units are hard to tell apart.</summary>
    public float Farthest { get; init; } = 15.5f;

    /// <summary>Whether letters move and turn the view. The editor needs them for other things.</summary>
    public bool UsesKeys { get; init; } = true;

    /// <summary>The areas that the interface always covers. Nothing important should lie behind them.</summary>
    public Func<IEnumerable<Box>> Covered { get; set; } = static () => [];

    /// <summary>Areas where words come and go. The field may lie behind them, but not what the view is led to.</summary>
    public Func<IEnumerable<Box>> Written { get; set; } = static () => [];

    /// <summary>Whether the player has dragged the view since the press, so that its release is no click.</summary>
    public bool WasDragged { get; private set; }

    /// <summary>Whether the player has clicked on the field, and the click ends in this frame.</summary>
    public bool WasClicked => Pointer.WentUp() && Pointer.BeganInWorld && !Pointer.Over && !WasDragged;

    /// <summary>The cell under the pointer; null where there is none.</summary>
    public Point? CellUnderPointer => this.field.Find(camera.RayAt(Screen.ToPixels(Pointer.Position)));

    /// <summary>The unit whose figure is under the pointer, the foremost of several.</summary>
    public UnitFigure? UnitUnderPointer(IEnumerable<UnitFigure> figures) =>
        figures.Where(figure => figure.IsAt(Pointer.Position, camera))
            .MinBy(figure => WorldAnchor.ToInterface(camera, figure.Object.Position).Y);

    /// <summary>Goes on over a field whose ground has been changed.</summary>
    public void GoOnOver(Battlefield changed) => (field, camera.Light) = (changed, changed.Plan.Region.Light);

    /// <summary>Shows the whole field between the bars, or the middle of one that is too large.</summary>
    public void ShowAll(bool imm)
    {
        (zoomingDist, isMoved) = (0, false);
        Point[] edge = [.. field.Cells.Where(cell => field.Cells.Count(other => other.ManhattanDistance(cell) == 1) < 4)];
        Vector3[] places = [.. edge.Select(field.PlaceOf), .. edge.Select(cell => field.PlaceOf(cell) + new Vector3(0, HeadHeight, 0))];
        Box[] bars = [.. Covered().Select(static bar => bar.Inset(-Margin))];
        Vector3 found = lookAtPos;
        for (originalFoV = Nearest; originalFoV < Farthest && !Fits(); originalFoV += 0.25f)
        {
        }
        MoveTo(found, originalFoV, imm);

        bool Fits()
        {
            found = lookAtPos;
            Box room = Screen.Visible.Inset(Margin);
            Vector2[] seen = places.Select(place => See(place, found, originalFoV)).ToArray();
            (Vector2 low, Vector2 high) = (seen.Aggregate(Vector2.Min), seen.Aggregate(Vector2.Max));
            if (high.X - low.X > room.Width || high.Y - low.Y > room.Height)
                return false;
            // The bars may leave more room above or below the middle, so several heights are tried.
            for (float up = -120f; up <= 120; up += 12)
            {
                Vector2 shift = new((low.X + high.X) / 2, (low.Y + high.Y) / 2 + up);
                if (!Array.TrueForAll(seen, point => IsFree(point - shift)))
                    continue;
                found += Ground(shift, originalFoV);
                return true;
            }
            return false;

            bool IsFree(Vector2 point) => room.Contains(point) && !Array.Exists(bars, bar => bar.Contains(point));
        }
    }

    /// <summary>Gives the field back the room of a bar that has gone, unless the player has moved the view.</summary>
    public void Regain()
    {
        if (!isMoved)
            ShowAll(imm: false);
    }

    /// <summary>
    /// Moves the field a little to the right or down, until a panel at the upper left hides none of these things. A view that the player
    /// has moved stays.
    /// </summary>
    public void MakeRoom(Box panel, IEnumerable<Box> things)
    {
        // What only touches it is hard to tell from it.
        Box[] hidden = [.. things.Where(panel.Inset(-Margin / 2).Overlaps)];
        if (hidden.Length == 0 || isMoved)
            return;
        float right = panel.Right - hidden.Min(static thing => thing.Left) + Margin;
        float down = hidden.Max(static thing => thing.Top) - panel.Bottom + Margin;
        MoveTo(lookAtPos - Ground(right < down ? new Vector2(right, 0) : new Vector2(0, -down), angle), angle, imm: false);
    }

    /// <summary>
    /// Moves a place into view, and who stands there too, but only as far as needed: the rest of the field should stay visible.
    /// </summary>
    public void LookAt(Vector3 point, bool imm = false)
    {
        Vector2 seen = See(point, lookAtPos, angle), head = See(point + new Vector3(0, HeadHeight, 0), lookAtPos, angle);
        Vector2 way = seen - FreeMiddle;
        Box[] bars = [.. Covered(), .. Written()];
        float part = 0;
        while (part < 1 && !IsVisible(seen - way * part, head - way * part))
            part = Math.Min(1, part + 0.1f);
        if (part > 0)
            MoveTo(lookAtPos + Ground(way * part, angle), angle, imm);

        bool IsVisible(Vector2 foot, Vector2 top) => Screen.Visible.Inset(CalmMargin).Contains(foot)
            && !Array.Exists(bars, bar => bar.Inset(-Margin).Contains(foot) || bar.Contains(top));
    }

    /// <summary>
    /// The step to a neighbouring cell for an arrow key. Cells lie slantwise on the screen, so each arrow leads a little to its right:
    /// up goes up and to the right, whatever the heights of the cells.
    /// </summary>
    public Point StepFor(Vector2 arrow)
    {
        Vector3 way = Ground(new Vector2(arrow.X + arrow.Y, arrow.Y - arrow.X), angle);
        return MathF.Abs(way.X) > MathF.Abs(way.Z) ? new Point(MathF.Sign(way.X), 0) : new Point(0, MathF.Sign(way.Z));
    }

    /// <summary>Moves the view over the field, as by dragging.</summary>
    public void ConfinedPanning(Vector2 pan)
    {
        if (pan == Vector2.Zero)
            return;
        Tween.Stop(this, "look");
        isMoved = true;
        Vector3 before = lookAtPos;
        lookAtPos = Vector3.Clamp(lookAtPos + Ground(pan, angle), Vector3.Zero, new Vector3(field.Plan.Width, 4, field.Plan.Depth));
        if (watched is { } now)
            watched = now with { Focus = now.Focus + lookAtPos - before };
    }

    /// <summary>Turns the view around the field by quarter turns.</summary>
    public void Tumble(int quarters)
    {
        if (isTumbling)
            return;
        isTumbling = true;
        float from = tiltDegreeCW, way = quarters * Quarter;
        if (!isMoved)
        {
            // From its other sides, the field needs another place on the screen: hills rise elsewhere, and bars cover other corners.
            tiltDegreeCW = from + way;
            ShowAll(imm: false);
            tiltDegreeCW = from;
        }
        Tween.Value(this, "turn", 0, 1, TurnTime, part => tiltDegreeCW = from + way * part).With(Ease.InOutSine)
            .Then(() => isTumbling = false);
    }

    /// <summary>Zooms in or out by steps. The place under the pointer stays there.</summary>
    public void Zooming(float steps)
    {
        float most = originalFoV - Nearest;
        zoomingDist = Math.Clamp(zoomingDist + steps * most / ZoomSteps, 0, most);
        float to = originalFoV - zoomingDist;
        Vector2 under = Pointer.Position;
        isMoved = true;
        MoveTo(lookAtPos + Ground(under, angle) - Ground(under, to), to, imm: false, StepTime);
    }

    /// <summary>
    /// Shows an action from as close as possible. The player's own view is kept, and returns with <see cref="ZoomBack"/>. At more than
    /// twice the usual speed it stays if it shows the action: it would go to and fro several times a second.
    /// </summary>
    /// <param name="places">The places of the units involved.</param>
    /// <param name="share">The smallest part of the usual view to show.</param>
    public void Zoom(IReadOnlyCollection<Vector3> places, float share)
    {
        Vector2[] seen = places.Select(place => See(place, lookAtPos, angle)).ToArray();
        if (Clock.Scale > 2 && Array.TrueForAll(seen, Screen.Visible.Inset(CalmMargin).Contains))
        {
            ZoomBack();
            return;
        }
        (Vector2 low, Vector2 high) = (seen.Aggregate(Vector2.Min), seen.Aggregate(Vector2.Max));
        float needed = angle * Math.Max(
            (high.X - low.X + Around) / Screen.Visible.Width, (high.Y - low.Y + Around) / Screen.Visible.Height);
        Watch(new Sight(
            lookAtPos + Ground((low + high) / 2, angle),
            Math.Clamp(needed, Math.Max(originalFoV * share, Math.Min(originalFoV, NearestWatch)), Farthest)));
    }

    /// <summary>Goes down to the eyes of those who have won, on the side on which no higher ground hides them.</summary>
    /// <returns>Where the camera will stand.</returns>
    public Vector3 Celebrate(IReadOnlyCollection<Vector3> places, float seconds)
    {
        Vector3 middle = places.Aggregate(Vector3.Add) / places.Count;
        float wide = 2 * places.Max(place => Vector3.Distance(place, middle)) + 2;
        float tall = Math.Max(EyeHeight, wide * Screen.Visible.Height / Screen.Visible.Width);
        float aside = Sides.MinBy(side => places.Sum(place => HillsBefore(place, tiltDegreeCW + side)));
        // They stand in the lower half, below the words.
        Vector3 focus = middle + new Vector3(0, tall * 0.3f, 0);
        float fov = 2 * Angles.Degrees(MathF.Atan(tall / 2 / Distance));
        Watch(new Sight(focus, fov, Pitch - EyePitch, aside), seconds);
        return focus - Vector3.Transform(Vector3.UnitZ, Angles.FromDegrees(EyePitch, tiltDegreeCW + aside, 0)) * Distance;
    }

    /// <summary>How much ground would hide somebody from eyes at their own height.</summary>
    private int HillsBefore(Vector3 place, float yaw)
    {
        const float Step = 0.5f, Knee = 0.3f;
        const int Steps = 14;
        Vector3 back = -Vector3.Transform(Vector3.UnitZ, Angles.FromDegrees(0, yaw, 0)) * Step;
        float climb = MathF.Tan(Angles.Radians(EyePitch)) * Step;
        return Enumerable.Range(1, Steps).Count(step =>
        {
            Vector3 at = place + back * step;
            return field.Plan.Height((int)MathF.Round(at.X), (int)MathF.Round(at.Z)) > place.Y + climb * step + Knee;
        });
    }

    /// <summary>Returns to the player's own view.</summary>
    public void ZoomBack() => Watch(new Sight(lookAtPos, angle)).Then(() => watched = null);

    private Tween Watch(Sight to, float seconds = ZoomTime)
    {
        Sight from = watched ?? new Sight(lookAtPos, angle);
        return Tween.Value(this, "watch", 0, 1, seconds, part => watched = new Sight(
            Vector3.Lerp(from.Focus, to.Focus, part), float.Lerp(from.Angle, to.Angle, part), float.Lerp(from.Lower, to.Lower, part),
            float.Lerp(from.Aside, to.Aside, part))).With(Ease.InOutSine);
    }

    /// <param name="force">How heavy whatever shakes the ground is.</param>
    public void Shake(float force = 1) => (shakeTime, shakeForce) = (ShakeTime, force);

    protected override void OnEnabled() => Screen.Resized += FitSoon;

    protected override void OnDisabled() => Screen.Resized -= FitSoon;

    protected override void OnUpdate()
    {
        // The way to the place of the press is no part of the drag.
        if (Pointer.WentDown())
            (WasDragged, pan) = (false, Vector2.Zero);
        else if (Pointer.IsDown() && !Pointer.Over && !Pointer.Pressed && !DragDisabler.DragDiabled)
        {
            pan += Pointer.Movement;
            if (WasDragged || pan.LengthSquared() > panSqrThreshold)
            {
                ConfinedPanning(-pan);
                (WasDragged, pan) = (true, Vector2.Zero);
            }
        }
        if (!StageHold.IsHeld)
            ListenToWheelAndKeys();
        Place();
    }

    /// <summary>Moves the view by wheel and keys, unless a message or a story is shown.</summary>
    private void ListenToWheelAndKeys()
    {
        if (Pointer.WheelTurns != 0 && !Pointer.Over)
            Zooming(Pointer.WheelTurns);
        if (!UsesKeys)
            return;
        Vector2 keys = new(Held(Key.D) - Held(Key.A), Held(Key.W) - Held(Key.S));
        ConfinedPanning(keys * KeySpeed * Clock.RealDelta / UnitsPerPoint(angle));
        if (Keys.WentDown(Key.Q) || Keys.WentDown(Key.E))
            Tumble(Keys.WentDown(Key.Q) ? 1 : -1);
    }

    private static float Held(Key key) => Keys.IsDown(key) ? 1 : 0;

    private static Quaternion Facing(float yaw) => Angles.FromDegrees(Pitch, yaw, 0);

    /// <summary>The length in the world that one unit of the interface covers.</summary>
    private static float UnitsPerPoint(float fov) => 2 * MathF.Tan(fov * MathF.PI / 360) * Distance / Screen.Visible.Height;

    private void FitSoon() => StartRoutine("fit", Fit());

    /// <summary>Fits the field into a window of another size, once the bars have their new places.</summary>
    private IEnumerator Fit()
    {
        // The bars only move with the next picture, which may take a slow machine longer than the time to settle.
        yield return Wait.EndOfFrame;
        yield return Wait.RealSeconds(SettleTime);
        if (!isMoved)
            ShowAll(imm: true);
    }

    /// <summary>The middle of the widest gap between the bars.</summary>
    private Vector2 FreeMiddle
    {
        get
        {
            Box[] bars = Covered().ToArray();
            float top = bars.Where(static bar => bar.Contains(new Vector2(0, bar.Center.Y)) && bar.Center.Y > 0)
                .Select(static bar => bar.Bottom).Append(Screen.Visible.Top).Min();
            float foot = bars.Where(static bar => bar.Contains(new Vector2(0, bar.Center.Y)) && bar.Center.Y < 0)
                .Select(static bar => bar.Top).Append(Screen.Visible.Bottom).Max();
            return new Vector2(0, (top + foot) / 2);
        }
    }

    /// <summary>The position of a place in the interface, for a given view.</summary>
    private Vector2 See(Vector3 place, Vector3 focus, float fov)
    {
        Quaternion facing = Facing(tiltDegreeCW);
        Box window = Screen.Visible;
        Lens lens = new(
            focus - Vector3.Transform(Vector3.UnitZ, facing) * Distance, facing, fov, 1, window.Width / window.Height, camera.Near,
            camera.Far);
        Vector3 seen = lens.ToPicture(place);
        return new Vector2((seen.X - 0.5f) * window.Width, (seen.Y - 0.5f) * window.Height);
    }

    /// <summary>Converts a movement on the screen to one over the ground.</summary>
    private Vector3 Ground(Vector2 way, float fov)
    {
        Quaternion facing = Facing(tiltDegreeCW);
        Vector3 ahead = Vector3.Normalize(Vector3.Transform(Vector3.UnitZ, facing) with { Y = 0 });
        Vector3 aside = Vector3.Transform(Vector3.UnitX, facing);
        return (aside * way.X + ahead * (way.Y / MathF.Sin(Angles.Radians(Pitch)))) * UnitsPerPoint(fov);
    }

    private void MoveTo(Vector3 focus, float fov, bool imm, float time = LookTime)
    {
        if (imm)
        {
            (lookAtPos, angle) = (focus, fov);
            Place();
            return;
        }
        (Vector3 from, float wide) = (lookAtPos, angle);
        Tween.Value(this, "look", 0, 1, time, part => (lookAtPos, angle) = (Vector3.Lerp(from, focus, part),
            wide + (fov - wide) * part)).With(Ease.OutSine);
    }

    private void Place()
    {
        Sight now = watched ?? new Sight(lookAtPos, angle);
        Vector3 shaken = now.Focus;
        camera.Angle = now.Angle;
        camera.Object.EulerAngles = new Vector3(Pitch - now.Lower, tiltDegreeCW + now.Aside, 0);
        if (shakeTime > 0)
        {
            shakeTime -= Clock.Delta;
            shaken += new Vector3(Random.Shared.NextSingle() - 0.5f, Random.Shared.NextSingle() - 0.5f, 0)
                * shakeTime * ShakeWidth * shakeForce;
        }
        camera.Object.Position = shaken - camera.Object.Forward * Distance;
    }
}
