using Vellmarch.Battle;
using static Vellmarch.Skin.Numbers;

namespace Vellmarch.Client.Battle.Stage;

/// <summary>Stages in several waves: the units keep their state from wave to wave, and fallen ones are not revived.</summary>
public sealed partial class SceneController
{
    /// <summary>Whether waves of the open stage are won already. What they have hidden away comes with the end of the battle.</summary>
    internal static bool HasWonWaves => ClientData.instance.stageCache is { ContinuousNowNumber: > 1 };

    /// <param name="gains">What the last wave has brought.</param>
    /// <param name="loot">What all waves have brought.</param>
    internal IEnumerator GoToNextWave(StageCache next, BattleGains gains, BattleGains loot)
    {
        Visit = AfterWave(Visit, Battle, next) with
        {
            WaveGains = loot, PlaysItself = Visit.PlaysItself && IsAuto, PlaysOn = IsAuto,
        };
        ClientData.instance.stageCache = next;
        Save();
        yield return Ending.ShowWave(gains);
        yield return ClearEvent();
        StageRoad.Enter(Visit);
    }

    /// <summary>
    /// Keeps what the waves won so far have brought, for a battle that is given up. The lobby tells it, since a defeat has no result page.
    /// </summary>
    /// <param name="gains">The rewards of the waves before the one that is given up.</param>
    internal static void NoteLoot(BattleGains? gains)
    {
        if (!HasWonWaves || ClientData.instance.stageCache is not { } cache)
            return;
        Goods[] loot =
        [
            Goods.Gold(gains?.Gold ?? 0),
            .. (gains?.Finds ?? []).Select(static find => find.Goods),
            .. (cache.gainedInvisibleReward ?? []).Select(static drop => drop.Goods),
        ];
        // Former versions have saved finds of nothing after a wave.
        IEnumerable<string> finds = loot.Where(static goods => goods.Amount > 0)
            .GroupBy(static goods => goods.Name, static goods => goods.Amount)
            .Select(static alike => $"\n{alike.Key} x {Written(alike.Sum())}");
        ClientData.instance.cqInvisibleRewardText =
            Caption.Get("ContinuousQuestInvisibleRewardText", $"{cache.ContinuousNowNumber - 1}") + string.Concat(finds);
    }

    /// <summary>The next wave, with the units as they were at the end of the last one.</summary>
    private static StageVisit AfterWave(StageVisit visit, StageBattle won, StageCache next)
    {
        ContinuousQuestObject chain = visit.Waves ?? new ContinuousQuestObject();
        chain.initContinuousQuest(visit.Area, next.ContinuousWaves!.Count, next.ContinuousNowNumber - 1, next.ContinuousWaves);
        chain.QuestNowWave = next.ContinuousNowNumber;
        chain.saveContinuousQuestData(
            won, won.quest.continuous,
            won.Units.Concat(won.DeadUnits).Concat(won.CurrentTurnDeadUnits).DistinctBy(static unit => unit.UniqueBattleFieldID)
                .ToDictionary(static unit => unit.UniqueBattleFieldID, won.NameOf));
        return visit with { Stage = next.questID, Waves = chain };
    }
}
