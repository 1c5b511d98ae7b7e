using System.Numerics;
using Vellmarch.Engine.Interface;
using Vellmarch.Session.Data;
using Vellmarch.Skin;
using Vellmarch.Skin.Widgets;

namespace Vellmarch.Client.Battle.Stage;

public sealed partial class StagePage
{
    private const int LongestLine = 40;
    private const float Edge = 16, Top = -14, KeyStep = 116;

    private Label turn = null!, unitName = null!, unitLevel = null!, health = null!, hint = null!, bannerText = null!, deed = null!, noteTitle = null!, noteText = null!;
    private GlassBar healthBar = null!;
    private Picture face = null!;
    private Panel unitPanel = null!, banner = null!, deedPanel = null!, note = null!;
    private Widget keys = null!, effects = null!;
    private EnamelButton endTurn = null!, speed = null!;

    private void Build()
    {
        (Width, Height) = (Screen.LayoutWidth, Screen.LayoutHeight);
        Children.Add(StatePanel());
        Children.Add(new CoralButton { Name = "retreat", Caption = "Battle_retreat", Width = 130, Height = 42, Clicked = AskRetreat, Parts = { AtTopRight(Edge) } });
        Children.Add(speed = new TealButton { Name = "speed", Width = 70, Height = 42, Clicked = ChangeSpeed, Parts = { AtTopRight(Edge + 140), NoteOn("Battle_speed") } });
        Children.Add(new RoundButton { Name = "help", Icon = "Help", Diameter = 42, Parts = { AtTopRight(Edge + 220), NoteOn("Battle_help") } });
        if (ClientData.instance.stageCache?.auto == true)
            Children.Add(AutoSwitch());
        Children.Add(endTurn = new GoldButton
        {
            Name = "end turn", Caption = "Battle_endTurn", Width = 170, Height = 58, Clicked = stage.Input.EndTurn, Parts = { new Anchor { Right = new Edge(1, -Edge), Bottom = new Edge(0, Edge) }, NoteOn("Battle_endTurn") },
        });
        Children.Add(unitPanel = UnitPanel());
        Children.Add(effects = new Widget { Name = "effects", Width = 0, Height = 0, Parts = { new Anchor { Left = new Edge(0, 36), Bottom = new Edge(0, 140) } } });
        Children.Add(keys = new Widget { Name = "skills", Height = 0, Parts = { new Anchor { Bottom = new Edge(0, 72) } } });
        Children.Add(hint = new Label { Name = "hint", Style = Lettering.Strong.In(Palette.Paper).Outlined(), Width = 520, Parts = { new Anchor { Bottom = new Edge(0, 140) } } });
        Children.Add(note = NotePanel());
        Children.Add(deedPanel = new GlassPanel
        {
            Name = "deed", Width = 340, Height = 46, Parts = { new Anchor { Top = new Edge(1, Top) } },
            Children = { (deed = new Label { Style = Lettering.Button.At(20).In(Palette.Gleam), Width = 320 }) },
        });
        Children.Add(banner = new GlassPanel { Name = "banner", Width = 560, Height = 92, Position = new Vector2(0, 60), Children = { (bannerText = new Label { Style = Lettering.PageTitle.At(42) }) } });
    }

    private static Anchor AtTopRight(float from) => new() { Right = new Edge(1, -from), Top = new Edge(1, Top) };

    private static Note NoteOn(string caption) => new() { Title = Caption.Get(caption), Text = Caption.Get(caption + "Note") };

    /// <summary>Where one is, whose turn it is, and what is to be done.</summary>
    private GlassPanel StatePanel() => new()
    {
        Name = "state", Width = 330, Height = stage.Goal.Length > LongestLine ? 110 : 92, Pivot = Pivot.TopLeft, Parts = { new Anchor { Left = new Edge(0, Edge), Top = new Edge(1, Top) } },
        Children =
        {
            new Label { Caption = QuestPassData.Quest?.name, Style = Lettering.Subheading.In(Palette.Gleam), Width = 300, Align = new Vector2(0, 0.5f), Position = new Vector2(165, -20) },
            (turn = new Label { Name = "turn", Style = Lettering.Strong.At(16).In(Palette.Paper), Width = 300, Align = new Vector2(0, 0.5f), Position = new Vector2(165, -45) }),
            new Label { Name = "goal", Text = stage.Goal, Style = Lettering.Label.In(Palette.Mist), Width = 300, Height = 40, Wraps = true, Align = new Vector2(0, 1), Position = new Vector2(165, -81) },
        },
    };

    private GlassPanel UnitPanel() => new()
    {
        Name = "unit", Width = 330, Height = 104, Pivot = Pivot.BottomLeft, Parts = { new Anchor { Left = new Edge(0, Edge), Bottom = new Edge(0, Edge) } },
        Children =
        {
            (face = new Picture { Width = 86, Height = 92, Fit = PictureFit.Cover, Position = new Vector2(52, 52) }),
            (unitName = new Label { Style = Lettering.Button.At(21).In(Palette.Paper), Width = 150, Align = new Vector2(0, 0.5f), Position = new Vector2(182, 78) }),
            (unitLevel = new Label { Style = Lettering.Strong.In(Palette.Brass), Pivot = Pivot.Right, Position = new Vector2(314, 78) }),
            (healthBar = new GlassBar { Width = 208, Height = 14, Position = new Vector2(210, 50) }),
            (health = new Label { Style = Lettering.Label.In(Palette.Paper), Width = 208, Align = new Vector2(0, 0.5f), Position = new Vector2(210, 26) }),
        },
    };

    private GlassPanel NotePanel() => new()
    {
        Name = "note", Width = 480, Height = 104, Parts = { new Anchor { Bottom = new Edge(0, 192) } },
        Children =
        {
            (noteTitle = new Label { Style = Lettering.Subheading.In(Palette.Gleam), Width = 450, Position = new Vector2(0, 33) }),
            (noteText = new Label { Style = Lettering.Label.In(Palette.Paper), Width = 450, Height = 64, Wraps = true, Align = new Vector2(0.5f, 0.5f), Position = new Vector2(0, -13) }),
        },
    };

    private GlassPanel AutoSwitch() => new()
    {
        Name = "auto play", Width = 170, Height = 42, Pivot = Pivot.TopRight, Parts = { AtTopRight(Edge + 272) },
        Children =
        {
            new Label { Caption = "Battle_auto", Style = Lettering.Label.In(Palette.Paper), Width = 90, Align = new Vector2(0, 0.5f), Position = new Vector2(-112, -21) },
            new Switch { Name = "auto", Position = new Vector2(-38, -21), Changed = on => stage.IsAuto = on },
        },
    };
}
