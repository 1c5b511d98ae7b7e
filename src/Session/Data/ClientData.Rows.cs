using Vellmarch.Shared.Tables;

namespace Vellmarch.Session.Data;

/// <summary>Rows of all the other tables. What is not there is null.</summary>
public sealed partial class ClientData
{
    /// <summary>Stands for any gender.</summary>
    public const int AnyGender = -1;

    /// <summary>The picture behind a profile whose own one does not exist.</summary>
    private const string UsualProfileBackground = "24";

    private const int FreeStyle = -1;

    public static RewardInfo? GetRewardInfo(int id) => instance.StaticRewardList?.Find(id);

    public static ItemDataObject? GetItemData(int id) => instance.staticItemData?.Find(id);

    /// <summary>A jewel by its item.</summary>
    public static JewelryDataObject? GetJewelryData(int id) => instance.staticJewelryData?.Find(id);

    public static RowList<GiftBoxContent>? GetGiftBoxContent() => instance.StaticGiftBoxContent;

    public static GiftBoxContent? GetGiftBoxContent(int id) => instance.StaticGiftBoxContent?.Find(id);

    public static RowList<RaidBuffObject>? GetRaidBuffObject() => instance.StaticRaidBuffData;

    public static RaidBuffObject? GetRaidBuffObject(int id) => instance.StaticRaidBuffData?.Find(id);

    // ---- Figures and profiles

    public static AvatarStyleObject[]? GetAllAvatarStyleData() => instance.StaticAvatarStyleData;

    public static AvatarStyleObject? GetAvatarStyleObject(AvatarPart part, int index, int gender) =>
        Styles(part, gender).FirstOrDefault(style => style.index == index);

    public static List<AvatarStyleObject> GetAvatarPartStyleObjects(AvatarPart part, int gender) => [.. Styles(part, gender)];

    /// <summary>The styles that everybody has.</summary>
    public static List<AvatarStyleObject> GetDefaultStyleList(AvatarPart part, int gender) =>
        [.. Styles(part, gender).Where(style => style.itemID == FreeStyle)];

    /// <summary>The styles with the given numbers, in the order of the numbers.</summary>
    public static List<AvatarStyleObject> GetExtraStyleList(AvatarPart part, List<int> indexList, int gender) =>
        [.. indexList.SelectMany(index => Styles(part, gender).Where(style => style.index == index))];

    public static UserProfileBackgroundObject? GetUserProfileBackgroundData(int id, out string bundleAsset)
    {
        UserProfileBackgroundObject? background = instance.StaticUserProfileBackgroundData?.Find(id);
        bundleAsset = background is null ? UsualProfileBackground : background.bundleAsset ?? "";
        return background;
    }

    public static RowList<UserProfileBackgroundObject>? GetAllUserProfileBackgroundData() => instance.StaticUserProfileBackgroundData;

    // ---- Spells, looks of the lobby, switches, rates

    public SpellObject? GetSpellDataWithID(int id) => StaticSpellData?.Find(id);

    public SpellObject? GetSpellDataWithIdx(int idx) => StaticSpellData?.ElementAtOrDefault(idx);

    public static RowList<ThemesObject>? GetThemesDataList() => instance.StaticThemesData;

    public static ThemesObject? GetThemesDate(int ID) => instance.StaticThemesData?.Find(ID);

    public static MasterDataSwitcher? GetMasterData() => instance.StaticMasterData;

    /// <summary>A rate of the battle; -1 where the table has none.</summary>
    public static int GetBattleRate(string key) => instance.StaticBattleRate?.TryGetValue(key, out int rate) == true ? rate : -1;

    /// <summary>A constant; -1 where the table has none.</summary>
    public static int GetConstValue(ConstDesignTable.ConstID id) => instance.constDesignTable?.GetConstValue(id) ?? -1;

    public static ValidParameterDataObject? GetValidParameterData(string dataName) =>
        instance.staticValidParameterData?.GetValueOrDefault(dataName);

    public static bool ParameterIsValid(string dataName, int parameter) =>
        GetValidParameterData(dataName)?.intParams?.Contains(parameter) == true;

    public static bool ParameterIsValid(string dataName, float parameter) =>
        GetValidParameterData(dataName)?.floatParams?.Contains(parameter) == true;

    public static bool ParameterIsValid(string dataName, string parameter) =>
        GetValidParameterData(dataName)?.stringParams?.Contains(parameter) == true;

    // ---- Guilds

    public static KnightsGuildLevelUp[]? GetGuildLevelUp() => instance.StaticGuildLevelUp;

