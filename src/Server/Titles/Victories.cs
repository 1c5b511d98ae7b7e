using Vellmarch.Shared;
using Vellmarch.Shared.Account;
using Vellmarch.Shared.Tables;

namespace Vellmarch.Server.Titles;

/// <summary>A player's victories that titles count: several in the same place, or with certain units.</summary>
public sealed class Victories
{
    /// <summary>The number of victories for each condition, by its text.</summary>
    public Dictionary<string, int> counts = [];

    public static bool Counts(AchievementTitleCondition condition) =>
        (condition.areaID >= 0 && condition.amount > 1) || condition.userUnits is { Length: > 0 };

    public int Of(AchievementTitleCondition condition) => counts.GetValueOrDefault(Json.Write(condition));

    /// <summary>Counts a victory for all conditions that it meets.</summary>
    public static void Note(Call call, StageCache stage)
    {
        int[] units = stage.userUnits?.GetValueOrDefault(call.UID) ?? [];
        // Whoever was promoted still counts as the one they were.
        int[] party = [.. units, .. units.Select(id => call.Tables.Unit(id)?.origID ?? id)];
        Victories own = call.Own<Victories>();
        foreach (string met in call.Tables.Rows<AchievementTitle>().SelectMany(static title => title.conditionList)
            .Where(condition => Counts(condition) && IsMet(condition, stage, party))
                .Select(static condition => Json.Write(condition)).Distinct())
            own.counts[met] = own.counts.GetValueOrDefault(met) + 1;
    }

    private static bool IsMet(AchievementTitleCondition condition, StageCache stage, int[] party) =>
        (condition.areaID < 0 || condition.areaID == stage.region)
        && (condition.questID < 0 || condition.questID == stage.questID)
        && (condition.difficulty < 0 || condition.difficulty == stage.difficulty)
        && (condition.userUnits ?? []).All(unit => party.Contains(unit)
            || condition.unitsInclude?.FirstOrDefault(include => include.id == unit)?.or?.Any(party.Contains) == true);
}
