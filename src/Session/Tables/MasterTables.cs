using Vellmarch.Session.Storage.Pictures;
using Vellmarch.Shared.Tables;
using Vellmarch.Shared.Tables.Battle;

namespace Vellmarch.Session;

/// <summary>The master tables. They are null until they are read, and lookups then find nothing.</summary>
public sealed partial class MasterTables
{
    public RowList<UnitDataObject>? StaticUnitData { get; private set; }
    public RowList<UnitDataObject>? StaticPropsData { get; private set; }
    public RowList<UnitPromotionObject>? StaticUnitPromotionData { get; private set; }
    public RowList<ClassObject>? StaticClassData { get; private set; }
    public RowList<ClassConfig>? StaticClassConfigData { get; private set; }
    public RowList<ClassConfig>? StaticMountConfigData { get; private set; }

    /// <summary>The clips and sounds that classes share.</summary>
    public ClassConfig? ClassConfigBase { get; private set; }

    /// <summary>Clips for certain weapons.</summary>
    public WeaponAnim[]? StaticAnimSetting { get; private set; }

    private (string, string) animationTexts;

    /// <summary>One row per level, from level 1 on.</summary>
    public LevelInfoObject[]? StaticLevelInfoData { get; private set; }

    public SkillLevelInfoObj[]? StaticSkillLevelInfoData { get; private set; }

    /// <summary>The experience at which levels begin.</summary>
    public ExperienceTable UnitExperience { get; private set; } = new([]);

    public ExperienceTable SkillExperience { get; private set; } = new([]);

    public RowList<RewardInfo>? StaticRewardList { get; private set; }
    public RowList<ThemesObject>? StaticThemesData { get; private set; }
    public RowList<SpellObject>? StaticSpellData { get; private set; }
    public RowList<Race>? StaticRaces { get; private set; }

    public RowList<ItemDataObject>? staticItemData { get; private set; }
    public RowList<JewelryDataObject>? staticJewelryData { get; private set; }
    public WeaponCraft? weaponCraft { get; private set; }
    public WeaponDesignTable? weaponDesignTable { get; private set; }
    public WeaponLvUpDesignTable? weaponLvUpDesignTable { get; private set; }
    public WeaponCostDesignTable? weaponCostDesignTable { get; private set; }
    public RowList<GiftBoxContent>? StaticGiftBoxContent { get; private set; }
    public RowList<RaidBuffObject>? StaticRaidBuffData { get; private set; }
    public ConstDesignTable? constDesignTable { get; private set; }

    public Dictionary<string, string>? StaticRuleConfig { get; private set; }
    public Dictionary<string, int>? StaticBattleRate { get; private set; }
    public Dictionary<string, ValidParameterDataObject>? staticValidParameterData { get; private set; }

    /// <summary>The constants behind derived values, with the world's changes.</summary>
    public RuleConstants ruleConstants { get; private set; } = new();

    public MarqueeInfo[]? marqueeInfos { get; private set; }
    public ActivityInfo[]? activityInfos { get; private set; }

    /// <summary>Addresses of pages by name.</summary>
    public Dictionary<string, string>? webAnnoURLs { get; private set; }

    /// <summary>Captions that loading screens show.</summary>
    public string[]? loadingTips { get; private set; }

    /// <summary>The pictures of the loading screens.</summary>
    public WebImgCache loadScrCache { get; } = new();

    public MasterDataSwitcher? StaticMasterData { get; private set; }
    public AvatarColors? avatarColors { get; private set; }
    public AvatarStyleObject[]? StaticAvatarStyleData { get; private set; }
    public RowList<UserProfileBackgroundObject>? StaticUserProfileBackgroundData { get; private set; }
    public ExtIconsMap? extIconsMap { get; private set; }
    public InputConfig? inputConfig { get; private set; }
    public PlotReviewDataInfo[]? StaticPlotReviewData { get; private set; }

    public KnightsGuildLevelUp[]? StaticGuildLevelUp { get; private set; }
    public KnightsGuildSetting? StaticGuildSetting { get; private set; }
    public RowList<GuildAchievement>? StaticGuildAchievements { get; private set; }
    public RowList<GuildBuilding>? StaticGuildBuildings { get; private set; }
    public GuildDungeonDesignTable? guildDungeonDesignTable { get; private set; }
    public KnightGVGPageSettings? StaticGVGPageSettings { get; private set; }

    public RowList<AchievementTitle>? StaticAchievementTitles { get; private set; }
    public RowList<ArenaData>? StaticArenaDatas { get; private set; }
    public RowList<ExpeditionInfoObject>? StaticExpeditionInfoObject { get; private set; }

    public RowList<CorpsDataObject>? staticCorpsData { get; private set; }
    public RowList<LegionFormationDataObject>? staticLegionFormationData { get; private set; }
    public RowList<InhibitEffectDataObject>? staticInhibitEffectData { get; private set; }
    public RowList<LegionTrapDataObject>? staticLegionTrapData { get; private set; }
    public RowList<LegionBuildingDataObject>? staticLegionBuildingData { get; private set; }

