namespace Vellmarch.Client.Lobby.Titles;

/// <summary>A condition of a title.</summary>
/// <param name="TellsProgress">Whether it is useful to show the progress.</param>
public sealed record TitleGoal(string Text, int Now, int Needed, bool IsMet, bool TellsProgress)
{
    public float Share => IsMet ? 1 : Math.Clamp(Now / (float)Needed, 0, 1);
}

/// <summary>A title as the list and the sheet show it.</summary>
public sealed record TitleInfo(AchievementTitle Row, AchievementTitleStatusType State, bool IsWorn, IReadOnlyList<TitleGoal> Goals)
{
    public int Id => Row.titleID;

    public string Title => Caption.GetAchievementTitleName(Id);

    public float Share => Goals.Count == 0 ? 0 : Goals.Average(static goal => goal.Share);

    /// <summary>All titles, with the player's progress.</summary>
    public static List<TitleInfo> All(UserDataObject account) => [.. ClientData.GetAchievementTitles().Select(row => Of(row, account))];

    private static TitleInfo Of(AchievementTitle row, UserDataObject account)
    {
        AchievementTitleStatus status = account.GetAchievementTitle(row.titleID);
        return new TitleInfo(row, status.status, account.titleID == row.titleID, [.. row.conditionList.Select(MakeGoal)]);

        TitleGoal MakeGoal(AchievementTitleCondition condition, int i)
        {
            (int now, bool isMet) = (status.amount.ElementAtOrDefault(i), status.conditionCompleteIndex.Contains(i));
            string text = row.useTC ? Caption.GetAchievementTitleHelp(row.titleID, i)
                : TitleConditions.GetTitleConditionString(condition);
            return new TitleGoal(text, now, condition.Needed, isMet, row.showProgressBar && !isMet && now >= 0 && condition.Needed > 1);
        }
    }
}
