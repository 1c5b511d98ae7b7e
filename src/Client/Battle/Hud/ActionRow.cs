using Vellmarch.Engine.Interface.Drawing;

namespace Vellmarch.Client.Battle.Hud;

/// <summary>
/// The keys for a unit's actions: its skills, and last the key to stay, or to carry out what is aimed, which has the same place for
/// everybody. They shrink when there are many.
/// </summary>
public sealed class ActionRow : Widget
{
    private const float Gap = 8;

    /// <summary>The room for the last key, which suits the widest one, so that the skills stay where they are when it changes.</summary>
    private const float LastRoom = 150;

    public ActionRow() => (Width, Height, Pivot) = (716, 112, Pivot.Bottom);

    public void Show(IReadOnlyList<Button> keys)
    {
        Object.DestroyChildren();
        float last = (Width - LastRoom) / 2, all = keys.SkipLast(1).Sum(static key => key.Width + Gap) + LastRoom / 2;
        float size = Math.Min(1, (Width / 2 + last) / all), left = last - all * size;
        foreach (Button key in keys)
        {
            float room = (key.Width + Gap) * size;
            (key.Scale, key.Position) = (size, new Vector2(key == keys[^1] ? last : left + room / 2, Height / 2 * size));
            left += room;
            Children.Add(key);
        }
    }

    /// <summary>Shows the keys rising one after the other.</summary>
    public void Rise() => Object.Children.Select(static key => key.Get<Widget>()).OfType<Widget>().ArriveInTurn();
}

/// <summary>A key for the unit's natural skill or its other form, with the price beside it.</summary>
public class GiftKey : Button
{
    public GiftKey() => (Width, Height) = (108, 54);

    public string Icon { get; set => Change(ref field, value ?? ""); } = "";

    /// <summary>A sprite in the place of the icon; null for none.</summary>
    public (SpriteAtlas Atlas, string Name)? Picture { get; set => Change(ref field, value); }

    /// <summary>The name of the action, below the key.</summary>
    public string Word { get; set => Change(ref field, value ?? ""); } = "";

    /// <summary>How many items it costs, and how many the player has.</summary>
    public string Price { get; set => Change(ref field, value ?? ""); } = "";

    /// <summary>Whether the player has too little for the price.</summary>
    public bool IsShort { get; set => Change(ref field, value); }

    /// <summary>Turns until the action can be used again.</summary>
    public int Rest { get; set => Change(ref field, value); }

    public bool IsChosen { get; set => Change(ref field, value); }

    protected override void Paint(Pen pen)
    {
        bool ready = Rest == 0 && Enabled;
        Box key = Box.Move(0, 3 * Hover - 3 * Press);
        if (IsChosen)
            pen.Sprite("key.glow", key);
        pen.Sprite(ready ? "key" : "key.off", key);
        Vector2 sign = new(key.Left + 29, key.Center.Y);
        if (Picture is var (atlas, name))
        {
            pen.Sprite(atlas, name, Box.At(sign, 36, 36), Tint.Alpha(ready ? 1 : 0.45f));
        }
        else
        {
            pen.Icon(Icon, sign - new Vector2(0, 2), 32, Palette.Night.Fade(0.55f));
            pen.Icon(Icon, sign, 32, ready ? new Tint(Palette.Gleam, Palette.Brass) : Palette.Mist.Fade(0.45f));
        }
        if (Rest > 0)
            pen.Text($"{Rest}", Box.At(sign, 40, 30), Lettering.PageTitle.At(26).In(Palette.Paper).Outlined(), 0.5f);
        Vector2 item = new(key.Right - 34, key.Center.Y + 8);
        if (SpriteName.Length > 0)
            pen.Sprite(Source, SpriteName, Box.At(item, 24, 24), Tint.Alpha(ready ? 1 : 0.5f));
        pen.Text(
            Price, Box.At(item - new Vector2(0, 20), 56, 14), Lettering.Small.In(IsShort ? Palette.Coral.Lighter(0.35f) : Palette.Paper),
            0.5f);
        pen.Text(Word, Box.At(Box.Center.X, Box.Bottom - 9, 118, 16), Lettering.Small.In(Palette.Paper).Outlined(), 0.5f);
    }
}

/// <summary>A note above the key under the pointer: what the key does, what it costs, and why it cannot be used now.</summary>
public sealed class ActionNote : GlassPanel
{
    private const float Inside = 330, Margin = 16, Gap = 14, Line = 22;

    private readonly Label title, text, obstacle;
    private readonly Widget facts;

    public ActionNote()
    {
        (Width, Pivot) = (Inside + 2 * Margin, Pivot.Bottom);
        Children.Add(title = new Label
        {
            Name = "title", Style = Lettering.Subheading.In(Palette.Gleam), Width = Inside, Pivot = Pivot.TopLeft,
        });
        Children.Add(text = new Label
        {
            Name = "text", Style = Lettering.Label.In(Palette.Paper), Width = Inside, Wraps = true, Fit = TextFit.Grow,
            Pivot = Pivot.TopLeft,
        });
        Children.Add(facts = new Widget { Name = "facts", Size = Vector2.Zero });
        Children.Add(obstacle = new IconLabel
        {
            Name = "why not", Icon = "AlertCircle", Style = Lettering.Label.In(Palette.Coral.Lighter(0.35f)), Width = Inside,
            Pivot = Pivot.TopLeft,
        });
    }

    /// <param name="name">The title of the key.</param>
    /// <param name="about">The effect of the action.</param>
    /// <param name="details">An icon and a few words for each of range, uses and cost.</param>
    /// <param name="whyNot">Why the key cannot be used; "" if it can.</param>
    public void Show(string name, string about, IReadOnlyList<(string Icon, string Text)> details, string whyNot = "")
    {
        (title.Text, text.Text, obstacle.Text) = (name, about, whyNot);
        facts.Object.DestroyChildren();
        float x = -Inside / 2;
        foreach ((string icon, string word) in details)
        {
            IconLabel fact = new()
            {
                Icon = icon, Text = word, Style = Lettering.Small.In(Palette.Mist), IconColor = Palette.Brass, Pivot = Pivot.Left,
                Position = new Vector2(x, 0),
            };
            facts.Children.Add(fact);
            x += fact.Width + Gap;
        }
        // Many facts widen the note, which keeps its margins.
        float left = -Math.Max(Inside, x - Gap + Inside / 2) / 2;
        Width = 2 * (Margin - left);
        text.Width = -2 * left;
        obstacle.SetShown(whyNot != "");
        facts.SetShown(details.Count > 0);
        float lines = about == "" ? 0 : text.Height + 4;
        Height = 42 + lines + (details.Count > 0 ? Line : 0) + (whyNot != "" ? Line : 0);
        float y = Height - 12;
        title.Position = new Vector2(left, y);
        text.Position = new Vector2(left, y -= 26);
        y -= lines;
        facts.Position = new Vector2(left + Inside / 2, y - 8);
        obstacle.Position = new Vector2(left, y - (details.Count > 0 ? Line : 0));
    }
}
