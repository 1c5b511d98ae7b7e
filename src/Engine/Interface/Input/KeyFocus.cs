using System.Numerics;
using Vellmarch.Engine.Interface.Drawing;

namespace Vellmarch.Engine.Interface;

/// <summary>
/// Plays the interface without a pointer: arrows and Tab lead a visible focus from one thing to the next, Enter and Space press it.
/// It follows what the pointer could press at that moment, so pages need no code for it, and an open message keeps the focus.
/// </summary>
public static partial class KeyFocus
{
    /// <summary>Distances across the arrow's direction count this many times when the next widget is chosen.</summary>
    private const float Aside = 3;

    /// <summary>
    /// Units that are added to the distance of a widget that does not lie straight ahead. Pages are built in rows, so an arrow to the side
    /// hardly ever leaves one.
    /// </summary>
    private const float OutOfColumn = 60, OutOfRow = 600;

    private const float SliderStep = 0.05f;

    /// <summary>The height of the lower edge of a page, from which buttons lead to other pages.</summary>
    internal const float Foot = 110;

    /// <summary>Pointer movements within this distance count as accidental, as from a bump against the table.</summary>
    private const float PointerRests = 4;

    /// <summary>Seconds between two searches while there is nothing to press.</summary>
    private const double BetweenLooks = 0.1;

    /// <summary>Seconds in which a page that opens may still bring something new to press.</summary>
    private const double Opens = 0.5;

    private static readonly FormerPlaces Former = new();

    /// <summary>What could be pressed when the focus last moved or pressed something. All else has appeared since.</summary>
    private static readonly HashSet<Widget> Known = [];

    /// <summary>The page on which the focus is, or was last.</summary>
    private static string page = "";

    /// <summary>How much there was to press at the last look.</summary>
    private static int seen;

    /// <summary>When a key last pressed something.</summary>
    private static double pressedAt;

    private static double lookedAt, lostAt;
    private static Vector2 pointerAt, focusAt;

    static KeyFocus() => Loop.AddReset(static () =>
    {
        Forget();
        (ring, lookedAt, pressedAt) = (null, -BetweenLooks, double.NegativeInfinity);
    });

    /// <summary>Whether the player chooses with the keys, and the pointer only lies there.</summary>
    public static bool IsUsed { get; private set; }

    /// <summary>What Enter would press; null while the player uses the pointer.</summary>
    public static Widget? Current { get; private set; }

    /// <summary>
    /// Whether the world behind the interface has a use for the keys, as in a battle. What covers the window, such as a message,
    /// still has them first.
    /// </summary>
    public static Func<bool> IsWorldPlayed { get; set; } = static () => false;

    /// <summary>Names the page in front. On each, the focus begins anew, and returns to where it was on it.</summary>
    public static Func<string> NamePage { get; set; } = static () => "";

    /// <summary>Tells the player that a key has pressed nothing because an arrow has to lead there first.</summary>
    public static Action LacksArrow { get; set; } = static () => { };

    /// <summary>Handles a key that no text field has used.</summary>
    /// <returns>Whether the key was used; then no other code gets it.</returns>
    internal static bool Take(Key key, bool repeats)
    {
        // Many read on with Space, and do everything else with the pointer.
        if (key is Key.Left or Key.Right or Key.Up or Key.Down or Key.Tab or Key.Enter)
            (IsUsed, pointerAt) = (true, Pointer.Position);
        if (IsWorldInFront)
            return false;
        return key switch
        {
            Key.Left => Move(-Vector2.UnitX),
            Key.Right => Move(Vector2.UnitX),
            Key.Up => Move(Vector2.UnitY),
            Key.Down => Move(-Vector2.UnitY),
            Key.Tab => Turn(Keys.Shift ? -1 : 1),
            Key.Enter or Key.Space => Press(key, repeats),
            // Nobody leaves a page with something in hand.
            Keys.Back => Pointer.IsDragging || (!repeats && FindCover() is { ClosesFirst: true } && CloseCover()),
            _ => false,
        };
    }

    /// <summary>Whether a part of the interface has the focus, or lies under the pointer while the player uses that.</summary>
    public static bool IsAt(SceneObject part) => (Current ?? Pointer.Over)?.Object.IsWithin(part) == true;

