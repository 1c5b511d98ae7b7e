using System.Security.Cryptography;
using Vellmarch.Shared.Account;
using Vellmarch.Shared.Tables;

namespace Vellmarch.Server.Stages;

/// <summary>What the server remembers of the stage that a player is in, beside what the client is told.</summary>
public sealed class OpenStage
{
    /// <summary>Every stage that is opened gets the next number, so that an old battle is never taken for a new one.</summary>
    public int lastID;

    public BattleKind kind;

    /// <summary>What the battle costs was taken.</summary>
    public bool isPaid;

    /// <summary>Goods that it costs.</summary>
    public List<DropItem> price = [];

    /// <summary>
    /// What was settled for stages that were opened and not paid for, by area, stage and difficulty: opening them again changes
    /// nothing.
    /// </summary>
    public Dictionary<string, Roll> rolls = [];

    public sealed class Roll
    {
        /// <summary>How the dice fall in the battle.</summary>
        public int seed;

        public List<DropItem> reward = [];
        public List<DropItem> chest = [];

        public static Roll Make(Call call, int area, int stage, int difficulty)
        {
            AreaDrops drops = AreaDrops.Of(call, area, stage);
            return new Roll
            {
                seed = RandomNumberGenerator.GetInt32(int.MaxValue), reward = drops.Rewards(difficulty), chest = drops.Roll(drops.chests),
            };
        }
    }

    /// <summary>How the dice fall in the battle.</summary>
    public int seed;

    /// <summary>The tables and the program by which the battle was laid out.</summary>
    public string rules = "";

    /// <summary>When the battle began, in seconds.</summary>
    public long begun;

    /// <summary>How often another try was paid for.</summary>
    public int retries;

    /// <summary>Items that were taken for what some units can do, by their numbers, as far as no battle has counted them yet.</summary>
    public Dictionary<int, int> paidItems = [];

    /// <summary>What befell the units at the start of turns.</summary>
    public List<List<CommitMidBattleEffect>> effects = [];

    /// <summary>The company, its leader first, and the partner behind each of them; -1 for none.</summary>
    public List<int> team = [];
    public List<int> partners = [];

    /// <summary>The company fights below its level, for a bonus.</summary>
    public bool lowersLevels;

    /// <summary>Who has lent a unit.</summary>
    public string allyUID = "";

    /// <summary>Somebody on the road who helps unasked.</summary>
    public string strangerUID = "";

    /// <summary>The unit of either of them.</summary>
    public int allyUnit;

    /// <summary>The team that stays after a victory, in areas that are held down; -1 for none.</summary>
    public int holders = -1;

    /// <summary>The player whose units stand on the other side.</summary>
    public string opponentUID = "";

    /// <summary>The player had opened the room of the raid.</summary>
    public bool isHost;

    // A battle of legions.
    public LegionMissionType legionType;
    public int legion;

    public static string PlaceOf(int area, int stage, int difficulty) => $"{area}/{stage}/{difficulty}";

    /// <summary>Forgets the former stage.</summary>
    public void Begin(BattleKind newKind)
    {
        (kind, isPaid, price, allyUID, opponentUID, holders) = (newKind, false, [], "", "", -1);
        (isHost, legionType, legion) = (false, LegionMissionType.Drill, 0);
        (retries, paidItems, effects, team, partners, lowersLevels, strangerUID, allyUnit) = (0, [], [], [], [], false, "", 0);
    }
}
