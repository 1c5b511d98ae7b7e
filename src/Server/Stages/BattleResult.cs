using Vellmarch.Battle;
using Vellmarch.Server.Accounts;
using Vellmarch.Server.Guilds;
using Vellmarch.Server.Players;
using Vellmarch.Server.Titles;
using Vellmarch.Shared;
using Vellmarch.Shared.Account;
using Vellmarch.Shared.Rules;
using Vellmarch.Shared.Tables;

namespace Vellmarch.Server.Stages;

/// <summary>The end of a battle, as the client reports it.</summary>
public abstract class BattleResult(Requests.BattleResult asked) : Command
{
    public const string NoStage = "error_NoStage";

    /// <summary>The reply when there is nothing more to do.</summary>
    protected const string Settled = "{}";

    /// <summary>The shortest time in which a battle can be won, in seconds.</summary>
    private const int Shortest = 5;

    /// <summary>The battle as the server has replayed it, and the number of its stage.</summary>
    private (int Stage, StageBattle Battle)? seen;

    public bool IsWon => asked.result == "true";

    /// <summary>Whether the player wants to restart the same stage.</summary>
    protected bool IsRetry => asked.retry == "true";

    /// <summary>The end of the battle in the server's replay; null when it could not be replayed, or did not have to be.</summary>
    public StageBattle? Seen => seen?.Battle;

    /// <summary>Replays the battle if its outcome counts.</summary>
    public override async Task Prepare(Glance glance)
    {
        if (IsRetry || asked.orders is not { } orders)
            return;
        seen = await Replay(
            glance, orders, call => FindStage(call) is not null && (IsWon || CountsDefeats(call.Own<OpenStage>())));
        if (IsWon && Seen?.HasWon == false)
            seen = null;
    }

    /// <summary>Replays the player's current battle.</summary>
    /// <param name="counts">Whether its outcome counts.</param>
    /// <returns>The number of its stage, and the battle at its end; null when it does not count or cannot be replayed.</returns>
    public static async Task<(int Stage, StageBattle Battle)?> Replay(Glance glance, string orders, Func<Call, bool> counts) =>
        await glance.At(call => counts(call) ? ClaimOf(call) : null) is { } begun
            && await glance.Server.Referee.Check(begun.Claim, orders) is { } end ? (begun.Stage, end) : null;

    /// <summary>The player's current stage. Battles that were fought elsewhere are refused, and victories that don't hold.</summary>
    protected StageCache JudgedStage(Call call)
    {
        StageCache? stage = FindStage(call);
        Refusal.Unless(stage != null, NoStage);
        // The victory of the others is none of a player who has left them.
        if (seen?.Stage != stage.id || Seen?.HasLeft(call.UID) == true)
            seen = null;
        if (IsWon && Seen is null && !IsBelieved(call, stage))
        {
            call.Server.Referee.NoteRefusal(call.UID, asked.areaID, asked.areaProgress);
            throw new Refusal("error_NotWon");
        }
        return stage;
    }

    /// <summary>Whether a victory counts although it was not replayed.</summary>
    private bool IsBelieved(Call call, StageCache stage) =>
        call.Server.BelievesVictories || ((stage.setup is null || !HasOurRules(call)) && IsPossible(call));

    private StageCache? FindStage(Call call) => call.Player.Account.stageCache is { } stage
        && stage.region == asked.areaID && stage.questID == asked.areaProgress ? stage : null;

    /// <summary>The player's current battle and the number of its stage; null when it cannot be replayed.</summary>
    private static (int Stage, Referee.Claim Claim)? ClaimOf(Call call) =>
        call.Player.Account.stageCache is { setup: { } setup } stage && HasOurRules(call) && call.Own<OpenStage>() is var open
            && BattleMode.Of(open).Complete(call, open, new(Row(call, stage), setup, stage.paid.tries, open.events)) is { } claim
            ? (stage.id, claim)
            : null;

    private static bool CountsDefeats(OpenStage open) => BattleMode.Of(open).CountsDefeats(open);

    /// <summary>Whether the battle was set up by the current version of tables and program.</summary>
    public static bool HasOurRules(Call call) => call.Own<OpenStage>().rules == call.Server.Referee.Rules.OfBattles;