    public static KnightsGuildSetting? GetGuildSetting() => instance.StaticGuildSetting;

    public static KnightGVGPageSettings? GetGVGPageSettings() => instance.StaticGVGPageSettings;

    public static GuildAchievement? GetGuildAchievement(int id) => instance.StaticGuildAchievements?.Find(id);

    public static RowList<GuildAchievement>? GetGuildAchievement() => instance.StaticGuildAchievements;

    public static GuildBuilding? GetGuildBuilding(int id) => instance.StaticGuildBuildings?.Find(id);

    public static GuildBuilding? GetGuildBuilding(int buildingId, int Lv) =>
        GetGuildBuildingStaticData(row => row.building_id == buildingId && row.lv == Lv);

    public static RowList<GuildBuilding>? GetGuildBuilding() => instance.StaticGuildBuildings;

    public static GuildBuilding? GetGuildBuildingStaticData(Predicate<GuildBuilding> func) => instance.StaticGuildBuildings?.Find(func);

    // ---- Titles, races, seasons, expeditions

    public static Race? GetRace(int id) => instance.StaticRaces?.Find(id);

    public static RowList<Race>? GetRaceList() => instance.StaticRaces;

    public static AchievementTitle? GetAchievementTitle(int id) => instance.StaticAchievementTitles?.Find(id);

    public static AchievementTitle? GetAchievementTitleByIndex(int index) => instance.StaticAchievementTitles?.ElementAtOrDefault(index);

    public static IReadOnlyList<AchievementTitle> GetAchievementTitles() => (IReadOnlyList<AchievementTitle>?)instance.StaticAchievementTitles ?? [];

    public static List<AchievementTitle>? GetAchievementTitles(string type) =>
        instance.StaticAchievementTitles?.Where(title => title.conditionType == type).ToList();

    public static AchievementTitle? GetStaticAchievementTitleStaticData(Predicate<AchievementTitle> func) =>
        instance.StaticAchievementTitles?.Find(func);

    public static ArenaData? GetArenaData(int id) => instance.StaticArenaDatas?.Find(id);

    /// <summary>The season that is on now.</summary>
    public static ArenaData? GetArenaDataByLastValidTime()
    {
        DateTime now = ServerNow;
        return instance.StaticArenaDatas?.Find(season => season.IsInTime(now));
    }

    public static IReadOnlyList<ArenaData> GetArenaDatas() => (IReadOnlyList<ArenaData>?)instance.StaticArenaDatas ?? [];

    public static IReadOnlyList<ExpeditionInfoObject> GetExpeditionInfoObjects() =>
        (IReadOnlyList<ExpeditionInfoObject>?)instance.StaticExpeditionInfoObject ?? [];

    // ---- Legions

    /// <param name="level">-1 for the first row of the troops, whatever its level.</param>
    public static CorpsDataObject? GetCorpsData(int id, int level) =>
        instance.staticCorpsData?.Find(row => row.id == id && (level == -1 || row.level == level));

    public static LegionFormationDataObject? GetLegionFormationData(int id) => instance.staticLegionFormationData?.Find(id);

    public static InhibitEffectDataObject? GetInhibitEffectData(int id) => instance.staticInhibitEffectData?.Find(id);

    public static LegionTrapDataObject? GetLegionTrapData(int id) => instance.staticLegionTrapData?.Find(id);

    public static LegionBuildingDataObject? GetLegionBuildingData(int id) => instance.staticLegionBuildingData?.Find(id);

    public static LegionBuildingDataObject? GetLegionBuildingData(int buildID, int level) =>
        GetLegionBuildingData(row => row.building_id == buildID && row.lv == level);

    public static LegionBuildingDataObject? GetLegionBuildingData(Predicate<LegionBuildingDataObject> func) =>
        instance.staticLegionBuildingData?.Find(func);

    public static LegionMissionDataObject? GetLegionMissionData(int id) => instance.staticLegionMissionData?.Find(id);

    /// <summary>The missions that are open now.</summary>
    public static List<LegionMissionDataObject> GetLegionMissionDataInTime()
    {
        DateTime now = ServerNow;
        return instance.staticLegionMissionData?.Where(mission => mission.time?.IsInTime(now) == true).ToList() ?? [];
    }

    private static IEnumerable<AvatarStyleObject> Styles(AvatarPart part, int gender) =>
        (instance.StaticAvatarStyleData ?? []).Where(style => style.avatarPart == part && (gender == AnyGender || style.gender == gender));
}
