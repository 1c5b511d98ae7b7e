using Vellmarch.Server.Lobby;
using Vellmarch.Server.Players;
using Vellmarch.Shared.Rules;
using Vellmarch.Shared.Tables;

namespace Vellmarch.Server.Stages;

/// <summary>The rules for entering stages, and their costs.</summary>
public static class StageRules
{
    public const string NotOpen = "error_StageNotOpen";
    public const string NoPlays = "error_PlayLimit";
    private const string WrongTime = "incorrect_time";

    /// <summary>The stage, if the player may enter it now.</summary>
    public static QuestObject Enter(Call call, int area, int stageID, int difficulty)
    {
        QuestObject? stage = call.Tables.Stage(area, stageID);
        Refusal.Unless(stage != null && difficulty >= 0 && difficulty < (stage.levels?.Length ?? 0));
        return WhyNot(call, call.Player, area, stage) is { } reason ? throw new Refusal(reason) : stage;
    }

    /// <summary>The reason why a player may not enter a stage now; null if they may.</summary>
    public static string? WhyNot(Call call, Player player, int area, QuestObject stage)
    {
        DateTime now = call.Now.Date;
        if (call.Tables.Areas.Find(row => row.groupId == area) is not { } group)
            return Refusal.BadRequest;
        if (!group.IsTimeOK(now) || Festival.Of(call.Tables, festival => festival.area == area, now)?.Holds(now) == false)
            return WrongTime;
        StageAccess access = AccessOf(call, player);
        return group.groupCondition != 1 ? "NotYetOpen"
            : !access.IsOpen(group) || !access.IsOpen(area, stage) ? NotOpen
            : stage.CanUse(player.CountPlays(stage.playLogKey)) ? null
            : NoPlays;
    }

    public static StageAccess AccessOf(Call call, Player player) =>
        new(player.Account, call.Tables.Areas, call.Tables.Stages, call.Tables.Unit);

    /// <summary>The action points that a stage costs at the moment.</summary>
    public static int Cost(Call call, QuestObject stage, int area) =>
        StageCost.Of(area, stage, call.Player.Account, call.Tables.Areas, GetActivityNow.Running(call));

    /// <summary>The key of an area in an account's dictionaries.</summary>
    public static string Key(int area) => $"{area}";
}
