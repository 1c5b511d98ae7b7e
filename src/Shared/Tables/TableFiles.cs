using Vellmarch.Shared.Tables.Battle;

namespace Vellmarch.Shared.Tables;

/// <summary>Where the tables are that clients and server share, and how they are read.</summary>
public static class TableFiles
{
    private static readonly Entry[] Entries =
    [
        Rows<AchievementTitle>("Title.txt", static row => row.titleID),
        Rows<ActivityInfo>("ActivityInfo.txt"),
        Rows<AlchemyRow>("Alchemy.txt"),
        Rows<ArenaData>("Arena.txt", static row => row.id),
        Rows<AvatarStyleObject>("AvatarStyle.txt", static row => row.id),
        Rows<Buff>("Buff.txt", static row => row.id),
        Rows<ClassConfig>("ClassConfig.txt", static row => row.id),
        Rows<ClassObject>("Class.txt", static row => row.id),
        Rows<CorpsDataObject>("Corps.txt", static row => row.id),
        Rows<DevotionLetter>("DevotionLetters.json"),
        Rows<ExpeditionInfoObject>("Expedition.txt", static row => row.ID),
        Rows<GiftBoxContent>("GiftBox_C.json", static row => row.id),
        Rows<GuildAchievement>("GuildAchievement.json.txt", static row => row.id),
        Rows<GuildBuilding>("GuildBuilding.json.txt", static row => row.id),
        Rows<InhibitEffectDataObject>("InhibitEffect.txt", static row => row.id),
        Rows<ItemDataObject>("Item.txt", static row => row.id),
        Rows<JewelryDataObject>("Jewelry.txt", static row => row.itemID),
        Rows<KnightsGuildLevelUp>("GuildLevelUp.json.txt"),
        Rows<LegionBuildingDataObject>("LegionBuilding.txt", static row => row.id),
        Rows<LegionFormationDataObject>("Formation.txt", static row => row.id),
        Rows<LegionMissionDataObject>("LegionMission.txt", static row => row.id),
        Rows<LegionTrapDataObject>("LegionTrap.txt", static row => row.id),
        Rows<LevelInfoObject>("LevelInfo.txt"),
        Rows<PassiveSkill>("PassiveSkill.txt", static row => row.id),
        Rows<PlaceZoneBuff>("ZoneBuff.txt", static row => row.id),
        Rows<QuestGroupObject>("QuestData/QuestInfo.txt", static row => row.groupId),
        Rows<Race>("UnitRace.txt", static row => row.id),
        Rows<RaidBuffObject>("RaidBuff.txt", static row => row.id),
        Rows<RewardInfo>("QuestData/RewardInfo.txt", static row => row.id),
        Rows<SkillDataObject>("Skill.txt", static row => row.id),
        Rows<SpellObject>("Spellbook.txt", static row => row.id),
        Rows<ThemesObject>("ThemesList.txt", static row => row.id),
        Rows<UnitDataObject>("Unit.txt", static row => row.id),
        Rows<UnitPromotionObject>("UnitPromotion.txt", static row => row.id),
        Rows<UserProfileBackgroundObject>("UserProfileBackground.json", static row => row.id),

        One<AvatarColors>("AvatarColors.txt"),
        Design<ConstDesignTable, ConstDesignData>("Constant_C.json"),
        One<ExtIconsMap>("ExtIcons.txt"),
        Design<GuildDungeonDesignTable, GuildDungeonDesignData>("Guild_Dungeon_C.json"),
        One<InputConfig>("InputConfig.json"),
        One<KnightGVGPageSettings>("GVGPageSettings.txt"),
        One<KnightsGuildSetting>("Guild.json.txt"),
        One<MasterDataSwitcher>("MasterDataSwitcher.txt"),
        Design<WeaponCostDesignTable, WeaponCostDesignData>("WeaponConsume_C.json"),
        One<WeaponCraft>("WeaponCraft.txt"),
        Design<WeaponDesignTable, WeaponDesignData>("Weapon_C.json"),
        One<WorldTexts>(WorldTexts.FileName),
        Design<WeaponLvUpDesignTable, WeaponLvUpDesignData>("WeaponGrowth_C.json"),

        // These are asked for by their files, since others have the same type.
        Further<Dictionary<string, int>>("BattleRate.txt"),
        Further<WeaponAnim[]>("ExtraAnim.txt"),
        Further<string[]>("LoadingTips.txt"),
        Further<MarqueeInfo[]>("MarqueeInfo.txt"),
        Further<ClassConfig[]>("MountConfig.txt"),
        Further<PlotReviewDataInfo[]>("PlotReview.txt"),
        Further<UnitDataObject[]>("Props.txt"),
        Further<Dictionary<string, string>>("RuleConfig.txt"),
        Further<SkillLevelInfoObj[]>("SkillLevelInfo.txt"),
        Further<Dictionary<string, ValidParameterDataObject>>("ValidParameterList.json"),
        Further<Dictionary<string, string>>("WebDomain.txt"),
        Further<WebImgList>("WebImgList.txt"),
    ];

    private static readonly Dictionary<Type, Entry> ByType =
        Entries.Where(static entry => entry.Type is not null).ToDictionary(static entry => entry.Type!);

    /// <summary>All of these tables, each with the type of its whole content.</summary>
    public static IEnumerable<(string File, Type Content)> All => Entries.Select(static entry => (entry.File, entry.Content));

    /// <param name="File">The usual file, below StaticData.</param>
    /// <param name="Content">The type of what the file holds.</param>
    /// <param name="Type">The type of a row, or of the whole table, by which it is found.</param>
    /// <param name="IdOf">Returns the id of a row.</param>
    /// <param name="Parse">Reads tables that have a form of their own.</param>
    private sealed record Entry(string File, Type Content, Type? Type = null, Delegate? IdOf = null, Delegate? Parse = null);

    public static string FileOf<T>() => Of<T>.Known?.File ?? throw new ArgumentException($"{typeof(T).Name} has no usual file.");

    public static Func<T, int>? IdOf<T>() => (Func<T, int>?)Of<T>.Known?.IdOf;

    public static Func<string, T?> ParserOf<T>() => (Func<string, T?>?)Of<T>.Known?.Parse ?? Json.Read<T>;

    private static Entry Rows<T>(string file, Func<T, int>? idOf = null) => new(file, typeof(T[]), typeof(T), idOf);

    private static Entry One<T>(string file) => new(file, typeof(T), typeof(T));

    private static Entry Design<TTable, TRow>(string file) where TTable : DesignTable<TTable, TRow>, new() where TRow : class =>
        new(file, typeof(TRow[]), typeof(TTable), Parse: (Func<string, TTable?>)DesignTable<TTable, TRow>.ParseDesignData);

    private static Entry Further<T>(string file) => new(file, typeof(T));

    /// <summary>The entry of one type, found once.</summary>
    private static class Of<T>
    {
        public static readonly Entry? Known = ByType.GetValueOrDefault(typeof(T));
    }
}
