using System.Globalization;
using System.Numerics;
using Vellmarch.Battle.Rules;
using Vellmarch.Engine;
using Vellmarch.Engine.Interface;
using Vellmarch.Engine.World;
using Vellmarch.Skin;
using Vellmarch.Skin.Widgets;

namespace Vellmarch.Client.Battle.Hud;

/// <summary>Hangs over a unit on the field: its element, its health, and how often it can still be chased.</summary>
public sealed class UnitPanel : Widget
{
    private const float Orb = 20, TubeWidth = 52, TubeHeight = 9;

    private readonly WorldAnchor place = new();

    public UnitPanel()
    {
        (Width, Height) = (Orb + TubeWidth, Orb);
        Parts.Add(place);
    }

    public SceneObject? Owner
    {
        get => place.Target;
        set => place.Target = value;
    }

    /// <summary>Where the unit's head is, from its feet.</summary>
    public float Head
    {
        get => place.Place.Y;
        set => place.Place = new Vector3(0, value, 0);
    }

    public GameState.Turn Side { get; set => Change(ref field, value); }

    public int Element { get; set => Change(ref field, value); }

    public float Health { get; set => Change(ref field, value); } = 1;

    public int ChasePoints { get; set => Change(ref field, value); }

    public int MostChasePoints { get; set => Change(ref field, value); }

    /// <summary>It would join the blow that is being aimed.</summary>
    public bool JoinsIn { get; set => Change(ref field, value); }

    /// <summary>It would be chased after the blow that is being aimed.</summary>
    public bool WouldBeChased { get; set => Change(ref field, value); }

    protected override void Paint(Engine.Interface.Drawing.Ui ui)
    {
        Box tube = new(Box.Left + Orb - 5, Box.Center.Y - TubeHeight / 2 + 1, TubeWidth, TubeHeight);
        ui.Sprite("progress.groove", tube);
        ui.PushClip(tube.TakeLeft(tube.Width * Health));
        ui.Sprite("progress." + Side.Liquid(), tube);
        ui.PopClip();
        for (int i = 0; i < MostChasePoints; i++)
            ui.Sprite(i < ChasePoints ? "tile.on" : "tile.off", Box.At(tube.Left + 9 + i * 10, tube.Bottom - 4, 11, 8));
        ui.Sprite($"element.{Element}", Box.At(Box.Left + Orb / 2, Box.Center.Y, Orb, Orb));
        if (JoinsIn || WouldBeChased)
            Mark(ui, JoinsIn ? "SwordCross" : "Run", JoinsIn ? Palette.Player : Palette.Marigold);
    }

    private void Mark(Engine.Interface.Drawing.Ui ui, string icon, SkiaSharp.SKColor color)
    {
        Vector2 sign = new(Box.Center.X, Box.Top + 17);
        ui.Sprite("glow", Box.At(sign, 54, 54), color.Fade(0.8f));
        ui.Sprite("tile.off", Box.At(sign, 40, 34));
        ui.Icon(icon, sign, 21, color.Lighter(0.4f));
    }
}

/// <summary>What a blow or a spell would do to whom the player aims at. It keeps to the side that looks away from the one who acts.</summary>
public sealed class ForecastPanel : GlassPanel
{
    private const float Inside = 156, Aside = 34;

    /// <summary>Where it may stand, from the target's middle: beside, above and below, as shares of its size.</summary>
    private static readonly Vector2[] Places = [new(1, 0.1f), new(-1, 0.1f), new(1, 0.7f), new(-1, 0.7f), new(0, 1.2f), new(1, -0.6f), new(-1, -0.6f)];

    private readonly WorldAnchor place = new();
    private readonly Label number, what, odds;
    private readonly ChangeBar health;
    private readonly Widget reasons;

    public ForecastPanel()
    {
        Width = Inside + 26;
        Parts.Add(place);
        Children.Add(number = new Label { Name = "value", Style = Lettering.PageTitle.At(31), Pivot = Pivot.Left });
        Children.Add(what = new Label { Name = "what", Style = Lettering.Label.In(Palette.Mist), Pivot = Pivot.Left });
        Children.Add(health = new ChangeBar { Name = "health", Width = Inside, Height = 13, ChangeLiquid = "gold" });
        Children.Add(odds = new Label
        {
            Name = "odds", Style = Lettering.Small.At(14).In(Palette.Paper), Width = Inside, Align = new Vector2(0.5f, 0.5f),
        });
        Children.Add(reasons = new Widget { Name = "reasons", Size = Vector2.Zero });
    }

    /// <summary>Takes the place beside the target where it hides the fewest others.</summary>
    /// <param name="head">The height of the target.</param>
    /// <param name="others">Everybody on the field, as they are seen.</param>
    public void Stand(SceneObject target, float head, Camera camera, IReadOnlyList<Box> others)
    {
        Vector3 middle = new(0, head / 2, 0);
        Vector2 seen = WorldAnchor.ToInterface(camera, target.Position + middle);
        Vector2 best = Places.Select(way => way * new Vector2(Width / 2 + Aside, Height / 2 + Aside)).MinBy(way => others.Sum(other => Hidden(Box.At(seen + way, Width, Height), other)));
        (place.Target, place.Place, place.Aside) = (target, middle, best);
    }

    private static float Hidden(Box panel, Box other) =>
        Math.Max(0, Math.Min(panel.Right, other.Right) - Math.Max(panel.Left, other.Left)) * Math.Max(0, Math.Min(panel.Top, other.Top) - Math.Max(panel.Bottom, other.Bottom));

    /// <param name="value">Damage, or health that comes back.</param>
    /// <param name="now">Health now, from 0 to 1.</param>
    /// <param name="after">Health afterwards.</param>
    /// <param name="chances">Whether it hits, and how often it hits hard; "" when it cannot miss.</param>
    /// <param name="why">What makes it stronger or weaker.</param>
    public void Show(int value, string word, float now, float after, string chances, IReadOnlyList<(string Text, bool IsGood)> why)
    {
        number.Text = value.ToString("N0", CultureInfo.InvariantCulture);
        (what.Text, odds.Text) = (word, chances);
        (health.Value, health.After, health.Liquid, health.ChangeLiquid) = (now, after, after < now ? "coral" : "jade", after < now ? "gold" : "sky");
        reasons.Object.DestroyChildren();
        Height = 78 + why.Count * 20;
        float top = Height / 2;
        number.Position = new Vector2(-Inside / 2, top - 23);
        what.Position = new Vector2(-Inside / 2 + number.Width + 7, top - 26);
        health.Position = new Vector2(0, top - 46);
        odds.Position = new Vector2(0, top - 64);
        for (int i = 0; i < why.Count; i++)
            reasons.Children.Add(new IconLabel
            {
                Icon = why[i].IsGood ? "ArrowUpBold" : "ArrowDownBold", Text = why[i].Text, Style = Lettering.Small.At(14).In(why[i].IsGood ? Palette.Jade.Lighter(0.45f) : Palette.Coral.Lighter(0.35f)),
                Pivot = Pivot.Left, Position = new Vector2(-Inside / 2, top - 84 - i * 20),
            });
    }
}
