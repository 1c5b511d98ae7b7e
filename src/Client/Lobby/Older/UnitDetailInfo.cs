using Vellmarch.Client.Lobby.Units;

namespace Vellmarch.Client.Lobby.Older;

/// <summary>A unit chosen in <see cref="TeamPanel"/>, for the older lobby.</summary>
public sealed class UnitDetailInfo : OlderUnitPanel
{
    private JoinKey join = null!;
    private EnamelButton dismissButton = null!;

    public override string URL => "/unitdetailinfo/";

    public static void Open(ShownUnit who, IReadOnlyList<int> neighbours) => Open<UnitDetailInfo>(who, neighbours);

    protected override void Show(ShownUnit who)
    {
        base.Show(who);
        join.Show(who);
        dismissButton.Enabled = Purposes.Dismissal.IsListed(who);
    }

    protected override Widget[] MakeKeys() =>
    [
        join = new JoinKey(),
        dismissButton = new PaperButton { Name = "dismiss", Caption = "Unit_dismiss", Icon = "HomeExportOutline", Clicked = Dismiss },
    ];

    /// <summary>Opens the list for dismissals, which shows the unit's worth and whether it can be dismissed.</summary>
    private void Dismiss()
    {
        if (Who is not { } who)
            return;
        SelectListPage.Open(Purposes.Dismissal);
        if (Purposes.Dismissal.Refusal(who) == "")
            UIFrameManager.GetPage<SelectListPage>()?.Choose(who.Id);
    }
}
