using Vellmarch.Client.Lobby.Deploy;

namespace Vellmarch.Client.Lobby.Legions;

/// <summary>Restores March Points.</summary>
public sealed class LegionPointItemPanel() : LegionRefillPage(ItemEffect.BringsLegionPoints, "recover_legion_point_shop_shortcut")
{
    private int wanted;

    public override string URL => "/legionpointpage/";

    protected override RefillNeed Need => new(
        "Legion_pointsTitle", "coin.march", "Legion_pointsNone", ClientData.Legion.legionStatus?.legionPoint ?? 0,
        ClientData.GetConstValue(ConstDesignTable.ConstID.LegionPointLimit), wanted, "error_LegionPointFull");

    protected override (string Caption, string Place) Asked => ("Legion_UseLegionPointItem_Hint", "");

    /// <param name="wanted">The points needed for the player's next march; 0 for none.</param>
    public static void Open(int wanted)
    {
        if (UIFrameManager.GetOrAddPage<LegionPointItemPanel>() is not { } panel)
            return;
        panel.wanted = wanted;
        UIFrameManager.GoURL(panel.URL);
    }
}
