namespace Vellmarch.Ui.Overlays;

/// <summary>
/// Shows makers what pages and models say of their work, and the log; a press folds it up. The game has no such panel, and keeps nothing of
/// what it is told. The console's "test DebugUI" makes one.
/// </summary>
public sealed class DebugUI : GlassPanel, IClicked
{
    private const int MaxLine = 38;
    private const float High = 580, Folded = 30, Border = 10;

    private static DebugUI? _instance;

    private readonly Label MsgLabel;
    private bool isOpen;

    private DebugUI()
    {
        (Width, Touchable, Clips, Pivot) = (560, true, true, Pivot.Top);
        Parts.Add(new Anchor { Right = new Edge(1, -Border), Top = new Edge(1, -Border) });
        Children.Add(MsgLabel = new Label
        {
            Name = "messages", Style = Lettering.Small.At(12).In(Palette.Paper), Width = Width - 2 * Border, Wraps = true,
            Fit = TextFit.Grow, ReadsMarks = false, Pivot = Pivot.BottomLeft,
        });
        OpenLog();
    }

    public static bool isSceneLoaded => _instance;

    public static string MsgStr { get; private set; } = "";

    public static DebugUI LoadScene()
    {
        MsgStr = "";
        return _instance = new DebugUI();
    }

    public static void SendMsg(string text)
    {
        if (!isSceneLoaded)
            return;
        MsgStr += text + "\n";
        CheckMsgLabel();
        _instance!.MsgLabel.Text = MsgStr.TrimEnd();
    }

    public static void SendWarningMsg(string text) => SendMsg($"Warning: {text}");

    public static void SendErrorMsg(string text) => SendMsg($"Error: {text}");

    public void OpenLog() => (isOpen, Height) = (true, High);

    public void CloseLog() => (isOpen, Height) = (false, Folded);

    void IClicked.OnClick()
    {
        if (isOpen)
            CloseLog();
        else
            OpenLog();
    }

    protected override void Arrange() => MsgLabel?.Position = new Vector2(Box.Left + Border, Box.Bottom + Border / 2);

    protected override void OnCreated() => Log.Written += HandleLogs;

    protected override void OnDestroyed() => Log.Written -= HandleLogs;

    /// <summary>Drops the oldest lines when there are too many.</summary>
    private static void CheckMsgLabel()
    {
        while (MsgStr.Count(static letter => letter == '\n') >= MaxLine)
            MsgStr = MsgStr[(MsgStr.IndexOf('\n') + 1)..];
    }

    /// <summary>Lines of the log come from any thread.</summary>
    private static void HandleLogs(LogLevel level, string text) => Loop.Post(() =>
    {
        Action<string> send = level switch { LogLevel.Info => SendMsg, LogLevel.Warning => SendWarningMsg, _ => SendErrorMsg };
        send(text);
    });
}
