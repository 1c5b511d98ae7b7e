using Vellmarch.Engine.Interface.Drawing;

namespace Vellmarch.Client.Tools.Models;

public sealed partial class ModelPreview
{
    private const int Weapons = 0, Skills = 1, Looks = 2;
    private const float TickStep = 134, Ahead = 180, ToTheSide = 215;

    /// <summary>Where skills land, in the viewer's room.</summary>
    private static readonly Vector3 BesideUnit = new(0.6f, 0, 0.2f);

    /// <summary>Grounds on which a model can be cut out of a picture; the first is none.</summary>
    private static readonly Color[] Grounds = [Color.Clear, new(0.396f, 0.396f, 0.396f), new(0, 1, 0), new(0, 0, 1)];

    private ModelViewer viewer = null!;
    private ModelRoot root = null!;
    private SkillTrial skills = null!;
    private RecordList<UnitDataObject, ToolRow> units = null!;
    private RecordList<string, ToolRow> clips = null!;
    private RecordList<Entry, ToolRow> goods = null!;
    private ChoiceRow<SignChip> kinds = null!;
    private InputField number = null!;
    private Widget stand = null!, floor = null!;
    private Label unitName = null!, kind = null!;
    private TickRow loops = null!, mount = null!;
    private PlainGround plain = null!;

    /// <summary>Everything that is hidden before a plain ground.</summary>
    private Widget[] sides = [];

    protected override void Build()
    {
        viewer = new ModelViewer { Parent = Object };
        root = viewer.Object.Add(new ModelRoot(viewer) { Moved = () => clips?.Refresh() });
        skills = viewer.Object.Add(new SkillTrial(root) { SkillPositon = viewer.Object.ToWorld(BesideUnit) });
        Children.Add(new Backdrop());
        Children.Add(plain = new PlainGround
        {
            Name = "plain", Color = Grounds[0], Size = new Vector2(Screen.LayoutWidth * 2, Screen.LayoutHeight * 2),
        });
        Children.Add(new Widget
        {
            Name = "stage", Size = Vector2.Zero, Parts = { Anchor.Upright() },
            Children =
            {
                (floor = new Widget
                {
                    Name = "floor", Size = Vector2.Zero,
                    Children =
                    {
                        new Sprite { Name = "light", SpriteName = "glow", Color = Palette.Tide.Fade(0.8f), Width = 900, Height = 760 },
                        Ring(560), Ring(400), Ring(240),
                    },
                }),
                (stand = new Widget { Name = "stand", Width = 620, Height = 520, Position = new Vector2(0, -14) }),
                (unitName = new Label { Name = "name", Style = Lettering.PageTitle, Position = new Vector2(0, 264) }),
                (kind = new Label { Name = "kind", Style = Lettering.Label.In(Palette.Mist), Position = new Vector2(0, 234) }),
            },
        });
        CameraMovement movement = stand.Object.Add(new CameraMovement(viewer, stand));
        base.Build();
        Head.Back = Leave;
        AddKeys(
            BarKey("Tools_front", "Restore", clicked: () =>
            {
                FaceViewer();
                movement.ResetCameraPosition();
            }),
            BarKey("Tools_plain", "ImageFilterBlackWhite", "G", ChangeGround),
            new TealButton
            {
                Name = "reload", Caption = "Tools_reload", Icon = "Reload", Width = MainWidth, Height = Measures.Touch,
                Clicked = ReloadFile,
            });
        sides =
        [
            unitName, kind,
            new GlassPanel
            {
                Name = "switches", Width = 560, Height = 56, Parts = { Anchor.Upright(bottom: 14) },
                Children =
                {
                    (loops = Tick("Tools_loop", 0, _ => PlayAnimation(root.nowMovement))), Tick("Tools_weapon", 1, root.SetWeaponState),
                    (mount = Tick("Tools_mount", 2, root.SetHorseState)), Tick("Tools_floor", 3, isOn => floor.Object.Active = isOn),
                },
            },
            new ToolDock(
                "models", Frame, isLeft: true,
                number = new InputField
                {
                    Name = "number", Icon = "Magnify", Width = ToolDock.Inside, SelectsAll = true, Changed = Search, Submitted = Find,
                },
                units = ToolDock.List<UnitDataObject>(
                    "units", (row, unit) => row.ShowGoods("unit", unit.id, $"{unit.id}", unit.id == root.UnitID), Show)),
            new ToolDock(
                "abilities", Frame, isLeft: false,
                ToolDock.Title("Tools_clips"), clips = ToolDock.List<string>("clips", ShowClip, PlayAnimation, rows: 5),
                kinds = new ChoiceRow<SignChip>(
                    Sign("Tools_weapons", "Sword"), Sign("Tools_skills", "AutoFix"), Sign("Tools_looks", "TshirtCrew"),
                    Sign("Tools_mix", "Dice5"))
                {
                    Name = "kinds", Chosen = ShowKind,
                },
                goods = ToolDock.List<Entry>("goods", ShowEntry, Use)),
        ];
        Children.Add(sides[2..]);
    }

    /// <summary>A ring on the floor, seen from the viewer's camera.</summary>
    private static Sprite Ring(float width)
    {
        Sprite ring = new()
        {
            Name = "ring", SpriteName = "ripple", Color = Palette.Mist.Fade(0.35f), Width = width, Height = width,
            Position = new Vector2(0, -216),
        };
        ring.Object.LocalScale = new Vector3(1, 0.16f, 1);
        return ring;
    }

    private static SignChip Sign(string caption, string icon) => new() { Name = caption, Caption = caption, Sign = "icon." + icon };

    private static TickRow Tick(string caption, int place, Action<bool> changed) => new()
    {
        Name = caption, Caption = caption, IsOnLacquer = true, IsOn = true, Width = TickStep - 4, Changed = changed,
        Position = new Vector2((place - 1.4f) * TickStep, 0),
    };

    private sealed class PlainGround : Widget
    {
        protected override void Paint(Pen pen) => pen.Fill(Box, Color);
    }
}
