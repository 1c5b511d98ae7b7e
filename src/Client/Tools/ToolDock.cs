namespace Vellmarch.Client.Tools;

/// <summary>A tray at a side of a tool. Its parts are stacked from its upper end; the last one takes the room that is left.</summary>
public sealed class ToolDock : LacquerPanel
{
    public const float Inside = 268, Middle = (Screen.LayoutWidth - Wide) / 2 - Margin;
    /// <summary>The room between the parts.</summary>
    public const float Gap = 8;

    private const float Wide = Inside + 2 * Border, Border = 16, Margin = 10, KeyHeight = 38, RowStep = 46, BarRoom = 18;

    public ToolDock(string name, SheetFrame frame, bool isLeft, params ReadOnlySpan<Widget> parts)
    {
        (Name, Width, Touchable, Position) = (name, Wide, true, new Vector2(isLeft ? -Middle : Middle, 0));
        Parts.Add(frame.Fill());
        float top = Border;
        for (int i = 0; i < parts.Length; i++)
        {
            parts[i].Parts.Add(new Anchor
            {
                To = this, Left = new Edge(0, Border), Top = new Edge(1, -top),
                Bottom = i == parts.Length - 1 ? new Edge(0, Border) : null,
            });
            Children.Add(parts[i]);
            top += parts[i].Height + Gap;
        }
    }

    /// <summary>The title of the part that follows.</summary>
    public static Label Title(string? caption = null) => new()
    {
        Caption = caption, Style = Lettering.Subheading.In(Palette.Brass), Width = Inside, Height = 24, Align = new Vector2(0, 0.5f),
    };

    /// <param name="choose">Called when an entry is pressed.</param>
    public static RecordList<TRecord, ToolRow> List<TRecord>(
        string name, Action<ToolRow, TRecord> fill, Action<TRecord>? choose = null, int rows = 1)
    {
        RecordList<TRecord, ToolRow> list = null!;
        list = new(new(Inside - BarRoom, RowStep), Make, fill)
        {
            Name = name, Width = Inside, Height = rows * RowStep, Ground = Palette.Petrol,
        };
        return list;

        ToolRow Make()
        {
            ToolRow row = new();
            row.Clicked = choose is null ? null : () => choose(list.RecordOf(row));
            return row;
        }
    }

    /// <summary>The shortcuts with a letter, in two columns; a press does the same.</summary>
    public static Widget Keys(params IEnumerable<Shortcut> all)
    {
        Shortcut[] keys = [.. all.Where(static key => key.Letter != "")];
        Widget group = new() { Name = "keys", Width = Inside, Height = (keys.Length + 1) / 2 * KeyHeight };
        for (int i = 0; i < keys.Length; i++)
        {
            group.Children.Add(new KeyHint
            {
                Name = keys[i].Caption, Letter = keys[i].Letter, Caption = keys[i].Caption, Height = KeyHeight, Pivot = Pivot.Left,
                Clicked = keys[i].Do,
                Position = new Vector2((i % 2 - 1) * Inside / 2, group.Height / 2 - (i / 2 + 0.5f) * KeyHeight),
            });
        }
        return group;
    }
}
