using System.Globalization;
using System.Security.Cryptography;
using Vellmarch.Server.Players;
using Vellmarch.Shared.Account;
using Vellmarch.Shared.Tables;

namespace Vellmarch.Server.Stages;

/// <summary>The server's own record of a player's current stage, in addition to what the client knows.</summary>
public sealed class OpenStage
{
    /// <summary>The number of the last opened stage. Each gets the next one, so that an old battle is never taken for a new one.</summary>
    public int lastID;

    public BattleKind kind;

    /// <summary>Whether the price of the battle was taken.</summary>
    public bool isPaid;

    /// <summary>Whether the skills and items that were used in the battle are taken already.</summary>
    public bool isUsedUp;

    /// <summary>How many of each skill were taken then: another report may tell of a longer battle.</summary>
    public Dictionary<int, int> skillsTaken = [];

    /// <summary>The goods that the battle costs.</summary>
    public List<DropItem> price = [];

    /// <summary>
    /// The rewards and seeds of stages that were opened but not paid for, by area, stage and difficulty: opening them again changes
    /// nothing.
    /// </summary>
    public Dictionary<string, Roll> rolls = [];

    public sealed class Roll
    {
        /// <summary>The seed of the battle's random numbers.</summary>
        public int seed;

        public List<DropItem> reward = [];
        public List<DropItem> chest = [];

        /// <summary>What the stage adds to the final reward as one of several waves; null until it is drawn.</summary>
        public List<DropItem>? hidden;

        public static Roll Make(Call call, int area, int stage, int difficulty)
        {
            AreaDrops drops = AreaDrops.Of(call, area, stage);
            return new Roll
            {
                seed = RandomNumberGenerator.GetInt32(int.MaxValue), reward = drops.Rewards(difficulty), chest = drops.Roll(drops.chests),
            };
        }
    }

    /// <summary>The seed of the battle's random numbers.</summary>
    public int seed;

    /// <summary>The version of the tables and program that set up the battle.</summary>
    public string rules = "";

    /// <summary>When the battle began, in seconds, and the player's day and week at that time.</summary>
    public long begun;
    public string day = "";
    public int week;

    /// <summary>The events that were announced, by turn.</summary>
    public SortedDictionary<int, List<CommitMidBattleEffect>> events = [];

    /// <summary>The player's units, the leader first, and the supporter of each; -1 for none.</summary>
    public List<int> team = [];
    public List<int> partners = [];

    /// <summary>Whether the units fight at a lowered level, for a bonus.</summary>
    public bool lowersLevels;

    /// <summary>The friend who lends a unit.</summary>
    public string allyUID = "";

    /// <summary>The server-controlled player who helps in place of a friend.</summary>
    public string strangerUID = "";

    /// <summary>The unit of this friend or helper.</summary>
    public int allyUnit;

    /// <summary>The team that holds the stage after a victory; -1 for none.</summary>
    public int holders = -1;

    /// <summary>The month in which each held stage last gave its rewards, by area and stage.</summary>
    public Dictionary<string, string> spoils = [];

    /// <summary>The player whose units are the enemy.</summary>
    public string opponentUID = "";

    // For raids: the room, the points that a victory brings, and how the others have ended it.
    public string roomUID = "";
    public int raidPoints;
    public string raidEnd = "";

    /// <summary>The raids that have gone on without the player, until they hear how these have ended.</summary>
    public List<AwaitedRaid> leftRaids = [];

    /// <summary>The only one of which earlier versions knew.</summary>
    public AwaitedRaid? awaited;

    public sealed class AwaitedRaid
    {
        public string room = "";
        public long begun;
        public int area;
        public int stage;

        /// <summary>The lamp oil that the player has paid.</summary>
        public int oil;
    }

    // For battles of legions.
    public LegionMissionType legionType;
    public int legion;

    /// <summary>The day on which the battle began. Those that a former version has opened do not know it, and count for today.</summary>
    public DateTime DayOfBeginning(Player player) =>
        DateTime.TryParse(day, CultureInfo.InvariantCulture, out DateTime begun) ? begun : player.Today;

    /// <summary>
    /// Whether the day, week or month in which the battle began is still going on. Otherwise it must not take anything from the next one.
    /// </summary>
    public bool IsOf(EndTimeType period, Player player) =>
        PlayLog.StampOf(period, DayOfBeginning(player)) == PlayLog.StampOf(period, player.Today);

    public static string PlaceOf(int area, int stage, int difficulty) => $"{area}/{stage}/{difficulty}";

    /// <summary>Begins another stage of the player. Only this much of the former one is still needed.</summary>
    public static OpenStage Begin(Call call, BattleKind kind)
    {
        OpenStage former = call.Own<OpenStage>();
        OpenStage next = new()
        {
            kind = kind, lastID = former.lastID, rolls = former.rolls, spoils = former.spoils, leftRaids = former.leftRaids,
        };
        call.Work.Put(call.UID, next);
        return next;
    }
}
