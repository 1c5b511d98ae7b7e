using Vellmarch.Client.Lobby.Equipment;

namespace Vellmarch.Client.Lobby.YardWindows;

/// <summary>The skills that a unit can learn in one of its slots, in the yard.</summary>
public sealed class SkillSelector : ItemListPanel
{
    private int unitID = -1, skillSlot;
    private EnamelButton forget = null!;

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
        page.forget.SetShown(EquipSkillPage.KnownTo(unit)[slot] >= 0);
        UIFrameManager.GoURL(page.URL);
    }

    protected override Panel BuildWindow()
    {
        Panel window = base.BuildWindow();
        Head.Children.Add(forget = new CoralButton
        {
            Name = "forget", Caption = "Skill_forget", Icon = "Close", Width = 156, Height = 48,
            Position = new Vector2(Inside / 2 - 144, 0), Clicked = () => Put(SkillSlots.Free),
        });
        return window;
    }

    protected override void Choose(ItemEntry entry) => Put(entry.Thing.Id);

    private void Put(int skill)
    {
        if (ClientData.instance.GetUnit(unitID) is { } unit)
            EquipSkillPage.Teach(unit, skill, skillSlot, Close);
    }
}
