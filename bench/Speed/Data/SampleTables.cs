using System.Text.Json;
using System.Text.Json.Serialization;

namespace Vellmarch.Bench.Data;

/// <summary>Master tables as large as those of a grown world, and the account of a player of many years.</summary>
internal static class SampleTables
{
    private const string AccountFile = "account.json";

    /// <summary>Leaves out default values, like rows that are written by hand.</summary>
    private static readonly JsonSerializerOptions AsPeopleWrite = new(Json.Options)
    {
        DefaultIgnoreCondition = JsonIgnoreCondition.WhenWritingDefault,
    };

    private static readonly string Folder = Path.Combine(Path.GetTempPath(), "vellmarch-bench");

    /// <summary>Writes the tables to files, so that the measured processes only have to read them.</summary>
    public static void Write()
    {
        foreach ((string path, string table) in Make())
        {
            string file = Path.Combine(Folder, path);
            Directory.CreateDirectory(Path.GetDirectoryName(file)!);
            File.WriteAllText(file, table);
        }
        File.WriteAllText(Path.Combine(Folder, AccountFile), MakeAccount());
    }

    public static string? Read(string path) => File.Exists(Path.Combine(Folder, path))
        ? File.ReadAllText(Path.Combine(Folder, path)) : null;

    public static string ReadAccount() => Read(AccountFile)!;

    private static Dictionary<string, string> Make() => new()
    {
        ["Unit.txt"] = Rows(600, id => new UnitDataObject
        {
            id = id, name = "Unit" + id, _class = 3, race = [1, 2], rare = 4, levelCap = 50, gender = 1, passiveSkill = 7, order = id,
            origID = id, element = 2,
            talent = "plain", move = 4, curveHP = 1, curveAtk = 1, curveDef = 2, curveMag = 1, curveDod = 1, curveHit = 2, curveCri = 1,
            maxHP = 9000 + id,
            maxAtk = 900, maxDef = 800, maxMag = 300, maxDod = 400, maxHit = 500, maxCri = 200, block = 5, counter = 5,
            DefenderProperty = [3, 4],
            fixedSkill = [id, id + 1], model = "" + id, CV = id, CV_Dialog = id, image = id, dismiss = true, size = 1, weapon = 4,
            weapon_type = [21, 23],
        }),
        ["Props.txt"] = Rows(50, id => new UnitDataObject { id = id, isProp = true }),
        ["GiftBox_C.json"] = Rows(50, id => new GiftBoxContent { id = id, value = [new() { type = "item", id = id, amount = 1 }] }),
        ["UnitPromotion.txt"] = Rows(300, id => new UnitPromotionObject { id = id, promote = id + 1, breakThrough = [1, 2, 3] }),
        ["LevelInfo.txt"] = Rows(90, level => new LevelInfoObject { Level = level, expType = [100, 200, 300], rare = [1, 2, 3, 4, 5] }),
        ["QuestData/RewardInfo.txt"] = Rows(1500, id => new RewardInfo
        {
            id = id, content = [new() { type = "item", value = id, amount = 1 }],
        }),
        ["SkillLevelInfo.txt"] = Rows(10, level => new SkillLevelInfoObj
        {
            Level = level, expType = [1, 2, 3, 4, 5], power = [1000, 1000, 1000, 1000, 1000],
        }),
        ["ThemesList.txt"] = Rows(20, id => new ThemesObject { id = id }),
        ["Spellbook.txt"] = Rows(20, id => new SpellObject { id = id, lyrics = ["a", "b"] }),
        ["Class.txt"] = Rows(60, id => new ClassObject { id = id, skill = [1, 2, 3], predatorIDs = [1, 2] }),
        ["ClassConfig.txt"] = Rows(60, id => new ClassConfig
        {
            id = id, animation = new() { ["Idle"] = "a", ["Run"] = "b" }, sfx = new() { hit = "c" },
        }),
        ["ExtraAnim.txt"] = Rows(5, id => new WeaponAnim { weaponIDs = [id] }),
        ["MountConfig.txt"] = Rows(5, id => new ClassConfig { id = id }),
        ["RuleConfig.txt"] = """{"C_matk":"0.75"}""",
        ["Item.txt"] = Rows(800, id => new ItemDataObject { id = id, name = "Item" + id, type = 1 }),
        ["WeaponCraft.txt"] = "{}",
        ["Jewelry.txt"] = Rows(200, id => new JewelryDataObject { itemID = id, buffIDs = [1], buffProbs = [1000] }),
        ["MarqueeInfo.txt"] = "[]",
        ["ActivityInfo.txt"] = "[]",
        ["AvatarColors.txt"] = "{}",
        ["WebDomain.txt"] = "{}",
        ["LoadingTips.txt"] = "[]",
        ["MasterDataSwitcher.txt"] = "{}",
        ["BattleRate.txt"] = "{}",
        ["GuildLevelUp.json.txt"] = Rows(30, level => new KnightsGuildLevelUp { guild_lv = level, guild_exp = level * 1000 }),
        ["Guild.json.txt"] = "{}",
        ["GuildAchievement.json.txt"] = Rows(60, id => new GuildAchievement { id = id }),
        ["GuildBuilding.json.txt"] = Rows(200, id => new GuildBuilding { id = id, Material1_Type = "item" }),
        ["Title.txt"] = Rows(300, id => new AchievementTitle { titleID = id, conditionList = [new() { type = "HaveUnit", amount = 3 }] }),
        ["UnitRace.txt"] = Rows(20, id => new Race { id = id }),
        ["Arena.txt"] = Rows(10, id => new ArenaData { id = id }),
        ["ExtIcons.txt"] = Json.Write(new ExtIconsMap
        {
            skillIcons = [.. Enumerable.Range(0, 700).Select(id => new ExtIconsMap.Entry
            {
                id = id, atlasPath = "extatlas0", sprite = "s" + id,
            })],
        }),
        ["Weapon_C.json"] = Rows(400, id => new WeaponDesignData { id = id, name = "Weapon" + id, equipedCluster = [1, 2] }),
        ["WeaponGrowth_C.json"] = Rows(99, level => new WeaponLvUpDesignData { lv = level, exp_1 = level }),
        ["WeaponConsume_C.json"] = Rows(60, id => new WeaponCostDesignData { id = id, type_1 = "item" }),
        ["Constant_C.json"] = Rows(100, id => new ConstDesignData { id = id, value = id }),
        ["Guild_Dungeon_C.json"] = Rows(10, id => new GuildDungeonDesignData { id = id }),
        ["InputConfig.json"] = "{}",
        ["Expedition.txt"] = Rows(60, id => new ExpeditionInfoObject { ID = id, bonusLvAvg = [1, 2] }),
        ["WebImgList.txt"] = """{"cachePath":"/LoadScr/","imgs":[]}""",
        ["PlotReview.txt"] = Rows(60, id => new PlotReviewDataInfo { classify = "" + id }),
        ["Corps.txt"] = Rows(200, id => new CorpsDataObject { id = id, hire = [new() { counter = 1 }] }),
        ["Formation.txt"] = Rows(20, id => new LegionFormationDataObject { id = id, formation = [new() { positionIndex = 1 }] }),
        ["InhibitEffect.txt"] = Rows(20, id => new InhibitEffectDataObject { id = id, effectList = [new() { id = 1 }] }),
        ["LegionTrap.txt"] = Rows(20, id => new LegionTrapDataObject { id = id }),
        ["LegionBuilding.txt"] = Rows(60, id => new LegionBuildingDataObject { id = id }),
        ["ValidParameterList.json"] = "{}",
        ["UserProfileBackground.json"] = Rows(30, id => new UserProfileBackgroundObject { id = id }),
        ["AvatarStyle.txt"] = Rows(300, id => new AvatarStyleObject { id = id, file1 = "a", hexCode1 = "ffffff" }),
    };

