using System.Numerics;
using Vellmarch.Client.Ui.Lists;
using Vellmarch.Client.Ui.Messages;
using Vellmarch.Engine;
using Vellmarch.Engine.Interface;
using Vellmarch.Shared.Tables;
using Vellmarch.Skin;
using Vellmarch.Skin.Widgets;

namespace Vellmarch.Client.Stories;

public sealed partial class EventMode
{
    private const float SheetHeight = 178, NamePlace = 410, BesideSpeaker = 190, AnswerWidth = 640, AnswerHeight = 68;
    private const int MostAnswersSeen = 5;

    /// <summary>Places reach a little beyond the window, so that they can shake without an edge being seen.</summary>
    private const float Spare = 20;

    private readonly Widget scenery, answers, tools;
    private readonly Sprite BlackBG, more;
    private readonly Picture former, background, CGFrame, TexFrame;
    private readonly StorySpeakers speakers;
    private readonly Panel nameFrame;
    private readonly TypedLabel Text;
    private readonly Label NameLabel;
    private readonly RecordList<EventNodeOption, EventOptionCard> options;
    private readonly UILogPanel LogPanel;
    private readonly MessageBox question;

    public EventMode()
    {
        OnTop = true;
        Depth = 60;
        (Width, Height) = (Screen.LayoutWidth, Screen.LayoutHeight);
        Children.Add(
        [
            new Shade { Name = "page below", Darkness = 0.35f },
            new Button { Name = "read on", Reacts = false, Clicked = Next, Parts = { Anchor.Fill() } },
            scenery = new Widget
            {
                Name = "scenery",
                Children =
                {
                    (BlackBG = new Sprite { Name = "dark", SpriteName = "plain", Color = Palette.Night, Parts = { Beyond() } }),
                    (former = new Picture { Name = "former place", Fit = PictureFit.Cover, Parts = { Beyond() } }),
                    (background = new Picture { Name = "place", Fit = PictureFit.Cover, Parts = { Beyond() } }),
                },
            },
            CGFrame = new Picture { Name = "picture", Fit = PictureFit.Inside, Width = Screen.LayoutWidth, Height = Screen.LayoutHeight },
            TexFrame = new Picture { Name = "small picture", Fit = PictureFit.Inside, Width = 720, Height = 405, Position = new Vector2(0, 90) },
            // Everything that belongs to the words stands on the lower edge of the window, however high that is.
            new Widget
            {
                Name = "foot", Width = Screen.LayoutWidth, Height = Screen.LayoutHeight, Parts = { Anchor.Upright(bottom: 0) },
                Children =
                {
                    (speakers = new StorySpeakers { Name = "speakers" }),
                    new PaperPanel
                    {
                        Name = "words", Width = 1120, Height = SheetHeight, Position = new Vector2(0, -248),
                        Children =
                        {
                            (Text = new TypedLabel
                            {
                                Name = "line", Style = Lettering.Body.At(21), Width = 1000, Height = 116, Wraps = true, Align = new Vector2(0, 1),
                                Position = new Vector2(0, -8),
                            }),
                            (more = new Sprite { Name = "more", SpriteName = "icon.ChevronDown", Width = 34, Height = 34, Color = Palette.Marigold, Position = new Vector2(520, -58) }),
                        },
                    },
                    (nameFrame = new GlassPanel
                    {
                        Name = "speaker", Width = 250, Height = 44, Position = new Vector2(-NamePlace, -156),
                        Children = { (NameLabel = new Label { Style = Lettering.Button.At(22).In(Palette.Gleam), Width = 226 }) },
                    }),
                    (answers = new Widget
                    {
                        Name = "answers",
                        Children = { (options = new(new(AnswerWidth, AnswerHeight), MakeAnswer, FillAnswer) { Width = AnswerWidth + 20 }) },
                    }),
                },
            },
            new Widget
            {
                Name = "corner", Width = 0, Height = 0, Parts = { new Anchor { Right = new Edge(1, -20), Top = new Edge(1, -20) } },
                Children =
                {
                    // Lessons play over a page, whose bar stays free.
                    (tools = new Widget
                    {
                        Name = "tools", Position = new Vector2(0, -Measures.TopBarHeight),
                        Children =
                        {
                            new PaperButton { Name = "skip", Caption = "Story_skip", Icon = "SkipForward", Width = 132, Height = 42, Position = new Vector2(-66, -21), Clicked = Skip },
                            new PaperButton { Name = "story log", Caption = "Story_log", Icon = "FormatListText", Width = 132, Height = 42, Position = new Vector2(-208, -21), Clicked = ShowLogPanel },
                        },
                    }),
                },
            },
            LogPanel = new UILogPanel(),
            question = new MessageBox { Depth = Depth + 1 },
        ]);
        foreach (Widget part in (Widget[])[BlackBG, former, background, CGFrame, TexFrame, nameFrame, answers, more])
            part.Hide();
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

    private void FillAnswer(EventOptionCard card, EventNodeOption answer) => card.Setup(options.Records.ToList().IndexOf(answer), StoryTexts.Fill(answer.message));

    private void ShowOptions(IReadOnlyList<EventNodeOption> choices)
    {
        answers.Show();
        options.Height = Math.Min(choices.Count, MostAnswersSeen) * AnswerHeight;
        options.Records = choices;
        // Beside whoever has asked.
        answers.Position = new Vector2(speakers.SpeaksRight ? -BesideSpeaker : BesideSpeaker, 70);
    }
}
