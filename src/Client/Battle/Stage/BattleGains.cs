using Vellmarch.Battle;
using Vellmarch.Shared.Rules;

namespace Vellmarch.Client.Battle.Stage;

/// <summary>The rewards of a victory, as the result page shows them.</summary>
public sealed record BattleGains
{
    private const int HasFallen = 1, Unhurt = 2;

    /// <summary>The name of the stage.</summary>
    public string Stage { get; init; } = "";

    public int Turns { get; init; }

    public int Gold { get; init; }

    public IReadOnlyList<Find> Finds { get; init; } = [];

    /// <summary>The units that the player had before. Found again, they break a limit.</summary>
    public IReadOnlyCollection<int> Known { get; init; } = [];

    /// <summary>The bonus goals, and whether they were met.</summary>
    public IReadOnlyList<Goal> Bonuses { get; init; } = [];

    public IReadOnlyList<Lesson> Company { get; init; } = [];

    /// <summary>Whether no unit has fallen, which doubles the experience.</summary>
    public bool IsUnhurt { get; init; }

    /// <summary>The progress in the area; null for areas without rewards for it.</summary>
    public Share? Area { get; init; }

    /// <param name="IsSpecial">Whether it can be found only once: by the first victory or in a chest.</param>
    public readonly record struct Find(Goods Goods, bool IsSpecial);

    /// <summary>The experience that a unit has gained.</summary>
    /// <param name="Before">The level before, with the progress to the next one as its fraction.</param>
    public readonly record struct Lesson(int Unit, int Experience, float Before, float After);

    /// <param name="Promise">The next reward for progress in the area, in words.</param>
    public readonly record struct Share(float Before, float After, string Promise);

    /// <summary>Adds the gold and the finds of earlier waves. Equal finds are counted together.</summary>
    public BattleGains After(BattleGains? waves) => waves is null ? this : this with
    {
        Gold = waves.Gold + Gold,
        Finds =
        [
            .. waves.Finds.Concat(Finds).GroupBy(static find => (find.Goods.Kind, find.Goods.Id, find.IsSpecial)).Select(static alike =>
                new Find(new Goods(alike.Key.Kind, alike.Key.Id, alike.Sum(static find => find.Goods.Amount)), alike.Key.IsSpecial)),
        ],
    };

    /// <summary>The gold and the finds, which are kept until the last wave is won.</summary>
    public BattleGains ToLoot() => new() { Gold = Gold, Finds = Finds };

