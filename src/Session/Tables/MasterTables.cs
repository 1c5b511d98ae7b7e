using Vellmarch.Engine;
using Vellmarch.Session.Storage;
using Vellmarch.Session.Storage.Pictures;
using Vellmarch.Shared.Tables;
using Vellmarch.Shared.Tables.Battle;

namespace Vellmarch.Session;

/// <summary>The tables that the client uses, by name. <see cref="World"/> finds any table by the type of its rows.</summary>
public sealed partial class MasterTables
{
    private const string Props = "Props.txt";

    private (string, string) animationTexts;

    public WorldTables World { get; } =
        new(static file => FileManager.LoadText("StaticData/" + file), Log.Error) { Caption = Caption.Get, Warn = Log.Warning };

    public RowList<UnitDataObject>? StaticUnitData => World.Rows<UnitDataObject>();
    public RowList<UnitDataObject>? StaticPropsData => World.Rows<UnitDataObject>(Props);
    public RowList<UnitPromotionObject>? StaticUnitPromotionData => World.Rows<UnitPromotionObject>();
    public RowList<ClassObject>? StaticClassData => World.Rows<ClassObject>();
    public RowList<ClassConfig>? StaticClassConfigData => World.Rows<ClassConfig>();
    public RowList<ClassConfig>? StaticMountConfigData => World.Rows<ClassConfig>("MountConfig.txt");

    /// <summary>The clips and sounds that classes share.</summary>
    public ClassConfig? ClassConfigBase => StaticClassConfigData?.Find(0);

    /// <summary>Clips for certain weapons.</summary>
    public WeaponAnim[]? StaticAnimSetting => World.One<WeaponAnim[]>("ExtraAnim.txt");

    /// <summary>One row per level, from level 1 on.</summary>
    public LevelInfoObject[]? StaticLevelInfoData => World.One<LevelInfoObject[]>("LevelInfo.txt");

    public SkillLevelInfoObj[]? StaticSkillLevelInfoData => World.One<SkillLevelInfoObj[]>("SkillLevelInfo.txt");

    /// <summary>The experience at which levels begin.</summary>
    public ExperienceTable UnitExperience => World.UnitExperience;

    public ExperienceTable SkillExperience => World.SkillExperience;

    public RowList<RewardInfo>? StaticRewardList => World.Rows<RewardInfo>();
    public RowList<ThemesObject>? StaticThemesData => World.Rows<ThemesObject>();
    public RowList<SpellObject>? StaticSpellData => World.Rows<SpellObject>();
    public RowList<Race>? StaticRaces => World.Rows<Race>();

    public RowList<ItemDataObject>? staticItemData => World.Rows<ItemDataObject>();
    public RowList<JewelryDataObject>? staticJewelryData => World.Rows<JewelryDataObject>();
    public WeaponCraft? weaponCraft => World.One<WeaponCraft>();
    public WeaponDesignTable? weaponDesignTable => World.One<WeaponDesignTable>();
    public WeaponLvUpDesignTable? weaponLvUpDesignTable => World.One<WeaponLvUpDesignTable>();
    public WeaponCostDesignTable? weaponCostDesignTable => World.One<WeaponCostDesignTable>();
    public RowList<GiftBoxContent>? StaticGiftBoxContent => World.Rows<GiftBoxContent>();
    public RowList<RaidBuffObject>? StaticRaidBuffData => World.Rows<RaidBuffObject>();
    public ConstDesignTable? constDesignTable => World.One<ConstDesignTable>();

    public Dictionary<string, string>? StaticRuleConfig => World.One<Dictionary<string, string>>("RuleConfig.txt");
    public Dictionary<string, int>? StaticBattleRate => World.One<Dictionary<string, int>>("BattleRate.txt");
    public Dictionary<string, ValidParameterDataObject>? staticValidParameterData =>
        World.One<Dictionary<string, ValidParameterDataObject>>("ValidParameterList.json");

    /// <summary>The constants behind derived values, with the world's changes.</summary>
    public RuleConstants ruleConstants => World.RuleConstants;

    public MarqueeInfo[]? marqueeInfos => World.One<MarqueeInfo[]>("MarqueeInfo.txt");
    public ActivityInfo[]? activityInfos => World.One<ActivityInfo[]>("ActivityInfo.txt");

    /// <summary>Addresses of pages by name.</summary>
    public Dictionary<string, string>? webAnnoURLs => World.One<Dictionary<string, string>>("WebDomain.txt");

    /// <summary>Captions that loading screens show.</summary>
    public string[]? loadingTips => World.One<string[]>("LoadingTips.txt");

    /// <summary>The pictures of the loading screens.</summary>
    public WebImgCache loadScrCache { get; } = new();