    /// <summary>
    /// Whether the result is plausible, for battles that cannot be replayed. One that begins later than now began while the server's clock
    /// was ahead.
    /// </summary>
    private bool IsPossible(Call call) =>
        call.Own<OpenStage>() is { isPaid: true } open && asked.turnCount > 0 && call.Now.Seconds - open.begun is < 0 or >= Shortest;

    public static QuestObject Row(Call call, StageCache stage) => call.Tables.Stage(stage.region, stage.questID)
        ?? throw new InvalidDataException($"There is no stage {stage.questID} in area {stage.region}.");

    /// <summary>
    /// Takes the skills and items that were used in a battle for the guild. It counts before its end is reported, or even without that.
    /// </summary>
    internal static void UseUp(Call call, StageBattle battle)
    {
        OpenStage open = call.Own<OpenStage>();
        StageCache stage = call.Player.Account.stageCache!;
        UseUpSkills(call, battle);
        foreach ((ObjectContainer skill, int used) in SkillsUsed(call, battle))
            open.skillsTaken[skill.id] = used;
        PayForItems(call, stage, battle);
        // What is paid here is not paid again with the end of the battle.
        foreach ((ObjectContainer item, int used) in ItemsUsed(call, battle))
            stage.paid.items[item.id] += used;
        open.isUsedUp = true;
    }

    /// <summary>Removes the skills that were used in battle. The log can only remove copies, never add any.</summary>
    protected void UseUpSkills(Call call)
    {
        if (Seen is { } battle)
        {
            UseUpSkills(call, battle);
            return;
        }
        if (call.Own<OpenStage>().isUsedUp || !Json.TryRead(asked.skillLog, out List<ObjectContainer>? left))
            return;
        foreach (ObjectContainer skill in call.Player.Account.skills ?? [])
        {
            ObjectContainer? now = left.Find(entry => entry.id == skill.id);
            if (skill.num != ObjectContainer.Unlimited && now is { num: >= 0 } && now.num < skill.num)
                skill.num = now.num;
        }
    }

    private static void UseUpSkills(Call call, StageBattle battle)
    {
        Dictionary<int, int> taken = call.Own<OpenStage>().skillsTaken;
        foreach ((ObjectContainer brought, int all) in SkillsUsed(call, battle))
        {
            int used = all - taken.GetValueOrDefault(brought.id);
            if (used <= 0 || brought.num == ObjectContainer.Unlimited)
                continue;
            ObjectContainer? skill = call.Player.Account.skills?.Find(entry => entry.id == brought.id);
            // Copies may have come or gone since the battle began.
            Refusal.Unless(skill?.num is ObjectContainer.Unlimited || skill?.num >= used, "error_NotEnough_skill");
            if (skill.num != ObjectContainer.Unlimited)
                skill.num -= used;
        }
    }

    /// <summary>Takes the items that units used in battle, unless they were already taken during it.</summary>
    private static void PayForItems(Call call, StageCache stage, StageBattle battle)
    {
        Dictionary<int, int> paid = stage.paid.items;
        foreach ((ObjectContainer item, int used) in ItemsUsed(call, battle))
        {
            int owed = used - paid.GetValueOrDefault(item.id);
            paid[item.id] = Math.Max(0, -owed);
            call.Player.Take(Goods.Item(item.id, Math.Max(0, owed)));
        }
    }

    /// <summary>The skills that the player has brought into a battle, with the number used there.</summary>
    private static IEnumerable<(ObjectContainer Brought, int Used)> SkillsUsed(Call call, StageBattle battle)
    {
        List<ObjectContainer> rest = battle.GetReport(call.UID).skillLog;
        return (battle.Settings.playerData.Find(player => player.UID == call.UID)?.skillNumList ?? [])
            .Select(skill => (skill, skill.num - (rest.Find(entry => entry.id == skill.id)?.num ?? skill.num)));
    }

    /// <summary>The same for items.</summary>
    private static IEnumerable<(ObjectContainer Brought, int Used)> ItemsUsed(Call call, StageBattle battle)
    {
        List<ObjectContainer> rest = battle.GetReport(call.UID).itemLog;
        return (battle.Settings.playerData.Find(player => player.UID == call.UID)?.itemNumList ?? [])
            .Select(item => (item, item.num - rest.Find(entry => entry.id == item.id)!.num));
    }

