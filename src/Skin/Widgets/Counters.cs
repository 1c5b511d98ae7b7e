using System.Globalization;
using System.Numerics;
using Vellmarch.Engine.Interface;
using Vellmarch.Engine.Interface.Drawing;

namespace Vellmarch.Skin.Widgets;

/// <summary>How much of a currency there is, with a button to get more where there is a way.</summary>
public class CoinCounter : Widget
{
    private RoundButton? more;

    public CoinCounter() => (Width, Height) = (150, 34);

    /// <summary>"gold", "gem", "karma" or "action".</summary>
    public string Coin { get; set => Change(ref field, value); } = "gold";

    public long Amount
    {
        set => Text = value.ToString("N0", CultureInfo.InvariantCulture);
    }

    public string Text { get; set => Change(ref field, value ?? ""); } = "0";

    /// <summary>Called when the player wants more; giving it brings the button.</summary>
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

    protected override void Paint(Ui ui)
    {
        ui.Sprite("well.night", Box.Inset(4, 0));
        ui.Sprite("coin." + Coin, Box.At(Box.Left + 10, Box.Center.Y, 34, 34));
        ui.Text(Text, Box.SkipLeft(30).SkipRight(more is null ? 16 : 38), Lettering.Number.At(17).In(Palette.Paper), 1);
    }
}

/// <summary>Chooses a whole number with a minus and a plus; holding one of them counts faster and faster.</summary>
public class Stepper : Widget
{
    private readonly RoundButton less, more;
    private readonly Label number;
    private int value = 1;

    public Stepper()
    {
        less = MakeButton("Minus", -1);
        more = MakeButton("PlusThick", 1);
        number = new Label { Name = "number", Style = Lettering.Heading.At(46), Text = "1", Parent = Object };
        (Width, Height) = (200, 60);
    }

    public int Least { get; set; } = 1;

    public int Most { get; set; } = 99;

    public int Value
    {
        get => value;
        set
        {
            if (!Change(ref this.value, Math.Clamp(value, Least, Math.Max(Least, Most))))
                return;
            number.Text = this.value.ToString(CultureInfo.InvariantCulture);
            Changed?.Invoke(this.value);
        }
    }

    public Action<int>? Changed { get; set; }

    protected override void Arrange()
    {
        less.Position = new Vector2(Box.Left + 25, Box.Center.Y);
        more.Position = new Vector2(Box.Right - 25, Box.Center.Y);
        number.Position = Box.Center;
        number.Width = Math.Max(1, Width - 110);
    }

    private RoundButton MakeButton(string icon, int step) => new()
    {
        Name = icon, Icon = icon, Diameter = 50, Parent = Object,
        Clicked = () => Value += step,
        Parts = { new LongPress { RepeatAfter = 0.12f, Held = () => Value += step } },
    };
}

/// <summary>A row of a list of values: a sign, a name, its value and what is added to it.</summary>
public class ValueRow : Widget
{
    public ValueRow() => (Width, Height) = (330, 40);

    public string Icon { get; set => Change(ref field, value ?? ""); } = "";

    public string Text { get; set => Change(ref field, value ?? ""); } = "";

    public string Value { get; set => Change(ref field, value ?? ""); } = "";

    /// <summary>What bonuses add, such as "+14"; a leading minus shows as a loss.</summary>
    public string More { get; set => Change(ref field, value ?? ""); } = "";

    /// <summary>Set it for every other row of a list.</summary>
    public bool IsStriped { get; set => Change(ref field, value); }

    protected override void Paint(Ui ui)
    {
        if (IsStriped)
            ui.Fill(Box, Palette.Sand.Fade(0.55f));
        if (Icon.Length > 0)
            ui.Icon(Icon, new Vector2(Box.Left + 20, Box.Center.Y), 22, Palette.Bronze);
        float left = Icon.Length > 0 ? 42 : 10, right = More.Length > 0 ? 62 : 10;
        ui.Text(Text, Box.SkipLeft(left).SkipRight(right + 70), Lettering.Strong);
        ui.Text(Value, Box.SkipLeft(left).SkipRight(right), Lettering.Number, 1);
        ui.Text(More, Box.TakeRight(60).SkipRight(10), Lettering.Strong.At(15).In((More.StartsWith('-') ? Palette.Coral : Palette.Jade).Darker(0.2f)), 1);
    }
}
