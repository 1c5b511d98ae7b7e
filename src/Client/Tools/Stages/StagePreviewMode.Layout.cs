using Vellmarch.Client.Lobby.Settings;
using Vellmarch.Skin.Land;

namespace Vellmarch.Client.Tools.Stages;

public sealed partial class StagePreviewMode
{
    private const int FirstFoe = 3000;
    private const float FaceStep = 50, ThingStep = 62, FieldWidth = 176, ThreeLines = 66;

    private ToolDock[] palettes = [];
    private ToolDock about = null!;
    private Widget land = null!;
    private GridRuler ruler = null!;
    private RecordList<int, GoodsFrame> people = null!;
    private RecordList<Thing, GoodsFrame> stock = null!;
    private RecordList<(int Place, Thing Thing), ToolRow> things = null!;
    private Label cell = null!;
    private ToolRow who = null!;
    private AmountPicker height = null!, turns = null!, cost = null!, level = null!;
    private InputField stageName = null!, personSearch = null!, thingSearch = null!, wide = null!, deep = null!;
    private ChoiceRow<Tab> modes = null!;
    private RecordList<string, IconLabel> findings = null!;
    private DropDown theme = null!, music = null!;

    private static IEnumerable<Thing> AllThings =>
        Enum.GetValues<Thing>().Where(static thing => thing is not (Thing.None or Thing.Road or Thing.Closed));

    private IEnumerable<Widget> Covers => [.. palettes.Where(static tray => tray.IsShown()), about, Bar];

    protected override void Build()
    {
        MakeShortcuts();
        Children.Add(land = new Widget { Name = "land", Size = Vector2.Zero });
        Children.Add(marks);
        Children.Add(ruler = new GridRuler { Name = "ruler", Size = Vector2.Zero });
        base.Build();
        AddKeys(
            BarKey("Tools_open", "FolderOpen", clicked: AskForStage), BarKey("Tools_undo", "Undo", "Ctrl Z", Undo),
            BarKey("Tools_redo", "Redo", "Ctrl Y", Redo), BarKey("Tools_seeThings", "Eye", "O", ShowOrHideThings),
            BarKey("Tools_turnView", "Rotate3dVariant", "T", TurnView), BarKey("Tools_save", "ContentSave", "Ctrl S", Save),
            new GoldButton
            {
                Name = "try it", Caption = "Tools_try", Icon = "Play", Width = MainWidth, Height = Measures.Touch, Clicked = Try,
            });
        Head.Back = () => LeaveFor(Loop.Quit);
        Children.Add(Tabbed.Above(modes = new ChoiceRow<Tab>(94, 40, "Tools_map", "Tools_things", "Tools_setting")
        {
            Name = "modes", Pivot = Pivot.Center, Position = new Vector2(-ToolDock.Middle, 18), Chosen = ShowMode,
        }));
        Children.Add(palettes = [MakeMap(), MakeStock(), MakeSetting()]);
        Children.Add(about = MakeAbout());
        ShowMode(0);
    }

    private static InputField Search(Action list) => new()
    {
        Name = "search", Icon = "Magnify", Hint = Label.TextOf("Tools_which") ?? "", Width = ToolDock.Inside, Height = 40,
        Changed = _ => list(), Answers = KeepSteps,
    };

    private static SettingRow Field(string caption, Widget control) => new(caption, control, ToolDock.Inside);

    private ToolDock MakeMap()
    {
        people = new(
            new(FaceStep, FaceStep, PerLine: 5), () =>
            {
                GoodsFrame face = new() { Width = FaceStep - 4, Height = FaceStep - 4 };
                face.Clicked = () => PickPerson(people.RecordOf(face));
                return face;
            },
            (face, id) =>
            {
                face.ShowGoods("unit", id);
                face.IsChosen = id == picked;
            }) { Name = "people", Width = ToolDock.Inside, Ground = Palette.Petrol };
        return new ToolDock(
            "map", Tabbed, isLeft: true,
            ToolDock.Keys(onGround), ToolDock.Title("Tools_people"), ToolDock.Keys(toPut), personSearch = Search(ListPeople), people);
    }