    /// <summary>Missions that a world may define itself. The others come from the server, so the launch does not read these.</summary>
    public RowList<LegionMissionDataObject>? staticLegionMissionData { get; private set; }

    public void SetupStaticUnitData() => StaticUnitData = LoadUnits("Unit.txt");

    public void SetupStaticPropsData() => StaticPropsData = LoadUnits("Props.txt");

    public void SetupStaticRaidBuffData() =>
        StaticRaidBuffData = LoadOptional<RaidBuffObject[]>("RaidBuff.txt") is { } rows ? new(rows, row => row.id) : null;

    public void SetupStaticGiftBoxContent() => StaticGiftBoxContent = LoadRows<GiftBoxContent>("GiftBox_C.json", row => row.id);

    public void SetupStaticUnitPromotionData() =>
        StaticUnitPromotionData = LoadRows<UnitPromotionObject>("UnitPromotion.txt", row => row.id);

    public void SetupStaticLevelInfoData()
    {
        StaticLevelInfoData = Load<LevelInfoObject[]>("LevelInfo.txt");
        UnitExperience = ExperienceTable.OfUnits(StaticLevelInfoData);
    }

    public void SetupStaticRewardList() => StaticRewardList = LoadRows<RewardInfo>("QuestData/RewardInfo.txt", row => row.id);

    public void SetupStaticSkillLevelInfoData()
    {
        StaticSkillLevelInfoData = Load<SkillLevelInfoObj[]>("SkillLevelInfo.txt");
        SkillExperience = ExperienceTable.OfSkills(StaticSkillLevelInfoData);
    }

    public void SetupStaticThemesData() => StaticThemesData = LoadRows<ThemesObject>("ThemesList.txt", row => row.id);

    /// <summary>The possible results of the furnace. Only its page needs them, so they are read when it opens.</summary>
    public static AlchemyRow[] ReadAlchemyRows() => LoadOptional<AlchemyRow[]>("Alchemy.txt") ?? [];

    public void SetupStaticSpellData() => StaticSpellData = LoadRows<SpellObject>("Spellbook.txt", row => row.id);

    public void SetupStaticClassData() => StaticClassData = LoadRows<ClassObject>("Class.txt", row => row.id);

    public void SetupStaticClassConfigData() => StaticClassConfigData = LoadRows<ClassConfig>("ClassConfig.txt", row => row.id);

    public void SetupStaticAnimSetting() => StaticAnimSetting = Load<WeaponAnim[]>("ExtraAnim.txt");

    /// <summary>Reloads the animations of classes and weapons if their files have changed.</summary>
    public void RefreshAnimations()
    {
        (string, string) texts = (LoadText("ClassConfig.txt"), LoadText("ExtraAnim.txt"));
        if (texts == animationTexts)
            return;
        animationTexts = texts;
        SetupStaticClassConfigData();
        SetupStaticAnimSetting();
    }

    public void SetupStaticMountConfigData() => StaticMountConfigData = LoadRows<ClassConfig>("MountConfig.txt", row => row.id);

    public void SetupStaticRuleConfig() => StaticRuleConfig = Load<Dictionary<string, string>>("RuleConfig.txt");

    public void SetupstaticItemData() => staticItemData = LoadRows<ItemDataObject>("Item.txt", row => row.id);

    public void SetupweaponCraft() => weaponCraft = Load<WeaponCraft>("WeaponCraft.txt");

    public void SetupstaticJewelryData() => staticJewelryData = LoadRows<JewelryDataObject>("Jewelry.txt", row => row.itemID);

    public void SetupmarqueeInfos() => marqueeInfos = Load<MarqueeInfo[]>("MarqueeInfo.txt");

    public void SetupactivityInfos() => activityInfos = Load<ActivityInfo[]>("ActivityInfo.txt");

    public void SetupavatarColors() => avatarColors = Load<AvatarColors>("AvatarColors.txt");

    public void SetupwebAnnoURLs() => webAnnoURLs = Load<Dictionary<string, string>>("WebDomain.txt");

    public void SetuploadingTips() => loadingTips = Load<string[]>("LoadingTips.txt");

    public void SetupStaticMasterData() => StaticMasterData = Load<MasterDataSwitcher>("MasterDataSwitcher.txt");

    public void SetupStaticBattleRate() => StaticBattleRate = Load<Dictionary<string, int>>("BattleRate.txt");

    public void SetupStaticGuildLevelUp() => StaticGuildLevelUp = Load<KnightsGuildLevelUp[]>("GuildLevelUp.json.txt");

    public void SetupStaticGuildSetting() => StaticGuildSetting = Load<KnightsGuildSetting>("Guild.json.txt");