    /// <summary>Works out the rewards. Must be called before the victory changes the account.</summary>
    /// <param name="lowersLevels">Whether the team has fought below its level.</param>
    public static BattleGains Of(StageBattle battle, StageCache cache, UserDataObject account, bool lowersLevels)
    {
        (QuestObject quest, int difficulty) = (battle.quest, cache.difficulty);
        List<UnitObject> party = [.. (cache.userUnits?.GetValueOrDefault(account.UID ?? "") ?? [])
            .Select(id => ClientData.instance.GetUnit(id)).OfType<UnitObject>()];
        // A stage with several waves is cleared with the last one, and has the first reward of its first wave.
        (bool isChain, bool isLast) = (cache.ContinuousWaves is { Count: > 0 }, cache.ContinuousNowNumber >= cache.ContinuousWaves?.Count);
        IReadOnlyList<QuestObject> waves = StageAccess.WavesOf(QuestObject.GetQuestObjects(cache.region) ?? [quest], quest);
        bool isFirst = isChain == isLast && !account.QuestPassed(cache.region, waves[0].id, difficulty);
        IEnumerable<DropItem> first = isFirst && waves[0].firstRewards?.ElementAtOrDefault(difficulty) is { } reward
            ? ClientData.GetRewardInfo(reward)?.content ?? []
            : [];
        BattleReport report = battle.GetReport();
        IEnumerable<DropItem> chests = (cache.chest ?? []).Take(report.openedCount);
        int lowest = quest.levelBonusThres?.ElementAtOrDefault(difficulty) ?? 0;
        bool isLow = lowersLevels || party.TrueForAll(unit => unit.GetLv() <= lowest);
        bool isFast = report.turnCount <= quest.turnBonusThres?.ElementAtOrDefault(difficulty);

        // Hidden rewards are given with the last wave. For earlier waves, the rewards of met bonus goals are listed among the finds.
        IEnumerable<DropItem> more = !isChain ? []
            : isLast ? [.. cache.gainedInvisibleReward ?? [], .. cache.thisWaveInvisibleReward ?? []]
            : [.. lowest > 0 && isLow ? cache.levelBonus ?? [] : [], .. isFast ? cache.turnBonus ?? [] : []];
        List<Find> finds = [.. (cache.reward ?? []).Select(static drop => new Find(drop.Goods, false)), .. chests.Concat(first).Concat(more)
            .Select(static drop => new Find(drop.Goods, true))];

        bool isUnhurt = report.numNonEnemyDeath == 0;
        int share = cache.exp * (isUnhurt ? Unhurt : HasFallen) / Math.Max(1, party.Count);
        return new BattleGains
        {
            Stage = quest.Title, Turns = StageGoals.LastTurnOf(battle), IsUnhurt = isUnhurt,
            // All gold is counted together, wherever it was found.
            Gold = cache.gold + finds.Where(IsGold).Sum(static find => find.Goods.Amount),
            Finds = [.. finds.Where(static find => !IsGold(find))],
            Known = [.. (account.units ?? []).Select(static unit => unit.id)],
            // The bonus for low levels comes first, if there is one.
            Bonuses = [.. StageGoals.Of(quest, difficulty).Where(static goal => goal.Kind == GoalKind.Bonus)
                .Select((goal, i) => goal with { Met = (lowest > 0 && i == 0 ? isLow : isFast) ? Met.Yes : Met.No }), Unscathed(isUnhurt)],
            Company = party.ConvertAll(unit => Learn(unit, share)),
            Area = ShareOf(account, cache, isFirst ? waves.Count : 0),
        };
    }

    internal static Goal Unscathed(bool isUnhurt) =>
        new(GoalKind.Bonus, Caption.Get("Result_unhurt"), Caption.Get("Result_expTwice"), isUnhurt ? Met.Yes : Met.No);

    private static bool IsGold(Find find) => find.Goods.Kind == GoodsKind.Gold;

    /// <summary>Adds experience to a unit, up to the highest level that its kind and limit breaks allow.</summary>
    private static Lesson Learn(UnitObject unit, int experience)
    {
        int counts = Math.Clamp(unit.GetLevelExp(unit.GetMaxLv()) - unit.exp, 0, experience);
        return new Lesson(unit.id, counts, unit.GetRationalLv(unit.exp), unit.GetRationalLv(unit.exp + counts));
    }

    private static Share? ShareOf(UserDataObject account, StageCache cache, int cleared)
    {
        if (QuestGroupObject.GetQuestObjByID(cache.region)?.completionRewards is not { Count: > 0 } rewards)
            return null;
        float all = Math.Max(1, (QuestObject.GetQuestObjects(cache.region) ?? []).Sum(static stage => stage.levels?.Length ?? 0));
        float before = (account.questComplete?.GetValueOrDefault($"{cache.region}") is [var done, ..] ? done : 0) / all;
        (int percent, CompletionReward[] next) = rewards
            .Select(static one => (Percent: int.TryParse(one.Key.Split('%')[0], out int number) ? number : 0, one.Value))
            .Where(one => one.Percent > (int)(before * 100)).OrderBy(static one => one.Percent)
            .DefaultIfEmpty((0, [])).First();
        string promise = next.Length == 0 ? Caption.Get("Result_areaDone")
            : Caption.Get("Result_area", $"{percent}", next[0].Goods.Name, $"{next[0].amount}");
        return new Share(before, Math.Min(1, before + cleared / all), promise);
    }
}
