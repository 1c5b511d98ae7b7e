using Vellmarch.Battle;

namespace Vellmarch.Client.Battle.Stage;

/// <summary>Stages in several waves: the units keep their state from wave to wave, and fallen ones are not revived.</summary>
public sealed partial class SceneController
{
    private bool IsWave => Opened?.ContinuousWaves is { Count: > 0 };

    private IEnumerator GoToNextWave(StageCache next, BattleGains gains)
    {
        ContinuousQuestObject chain = Visit.Waves ?? new ContinuousQuestObject();
        chain.initContinuousQuest(Visit.Area, next.ContinuousWaves!.Count, next.ContinuousNowNumber - 1, next.ContinuousWaves);
        chain.QuestNowWave = next.ContinuousNowNumber;
        chain.saveContinuousQuestData(
            Battle, Battle.quest.continuous,
            figures.Values.ToDictionary(static one => one.Unit.ID, static one => Caption.GetUnitName(one.Unit.UnitID)));
        Visit = Visit with { Stage = next.questID, Waves = chain, WaveGains = gains.ToLoot() };
        ClientData.instance.stageCache = next;
        Save();
        Hud.Tell(Caption.Get("Battle_nextWave", $"{next.ContinuousNowNumber}", $"{next.ContinuousWaves.Count}"));
        yield return Wait.Seconds(1.5f);
        StageRoad.Enter(Visit);
    }
}
