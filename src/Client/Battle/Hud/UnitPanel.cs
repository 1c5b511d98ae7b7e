using Vellmarch.Battle.Rules;
using Vellmarch.Engine.Interface.Drawing;
using Vellmarch.Engine.Interface.Text;
using Vellmarch.Engine.World;
using static Vellmarch.Skin.Numbers;

namespace Vellmarch.Client.Battle.Hud;

/// <summary>The panel over a unit on the field: its element, health and chase points.</summary>
public sealed class UnitPanel : Widget
{
    /// <summary>Panels are as small as can be read, since neighbours on the field stand only so far from each other.</summary>
    private const float Orb = 18, Joint = 4, TubeWidth = 42, TubeHeight = 9;

    private const float PointStep = 8, PointWidth = 8, PointHeight = 7, SignWidth = 34, ArrowSize = 44, WordsRoom = 16, LeastStem = 3;

    /// <summary>What is left of a panel that would distract, and of one that hides what matters more.</summary>
    private const float Faint = 0.25f, Clear = 0.5f, Clearing = 0.2f;

    private readonly WorldAnchor place = new();

    private int most = 1;

    public UnitPanel()
    {
        (Width, Height) = (Orb - Joint + TubeWidth, Orb);
        Parts.Add(place);
    }

    public SceneObject? Owner
    {
        get => place.Target;
        set => place.Target = value;
    }

    /// <summary>The height of the panel above the unit's feet.</summary>
    public float Head
    {
        get => place.Place.Y;
        set => place.Place = new Vector3(0, value, 0);
    }

    /// <summary>How much higher than usual it hangs, to leave another one free. A stem then leads to its unit.</summary>
    public float Lift
    {
        get;
        set
        {
            Change(ref field, value);
            place.Aside = new Vector2(0, value);
        }
    }

    /// <summary>Whether it belongs to the selected unit.</summary>
    public bool IsChosen { get; set => Change(ref field, value); }

    /// <summary>The player whose unit it is, where several have units; "" for none. A forecast takes its place.</summary>
    public string Player { get; set => Change(ref field, value); } = "";

    public GameState.Turn Side { get; set => Change(ref field, value); }

    public int Element { get; set => Change(ref field, value); }

    public float Health { get; set => Change(ref field, value); } = 1;

    public int ChasePoints { get; set => Change(ref field, value); }

    public int MostChasePoints { get; set => Change(ref field, value); }

    /// <summary>The forecast of the unit's health, from 0 to 1; null for none.</summary>
    public float? After { get; set => Change(ref field, value); }

    /// <summary>The forecast of the damage or healing, as a short text.</summary>
    public string Forecast { get; set => Change(ref field, value); } = "";

    /// <summary>Whether the unit takes no part in a planned action.</summary>
    public bool IsAside { get; set; }

    /// <summary>Whether it lies over somebody who matters more.</summary>
    public bool IsInTheWay { get; set; }

    /// <summary>Whether the unit would join the planned attack.</summary>
    public bool JoinsIn { get; set => Change(ref field, value); }

    /// <summary>Whether the planned attack would let the unit be chased.</summary>
    public bool WouldBeChased { get; set => Change(ref field, value); }

    /// <summary>How much room it needs above the unit's head, with the words over it or the arrow over the selected one.</summary>
    public float Room => Height + (Forecast != "" || Player != "" ? WordsRoom : IsChosen ? ArrowSize / 3 : 0);

    /// <summary>Whether it belongs to a thing, such as a crate, which has no home to go to.</summary>
    public bool IsOfThing { get; init; }

    /// <summary>Whether the forecast leaves nothing of somebody's health.</summary>
    private bool WouldGoHome => After <= 0 && !IsOfThing;

    public void Show(int hp, int maxHP, int chasePoints) =>
        (most, Health, ChasePoints) = (Math.Max(1, maxHP), hp / (float)Math.Max(1, maxHP), chasePoints);

    public void Foretell(int hp, string text) => (After, Forecast) = (Math.Clamp(hp / (float)most, 0, 1), text);

    /// <summary>Removes the forecast.</summary>
    public void Forget() => (After, Forecast, JoinsIn, WouldBeChased, IsAside) = (null, "", false, false, false);

    protected override void OnUpdate()
    {
        base.OnUpdate();
        Alpha = Easing.Approach(Alpha, IsAside ? Faint : IsInTheWay ? Clear : 1, Clock.RealDelta / Clearing);
    }

