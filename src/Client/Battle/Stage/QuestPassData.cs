using System.Collections;
using Vellmarch.Battle;
using Vellmarch.Client.App;
using Vellmarch.Client.Lobby;
using Vellmarch.Session.Data;
using Vellmarch.Session.Net;
using Vellmarch.Shared.Account;
using Vellmarch.Shared.Requests;
using Vellmarch.Shared.Tables;

namespace Vellmarch.Client.Battle.Stage;

/// <summary>Takes the player from the lobby into a stage: which one it is, and that the server knows of it.</summary>
public static class QuestPassData
{
    public static int areaID { get; set; } = -1;

    public static int stageID { get; set; } = -1;

    public static int difficulty { get; set; }

    /// <summary>The chain of waves that is being fought, and what is carried from one to the next; null for a single battle.</summary>
    public static ContinuousQuestObject? wave { get; set; }

    public static QuestObject? Quest => QuestObject.GetQuestObject(stageID, areaID);

    /// <summary>Opens a stage on the server, tells what happens before it, and goes there. What stands in the way is told.</summary>
    public static IEnumerator GoToStage(int area, int stage, int diff)
    {
        if (ClientData.instance.userData is not { UID: { } uid } account || QuestObject.GetQuestObject(stage, area) is not { } quest)
            yield break;
        List<int> team = account.GetTeamList(UserDataObject.Selected, true) ?? [];
        BaseLobbyMode.OpenConnectingPage();
        yield return TeamCommits.Settle();
        Reply<StageCache> reply = new();
        yield return Server.AskQuietly(new CreateStage
        {
            region = area, questID = stage, difficulty = diff, userUnits = new() { [uid] = [.. team] },
        }, reply);
        if (reply.Value is not { } cache)
        {
            BaseLobbyMode.CloseConnectingPage();
            BaseLobbyMode.OpenMsg(Caption.Get("Error"), Caption.GetOr(reply.Result, Caption.Get("UnkownError")), null);
            yield break;
        }
        ClientData.instance.stageCache = cache;
        yield return Server.AskQuietly(new ConfirmCreateStage(), new());
        BaseLobbyMode.CloseConnectingPage();
        (areaID, stageID, difficulty, wave) = (area, stage, diff, null);
        ClientData.instance.enemySympathy = quest.enemySympathy;
        InitPrefab.GoStageScene();
    }
}
