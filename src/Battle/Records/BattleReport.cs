using Vellmarch.Shared.Account;

namespace Vellmarch.Battle;

/// <summary>What there is to tell about a battle: to the server, to a guild, to the next wave. It can be asked for at any time.</summary>
public sealed class BattleReport
{
    public bool won { get; init; }

    public int turnCount { get; init; }

    /// <summary>All units on the field.</summary>
    public List<RemainedHP> hpList { get; init; } = [];

    // What is left of a player's skills and items, of those that could be used.
    public List<ObjectContainer> skillLog { get; init; } = [];
    public List<ObjectContainer> itemLog { get; init; } = [];

    public int openedCount { get; init; }

    public int numNonEnemyDeath { get; init; }

    /// <summary>With these the battle can be played again.</summary>
    public StageSettingData settings { get; init; } = new();

    public List<StageCommand> stageCommands { get; init; } = [];
}