    private ToolDock MakeStock()
    {
        stock = new(
            new(ThingStep, ThingStep, PerLine: 4), () =>
            {
                GoodsFrame frame = new() { Width = ThingStep - 4, Height = ThingStep - 4, Children = { new ThingPicture(ThingStep - 16) } };
                frame.Clicked = () => PickThing(stock.RecordOf(frame));
                return frame;
            },
            (frame, thing) =>
            {
                frame.Object.GetBelow<ThingPicture>(hiddenToo: true)!.Show(field.Plan.Region, thing);
                frame.IsChosen = (int)thing == picked;
            }) { Name = "stock", Width = ToolDock.Inside, Ground = Palette.Petrol, Records = [.. AllThings] };
        return new ToolDock(
            "things", Tabbed, isLeft: true,
            ToolDock.Keys(withThings), thingSearch = Search(ListStock), stock);
    }

    private ToolDock MakeSetting()
    {
        theme = new DropDown
        {
            Name = "land", Width = FieldWidth, Items = [.. Regions.All.Select(static region => region.Theme)], Changed = value =>
                Set("theme", value),
        };
        music = new DropDown
        {
            Name = "music", Width = FieldWidth, Items = ["", .. AssetNames("BGM/")], Changed = value => Set("BGM", value),
        };
        return new ToolDock(
            "setting", Tabbed, isLeft: true,
            ToolDock.Title("Tools_newName"), stageName = new InputField { Name = "name", Width = ToolDock.Inside, Changed = Rename },
            Field("Tools_land", theme), Field("Tools_music", music),
            Field("Tools_turns", turns = new AmountPicker { Name = "turns", Least = 1, Changed = SetTurns }),
            Field("Tools_cost", cost = new AmountPicker { Name = "cost", Changed = value => Set("cost", value) }),
            Field("Tools_level", level = new AmountPicker { Name = "level", Least = 1, Changed = SetLevel }),
            Field("Tools_size", new Widget
            {
                Name = "size", Width = FieldWidth, Height = 44, Children = { (wide = SizeField("wide", -1)), (deep = SizeField("deep", 1)) },
            }),
            ToolDock.Keys(atEdges),
            new TealButton
            {
                Name = "reset", Caption = "Tools_reset", Icon = "Restore", Width = ToolDock.Inside, Height = Measures.Touch,
                Clicked = AskToReset,
            },
            new Widget { Name = "rest" });
    }

    /// <param name="side">-1 for the left field, 1 for the right one.</param>
    private InputField SizeField(string name, int side) => new()
    {
        Name = name, Width = (FieldWidth - ToolDock.Gap) / 2, Position = new Vector2(side * (FieldWidth + ToolDock.Gap) / 4, 0),
        Align = 0.5f, Style = Lettering.Strong, CharacterLimit = 2, Allows = char.IsAsciiDigit, SelectsAll = true,
        Answers = KeepSteps,
        Submitted = static _ => Keys.Focus = null,
        FocusChanged = isWriting =>
        {
            if (!isWriting)
                SetSize();
        },
    };

    private ToolDock MakeAbout()
    {
        things = ToolDock.List<(int, Thing)>("things here", ShowThing, rows: 3);
        things.Empty.Caption = "Tools_nothing";
        findings = new(
            new(ToolDock.Inside - 18, ThreeLines), static () => new IconLabel
            {
                Icon = "CloseCircle", IconColor = Palette.Coral.Lighter(0.25f), Style = Lettering.Label.In(Palette.Paper),
                Width = ToolDock.Inside - 26, Height = ThreeLines, Wraps = true, Align = new Vector2(0, 0.5f),
            },
            static (row, text) => row.Text = text)
        {
            Name = "findings", Width = ToolDock.Inside, Ground = Palette.Petrol, Records = [],
        };
        return new ToolDock(
            "cell", Frame, isLeft: false,
            cell = ToolDock.Title(), Field("Tools_height", height = new AmountPicker
            {
                Name = "height", Most = StageDraft.Highest, Changed = SetHeight,
            }),
            who = new ToolRow { Name = "who", Width = ToolDock.Inside },
            ToolDock.Keys(atUnits), ToolDock.Title("Tools_here"), things,
            ToolDock.Title("Tools_check"), findings);
    }

    private void ShowThing(ToolRow row, (int Place, Thing Thing) one)
    {
        Thing thing = one.Thing;
        bool blocks = target is { } at && draft.ThingsAt(at.X, at.Y).FirstOrDefault(own => (int?)own["id"] == (int)thing) is { } own
            ? (int?)own["block"] == 1 : thing >= Thing.Tree;
        row.Show($"{thing}", Session.Caption.Get(blocks ? "Tools_blocks" : "Tools_passes"), isChosen: mode == 1
            && one.Place == thingPlace, icon: blocks ? "Cancel" : "ShoePrint");
    }
}
