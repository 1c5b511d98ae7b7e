using Vellmarch.Engine.Interface.Drawing;
using static Vellmarch.Skin.Numbers;

namespace Vellmarch.Client.Lobby.Equipment;

/// <summary>The picture of a thing with its marks: stars, level or number, its bearer, a lock, and a tick when selected.</summary>
public sealed class ThingCard : GoodsFrame
{
    private const float StarShare = 0.155f, MarkShare = 0.32f, LeastMark = 16, LargestMark = 34, LargestSocket = 13;

    /// <summary>The room for the number in the lower corner.</summary>
    private const float NumberHeight = 17;

    /// <summary>Smaller cards have no room for stars.</summary>
    private const float LeastForStars = 72;

    private readonly GoodsFrame bearer = new() { Name = "bearer", Width = 32, Height = 32, Touchable = false };

    public ThingCard()
    {
        (Width, Height) = (84, 84);
        Children.Add(bearer);
    }

    public bool IsLocked { get; set => Change(ref field, value); }

    /// <summary>Whether the thing is one of several selected ones.</summary>
    public bool IsPicked { get; set => Change(ref field, value); }

    /// <summary>The number of stars; 0 for none.</summary>
    public int Stars { get; set => Change(ref field, value); }

    /// <summary>The sprites of a weapon's sockets, or of the jewels in them.</summary>
    private string[] sockets = [];

    /// <summary>An icon for the upper left corner, such as "HandBackRight" for the weapon in hand.</summary>
    public string Mark { get; set => Change(ref field, value); } = "";

    /// <summary>The heat that it gives in the furnace; 0 shows nothing.</summary>
    public int Heat { get; set => Change(ref field, value); }

    public void Show(Thing? thing)
    {
        bearer.SetShown(thing is { Bearer: >= 0 });
        (IsLocked, Stars) = (thing?.Weapon?.locked == true, thing?.Weapon is null ? 0 : thing.Stars);
        sockets = [.. (thing?.Design?.jewelryColors ?? []).Select((colour, socket) =>
            ClientData.GetJewelryData(thing!.Weapon!.jewelry?.ElementAtOrDefault(socket) ?? 0) is { } jewel ? $"jewel.{jewel.color}"
                : $"socket.{colour}")];
        if (thing is null)
        {
            (Rarity, Count) = (0, "");
            return;
        }
        this.ShowGoods(thing.Goods, CountOf(thing));
        if (thing.Bearer >= 0)
            bearer.ShowGoods(Goods.Unit(thing.Bearer));
    }

    private static string CountOf(Thing thing) =>
        thing.Weapon is { } weapon ? $"{weapon.lv}"
        // Skills without a copy are those that companions know by heart.
        : thing is { Kind: GoodsKind.Weapon or GoodsKind.Unit } or { Kind: GoodsKind.Skill, Amount: 0 } ? "" : "x" + Written(thing.Amount);

    protected override void Arrange()
    {
        base.Arrange();
        bearer.Position = new Vector2(Box.Left + 14, Box.Top - 14);
    }

    protected override void Paint(Pen pen)
    {
        base.Paint(pen);
        float star = Width * StarShare, mark = Math.Clamp(Width * MarkShare, LeastMark, LargestMark);
        for (int i = 0; i < Stars && Width >= LeastForStars; i++)
            pen.Sprite("star.on", Box.At(Box.Left + star * (0.85f + i * 0.72f), Box.Bottom + star * 0.85f, star, star));
        // The sockets lie between the mark in the upper corner and the number in the lower one.
        float socket = Math.Min(LargestSocket, (Height - mark - NumberHeight) / Math.Max(3, sockets.Length));
        for (int i = 0; i < sockets.Length && Width >= LeastForStars; i++)
            pen.Sprite(sockets[i], Box.At(Box.Right - socket * 0.7f, Box.Top - mark - socket * (i + 0.5f), socket, socket));
        if (Mark.Length > 0)
        {
            Vector2 place = new(Box.Left + mark / 2, Box.Top - mark / 2);
            pen.Sprite("token.teal.cap", Box.At(place, mark, mark));
            pen.Icon(Mark, place, mark * 0.66f, Palette.Paper);
        }
        if (Heat > 0)
        {
            Box plate = new(Box.Left + 3, Box.Top - 23, 50, 20);
            pen.Sprite("badge.level", plate);
            pen.Icon("Fire", new Vector2(plate.Left + 11, plate.Center.Y), 15, Palette.Marigold);
            pen.Text($"{Heat}", plate.SkipLeft(17).SkipRight(5), Lettering.Small.In(Palette.Gleam), 0.5f);
        }
        Vector2 corner = new(Box.Right - mark / 2, Box.Top - mark / 2);
        if (IsPicked)
        {
            pen.Icon("Circle", corner, mark * 1.1f, Palette.Paper);
            pen.Icon("CheckCircle", corner, mark, Palette.Jade.Darker(0.2f));
        }
        else if (IsLocked)
        {
            pen.Sprite("token.gold.cap", Box.At(corner, mark, mark));
            pen.Icon("Lock", corner, mark * 0.6f, Palette.Rust);
        }
    }
}

/// <summary>A thing in a list: its card with its name below.</summary>
public sealed class ThingCell : Widget
{
    /// <summary>The cells of a whole list; three rows are seen in the lowest window.</summary>
    public static readonly RecordCells InList = new(114, 118, 6);

    /// <summary>How pale things are that the player knows but does not have.</summary>
    private const float NoneLeft = 0.5f;

    private readonly Label name;
    private Thing? shown;

    public ThingCell()
    {
        (Width, Height) = (InList.Width, InList.Height);
        Children.Add(Card = new ThingCard
        {
            Name = "thing", Width = 72, Height = 72, Position = new Vector2(0, 20), Parts = { new Explains(() => shown?.InFull) },
        });
        Children.Add(name = new Label
        {
            Name = "name", Style = Lettering.Small.In(Palette.Mist) with { LineHeight = 1.1f }, Width = 110, Height = 40, Wraps = true,
            MaxLines = 2, Align = new Vector2(0.5f, 1), Position = new Vector2(0, -39),
        });
    }

    public ThingCard Card { get; }

    public Action? Clicked
    {
        set => Card.Clicked = value;
    }

    /// <summary>Whether the cell lies on a light ground, and needs dark text.</summary>
    public bool IsOnPaper
    {
        set => name.Color = value ? Palette.Umber : Palette.Mist;
    }

    public void Show(Thing thing, bool isChosen = false, bool isPicked = false)
    {
        Name = $"{thing.Goods.Word} {thing.Id}";
        shown = thing;
        Card.Show(thing);
        (name.Text, Card.IsChosen, Card.IsPicked) = (thing.Title, isChosen || isPicked, isPicked);
        Card.Alpha = thing.Amount > 0 ? 1 : NoneLeft;
    }
}
