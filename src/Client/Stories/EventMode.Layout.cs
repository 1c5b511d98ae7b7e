using System.Numerics;
using Vellmarch.Engine;
using Vellmarch.Engine.Interface;
using Vellmarch.Session.Storage;
using Vellmarch.Shared.Tables;
using Vellmarch.Skin;
using Vellmarch.Skin.Widgets;

namespace Vellmarch.Client.Stories;

public sealed partial class EventMode
{
    private const float SheetHeight = 178, FaceWidth = 440, FaceHeight = 550, BesideSpeaker = 190, NamePlace = 410;

    private readonly Widget scenery, people, options, tools;
    private readonly Sprite place;
    private readonly Picture CGFrame, TexFrame, FaceLeft, FaceRight, painted;
    private readonly Panel nameFrame;
    private readonly Label Text, NameLabel;
    private readonly Table choices;
    private readonly UILogPanel log;

    public EventMode()
    {
        OnTop = true;
        Depth = 60;
        (Width, Height) = (Screen.LayoutWidth, Screen.LayoutHeight);
        Children.Add(new Shade { Name = "page below", Darkness = 0.35f });
        Children.Add(new Button { Name = "read on", Reacts = false, Clicked = Next, Parts = { Anchor.Fill() } });
        Children.Add(scenery = new Widget
        {
            Name = "scenery",
            Children =
            {
                (place = new Backdrop()),
                (painted = new Picture { Fit = PictureFit.Cover, Parts = { Anchor.Fill() } }),
                (CGFrame = new Picture { Fit = PictureFit.Inside, Parts = { Anchor.Fill() } }),
                (TexFrame = new Picture { Fit = PictureFit.Inside, Width = 720, Height = 405, Position = new Vector2(0, 90) }),
            },
        });
        Children.Add(people = new Widget
        {
            Name = "speakers", Children = { (FaceLeft = Face(-330, mirrored: true)), (FaceRight = Face(330, mirrored: false)) },
        });
        Children.Add(new PaperPanel
        {
            Name = "words", Width = 1120, Height = SheetHeight, Position = new Vector2(0, -248),
            Children = { (Text = new Label { Name = "line", Style = Lettering.Body.At(21), Width = 1000, Height = 116, Wraps = true, Align = new Vector2(0, 1), Position = new Vector2(0, -8) }) },
        });
        Children.Add(nameFrame = new GlassPanel
        {
            Name = "speaker", Width = 250, Height = 44, Position = new Vector2(-NamePlace, -156),
            Children = { (NameLabel = new Label { Style = Lettering.Button.At(22).In(Palette.Gleam), Width = 226 }) },
        });
        Children.Add(options = new Widget
        {
            Name = "answers",
            Children = { (choices = new Table { Name = "choices", Gap = new Vector2(0, 10), Pivot = Pivot.Center, Position = new Vector2(0, 70) }) },
        });
        Children.Add(new Widget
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
                        new PaperButton { Name = "story log", Caption = "Story_log", Icon = "FormatListText", Width = 132, Height = 42, Position = new Vector2(-208, -21), Clicked = () => log!.Open() },
                    },
                }),
            },
        });
        Children.Add(log = new UILogPanel());
        foreach (Widget part in (Widget[])[place, painted, CGFrame, TexFrame, FaceLeft, FaceRight, nameFrame, options])
            part.Hide();
    }

    private static Picture Face(float x, bool mirrored)
    {
        Picture face = new() { Width = FaceWidth, Height = FaceHeight, Fit = PictureFit.Inside, Position = new Vector2(x, 0) };
        if (mirrored)
            face.Object.LocalScale = new Vector3(-1, 1, 1);
        return face;
    }

    /// <summary>A painted place if there is a picture of it, else the country at the fitting hour.</summary>
    private void ShowPlace(string name)
    {
        painted.Texture = FileManager.LoadBG(name);
        painted.SetShown(painted.Texture != null);
        place.SpriteName = name.Contains("night") || name.Contains("hush") || name.Contains("dusk") || name.Contains("sunset") || name.Contains("evening") ? "scene.dusk" : "scene.morning";
        Appear(place, 0.6f);
        tools.Position = Vector2.Zero;
    }

    private void ShowOptions(IReadOnlyList<EventNodeOption> answers)
    {
        choices.Object.DestroyChildren();
        for (int i = 0; i < answers.Count; i++)
        {
            int index = i;
            choices.Children.Add(new PaperButton { Name = $"answer {i + 1}", Text = EventNode.Fill(answers[i].message), Width = 640, Height = 58, Clicked = () => NextTo(index) });
        }
        // Beside whoever has asked.
        choices.Position = choices.Position with { X = speaksRight ? -BesideSpeaker : BesideSpeaker };
        options.Show();
    }
}
