using Vellmarch.Engine.Interface.Drawing;

namespace Vellmarch.Client.Tools;

/// <summary>A command of the console.</summary>
/// <param name="Arguments">The names of what it takes.</param>
/// <param name="Method">Carries it out with the words that were typed behind it, and returns the answer; "" for none.</param>
public sealed record GmConsoleCommand(string Word, string Arguments, string Description, Func<string[], string> Method);

/// <summary>
/// An input line for commands over any page of the game, with their answers and the messages of the log. The key at the left of 1 opens
/// and closes it.
/// </summary>
public sealed class GmConsole : Panel
{
    private const float High = 372, SideWidth = 372, Border = 16, RowHeight = 46, LineHeight = 44;

    private const Key Door = Key.Grave;

    private readonly List<string> inputHistory = [];
    private int historyIdx;
    private readonly Widget window;
    private readonly TextList uiOutputTextList;
    private readonly InputField uiInput;
    private readonly RecordList<GmConsoleCommand, CommandRow> commands;

    public GmConsole()
    {
        (Name, OnTop, Depth) = ("console", true, 80);
        Children.Add(window = new Sheet
        {
            Name = "window", Touchable = true, Height = High,
            Parts = { new Anchor { Left = new Edge(0), Right = new Edge(1), Bottom = new Edge(0) } },
        });
        window.Children.Add(uiOutputTextList = new TextList
        {
            Name = "answers", ReadsMarks = false, Parts = { Beside(Border, LineHeight + 2 * Border) },
        });
        window.Children.Add(uiInput = new InputField
        {
            Name = "line", Icon = "KeyboardReturn", Height = LineHeight, Changed = _ => List(), Submitted = UiInputCb, Answers = OnKey,
            Allows = static letter => letter != '`', Parts = { Beside(null, Border) },
        });
        window.Children.Add(commands = new(
            new(SideWidth - 20, RowHeight), static () => new CommandRow(),
            (row, command) => row.Show(command, Fits(command), command == commands!.Records[0]))
        {
            Name = "commands", Width = SideWidth, Ground = Palette.Night,
            Parts =
            {
                new Anchor { To = window, Right = new Edge(1, -Border), Top = new Edge(1, -Border), Bottom = new Edge(0, Border) },
            },
        });

        // Places something at the left of the commands.
        Anchor Beside(float? top, float bottom) => new()
        {
            To = window, Left = new Edge(0, Border), Right = new Edge(1, -SideWidth - 2 * Border), Bottom = new Edge(0, bottom),
            Top = top is { } above ? new Edge(1, -above) : null,
        };
    }

    /// <summary>What a line of the answers is.</summary>
    public enum Tone
    {
        Answer,
        Question,
        Problem,
        Log,
    }

    /// <summary>All commands.</summary>
    public IReadOnlyList<GmConsoleCommand> Known
    {
        get;
        set
        {
            field = value;
            List();
        }
    } = [];

    public bool IsOpen
    {
        get => window.Object.Active;
        set
        {
            window.Object.Active = value;
            uiInput.HasFocus = value;
        }
    }

    /// <summary>Keeps a console for the whole run of the game, closed at first.</summary>
    public static void Start()
    {
        GmConsole console = new();
        console.Object.KeepAcrossScenes();
        console.Known = new GM(console.Print).Commands;
        console.IsOpen = false;
        // Messages come from any thread.
        Engine.Log.Written += (level, text) => Loop.Post(() => console.HandleHostLog(level, text));
    }

    public void Print(string text, Tone tone)
    {
        uiOutputTextList.Style = Lettering.Body.At(15).In(tone switch
        {
            Tone.Question => Palette.Brass, Tone.Problem => Palette.Coral, Tone.Log => Palette.Mist, _ => Palette.Paper,
        });
        foreach (string line in text.Split('\n', StringSplitOptions.RemoveEmptyEntries))
            uiOutputTextList.Add(line);
    }

