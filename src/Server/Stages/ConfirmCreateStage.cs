using Vellmarch.Server.Players;

namespace Vellmarch.Server.Stages;

/// <summary>The battle begins: now its price is taken, once.</summary>
public sealed class ConfirmCreateStage : Command
{
    public override object Refused(string word, string text) => word;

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
        open.isPaid = true;
        Player player = call.Player;
        player.SpendActionPoints(player.Account.stageCache!.cost);
        open.price.ForEach(price => player.Take(price.type!, price.value, price.amount));
        BattleMode.Of(open).Pay(call, open);
    }
}
