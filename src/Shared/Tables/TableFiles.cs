using Vellmarch.Shared.Tables.Battle;

namespace Vellmarch.Shared.Tables;

/// <summary>Where the tables of each type are, and how they are read.</summary>
internal static class TableFiles
{
    private static readonly Dictionary<Type, Entry> All = new Entry[]
    {
        Rows<AchievementTitle>("Title.txt", static row => row.titleID),
        Rows<ActivityInfo>("ActivityInfo.txt"),
        Rows<AlchemyRow>("Alchemy.txt"),
        Rows<ArenaData>("Arena.txt", static row => row.id),
        Rows<AvatarStyleObject>("AvatarStyle.txt", static row => row.id),
        Rows<Buff>("Buff.txt", static row => row.id),
        Rows<ClassConfig>("ClassConfig.txt", static row => row.id),
        Rows<ClassObject>("Class.txt", static row => row.id),
        Rows<CorpsDataObject>("Corps.txt", static row => row.id),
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
        One("Constant_C.json", ConstDesignTable.ParseDesignData),
        One<ExtIconsMap>("ExtIcons.txt"),
        One("Guild_Dungeon_C.json", GuildDungeonDesignTable.ParseDesignData),
        One<InputConfig>("InputConfig.json"),
        One<KnightGVGPageSettings>("GVGPageSettings.txt"),
        One<KnightsGuildSetting>("Guild.json.txt"),
        One<MasterDataSwitcher>("MasterDataSwitcher.txt"),
        One("WeaponConsume_C.json", WeaponCostDesignTable.ParseDesignData),
        One<WeaponCraft>("WeaponCraft.txt"),
        One("Weapon_C.json", WeaponDesignTable.ParseDesignData),
        One("WeaponGrowth_C.json", WeaponLvUpDesignTable.ParseDesignData),
    }.ToDictionary(static entry => entry.Type);

    /// <param name="Type">The type of a row, or of the whole table.</param>
    /// <param name="File">The usual file, below StaticData.</param>
    /// <param name="IdOf">Returns the id of a row.</param>
    /// <param name="Parse">Reads tables that have a form of their own.</param>
    private sealed record Entry(Type Type, string File, Delegate? IdOf = null, Delegate? Parse = null);

    public static string FileOf<T>() => Of<T>.Known?.File ?? throw new ArgumentException($"{typeof(T).Name} has no usual file.");

    public static Func<T, int>? IdOf<T>() => (Func<T, int>?)Of<T>.Known?.IdOf;

    public static Func<string, T?> ParserOf<T>() => (Func<string, T?>?)Of<T>.Known?.Parse ?? Json.Read<T>;

    private static Entry Rows<T>(string file, Func<T, int>? idOf = null) => new(typeof(T), file, idOf);

    private static Entry One<T>(string file, Func<string, T?>? parse = null) => new(typeof(T), file, Parse: parse);

    /// <summary>The entry of one type, found once.</summary>
    private static class Of<T>
    {
        public static readonly Entry? Known = All.GetValueOrDefault(typeof(T));
    }
}