    private static bool IsWorldInFront => IsWorldPlayed() && FindCover() is null;

    /// <summary>Whether something keeps touches from the page, such as a message or a request that is on its way.</summary>
    public static bool IsCovered => FindCover() != null;

    /// <summary>Whether something keeps touches from a widget.</summary>
    internal static bool IsBehindCover(Widget part) => FindCover(part) != null;

    /// <summary>Whether the uppermost cover belongs to an object, as its shade does to a message.</summary>
    public static bool IsCoveredBy(SceneObject owner)
    {
        SceneObject? part = FindCover()?.Object;
        while (part is not null && part != owner)
            part = part.Parent;
        return part is not null;
    }

    /// <summary>Lets the focus begin anew on something, such as a message with the next question.</summary>
    public static void Renew(SceneObject owner)
    {
        Former.Forget(owner);
        if (Current?.Object.IsWithin(owner) == true)
            Current = null;
    }

    /// <summary>
    /// Takes one step back where nothing else answers the key: closes a list or a menu that closes with a click beside it, or presses
    /// the way back that is in front.
    /// </summary>
    /// <returns>Whether there was anything to go back from.</returns>
    public static bool StepBack()
    {
        if (CloseCover())
            return true;
        if (Places().FindLast(LeadsBack) is not { } back)
            return false;
        Press(back);
        return true;
    }

    private static bool CloseCover()
    {
        if (FindCover()?.Clicked is not { } close)
            return false;
        close();
        return true;
    }

    /// <summary>Text that is typed, or Backspace, begins the field that is chosen.</summary>
    internal static void BeginText()
    {
        if (Current is TextInput { IsRunning: true } field)
            field.HasFocus = true;
    }

    // ---- What the keys do

    /// <summary>Whether the player has pressed nothing with the pointer since a key led to what is open.</summary>
    private static bool IsLedByKeys => pressedAt > Pointer.LastPress;

    private static bool Press(Key key, bool repeats)
    {
        Widget? pressed = Current && CanReach(Current) ? Current : null;
        if (pressed is null && (key == Key.Space || Places().Find(static place => LeadsOn(place)) is null))
            pressed = FindWholePage();
        // Enter only means the way on while the player has no focus at all, and not where it has just been lost.
        bool isLost = Known.Count > 0 && (Current is not null || Clock.RealTime - lostAt < Opens);
        Answering answering = FindCover()?.Answering ?? Answering.ByKeys;
        Widget? answer = isLost || answering == Answering.Never ? null : FindAnswer(Places());
        // A key that is pressed on and on pays for nothing: an arrow has to lead there first.
        if (pressed is null && (answering == Answering.AfterArrow || (IsLedByKeys && WaitsForArrow(answer))))
        {
            if (!repeats)
                LacksArrow();
            return false;
        }
        if (key == Key.Enter)
            pressed ??= answer;
        // A page that can be held anywhere listens to the keys itself.
        if (pressed is null or Button { IsUsed: false })
            return false;
        if (repeats || (Pointer.AreKeysResting && answering != Answering.ByEnterAtOnce))
            return true;
        if (pressed is TextInput input)
        {
            input.HasFocus = true;
            return true;
        }
        // Whoever has clicked on a price goes on with the pointer. A focus on the page below would choose something else there.
        bool hasClicked = Current is null && answering == Answering.ByEnter;
        Press(pressed);
        if (hasClicked)
            Forget();
        return true;
    }

    private static void Press(Widget pressed)
    {
        pressedAt = Clock.RealTime;
        Learn(Places());
        (pressed as Button)?.Sink();
        Pointer.Click(pressed.Object);
    }

    private static bool Move(Vector2 way)
    {
        if (Current is Slider { Enabled: true } slider && way.X != 0)
        {
            slider.Nudge(way.X * SliderStep);
            return true;
        }
        List<Widget> places = Places();
        if (places.Count == 0)
            return false;
        if (PlaceNow(places) is not { } from)
            return Begin(places, way);
        places = PlacesBeside(from, way);
        if (Nearest(places, from, way) is { } next)
            Set(next, places);
        else if (from.Object.GetAbove<ScrollView>() is { } list)
            list.Scroll(list.Axis == ScrollAxis.Vertical ? way.Y : -way.X);
        return true;
    }

