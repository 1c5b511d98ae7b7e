namespace Vellmarch.Client.Stories.Lessons;

public sealed partial class TutorialStep
{
    private const float BoxWidth = 592, BoxHeight = 92, FaceSize = 104;

    private readonly Anchor place = Anchor.Upright(top: 88);
    private readonly Widget cover;
    private readonly PaperPanel box;
    private readonly Picture CurrentSprite;
    private readonly Label NameLabel;
    private readonly TypedLabel Text;

    /// <summary>Shown while the lesson waits for a press.</summary>
    private readonly Sprite more;

    /// <summary>The distance of the line from the upper edge.</summary>
    public float Top { set => place.Top = new Edge(1, -value); }

    /// <summary>Whether the line makes room for something that the player has opened.</summary>
    public bool IsAside { set => box.SetShown(!value); }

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
        Children.Add(box = new PaperPanel
        {
            Name = "lesson", Width = BoxWidth, Height = BoxHeight, Parts = { place },
            Children =
            {
                (CurrentSprite = new Picture
                {
                    Name = "speaker", Width = FaceSize, Height = FaceSize, Fit = PictureFit.Inside,
                    Position = new Vector2(56 - BoxWidth / 2, 10),
                }),
                (NameLabel = new Label
                {
                    Name = "name", Style = Lettering.Strong.In(Palette.Umber), Pivot = Pivot.Left,
                    Position = new Vector2(112 - BoxWidth / 2, 24),
                }),
                (Text = new TypedLabel
                {
                    Name = "line", Style = Lettering.Body.At(17), Width = BoxWidth - 190, Height = 52, Wraps = true,
                    Align = new Vector2(0, 1), Pivot = Pivot.Left, Position = new Vector2(112 - BoxWidth / 2, -15),
                }),
                (more = new Sprite
                {
                    Name = "more", SpriteName = "icon.ChevronDown", Width = 26, Height = 26, Color = Palette.Marigold,
                    Position = new Vector2(BoxWidth / 2 - 66, -30),
                }),
                new RoundButton
                {
                    Name = "skip", Icon = "CloseThick", Diameter = 38, Position = new Vector2(BoxWidth / 2 - 34, 0),
                    Clicked = () => Skipped?.Invoke(),
                },
            },
        });
        cover.Hide();
        more.Hide();
    }
}
