namespace Vellmarch.Client.Stories.Lessons;

public sealed partial class TutorialStep
{
    private readonly Anchor place = new() { Left = new Edge(0, 16), Top = new Edge(1, -88) };
    private readonly Widget cover;
    private readonly LessonStrip strip;

    /// <summary>The distance of the line from the upper edge.</summary>
    public float Top { set => place.Top = new Edge(1, -value); }

    /// <summary>The panel with the line.</summary>
    public Widget Words => strip;

    /// <summary>Whether the line makes room for something that the player has opened.</summary>
    public bool IsAside { set => strip.SetShown(!value); }

    public TutorialStep()
    {
        OnTop = true;
        Depth = 50;
        (Width, Height) = (Screen.LayoutWidth, Screen.LayoutHeight);
        Children.Add(cover = new Widget
        {
            Name = "cover", Parts = { Anchor.Fill() },
            Children =
            {
                new Shade { Darkness = 0.2f }, new Button { Name = "read on", Reacts = false, Clicked = Next, Parts = { Anchor.Fill() } },
            },
        });
        Children.Add(strip = new LessonStrip { Name = "lesson", Parts = { place }, Skipped = () => Skipped?.Invoke() });
        cover.Hide();
    }
}
