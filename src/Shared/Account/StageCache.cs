using System.Text.Json.Serialization;
using Vellmarch.Shared.Tables;
using Vellmarch.Shared.Tables.Battle;

namespace Vellmarch.Shared.Account;

/// <summary>The stage being played, as the server created it.</summary>
public sealed class StageCache
{
    /// <summary>The contents of the chests; the player gets one for each opened chest.</summary>
    public List<DropItem>? chest { get; set; }

    public int difficulty { get; set; }

    /// <summary>The action points it costs.</summary>
    public int cost { get; set; }

    public int gold { get; set; }
    public int id { get; set; }
    public int questID { get; set; }

    /// <summary>The id of the area.</summary>
    public int region { get; set; }

    public int exp { get; set; }

    /// <summary>Whether the computer may play for the player.</summary>
    public bool auto { get; set; }

    public int warPoint { get; set; }

    /// <summary>The raid points for a victory.</summary>
    public int raidPoint { get; set; }

    public List<DropItem>? reward { get; set; }
    public List<DropItem>? levelBonus { get; set; }
    public List<DropItem>? turnBonus { get; set; }

    // For stages that follow each other without a rest.
    public int ContinuousLevelNumber { get; set; }
    public int ContinuousNowNumber { get; set; }
    public List<int>? ContinuousWaves { get; set; }
    public List<DropItem>? gainedInvisibleReward { get; set; }
    public List<DropItem>? thisWaveInvisibleReward { get; set; }

    public Dictionary<string, int[]>? userUnits { get; set; }
    public string? enemyUID { get; set; }
    public bool isArena { get; set; }

    /// <summary>What the player has paid for during the battle. It stays paid when the game is closed before it was used.</summary>
    public PaidInBattle paid { get; set; } = new();

    /// <summary>The tables and the code by which the server plays; null from older servers.</summary>
    [JsonIgnore(Condition = JsonIgnoreCondition.WhenWritingNull)]
    public PlayedRules? rules { get; set; }

    /// <summary>The settings of the battle, packed. Without them the client creates them itself.</summary>
    [JsonIgnore(Condition = JsonIgnoreCondition.WhenWritingNull)]
    public string? setup { get; set; }
}

/// <param name="tables">Names the content of all tables: of those that decide battles, and behind a dot of the server's own.</param>
/// <param name="code">Names the code of battles.</param>
public sealed record PlayedRules(string tables, string code)
{
    /// <summary>The file among the clients' tables that holds their name.</summary>
    public const string TablesFile = "StaticData/Rules.txt";

    /// <summary>Names what decides a battle. The server's prices, chances and notices may change while it is fought.</summary>
    [JsonIgnore]
    public string OfBattles => $"{tables.Split('.')[0]}/{code}";
}

/// <summary>What was paid for during a battle.</summary>
public sealed class PaidInBattle
{
    /// <summary>Whether the computer may play for the player.</summary>
    public bool lunch { get; set; }

    /// <summary>The number of further tries.</summary>
    public int tries { get; set; }

    /// <summary>Items that were taken for actions of units and not yet counted at the end of a battle, by id.</summary>
    public Dictionary<int, int> items { get; set; } = [];
}

/// <summary>The health that a unit has left after a battle.</summary>
public sealed class RemainedHP
{
    public int UnitID { get; set; } = -1;
    public int HP { get; set; } = -1;
    public Faction Team { get; set; } = Faction.Invalid;
}
