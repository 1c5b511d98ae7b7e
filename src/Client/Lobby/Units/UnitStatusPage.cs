using static Vellmarch.Skin.Numbers;

namespace Vellmarch.Client.Lobby.Units;

/// <summary>A unit's values, abilities and its supporter.</summary>
public sealed partial class UnitStatusPage : UnitTabPage
{
    public override string URL => "/unitstatuspage/";

    protected override void Show(UnitObject unit)
    {
        if (unit.Kind is not { } row || Who is not { } who)
            return;
        kinds.Current = 0;
        ShowValues(unit);
        skills.Fill([.. who.Skills], (slip, skill) => slip.ShowSkill(skill, knows: who));
        gift.ShowTrait(
            "Creation", Caption.GetPassiveSkillName(row.passiveSkill), Caption.GetPassiveSkillInfo(row.passiveSkill),
            Caption.Get("Unit_gift"), () => SkillDetails.OfGift(row));
        craft.ShowTrait(
            "SwordCross", Caption.Get($"class_{row._class}"), Caption.Get($"class_info_{row._class}"), Caption.Get("Unit_craft"));
        foot.SetShown(IsOwned);
        traits.SetShown(!IsOwned);
        order.ShowOrder(row);
        nature.ShowNature(row);
        supporter.Show(who);
        // Where each team has supporters of its own, they are chosen on the page of the team.
        // Whoever supports somebody has no supporter.
        changeSupporter.Enabled = who.Teams.Links is not null && who.Front is null;
        changeSupporter.Caption = (who.Supporter ?? who.Front) is null ? "Unit_chooseSupporter" : "Unit_changeSupporter";
        ownStory.Enabled = !UnitDataObject.IsMyMainUnit(unit.id);
    }

    /// <summary>Keeps the kind of values that the player looks at.</summary>
    protected override void Refresh(UnitObject unit)
    {
        int kind = kinds.Current;
        Show(unit);
        kinds.Current = kind;
        ShowValues(unit);
    }

    private static void ShowStories() => UIFrameManager.GetPage<UnitDetailPage>()?.Lead(UnitDetailPage.Stories);

    private void ChangeSupporter()
    {
        if (Who is { IsOwn: true } who && changeSupporter.Enabled)
            SelectListPage.Open(Purposes.Supporter(who, () => Show(Unit)));
    }

    private void ShowValues(UnitObject unit)
    {
        bool isInBattle = kinds.Current > 0;
        // A plain unit without weapon, devotion or tuning, to compare with.
        UnitObject plain = new() { id = unit.id, exp = unit.exp, limit = unit.limit };
        values.Fill(isInBattle ? Abilities.InBattle : Abilities.Basic, (row, one) =>
        {
            int more = isInBattle ? 0 : unit.GetProperty(one.Value) - plain.GetProperty(one.Value);
            (row.Icon, row.Text) = (one.Icon, Caption.GetUnitProp((int)one.Value));
            row.Value = Written(isInBattle ? Who!.InBattle(one.Value) : unit.GetProperty(one.Value));
            // A space keeps the numbers in one column.
            row.More = more > 0 ? $"+{more}" : " ";
        });
    }
}
