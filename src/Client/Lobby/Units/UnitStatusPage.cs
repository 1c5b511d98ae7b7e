using Vellmarch.Shared.Tables.Battle;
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
        int[] known = [.. who.Skills];
        for (int i = 0; i < skills.Length; i++)
        {
            skills[i].SetShown(i < known.Length);
            if (i < known.Length)
                skills[i].ShowSkill(known[i]);
        }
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

    private static void ShowStories() => UIFrameManager.GetPage<UnitDetailPage>()?.OpenTab(UnitDetailPage.Stories);

    private void ChangeSupporter()
    {
        if (Who is { IsOwn: true } who && changeSupporter.Enabled)
            SelectListPage.Open(Purposes.Supporter(who, () => Show(Unit)));
    }

    private void ShowValues(UnitObject unit)
    {
        (Property Value, string Icon)[] listed = kinds.Current == 0 ? Abilities.Basic : Abilities.InBattle;
        // A plain unit without weapon, devotion or tuning, to compare with.
        UnitObject plain = new() { id = unit.id, exp = unit.exp, limit = unit.limit };
        for (int i = 0; i < values.Length; i++)
        {
            values[i].SetShown(i < listed.Length);
            if (i >= listed.Length)
                continue;
            Property value = listed[i].Value;
            int more = kinds.Current > 0 ? 0 : unit.GetProperty(value) - plain.GetProperty(value);
            (values[i].Icon, values[i].Text) = (listed[i].Icon, Caption.GetUnitProp((int)value));
            values[i].Value = Written(unit.GetProperty(value));
            // A space keeps the numbers in one column.
            values[i].More = more > 0 ? $"+{more}" : " ";
        }
    }
}
