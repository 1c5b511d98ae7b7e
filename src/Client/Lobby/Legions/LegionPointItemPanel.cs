using Vellmarch.Client.Lobby.Deploy;

namespace Vellmarch.Client.Lobby.Legions;

/// <summary>Restores March Points.</summary>
public sealed class LegionPointItemPanel() : LegionRefillPage(ItemEffect.BringsLegionPoints)
{
    public override string URL => "/legionpointpage/";

    protected override RefillNeed Need => new(
        "Legion_pointsTitle", "coin.march", "Legion_pointsNone", ClientData.Legion.legionStatus?.legionPoint ?? 0,
        ClientData.GetConstValue(ConstDesignTable.ConstID.LegionPointLimit));
}
