using Vellmarch.Server.Lobby;
using Vellmarch.Shared.Rules;
using Vellmarch.Shared.Tables;

namespace Vellmarch.Server.Stages;

/// <summary>The rules for entering stages, and their costs.</summary>
public static class StageRules
{
    public const string NotOpen = "error_StageNotOpen";
    public const string WrongTime = "incorrect_time";

    /// <summary>The stage, if the player may enter it now.</summary>
    public static QuestObject Enter(Call call, int area, int stageID, int difficulty)
    {
        QuestGroupObject? group = call.Tables.Areas.Find(row => row.groupId == area);
        QuestObject? stage = call.Tables.Stage(area, stageID);
        Refusal.Unless(group != null && stage != null && difficulty >= 0 && difficulty < (stage.levels?.Length ?? 0));
        Refusal.Unless(group.IsTimeOK(call.Now.Date), WrongTime);
        Refusal.Unless(
            Festival.Of(call.Tables, festival => festival.area == area, call.Now.Date)?.Holds(call.Now.Date) != false, WrongTime);
        StageAccess access = new(call.Player.Account, call.Tables.Areas, call.Tables.Stages);
        Refusal.Unless(group.groupCondition == 1 && access.IsOpen(group) && access.IsOpen(area, stage), NotOpen);
        Refusal.Unless(stage.CanUse(call.Player.CountPlays(stage.playLogKey)), "error_PlayLimit");
        return stage;
    }

    /// <summary>The action points that a stage costs at the moment.</summary>
    public static int Cost(Call call, QuestObject stage, int area) =>
        StageCost.Of(area, stage, call.Player.Account, call.Tables.Areas, GetActivityNow.Running(call));

    /// <summary>The key of an area in an account's dictionaries.</summary>
    public static string Key(int area) => $"{area}";
}
