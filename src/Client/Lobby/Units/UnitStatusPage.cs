using Vellmarch.Client.Ui.Overlays;
using Vellmarch.Client.Ui.Pages;
using Vellmarch.Client.Ui.Widgets;
using Vellmarch.Engine;
using Vellmarch.Session.Data;
using Vellmarch.Shared.Account;
using Vellmarch.Shared.Tables;
using Vellmarch.Shared.Tables.Battle;
using static Vellmarch.Skin.Numbers;

namespace Vellmarch.Client.Lobby.Units;

/// <summary>What a unit is worth and what it can do, who stands behind it, and the ways out of the company.</summary>
public sealed partial class UnitStatusPage : UnitTabPage
{
    public override string URL => "/unitstatuspage/";

    protected override void Show(UnitObject unit)
    {
        if (unit.Kind is not { } row)
            return;
        kinds.Current = 0;
        ShowValues(unit);
        for (int i = 0; i < skills.Length; i++)
        {
            skills[i].SetShown(unit.GetDefaultSkill(i) >= 0);
            if (unit.GetDefaultSkill(i) is >= 0 and int skill)
                skills[i].ShowSkill(skill);
        }
        gift.ShowTrait(
            "Creation", Caption.Get($"P_Skill_{row.passiveSkill}"), Caption.Get($"P_Skill_Info_{row.passiveSkill}"),
            Caption.Get("Unit_gift"), () => SkillDetails.OfGift(row));
        craft.ShowTrait(
            "SwordCross", Caption.Get($"class_{row._class}"), Caption.Get($"class_info_{row._class}"), Caption.Get("Unit_craft"));
        foot.SetShown(IsOwned);
        if (ShownUnit.Of(unit) is { } who)
            supporter.Show(who);
        ownStory.Enabled = !UnitDataObject.IsMyMainUnit(unit.id);
        dismiss.Enabled = row.dismiss && !unit.locked;
    }

    private static void ShowStories() => UIFrameManager.GetPage<UnitDetailPage>()?.OpenTab(UnitDetailPage.Stories);

    private void Dismiss()
    {
        if (ShownUnit.Own(Unit.id) is { } who)
            Companions.Dismiss([who]);
    }

    private void ChangeSupporter()
    {
        if (ShownUnit.Own(Unit.id) is { } who)
            SelectListPage.Open(Purposes.Supporter(who, () => Show(Unit)));
    }

    private void ShowValues(UnitObject unit)
    {
        (Property Value, string Icon)[] listed = kinds.Current == 0 ? Abilities.Basic : Abilities.InBattle;
        for (int i = 0; i < values.Length; i++)
        {
            values[i].SetShown(i < listed.Length);
            if (i >= listed.Length)
                continue;
            Property value = listed[i].Value;
            int more = kinds.Current > 0 ? 0
                : unit.GetWeaponValue((int)value) + unit.GetDevotionTalentValue((int)value) + unit.GetTemperamentValue((int)value);
            (values[i].Icon, values[i].Text) = (listed[i].Icon, Caption.GetUnitProp((int)value));
            values[i].Value = Written(unit.GetProperty(value));
            // A blank keeps the numbers in one column.
            values[i].More = more > 0 ? $"+{more}" : " ";
        }
    }
}
