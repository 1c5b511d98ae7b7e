using Vellmarch.Shared.Tables.Battle;
using static Vellmarch.Skin.Numbers;

namespace Vellmarch.Client.Lobby.Equipment;

/// <summary>Upgrades a skill with ink: the player chooses a level or amounts of ink, and sees the result beforehand.</summary>
public sealed partial class SkillUpgradePage : CloseUpPage
{
    private static int[] Inks => UnitPromotionObject.BreakThroughItems;

    /// <summary>The skills that the arrows lead to.</summary>
    private IReadOnlyList<int> skillList = [];

    private const int NotShown = -1;

    /// <summary>The experience for which ink was chosen.</summary>
    private int shownExp = NotShown;

    private int skillID;
    private bool isFilling;

    public override string URL => "/skillupgradepage/";

    private Skill? Row => Skill.GetSkill(skillID);

    public SkillUpgradePage() => Parts.Add(new Follows(Topic.Account, Renew));

    /// <param name="skills">The skills that the arrows lead to.</param>
    public static void Open(int skill, IReadOnlyList<int> skills)
    {
        if (UIFrameManager.GetOrAddPage<SkillUpgradePage>() is not { } page)
            return;
        UIFrameManager.Free(page);
        (page.skillID, page.skillList, page.shownExp) = (skill, skills, NotShown);
        UIFrameManager.GoURL(page.URL);
    }

    protected override Action Bookmark()
    {
        (int skill, IReadOnlyList<int> skills) = (skillID, skillList);
        return () => Open(skill, skills);
    }

    /// <summary>Keeps the chosen ink until it has been used.</summary>
    private void Renew()
    {
        if (ClientData.instance.GetSkill(skillID).exp == shownExp)
            AmountPicker.Keep([.. inks.Select(static ink => ink.Picker), target], Show);
        else
            Show();
    }

    /// <summary>Shows the skill with no ink chosen.</summary>
    private void Show()
    {
        if (Row is not { } row)
            return;
        Thing thing = new(Goods.Skill(skillID, ClientData.instance.GetSkillNum(skillID)));
        SkillObject skill = ClientData.instance.GetSkill(skillID);
        (Head.Title, Head.Note) = (thing.Title, Caption.GetSkillType(row.skillType));
        picture.Show(thing);
        stars.Rate(thing.Stars);
        about.Text = thing.Details.Info.Split('\n')[^1];
        PrevBtn.SetShown(skillList.Count > 1);
        NextBtn.SetShown(skillList.Count > 1);
        (reach.Now, rest.Now) = (row.Range, row.TurnsOfRest);
        isFilling = true;
        shownExp = skill.exp;
        for (int i = 0; i < Inks.Length; i++)
            inks[i].Show(Inks[i], ClientData.GetItemData(Inks[i])?.GetSkillExp((int)row.Element, 1) ?? 0);
        (target.Least, target.Most) = (thing.Level, skill.GetLevel(skill.exp + inks.Sum(static ink => ink.Worth)));
        target.Value = thing.Level;
        isFilling = false;
        ShowResult();
    }

    /// <summary>
    /// Chooses the ink for a level: first that which can be bought, then the best suited. Other inks are of more use to other skills.
    /// </summary>
    private void AimFor(int level)
    {
        if (isFilling)
            return;
        SkillObject skill = ClientData.instance.GetSkill(skillID);
        int missing = skill.GetLevelExp(level) - skill.exp;
        isFilling = true;
        foreach (Units.BookRow ink in inks)
            ink.Clear();
        foreach (Units.BookRow ink in inks.Where(static ink => ink.Worth > 0)
            .OrderByDescending(static ink => ink.Item == ItemDataObject.PlainInk).ThenByDescending(static ink => ink.Each))
        {
            ink.Picker.Value = Math.Max(0, (missing + ink.Each - 1) / ink.Each);
            missing -= ink.Gain;
        }
        isFilling = false;
        ShowResult(isAimed: true);
    }

    /// <param name="isAimed">Whether the player has named a level. It stays, though the ink for it may reach further.</param>
    private void ShowResult(bool isAimed = false)
    {
        if (isFilling || Row is not { } row)
            return;
        SkillObject skill = ClientData.instance.GetSkill(skillID);
        int end = skill.GetLevelExp(row.MaxLevel);
        isFilling = true;
        Units.BookRow.LeaveOutWaste(inks, end - skill.exp);
        int gain = inks.Sum(static ink => ink.Gain), now = skill.GetLv(), then = skill.GetLevel(skill.exp + gain);
        bool isGrown = now >= row.MaxLevel;
        (level.Now, level.Then) = (now, then);
        (power.Now, power.Then) = (row.GetPowerByLv(now), row.GetPowerByLv(then));
        power.SetShown(row.HasStrength);
        odds.SetShown(row.HasOdds);
        (odds.Now, odds.Then) = (row.GetOccurrenceByLv(now) / 10, row.GetOccurrenceByLv(then) / 10);
        (way.Value, way.After) = (skill.exp / (float)Math.Max(1, end), (skill.exp + gain) / (float)Math.Max(1, end));
        if (!isAimed)
            target.Value = then;
        isFilling = false;
        commit.Enabled = gain > 0;
        note.Text = isGrown ? Caption.Get("error_SkillLevelMax")
            : gain == 0 ? Caption.Get("SkillUp_choose")
            : Units.BookRow.Describe(gain, end - skill.exp, skill.GetLevelExp(then + 1) - skill.exp - gain);
    }

    private void CommitUpgrade()
    {
        int before = ClientData.instance.GetSkill(skillID).GetLv();
        (int, int)[] used = [.. Inks.Select((ink, i) => (ink, inks[i].Picker.Value)).Where(static ink => ink.Value > 0)];
        CoroutineHub.GetInstance().StartOnce(nameof(ItemUse), ItemUse.Run(used, new ItemTarget(Skill: skillID), isUsed =>
        {
            Thing skill = new(Goods.Skill(skillID));
            if (isUsed && skill.Level > before)
                Triumph.Celebrate(new(
                    Caption.Get("Done_skill"), Caption.Get("Weapon_level", Written(skill.Level)), "ChevronTripleUp", Palette.Marigold,
                    skill));
        }));
    }

    private void GoBy(int step)
    {
        skillID = skillList[MiscUtilities.WrapInt(skillList.ToList().IndexOf(skillID) + step, skillList.Count)];
        Show();
    }
}
