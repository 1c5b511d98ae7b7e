
namespace Vellmarch.Client.Battle.Legions;

/// <summary>The window after a lost battle of legions: how it went, and what would help the next time.</summary>
public sealed class LegionDefeat : Panel
{
    private const float Inside = 600;

    /// <param name="why">The reason for the defeat, and its price.</param>
    /// <param name="hint">What would help the next time.</param>
    public LegionDefeat(WarStory story, string why, string hint)
    {
        (Name, OnTop, Depth, Width, Height) = ("defeat", true, 50, Screen.LayoutWidth, Screen.LayoutHeight);
        Children.Add(new Shade { Darkness = 0.58f });
        Children.Add(Window = new PaperPanel
        {
            Name = "window", Width = Inside + 70, Height = 500,
            Children =
            {
                new Label
                {
                    Name = "outcome", Caption = "LegionStory_lost", Style = Lettering.Heading.At(36), Position = new Vector2(0, 204),
                },
                new Label
                {
                    Name = "why", Text = why, Style = Lettering.Body, Width = Inside, Align = new Vector2(0.5f, 0.5f),
                    Position = new Vector2(0, 166),
                },
                new WarStoryView(story, Inside, 220, isDark: false) { Name = "story", Position = new Vector2(0, 32) },
                new Rule { Width = 420, Position = new Vector2(0, -96) },
                new Label
                {
                    Name = "hint", Text = hint, Style = Lettering.Label, Width = Inside, Height = 44, Wraps = true,
                    Align = new Vector2(0.5f, 0.5f), Position = new Vector2(0, -126),
                },
                (Leave = new GoldButton
                {
                    Name = "go home", Caption = "LegionStory_home", Width = 280, Height = 66, Position = new Vector2(0, -192),
                }),
            },
        });
    }

    public PaperPanel Window { get; }

    public GoldButton Leave { get; }
}