    private static string MakeAccount() => Json.Write(new UserDataObject
    {
        UID = "U1",
        units = [.. Enumerable.Range(0, 500).Select(id => new UnitObject
        {
            id = id, exp = 5000, weapon = "w" + id, musicNote = [new() { id = TemperamentType.HP, amount = 3 }],
        })],
        skills = [.. Enumerable.Range(0, 500).Select(id => new ObjectContainer { id = id, num = 9 })],
        skillObjs = [.. Enumerable.Range(0, 500).Select(id => new SkillObject { id = id, exp = 100 })],
        weapons = [.. Enumerable.Range(0, 800).Select(id => new WeaponObject
        {
            uuid = "w" + id, id = id, lv = 5, reform = [0, 1], enchant = [new() { type = 3, value = 4 }], jewelry = [-1],
        })],
        items = [.. Enumerable.Range(0, 300).Select(id => new ObjectContainer { id = id, num = 5 })],
        team = new() { ["t0"] = [1, 2, 3, 4] },
        questComplete = Enumerable.Range(0, 60).ToDictionary(area => "" + area, _ => (int[]?)[7, 7, 7, 7, 7, 7]),
    });

    private static string Rows<T>(int count, Func<int, T> make) =>
        JsonSerializer.Serialize(Enumerable.Range(1, count).Select(make).ToArray(), AsPeopleWrite);
}
