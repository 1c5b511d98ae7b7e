namespace Vellmarch.Server.Stages;

/// <summary>The battle begins: now its action points are taken, once.</summary>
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
        call.Player.SpendActionPoints(call.Player.Account.stageCache!.cost);
        if (open.allyUID != "")
            call.Player.NoteBorrowing(open.allyUID);
    }
}