    /// <summary>Moves the focus on in reading order; after the last widget comes the first.</summary>
    private static bool Turn(int by)
    {
        List<Widget> places = Places();
        if (places.Count == 0)
            return false;
        if (PlaceNow(places) is not { } from)
            return Begin(places, new Vector2(-by, 0));
        places = PlacesBeside(from, new Vector2(by, -by));
        const float Line = 24;
        List<Widget> read =
            [.. places.OrderBy(static place => -MathF.Round(place.TouchPoint.Y / Line)).ThenBy(static place => place.TouchPoint.X)];
        Set(read[(read.IndexOf(from) + by + read.Count) % read.Count], places);
        return true;
    }

    /// <summary>What there is to press, with the entries of a long list that only come when they are needed.</summary>
    private static List<Widget> PlacesBeside(Widget from, Vector2 way)
    {
        from.Object.GetAbove<ScrollView>()?.Walked?.Invoke(from, way);
        return Places();
    }

    /// <summary>Where the player is: at what has the focus, or in the field in which they write.</summary>
    private static Widget? PlaceNow(List<Widget> places) => Current && places.Contains(Current) ? Current
        : Keys.Focus is TextInput written && places.Contains(written) ? written : null;

    /// <summary>
    /// Leads the focus into what has just appeared: a page that opened, or the one behind a page that closed, where it returns to its
    /// former place. A field that waits for words keeps them. It never begins on the way back while there is anything else, so that Enter
    /// leaves no page that has just opened. Nor does it begin by itself on what costs something.
    /// </summary>
    /// <param name="way">The arrow that was pressed. Where the player has to choose, Left and Right lead to the answer there.</param>
    private static bool Begin(List<Widget> places, Vector2 way = default)
    {
        if (FindCover() is { Answering: not Answering.ByKeys })
        {
            // Keys for an amount may stand above the answers.
            List<Widget> answers = places.Find(LeadsOn) is { } yes
                ? places.FindAll(place => MathF.Abs(place.TouchPoint.Y - yes.TouchPoint.Y) < yes.Height / 2) : places;
            Set(answers.MaxBy(place => (place.TouchPoint.X * way.X, !LeadsOn(place)))!, places);
            return true;
        }
        List<Widget> news = places.FindAll(IsNew);
        if (news.Count == 0)
            news = places;
        Widget next = PlaceNow(places) ?? Former.GoBack(NamePage(), news, places) ?? FindAnswer(news)
            ?? FindFirst(news, places.FindLast(LeadsBack));
        if (way != default || !WaitsForArrow(next))
            Set(next, places);
        return true;
    }

    /// <summary>The first place on a page: at its upper left, below the head with the way back. The foot leads home: it is last.</summary>
    private static Widget FindFirst(List<Widget> news, Widget? back)
    {
        float foot = Screen.Visible.Bottom + Foot;
        return news.MaxBy(place => (
            back is null || place.TouchPoint.Y < back.TouchPoint.Y - back.Height / 2, place != back, place.TouchPoint.Y > foot,
            place.TouchPoint.Y - place.TouchPoint.X))!;
    }

    /// <summary>Whether something has appeared. On another page all counts as new, also what lies on many.</summary>
    private static bool IsNew(Widget place) => !Known.Contains(place) || NamePage() != page;

    private static void Learn(List<Widget> places)
    {
        Known.Clear();
        Known.UnionWith(places);
    }

    private static void Set(Widget place, List<Widget> places)
    {
        Learn(places);
        page = NamePage();
        if (Current == place)
            return;
        Current = place;
        Keys.LeaveField(place.Object);
        if (place.Object.GetAbove<ScrollView>() is { } list)
            list.Reveal(place);
    }

