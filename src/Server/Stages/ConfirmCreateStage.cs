using Vellmarch.Server.Players;
using Vellmarch.Shared.Account;
using Vellmarch.Shared.Tables;

namespace Vellmarch.Server.Stages;

public sealed class ConfirmCreateStage : Command
{
    public override object Run(Call call)
    {
        Refusal.Unless(call.Player.Account.stageCache != null, BattleResult.NoStage);
        Pay(call);
        return "ok";
    }

    internal static void Pay(Call call)
    {
        OpenStage open = call.Own<OpenStage>();
        if (open.isPaid)
            return;
        (open.isPaid, open.begun, open.day, open.week) = (true, call.Now.Seconds, call.Player.TodayText, call.Player.Week);
        Player player = call.Player;
        StageCache stage = player.Account.stageCache!;
        open.rolls.Remove(OpenStage.PlaceOf(stage.region, stage.questID, stage.difficulty));
        player.SpendActionPoints(stage.cost);
        open.price.ForEach(price => player.Take(price.Goods));
        BattleMode.Of(open).Pay(call, open);
    }
}