    public void SetupStaticGuildAchievements() =>
        StaticGuildAchievements = LoadRows<GuildAchievement>("GuildAchievement.json.txt", row => row.id);

    public void SetupStaticGuildBuildings() => StaticGuildBuildings = LoadRows<GuildBuilding>("GuildBuilding.json.txt", row => row.id);

    public void SetupStaticAchievementTitles() => StaticAchievementTitles = LoadRows<AchievementTitle>("Title.txt", row => row.titleID);

    public void SetupStaticRaces() => StaticRaces = LoadRows<Race>("UnitRace.txt", row => row.id);

    public void SetupStaticArenaDatas() => StaticArenaDatas = LoadRows<ArenaData>("Arena.txt", row => row.id);

    public void SetupextIconsMap() => extIconsMap = Load<ExtIconsMap>("ExtIcons.txt");

    public void SetupweaponDesignTable() => weaponDesignTable = LoadDesign("Weapon_C.json", WeaponDesignTable.ParseDesignData);

    public void SetupweaponLvUpDesignTable() =>
        weaponLvUpDesignTable = LoadDesign("WeaponGrowth_C.json", WeaponLvUpDesignTable.ParseDesignData);

    public void SetupweaponCostDesignTable() =>
        weaponCostDesignTable = LoadDesign("WeaponConsume_C.json", WeaponCostDesignTable.ParseDesignData);

    public void SetupconstDesignTable() => constDesignTable = LoadDesign("Constant_C.json", ConstDesignTable.ParseDesignData);

    public void SetupguildDungeonDesignTable() =>
        guildDungeonDesignTable = LoadDesign("Guild_Dungeon_C.json", GuildDungeonDesignTable.ParseDesignData);

    public void SetupStaticGVGPageSettings() => StaticGVGPageSettings = LoadOptional<KnightGVGPageSettings>("GVGPageSettings.txt");

    public void SetupinputConfig() => inputConfig = Load<InputConfig>("InputConfig.json");

    public void SetupStaticExpeditionInfoObject() =>
        StaticExpeditionInfoObject = LoadRows<ExpeditionInfoObject>("Expedition.txt", row => row.ID);

    public void SetuploadScrCache()
    {
        loadScrCache.Setup(Load<WebImgList>("WebImgList.txt"));
        CoroutineHub.GetInstance().StartRoutine(loadScrCache.DownloadAll());
    }

    public void SetupStaticPlotReviewData() => StaticPlotReviewData = Load<PlotReviewDataInfo[]>("PlotReview.txt");

    public void SetupStaticCorpsData() => staticCorpsData = LoadRows<CorpsDataObject>("Corps.txt", row => row.id);

    public void SetupStaticLegionFormationData() =>
        staticLegionFormationData = LoadRows<LegionFormationDataObject>("Formation.txt", row => row.id);

    public void SetupStaticInhibitEffectData() =>
        staticInhibitEffectData = LoadRows<InhibitEffectDataObject>("InhibitEffect.txt", row => row.id);

    public void SetupStaticLegionTrapData() => staticLegionTrapData = LoadRows<LegionTrapDataObject>("LegionTrap.txt", row => row.id);

    public void SetupStaticLegionBuildings() =>
        staticLegionBuildingData = LoadRows<LegionBuildingDataObject>("LegionBuilding.txt", row => row.id);

    public void SetupStaticLegionMissionData() =>
        staticLegionMissionData = LoadRows<LegionMissionDataObject>("LegionMission.txt", row => row.id);

    public void SetupClassConfigBase() => ClassConfigBase = StaticClassConfigData?.Find(0);

    public void SetupParameterWarningData() =>
        staticValidParameterData = Load<Dictionary<string, ValidParameterDataObject>>("ValidParameterList.json");

    public void SetupStaticUserProfileBackgroundData() =>
        StaticUserProfileBackgroundData = LoadRows<UserProfileBackgroundObject>("UserProfileBackground.json", row => row.id);

    public void SetupAvatarStyleData() => StaticAvatarStyleData = Load<AvatarStyleObject[]>("AvatarStyle.txt");

    /// <summary>The clips and sounds of a class, completed by those that all classes share.</summary>
    public ClassConfig? BakeClassConfig(int id)
    {
        ClassConfig? shared = StaticClassConfigData?.LastOrDefault(row => row.id == 0);
        ClassConfig? own = StaticClassConfigData?.LastOrDefault(row => row.id == id);
        if (id == 0 || own is null)
            return shared;
        return shared is null ? own : own.Over(shared);
    }

    private static RowList<UnitDataObject> LoadUnits(string path)
    {
        RowList<UnitDataObject> units = LoadRows<UnitDataObject>(path, row => row.id);
        foreach (UnitDataObject unit in units.Where(unit => unit.size == 0))
            unit.size = 1;
        return units;
    }
}
