using Vellmarch.Client.Lobby.Settings;
using Vellmarch.Skin.Land;

namespace Vellmarch.Client.Tools.Stages;

public sealed partial class StagePreviewMode
{
    private const int FirstFoe = 3000, Highest = 7;
    private const float FaceStep = 50, ThingStep = 62, FieldWidth = 176;

    private ToolDock[] palettes = [];
    private ToolDock about = null!;
    private Widget land = null!;
    private GridRuler ruler = null!;
    private RecordList<int, GoodsFrame> people = null!;
    private RecordList<Thing, GoodsFrame> stock = null!;
    private RecordList<Thing, ToolRow> things = null!;
    private Label cell = null!, size = null!;
    private ToolRow who = null!;
    private AmountPicker height = null!, turns = null!, cost = null!, level = null!;
    private InputField stageName = null!;
    private DropDown theme = null!, music = null!;

    private IEnumerable<Widget> Covers => [.. palettes.Where(static tray => tray.IsShown()), about, Bar];

    protected override void Build()
    {
        Children.Add(land = new Widget { Name = "land", Size = Vector2.Zero });
        Children.Add(marks);
        Children.Add(ruler = new GridRuler { Name = "ruler", Size = Vector2.Zero });
        base.Build();
        AddKeys(
            Key("Tools_new", "FilePlus"), Key("Tools_open", "FolderOpen"), Key("Tools_undo", "Undo", "Ctrl Z"),
            Key("Tools_redo", "Redo", "Ctrl Y"), Key("Tools_seeThings", "Eye", "O"), Key("Tools_save", "ContentSave", "Ctrl S"),
            new GoldButton { Name = "try it", Caption = "Tools_try", Icon = "Play", Width = MainWidth, Height = Measures.Touch });
        Children.Add(Tabbed.Above(new ChoiceRow<Tab>(94, 40, "Tools_map", "Tools_things", "Tools_setting")
        {
            Name = "modes", Pivot = Pivot.Center, Position = new Vector2(-ToolDock.Middle, 18), Chosen = ShowMode,
        }));
        Children.Add(palettes = [MakeMap(), MakeStock(), MakeSetting()]);
        Children.Add(about = MakeAbout());
        Children.Add(new Label
        {
            Name = "note", Caption = "Tools_later", Style = Lettering.Label.In(Palette.Paper).Outlined(),
            Parts = { Anchor.Upright(bottom: 16) },
        });
        ShowMode(0);
    }

    private static InputField Search() => new()
    {
        Name = "search", Icon = "Magnify", Hint = Label.TextOf("Tools_which") ?? "", Width = ToolDock.Inside, Height = 40,
    };

    private static SettingRow Field(string caption, Widget control) => new(caption, control, ToolDock.Inside);

    private ToolDock MakeMap()
    {
        people = new(
            new(FaceStep, FaceStep, PerLine: 5), static () => new GoodsFrame { Width = FaceStep - 4, Height = FaceStep - 4 },
            static (face, id) => face.ShowGoods("unit", id)) { Name = "people", Width = ToolDock.Inside, Ground = Palette.Petrol };
        return new ToolDock(
            "map", Tabbed, isLeft: true,
            ToolDock.Keys(
                ("U", "Tools_raise"), ("D", "Tools_lower"), ("V", "Tools_road"), ("C", "Tools_clear"), ("X", "Tools_close"),
                ("P", "Tools_tile")),
            ToolDock.Title("Tools_people"), new ChoiceRow<Chip>(84, 32, "Tools_foe", "Tools_ours", "Tools_guest") { Name = "side" },
            Search(), people);
    }

    private ToolDock MakeStock()
    {
        stock = new(
            new(ThingStep, ThingStep, PerLine: 4), static () => new GoodsFrame
            {
                Width = ThingStep - 4, Height = ThingStep - 4, Children = { new ThingPicture(ThingStep - 16) },
            },
            (frame, thing) => frame.Object.GetBelow<ThingPicture>()!.Show(field.Plan.Region, thing))
        {
            Name = "stock", Width = ToolDock.Inside, Ground = Palette.Petrol,
            Records = [.. Enum.GetValues<Thing>().Where(static thing => thing is not (Thing.None or Thing.Road or Thing.Closed))],
        };
        return new ToolDock(
            "things", Tabbed, isLeft: true,
            ToolDock.Keys(
                ("+", "Tools_put"), ("Enter", "Tools_swap"), ("R", "Tools_turn"), ("Q", "Tools_away"), ("B", "Tools_block"),
                ("C", "Tools_free")),
            Search(), stock);
    }

    private ToolDock MakeSetting()
    {
        theme = new DropDown { Name = "land", Width = FieldWidth, Items = [.. Regions.All.Select(static region => region.Theme)] };
        music = new DropDown { Name = "music", Width = FieldWidth, Items = [.. AssetNames("BGM/")] };
        return new ToolDock(
            "setting", Tabbed, isLeft: true,
            stageName = new InputField { Name = "name", Width = ToolDock.Inside }, Field("Tools_land", theme), Field("Tools_music", music),
            Field("Tools_turns", turns = new AmountPicker { Name = "turns", Least = 1 }),
            Field("Tools_cost", cost = new AmountPicker { Name = "cost" }),
            Field("Tools_level", level = new AmountPicker { Name = "level", Least = 1 }),
            size = ToolDock.Title(), ToolDock.Keys(("G", "Tools_grow"), ("W", "Tools_shrink")),
            new TealButton { Name = "reset", Caption = "Tools_reset", Icon = "Restore", Width = ToolDock.Inside, Height = Measures.Touch },
            new Widget { Name = "rest" });
    }

    private ToolDock MakeAbout()
    {
        things = ToolDock.List<Thing>("things here", ShowThing, rows: 3);
        things.Empty.Caption = "Tools_nothing";
        RecordList<string, ConditionRow> findings = new(
            new(ToolDock.Inside - 18, 34), static () => new ConditionRow { Width = ToolDock.Inside - 18, IsOnLacquer = true },
            static (row, text) => (row.Met, row.Text) = (Met.No, text))
        {
            Name = "findings", Width = ToolDock.Inside, Ground = Palette.Petrol, Empty = { Caption = "Tools_fine" }, Records = [],
        };
        return new ToolDock(
            "cell", Frame, isLeft: false,
            cell = ToolDock.Title(), Field("Tools_height", height = new AmountPicker { Name = "height", Most = Highest }),
            who = new ToolRow { Name = "who", Width = ToolDock.Inside },
            ToolDock.Keys(("R", "Tools_turn"), ("Enter", "Tools_swap"), ("Q", "Tools_away")), ToolDock.Title("Tools_here"), things,
            ToolDock.Title("Tools_check"), findings);
    }

    private static void ShowThing(ToolRow row, Thing thing)
    {
        bool blocks = thing >= Thing.Tree;
        row.Show($"{thing}", Session.Caption.Get(blocks ? "Tools_blocks" : "Tools_passes"), icon: blocks ? "Cancel" : "ShoePrint");
    }
}
