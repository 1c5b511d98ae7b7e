using Vellmarch.Battle;
using Vellmarch.Shared.Rules;

namespace Vellmarch.Client.Battle.Stage;

/// <summary>The rewards of a victory, as the result page shows them.</summary>
public sealed record BattleGains
{
    /// <summary>The name of the stage.</summary>
    public string Stage { get; init; } = "";

    /// <summary>The wave after which others follow; null at the end of a battle.</summary>
    public Part? Wave { get; init; }

    /// <summary>The turn in which the last try was won.</summary>
    public int Turns { get; init; }

    /// <summary>How often the battle was lost before.</summary>
    public int Retries { get; init; }

    public int Gold { get; init; }

    public IReadOnlyList<Find> Finds { get; init; } = [];

    /// <summary>
    /// What becomes of each companion among the finds, as a caption: they join, open a limit, or wait in a parcel until there is a bed.
    /// </summary>
    public IReadOnlyDictionary<int, string> Companions { get; init; } = new Dictionary<int, string>();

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
    /// <param name="IsGrown">Whether the unit is as far now as its kind and limit allow.</param>
    public readonly record struct Lesson(int Unit, int Experience, float Before, float After, bool IsGrown = false);

    /// <summary>One of several waves, counted from 1.</summary>
    public readonly record struct Part(int Number, int All);

    /// <param name="Promise">The next reward for progress in the area, in words.</param>
    public readonly record struct Share(float Before, float After, string Promise);

    /// <summary>The stage, and how it was won.</summary>
    public string InShort() => Wave is { } wave ? Caption.Get("Result_noteWave", Stage, $"{wave.Number}", $"{wave.All}") : Retries switch
    {
        0 => Caption.Get(IsUnhurt ? "Result_noteUnhurt" : "Result_note", Stage, $"{Turns}"),
        1 => Caption.Get("Result_noteSecond", Stage),
        _ => Caption.Get("Result_noteLater", Stage, $"{Retries + 1}"),
    };

    /// <summary>The action points for new levels of the player's own figure.</summary>
    public int CountOil() => Refill.ForLevel * Company.Where(static one => UnitDataObject.IsMyMainUnit(one.Unit))
        .Sum(static one => (int)one.After - (int)one.Before);

    /// <summary>Adds the gold and the finds of earlier waves.</summary>
    public BattleGains After(BattleGains? waves)
    {
        if (waves is null)
            return this;
        return this with
        {
            Gold = waves.Gold + Gold, Finds = Together(waves.Finds.Concat(Finds)),
            Companions = waves.Companions.Concat(Companions).DistinctBy(static one => one.Key).ToDictionary(),
        };
    }

    /// <summary>The gold and the finds, which are kept until the last wave is won.</summary>
    public BattleGains ToLoot() => new() { Gold = Gold, Finds = Finds, Companions = Companions };

    /// <summary>A victory without rewards.</summary>
    public static BattleGains Of(StageBattle battle) => new()
    {
        Stage = battle.quest.Title, Turns = StageGoals.LastTurnOf(battle), Retries = battle.Retries,
        IsUnhurt = battle.numNonEnemyDeath == 0,
    };

