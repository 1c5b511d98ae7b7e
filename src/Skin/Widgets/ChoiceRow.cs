using System.Numerics;
using Vellmarch.Engine.Interface;
using Vellmarch.Engine.Interface.Drawing;
using Vellmarch.Engine.Interface.Text;

namespace Vellmarch.Skin.Widgets;

/// <summary>Tabs or chips side by side, of which one is on. Its position is its left end unless it has another pivot.</summary>
public class ChoiceRow<TChoice> : Widget where TChoice : Choice, new()
{
    private readonly List<TChoice> choices = [];
    private readonly List<CountBadge> news = [];

    /// <param name="width">Width of each choice.</param>
    public ChoiceRow(float width, float height, params ReadOnlySpan<string> captions) : this()
    {
        foreach (string caption in captions)
            Add(new TChoice { Name = caption, Caption = caption, Width = width, Height = height });
        LayOut();
    }

    public ChoiceRow(params ReadOnlySpan<TChoice> choices) : this()
    {
        foreach (TChoice choice in choices)
            Add(choice);
        LayOut();
    }

    private ChoiceRow() => Pivot = Pivot.Left;

    /// <summary>Called with the place of the one that was chosen.</summary>
    public Action<int>? Chosen { get; set; }

    public float Gap
    {
        get;
        init
        {
            field = value;
            LayOut();
        }
    } = Measures.Gap;

    /// <summary>The place of the one that is on. Setting it does not call <see cref="Chosen"/>.</summary>
    public int Current
    {
        get => Math.Max(0, choices.FindIndex(static choice => choice.IsOn));
        set
        {
            choices[value].IsOn = true;
            LayOut();
        }
    }

    public IReadOnlyList<TChoice> Choices => choices;

    /// <summary>The place of the first that can be chosen; -1 for none.</summary>
    public int FirstOpen => choices.FindIndex(static choice => choice.Object.Active && choice.Enabled);

    public TChoice CurrentChoice => choices[Current];

    /// <summary>Does what a press on a choice does.</summary>
    public void Choose(int place)
    {
        Current = place;
        Chosen?.Invoke(place);
    }

    /// <summary>A number on a corner; 0 for none.</summary>
    public void SetNews(int place, int count) => news[place].Count = count;

    /// <summary>Sets whether a choice can be chosen and seen. Closed ones are grey, hidden ones take no room.</summary>
    public virtual void SetState(int place, bool isOpen, bool isShown = true)
    {
        choices[place].Enabled = isOpen;
        choices[place].Object.Active = isShown;
        LayOut();
    }

    protected override void Arrange() => PlaceChoices();

    private void Add(TChoice choice)
    {
        int place = choices.Count;
        CountBadge badge = new() { Name = "news" };
        choice.IsOn = place == 0;
        choice.Clicked = () => Choose(place);
        choice.Children.Add(badge);
        news.Add(badge);
        choices.Add(choice);
        Children.Add(choice);
    }

    /// <summary>Choices may be wider while they are on.</summary>
    private void LayOut()
    {
        float width = -Gap, height = 0;
        TChoice[] shown = [.. choices.Where(static choice => choice.Object.Active)];
        string longest = shown.Select(static choice => choice.Text).MaxBy(static text => Pen.Measure(text, Lettering.Button).X) ?? "";
        foreach (TChoice choice in shown)
        {
            choice.Longest = longest;
            choice.Fit();
            (width, height) = (width + choice.Width + Gap, Math.Max(height, choice.Height));
        }
        (Width, Height) = (Math.Max(1, width), height);
        PlaceChoices();
    }

    private void PlaceChoices()
    {
        float x = Box.Left;
        for (int i = 0; i < choices.Count; i++)
        {
            TChoice choice = choices[i];
            if (!choice.Object.Active)
                continue;
            choice.Position = new Vector2(x + choice.Width / 2, Box.Center.Y);
            news[i].Position = new Vector2(choice.Width / 2 - 10, choice.Height / 2 - 4);
            x += choice.Width + Gap;
        }
    }
}

/// <summary>A small choice that is a sign. The chosen one also shows its word, so that signs need not be known.</summary>
public class SignChip : Choice
{
    private const float Side = 36, SignSize = 28;

    private static readonly TextStyle Word = Lettering.Label.In(Palette.Rust.Darker(0.2f));

    public SignChip() => (Width, Height) = (Side, Side);

    /// <summary>A sprite, such as "element.1" or "icon.Sword".</summary>
    public string Sign { get; init; } = "";

    protected override void Arrange() => HitArea = Box.Inset(-1, (Side - Measures.Touch) / 2);

    internal override void Fit() => Width = IsOn ? Side + Pen.Measure(Text, Word).X + 10 : Side;

    protected override void Paint(Pen pen)
    {
        pen.Sprite(IsOn ? "chip.on" : "chip.off", Box.Inset(0, 2), Tint.Alpha(IsOn ? 1 : 0.6f + 0.4f * Hover));
        // Icons are white shapes; orbs and gems bring their colours.
        Tint light = Sign.StartsWith("icon.", StringComparison.Ordinal) ? IsOn ? Palette.Rust
            : Palette.Mist.Lighter(Hover)
            : Tint.Alpha(IsOn ? 1 : 0.7f + 0.3f * Hover);
        pen.Sprite(Sign, Box.At(Box.Left + Side / 2, Box.Center.Y, SignSize, SignSize), light);
        if (IsOn)
            pen.Text(Text, Box.SkipLeft(Side - 2).SkipRight(8), Word, 0.5f);
    }
}
