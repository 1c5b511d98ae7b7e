using Vellmarch.Shared;
using Vellmarch.Shared.Account;
using Vellmarch.Shared.Tables;

namespace Vellmarch.Server.Titles;

/// <summary>A player's victories that titles count: several in the same place, or with certain units.</summary>
public sealed class Victories
{
    /// <summary>The number of victories for each condition, by its <see cref="KeyOf"/>.</summary>
    public Dictionary<string, int> counts = [];

    public static bool Counts(AchievementTitleCondition condition) =>
        (condition.areaID >= 0 && condition.amount > 1) || condition.userUnits is { Length: > 0 };

    public int Of(AchievementTitleCondition condition) => counts.GetValueOrDefault(KeyOf(condition));

    /// <summary>Brings over the counts of earlier versions, whose keys were whole conditions as JSON.</summary>
    public void Mend()
    {
        foreach (string former in counts.Keys.Where(static key => key.StartsWith('{')).ToArray())
        {
            counts.Remove(former, out int count);
            if (Json.TryRead(former, out AchievementTitleCondition? condition))
                counts[KeyOf(condition)] = Math.Max(count, Of(condition));
        }
    }

    /// <summary>What is counted: where, and with whom. Neither another amount nor a new kind of condition changes it.</summary>
    private static string KeyOf(AchievementTitleCondition condition) =>
        $"{condition.areaID}/{condition.questID}/{condition.difficulty}/{string.Join('+', condition.userUnits ?? [])}";

    /// <summary>Counts a victory for all conditions that it meets.</summary>
    public static void Note(Call call, StageCache stage)
    {
        int[] units = stage.userUnits?.GetValueOrDefault(call.UID) ?? [];
        // Whoever was promoted still counts as the one they were.
        int[] party = [.. units, .. units.Select(id => call.Tables.Unit(id)?.origID ?? id)];
        Victories own = call.Own<Victories>();
        foreach (string met in call.Tables.Rows<AchievementTitle>().SelectMany(static title => title.conditionList)
            .Where(condition => Counts(condition) && IsMet(condition, stage, party))
                .Select(KeyOf).Distinct())
            own.counts[met] = own.counts.GetValueOrDefault(met) + 1;
    }

    private static bool IsMet(AchievementTitleCondition condition, StageCache stage, int[] party) =>
        (condition.areaID < 0 || condition.areaID == stage.region)
        && (condition.questID < 0 || condition.questID == stage.questID)
        && (condition.difficulty < 0 || condition.difficulty == stage.difficulty)
        && (condition.userUnits ?? []).All(unit => party.Contains(unit)
            || condition.unitsInclude?.FirstOrDefault(include => include.id == unit)?.or?.Any(party.Contains) == true);
}
