using Vellmarch.Shared.Account;

namespace Vellmarch.Battle;

/// <summary>The report on a battle for the server, a guild or the next wave. It can be made at any time.</summary>
public sealed class BattleReport
{
    public bool won { get; init; }

    /// <summary>The turns of the last try.</summary>
    public int turnCount { get; init; }

    /// <summary>All units on the field.</summary>
    public List<RemainedHP> hpList { get; init; } = [];

    // The remaining skills and items of a player, out of those that could be used.
    public List<ObjectContainer> skillLog { get; init; } = [];
    public List<ObjectContainer> itemLog { get; init; } = [];

    public int openedCount { get; init; }

    public int numNonEnemyDeath { get; init; }

    /// <summary>The settings with which the battle can be replayed.</summary>
    public StageSettingData settings { get; init; } = new();

    public List<StageCommand> stageCommands { get; init; } = [];
}
