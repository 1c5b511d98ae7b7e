using Vellmarch.Client.Lobby.Deploy;
using Vellmarch.Client.Lobby.Equipment;

namespace Vellmarch.Client.Lobby.Legions;

/// <summary>Raises the Spirit at a stronghold with the player's items.</summary>
public sealed class LegionItemPanel() : LegionRefillPage(ItemEffect.EncouragesLegion)
{
    private int stageID;

    public override string URL => "/legionitempage/";

    protected override RefillNeed Need => new("LegionWar_items", "coin.spirit", "LegionWar_itemsNone", StrongholdSheet.SpiritAt(stageID),
        StrongholdSheet.MostSpirit);

    public static void Open(int stronghold)
    {
        if (UIFrameManager.GetOrAddPage<LegionItemPanel>() is not { } panel)
            return;
        panel.stageID = stronghold;
        UIFrameManager.GoURL(panel.URL);
    }

    protected override IEnumerator Use(RefillOffer refill, int count, Action<bool> ended) =>
        ItemUse.Run(refill.Id, count, new ItemTarget(Quest: stageID), ended);
}
