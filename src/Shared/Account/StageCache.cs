using System.Text.Json.Serialization;
using Vellmarch.Shared.Tables;
using Vellmarch.Shared.Tables.Battle;

namespace Vellmarch.Shared.Account;

/// <summary>The stage that is being played, as the server made it.</summary>
public sealed class StageCache
{
    /// <summary>Of these the player finds one.</summary>
    public List<DropItem>? chest { get; set; }

    public int difficulty { get; set; }

    /// <summary>Action points.</summary>
    public int cost { get; set; }

    public int gold { get; set; }
    public int id { get; set; }
    public int questID { get; set; }

    /// <summary>The area.</summary>
    public int region { get; set; }

    public int exp { get; set; }

    /// <summary>The computer may play for the player.</summary>
    public bool auto { get; set; }

    public int warPoint { get; set; }
    public List<DropItem>? reward { get; set; }
    public List<DropItem>? levelBonus { get; set; }
    public List<DropItem>? turnBonus { get; set; }

    // Stages that follow each other without a rest.
    public int ContinuousLevelNumber { get; set; }
    public int ContinuousNowNumber { get; set; }
    public List<int>? ContinuousWaves { get; set; }
    public List<DropItem>? gainedInvisibleReward { get; set; }
    public List<DropItem>? thisWaveInvisibleReward { get; set; }

    public Dictionary<string, int[]>? userUnits { get; set; }
    public string? enemyUID { get; set; }
    public bool isArena { get; set; }

    /// <summary>How the battle begins, packed. Without it the client lays the battle out itself.</summary>
    [JsonIgnore(Condition = JsonIgnoreCondition.WhenWritingNull)]
    public string? setup { get; set; }
}

/// <summary>The health that a unit has left after a battle.</summary>
public sealed class RemainedHP
{
    public int UnitID { get; set; } = -1;
    public int HP { get; set; } = -1;
    public Faction Team { get; set; } = Faction.Invalid;
}
