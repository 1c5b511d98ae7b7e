using Vellmarch.Client.Lobby.Equipment;
using Vellmarch.Client.Lobby.Units;
using Vellmarch.Shared.Tables.Battle;

namespace Vellmarch.Client.Lobby.YardWindows;

/// <summary>The player's skills, in the yard. A press on one opens the choice of the unit that learns it.</summary>
public sealed class UISelectorSkill : ItemListPanel
{
    public override string URL => "/uiselectorskill/";

    protected override string Lesson => "OpenTeamSkill";

    internal static IEnumerable<ItemEntry> Own =>
        (ClientData.instance.userData?.skills ?? []).Where(static skill => skill.num > 0 && Skill.GetSkill(skill.id) is not null)
        .Select(static skill => new ItemEntry(new Thing(Goods.Skill(skill.id, skill.num))));

    protected override string TitleCaption => "SkillPossessed";

    protected override IEnumerable<ItemEntry> Entries => Own;

    protected override void Choose(ItemEntry entry)
    {
        ButtonSFX.Tip();
        SelectListPage.Open(Purposes.Learner(entry.Thing.Id), from: this);
    }
}
