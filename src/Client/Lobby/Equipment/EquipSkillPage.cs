using Vellmarch.Client.Lobby.Account;
using Vellmarch.Shared.Requests;
using Vellmarch.Shared.Tables.Battle;
using static Vellmarch.Skin.Numbers;

namespace Vellmarch.Client.Lobby.Equipment;

/// <summary>Teaches skills to a unit: shows those that it knows, and those that it could learn.</summary>
public sealed partial class EquipSkillPage : CloseUpPage
{
    private UnitObject? who;
    private int slot;

    /// <summary>The skill for which the page was opened, and what follows when the unit has learned it.</summary>
    private (int Skill, Action Then)? lesson;

    public EquipSkillPage() => Parts.Add(new Follows(Topic.Account, Renew));

    public override string URL => "/equipskillpage/";

    protected override string Lesson => "OpenTeamSkill";

    private int[] Known => KnownTo(who);

    /// <summary>Opens the page for a unit.</summary>
    /// <param name="place">The place of the next skill, from 0; below 0 for the first that is free or can be changed.</param>
    /// <param name="skill">The skill to learn; below 0 to choose it on the page.</param>
    /// <param name="then">Called when the unit has learned that skill, after the page has closed.</param>
    public static void Open(UnitObject unit, int place = -1, int skill = -1, Action? then = null)
    {
        if (UIFrameManager.GetOrAddPage<EquipSkillPage>() is not { } page)
            return;
        UIFrameManager.GoURL(page.URL);
        page.lesson = then is null ? null : (skill, then);
        page.ShowFor(unit, place, skill);
    }

    protected override Action Bookmark()
    {
        (int unit, int place, int skill, (int, Action)? present) = (who?.id ?? -1, slot, skills.Current?.Id ?? -1, lesson);
        return () =>
        {
            if (ClientData.instance.GetUnit(unit) is not { } learner)
                return;
            Open(learner, place, skill);
            lesson = present;
        };
    }

    internal void ShowFor(UnitObject unit, int place = -1, int skill = -1)
    {
        (who, rules.Wanted) = (unit, skill);
        skills.Head.Search.Value = "";
        int[] open = [.. Enumerable.Range(0, Slots).Where(IsOpen)];
        slot = place >= 0 ? place : open.FirstOrDefault(free => Known[free] < 0, open.FirstOrDefault());
        elements.Choose(0);
        skills.Choose(skills.Records.Where(thing => thing.Id == skill));
    }

    internal static int[] KnownTo(UnitObject? unit) => unit is null ? [SkillSlots.Free, SkillSlots.Free, SkillSlots.Free] : unit.SkillIds;

    private bool IsOpen(int place) => who?.GetDefaultSkill(place) is null or < 0;

    private void Renew()
    {
        if (who is null)
            return;
        who = ClientData.instance.GetUnit(who.id);
        skills.List.InPlace(ListSkills);
    }

    private void Learn()
    {
        if (skills.Current is { } skill)
            Put(skill.Id, slot);
    }

    private void Forget() => Put(SkillSlots.Free, slot);

    /// <summary>Puts a skill into a place of the unit, or clears the place.</summary>
    private void Put(int skill, int place)
    {
        if (who is not { } unit || !IsOpen(place))
            return;
        Teach(unit, skill, place, () =>
        {
            SystemSFX.Play("SFX/System/page");
            skillCards[place].Card.PopIn();
            if (lesson is not { } task || task.Skill != skill || !this.IsShown())
                return;
            Close();
            task.Then();
        });
    }

    /// <summary>Asks the server to put a skill into a unit's place.</summary>
    /// <param name="done">Called if the unit has learned it.</param>
    internal static void Teach(UnitObject unit, int skill, int place, Action done)
    {
        int[] known = KnownTo(unit);
        known[place] = skill;
        Orders.Send(new CommitSkill { UnitID = unit.id, skill1 = known[0], skill2 = known[1], skill3 = known[2] }, _ => done());
    }

    /// <summary>The skills that a unit can learn and does not know yet.</summary>
    internal static IEnumerable<Thing> SkillsFor(UnitObject? unit) => (ClientData.instance.userData?.skills ?? [])
        .Where(skill => skill.num != 0 && unit?.Kind?.CanEquipSkill(skill.id) == true && !KnownTo(unit).Contains(skill.id))
        .Select(static skill => new Thing(Goods.Skill(skill.id, skill.num)));

    private void ListSkills()
    {
        int element = elements.CurrentChoice.Value;
        skills.Records = rules.Apply(SkillsFor(who).Where(skill => element < 0 || (int?)Skill.GetSkill(skill.Id)?.Element == element));
        skills.List.Empty.Caption = SkillsFor(who).Any() ? "Skill_noneFits" : "Skill_none";
        ShowPlaces();
    }

    private void ChooseSlot(int place)
    {
        slot = place;
        ShowPlaces();
    }

    private void ShowPlaces()
    {
        bearer.Show(who);
        int[] known = Known;
        for (int i = 0; i < Slots; i++)
        {
            Thing? skill = known[i] >= 0 ? new Thing(Goods.Skill(known[i])) : null;
            if (skill is null)
                skillCards[i].Show(SlotState.Empty, Caption.Get("Skill_place", Written(i + 1)), Caption.Get("Skill_empty"));
            else
                skillCards[i].Show(
                    SlotState.Filled, skill.Title, IsOpen(i) ? Caption.Get($"Skill_Info_{skill.Id}") : Caption.Get("Skill_settled"), skill);
            (skillCards[i].IsChosen, skillCards[i].Card.IsLocked) = (i == slot, !IsOpen(i));
        }
        Thing? chosen = skills.Current;
        info.SetShown(chosen is not null);
        if (chosen is not null)
            info.Show(chosen.Id);
        hint.SetShown(chosen is null);
        hint.Caption = IsOpen(slot) ? "Skill_choose" : "Skill_stays";
        learn.Text = Caption.Get("Skill_learn", Written(slot + 1));
        learn.Enabled = chosen is not null && IsOpen(slot);
        forget.Enabled = known[slot] >= 0 && IsOpen(slot);
    }

    private GoodsDetails? ExplainPlace(int place) => Known[place] >= 0 ? GoodsDetails.InFull(Goods.Skill(Known[place])) : null;
}
