using Vellmarch.Client.Stories.Lessons;

namespace Vellmarch.Client.Stories;

/// <summary>
/// The words of a story on paper, with their speaker behind it. It stands on the lower edge of the window, however high that is. A small
/// one leaves the page visible that it explains, and can point at something there.
/// </summary>
public sealed class StoryBox : Widget
{
    private const float Foot = 23, Raised = 270;

    private readonly Look look;
    private readonly Widget stand;
    private readonly StorySpeakers speakers;
    private readonly Panel nameFrame;
    private readonly TypedLabel Text;
    private readonly Label NameLabel;
    private readonly Sprite more;
    private readonly TutorialAnchor pointer;
    private int CurrentFace = -1;

    /// <param name="Faces">The size of the portraits.</param>
    /// <param name="Apart">The distance of the portraits from the middle.</param>
    /// <param name="Lines">The width of the words.</param>
    private sealed record Look(float Width, float Height, float Letters, float Faces, float Apart, float Lines);

    private static readonly Look Large = new(1120, 178, 21, 1, 330, 1000), Small = new(860, 126, 18, 0.36f, 344, 540);

    public StoryBox(bool isSmall)
    {
        look = isSmall ? Small : Large;
        (Width, Height) = (Screen.LayoutWidth, Screen.LayoutHeight);
        float middle = Foot + (look.Height - Screen.LayoutHeight) / 2, top = middle + look.Height / 2;
        Parts.Add(Anchor.Upright(bottom: 0));
        speakers = new StorySpeakers(look.Apart / look.Faces)
        {
            // Teachers stand in the box, so that they hide little of the page. In a story the box hides their feet.
            Name = "speakers", Scale = look.Faces, Position = new Vector2(0, isSmall ? middle + 43 : top + 159),
        };
        PaperPanel paper = new()
        {
            Name = "words", Width = look.Width, Height = look.Height, Position = new Vector2(0, middle),
            Children =
            {
                (Text = new TypedLabel
                {
                    Name = "line", Style = Lettering.Body.At(look.Letters), Width = look.Lines, Height = look.Height - (isSmall ? 70 : 62),
                    Wraps = true, Align = new Vector2(0, 1), Position = new Vector2(0, isSmall ? 10 : -8),
                }),
                (more = new Sprite
                {
                    Name = "more", SpriteName = "icon.ChevronDown", Width = 34, Height = 34, Color = Palette.Marigold,
                    Position = new Vector2(look.Lines / 2 + (isSmall ? -154 : 20), 31 - look.Height / 2),
                }),
            },
        };
        // Below the words, so that the ring around a large widget does not run through them.
        Children.Add(pointer = new TutorialAnchor { Name = "pointer" });
        Children.Add(stand = new Widget
        {
            Name = "stand",
            Children =
            {
                isSmall ? paper : speakers, isSmall ? speakers : paper,
                (nameFrame = new GlassPanel
                {
                    Name = "speaker", Width = 250, Height = 44, Position = new Vector2(0, top + 3),
                    Children = { (NameLabel = new Label { Style = Lettering.Button.At(22).In(Palette.Gleam), Width = 226 }) },
                }),
                (Corner = new Widget
                {
                    Name = "keys", Size = Vector2.Zero, Position = new Vector2(look.Lines / 2, middle - look.Height / 2 + 30),
                }),
            },
        });
        Clear();
    }

    /// <summary>The end of the last line, where a button can stand.</summary>
    public Widget Corner { get; }

    /// <summary>Whether the speaker stands at the right.</summary>
    public bool SpeaksRight => speakers.SpeaksRight;

    /// <summary>Whether somebody listens to the speaker.</summary>
    public bool HasListener => speakers.AreTwo;

    /// <summary>Whether the line is complete, but for its last character.</summary>
    public bool IsWritten => Text.IsWritten;

    /// <summary>Whether a sign tells that a press shows the next line.</summary>
    public bool ShowsMore { set => more.SetShown(value && Text.IsWritten && Text.Text != ""); }

    /// <param name="faceID">The speaker's face; below 0 for the one that is shown.</param>
    /// <param name="about">The name of a button that the words are about.</param>
    public void Say(string speaker, string message, int faceID, string about = "")
    {
        nameFrame.SetShown(speaker != "");
        NameLabel.Text = speaker;
        Text.Type(message);
        if (faceID >= 0 && faceID != CurrentFace)
            ShowSpeaker(faceID);
        pointer.FollowButtonID = about;
        // The words make room for the button that they are about, if there is room above it.
        stand.Position = new Vector2(0, pointer.go is { } thing && thing.WorldBox.Top < WorldBox.Bottom + Foot + Raised ? Raised : 0);
    }

    /// <summary>Shows the whole line at once.</summary>
    public void Finish() => Text.Finish();

    public void ClearText() => Text.Type("");

    public void Clear()
    {
        CurrentFace = -1;
        ClearText();
        speakers.Clear();
        nameFrame.Hide();
        more.Hide();
    }

    /// <summary>Makes room between the speakers, or closes it again.</summary>
    public void StepAside(bool isAside) => speakers.StepAside(isAside);

    public void Shake(Vector2 way) => speakers.Shake(way);

    private void ShowSpeaker(int faceID)
    {
        CurrentFace = faceID;
        if (faceID == EventNode.Narrator)
            speakers.Listen();
        else
            speakers.Speak(faceID);
        float place = look.Lines / 2 - (look == Small ? 125 : 90);
        nameFrame.Position = nameFrame.Position with { X = speakers.SpeaksRight ? place : -place };
    }
}
