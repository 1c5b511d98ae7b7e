using Vellmarch.Client.Lobby.Market;
using static Vellmarch.Skin.Numbers;

namespace Vellmarch.Client.Lobby.Bells;

/// <summary>A bell in the list: its name, the price of a ring, and how long or how often it can be rung.</summary>
public sealed class GachaCard : Slip
{
    private readonly PlaceView view = new() { Name = "picture", IsSmall = true, Width = 66, Height = 80 };
    private readonly Sprite sign = new() { SpriteName = "bell", Width = 40, Height = 42 };
    private readonly Sprite plate = new() { Name = "kind", SpriteName = "token.teal.cap", Width = 28, Height = 28 };
    private readonly Sprite kind = new() { Width = 17, Height = 17, Color = Palette.Paper };
    private readonly Label name = new()
    {
        Name = "name", Style = Lettering.Subheading.In(Palette.Ink), Align = new Vector2(0, 0.5f), Pivot = Pivot.Left,
    };
    private readonly IconLabel note = new() { Name = "note", Style = Lettering.Small, Align = new Vector2(0, 0.5f), Pivot = Pivot.Left };
    private readonly IconLabel ends = new()
    {
        Name = "ends", Icon = "ClockOutline", Style = Lettering.Small, Align = new Vector2(1, 0.5f), Pivot = Pivot.Right,
    };
    private readonly PriceTag price = new() { Name = "price", Height = 24, Pivot = Pivot.Left, Style = Lettering.Number.At(17) };
    private readonly Ribbon sale = new() { Name = "sale", Caption = "Shop_sale", Height = 22 };

    public GachaCard(float width)
    {
        (Width, Height) = (width, 96);
        Children.Add([view, sign, plate, name, price, ends, note, sale]);
        plate.Children.Add(kind);
        // The picture leaves room for the stroke that marks the chosen bell.
        float left = -width / 2, picture = left + 46, text = left + 86;
        view.Position = new Vector2(picture, 0);
        sign.Position = new Vector2(picture, 12);
        plate.Position = new Vector2(picture + 19, -24);
        (name.Position, name.Width) = (new Vector2(text, 26), width - 160);
        price.Position = new Vector2(text, 0);
        note.Position = new Vector2(text, -27);
        sale.Position = new Vector2(width / 2 - 36, 27);
        Room = 0;
    }

    /// <summary>The room at the right of the notes, for a button.</summary>
    public float Room
    {
        set => (note.Width, ends.Position) = (Width - 98 - value, new Vector2(Width / 2 - 12 - value, 0));
    }

    /// <summary>Tells what the bell promises, in place of how long it stays.</summary>
    public string Promise
    {
        set => (note.Icon, note.Text) = ("Star", value);
    }

    public void Show(Bell bell, bool isChosen)
    {
        (Name, IsChosen) = (bell.Name, isChosen);
        name.Text = bell.Name;
        view.Address = bell.Lottery.bannerURL ?? "";
        price.Show(bell.Price, bell.UsualPrice);
        sale.SetShown(bell.UsualPrice > bell.Price.Amount);
        bool isCounted = bell.DailyMost > 0;
        note.Icon = isCounted ? "CalendarToday" : "ClockOutline";
        note.Text = isCounted ? Caption.Get("Bell_today", Written(Math.Max(0, bell.DailyMost - bell.DailyRung)), Written(bell.DailyMost))
            : TimeLeft.Rounded(bell.Left);
        // A bell that is counted can end as well.
        ends.SetShown(isCounted && TimeLeft.IsShort(bell.Left));
        ends.Text = TimeLeft.Rounded(bell.Left);
        ends.Width = ends.Position.X - price.Position.X - price.Width - Measures.Gap;
        sign.Turn = isChosen ? 12 : 0;
        kind.SpriteName = "icon." + (bell.Chances.All(static chance => chance.Who.All(static one => one.Kind == GoodsKind.Weapon)) ? "Anvil"
            : bell.Price.Kind == GoodsKind.Gem ? "DoorOpen"
            : bell.Price.Kind == GoodsKind.Gold ? "Store"
            : bell.DailyMost > 0 ? "PartyPopper"
            : "Feather");
    }
}
