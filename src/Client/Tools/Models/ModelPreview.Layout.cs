namespace Vellmarch.Client.Tools.Models;

public sealed partial class ModelPreview
{
    private const int Weapons = 0, Skills = 1, Looks = 2;
    private const float TickStep = 134;

    private RecordList<UnitDataObject, ToolRow> units = null!;
    private RecordList<string, ToolRow> clips = null!;
    private RecordList<Entry, ToolRow> goods = null!;
    private ChoiceRow<SignChip> kinds = null!;
    private InputField number = null!;
    private Widget stand = null!;
    private Label unitName = null!, kind = null!;

    protected override void Build()
    {
        Children.Add(new Backdrop());
        Children.Add(new Widget
        {
            Name = "stage", Size = Vector2.Zero, Parts = { Anchor.Upright() },
            Children =
            {
                new Sprite { Name = "light", SpriteName = "glow", Color = Palette.Tide.Fade(0.8f), Width = 900, Height = 760 },
                Ring(560), Ring(400), Ring(240),
                (stand = new Widget { Name = "stand", Width = 620, Height = 520, Position = new Vector2(0, -14) }),
                (unitName = new Label { Name = "name", Style = Lettering.PageTitle, Position = new Vector2(0, 264) }),
                (kind = new Label { Name = "kind", Style = Lettering.Label.In(Palette.Mist), Position = new Vector2(0, 234) }),
            },
        });
        Children.Add(new GlassPanel
        {
            Name = "switches", Width = 560, Height = 56, Parts = { Anchor.Upright(bottom: 14) },
            Children = { Tick("Tools_loop", 0), Tick("Tools_weapon", 1), Tick("Tools_mount", 2), Tick("Tools_floor", 3) },
        });
        base.Build();
        AddKeys(
            BarKey("Tools_plain", "ImageFilterBlackWhite"),
            new TealButton { Name = "reload", Caption = "Tools_reload", Icon = "Reload", Width = MainWidth, Height = Measures.Touch });
        Children.Add(new ToolDock(
            "models", Frame, isLeft: true,
            number = new InputField { Name = "number", Icon = "Magnify", Width = ToolDock.Inside },
            units = ToolDock.List<UnitDataObject>(
                "units", (row, unit) => row.ShowGoods("unit", unit.id, $"{unit.id}", unit == shown), Show)));
        Children.Add(new ToolDock(
            "abilities", Frame, isLeft: false,
            ToolDock.Title("Tools_clips"), clips = ToolDock.List<string>("clips", ShowClip, PlayAnimation, rows: 5),
            kinds = new ChoiceRow<SignChip>(
                Sign("Tools_weapons", "Sword"), Sign("Tools_skills", "AutoFix"), Sign("Tools_looks", "TshirtCrew"),
                Sign("Tools_mix", "Dice5"))
            {
                Name = "kinds", Chosen = ShowKind,
            },
            goods = ToolDock.List<Entry>("goods", ShowEntry)));
    }

    /// <summary>A ring on the floor, seen from the viewer's camera.</summary>
    private static Sprite Ring(float width)
    {
        Sprite ring = new()
        {
            Name = "floor", SpriteName = "ripple", Color = Palette.Mist.Fade(0.35f), Width = width, Height = width,
            Position = new Vector2(0, -216),
        };
        ring.Object.LocalScale = new Vector3(1, 0.16f, 1);
        return ring;
    }

    private static SignChip Sign(string caption, string icon) => new() { Name = caption, Caption = caption, Sign = "icon." + icon };

    private static TickRow Tick(string caption, int place) => new()
    {
        Name = caption, Caption = caption, IsOnLacquer = true, IsOn = true, Width = TickStep - 4,
        Position = new Vector2((place - 1.4f) * TickStep, 0),
    };
}
