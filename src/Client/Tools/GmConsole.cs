using Vellmarch.Engine.Interface.Drawing;

namespace Vellmarch.Client.Tools;

/// <summary>A command with its name, its arguments, and a description.</summary>
public sealed record GmConsoleCommand(string Word, string Arguments, string Description);

/// <summary>An input line for commands over any page of the game, with their answers and the messages of the log.</summary>
public sealed class GmConsole : Panel
{
    private const float High = 372, SideWidth = 372, Border = 16, RowHeight = 46, LineHeight = 44;

    private readonly TextList uiOutputTextList;
    private readonly InputField uiInput;
    private readonly RecordList<GmConsoleCommand, CommandRow> commands;

    public GmConsole()
    {
        (Name, OnTop, Depth) = ("console", true, 80);
        Widget window = new Sheet
        {
            Name = "window", Touchable = true, Height = High,
            Parts = { new Anchor { Left = new Edge(0), Right = new Edge(1), Bottom = new Edge(0) } },
        };
        Children.Add(window);
        Children.Add(uiOutputTextList = new TextList
        {
            Name = "answers", Style = Lettering.Body.At(15).In(Palette.Paper), Parts = { Beside(Border, LineHeight + 2 * Border) },
        });
        Children.Add(uiInput = new InputField
        {
            Name = "line", Icon = "KeyboardReturn", Height = LineHeight, Changed = _ => List(), Parts = { Beside(null, Border) },
        });
        Children.Add(commands = new(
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

    public void ConsoleOutput(string text) => uiOutputTextList.Add(text);

    public void Type(string text) => (uiInput.Value, uiInput.HasFocus) = (text, true);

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
        private GmConsoleCommand command = new("", "", "");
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
