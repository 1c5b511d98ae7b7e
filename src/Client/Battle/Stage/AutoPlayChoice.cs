using Vellmarch.Session.Storage;

namespace Vellmarch.Client.Battle.Stage;

/// <summary>What the player has last chosen for automatic play. Pages before a battle begin with it.</summary>
public static class AutoPlayChoice
{
    private const string PlaysFlag = "UseAutoPlay", SkillsFlag = "AutoUseSkill";

    /// <summary>Whether the computer plays from the start. Whoever turns that off also keeps the skills with limited uses.</summary>
    public static bool Plays
    {
        get => ClientFlag.Get(PlaysFlag) != 0;
        set
        {
            ClientFlag.Set(PlaysFlag, value ? 1 : 0);
            if (!value)
                UsesSkills = false;
        }
    }

    /// <summary>Whether the computer may use skills with limited uses.</summary>
    public static bool UsesSkills
    {
        get => ClientFlag.Get(SkillsFlag) != 0;
        set => ClientFlag.Set(SkillsFlag, value ? 1 : 0);
    }

    /// <summary>Warns of a stage that a company may well lose without its player; "" for all others.</summary>
    public static string WarningFor(QuestObject quest, StageVisit visit, IEnumerable<int> company)
    {
        bool isDare = visit.LowersLevels && StageGoals.IsDaring(quest, visit.Difficulty);
        return visit.Kind.CanBeLost
            && (quest.showUseAutoPlayHint || isDare || StageGoals.AdviceFor(quest, visit.Difficulty, company) != "")
            ? Caption.Get("UseAutoPlayHint") : "";
    }
}
