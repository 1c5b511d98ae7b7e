using Vellmarch.Client.Lobby.Deploy;
using Vellmarch.Client.Lobby.Equipment;

namespace Vellmarch.Client.Lobby.Legions;

/// <summary>Raises the Spirit at a stronghold with the player's items.</summary>
public sealed class LegionItemPanel() : LegionRefillPage(ItemEffect.EncouragesLegion, "legion_item_shop_shortcut")
{
    private int stageID;

    public override string URL => "/legionitempage/";

    protected override RefillNeed Need => new(
        "LegionWar_items", "coin.spirit", "LegionWar_itemsNone", StrongholdSheet.SpiritAt(stageID), StrongholdSheet.MostSpirit,
        Full: "error_SpiritFull");

    protected override (string Caption, string Place) Asked =>
        ("LegionWar_Item_Hint", Caption.GetQuestName(stageID, ClientData.Legion.Area));

    protected override ItemTarget Target => new(Quest: stageID);

    public static void Open(int stronghold)
    {
        if (UIFrameManager.GetOrAddPage<LegionItemPanel>() is not { } panel)
            return;
        panel.stageID = stronghold;
        UIFrameManager.GoURL(panel.URL);
    }

    protected override IEnumerator Update() => LegionWar.FetchWar();
}
