using System.Text.Json.Serialization;
using Vellmarch.Shared.Tables;
using Vellmarch.Shared.Wire;

namespace Vellmarch.Shared.Account;

/// <summary>
/// An account as the server sends it. Other players' accounts use the same record, with fewer fields. The keys of team maps are one or two
/// letters and the number of the team.
/// </summary>
public sealed partial class UserDataObject
{
    public AvatarRef? avatar { get; set; }
    public UserRef? user { get; set; }
    public int gem { get; set; }

    // Purchased gems, by shop.
    public int igem { get; set; }
    public int agem { get; set; }

    public int gold { get; set; }
    public int karma { get; set; }

    /// <summary>The respect points; -1 when they were not sent.</summary>
    public int respectPoint { get; set; } = -1;

    public string? guild { get; set; }
    public string? guildName { get; set; }
    public int loses { get; set; }
    public int ranking { get; set; }

    // The theme of the lobby; an empty path for the default one.
    public string? lobbyGOPath { get; set; }
    public int lobbyID { get; set; }
    public bool needChangeLobby { get; set; }

    public List<UnitObject>? units { get; set; }
    public int unitCap { get; set; }
    public Dictionary<string, List<int>?>? team { get; set; }
    public Dictionary<string, List<int>?>? subTeam { get; set; }
    public int teamCap { get; set; }
    public int teamCurrent { get; set; }
    public Dictionary<string, List<int>?>? knightGVETeam { get; set; }
    public Dictionary<string, List<int>?>? knightGVESubTeam { get; set; }
    public int knightGVETeamCurrent { get; set; }
    public Dictionary<string, List<int>?>? knightGVGTeam { get; set; }
    public Dictionary<string, List<int>?>? knightGVGSubTeam { get; set; }
    public int knightGVGTeamCurrent { get; set; }
    public ArenaUserData? myArenaData { get; set; }
    public Dictionary<string, List<int>?>? arenaPVPTeam { get; set; }
    public Dictionary<string, List<int>?>? arenaPVPSubTeam { get; set; }
    public Dictionary<string, List<int>?>? arenaPVPDefendTeam { get; set; }
    public Dictionary<string, List<int>?>? arenaPVPDefendSubTeam { get; set; }
    public int arenaPVPTeamCurrent { get; set; }
    public int arenaPVPDefendTeamCurrent { get; set; }

    /// <summary>When the account has come, by the order of arrivals. Only the client uses it, for other players.</summary>
    [JsonIgnore]
    public int Arrival { get; set; }

    /// <summary>The units of each legion: its leader, its adviser, then the members.</summary>
    public Dictionary<string, List<int>?>? legionTeam { get; set; }

    /// <summary>The legion being edited. Only the client uses it.</summary>
    [JsonIgnore]
    public int legionTeamCurrent { get; set; }

    public Dictionary<string, List<int>?>? suppressTeam { get; set; }
    public Dictionary<string, List<int>?>? suppressSubTeam { get; set; }
    public int suppressTeamCurrent { get; set; }
    public int totalWinCount { get; set; }
    public int totalDefendWinCount { get; set; }

    public DevotionMsg? devotionMsg { get; set; }
    public int devotionCount { get; set; }
    public List<Talent>? talentList { get; set; }
    public List<SympathyStatus>? sympathy { get; set; }

    /// <summary>The handicaps of the player's stages.</summary>
    public List<int>? questInhibitList { get; set; }

    public List<CorpsData>? corpsData { get; set; }
    public List<CorpsOfLegionData>? corpsOfLegion { get; set; }

    // The unit that friends may borrow and the one on the profile, with their equipment. The maps are keyed by the unit's id.
    public int supportFriendUnit { get; set; }
    public List<SkillObject>? supportUnitskillsObjs { get; set; }
    public List<ObjectContainer>? supportUnitskills { get; set; }
    public Dictionary<string, List<WeaponObject>>? supportUnitEquipments { get; set; }
    public int displayUnit { get; set; }
    public List<SkillObject>? displayUnitskillsObjs { get; set; }
    public List<ObjectContainer>? displayUnitskills { get; set; }
    public Dictionary<string, List<WeaponObject>>? displayUnitEquipments { get; set; }

    public List<PlayLog>? playLogs { get; set; }
    public int wins { get; set; }
    public string? objectId { get; set; }
    public string? createdAt { get; set; }
    public string? updatedAt { get; set; }