    public MasterDataSwitcher? StaticMasterData => World.One<MasterDataSwitcher>();
    [FixedName]
    public AvatarColors? avatarColors => World.One<AvatarColors>();
    public AvatarStyleObject[]? StaticAvatarStyleData => World.One<AvatarStyleObject[]>("AvatarStyle.txt");
    public RowList<UserProfileBackgroundObject>? StaticUserProfileBackgroundData => World.Rows<UserProfileBackgroundObject>();
    public ExtIconsMap? extIconsMap => World.One<ExtIconsMap>();
    public InputConfig? inputConfig => World.One<InputConfig>();
    public PlotReviewDataInfo[]? StaticPlotReviewData => World.One<PlotReviewDataInfo[]>("PlotReview.txt");

    public KnightsGuildLevelUp[]? StaticGuildLevelUp => World.One<KnightsGuildLevelUp[]>("GuildLevelUp.json.txt");
    public KnightsGuildSetting? StaticGuildSetting => World.One<KnightsGuildSetting>();
    public RowList<GuildAchievement>? StaticGuildAchievements => World.Rows<GuildAchievement>();
    public RowList<GuildBuilding>? StaticGuildBuildings => World.Rows<GuildBuilding>();
    public GuildDungeonDesignTable? guildDungeonDesignTable => World.One<GuildDungeonDesignTable>();
    public KnightGVGPageSettings? StaticGVGPageSettings => World.One<KnightGVGPageSettings>();

    public RowList<AchievementTitle>? StaticAchievementTitles => World.Rows<AchievementTitle>();
    public RowList<ArenaData>? StaticArenaDatas => World.Rows<ArenaData>();
    public RowList<ExpeditionInfoObject>? StaticExpeditionInfoObject => World.Rows<ExpeditionInfoObject>();

    public RowList<CorpsDataObject>? staticCorpsData => World.Rows<CorpsDataObject>();
    public RowList<LegionFormationDataObject>? staticLegionFormationData => World.Rows<LegionFormationDataObject>();
    public RowList<InhibitEffectDataObject>? staticInhibitEffectData => World.Rows<InhibitEffectDataObject>();
    public RowList<LegionTrapDataObject>? staticLegionTrapData => World.Rows<LegionTrapDataObject>();
    public RowList<LegionBuildingDataObject>? staticLegionBuildingData => World.Rows<LegionBuildingDataObject>();

    /// <summary>Missions that a world may define itself. The others come from the server, so the launch does not read these.</summary>
    public RowList<LegionMissionDataObject>? staticLegionMissionData => World.Rows<LegionMissionDataObject>();

    public void SetupStaticUnitData() => World.LoadRows<UnitDataObject>();

    public void SetupStaticPropsData() => World.LoadRows<UnitDataObject>(Props);

    public void SetupStaticRaidBuffData() => LoadOptional("RaidBuff.txt", static world => world.LoadRows<RaidBuffObject>());

    public void SetupStaticGiftBoxContent() => World.LoadRows<GiftBoxContent>();

    public void SetupStaticUnitPromotionData() => World.LoadRows<UnitPromotionObject>();

    public void SetupStaticLevelInfoData() => World.Load<LevelInfoObject[]>("LevelInfo.txt");

    public void SetupStaticRewardList() => World.LoadRows<RewardInfo>();

    public void SetupStaticSkillLevelInfoData() => World.Load<SkillLevelInfoObj[]>("SkillLevelInfo.txt");

    public void SetupStaticThemesData() => World.LoadRows<ThemesObject>();

    /// <summary>The possible results of the furnace. Only its page needs them, so they are read when it opens.</summary>
    public AlchemyRow[] ReadAlchemyRows() => World.One<AlchemyRow[]>("Alchemy.txt") ?? [];

    public void SetupStaticSpellData() => World.LoadRows<SpellObject>();

    public void SetupStaticClassData() => World.LoadRows<ClassObject>();

    public void SetupStaticClassConfigData() => World.LoadRows<ClassConfig>();

    public void SetupStaticAnimSetting() => World.Load<WeaponAnim[]>("ExtraAnim.txt");

    /// <summary>Reloads the animations of classes and weapons if their files have changed.</summary>
    public void RefreshAnimations()
    {
        (string, string) texts = (FileManager.LoadText("StaticData/ClassConfig.txt"), FileManager.LoadText("StaticData/ExtraAnim.txt"));
        if (texts == animationTexts)
            return;
        animationTexts = texts;
        SetupStaticClassConfigData();
        SetupStaticAnimSetting();
    }

    public void SetupStaticMountConfigData() => World.LoadRows<ClassConfig>("MountConfig.txt");

