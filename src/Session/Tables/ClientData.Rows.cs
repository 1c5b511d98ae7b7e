using Vellmarch.Shared.Tables;

namespace Vellmarch.Session;

/// <summary>Rows of all other tables; null where a row is missing.</summary>
public sealed partial class ClientData
{
    /// <summary>The fallback for a profile background that does not exist.</summary>
    private const string UsualProfileBackground = "24";

    private const int FreeStyle = -1;

    public static RewardInfo? GetRewardInfo(int id) => Tables.StaticRewardList?.Find(id);

    public static ItemDataObject? GetItemData(int id) => Tables.staticItemData?.Find(id);

    /// <summary>A jewel by its item.</summary>
    public static JewelryDataObject? GetJewelryData(int id) => Tables.staticJewelryData?.Find(id);

    public static RowList<GiftBoxContent>? GetGiftBoxContent() => Tables.StaticGiftBoxContent;

    public static GiftBoxContent? GetGiftBoxContent(int id) => Tables.StaticGiftBoxContent?.Find(id);

    public static RowList<RaidBuffObject>? GetRaidBuffObject() => Tables.StaticRaidBuffData;

    public static RaidBuffObject? GetRaidBuffObject(int id) => Tables.StaticRaidBuffData?.Find(id);

    // ---- Figures and profiles

    public static AvatarStyleObject[]? GetAllAvatarStyleData() => Tables.StaticAvatarStyleData;

    public static AvatarStyleObject? GetAvatarStyleObject(AvatarPart part, int index, int gender) =>
        Styles(part, gender).FirstOrDefault(style => style.index == index);

    public static List<AvatarStyleObject> GetAvatarPartStyleObjects(AvatarPart part, int gender) => [.. Styles(part, gender)];

    /// <summary>The styles that are free for all players.</summary>
    public static List<AvatarStyleObject> GetDefaultStyleList(AvatarPart part, int gender) =>
        [.. Styles(part, gender).Where(style => style.itemID == FreeStyle)];

    /// <summary>The styles with the given numbers, in the order of the numbers.</summary>
    public static List<AvatarStyleObject> GetExtraStyleList(AvatarPart part, List<int> indexList, int gender) =>
        [.. indexList.SelectMany(index => Styles(part, gender).Where(style => style.index == index))];

    public static UserProfileBackgroundObject? GetUserProfileBackgroundData(int id, out string bundleAsset)
    {
        UserProfileBackgroundObject? background = Tables.StaticUserProfileBackgroundData?.Find(id);
        bundleAsset = background is null ? UsualProfileBackground : background.bundleAsset ?? "";
        return background;
    }

    public static RowList<UserProfileBackgroundObject>? GetAllUserProfileBackgroundData() => Tables.StaticUserProfileBackgroundData;

    // ---- Spells, looks of the lobby, switches, rates

    public SpellObject? GetSpellDataWithID(int id) => Tables.StaticSpellData?.Find(id);

    [FixedName]
    public SpellObject? GetSpellDataWithIdx(int idx) => Tables.StaticSpellData?.ElementAtOrDefault(idx);

    public static RowList<ThemesObject>? GetThemesDataList() => Tables.StaticThemesData;

    public static ThemesObject? GetThemesDate(int ID) => Tables.StaticThemesData?.Find(ID);

    public static MasterDataSwitcher? GetMasterData() => Tables.StaticMasterData;

    /// <summary>A rate of the battle; -1 where the table has none.</summary>
    [FixedName]
    public static int GetBattleRate(string key) => Tables.StaticBattleRate?.TryGetValue(key, out int rate) == true ? rate : -1;

    /// <summary>A constant; -1 where the table has none.</summary>
    public static int GetConstValue(ConstDesignTable.ConstID id) => Tables.constDesignTable?.GetConstValue(id) ?? -1;

    public static ValidParameterDataObject? GetValidParameterData(string dataName) =>
        Tables.staticValidParameterData?.GetValueOrDefault(dataName);

    public static bool ParameterIsValid(string dataName, int parameter) =>
        GetValidParameterData(dataName)?.intParams?.Contains(parameter) == true;

    public static bool ParameterIsValid(string dataName, float parameter) =>
        GetValidParameterData(dataName)?.floatParams?.Contains(parameter) == true;

    public static bool ParameterIsValid(string dataName, string parameter) =>
        GetValidParameterData(dataName)?.stringParams?.Contains(parameter) == true;

    // ---- Guilds

    public static KnightsGuildLevelUp[]? GetGuildLevelUp() => Tables.StaticGuildLevelUp;