    /// <summary>Keeps the focus on something that can be pressed: moves it into a message that opens, and back when it closes.</summary>
    internal static void Follow()
    {
        if (!IsUsed)
            return;
        if (Pointer.WentDown() || Vector2.Distance(Pointer.Position, pointerAt) > PointerRests)
        {
            Forget();
        }
        else if (Current is null)
        {
            if (Clock.RealTime - lookedAt >= BetweenLooks)
            {
                lookedAt = Clock.RealTime;
                FindNext();
            }
        }
        else if (CanReach(Current) && !IsWorldInFront && NamePage() == page)
        {
            focusAt = Current.TouchPoint;
        }
        else
        {
            (lostAt, seen) = (Clock.RealTime, 0);
            Former.Add(Current, page, focusAt);
            Current = null;
        }
        ShowRing();
    }

    /// <summary>Looks for a new place where one is needed: not on a page that can be pressed anywhere, nor before a choice.</summary>
    private static void FindNext()
    {
        if (IsWorldInFront || FindWholePage() is not null || FindCover() is { Answering: not Answering.ByKeys })
            return;
        // What the player has just pressed may only be closed while that is being done.
        if (Former.IsLatestClosed && Clock.RealTime - lostAt < Opens)
            return;
        List<Widget> places = Places();
        // The keys of a page that opens don't all come in the same moment.
        bool isWhole = NamePage() == page || IsCovered || places.Count == seen;
        seen = places.Count;
        if ((isWhole && places.Exists(static place => IsNew(place) && !LeadsBack(place)))
            || (places.Count > 0 && Clock.RealTime - lostAt > Opens))
            Begin(places);
    }

    /// <summary>Forgets where the focus was, until the player chooses something with the keys again.</summary>
    public static void Forget()
    {
        (Current, IsUsed) = (null, false);
        Former.Clear();
        Known.Clear();
        ring.Hide();
    }

    // ---- What there is to press

    private static List<Widget> Places()
    {
        List<Widget> places = [];
        foreach (DrawOrder.Entry entry in DrawOrder.InTree)
        {
            if (entry.Widget is { IsRunning: true, Touchable: true } widget and (Button { IsUsed: true } or Slider or TextInput)
                && !IsWholePage(widget) && CanReach(widget))
                places.Add(widget);
        }
        return places;
    }

    /// <summary>Whether a press there would reach it, now or after its list has been scrolled.</summary>
    private static bool CanReach(Widget widget)
    {
        if (!widget.IsRunning)
            return false;
        Vector2 middle = widget.TouchPoint;
        if (widget.Panel?.Shows(middle) == false)
        {
            if (widget.Object.GetAbove<ScrollView>() is not { } list)
                return false;
            return DrawOrder.Find(list.ToInterface(list.ClipBox.Center), Pointer.Layers)?.Object.IsWithin(list.Object) == true;
        }
        return Screen.Visible.Contains(middle) && DrawOrder.Find(middle, Pointer.Layers)?.Object.IsWithin(widget.Object) == true;
    }

    /// <summary>What keeps touches from everything behind it, such as the shade below a message.</summary>
    /// <param name="part">A widget before which it has to lie; null for any place.</param>
    private static Blocker? FindCover(Widget? part = null)
    {
        ReadOnlySpan<DrawOrder.Entry> tree = DrawOrder.InTree;
        ReadOnlySpan<int> drawn = DrawOrder.FromBack;
        for (int i = drawn.Length - 1; i >= 0 && tree[drawn[i]].Widget != part; i--)
        {
            if (tree[drawn[i]].Widget is Blocker { IsRunning: true, Touchable: true } cover)
                return cover;
        }
        return null;
    }

    /// <summary>The button that leads on, the first of a list in which each entry has one; where there is only one button, that.</summary>
    private static Widget? FindAnswer(List<Widget> places)
    {
        if (places.FindLast(LeadsOn) is not { } answer)
            return places.Count == 1 && FindCover() != null ? places[0] : null;
        // A list uses its cells again for other entries, so their order says nothing once it has been scrolled.
        ScrollView? list = answer.Object.GetAbove<ScrollView>();
        return places.Where(place => LeadsOn(place)
                && (place.Name == answer.Name || (list is not null && place.Object.GetAbove<ScrollView>() == list)))
            .MaxBy(static place => (place.Panel?.Shows(place.TouchPoint) != false, place.TouchPoint.Y, -place.TouchPoint.X));
    }

    /// <summary>Whether something costs something at once, and is not all that can be pressed, as in a lesson.</summary>
    private static bool WaitsForArrow(Widget? place) => place is Button { IsPaid: true } && Places().Count > 1;

