namespace Vellmarch.Ui.Lists;

/// <summary>
/// A tray with a list from which the player can choose one or several records. Its head has a search field and a count.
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

    /// <param name="frame">The upper and the lower end of the tray.</param>
    /// <param name="make">Makes a cell that calls the given action when it is pressed.</param>
    /// <param name="fill">Makes a cell show a record, and whether it is chosen.</param>
    public Chooser(SheetFrame frame, RecordCells cells, Func<Action, TCell> make, Action<TCell, TRecord, bool> fill)
    {
        (Name, Width, this.frame) = ("list", cells.PerLine * cells.Width + BarRoom + 2 * Rim + 4, frame);
        Parts.Add(frame.Fill());
        Head = new ListHead { Width = Width - 2 * Border, Parts = { Anchor.Upright(top: frame.Top + HeadTop) } };
        Head.Search.Changed = _ => Search();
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
            return cell = make(() =>
            {
                TRecord record = List!.RecordOf(cell);
                // By now another record may have come under the pointer.
                if (!Pointer.IsSecondClick)
                    Press(record);
                else if (Current == record && !TakesMany)
                    ClickedTwice?.Invoke();
            });
        }
    }

    public ListHead Head { get; }

    public RecordList<TRecord, TCell> List { get; }

    /// <summary>Whether several records can be chosen; a second press takes one out again.</summary>
    public bool TakesMany { get; set; }

    /// <summary>Whether a press on the chosen record chooses none, unless a search is on, which chooses by itself.</summary>
    public bool CanLetGo { get; init; }

    /// <summary>The name of a record, by which the search finds it.</summary>
    public Func<TRecord, string>? NameOf { get; init; }

    /// <summary>Finds records by a part of a text, for lists in which more than the name counts.</summary>
    public Func<IReadOnlyList<TRecord>, string, IReadOnlyList<TRecord>>? Find { get; init; }

    /// <summary>The key of the words for a search in vain, where the player can go on searching in another way.</summary>
    public string NotFoundCaption { set => notFound.Caption = value; }

    /// <summary>Whether two records tell of the same thing at different times.</summary>
    public Func<TRecord, TRecord, bool> IsSame { get; init; } = static (one, other) => one.Equals(other);

    /// <summary>Called for a press instead of choosing the record, for pages that keep the choice themselves.</summary>
    public Action<TRecord>? Pressed { get; set; }

    /// <summary>Called for a double click on a record, which the first click has chosen.</summary>
    public Action? ClickedTwice { get; init; }

    /// <summary>Called after the choice has changed.</summary>
    public Action? Changed { get; set; }

    /// <summary>All records. What was chosen before stays chosen, as far as it is still among them.</summary>
    public IReadOnlyList<TRecord> Records
    {
        get;
        set
        {
            field = value;
            TRecord[] kept = [.. chosen.Select(former => value.FirstOrDefault(one => IsSame(one, former))).OfType<TRecord>()];
            chosen.Clear();
            chosen.AddRange(kept);
            ListFound();
        }
    } = [];

    /// <summary>The records that a search has left in the list; all when it has found none.</summary>
    private IReadOnlyList<TRecord> Seen => List.Records.Count > 0 ? List.Records : Records;

    /// <summary>Whether a press chooses one record here. Some pages take several, others do something else with a press.</summary>
    private bool TakesOne => !TakesMany && Pressed is null;

    /// <summary>Whether a search has found none of the records.</summary>
    private bool IsInVain => List.Records.Count == 0 && Records.Count > 0;

    /// <summary>
    /// The chosen records, in the order in which they were chosen. While a search finds nothing, the single one is put aside: the keys
    /// beside the list would act on something else than the player looks for.
    /// </summary>
    public IReadOnlyList<TRecord> Chosen => IsInVain && TakesOne ? [] : chosen;

    /// <summary>The record that was chosen last; null for none.</summary>
    public TRecord? Current => Chosen.LastOrDefault();

    /// <summary>Shortens the list to make room for widgets below it. Positions count from the middle of that room.</summary>
    public void AddFoot(float height, params ReadOnlySpan<Widget> parts)
    {
        List.Object.Get<Anchor>()!.Bottom = new Edge(0, frame.Foot + height);
        Widget foot = new() { Name = "foot", Size = Vector2.Zero, Parts = { Anchor.Upright(bottom: frame.Foot + (height + Rim) / 2 - 3) } };
        foreach (Widget part in parts)
            foot.Children.Add(part);
        Children.Add(foot);
    }

    /// <summary>Acts like a press on a record.</summary>
    public void Press(TRecord record)
    {
        if (Pressed is not null)
        {
            Pressed(record);
            return;
        }
        bool letsGo = TakesMany || (CanLetGo && Head.Search.Value == "");
        Choose(letsGo && chosen.Contains(record) ? chosen.Except([record]) : TakesMany ? [.. chosen, record] : [record]);
    }

    /// <summary>Chooses these records and no others.</summary>
    public void Choose(params IEnumerable<TRecord> records)
    {
        TRecord[] wanted = [.. records];
        chosen.Clear();
        chosen.AddRange(wanted);
        ShowChoice();
    }

    /// <summary>
    /// Lists records from the start, and keeps the choice. Where the chosen one has gone, the first is chosen; if the list stays in its
    /// place, the one that has moved up.
    /// </summary>
    public void Show(IReadOnlyList<TRecord> records)
    {
        TRecord? former = chosen.LastOrDefault();
        int place = List.IsInPlace && former is not null ? Math.Max(0, List.Records.ToList().IndexOf(former)) : 0;
        Records = records;
        TRecord? next = Seen.FirstOrDefault(one => former is not null && IsSame(one, former))
            ?? List.Records.ElementAtOrDefault(Math.Min(place, List.Records.Count - 1));
        // What was done with the former one would be done with the next by the second press of a double click.
        if (former is not null && next is not null && !IsSame(next, former))
            Pointer.RestHere();
        Choose(next is null ? [] : [next]);
    }

    /// <summary>Lists again what has been listed before, as it is now, where the player reads it.</summary>
    public void Renew(IReadOnlyList<TRecord> records) => List.InPlace(() => Show(records));

    /// <summary>Chooses the record that fits, or else the first one.</summary>
    public void ChooseOrFirst(Func<TRecord, bool> fits)
    {
        if ((Records.FirstOrDefault(fits) ?? Seen.FirstOrDefault()) is { } found)
            Choose(found);
        else
            Choose();
    }

    private void ShowChoice()
    {
        List.Refresh();
        ShowWhyEmpty();
        Changed?.Invoke();
    }

    /// <summary>Lists what fits the search. The first of it is chosen in place of one that no longer stands in the list.</summary>
    private void Search()
    {
        TRecord? before = Current;
        ListFound();
        if (TakesOne && Current is { } former && !List.Records.Contains(former) && List.Records.FirstOrDefault() is { } first)
            Choose(first);
        else if (Current != before)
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
        ShowWhyEmpty();
    }

    /// <summary>Tells whether there is nothing at all, or only nothing that fits the search.</summary>
    private void ShowWhyEmpty()
    {
        notFound.SetShown(IsInVain);
        if (IsInVain)
            List.Empty.Hide();
    }
}