    public void Type(string text) => (uiInput.Value, uiInput.HasFocus) = (text, true);

    /// <summary>Carries out a line.</summary>
    public void Eval(string line)
    {
        Print($"> {line}", Tone.Question);
        string[] words = line.Split(' ', StringSplitOptions.RemoveEmptyEntries);
        if (words.Length == 0)
            Print("Invalid Command!", Tone.Problem);
        else if (!MayUse)
            Print("This server gives nobody the right to use commands.", Tone.Problem);
        else if (Known.FirstOrDefault(known => known.Word == words[0]) is { } command)
            Print(command.Method(words[1..]), Tone.Answer);
        else
            Print($"Unrecognized command: {words[0]}", Tone.Problem);
    }

    protected override void OnUpdate()
    {
        if (Keys.Focus is not null || !Keys.WentDown(Door))
            return;
        Keys.Answer(Door);
        IsOpen = !IsOpen;
    }

    private static bool MayUse => ClientData.instance.clientInfo?.commands == true;

    private void UiInputCb(string text)
    {
        inputHistory.Remove(text);
        inputHistory.Add(text);
        historyIdx = inputHistory.Count;
        Eval(text);
        Type("");
    }

    /// <summary>Answers the keys of the input line: the history, completion, and the way out.</summary>
    private bool OnKey(Key key)
    {
        switch (key)
        {
            case Key.Up or Key.Down:
                historyIdx = Math.Clamp(historyIdx + (key == Key.Up ? -1 : 1), 0, inputHistory.Count);
                Type(inputHistory.ElementAtOrDefault(historyIdx) ?? "");
                return true;
            case Key.Tab:
                if (Fits(commands.Records[0]))
                    Type(commands.Records[0].Word + " ");
                return true;
            case Door or Key.Escape:
                IsOpen = false;
                return true;
            default:
                return false;
        }
    }

    private void HandleHostLog(LogLevel level, string text)
    {
        if (IsRunning)
            Print(text, level == LogLevel.Error ? Tone.Problem : Tone.Log);
    }

    private bool Fits(GmConsoleCommand command) => command.Word.StartsWith(uiInput.Value.Split(' ')[0], StringComparison.OrdinalIgnoreCase);

    /// <summary>Lists the commands that match the typed letters before all others.</summary>
    private void List() => commands.Records = [.. Known.OrderByDescending(Fits)];

    private sealed class Sheet : Widget
    {
        protected override void Paint(Pen pen)
        {
            pen.Fill(Box, Palette.Night);
            pen.Fill(Box.TakeTop(2), Palette.Brass);
        }
    }

    private sealed class CommandRow : Button
    {
        private GmConsoleCommand command = new("", "", "", static _ => "");
        private bool isNext;

        public CommandRow() => (Width, Height, Reacts) = (SideWidth - 22, RowHeight - 3, false);

        /// <param name="isFirst">Whether it is the first match, which Tab completes.</param>
        public void Show(GmConsoleCommand known, bool fits, bool isFirst)
        {
            Alpha = fits ? 1 : 0.45f;
            Change(ref command, known);
            Change(ref isNext, fits && isFirst);
        }

        protected override void Paint(Pen pen)
        {
            pen.Fill(Box, Palette.Tide.Fade(isNext ? 0.5f : 0.14f + 0.3f * Hover));
            Box upper = Box.Inset(12, 4).TakeTop(18);
            pen.Text(command.Word, upper, Lettering.Strong.At(15).In(Palette.Brass));
            float wide = Pen.Measure(command.Word, Lettering.Strong.At(15)).X;
            pen.Text(command.Arguments, upper.SkipLeft(wide + 8), Lettering.Small.In(Palette.Mist));
            pen.Text(command.Description, Box.Inset(12, 4).TakeBottom(17), Lettering.Small.In(Palette.Paper));
            if (isNext)
                pen.Text("Tab", upper, Lettering.Small.In(Palette.Gleam), 1);
        }
    }
}
