using System.Numerics;
using Vellmarch.Client.Ui.Pages;
using Vellmarch.Engine;
using Vellmarch.Engine.Interface;
using Vellmarch.Skin;
using Vellmarch.Skin.Widgets;

namespace Vellmarch.Client.Ui.Lists;

/// <summary>
/// A tray with a list: to look through, to choose one from, or any number. Its head searches while the player writes, and counts.
/// Order and filter belong to the page, since each list has its own.
/// </summary>
/// <example><code>
/// new Chooser&lt;UnitObject, UnitsCard&gt;(Frame, new(136, 176, PerLine: 5), press =&gt; new UnitsCard { Clicked = press }, Fill)
/// {
///     NameOf = unit =&gt; unit.GetLocalName(), Changed = ShowChoice, Records = units,
/// }
/// </code></example>
public class Chooser<TRecord, TCell> : LacquerPanel where TCell : Widget where TRecord : class
{
    private const float HeadHeight = 68, HeadTop = 14, Rim = 15, BarRoom = 18, Border = 24;

    private readonly List<TRecord> chosen = [];
    private readonly SheetFrame frame;
    private readonly Label notFound = new() { Name = "not found", Caption = "List_notFound", Style = Lettering.Strong.In(Palette.Mist) };

    /// <param name="frame">Where the tray begins and ends.</param>
    /// <param name="make">Makes a cell that calls what it is given when it is pressed.</param>
    /// <param name="fill">Has a cell show a record, and whether that is chosen.</param>
    public Chooser(SheetFrame frame, RecordCells cells, Func<Action, TCell> make, Action<TCell, TRecord, bool> fill)
    {
        (Name, Width, this.frame) = ("list", cells.PerLine * cells.Width + BarRoom + 2 * Rim + 4, frame);
        Parts.Add(frame.Fill());
        Head = new ListHead { Width = Width - 2 * Border, Parts = { Anchor.Upright(top: frame.Top + HeadTop) } };
        Head.Search.Changed = _ => ListFound();
        Children.Add(Head);
        Children.Add(List = new RecordList<TRecord, TCell>(cells, MakeCell, (cell, record) => fill(cell, record, chosen.Contains(record)))
        {
            Name = "entries", Width = cells.PerLine * cells.Width + BarRoom, Ground = Palette.Petrol,
            Position = new Vector2(BarRoom / 2 - 1, 0),
            Parts = { frame.Fill(HeadHeight, Rim) },
        });

        Children.Add(notFound);
        notFound.Hide();

        TCell MakeCell()
        {
            TCell cell = null!;
            return cell = make(() => Press(List!.RecordOf(cell)));
        }
    }

    public ListHead Head { get; }

    public RecordList<TRecord, TCell> List { get; }

    /// <summary>Any number can be chosen; a second press takes one out again.</summary>
    public bool TakesMany { get; set; }

    /// <summary>By what the search finds them.</summary>
    public Func<TRecord, string>? NameOf { get; init; }

    /// <summary>Finds records by a part of whatever names them, for lists whose own names are not enough.</summary>
    public Func<IReadOnlyList<TRecord>, string, IReadOnlyList<TRecord>>? Find { get; init; }

    /// <summary>Takes presses in place of the list, for pages that keep the choice themselves.</summary>
    public Action<TRecord>? Pressed { get; set; }

    /// <summary>Called after the choice has changed.</summary>
    public Action? Changed { get; set; }

    /// <summary>Everything that there is. Setting it forgets what was chosen of the former ones.</summary>
    public IReadOnlyList<TRecord> Records
    {
        get;
        set
        {
            field = value;
            chosen.RemoveAll(record => !value.Contains(record));
            ListFound();
        }
    } = [];

    /// <summary>In the order in which they were chosen.</summary>
    public IReadOnlyList<TRecord> Chosen => chosen;

    /// <summary>The last one that was chosen; null for nothing.</summary>
    public TRecord? Current => chosen.LastOrDefault();

    /// <summary>Ends the list higher, for what concerns all of it. Positions count from the middle of the room below the list.</summary>
    public void AddFoot(float height, params ReadOnlySpan<Widget> parts)
    {
        List.Object.Get<Anchor>()!.Bottom = new Edge(0, frame.Foot + height);
        Widget foot = new() { Name = "foot", Size = Vector2.Zero, Parts = { Anchor.Upright(bottom: frame.Foot + (height + Rim) / 2 - 3) } };
        foreach (Widget part in parts)
            foot.Children.Add(part);
        Children.Add(foot);
    }

    /// <summary>Does what a press on a record does.</summary>
    public void Press(TRecord record)
    {
        if (Pressed is not null)
        {
            Pressed(record);
            return;
        }
        if (TakesMany && chosen.Remove(record))
        {
            ShowChoice();
            return;
        }
        Choose(TakesMany ? [.. chosen, record] : [record]);
    }

    /// <summary>Chooses these and nothing else.</summary>
    public void Choose(params IEnumerable<TRecord> records)
    {
        TRecord[] wanted = [.. records];
        chosen.Clear();
        chosen.AddRange(wanted);
        ShowChoice();
    }

    private void ShowChoice()
    {
        List.Refresh();
        Changed?.Invoke();
    }

    private void ListFound()
    {
        string part = Head.Search.Value.Trim();
        Head.Search.SetShown(NameOf is not null || Find is not null);
        List.Records = part.Length == 0 ? Records
            : Find?.Invoke(Records, part)
                ?? [.. Records.Where(record => NameOf?.Invoke(record).Contains(part, StringComparison.CurrentCultureIgnoreCase) != false)];
        Head.ShowCount(List.Records.Count, Records.Count);
        bool isInVain = List.Records.Count == 0 && Records.Count > 0;
        notFound.SetShown(isInVain);
        if (isInVain)
            List.Empty.Hide();
    }
}
