using System.Globalization;
using System.Numerics;
using Vellmarch.Engine.Interface;
using Vellmarch.Engine.Interface.Drawing;

namespace Vellmarch.Skin.Widgets;

/// <summary>A number of news on the corner of a widget; it is hidden for 0.</summary>
public class CountBadge : Widget
{
    private int count;

    public CountBadge() => (Width, Height) = (24, 24);

    public int Count
    {
        get => count;
        set
        {
            if (Change(ref count, value))
                Width = 16 + 8 * Written.Length;
        }
    }

    /// <summary>Stands in place of the number; null shows the number.</summary>
    public string? Text
    {
        get;
        set
        {
            if (Change(ref field, value))
                Width = 16 + 8 * Written.Length;
        }
    }

    private string Written => Text ?? (count > 99 ? "99+" : count.ToString(CultureInfo.InvariantCulture));

    protected override void Paint(Pen pen)
    {
        if (count <= 0)
            return;
        pen.Sprite("badge.count", Box);
        pen.Text(Written, Box, Lettering.Small.In(Palette.Paper), 0.5f);
    }
}

/// <summary>A cloth strip with a word. Without a width it is as wide as its word needs.</summary>
public class Ribbon : Label
{
    private const float LeastLetters = 13;

    private bool gold;

    public Ribbon()
    {
        // The letters follow the height, which must not follow them.
        Height = 28;
        Style = Lettering.Button.In(Palette.Paper);
    }

    /// <summary>Gold for what is special, coral for all else.</summary>
    public bool IsGold
    {
        get => gold;
        set
        {
            if (Change(ref gold, value))
                Arrange();
        }
    }

    /// <summary>The swallow tails take room from the word on both sides.</summary>
    protected override float Indent => Height * 0.6f;

    protected override float Outdent => Height * 0.6f;

    protected override void Arrange()
    {
        FontSize = Math.Max(LeastLetters, Height * 0.56f);
        Style = Lettering.Button.In(gold ? Palette.Rust : Palette.Paper);
    }

    protected override void Paint(Pen pen)
    {
        pen.Sprite(gold ? "ribbon.gold" : "ribbon", Box);
        base.Paint(pen);
    }
}

/// <summary>A row of stars: lit ones, and dark ones up to the limit.</summary>
public class Stars : Widget
{
    private const float Step = 0.92f;
    private const int HighestRarity = 5;

    public Stars() => Arrange();

    public int Lit { get; set => Resize(ref field, value); }

    /// <summary>How many places there are; 0 shows lit ones alone.</summary>
    public int Limit { get; set => Resize(ref field, value); }

    /// <summary>Which places are lit, where it isn't just the first ones.</summary>
    public IReadOnlyList<bool>? Places
    {
        get;
        set
        {
            if (Change(ref field, value))
                (Lit, Limit) = (value?.Count(static isLit => isLit) ?? 0, value?.Count ?? 0);
        }
    }

    public float StarSize { get; set => Resize(ref field, value); } = 26;

    /// <summary>Shows the rarity of a thing, out of the highest; nothing for things without one.</summary>
    public void Rate(int rarity) => (Lit, Limit) = (rarity, rarity > 0 ? HighestRarity : 0);

    protected override void Arrange()
    {
        if (StarSize != Height || Width != WholeWidth)
            (Width, Height) = (WholeWidth, StarSize);
    }

    protected override void Paint(Pen pen)
    {
        Vector2 left = new(Box.Left, Box.Center.Y);
        if (Places is null)
            Draw(pen, left, StarSize, Lit, Limit);
        for (int i = 0; i < Places?.Count; i++)
            Draw(pen, left + new Vector2(i * StarSize * Step, 0), StarSize, Places[i] ? 1 : 0, limit: 1);
    }

    internal static void Draw(Pen pen, Vector2 left, float size, int lit, int limit = 0)
    {
        for (int i = 0; i < Math.Max(lit, limit); i++)
            pen.Sprite(i < lit ? "star.on" : "star.off", Box.At(left.X + size * (0.5f + i * Step), left.Y, size, size));
    }

    private float WholeWidth => StarSize * (Math.Max(Lit, Limit) * Step + 1 - Step);
}

/// <summary>Small tiles that tell which of several pages is shown.</summary>
public class PageDots : Widget
{
    /// <summary>The distance from one to the next.</summary>
    public const float Step = 28;

    public PageDots() => (Width, Height) = (120, 14);

    public int Count { get; set => Change(ref field, value); } = 1;

    public int Current { get; set => Change(ref field, value); }

    protected override void Paint(Pen pen)
    {
        for (int i = 0; i < Count; i++)
            pen.Sprite(i == Current ? "tile.on" : "tile.off", Box.At(Box.Center.X + (i - (Count - 1) / 2f) * Step, Box.Center.Y, 22, 14));
    }
}
