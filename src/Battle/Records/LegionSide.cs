using Vellmarch.Shared.Account;
using Vellmarch.Shared.Tables.Battle;

namespace Vellmarch.Battle;

/// <summary>What supports the troops of one side in a war of the legions.</summary>
public sealed class LegionSide
{
    /// <summary>The number of the player's legion.</summary>
    public int number { get; set; }

    /// <summary>The leader, the adviser, then the members; a kind below 0 marks an empty place. None of them is on the field.</summary>
    public List<UnitSaveData> commanders { get; set; } = [];

    /// <summary>The formation's row; -1 for none.</summary>
    public int formation { get; set; } = -1;

    /// <summary>The trap set for the other side; -1 for none.</summary>
    public int trap { get; set; } = -1;

    /// <summary>The look of a player's own figure.</summary>
    public AvatarObject? avatar { get; set; }
}

/// <summary>The skill of a commander that is called for the next exchange.</summary>
public sealed record RegisterLegionSkillData(Faction faction, int unitID);

/// <summary>How many exchanges must pass until the skill of a commander is ready.</summary>
public sealed record LegionSkillCDTime(Faction faction, int unitID, int cdTime);
