using Vellmarch.Shared.Tables.Battle;

namespace Vellmarch.Battle;

/// <summary>In what kinds of battles differ: everything else is the same for quests, co-op, wars, the arena and test play.</summary>
public sealed record StageSettings
{
    public GameMode Mode { get; init; } = GameMode.MainQuest;

    public int Seed { get; init; }

    public int TableSize { get; init; } = Rules.RandomTable.UsualSize;

    public int Difficulty { get; init; }

    /// <summary>Who takes the places of the team, in order.</summary>
    public IReadOnlyList<TeamMember> Team { get; init; } = [];

    /// <summary>Tell everything; a search of the computer player or a check needs no list.</summary>
    public bool Tells { get; init; } = true;
}

/// <param name="Skills">What it was taught.</param>
/// <param name="Supporter">The kind of unit behind it; below 0 for none.</param>
public sealed record TeamMember(int UnitID, int Level, string? Owner, int[]? Skills = null, int Supporter = -1);
