using Vellmarch.Engine.Interface.Drawing;

namespace Vellmarch.Client.Battle.Hud;

/// <summary>A unit in the order panel. Units that have acted are pale and ticked; the next one has an arrow.</summary>
public class BattleThumbnail : GoodsFrame
{
    private const float Period = 1.6f;

    private readonly Button blessing;

    private readonly Tooltip gift = new() { Title = "" };

    private readonly Label name;

    private (int UnitID, AvatarObject? Look) shown = (int.MinValue, null);

    public BattleThumbnail()
    {
        (Width, Height) = (52, 52);
        Children.Add(blessing = new Button
        {
            Name = "blessing", Width = 26, Height = 24, Clicked = () => BlessingClicked?.Invoke(),
            Parts = { gift },
        });
        blessing.Hide();
        Children.Add(name = new Label { Name = "name", Style = Lettering.Small.At(13).In(Palette.Mist).Outlined(1.5f) });
    }

    /// <summary>Called when the sign of the partner's blessing is pressed.</summary>
    public Action? BlessingClicked { get; set; }

    /// <summary>The health from 0 to 1; below 0 to show none.</summary>
    public float Health { get; set => Change(ref field, value); } = 1;

    public Liquid Liquid { get; set => Change(ref field, value); }

    public bool HasActed { get; set => Change(ref field, value); }

    public bool IsNext { get; set => Change(ref field, value); }

    /// <summary>"Crown" for the leader, "AccountHeart" for a friend's unit; empty for all others.</summary>
    public string Mark { get; set => Change(ref field, value ?? ""); } = "";

    /// <summary>Whether the unit's partner can give a blessing now.</summary>
    public bool HasBlessing { get; set => Change(ref field, value); }

    /// <param name="room">How far the next portrait is away.</param>
    public void Show(Actor unit, float room)
    {
        if (shown != (unit.UnitID, unit.Look))
            this.ShowUnit(unit.UnitID, unit.Look);
        shown = (unit.UnitID, unit.Look);
        (Health, Liquid, HasActed, Mark) = (unit.Health, unit.Side.Liquid(), unit.HasActed, unit.Mark);
        (name.Text, name.Width, name.Position) = (unit.Name, room - 2, new Vector2(0, -Height / 2 - 9));
        HasBlessing = unit.Partner is not null;
        blessing.SetShown(HasBlessing);
        if (unit.Partner is var (kind, partner))
            (gift.Title, gift.Text) =
                (partner, string.Join(" ", Caption.GetBuffInfoDescList(ClientData.GetUnitData(kind)?.DefenderBuff ?? -1) ?? []));
        blessing.Position = new Vector2(Width / 2 - 6, Height / 2 - 6);
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (IsNext)
            Repaint();
    }

    protected override void Paint(Pen pen)
    {
        base.Paint(pen);
        if (HasActed)
        {
            pen.Fill(Box.Inset(4), Palette.Night.Fade(0.62f));
            pen.Icon("CheckBold", Box.Center + new Vector2(0, 3), Width * 0.5f, Palette.Mist);
        }
        if (Health >= 0)
            GlassBar.Draw(pen, Box.Inset(4, 3).TakeBottom(7), Health, Liquid);
        if (Mark.Length > 0)
            Sign(pen, Mark, new Vector2(Box.Left + 6, Box.Top - 6), Palette.Marigold);
        if (HasBlessing)
            Sign(pen, "AutoFix", new Vector2(Box.Right - 6, Box.Top - 6), Palette.Jade.Lighter(0.4f));
        if (IsNext)
            pen.Icon("MenuDown", new Vector2(Box.Center.X, Box.Top + 5 + 3 * Motion.Breathe(Clock.RealTime, Period)), 32, Palette.Marigold);
    }

    private static void Sign(Pen pen, string icon, Vector2 place, SkiaSharp.SKColor color)
    {
        pen.Sprite("tile.off", Engine.Interface.Box.At(place, 26, 22));
        pen.Icon(icon, place, 14, color);
    }
}
