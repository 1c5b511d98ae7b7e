namespace Vellmarch.Ui.Lists;

/// <summary>Chooses the key and the direction by which a list is sorted.</summary>
public sealed class SortPanel : LobbyPanel
{
    private SortWindow window = null!;
    private SortCallback? callback;
    private SortComponent component = new();
    private int sortIndex, order;

    public override string URL => "/sortpanel/";

    public delegate void SortCallback(SortComponent comp);

    /// <param name="comp">The order to change; it only changes when the player confirms.</param>
    public static void Open(SortComponent comp, SortCallback cb) => UIFrameManager.GetOrAddPage<SortPanel>()?.Setup(comp, cb);

    public void Setup(SortComponent comp, SortCallback cb)
    {
        (component, callback, sortIndex, order) = (comp, cb, comp.sortIndex, comp.order);
        window.ShowKeys(comp.sortData.Where((_, place) => place >= comp.show.Count || comp.show[place]).Select(key => new Chip
        {
            Name = $"key {key}", Text = SortUtility.GetSortName(comp.type, key),
            IsOn = key == sortIndex, Clicked = () => SelectSort(key),
        }));
        ShowOrder();
        UIFrameManager.GoURL(URL);
    }

    public void SelectSort(int index) => sortIndex = index;

    public void ChangeOrder()
    {
        order = -order;
        ShowOrder();
    }

    public void Ok()
    {
        (component.sortIndex, component.order) = (sortIndex, order);
        Close();
        callback?.Invoke(component);
    }

    protected override Panel BuildWindow() => window = new SortWindow(
        ChangeOrder,
        new GoldButton { Name = "ok", Caption = "Confirm", Width = 170, Height = 54, Clicked = Ok },
        new PaperButton { Name = "cancel", Caption = "Cancel", Width = 150, Height = 54, Clicked = Cancel });

    private void ShowOrder() =>
        window.ShowOrder(Caption.Get($"sort_order_{order}"), order == SortComponent.Ascending);
}