    public void SetupStaticRuleConfig() => World.Load<Dictionary<string, string>>("RuleConfig.txt");

    public void SetupstaticItemData() => World.LoadRows<ItemDataObject>();

    public void SetupweaponCraft() => World.Load<WeaponCraft>();

    public void SetupstaticJewelryData() => World.LoadRows<JewelryDataObject>();

    public void SetupmarqueeInfos() => World.Load<MarqueeInfo[]>("MarqueeInfo.txt");

    public void SetupactivityInfos() => World.Load<ActivityInfo[]>("ActivityInfo.txt");

    public void SetupavatarColors() => World.Load<AvatarColors>();

    public void SetupwebAnnoURLs() => World.Load<Dictionary<string, string>>("WebDomain.txt");

    public void SetuploadingTips() => World.Load<string[]>("LoadingTips.txt");

    public void SetupStaticMasterData() => World.Load<MasterDataSwitcher>();

    public void SetupStaticBattleRate() => World.Load<Dictionary<string, int>>("BattleRate.txt");

    public void SetupStaticGuildLevelUp() => World.Load<KnightsGuildLevelUp[]>("GuildLevelUp.json.txt");

    public void SetupStaticGuildSetting() => World.Load<KnightsGuildSetting>();

    public void SetupStaticGuildAchievements() => World.LoadRows<GuildAchievement>();

    public void SetupStaticGuildBuildings() => World.LoadRows<GuildBuilding>();

    public void SetupStaticAchievementTitles() => World.LoadRows<AchievementTitle>();

    public void SetupStaticRaces() => World.LoadRows<Race>();

    public void SetupStaticArenaDatas() => World.LoadRows<ArenaData>();

    public void SetupextIconsMap() => World.Load<ExtIconsMap>();

    public void SetupweaponDesignTable() => World.Load<WeaponDesignTable>();

    public void SetupweaponLvUpDesignTable() => World.Load<WeaponLvUpDesignTable>();

    public void SetupweaponCostDesignTable() => World.Load<WeaponCostDesignTable>();

    public void SetupconstDesignTable() => World.Load<ConstDesignTable>();

    public void SetupguildDungeonDesignTable() => World.Load<GuildDungeonDesignTable>();

    public void SetupStaticGVGPageSettings() => LoadOptional("GVGPageSettings.txt", static world => world.Load<KnightGVGPageSettings>());

    public void SetupinputConfig() => World.Load<InputConfig>();

    public void SetupStaticExpeditionInfoObject() => World.LoadRows<ExpeditionInfoObject>();

    public void SetuploadScrCache()
    {
        World.Load<WebImgList>("WebImgList.txt");
        loadScrCache.Setup(World.One<WebImgList>("WebImgList.txt")!);
        CoroutineHub.GetInstance().StartRoutine(loadScrCache.DownloadAll());
    }

    public void SetupStaticPlotReviewData() => World.Load<PlotReviewDataInfo[]>("PlotReview.txt");

    public void SetupStaticCorpsData() => World.LoadRows<CorpsDataObject>();

    public void SetupStaticLegionFormationData() => World.LoadRows<LegionFormationDataObject>();

    public void SetupStaticInhibitEffectData() => World.LoadRows<InhibitEffectDataObject>();

    public void SetupStaticLegionTrapData() => World.LoadRows<LegionTrapDataObject>();

    public void SetupStaticLegionBuildings() => World.LoadRows<LegionBuildingDataObject>();

    [FixedName]
    public void SetupStaticLegionMissionData() => World.LoadRows<LegionMissionDataObject>();

    public void SetupClassConfigBase() => _ = ClassConfigBase;

    public void SetupParameterWarningData() => World.Load<Dictionary<string, ValidParameterDataObject>>("ValidParameterList.json");

    public void SetupStaticUserProfileBackgroundData() => World.LoadRows<UserProfileBackgroundObject>();

    public void SetupAvatarStyleData() => World.Load<AvatarStyleObject[]>("AvatarStyle.txt");

    /// <summary>The clips and sounds of a class, completed by those that all classes share.</summary>
    public ClassConfig? BakeClassConfig(int id)
    {
        ClassConfig? shared = StaticClassConfigData?.LastOrDefault(row => row.id == 0);
        ClassConfig? own = StaticClassConfigData?.LastOrDefault(row => row.id == id);
        if (id == 0 || own is null)
            return shared;
        return shared is null ? own : own.Over(shared);
    }

    /// <summary>Reads a table that a world may leave out.</summary>
    private void LoadOptional(string file, Action<WorldTables> load)
    {
        if (FileManager.LoadText("StaticData/" + file) != "")
            load(World);
    }
}