    public static KnightsGuildSetting? GetGuildSetting() => Tables.StaticGuildSetting;

    public static KnightGVGPageSettings? GetGVGPageSettings() => Tables.StaticGVGPageSettings;

    public static GuildAchievement? GetGuildAchievement(int id) => Tables.StaticGuildAchievements?.Find(id);

    public static RowList<GuildAchievement>? GetGuildAchievement() => Tables.StaticGuildAchievements;

    public static GuildBuilding? GetGuildBuilding(int id) => Tables.StaticGuildBuildings?.Find(id);

    public static GuildBuilding? GetGuildBuilding(int buildingId, int Lv) =>
        GetGuildBuildingStaticData(row => row.building_id == buildingId && row.lv == Lv);

    public static RowList<GuildBuilding>? GetGuildBuilding() => Tables.StaticGuildBuildings;

    public static GuildBuilding? GetGuildBuildingStaticData(Predicate<GuildBuilding> func) => Tables.StaticGuildBuildings?.Find(func);

    // ---- Titles, races, seasons, expeditions

    public static Race? GetRace(int id) => Tables.StaticRaces?.Find(id);

    public static RowList<Race>? GetRaceList() => Tables.StaticRaces;

    public static AchievementTitle? GetAchievementTitle(int id) => Tables.StaticAchievementTitles?.Find(id);

    [FixedName]
    public static AchievementTitle? GetAchievementTitleByIndex(int index) => Tables.StaticAchievementTitles?.ElementAtOrDefault(index);

    public static IReadOnlyList<AchievementTitle> GetAchievementTitles() =>
        (IReadOnlyList<AchievementTitle>?)Tables.StaticAchievementTitles ?? [];

    public static List<AchievementTitle>? GetAchievementTitles(string type) =>
        Tables.StaticAchievementTitles?.Where(title => title.conditionType == type).ToList();

    [FixedName]
    public static AchievementTitle? GetStaticAchievementTitleStaticData(Predicate<AchievementTitle> func) =>
        Tables.StaticAchievementTitles?.Find(func);

    public static ArenaData? GetArenaData(int id) => Tables.StaticArenaDatas?.Find(id);

    /// <summary>The current season.</summary>
    public static ArenaData? GetArenaDataByLastValidTime()
    {
        DateTime now = ServerNow;
        return GetArenaDatas().FirstOrDefault(season => season.IsInTime(now));
    }

    public static IReadOnlyList<ArenaData> GetArenaDatas() => (IReadOnlyList<ArenaData>?)Tables.StaticArenaDatas ?? [];

    public static IReadOnlyList<ExpeditionInfoObject> GetExpeditionInfoObjects() =>
        (IReadOnlyList<ExpeditionInfoObject>?)Tables.StaticExpeditionInfoObject ?? [];

    // ---- Legions

    /// <param name="level">-1 for the first row of the troops, whatever its level.</param>
    public static CorpsDataObject? GetCorpsData(int id, int level) =>
        Tables.staticCorpsData?.Find(row => row.id == id && (level == -1 || row.level == level));

    public static LegionFormationDataObject? GetLegionFormationData(int id) => Tables.staticLegionFormationData?.Find(id);

    public static InhibitEffectDataObject? GetInhibitEffectData(int id) => Tables.staticInhibitEffectData?.Find(id);

    public static LegionTrapDataObject? GetLegionTrapData(int id) => Tables.staticLegionTrapData?.Find(id);

    public static LegionBuildingDataObject? GetLegionBuildingData(int id) => Tables.staticLegionBuildingData?.Find(id);

    public static LegionBuildingDataObject? GetLegionBuildingData(int buildID, int level) =>
        GetLegionBuildingData(row => row.building_id == buildID && row.lv == level);

    public static LegionBuildingDataObject? GetLegionBuildingData(Predicate<LegionBuildingDataObject> func) =>
        Tables.staticLegionBuildingData?.Find(func);

    public static LegionMissionDataObject? GetLegionMissionData(int id) => Tables.staticLegionMissionData?.Find(id);

    /// <summary>The missions that are open now.</summary>
    [FixedName]
    public static List<LegionMissionDataObject> GetLegionMissionDataInTime()
    {
        DateTime now = ServerNow;
        return Tables.staticLegionMissionData?.Where(mission => mission.time?.IsInTime(now) == true).ToList() ?? [];
    }

    private static IEnumerable<AvatarStyleObject> Styles(AvatarPart part, int gender) =>
        (GetAllAvatarStyleData() ?? [])
            .Where(style => style.avatarPart == part && (gender == AvatarStyleObject.AnyGender || style.gender == gender));
}
