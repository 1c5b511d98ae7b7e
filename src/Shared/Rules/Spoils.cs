using Vellmarch.Shared.Account;
using Vellmarch.Shared.Tables;

namespace Vellmarch.Shared.Rules;

/// <summary>How a stage was won.</summary>
/// <param name="Turns">The turns of the last try.</param>
/// <param name="Fallen">How many of the company have fallen.</param>
/// <param name="Chests">How many chests they have opened.</param>
public readonly record struct Victory(int Turns, int Fallen, int Chests);

/// <summary>What depends on how a stage was won. The server gives it, and the result page shows it.</summary>
/// <param name="IsLow">Whether the bonus for low levels is earned.</param>
/// <param name="IsFast">Whether the bonus for few turns is earned.</param>
/// <param name="IsUnhurt">Whether nobody has fallen, which doubles the experience.</param>
/// <param name="Experience">What each of the company learns.</param>
/// <param name="Chests">The contents of the opened chests.</param>
public sealed record Spoils(bool IsLow, bool IsFast, bool IsUnhurt, int Experience, IReadOnlyList<DropItem> Chests)
{
    /// <summary>How many times as much a company learns of which nobody has fallen.</summary>
    private const int Unhurt = 2;

    /// <param name="stage">The stage as it was opened.</param>
    /// <param name="row">The stage's row.</param>
    /// <param name="levels">The levels of the player's party before the victory.</param>
    /// <param name="isLowered">Whether the party has fought below its level.</param>
    public static Spoils Of(StageCache stage, QuestObject row, Victory won, IReadOnlyCollection<int> levels, bool isLowered)
    {
        int latest = row.turnBonusThres.At(stage.difficulty);
        bool isUnhurt = won.Fallen == 0;
        return new Spoils(
            IsLowEnough(row, stage.difficulty, levels, isLowered), latest > 0 && won.Turns <= latest, isUnhurt,
            stage.exp * (isUnhurt ? Unhurt : 1) / Math.Max(1, levels.Count),
            [.. (stage.chest ?? []).Take(Math.Max(0, won.Chests))]);
    }

    /// <summary>Whether a party earns the bonus for low levels if it wins.</summary>
    public static bool IsLowEnough(QuestObject row, int difficulty, IEnumerable<int> levels, bool isLowered)
    {
        int highest = row.levelBonusThres.At(difficulty);
        return highest > 0 && (isLowered || levels.All(level => level <= highest));
    }
}