    /// <summary>The chat room.</summary>
    public int room { get; set; }

    /// <summary>The action points as a decimal text; the fraction is the progress towards the next one.</summary>
    public string? AP { get; set; }

    /// <summary>Server time in seconds; for other players, the time of their last visit.</summary>
    public long lastAPUpdate { get; set; }

    public int DP { get; set; }
    public List<string>? friends { get; set; }
    public int friendCap { get; set; }
    public List<AllyCoolDownSecObject>? allyCoolDownSecs { get; set; }
    public List<ObjectContainer>? items { get; set; }

    /// <summary>The number of copies of each skill.</summary>
    public List<ObjectContainer>? skills { get; set; }

    /// <summary>The level of each skill.</summary>
    public List<SkillObject>? skillObjs { get; set; }

    public StageCache? stageCache { get; set; }
    public List<LoginExtraReward>? loginExtraRewardList { get; set; }
    public RaidPoint? raidPoint { get; set; }

    /// <summary>The id by which others search for the player.</summary>
    public string? publicID { get; set; }

    public string? UID { get; set; }

    /// <summary>The title worn; -1 for none.</summary>
    public int titleID { get; set; } = -1;

    public List<EventQueueObject>? eventQueue { get; set; }

    /// <summary>The last cleared stage by area.</summary>
    public Dictionary<string, int>? questProgress { get; set; }

    public int loginRewardCounter { get; set; }

    /// <summary>By area, for each stage: one bit for each difficulty that was cleared.</summary>
    public Dictionary<string, int[]?>? questComplete { get; set; }

    /// <summary>By area: the number of its stages, then for each stage the team that holds it, or -1.</summary>
    public Dictionary<string, List<int>>? suppressComplete { get; set; } = [];

    public List<int>? suppressRewards { get; set; }

    /// <summary>The areas that have ever been open to the player. An update that adds a stage before them does not close them.</summary>
    public List<int>? openAreas { get; set; }

    public string? buildingDate500 { get; set; }

    /// <summary>All kinds of units that the player has ever owned.</summary>
    public List<UnitLibraryObj>? unitsLibrary { get; set; }

    // Dates in texts; empty where there is none.
    public string? clubEndDate { get; set; }
    public string? clubLastGetTime { get; set; }
    public string? regressionStateEndDate { get; set; }

    /// <summary>Weapons in the store.</summary>
    public List<WeaponObject>? weapons { get; set; } = [];

    /// <summary>Weapons that units carry, by the unit's id.</summary>
    public Dictionary<string, List<WeaponObject>>? equipments { get; set; } = [];

    /// <summary>Purchased slots for weapons.</summary>
    public int weaponSlotsLimit { get; set; }

    public string? fullVerURL { get; set; }
    public string? fullVerImgURL { get; set; }
    public string? fullVerMsg { get; set; }

    /// <summary>Tables that replace the client's own.</summary>
    public WebMasterData[]? masterData { get; set; }

    /// <summary>Captions that replace the client's own, as JSON.</summary>
    public string? langDiff { get; set; }

    public List<MyThemes>? themesState { get; set; }

    public bool guildActive { get; set; }

    /// <summary>Empty without a guild.</summary>
    public string? guildID { get; set; }

    public int guildPoint { get; set; }
    public DateTime joinDate { get; set; }
    public string? selfIntro { get; set; }
    public string? guildJob { get; set; }
    public int guildJobLevel { get; set; }
    public string? guildTitle { get; set; }
    public string? guildReason { get; set; }
    public string? guildBootyType { get; set; }
    public int guildBootyItem { get; set; }
    public int guildActivityPoint { get; set; }

    // These can be part of the player's own account. The client stores them separately, so that the next account document does not remove
    // them.

    [JsonPropertyName("titleStatus"), JsonIgnore(Condition = JsonIgnoreCondition.WhenWritingNull)]
    public List<AchievementTitleStatus>? SentTitleStatus { get; set; }

    [JsonPropertyName("GuildBuildings"), JsonIgnore(Condition = JsonIgnoreCondition.WhenWritingNull)]
    public List<KnightsGuildBuilding>? SentGuildBuildings { get; set; }

    [JsonPropertyName("KnightsGuild"), JsonIgnore(Condition = JsonIgnoreCondition.WhenWritingNull)]
    public KnightsGuildObject? SentKnightsGuild { get; set; }
}