    /// <summary>Works out the rewards. Must be called before the victory changes the account.</summary>
    /// <param name="lowersLevels">Whether the team has fought below its level.</param>
    public static BattleGains Of(StageBattle battle, StageCache cache, UserDataObject account, bool lowersLevels)
    {
        (QuestObject quest, int difficulty) = (battle.quest, cache.difficulty);
        List<UnitObject> party = PartyOf(cache, account);
        // A stage with several waves is cleared with the last one, and has the first reward of its first wave.
        Part? wave = cache.ContinuousWaves?.Count > cache.ContinuousNowNumber
            ? new Part(cache.ContinuousNowNumber, cache.ContinuousWaves.Count) : null;
        IReadOnlyList<QuestObject> waves = StageAccess.WavesOf(QuestObject.GetQuestObjects(cache.region) ?? [quest], quest);
        bool isFirst = wave is null && !account.QuestPassed(cache.region, waves[0].id, difficulty);
        IEnumerable<DropItem> first = isFirst && waves[0].firstRewards?.ElementAtOrDefault(difficulty) is { } reward
            ? ClientData.GetRewardInfo(reward)?.content ?? []
            : [];
        Spoils won = Spoils.Of(
            cache, quest, new Victory(battle.gameState.TurnCount, battle.numNonEnemyDeath, battle.OpenedChest),
            party.ConvertAll(static unit => unit.GetLv()), lowersLevels);
        // Experience comes with the last wave, and so does what doubles it.
        if (wave is not null)
            won = won with { Experience = 0 };

        // Hidden rewards are given with the last wave. For earlier waves, the rewards of met bonus goals are listed among the finds.
        IEnumerable<DropItem> more = cache.ContinuousWaves is not { Count: > 0 } ? []
            : wave is null ? [.. cache.gainedInvisibleReward ?? [], .. cache.thisWaveInvisibleReward ?? []]
            : [.. won.IsLow ? cache.levelBonus ?? [] : [], .. won.IsFast ? cache.turnBonus ?? [] : []];
        List<Find> finds =
        [
            .. (cache.reward ?? []).Select(static drop => new Find(drop.Goods, false)),
            .. won.Chests.Concat(first).Concat(more).Select(static drop => new Find(drop.Goods, true)),
        ];

        return Of(battle) with
        {
            // All gold is counted together, wherever it was found.
            Gold = cache.gold + finds.Where(IsGold).Sum(static find => find.Goods.Amount),
            Finds = Together(finds.Where(static find => !IsGold(find))),
            Companions = finds.Where(static find => find.Goods.Kind == GoodsKind.Unit).Select(static find => find.Goods.Id).Distinct()
                .ToDictionary(static unit => unit, unit => WelcomeOf(unit, account)),
            Bonuses = [.. StageGoals.BonusesOf(quest, difficulty, won)],
            Company = party.ConvertAll(unit => Learn(unit, won.Experience)),
            Area = wave is null ? ShareOf(account, cache, isFirst ? waves.Count : 0) : null,
            Wave = wave,
        };
    }

    /// <summary>The player's own companions among those who have set out.</summary>
    public static List<UnitObject> PartyOf(StageCache cache, UserDataObject account) =>
        [.. (cache.userUnits?.GetValueOrDefault(account.UID ?? "") ?? []).Select(ClientData.instance.GetUnit).OfType<UnitObject>()];

    private static string WelcomeOf(int unit, UserDataObject account) =>
        account.RoomFor(Goods.Unit(unit), ClientData.Tables.World) == 0 ? "gacha_inGift"
        : account.FindCompanion(unit, ClientData.Tables.World) is null ? "Result_joins" : "Reward_limit";

    /// <summary>Counts equal finds together, without the nameless ones that former versions have saved after a wave.</summary>
    private static IReadOnlyList<Find> Together(IEnumerable<Find> finds) =>
    [
        .. finds.Where(static find => find.Goods.Amount > 0).GroupBy(static find => (find.Goods.Kind, find.Goods.Id))
            .Select(static alike => new Find(
                new Goods(alike.Key.Kind, alike.Key.Id, alike.Sum(static find => find.Goods.Amount)),
                alike.Any(static find => find.IsSpecial))),
    ];

    private static bool IsGold(Find find) => find.Goods.Kind == GoodsKind.Gold;

    /// <summary>Adds experience to a unit, up to the highest level that its kind and limit breaks allow.</summary>
    private static Lesson Learn(UnitObject unit, int experience)
    {
        int room = Math.Max(0, unit.GetLevelExp(unit.GetMaxLv()) - unit.exp), counts = Math.Min(room, experience);
        return new Lesson(unit.id, counts, unit.GetRationalLv(unit.exp), unit.GetRationalLv(unit.exp + counts), IsGrown: counts == room);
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
            : Caption.Get("Result_area", $"{percent}", string.Join(", ", next.Select(static one => one.Goods.AsPrice)));
        return new Share(before, Math.Min(1, before + cleared / all), promise);
    }
}
