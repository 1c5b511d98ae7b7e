using Vellmarch.Engine;
using Vellmarch.Engine.Interface;

namespace Vellmarch.Client.Ui.Lists;

/// <summary>
/// Shows records in cells that are each as high as they need to be. Cells are made once and used again by their place. For more
/// than a few dozen records of one size there is <see cref="RecordList{TRecord, TCell}"/>.
/// </summary>
/// <param name="make">Makes a cell.</param>
/// <param name="fill">Has a cell show a record. It may have shown another before, so everything has to be set.</param>
public sealed class RecordTable<TRecord, TCell>(Func<TCell> make, Action<TCell, TRecord> fill) : Table where TCell : Widget
{
    private readonly List<TCell> cells = [];

    /// <summary>What is listed.</summary>
    public IReadOnlyList<TRecord> Records
    {
        get;
        set
        {
            field = value;
            while (cells.Count < value.Count)
            {
                cells.Add(make());
                Children.Add(cells[^1]);
            }
            for (int i = 0; i < cells.Count; i++)
            {
                cells[i].SetShown(i < value.Count);
                if (i < value.Count)
                    fill(cells[i], value[i]);
            }
            Reposition();
        }
    } = [];

    /// <summary>The cells that are shown, in the order of the records.</summary>
    public IEnumerable<TCell> Cells => cells.Where(static cell => cell.Object.Active);
}
