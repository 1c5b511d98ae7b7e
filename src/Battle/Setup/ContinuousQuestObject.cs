using Vellmarch.Battle.Rules;
using Vellmarch.Shared.Tables;
using Whereabouts = Vellmarch.Battle.UnitSaveData.Whereabouts;

namespace Vellmarch.Battle;

/// <summary>
/// A chain of stages ("waves") without a rest in between, and what the player's side keeps from one to the next. It is a plain record, so
/// that it can be stored beside a saved battle.
/// </summary>
public sealed class ContinuousQuestObject
{
    /// <summary>The stage number that marks the current wave as the last.</summary>
    public const int CONTINUIUS_QUEST_END = 5566;

    private const int NotOurs = -99;

    /// <summary>The kind of wave after which all units start afresh; only morale is kept.</summary>
    private const int FreshUnits = 2;

    public bool IsContinuousQuest { get; set; }

    public int ContinuousQuestWaveNumber { get; set; } = -1;

    /// <summary>The number of the current wave, from 1.</summary>
    public int QuestNowWave { get; set; } = -1;

    /// <summary>The area.</summary>
    public int SectionId { get; set; } = -1;

    /// <summary>The stages of the waves.</summary>
    public List<int> WaveIndex { get; set; } = [];

    /// <summary>Names by battle id: buffs may come from units that are no longer there.</summary>
    public Dictionary<int, string> BuffCasterDic { get; set; } = [];

    /// <summary>
    /// The player's side and its guests, with partners and other forms, as they were when the last wave was won. They refer to each other
    /// by their index in this list.
    /// </summary>
    public List<UnitSaveData> Units { get; set; } = [];

    /// <summary>The other players, whose units get their skill levels from here.</summary>
    public List<MultiPlayUserData> Others { get; set; } = [];

    /// <summary>Whether a wave is won and the next one has not begun yet.</summary>
    public bool isGoingNextWave { get; set; }

    /// <summary>How many of the player's own units have fallen so far, including revived ones.</summary>
    public int FallenCount { get; set; }

    public int MyTeamMorale { get; set; } = -1;

    public int FriendMorale { get; set; } = -1;

    public bool initContinuousQuest(int section, int waveNumber, int nowWave, List<int> waves)
    {
        if (IsContinuousQuest || waveNumber != waves.Count)
            return false;
        (IsContinuousQuest, SectionId, ContinuousQuestWaveNumber, QuestNowWave, WaveIndex) = (true, section, waveNumber, nowWave, waves);
        return true;
    }

    /// <summary>The stage after the current one; below 0 for a stage that is not the current wave.</summary>
    public int getNextContinuousQuest(int section, int stageId)
    {
        if (!IsContinuousQuest || section != SectionId || stageId != WaveIndex.ElementAtOrDefault(QuestNowWave - 1))
            return NotOurs;
        return QuestNowWave == ContinuousQuestWaveNumber ? CONTINUIUS_QUEST_END : WaveIndex[QuestNowWave];
    }

    [FixedName]
    public void updateContinuousQuest(int section, int stageId)
    {
        if (getNextContinuousQuest(section, stageId) != NotOurs)
            QuestNowWave++;
    }

    [FixedName]
    public int GetFirstWaveStageID() => WaveIndex is [var first, ..] ? first : -1;

    public bool isNotFirstWave() => IsContinuousQuest && QuestNowWave > 1;

    public bool isFinalWave() => QuestNowWave >= ContinuousQuestWaveNumber;

    [FixedName]
    public bool isNeedConsumeAP() => !IsContinuousQuest || QuestNowWave == 1;

    [FixedName]
    public string getWaveRate() => $"{QuestNowWave}/{ContinuousQuestWaveNumber}";

    /// <summary>The name of the unit that gave a buff; empty when it is unknown.</summary>
    public string findCasterName(int id) => BuffCasterDic.GetValueOrDefault(id, "");

    /// <summary>Stores what is kept from a won wave.</summary>
    /// <param name="battle">The wave.</param>
    /// <param name="saveType">Its kind, as its quest names it.</param>
    /// <param name="names">The names of all units that took part, by battle id.</param>
    public void saveContinuousQuestData(StageBattle battle, int saveType, IReadOnlyDictionary<int, string> names)
    {
        (isGoingNextWave, FallenCount) = (true, battle.numNonEnemyDeath);
        (MyTeamMorale, FriendMorale) = (battle.GetMorale((int)GameState.Turn.Player), battle.GetMorale((int)GameState.Turn.Guest));
        if (saveType == FreshUnits)
            return;
        Others = battle.Settings.playerData[Math.Min(1, battle.Settings.playerData.Count)..];
        Units = battle.SaveUnits(static unit => unit is { isProp: false, Side: GameState.Turn.Player or GameState.Turn.Guest });
        foreach (UnitSaveData unit in Units)
        {
            if (unit.where == Whereabouts.Field)
                reviseUnitData(battle, unit);
            else if (unit.where == Whereabouts.Before)
                unit.changeCDTime = Math.Max(0, unit.changeCDTime - 1);
            else if (unit.where == Whereabouts.Fallen)
                unit.progress = null;
        }
        foreach ((int id, string name) in names)
            BuffCasterDic.TryAdd(id, name);
    }

    /// <summary>The morale of a side when the next wave begins; the stage limits how much is kept.</summary>
    public int GetMorale(GameState.Turn side, int inherit) =>
        Math.Max(0, Math.Min(inherit, side == GameState.Turn.Player ? MyTeamMorale : FriendMorale));

    /// <summary>The waves of an area by their level number.</summary>
    public static Dictionary<int, List<int>> GetCQWavesIndex(IEnumerable<QuestObject> area) =>
        area.Where(static quest => quest.continuous > 0).GroupBy(static quest => quest.continuousLevelNumber, static quest => quest.id)
            .ToDictionary(static level => level.Key, static level => level.ToList());

    /// <summary>Counts one turn between the waves, and makes turns count from the first one of the next wave.</summary>
    private static void reviseUnitData(StageBattle battle, UnitSaveData data)
    {
        Unit unit = battle.Units.Find(unit => unit.UniqueBattleFieldID == data.UniqueBattleFieldID)!;
        int now = battle.gameState.Now;
        if (unit._revertChange is not null)
            data.changeCount++;
        data.mapSkillCoolDown = data.mapSkillCoolDown.ConvertAll(static count => count with { Value = Math.Max(0, count.Value - 1) });
        data.changeCDTime = Math.Max(0, data.changeCDTime - 1);
        if (data.chasePoint == 0)
            data.chasePoint = unit.maxChasePoint;
        (data.activated, data.progress) = (false, null);

        List<UnitSaveData.EquippedBuffData> kept = [];
        foreach ((EquippedBuff buff, UnitSaveData.EquippedBuffData saved) in unit.buffs.Zip(data.buffs))
        {
            bool isEndless = buff.durationTurns <= 0;
            if (!isEndless && battle.Rules.TurnsLeft(unit, buff, Dice.OnlyCertain) <= 1)
                continue;
            saved.activationTurn = isEndless ? 1 : buff.activationTurn - now;
            kept.Add(saved);
        }
        data.buffs = kept;
    }
}
