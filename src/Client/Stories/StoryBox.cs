namespace Vellmarch.Client.Stories;

/// <summary>
/// The words of a story on paper, with their speakers behind it. It stands on the lower edge of the window, however high that is.
/// </summary>
public sealed class StoryBox : StoryWords
{
    private const float Foot = 23, PaperWidth = 1120, PaperHeight = 140, LineWidth = 1000, NamePlace = LineWidth / 2 - 90;

    private readonly StorySpeakers speakers;
    private readonly Panel nameFrame;
    private readonly TypedLabel Text;
    private readonly Label NameLabel;
    private readonly Sprite more;
    private int CurrentFace = -1;

    public StoryBox()
    {
        (Width, Height) = (Screen.LayoutWidth, Screen.LayoutHeight);
        float middle = Foot + (PaperHeight - Screen.LayoutHeight) / 2, top = middle + PaperHeight / 2;
        Parts.Add(Anchor.Upright(bottom: 0));
        Children.Add(
        [
            // The paper hides their feet.
            speakers = new StorySpeakers(330) { Name = "speakers", Position = new Vector2(0, top - 23) },
            new PaperPanel
            {
                Name = "words", Width = PaperWidth, Height = PaperHeight, Position = new Vector2(0, middle),
                Children =
                {
                    (Text = new TypedLabel
                    {
                        Name = "line", Style = Lettering.Body.At(26), Width = LineWidth, Height = PaperHeight - 52, Wraps = true,
                        Align = new Vector2(0, 1), Position = new Vector2(0, -8),
                    }),
                    (more = new Sprite
                    {
                        Name = "more", SpriteName = "icon.ChevronDown", Width = 34, Height = 34, Color = Palette.Marigold,
                        Position = new Vector2(LineWidth / 2 + 20, 31 - PaperHeight / 2),
                    }),
                },
            },
            nameFrame = new GlassPanel
            {
                Name = "speaker", Width = 250, Height = 44, Position = new Vector2(0, top + 3),
                Children = { (NameLabel = new Label { Style = Lettering.Button.At(22).In(Palette.Gleam), Width = 226 }) },
            },
        ]);
        Clear();
    }

    public override bool SpeaksRight => speakers.SpeaksRight;

    public override bool HasListener => speakers.AreTwo;

    public override bool IsWritten => Text.IsWritten;

    public override bool ShowsMore { set => more.SetShown(value && Text.IsWritten && Text.Text != ""); }

    public override void Say(string speaker, string message, int faceID, string about)
    {
        nameFrame.SetShown(speaker != "");
        NameLabel.Text = speaker;
        Text.Type(message);
        if (faceID >= 0 && faceID != CurrentFace)
            ShowSpeaker(faceID);
    }

    public override void Finish() => Text.Finish();

    public override void ClearText() => Text.Type("");

    public override void Clear()
    {
        CurrentFace = -1;
        ClearText();
        speakers.Clear();
        nameFrame.Hide();
        more.Hide();
    }

    public override void Cast(IEnumerable<EventNode> story, IEnumerable<EventNode> before) => speakers.Cast(story, before);

    public override void StepAside(bool isAside) => speakers.StepAside(isAside);

    public override void Shake(Vector2 way) => speakers.Shake(way);

    private void ShowSpeaker(int faceID)
    {
        CurrentFace = faceID;
        if (faceID == EventNode.Narrator)
            speakers.Listen();
        else
            speakers.Speak(faceID);
        nameFrame.Position = nameFrame.Position with { X = speakers.SpeaksRight ? NamePlace : -NamePlace };
    }
}
