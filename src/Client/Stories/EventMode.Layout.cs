using Vellmarch.Client.Stories.Lessons;
using Vellmarch.Engine.Interface.Drawing;

namespace Vellmarch.Client.Stories;

public sealed partial class EventMode
{
    private const float BesideSpeaker = 190, AnswerWidth = 640, AnswerHeight = 68;
    private const int MostAnswersSeen = 5;

    /// <summary>The size of the answers between two speakers, whose hands they must not cover.</summary>
    private const float BetweenTwo = 0.85f;

    /// <summary>The part of each place that reaches beyond the window, so that it can shake without an edge being seen.</summary>
    private const float Spare = 20;

    private readonly Widget scenery, answers;
    private readonly Darkness BlackBG;
    private readonly Picture former, background, CGFrame, TexFrame;
    private readonly StoryWords words;
    private readonly RecordList<EventNodeOption, EventOptionCard> options;
    private readonly UILogPanel LogPanel;
    private readonly MessageBox question;

    /// <param name="isLesson">Whether the story explains a page, which then stays visible.</param>
    public EventMode(bool isLesson = false)
    {
        this.isLesson = isLesson;
        OnTop = true;
        Depth = 60;
        (Width, Height) = (Screen.LayoutWidth, Screen.LayoutHeight);
        Parts.Add(new BackKey(StepBack));
        Shade below = new() { Name = "page below", Darkness = 0.35f };
        Children.Add(
        [
            below,
            new Button { Name = "read on", Reacts = false, Clicked = Press, Parts = { Anchor.Fill() } },
            scenery = new Widget
            {
                Name = "scenery",
                Children =
                {
                    (BlackBG = new Darkness { Name = "dark", Parts = { Beyond() } }),
                    (former = new Place { Name = "former place", Fit = PictureFit.Cover, Parts = { Beyond() } }),
                    (background = new Place { Name = "place", Fit = PictureFit.Cover, Parts = { Beyond() } }),
                },
            },
            CGFrame = new Picture { Name = "picture", Fit = PictureFit.Inside, Width = Screen.LayoutWidth, Height = Screen.LayoutHeight },
            TexFrame = new Picture
            {
                Name = "small picture", Fit = PictureFit.Inside, Width = 720, Height = 405, Position = new Vector2(0, 90),
            },
            words = isLesson ? new LessonWords(below, Skip) { Name = "foot" } : new StoryBox { Name = "foot" },
            answers = new Widget
            {
                Name = "answers", Parts = { Anchor.Upright(bottom: Screen.LayoutHeight / 2 + 70) },
                Children = { (options = new(new(AnswerWidth, AnswerHeight), MakeAnswer, FillAnswer) { Width = AnswerWidth + 20 }) },
            },
            new Widget
            {
                Name = "corner", Size = Vector2.Zero, Parts = { new Anchor { Right = new Edge(1, -20), Top = new Edge(1, -20) } },
                Children =
                {
                    isLesson ? null : new PaperButton
                    {
                        Name = "skip", Caption = "Story_skip", Icon = "SkipForward", Width = 132, Height = 42,
                        Position = new Vector2(-66, -21), Clicked = Skip,
                    },
                    isLesson ? null : new PaperButton
                    {
                        Name = "story log", Caption = "Story_log", Icon = "FormatListText", Width = 168, Height = 42,
                        Position = new Vector2(-226, -21), Clicked = ShowLogPanel,
                    },
                },
            },
            LogPanel = new UILogPanel(),
            question = new MessageBox { Depth = Depth + 1 },
        ]);
        foreach (Widget part in (Widget[])[BlackBG, former, background, CGFrame, TexFrame, answers])
            part.Hide();
    }

    /// <summary>Hides the page or the battle behind the story, so that these need not be drawn.</summary>
    private sealed class Place : Picture
    {
        protected override bool IsSolid => Texture != null;
    }

    private sealed class Darkness : Widget
    {
        protected override bool IsSolid => true;

        protected override void Paint(Pen pen) => pen.Fill(Box, Palette.Night);
    }

    private static Anchor Beyond() => new()
    {
        Left = new Edge(0, -Spare), Right = new Edge(1, Spare), Bottom = new Edge(0, -Spare), Top = new Edge(1, Spare),
    };

    private EventOptionCard MakeAnswer()
    {
        EventOptionCard card = new() { Width = AnswerWidth - 8, Height = AnswerHeight - 10 };
        card.Clicked = () => NextTo(options!.Records.ToList().IndexOf(options.RecordOf(card)));
        return card;
    }

    private void FillAnswer(EventOptionCard card, EventNodeOption answer) =>
        card.Setup(options.Records.ToList().IndexOf(answer), StoryTexts.Fill(answer.message));

    private void ShowOptions(IReadOnlyList<EventNodeOption> choices)
    {
        answers.Show();
        options.Height = Math.Min(choices.Count, MostAnswersSeen) * AnswerHeight;
        options.Records = choices;
        // The answers stand beside the speaker of the question, or between two people.
        words.StepAside(words.HasListener);
        answers.Scale = words.HasListener ? BetweenTwo : 1;
        answers.Position = answers.Position with { X = words.HasListener ? 0 : words.SpeaksRight ? -BesideSpeaker : BesideSpeaker };
    }
}
