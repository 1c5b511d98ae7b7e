namespace Vellmarch.Ui.Lists;

/// <summary>The keys by which a list can be sorted, with its direction and further buttons at the foot.</summary>
internal sealed class SortWindow : LacquerPanel
{
    private const int Columns = 4;
    private const float KeyWidth = 148, Gap = 8, Border = 34, Foot = 54;

    private readonly Label title = new() { Name = "title", Caption = "Sort", Style = Lettering.PageTitle.At(30), Pivot = Pivot.Left };
    private readonly Grid grid = new() { CellWidth = KeyWidth + Gap, CellHeight = 46, PerLine = Columns };
    private readonly TealButton order = new() { Name = "order", Width = 204, Height = 54 };
    private readonly EnamelButton[] others;

    /// <param name="others">Further buttons, from right to left.</param>
    public SortWindow(Action changeOrder, params EnamelButton[] others)
    {
        (Name, Width, this.others) = ("sort", Columns * (KeyWidth + Gap) + 2 * Border - Gap, others);
        order.Clicked = changeOrder;
        Children.Add(title);
        Children.Add(grid);
        Children.Add(order);
        Children.Add(others);
    }

    /// <summary>Shows the keys, in a window as high as they need.</summary>
    public void ShowKeys(IEnumerable<Chip> keys)
    {
        grid.Object.DestroyChildren();
        foreach (Chip key in keys)
        {
            (key.Width, key.Height) = (KeyWidth, 38);
            grid.Children.Add(key);
        }
        int rows = Math.Max(1, (grid.Children.Count + Columns - 1) / Columns);
        Height = rows * grid.CellHeight + 190;
        float top = Height / 2, left = Border - Width / 2, right = -left;
        title.Position = new Vector2(left, top - 44);
        grid.Position = new Vector2(-(Columns - 1) / 2f * grid.CellWidth, top - 106);
        grid.Reposition();
        order.Position = new Vector2(left + order.Width / 2, Foot - top);
        foreach (EnamelButton button in others)
        {
            button.Position = new Vector2(right - button.Width / 2, Foot - top);
            right -= button.Width + 2 * Gap;
        }
    }

    public void ShowOrder(string text, bool isAscending) =>
        (order.Text, order.Icon) = (text, isAscending ? "SortAscending" : "SortDescending");
}
