using Vellmarch.Client.Lobby.Settings;

namespace Vellmarch.Client.Tools.Stories;

public sealed partial class EventEditor
{
    private const float FieldWidth = 312, ControlWidth = 210, FieldHeight = 38, FaceSide = 34, FieldStep = 45;

    /// <summary>The greatest number of moods that a unit has.</summary>
    private const int Moods = 5;

    private Shortcut[] keys = [];

    private static readonly string[] Commands = ["", "switch", "clear", "mute", "impact", "clearBG", "cg"];

    private RecordList<string, ToolRow> fileList = null!;
    private RecordList<EventNode, ToolRow> dialogPanel = null!;
    private RecordList<int, GoodsFrame> faces = null!;
    private EventMode2 em = null!;
    private InputField InputSearch = null!, FileName = null!, tag = null!, next = null!, newName = null!, faceid = null!, cg = null!;
    private DropDown nameList = null!, background = null!, musicList = null!, commandList = null!, sound = null!;

    protected override void Build()
    {
        Children.Add(new Backdrop());
        base.Build();
        AddKeys(
            BarKey("Tools_new", "FilePlus", clicked: AskForName), BarKey("Tools_undo", "Undo", "Ctrl Z", () => Step(draft.Undo())),
            BarKey("Tools_redo", "Redo", "Ctrl Y", () => Step(draft.Redo())), BarKey("Tools_play", "Play", "F5", Play),
            new GoldButton
            {
                Name = "save", Caption = "Tools_save", Icon = "ContentSave", Width = MainWidth, Height = Measures.Touch, Clicked = Save,
            });
        Head.Back = () => LeaveFor(Loop.Quit);
        Shortcut[] atLines =
        [
            new(Key.Insert, "Ins", "Tools_add", Add), new(Key.Delete, "Del", "Tools_away", TakeOut),
            new(Key.PageUp, "PgUp", "Tools_up", () => Move(-1)), new(Key.PageDown, "PgDn", "Tools_down", () => Move(1)),
        ];
        keys =
        [
            .. atLines, new(Key.Up, "", "", () => Choose(chosen - 1)), new(Key.Down, "", "", () => Choose(chosen + 1)),
            new(Key.F5, "", "", Play),
            new(Key.Z, "", "", () => Step(draft.Undo()), NeedsControl: true),
            new(Key.Y, "", "", () => Step(draft.Redo()), NeedsControl: true),
            new(Key.S, "", "", Save, NeedsControl: true),
        ];
        Children.Add(new ToolDock(
            "stories", Frame, isLeft: true,
            FileName = new InputField
            {
                Name = "file name", Icon = "ContentSave", Width = ToolDock.Inside, CharacterLimit = LongestName, Answers = KeepSteps,
            },
            InputSearch = new InputField
            {
                Name = "search", Icon = "Magnify", Width = ToolDock.Inside, Changed = _ => Search(), Answers = KeepSteps,
            },
            fileList = ToolDock.List<string>("files", (row, file) => row.Show(file, isChosen: file == open, icon: "FileDocument"),
                file => LeaveFor(() => Load(file)))));
        Children.Add(new ToolDock(
            "lines", Frame, isLeft: false,
            ToolDock.Keys(atLines),
            dialogPanel = ToolDock.List<EventNode>("lines", ShowLine, Choose)));
        Children.Add(Frame.AtTop(em = new EventMode2
        {
            Said = words => Set("message", words), Answered = SetAnswer, Position = new Vector2(0, Frame.Height / 2 - EventMode2.High / 2),
        }));
        faces = new(
            new(FaceSide + 4, FaceSide + 4, PerLine: Moods), MakeFace, ShowFace)
        {
            Name = "faces", Width = ControlWidth, Height = FaceSide + 4,
        };
        // The pictures of areas are made for lists, and too small for a scene.
        string[] places = [.. AssetNames("UI/BG/").Where(static name => !name.StartsWith("area_", StringComparison.Ordinal))];
        AddFields(
            ("Tools_speaker", nameList = Words("names", [""], SetSpeaker)),
            ("Tools_face", faces), ("Tools_newName", newName = Text("new name", value => Set("name", value))),
            ("Tools_faceID", faceid = Text("face", SetFace)),
            ("Tools_place", background = Words("place", ["", EventNode.Darkness, .. places], value => SetSeen("background", value))),
            ("Tools_music", musicList = Words("music", ["", .. AssetNames("BGM/")], value => Set("music", value))),
            ("Tools_command", commandList = Words("command", Commands, value => SetSeen("command", value))),
            ("Tools_sound", sound = Words("sound", ["", .. AssetNames("SFX/")], value => Set("sound", value))),
            ("Tools_tag", tag = Text("tag", value => Set("tag", value))), ("Tools_next", next = Text("next", value => Set("to", value))),
            ("Tools_cg", cg = Text("cg", value => Set("cg", value))));
    }

    private static List<UnitDataObject> People =>
        [.. (ClientData.GetUnitDataList() ?? Enumerable.Empty<UnitDataObject>()).Where(static row => row.order > 0)];

    private GoodsFrame MakeFace()
    {
        GoodsFrame frame = new() { Width = FaceSide, Height = FaceSide };
        frame.Clicked = () => SetFace(faces.RecordOf(frame));
        return frame;
    }

    private static InputField Text(string name, Action<string> changed) => new()
    {
        Name = name, Width = ControlWidth, Height = FieldHeight, Changed = changed,
    };

    private static DropDown Words(string name, IEnumerable<string> words, Action<string> changed) =>
        new() { Name = name, Width = ControlWidth, Height = FieldHeight, Items = [.. words], Changed = changed };

    /// <summary>Adds the fields of a line, in two columns below the stage.</summary>
    private void AddFields(params ReadOnlySpan<(string Caption, Widget Control)> fields)
    {
        for (int i = 0; i < fields.Length; i++)
        {
            float x = (i % 2 - 0.5f) * (EventMode2.Wide - FieldWidth), y = Frame.Height / 2 - EventMode2.High - 25 - i / 2 * FieldStep;
            Children.Add(Frame.AtTop(new SettingRow(fields[i].Caption, fields[i].Control, FieldWidth) { Position = new Vector2(x, y) }));
        }
    }
}