    protected override void Paint(Pen pen)
    {
        Box tube = new(
            Box.Left + Orb - Joint, Box.Center.Y + (MostChasePoints > 0 ? 0 : 1 - TubeHeight / 2), TubeWidth, TubeHeight);
        if (Lift > LeastStem)
            pen.Fill(new Box(tube.Center.X - 1, Box.Bottom - Lift, 2, Lift + Orb / 2), Palette.Paper.Fade(0.7f));
        if (IsChosen)
            pen.Sprite("glow", Box.At(Box.Center, Width * 1.5f, Orb * 2.4f), Palette.Marigold);
        GlassBar.Draw(pen, tube, Health, Side.Liquid(), After, After < Health ? Liquid.Gold : Liquid.Sky);
        if (Forecast != "")
            pen.Text(
                Forecast, new Box(tube.Left - 20, tube.Top, tube.Width + 40, 17),
                Lettering.Number.At(17).In(Palette.Paper).Outlined(2.2f), 0.5f);
        else if (Player != "")
            pen.Text(
                Player, new Box(tube.Left - 40, tube.Top + 1, tube.Width + 80, 18), Lettering.Small.In(Palette.Paper).Outlined(2), 0.5f);
        else if (IsChosen)
            PointDown(pen, new Vector2(Box.Center.X, Box.Top + ArrowSize / 5));
        if (MostChasePoints > 0)
            pen.Fill(
                new Box(tube.Left + 3, tube.Bottom - PointHeight, MostChasePoints * PointStep + 2, PointHeight), Palette.Night.Fade(0.8f));
        for (int i = 0; i < MostChasePoints; i++)
        {
            Vector2 point = new(tube.Left + 8 + i * PointStep, tube.Bottom - PointHeight / 2);
            pen.Sprite(i < ChasePoints ? "tile.on" : "tile.off", Box.At(point, PointWidth, PointHeight));
        }
        // What is about to happen takes the place of the element: above the panel it would hide those behind.
        if (WouldGoHome)
            Sign(pen, "Home", Palette.Marigold);
        else if (JoinsIn || WouldBeChased)
            Sign(pen, JoinsIn ? "SwordCross" : "Run", JoinsIn ? Palette.Player : Palette.Marigold);
        else
            pen.Sprite($"element.{Element}", Box.At(Box.Left + Orb / 2, Box.Center.Y, Orb, Orb));
    }

    private static void PointDown(Pen pen, Vector2 tip)
    {
        foreach (Vector2 rim in (Vector2[])[new(0, 2.5f), new(0, -2.5f), new(2.5f, 0), new(-2.5f, 0)])
            pen.Icon("MenuDown", tip + rim, ArrowSize, Palette.Night);
        pen.Icon("MenuDown", tip, ArrowSize, new Tint(Palette.Gleam, Palette.Marigold));
    }

    private void Sign(Pen pen, string icon, SkiaSharp.SKColor color)
    {
        Vector2 middle = new(Box.Left + Orb / 2 - 2, Box.Center.Y);
        pen.Sprite("glow", Box.At(middle, 48, 48), color.Fade(0.9f));
        pen.Sprite("tile.off", Box.At(middle, SignWidth, SignWidth * 0.85f));
        pen.Icon(icon, middle, SignWidth / 2, color.Lighter(0.4f));
    }
}

/// <summary>The forecast of what a skill would do to its target, shown beside the target.</summary>
public sealed class ForecastPanel : GlassPanel
{
    private const float LeastInside = 156, Frame = 13, Gap = 7, Aside = 34, Edge = 8, Head = 37, LineHeight = 20, BarHeight = 18;

    /// <summary>What a unit of distance to the target costs, as much as so many square units of somebody hidden.</summary>
    private const float Distance = 12;

    /// <summary>The possible places around the target, as shares of the panel's size. The farther ones lie beside a whole group.</summary>
    private static readonly Vector2[] Places =
    [
        .. new[] { 1, 1.4f, 1.8f, 2.3f }.SelectMany(static x => new[] { 0.1f, 0.7f, -0.6f, 1.2f, -1.1f }
            .SelectMany(y => new Vector2[] { new(x, y), new(-x, y) })),
        new(0, 1.4f),
    ];

    private static readonly TextStyle Line = Lettering.Small.At(14);

    private readonly WorldAnchor place = new();
    private readonly Label number, what, odds;
    private readonly GlassBar health;
    private readonly Widget reasons;

    /// <summary>The width inside of the frame: that of the widest line.</summary>
    private float inside = LeastInside;

    /// <summary>How much more room each line needs in small windows, where letters stay large enough to read.</summary>
    private static float More => Math.Max(0, Line.Shown().Size * 1.1f - LineHeight);

    public ForecastPanel()
    {
        Parts.Add(place);
        Children.Add(number = new Label { Name = "value", Style = Lettering.PageTitle.At(31), Pivot = Pivot.Left });
        Children.Add(what = new Label { Name = "what", Style = Lettering.Label.In(Palette.Mist), Pivot = Pivot.Left });
        Children.Add(health = new GlassBar { Name = "health", ChangeLiquid = Liquid.Gold });
        Children.Add(odds = new Label
        {
            Name = "odds", Style = Line.In(Palette.Paper), Align = new Vector2(0.5f, 0.5f),
        });
        Children.Add(reasons = new Widget { Name = "reasons", Size = Vector2.Zero });
    }

