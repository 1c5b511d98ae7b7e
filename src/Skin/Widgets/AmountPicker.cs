using System.Globalization;
using System.Numerics;
using Vellmarch.Engine.Interface;

namespace Vellmarch.Skin.Widgets;

/// <summary>Picks an amount: written into the field, turned with the wheel, counted with minus and plus, or all at once.</summary>
public class AmountPicker : Widget, IWheeled
{
    private const float Gap = 6, MostWidth = 78, UsualField = 76;

    private readonly RoundButton less, more;
    private readonly InputField number;
    private TealButton? all;
    private int value;

    public AmountPicker()
    {
        Touchable = true;
        less = MakeKey("Minus", -1);
        more = MakeKey("PlusThick", 1);
        number = new InputField
        {
            Name = "number", Align = 0.5f, CharacterLimit = 10, Allows = char.IsAsciiDigit, SelectsAll = true, Changed = Read,
            Parent = Object,
            FocusChanged = hasFocus =>
            {
                if (!hasFocus)
                    Write();
            },
        };
        (Width, Height) = (2 * (Measures.Touch + Gap) + UsualField, Measures.Touch);
        Write();
    }

    /// <summary>The key of the caption on a button that takes all at once; without it there is none.</summary>
    public string? MostCaption
    {
        get => all?.Caption;
        init
        {
            all = new TealButton { Name = "most", Caption = value, Width = MostWidth, Parent = Object, Clicked = () => Value = Most };
            Width += MostWidth + Gap;
            Write();
        }
    }

    /// <summary>Runs a refresh that sets amounts anew, and chooses the former ones again as far as they are still possible.</summary>
    public static void Keep(IReadOnlyList<AmountPicker> pickers, Action refresh)
    {
        int[] chosen = [.. pickers.Select(static picker => picker.Value)];
        refresh();
        for (int i = 0; i < chosen.Length; i++)
            pickers[i].Value = chosen[i];
    }

    public int Least
    {
        get;
        set
        {
            field = value;
            Value = this.value;
        }
    }

    public int Most
    {
        get;
        set
        {
            field = value;
            Value = this.value;
        }
    } = 99;

    public int Value
    {
        get => value;
        set
        {
            bool isNew = Change(ref this.value, Math.Clamp(value, Least, Math.Max(Least, Most)));
            Write();
            if (isNew)
                Changed?.Invoke(this.value);
        }
    }

    public Action<int>? Changed { get; set; }

    bool IWheeled.OnWheel(float turns)
    {
        Value += Math.Sign(turns);
        return true;
    }

    protected override void Arrange()
    {
        if (number is null)
            return;
        float key = Height - 4, end = Box.Right - (all is null ? 0 : MostWidth + Gap), y = Box.Center.Y;
        (less.Diameter, more.Diameter) = (key, key);
        less.Position = new Vector2(Box.Left + key / 2, y);
        more.Position = new Vector2(end - key / 2, y);
        (number.Width, number.Height) = (Math.Max(1, end - Box.Left - 2 * (key + Gap)), key);
        number.Style = Lettering.Number.At(Height * 0.4f);
        number.Position = new Vector2((Box.Left + end) / 2, y);
        all?.Height = key;
        all?.Position = new Vector2(Box.Right - MostWidth / 2, y);
    }

    /// <summary>Takes over what was typed. Numbers that are too small are ignored, as they may be the beginning of a larger one.</summary>
    private void Read(string text)
    {
        if (long.TryParse(text, NumberStyles.None, CultureInfo.InvariantCulture, out long written) && written >= Least && written != value)
            Value = (int)Math.Min(written, Most);
    }

    private void Write()
    {
        string text = value.ToString(CultureInfo.InvariantCulture);
        if (number.Value != text)
            number.Value = text;
        (less.Enabled, more.Enabled) = (value > Least, value < Most);
        all?.Enabled = value < Most;
    }

    private RoundButton MakeKey(string icon, int way) => new()
    {
        Name = icon, Icon = icon, Parent = Object, Clicked = () => Value += way,
        Parts =
        {
            new HoldToRepeat
            {
                Step = size =>
                {
                    Value += way * size;
                    return way > 0 ? value < Most : value > Least;
                },
            },
        },
    };
}
