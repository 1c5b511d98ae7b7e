using System.Numerics;
using Vellmarch.Engine.Interface;
using Vellmarch.Engine.Interface.Drawing;
using Vellmarch.Engine.Interface.Text;

namespace Vellmarch.Skin.Widgets;

/// <summary>How much of a currency there is, with a button to get more where there is a way.</summary>
public class CoinCounter : Widget
{
    private RoundButton? more;

    public CoinCounter() => (Width, Height) = (150, 34);

    /// <summary>"gold", "gem", "karma", "action", "march" or "war"; "" where something else stands for it.</summary>
    public string Coin { get; set => Change(ref field, value); } = "gold";

    public long Amount
    {
        set => Text = Numbers.Written(value);
    }

    public string Text { get; set => Change(ref field, value ?? ""); } = "0";

    /// <summary>Called when the player presses the button for more; without it there is no button.</summary>
    public Action? More
    {
        get => more?.Clicked;
        set
        {
            more ??= new RoundButton { Name = "more", Icon = "PlusThick", Enamel = Enamel.Gold, Diameter = 28, Parent = Object };
            more.HitArea = more.Box.Inset(-8);
            more.Clicked = value;
            Arrange();
        }
    }

    protected override void Arrange() => more?.Position = new Vector2(Box.Right - 14, Box.Center.Y);

    protected override void Paint(Pen pen)
    {
        pen.Sprite("well.night", Box.Inset(4, 0));
        if (Coin.Length > 0)
            pen.Sprite("coin." + Coin, Box.At(Box.Left + 10, Box.Center.Y, 34, 34));
        pen.Text(Text, Box.SkipLeft(30).SkipRight(more is null ? 16 : 38), Lettering.Number.At(17).In(Palette.Paper), 1);
    }
}

/// <summary>A row of a list of values: a sign, a name, its value and what is added to it.</summary>
public class ValueRow : Widget
{
    private const float Border = 10, SignRoom = 32, MoreRoom = 52, MoreGap = 6, AlertRoom = 26;

    public ValueRow() => (Width, Height) = (330, 40);

    public string Icon { get; set => Change(ref field, value ?? ""); } = "";

    public string Text { get; set => Change(ref field, value ?? ""); } = "";

    /// <summary>The key of the caption that is the name.</summary>
    public string? Caption
    {
        get;
        set => Text = Label.Fill(field = value, Text);
    }

    public string Value { get; set => Change(ref field, value ?? ""); } = "";

    /// <summary>What bonuses add, such as "+14"; a leading minus shows as a loss.</summary>
    public string More { get; set => Change(ref field, value ?? ""); } = "";

    /// <summary>Set it for every other row of a list.</summary>
    public bool IsStriped { get; set => Change(ref field, value); }

    /// <summary>For rows on lacquer or glass instead of paper.</summary>
    public bool IsOnLacquer { get; set => Change(ref field, value); }

    /// <summary>Whether something is wrong with the value: it gets a sign and is shown in coral.</summary>
    public bool IsShort { get; set => Change(ref field, value); }

    protected override void Paint(Pen pen)
    {
        if (IsStriped)
            pen.Fill(Box, Palette.Sand.Fade(0.55f));
        Box room = IsOnLacquer ? Box : Box.Inset(Border, 0);
        if (Icon.Length > 0)
            pen.Icon(Icon, new Vector2(room.Left + 10, Box.Center.Y), 22, IsOnLacquer ? Palette.Brass : Palette.Bronze);
        room = room.SkipLeft(Icon.Length > 0 ? SignRoom : 0);
        if (More.Length > 0)
        {
            pen.Text(
                More, room.SkipLeft(room.Width - MoreRoom + MoreGap),
                Lettering.Strong.At(15).In(More.StartsWith('-') ? Palette.Brick : Palette.Pine), 1);
            room = room.SkipRight(MoreRoom);
        }
        TextStyle number = IsOnLacquer ? Lettering.Number.At(17).In(Palette.Paper) : Lettering.Number;
        SkiaSharp.SKColor alert = IsOnLacquer ? Palette.Coral.Lighter(0.35f) : Palette.Brick;
        pen.Text(Value, room, IsShort ? number.In(alert) : number, 1);
        room = room.SkipRight(Pen.Measure(Value, number).X + 8);
        if (IsShort)
            pen.Icon("AlertCircle", new Vector2(room.Right - 8, Box.Center.Y), 18, alert);
        pen.Text(Text, room.SkipRight(IsShort ? AlertRoom : 0), IsOnLacquer ? Lettering.Label.In(Palette.Mist) : Lettering.Strong);
    }
}
