using System.Collections;
using System.Text.Json;
using Vellmarch.Engine;
using Vellmarch.Session.Storage;
using Vellmarch.Shared;
using Vellmarch.Shared.Tables;
using Vellmarch.Shared.Tables.Battle;

namespace Vellmarch.Session;

/// <summary>Reads the master tables in a fixed order.</summary>
public sealed partial class MasterTables
{
    private List<Callback>? _setupMasterDataDelegates;

    public delegate void Callback();

    /// <summary>The error in a table, in words for the player; null when the last run succeeded.</summary>
    public string? MasterDataProblem { get; private set; }

    /// <summary>The loaders in order, one per table.</summary>
    public List<Callback> setupMasterDataDelegates => _setupMasterDataDelegates ??=
    [
        SetupStaticUnitData,
        SetupStaticRaidBuffData,
        SetupStaticGiftBoxContent,
        SetupStaticUnitPromotionData,
        SetupStaticLevelInfoData,
        SetupStaticRewardList,
        SetupStaticSkillLevelInfoData,
        SetupStaticPropsData,
        SetupStaticThemesData,
        SetupStaticSpellData,
        SetupStaticClassData,
        SetupStaticClassConfigData,
        SetupStaticAnimSetting,
        SetupStaticMountConfigData,
        SetupStaticRuleConfig,
        SetupstaticItemData,
        SetupweaponCraft,
        SetupstaticJewelryData,
        SetupmarqueeInfos,
        SetupactivityInfos,
        SetupavatarColors,
        SetupwebAnnoURLs,
        SetuploadingTips,
        SetupStaticMasterData,
        SetupStaticBattleRate,
        SetupStaticGuildLevelUp,
        SetupStaticGuildSetting,
        SetupStaticGuildAchievements,
        SetupStaticGuildBuildings,
        SetupStaticAchievementTitles,
        SetupStaticRaces,
        SetupStaticArenaDatas,
        SetupextIconsMap,
        SetupweaponDesignTable,
        SetupweaponLvUpDesignTable,
        SetupweaponCostDesignTable,
        SetupconstDesignTable,
        SetupguildDungeonDesignTable,
        SetupStaticGVGPageSettings,
        SetupinputConfig,
        SetupStaticExpeditionInfoObject,
        SetuploadScrCache,
        SetupStaticPlotReviewData,
        SetupStaticCorpsData,
        SetupStaticLegionFormationData,
        SetupStaticInhibitEffectData,
        SetupStaticLegionTrapData,
        SetupStaticLegionBuildings,
        SetupClassConfigBase,
        SetupParameterWarningData,
        SetupStaticUserProfileBackgroundData,
        SetupAvatarStyleData,
    ];

    /// <summary>Reads all tables at once.</summary>
    /// <returns>Whether all of them could be read; see <see cref="MasterDataProblem"/>.</returns>
    public bool SetupMasterData()
    {
        IEnumerator steps = SetupMasterDataCoroutine();
        while (steps.MoveNext())
        {
        }
        return MasterDataProblem is null;
    }

    /// <summary>Reads one table per frame and stops at the first unreadable one: see <see cref="MasterDataProblem"/>.</summary>
    public IEnumerator SetupMasterDataCoroutine()
    {
        MasterDataProblem = null;
        foreach (Callback setup in setupMasterDataDelegates)
        {
            try
            {
                setup();
            }
            catch (InvalidDataException problem)
            {
                Log.Error(problem.Message);
                MasterDataProblem = problem.Message;
                yield break;
            }
            yield return null;
        }
        // Drops tables that are read on first use, since that may have been before the newest files arrived.
        (battle, rates) = (null, null);
        Talents.Clear();
        QuestAreas.Clear();
        QuestObjectDatabase.Clear();
    }

    /// <summary>Passes the constants to the battle rules, once the tables are read.</summary>
    public void SetupConfig()
    {
        if (StaticRuleConfig is null)
            return;
        ruleConstants = new RuleConstants(StaticRuleConfig);
        foreach (string key in ruleConstants.Unreadable)
            Log.Error($"The rule {key} is not a number: {StaticRuleConfig[key]}");
    }

    /// <exception cref="InvalidDataException">The table is missing or unreadable.</exception>
    private static T Load<T>(string path)
        where T : class
    {
        if (!Json.TryRead(LoadText(path), out T? table, out string problem))
            throw Unreadable(path, problem);
        return table;
    }

    private static RowList<TRow> LoadRows<TRow>(string path, Func<TRow, int> idOf)
        where TRow : class => new(Load<TRow[]>(path), idOf);

    private static TTable LoadDesign<TTable>(string path, Func<string, TTable> parse)
    {
        try
        {
            return parse(LoadText(path));
        }
        catch (JsonException problem)
        {
            throw Unreadable(path, problem.Message);
        }
    }

    /// <summary>Reads an optional table.</summary>
    private static T? LoadOptional<T>(string path)
        where T : class => FileManager.LoadText("StaticData/" + path) == "" ? null : Load<T>(path);

    private static string LoadText(string path)
    {
        string text = FileManager.LoadText("StaticData/" + path);
        return text != "" ? text : throw Unreadable(path, "it is missing");
    }

    private static InvalidDataException Unreadable(string path, string problem) =>
        new($"The table StaticData/{path} cannot be read: {problem}");
}