    private static bool LeadsOn(Widget place) => place is Button { LeadsOn: true };

    private static bool LeadsBack(Widget place) => place is Button { LeadsBack: true };

    /// <summary>A page that can be pressed or held anywhere.</summary>
    private static Widget? FindWholePage()
    {
        foreach (DrawOrder.Entry entry in DrawOrder.InTree)
        {
            if (entry.Widget is Button { IsRunning: true } button && (button.IsUsed || button.Pressed is not null) && IsWholePage(button)
                && DrawOrder.Find(Vector2.Zero, Pointer.Layers)?.Object.IsWithin(button.Object) == true)
                return button;
        }
        return null;
    }

    private static bool IsWholePage(Widget widget) =>
        widget.Width >= Screen.Visible.Width - 1 && widget.Height >= Screen.Visible.Height - 1;

    /// <summary>A list is walked to its end before the arrows leave it, and entered only where it can be seen.</summary>
    private static Widget? Nearest(List<Widget> places, Widget from, Vector2 way)
    {
        Widget? next = null;
        if (from.Object.GetAbove<ScrollView>() is { } list)
        {
            List<Widget> entries = places.FindAll(place => place.Object.IsWithin(list.Object));
            next = Nearest(entries, from, way, AreaOf, mostAside: 0);
            // The next line may have nothing just there.
            if (list.Axis == ScrollAxis.Vertical == (way.Y != 0))
                next ??= Nearest(entries, from, way, AreaOf);
        }
        return next ?? Nearest(places.FindAll(static place => place.Panel?.Shows(place.TouchPoint) != false), from, way, SeenOf);
    }

    private static Widget? Nearest(List<Widget> places, Widget from, Vector2 way, Func<Widget, Box> areaOf,
        float mostAside = float.PositiveInfinity)
    {
        Box start = AreaOf(from);
        Widget? nearest = null;
        float least = float.PositiveInfinity;
        foreach (Widget place in places)
        {
            Box area = areaOf(place);
            float ahead = Vector2.Dot(area.Center - start.Center, way);
            bool isAcross = way.X != 0;
            float gap = isAcross ? Gap(start.Left, start.Right, area.Left, area.Right)
                : Gap(start.Bottom, start.Top, area.Bottom, area.Top);
            float aside = isAcross ? Gap(start.Bottom, start.Top, area.Bottom, area.Top)
                : Gap(start.Left, start.Right, area.Left, area.Right);
            // A widget that only overlaps lies beside the focus, not ahead of it.
            if (place == from || ahead <= 1 || gap == 0 && aside > 0 || aside > mostAside)
                continue;
            float apart = MathF.Abs(Vector2.Dot(area.Center - start.Center, new Vector2(way.Y, way.X)));
            float distance = gap + (aside > 0 ? (isAcross ? OutOfRow : OutOfColumn) + Aside * aside : 0) + 0.2f * apart;
            if (distance < least)
                (nearest, least) = (place, distance);
        }
        return nearest;

        static float Gap(float start, float end, float otherStart, float otherEnd) =>
            Math.Max(0, Math.Max(otherStart - end, start - otherEnd));
    }

    private static Box AreaOf(Widget widget)
    {
        Box box = widget.HitArea ?? widget.Box;
        Vector2 a = widget.ToInterface(new Vector2(box.Left, box.Bottom)), b = widget.ToInterface(new Vector2(box.Right, box.Top));
        return Box.Between(Vector2.Min(a, b), Vector2.Max(a, b));
    }

    /// <summary>The part of a widget that its list shows.</summary>
    private static Box SeenOf(Widget widget)
    {
        Box area = AreaOf(widget);
        if (widget.Object.GetAbove<ScrollView>() is not { } list)
            return area;
        Box shown = list.ClipBox;
        Vector2 least = list.ToInterface(new Vector2(shown.Left, shown.Bottom));
        Vector2 most = list.ToInterface(new Vector2(shown.Right, shown.Top));
        return Box.Between(
            Vector2.Clamp(new Vector2(area.Left, area.Bottom), least, most), Vector2.Clamp(new Vector2(area.Right, area.Top), least, most));
    }
}