    /// <summary>Places the panel beside the target where it hides the least, and keeps it inside the window.</summary>
    /// <param name="head">The height of the target.</param>
    /// <param name="width">Its width in the picture.</param>
    /// <param name="others">The areas that the panel should not hide.</param>
    public void Stand(SceneObject target, float head, float width, Camera camera, IReadOnlyList<Box> others)
    {
        Vector3 middle = new(0, head / 2, 0);
        Vector2 seen = WorldAnchor.ToInterface(camera, target.Position + middle);
        Box window = Screen.Visible.Inset(Edge);
        Vector2 best = Places.Select(way => way * new Vector2(Width / 2 + Math.Max(Aside, width / 2), Height / 2 + Aside))
            .MinBy(way => Loss(Box.At(seen + way, Width, Height)));
        (place.Target, place.Place, place.Aside, place.Room) = (target, middle, best, Box.At(0, 0, Width, Height).Inset(-Edge));

        // A panel that reaches outside the window would be pushed back over the target, which is worse than hiding others.
        float Loss(Box panel) => others.Sum(other => Hidden(panel, other))
            + 4 * (panel.Width * panel.Height - Hidden(panel, window)) + Distance * Vector2.Distance(panel.Center, seen);
    }

    private static float Hidden(Box panel, Box other) =>
        Math.Max(0, Math.Min(panel.Right, other.Right) - Math.Max(panel.Left, other.Left))
            * Math.Max(0, Math.Min(panel.Top, other.Top) - Math.Max(panel.Bottom, other.Bottom));

    /// <param name="value">The damage or the healing.</param>
    /// <param name="now">Health now, from 0 to 1.</param>
    /// <param name="after">Health afterwards.</param>
    /// <param name="left">What is left then, in words; "" for nothing. That is what players look for first.</param>
    /// <param name="chances">The chances of a hit and of a critical hit; "" for healing.</param>
    /// <param name="why">What makes it stronger or weaker.</param>
    public void Show(
        int value, string word, float now, float after, string left, string chances, IReadOnlyList<(string Text, bool IsGood)> why)
    {
        number.Text = Written(value);
        (what.Text, odds.Text, health.Text) = (word, chances, left);
        what.Style = left == "" ? Lettering.Strong.At(18).In(Palette.Marigold) : Lettering.Label.In(Palette.Mist);
        (health.Value, health.After, health.Liquid, health.ChangeLiquid) =
            (now, after, after < now ? Liquid.Coral : Liquid.Jade, after < now ? Liquid.Gold : Liquid.Sky);
        bool hasOdds = chances != "";
        float line = LineHeight + More, below = Head + BarHeight + More;
        health.Height = BarHeight + More;
        Height = below + (hasOdds ? line + 3 : 5) + why.Count * line;
        float top = Height / 2;
        Widen(Math.Max(number.Width + Gap + what.Width, List(why, top - below - (hasOdds ? line - 1 : 1) - line / 2)));
        number.Position = new Vector2(-inside / 2, top - 23);
        what.Position = new Vector2(-inside / 2 + number.Width + Gap, top - 26);
        health.Position = new Vector2(0, top - Head - health.Height / 2);
        odds.Position = new Vector2(0, top - below - line / 2 + 1);
        health.Show();
    }

    /// <summary>Lists the buffs of a skill that gives nothing else.</summary>
    public void Show(IReadOnlyList<(string Text, bool IsGood)> gifts)
    {
        (number.Text, what.Text, odds.Text) = ("", "", "");
        health.Hide();
        Height = 14 + gifts.Count * (LineHeight + More);
        Widen(List(gifts, (Height - LineHeight - More) / 2 - 7));
    }

    private void Widen(float needed)
    {
        inside = Math.Max(LeastInside + 4 * More, needed);
        Width = inside + 2 * Frame;
        health.Width = odds.Width = inside;
        reasons.Position = new Vector2(-inside / 2, 0);
    }

    /// <returns>The width of the widest line.</returns>
    private float List(IReadOnlyList<(string Text, bool IsGood)> lines, float y)
    {
        float widest = 0;
        reasons.Object.DestroyChildren();
        foreach ((string text, bool isGood) in lines)
        {
            IconLabel line = new()
            {
                Icon = isGood ? "ArrowUpBold" : "ArrowDownBold", Text = text,
                Style = Line.In(isGood ? Palette.Jade.Lighter(0.45f) : Palette.Coral.Lighter(0.35f)),
                Pivot = Pivot.Left, Position = new Vector2(0, y),
            };
            reasons.Children.Add(line);
            widest = Math.Max(widest, line.Width);
            y -= LineHeight + More;
        }
        return widest;
    }
}
