using System.Security.Cryptography;
using Vellmarch.Battle.Rules;
using Vellmarch.Shared.Account;
using Vellmarch.Shared.Tables.Battle;

namespace Vellmarch.Battle;

/// <summary>The units that go to a stage, and their options. The settings of the battle follow from this and the quest.</summary>
public sealed record StageParty
{
    public int areaID { get; init; } = -1;

    public GameMode mode { get; init; } = GameMode.MainQuest;

    public int difficulty { get; init; }

    /// <summary>The seed of the random table; unpredictable, unless a test sets its own.</summary>
    public int randTableSeed { get; init; } = RandomNumberGenerator.GetInt32(int.MaxValue);

    /// <summary>The player's account; null in the prologue.</summary>
    public UserDataObject? account { get; init; }

    public AvatarObject? avatar { get; init; }

    /// <summary>The team for this kind of stage, its leader first.</summary>
    public IReadOnlyList<int> team { get; init; } = [];

    /// <summary>The partner behind each of them; below 0 for none.</summary>
    public IReadOnlyList<int> subTeam { get; init; } = [];

    /// <summary>Whether the player fights at lower levels for a bonus.</summary>
    public bool wantDegradateLevel { get; init; }

    public Other? ally { get; init; }

    /// <summary>
    /// Whether the ally belongs to a friend: then the player leads it from the start. A stranger's comes later and acts by itself.
    /// </summary>
    public bool allyIsFriend { get; init; }

    /// <summary>Other players on the same side, each with one unit, in the order in which they take the free places.</summary>
    public IReadOnlyList<Other> fellows { get; init; } = [];

    /// <summary>The chain of waves that the stage belongs to. Units from the last wave keep their state.</summary>
    public ContinuousQuestObject? wave { get; init; }

    /// <summary>In a war: the units at the places for troops, by their number in the quest's list.</summary>
    public IReadOnlyDictionary<int, UnitSaveData> corps { get; init; } = new Dictionary<int, UnitSaveData>();

    /// <summary>In a war: the commanders of these troops.</summary>
    public LegionSide? legion { get; init; }

    /// <summary>In a war: the player's morale at the beginning.</summary>
    public int morale { get; init; }

    public int chests { get; init; }

    /// <summary>The bonuses of the sides, by <see cref="GameState.Turn"/>.</summary>
    public List<SideBonuses> sides { get; init; } = [];

    public StageParts leavesOut { get; init; }

    /// <summary>Another player, with the units that take part.</summary>
    public sealed record Other(UserDataObject account, AvatarObject? avatar, IReadOnlyList<int> team, IReadOnlyList<int> subTeam);
}
