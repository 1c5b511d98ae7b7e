using Vellmarch.Client.Lobby.Units;

namespace Vellmarch.Client.Lobby.Older;

/// <summary>A unit chosen in <see cref="TeamPanel"/>, for the older lobby.</summary>
public sealed class UnitDetailInfo : OlderUnitPanel
{
    private EnamelButton dismissButton = null!;

    public override string URL => "/unitdetailinfo/";

    public static void Open(ShownUnit who, IReadOnlyList<int> neighbours) => Open<UnitDetailInfo>(who, neighbours);

    protected override void Show(ShownUnit who)
    {
        base.Show(who);
        dismissButton.Enabled = Purposes.Dismissal.IsListed(who);
    }

    protected override Widget[] MakeKeys() =>
    [
        dismissButton = new PaperButton
        {
            Name = "dismiss", Caption = "Unit_dismiss", Icon = "HomeExportOutline", Width = 230, Height = 52,
            Position = new Vector2(0, -184), Clicked = Dismiss,
        },
    ];

    /// <summary>Opens the list for dismissals, which shows the unit's worth and whether it can be dismissed.</summary>
    private void Dismiss()
    {
        if (Who is not { } who)
            return;
        ButtonSFX.Open();
        SelectListPage.Open(Purposes.Dismissal);
        if (Purposes.Dismissal.Refusal(who) == "")
            UIFrameManager.GetPage<SelectListPage>()?.Choose(who.Id);
    }
}
