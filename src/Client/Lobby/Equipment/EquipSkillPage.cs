using System.Collections;
using Vellmarch.Client.Audio;
using Vellmarch.Client.Ui.Widgets;
using Vellmarch.Session.Net;
using Vellmarch.Shared.Requests;
using System.Globalization;
using Vellmarch.Client.Ui.Pages;
using Vellmarch.Engine;
using Vellmarch.Session.Data;
using Vellmarch.Shared.Account;
using Vellmarch.Shared.Tables.Battle;

namespace Vellmarch.Client.Lobby.Equipment;

/// <summary>Teaches skills: what somebody knows, and what they could know instead.</summary>
public sealed partial class EquipSkillPage : CloseUpPage
{
    private const int Nothing = -1;

    private UnitObject? who;
    private int slot = 2;

    public override string URL => "/equipskillpage/";

    protected override string Lesson => "OpenTeamSkill";

    public EquipSkillPage() => Parts.Add(new Follows(Topic.Account, Renew));

    /// <summary>Opens the skills that somebody could learn.</summary>
    /// <param name="place">Where the next one goes, from 0.</param>
    public static void Open(UnitObject unit, int place)
    {
        if (UIFrameManager.GetOrAddPage<EquipSkillPage>() is not { } page)
            return;
        ButtonSFX.Open();
        UIFrameManager.GoURL(page.URL);
        page.slot = place;
        page.ShowFor(unit);
    }

    /// <param name="chosen">The entry of the list that is chosen at first; -1 for none.</param>
    internal void ShowFor(UnitObject unit, int chosen = -1)
    {
        who = unit;
        skills.Head.Order.Caption = "Rare";
        elements.Choose(0);
        skills.Choose(skills.Records.Skip(chosen).Take(chosen < 0 ? 0 : 1));
    }

    private void Renew()
    {
        if (who is null)
            return;
        who = ClientData.instance.GetUnit(who.id);
        ListSkills();
    }

    private void Learn()
    {
        if (skills.Current is { } skill)
            StartRoutine("learn", Put(skill.Id));
    }

    private void Forget() => StartRoutine("learn", Put(Nothing));

    private IEnumerator Put(int skill)
    {
        if (who is not { } unit)
            yield break;
        int[] known = [unit.skill1, unit.skill2, unit.skill3];
        known[slot] = skill;
        Reply<string> reply = new();
        yield return Server.Do(new CommitSkill { UnitID = unit.id, skill1 = known[0], skill2 = known[1], skill3 = known[2] }, reply);
        if (reply.IsGood)
            yield return BaseLobbyMode.instance?.UpdateUserData(force: true, teamUseClient: true, updateGuildBuild: false, getNotice: false);
    }

    /// <summary>What the unit can learn and does not know yet.</summary>
    private void ListSkills()
    {
        int element = elements.CurrentChoice.Value;
        int[] known = who is null ? [] : [who.skill1, who.skill2, who.skill3];
        IEnumerable<Thing> open = (ClientData.instance.userData?.skills ?? []).Where(skill => who?.Kind?.CanEquipSkill(skill.id) == true && !known.Contains(skill.id))
            .Select(static skill => new Thing(Thing.Skill, skill.id, skill.num));
        skills.Records = [.. open.Where(thing => element < 0 || (int?)Skill.GetSkill(thing.Id)?.Element == element).OrderByDescending(static thing => thing.Stars)];
        ShowPlaces();
    }

    private void ChooseSlot(int place)
    {
        slot = place;
        ShowPlaces();
    }

    private void ShowPlaces()
    {
        Thing? chosen = skills.Current;
        bearer.Show(who);
        int[] known = [who?.skill1 ?? -1, who?.skill2 ?? -1, who?.skill3 ?? -1];
        int settled = who?.Kind?.fixedSkill?.Length ?? 0;
        for (int i = 0; i < Slots; i++)
        {
            bool isKnown = known[i] >= 0;
            skillCards[i].Show(
                isKnown ? SlotState.Filled : SlotState.Empty, isKnown ? ClientData.instance.GetAnyName(Thing.Skill, known[i]) : Caption.Get("Skill_place", (i + 1).ToString(CultureInfo.InvariantCulture)),
                isKnown ? i < settled ? Caption.Get("Skill_settled") : new Thing(Thing.Skill, known[i]).Details.Info.Split('\n')[^1] : Caption.Get("Skill_empty"), isKnown ? new Thing(Thing.Skill, known[i]) : null);
            (skillCards[i].IsChosen, skillCards[i].Card.IsLocked) = (i == slot, i < settled);
        }
        info.SetShown(chosen is not null);
        if (chosen is not null)
            info.Show(chosen.Id);
        learn.Text = Caption.Get("Skill_learn", (slot + 1).ToString(CultureInfo.InvariantCulture));
        learn.Enabled = chosen is not null && slot >= settled;
        forget.Enabled = known[slot] >= 0 && slot >= settled;
    }
}
