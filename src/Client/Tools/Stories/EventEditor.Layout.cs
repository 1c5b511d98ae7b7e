using Vellmarch.Client.Lobby.Settings;

namespace Vellmarch.Client.Tools.Stories;

public sealed partial class EventEditor
{
    private const float FieldWidth = 312, ControlWidth = 210, FaceSide = 34, FieldStep = 60;

    /// <summary>The greatest number of moods that a unit has.</summary>
    private const int Moods = 5;

    private static readonly string[] Commands = ["", "switch", "clear", "mute", "impact", "clearBG", "cg"];

    private RecordList<string, ToolRow> fileList = null!;
    private RecordList<EventNode, ToolRow> dialogPanel = null!;
    private RecordList<int, GoodsFrame> faces = null!;
    private EventMode2 em = null!;
    private InputField InputSearch = null!, tag = null!, next = null!;
    private DropDown nameList = null!, background = null!, musicList = null!, commandList = null!, sound = null!;

    protected override void Build()
    {
        Children.Add(new Backdrop());
        base.Build();
        AddKeys(
            Key("Tools_new", "FilePlus"), Key("Tools_undo", "Undo", "Ctrl Z"), Key("Tools_redo", "Redo", "Ctrl Y"),
            Key("Tools_play", "Play", "F5"),
            new GoldButton { Name = "save", Caption = "Tools_save", Icon = "ContentSave", Width = MainWidth, Height = Measures.Touch });
        Children.Add(new ToolDock(
            "stories", Frame, isLeft: true,
            InputSearch = new InputField { Name = "search", Icon = "Magnify", Width = ToolDock.Inside },
            fileList = ToolDock.List<string>("files", (row, file) => row.Show(file, isChosen: file == open, icon: "FileDocument"))));
        Children.Add(new ToolDock(
            "lines", Frame, isLeft: false,
            ToolDock.Keys(("Ins", "Tools_add"), ("Del", "Tools_away"), ("PgUp", "Tools_up"), ("PgDn", "Tools_down")),
            dialogPanel = ToolDock.List<EventNode>("lines", ShowLine, Choose)));
        Children.Add(Frame.AtTop(em = new EventMode2 { Position = new Vector2(0, Frame.Height / 2 - EventMode2.High / 2) }));
        faces = new(
            new(FaceSide + 4, FaceSide + 4, PerLine: Moods), static () => new GoodsFrame { Width = FaceSide, Height = FaceSide }, ShowFace)
        {
            Name = "faces", Width = ControlWidth, Height = FaceSide + 4,
        };
        AddFields(
            ("Tools_speaker", nameList = Words("names", [])), ("Tools_face", faces),
            ("Tools_place", background = Words("place", AssetNames("UI/BG/"))),
            ("Tools_music", musicList = Words("music", AssetNames("BGM/"))),
            ("Tools_command", commandList = Words("command", Commands)), ("Tools_sound", sound = Words("sound", AssetNames("SFX/"))),
            ("Tools_tag", tag = Text("tag")), ("Tools_next", next = Text("next")));
    }

    private static InputField Text(string name) => new() { Name = name, Width = ControlWidth };

    private static DropDown Words(string name, IEnumerable<string> words) =>
        new() { Name = name, Width = ControlWidth, Items = [.. words] };

    /// <summary>Adds the fields of a line, in two columns below the stage.</summary>
    private void AddFields(params ReadOnlySpan<(string Caption, Widget Control)> fields)
    {
        for (int i = 0; i < fields.Length; i++)
        {
            float x = (i % 2 - 0.5f) * (EventMode2.Wide - FieldWidth), y = Frame.Height / 2 - EventMode2.High - 42 - i / 2 * FieldStep;
            Children.Add(Frame.AtTop(new SettingRow(fields[i].Caption, fields[i].Control, FieldWidth) { Position = new Vector2(x, y) }));
        }
    }
}
