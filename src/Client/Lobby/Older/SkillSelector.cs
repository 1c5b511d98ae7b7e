using Vellmarch.Client.Lobby.Equipment;

namespace Vellmarch.Client.Lobby.Older;

/// <summary>The skills that a unit can learn in one of its slots, for the older lobby.</summary>
public sealed class SkillSelector : ItemListPanel
{
    private int unitID = -1, skillSlot;

    public override string URL => "/skillselector/";

    protected override IEnumerable<ItemEntry> Entries =>
        EquipSkillPage.SkillsFor(ClientData.instance.GetUnit(unitID)).Select(static skill => new ItemEntry(skill));

    /// <param name="slot">The number of the slot, from 0.</param>
    public static void Open(UnitObject unit, int slot)
    {
        string place = Caption.Get("Skill_place", $"{slot + 1}");
        if (unit.GetDefaultSkill(slot) >= 0)
        {
            Message.Tell(place, Caption.Get("Skill_settled"));
            return;
        }
        if (UIFrameManager.GetOrAddPage<SkillSelector>() is not { } page)
            return;
        (page.unitID, page.skillSlot, page.Title.Text) = (unit.id, slot, $"{unit.GetLocalName()}: {place}");
        UIFrameManager.GoURL(page.URL);
    }

    protected override void Choose(ItemEntry entry)
    {
        if (ClientData.instance.GetUnit(unitID) is not { } unit)
            return;
        ButtonSFX.Ok();
        EquipSkillPage.Teach(unit, entry.Thing.Id, skillSlot, Close);
    }
}
