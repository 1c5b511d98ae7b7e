using System.Collections;
using Vellmarch.Engine;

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
        // Some tables are only read on first use, which may have been before the newest files arrived.
        World.Clear();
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
        Talents.Clear();
        QuestObjectDatabase.Clear();
    }

    /// <summary>Logs the constants of battles that cannot be read; they count as 0.</summary>
    public void SetupConfig()
    {
        foreach (string key in ruleConstants.Unreadable)
            Log.Error($"The rule {key} is not a number: {StaticRuleConfig![key]}");
    }
}
