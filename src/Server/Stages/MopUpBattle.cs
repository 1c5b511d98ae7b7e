using Vellmarch.Server.Players;
using Vellmarch.Shared;
using Vellmarch.Shared.Account;
using Vellmarch.Shared.Rules;
using Vellmarch.Shared.Tables;
using ConstID = Vellmarch.Shared.Tables.ConstDesignTable.ConstID;

namespace Vellmarch.Server.Stages;

public sealed class MopUpBattle(Requests.MopUpBattle asked) : Command
{
    public override object Run(Call call)
    {
        Player player = call.Player;
        QuestObject stage = StageRules.Enter(call, asked.area, asked.quest, asked.difficulty);
        bool isCleared = player.Account.QuestPassed(asked.area, asked.quest, asked.difficulty);
        Refusal.Unless(asked.count > 0 && stage.canMopUp && isCleared, "error_CannotMopUp");
        string key = QuestObject.QuickClearKey(asked.area, asked.quest);
        int limit = stage.mopUpLimit, done = player.CountPlays(key);
        // A battle that has begun counts with its victory.
        bool isOpen = call.Own<OpenStage>() is { isPaid: true } begun && begun.IsOf(stage.playLogType, player)
            && player.Account.stageCache is { } open && BattleResult.Row(call, open).playLogKey == stage.playLogKey;
        int plays = stage.RestDailyTimes(player.CountPlays(stage.playLogKey) + (isOpen ? 1 : 0));
        Refusal.Unless((limit <= 0 || asked.count <= limit - done) && (plays < 0 || asked.count <= plays), StageRules.NoPlays);
        int cost = StageRules.Cost(call, stage, asked.area) * asked.count;
        Refusal.Unless(asked.agreed < 0 || cost <= asked.agreed, Requests.Request.CostsMore);
        player.Take(Goods.Item(
            call.Tables.Constant(ConstID.MopUpItemID), call.Tables.Constant(ConstID.MopUpItemAmount) * asked.count));
        player.SpendActionPoints(cost);
        player.NotePlay(key, EndTimeType.NextDay, asked.count);
        player.NotePlay(stage.playLogKey, stage.playLogType, asked.count);

        // As in a battle, units without a place take no part and gain no experience.
        List<UnitObject> party = [.. asked.units.Distinct().Take(stage.PlacesForTeam).Select(player.OwnUnit)];
        player.Heed(player.Account.WhyNotSetOut(party.Select(static unit => unit.id)));
        int lesson = stage.QuickLesson(asked.difficulty, asked.units);
        List<Given> found = [];
        for (int i = 0; i < asked.count; i++)
        {
            // No stage is opened for it: a battle that is still open keeps its dice.
            OpenStage.Roll run = OpenStage.Roll.Make(call, asked.area, stage.id, asked.difficulty);
            found.AddRange(player.Give(Goods.Gold(stage.rewardGolds.At(asked.difficulty))));
            found.AddRange(player.Give([.. run.reward, .. run.chest]));
            party.ForEach(unit => player.AddExperience(unit, lesson));
        }
        return new Requests.MopUpBattle.Answer("", Together(found));
    }

    /// <summary>Combines equal goods from several runs.</summary>
    private static List<LotteryResponseData> Together(List<Given> found) =>
    [
        .. found.GroupBy(static given => given with { Goods = given.Goods with { Amount = 0 } }).Select(static same =>
            (same.Key with { Goods = same.Key.Goods with { Amount = same.Sum(static given => given.Goods.Amount) } }).Reply),
    ];
}

public sealed class MopUpLimit(Requests.MopUpLimit asked) : Command
{
    public override object Run(Call call) =>
        new Requests.MopUpLimit.Answer(call.Player.CountPlays(QuestObject.QuickClearKey(asked.area, asked.quest)));
}
