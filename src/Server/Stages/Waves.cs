using Vellmarch.Battle;
using Vellmarch.Shared.Account;
using Vellmarch.Shared.Rules;
using Vellmarch.Shared.Tables;

namespace Vellmarch.Server.Stages;

/// <summary>Chains of stages without a rest in between: the player pays for the first one only.</summary>
public static class Waves
{
    public static void Begin(Call call, QuestObject stage, int area, StageCache cache)
    {
        List<int> waves = [.. StageAccess.WavesOf(call.Tables.Stages(area), stage).Select(static wave => wave.id)];
        (cache.ContinuousLevelNumber, cache.ContinuousNowNumber, cache.ContinuousWaves) = (stage.continuousLevelNumber, 1, waves);
    }

    public static bool IsLast(StageCache cache) =>
        cache.ContinuousWaves is not { Count: > 0 } waves || cache.ContinuousNowNumber >= waves.Count;

    /// <summary>The stage of the next wave, which costs nothing.</summary>
    /// <param name="call">The player who has won.</param>
    /// <param name="won">The wave that was won.</param>
    /// <param name="battle">The end of that wave, from which the units continue; null when the server has not replayed it.</param>
    public static StageCache Next(Call call, StageCache won, StageBattle? battle)
    {
        int id = won.ContinuousWaves![won.ContinuousNowNumber];
        QuestObject stage = call.Tables.Stages(won.region).First(row => row.id == id);
        StageCache next = BattleMode.MakePaid(call, stage, won.region, won.difficulty, won.userUnits ?? []);
        next.ContinuousLevelNumber = won.ContinuousLevelNumber;
        next.ContinuousNowNumber = won.ContinuousNowNumber + 1;
        next.ContinuousWaves = won.ContinuousWaves;
        (next.paid.lunch, next.paid.items) = (won.paid.lunch, won.paid.items);
        next.gainedInvisibleReward = [.. won.gainedInvisibleReward ?? [], .. won.thisWaveInvisibleReward ?? []];
        if (battle is not null)
            StageLayout.Write(call, stage, next, StageLayout.PartyOf(call, stage, next) with { wave = Carry(battle, next) });
        return next;
    }

    private static ContinuousQuestObject Carry(StageBattle battle, StageCache next)
    {
        ContinuousQuestObject chain = new();
        chain.initContinuousQuest(next.region, next.ContinuousWaves!.Count, next.ContinuousNowNumber, next.ContinuousWaves);
        chain.saveContinuousQuestData(battle, battle.quest.continuous, new Dictionary<int, string>());
        return chain;
    }
}
