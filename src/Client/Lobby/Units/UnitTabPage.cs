using System.Numerics;
using Vellmarch.Client.Lobby.Equipment;
using Vellmarch.Client.Ui.Pages;
using Vellmarch.Engine;
using Vellmarch.Engine.Interface;
using Vellmarch.Session.Data;
using Vellmarch.Shared.Account;
using Vellmarch.Skin;
using Vellmarch.Skin.Widgets;

namespace Vellmarch.Client.Lobby.Units;

/// <summary>What a tab of the unit page opens: a sheet beside the portrait.</summary>
public abstract class UnitTabPage : UIFramePage
{
    /// <summary>The room on the sheet, and the middles of its two columns.</summary>
    protected const float Inside = 734, ColumnWidth = 354, LeftColumn = -190, RightColumn = 190, FootHeight = 100;

    protected static SheetFrame Frame => CloseUpPage.Tabbed;

    protected PaperPanel Sheet { get; private set; } = null!;

    protected static ShownUnit? Who => UIFrameManager.GetPage<UnitDetailPage>()?.Who;

    protected static UnitObject Unit => UIFrameManager.GetPage<UnitDetailPage>()?.Unit ?? new();

    protected static bool IsOwned => UIFrameManager.GetPage<UnitDetailPage>()?.IsOwned == true;

    public override void OnOpen(string[] param)
    {
        Show(Unit);
        base.OnOpen(param);
    }

    /// <summary>Shows what has become of the unit.</summary>
    public void Renew()
    {
        if (this.IsShown())
            Show(Unit);
    }

    protected abstract void Show(UnitObject unit);

    /// <summary>Uses things on the unit that is shown; the page follows the account.</summary>
    protected void UseOnUnit(IEnumerable<(int Item, int Count)> things)
    {
        List<(int, int)> used = [.. things.Where(static thing => thing.Count > 0)];
        if (used.Count > 0)
            CoroutineHub.GetInstance().StartOnce(nameof(ItemUse), ItemUse.Run(used, new ItemTarget(Unit.id)));
    }

    /// <summary>Stands over a column.</summary>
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
        Depth = 25;
        Children.Add(Sheet = new PaperPanel
        {
            Name = "sheet", Touchable = true, Width = 786, Position = new Vector2(221, 0), Parts = { Frame.Fill() },
        });
    }
}
