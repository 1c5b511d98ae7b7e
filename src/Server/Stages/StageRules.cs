using Vellmarch.Server.Lobby;
using Vellmarch.Shared.Account;
using Vellmarch.Shared.Tables;

namespace Vellmarch.Server.Stages;

/// <summary>Which stages a player may enter, and what they cost.</summary>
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
        Refusal.Unless(Festival.Of(call.Tables, festival => festival.area == area, call.Now.Date)?.Holds(call.Now.Date) != false, WrongTime);
        Refusal.Unless(group.groupCondition == 1 && group.prevQuests.All(needed => IsAreaDone(call, needed)) && Watch.IsOpen(call, group), NotOpen);
        Refusal.Unless(IsReached(call.Player.Account, call.Tables.Stages(area), stage, area), NotOpen);
        Refusal.Unless(stage.CanUse(call.Player.CountPlays(stage.playLogKey)), "error_PlayLimit");
        return stage;
    }

    /// <summary>The action points that a stage costs at the moment. To hold one down that was cleared before costs but one.</summary>
    public static int Cost(Call call, QuestObject stage, int area)
    {
        if (call.Tables.Areas.Find(row => row.groupId == area)?.isSuppress == true && call.Player.Account.IsQuestPass(area, stage.id))
            return 1;
        return ShopPrices.During(GetActivityNow.Find(call, "stageApMul", activity => activity.Concerns(area, stage.id)), stage.cost);
    }

    /// <summary>An area as the maps of an account name it.</summary>
    public static string Key(int area) => $"{area}";

    private static bool IsAreaDone(Call call, int area)
    {
        int stages = call.Tables.Stages(area).Count;
        return stages > 0 && call.Player.Account.questProgress?.GetValueOrDefault(Key(area)) >= stages;
    }

    /// <summary>A first stage that is needed tells by -1 that none is, and by 0 that it is the one before.</summary>
    private static bool IsReached(UserDataObject account, List<QuestObject> all, QuestObject stage, int area)
    {
        int[] needed = stage.prevQuests ?? [];
        if (stage.forceSwitch > 0 || needed.Length == 0 || needed[0] == -1)
            return true;
        if (needed[0] == 0)
        {
            int place = all.IndexOf(stage);
            return place <= 0 || account.IsQuestPass(area, all[place - 1].id);
        }
        return needed.All(id => account.IsQuestPass(area, id));
    }
}
