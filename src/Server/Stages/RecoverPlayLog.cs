using Vellmarch.Server.Players;
using Vellmarch.Shared.Tables;

namespace Vellmarch.Server.Stages;

public sealed class RecoverPlayLog(Requests.RecoverPlayLog asked) : Command
{
    public override object? Run(Call call)
    {
        Player player = call.Player;
        QuestObject? stage = call.Tables.Stage(asked.area, asked.quest);
        Refusal.Unless(stage?.HasDailyLimit() == true && stage.weaponConsumeID > 0);
        Refusal.Unless(stage.CanRecover(player.CountPlays(stage.recoverPlayLogKey)), StageRules.NoPlays);
        Refusal.Unless(player.CountPlays(stage.playLogKey) > 0, "error_StageOpenAgain");
        player.PayCost(stage.weaponConsumeID, 1, "error_NotEnough_gem");
        player.ForgetPlays(stage.playLogKey!);
        player.NotePlay(stage.recoverPlayLogKey, stage.playLogType);
        return null;
    }
}