    /// <summary>Gives the rewards of a victory.</summary>
    /// <param name="isFinal">Only the last of several waves brings experience.</param>
    protected void Win(Call call, StageCache stage, bool isFinal)
    {
        ConfirmCreateStage.Pay(call);
        Newcomer.Unmark(call, call.UID);
        if (Seen is { } battle)
            PayForItems(call, stage, battle);
        Player player = call.Player;
        QuestObject row = Row(call, stage);
        List<UnitObject> party = [.. (stage.userUnits?.GetValueOrDefault(call.UID) ?? []).Select(player.Unit).OfType<UnitObject>()];

        Victory victory = Seen is { } end ? new(end.gameState.TurnCount, end.numNonEnemyDeath, end.OpenedChest)
            : new(asked.turnCount, asked.numNonEnemyDeath, asked.openedCount);
        Spoils won = Spoils.Of(stage, row, victory, party.ConvertAll(player.LevelOf), call.Own<OpenStage>().lowersLevels);
        player.Give(Goods.Gold(stage.gold));
        player.Give(stage.reward ?? []);
        player.Give(won.Chests);
        if (won.IsLow)
            player.Give(stage.levelBonus ?? []);
        if (won.IsFast)
            player.Give(stage.turnBonus ?? []);

        if (isFinal)
            party.ForEach(unit => player.AddExperience(unit, won.Experience));
        // Weapons learn where their bearers do: a stage that was only held again costs almost nothing.
        if (stage.exp > 0)
            party.ForEach(unit => player.TrainWeapons(unit, row.levels.At(stage.difficulty)));
        if (call.Own<OpenStage>().IsOf(row.playLogType, player))
            player.NotePlay(row.playLogKey, row.playLogType);
        if (isFinal)
            Victories.Note(call, stage);
        GuildPoints.Earn(call, stage.cost);
    }

    /// <summary>Passes the result to the battle's mode.</summary>
    protected void Conclude(Call call, StageCache stage)
    {
        OpenStage open = call.Own<OpenStage>();
        BattleMode.Of(open).End(call, stage, open, this);
    }
}

/// <summary>Ends a battle: a victory is rewarded, a defeat can be tried again for a gem.</summary>
public sealed class CommitBattleResult(Requests.CommitBattleResult asked) : BattleResult(asked)
{
    public override object Run(Call call)
    {
        UserDataObject account = call.Player.Account;
        // Leaving a stage that was not opened here, such as a test in the stage editor, changes nothing.
        if (!IsWon && (account.stageCache is null || asked.areaID < 0))
            return Settled;
        StageCache stage = JudgedStage(call);
        if (!IsWon && IsRetry)
        {
            OpenStage open = call.Own<OpenStage>();
            // In a raid, the host pays for everybody.
            Refusal.Unless((Row(call, stage).miscFlag & QuestObject.MiscFlag.NoRetry) == 0 && open.kind != BattleKind.Raid);
            // A try that was paid for is still there if the game was closed before it began.
            if ((asked.tries ?? stage.paid.tries) >= stage.paid.tries)
            {
                call.Player.Take(Goods.Gem(StageCost.OfRetry));
                stage.paid.tries++;
            }
            return call.Player.Document;
        }
        // Only counts the skills of the last attempt, since a retry returns those used before.
        UseUpSkills(call);
        if (IsWon && BattleMode.Of(call.Own<OpenStage>()).IsRewarded(call, stage))
            Win(call, stage, isFinal: Waves.IsLast(stage));
        // A battle that never began has no outcome.
        if (call.Own<OpenStage>().isPaid)
            Conclude(call, stage);
        if (stage.ContinuousWaves is { Count: > 0 })
            call.Player.Give(stage.gainedInvisibleReward ?? []);
        account.stageCache = null;
        return Settled;
    }
}

/// <summary>Ends one of several waves with a victory, and begins the next.</summary>
public sealed class CommitCQBattleResult(Requests.CommitCQBattleResult asked) : BattleResult(asked)
{
    public override object Run(Call call)
    {
        StageCache stage = JudgedStage(call);
        Refusal.Unless(IsWon && stage.ContinuousWaves is { Count: > 0 });
        UseUpSkills(call);
        bool isLast = Waves.IsLast(stage);
        Win(call, stage, isLast);
        Conclude(call, stage);
        if (!isLast)
            return call.Player.Account.stageCache = Waves.Next(call, stage, Seen);
        call.Player.Give([.. stage.gainedInvisibleReward ?? [], .. stage.thisWaveInvisibleReward ?? []]);
        call.Player.Account.stageCache = null;
        return Settled;
    }
}
