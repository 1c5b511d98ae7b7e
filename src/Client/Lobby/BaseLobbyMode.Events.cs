using System.Collections;
using System.Globalization;
using Vellmarch.Client.Lobby.Home;
using Vellmarch.Client.Ui.Pages;
using Vellmarch.Engine;
using Vellmarch.Session.Data;
using Vellmarch.Session.Net;
using Vellmarch.Session.Storage;
using Vellmarch.Session.Storage.Pictures;
using Vellmarch.Shared.Account;
using Vellmarch.Shared.Requests;
using Vellmarch.Shared.Tables;

namespace Vellmarch.Client.Lobby;

/// <summary>What the server has waiting for the player: notices, and a queue of things to show.</summary>
public sealed partial class BaseLobbyMode
{
    /// <summary>With these the server is told that the whole queue has been shown.</summary>
    private static readonly string[] EventKinds = ["questCompletion", "dailyRewardCheck", "cutscene"];

    /// <summary>Levels that an area counts while its stages tell of none.</summary>
    private const int LevelsWhenUnknown = 30;

    public IEnumerator GetNotice()
    {
        Reply<List<NoticeMsgResult>> reply = new();
        yield return Server.AskQuietly(new GetNotice { noclear = true }, reply);
        if (reply.Value is not { Count: > 0 } notices)
            yield break;
        yield return Wait.UntilPlayer(static () => !isWindowOpen && !UIFrameManager.GetPageFromURL(loadingURL).IsShown());
        foreach (NoticeMsgResult notice in notices)
        {
            if (notice.command == "event")
            {
                yield return PlayStory(notice.msg ?? "");
            }
            else if (notice.type == "Boss" && UIFrameManager.GetOrAddPage<BossMsgPanel>() is { } panel)
            {
                DownloadImgManager.DownloadImg(notice.imgURL, panel.BossTexture);
                yield return Wait.Until("the picture of a notice", () => !DownloadImgManager.IsDownloading(panel.BossTexture), LongWait);
                panel.Open(notice.title ?? "", notice.msg ?? "");
                yield return WhileShown(panel);
            }
            else if (Message(noticeMsgURL) is { } page)
            {
                page.Setup(notice.title ?? "", notice.msg ?? "", null);
                yield return WhileShown(page);
            }
            yield return Server.AskQuietly(new ClearNotify { msg = notice.msg }, new());
        }
    }

    /// <summary>Shows what is in the queue, one after the other.</summary>
    public IEnumerator RunEvent()
    {
        while (ClientData.instance.userData?.eventQueue is [var next, ..])
        {
            if (next.type == "questCompletion")
                yield return ShowCompletionPanel(next.param ?? "");
            else if (next.type is { } type && (NewsFlags.Contains(type) || type == "newLib"))
                ClientFlag.Set(type, 0);
            else if (next.type == "dailyRewardCheck")
                yield return ShowDailyReward();
            else if (next.type == "cutscene")
                yield return PlayStory(next.param ?? "");
            ClientData.instance.userData.eventQueue.RemoveAt(0);
        }
        Reply<string> reply = new();
        yield return Server.AskQuietly(new CommitEvent { eventNames = [.. EventKinds] }, reply);
        Log.Info(reply.IsFailed ? "CommitEvent Background Is Faulted!" : "CommitEvent Background OK!");
        hasEvent = false;
    }

    /// <summary>Tells the server that one thing has been shown.</summary>
    public static IEnumerator CommitEvent(string eventName)
    {
        if (eventName == "")
            yield break;
        Reply<string> reply = new();
        yield return Server.AskQuietly(new CommitEvent { eventNames = [eventName] }, reply);
        if (reply.IsFailed)
            Log.Warning("Failed to get gift list!!!");
        else
            ClientFlag.Set(eventName, 1);
    }

    /// <summary>Tells how much of an area has been played.</summary>
    public static IEnumerator ShowCompletionPanel(string chapter)
    {
        if (!int.TryParse(chapter, NumberStyles.None, CultureInfo.InvariantCulture, out int id) || QuestGroupObject.GetQuestArea(id) is not { } area)
        {
            Log.Warning($"There is no area '{chapter}' to tell about.");
            yield break;
        }
        int levels = (QuestObject.GetQuestObjects(id) ?? []).Sum(static quest => quest.levels?.Length ?? 0);
        int done = ClientData.instance.userData?.questComplete?.GetValueOrDefault(chapter) is [var first, ..] ? first : 0;
        int percent = (int)(done * 100f / (levels == 0 ? LevelsWhenUnknown : levels));
        OpenMsg(Caption.Get("CompletionRewardTitle"), Caption.Get("CompletionRewardCaption", Caption.Get(area.name), $"{percent}%"), null);
        yield return WhileShown(Message(msgBoxURL));
    }

    /// <summary>Fetches what is going on this week.</summary>
    public static IEnumerator UpdateActivity()
    {
        Reply<List<ActivityDataObject>> reply = new();
        yield return Server.AskQuietly(new GetActivityNow(), reply);
        ClientData.instance.activityData = reply.Value ?? ClientData.instance.activityData;
    }

    /// <summary>Fetches the reward of an area that is held down. The server knows what it is.</summary>
    /// <param name="openConnect">The player waits for it.</param>
    public static IEnumerator AddGift(bool openConnect, int areaID, Action successCallback)
    {
        Reply<UserDataObject> reply = new();
        yield return openConnect ? Server.Ask(new AddGift { areaID = areaID }, reply) : Server.AskQuietly(new AddGift { areaID = areaID }, reply);
        if (reply.Value is not { } answer || ClientData.instance.userData is not { } account)
        {
            Log.Warning("Failed to GetGift!!!");
            OpenMsg(Caption.Get("suppress"), reply.Refusal?.Caption ?? Caption.Get("commitBtResult_connectFail_msg"), null);
            yield break;
        }
        string area = areaID.ToString(CultureInfo.InvariantCulture);
        account.suppressRewards = answer.suppressRewards;
        if (answer.suppressComplete?.GetValueOrDefault(area) is { } held)
            (account.suppressComplete ??= [])[area] = held;
        else
            account.suppressComplete?.Remove(area);
        successCallback();
    }

    private static IEnumerator WhileShown(UIFramePage? page)
    {
        while (page.IsShown())
            yield return null;
    }
}
