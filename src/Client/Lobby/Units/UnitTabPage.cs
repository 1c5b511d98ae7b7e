using Vellmarch.Client.Lobby.Equipment;

namespace Vellmarch.Client.Lobby.Units;

/// <summary>The base of the tabs on a unit's page: a sheet beside the portrait.</summary>
public abstract class UnitTabPage : UIFramePage
{
    /// <summary>The inner width of the sheet, and the positions of its two columns.</summary>
    protected const float Inside = 734, ColumnWidth = 354, LeftColumn = -190, RightColumn = 190, FootHeight = 100;

    protected static SheetFrame Frame => CloseUpPage.Tabbed;

    protected PaperPanel Sheet { get; private set; } = null!;

    protected static ShownUnit? Who => UIFrameManager.GetPage<UnitDetailPage>()?.Who;

    protected static UnitObject Unit => UIFrameManager.GetPage<UnitDetailPage>()?.Unit ?? new();

    protected static bool IsOwned => UIFrameManager.GetPage<UnitDetailPage>()?.IsOwned == true;

    public override void OnOpen(string[] param)
    {
        Object.Order = int.MaxValue;
        Show(Unit);
        base.OnOpen(param);
    }

    /// <summary>Updates the tab from the unit.</summary>
    public void Renew()
    {
        if (this.IsShown())
            Refresh(Unit);
    }

    /// <summary>Shows a unit that is already on the page, after a change of the account.</summary>
    protected virtual void Refresh(UnitObject unit) => Show(unit);

    protected abstract void Show(UnitObject unit);

    /// <summary>Uses items on the unit shown. The page follows the account.</summary>
    protected void UseOnUnit(IEnumerable<(int Item, int Count)> things)
    {
        List<(int, int)> used = [.. things.Where(static thing => thing.Count > 0)];
        if (used.Count > 0)
            CoroutineHub.GetInstance().StartOnce(nameof(ItemUse), ItemUse.Run(used, new ItemTarget(Unit.id)));
    }

    /// <summary>The heading of a column.</summary>
    protected static Widget Heading(string caption, float x) => new()
    {
        Name = caption, Size = Vector2.Zero, Position = new Vector2(x, 226),
        Children =
        {
            new Label { Caption = caption, Style = Lettering.Heading, Position = new Vector2(0, 2) },
            new Rule { Width = ColumnWidth, Position = new Vector2(0, -20) },
        },
    };

    protected override void Build()
    {
        Depth = CloseUpPage.OwnDepth;
        Children.Add(Sheet = new PaperPanel
        {
            Name = "sheet", Touchable = true, Width = 786, Position = new Vector2(221, 0), Parts = { Frame.Fill() },
        });
    }
}
