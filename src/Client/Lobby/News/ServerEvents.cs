using System.Globalization;
using Vellmarch.Client.Lobby.Guilds;
using Vellmarch.Client.Lobby.Home;
using Vellmarch.Client.Lobby.Loading;
using Vellmarch.Client.Lobby.LoginBonus;
using Vellmarch.Client.Lobby.Raids;
using Vellmarch.Client.Stories;
using Vellmarch.Session.Net;
using Vellmarch.Session.Storage;
using Vellmarch.Shared.Requests;

namespace Vellmarch.Client.Lobby.News;

/// <summary>Events that the server has queued in the account for the lobby to show, such as today's present or a story.</summary>
public static class ServerEvents
{
    /// <summary>The events that one line tells, with its caption.</summary>
    private static readonly (string Type, string Caption)[] Lines =
    [
        ("noRoom", "Gift_keptForLater"), (NewFriend, "Social_isFriend"), ("friendLeft", "Social_madeRoom"),
        ("newRoads", "Quests_newRoads"), ("storyTold", "Quests_storyTold"), ("newPlace", "Themes_isYours"),
        ("castlesOver", "War_isOver"), ("lateGuest", "Social_lateGuest"),
    ];

    private const string Calendar = "dailyRewardCheck";

    private const string NewFriend = "newFriend";

    /// <summary>The most new friends who have a line each. More would cover the lobby for minutes.</summary>
    private const int FewFriends = 3;

    /// <summary>The number of levels assumed for an area whose stages state none.</summary>
    private const int LevelsWhenUnknown = 30;

    private static bool isShowing;

    static ServerEvents() => Loop.AddReset(static () => isShowing = false);

    private static List<EventQueueObject> Queue => QueuedEvents.All;

    /// <summary>
    /// Marks buttons for the events in the queue, without showing anything. Marks whose events are gone go out: the player may have
    /// answered on a profile, or read them on another device.
    /// </summary>
    public static void NoteMarks()
    {
        foreach (string mark in EventQueueObject.Marks.Where(static mark => mark != LetterBox.News))
            ClientFlag.SetNew(mark, Queue.Exists(news => news.type == mark));
        foreach ((string type, string caption) in Lines)
        {
            foreach (EventQueueObject news in Queue.FindAll(entry => entry.type == type))
            {
                Queue.Remove(news);
                // An account that arrives before the server knows that it was told brings it again.
                (OpenLines lines, (string, string) line) = (ClientData.OfAccount<OpenLines>(), (type, news.param ?? ""));
                if (lines.News.Add(line) && lines.Waiting.Add(line))
                    CoroutineHub.GetInstance().StartRoutine(Tell(line, caption));
            }
        }
    }

    private static IEnumerator Tell((string Type, string About) news, string caption)
    {
        // Several may come at once, such as two new friends.
        yield return Wait.UntilPlayer(static () =>
            !BaseLobbyMode.isInEnterNow && !UIFrameManager.GetPage<LoadingPage>().IsShown() && !Notice.IsRead);
        OpenLines lines = ClientData.OfAccount<OpenLines>();
        if (!lines.Waiting.Contains(news))
            yield break;
        (string Type, string About)[] friends = [.. lines.Waiting.Where(static one => one.Type == NewFriend)], told = [news];
        if (news.Type == NewFriend && friends.Length > FewFriends)
            (told, caption) = (friends, "Social_areFriends");
        Notice.Show(Caption.Get(caption, news.About, $"{told.Length - 1}"));
        lines.Waiting.ExceptWith(told);
        yield return Server.AskQuietly(
            new CommitEvent { eventNames = [news.Type], seen = [.. told.Select(static one => one.About)] }, new Reply<string>());
        lines.News.ExceptWith(told);
    }

    /// <summary>The events that the server does not know as told yet, and those of them whose line has still to come.</summary>
    private sealed class OpenLines
    {
        public HashSet<(string Type, string About)> News { get; } = [];

        public HashSet<(string Type, string About)> Waiting { get; } = [];
    }

    /// <summary>Shows the events of the queue, one after the other, then confirms them.</summary>
    public static IEnumerator Show()
    {
        if (isShowing)
            yield break;
        NoteMarks();
        if (FirstBut([]) is null)
            yield break;
        isShowing = true;
        try
        {
            List<(string?, string?)> shown = [];
            while (FirstBut(shown) is { } next)
            {
                shown.Add((next.type, next.param));
                yield return Show(next);
                // Told at once, so that nothing is shown twice to a player who closes the game between two events.
                if (!IsWaiting(next.type, shown))
                    yield return Confirm(next.type ?? "");
            }
        }
        finally
        {
            isShowing = false;
        }
    }

    private static IEnumerator Confirm(string type)
    {
        Reply<string> reply = new();
        yield return Server.AskQuietly(new CommitEvent { eventNames = [type], seen = SeenOf(type) }, reply);
        if (reply.IsGood)
            Queue.RemoveAll(entry => entry.type == type);
        else
            Log.Warning("The server was not told that its events have been shown.");
    }

    /// <summary>Whether another event of a type has not been shown yet. The server forgets all of a type together.</summary>
    private static bool IsWaiting(string? type, IEnumerable<(string?, string?)> shown)
    {
        List<(string?, string?)> known = [.. shown];
        return Queue.Exists(entry => entry.type == type && !known.Remove((entry.type, entry.param)));
    }

    /// <summary>What the events of a type tell. Others may have come since the account was fetched: they stay.</summary>
    private static List<string> SeenOf(string type) =>
        ["", .. Queue.Where(entry => entry.type == type).Select(static entry => entry.param ?? "")];

    /// <summary>Confirms that the player has looked at today's present before it was shown to them.</summary>
    public static void NoteCalendar()
    {
        if (Queue.Exists(static news => news.type == Calendar))
            CoroutineHub.GetInstance().StartRoutine(Commit(Calendar));
    }

    /// <summary>Confirms to the server that an event has been shown.</summary>
    /// <param name="about">The parameter of the one that was shown; null for all of them.</param>
    public static IEnumerator Commit(string eventName, string? about = null)
    {
        if (eventName == "")
            yield break;
        List<string> seen = about is null ? SeenOf(eventName) : [about];
        Reply<string> reply = new();
        yield return Server.AskQuietly(new CommitEvent { eventNames = [eventName], seen = seen }, reply);
        if (!reply.IsGood)
            yield break;
        QueuedEvents.Forget(eventName, seen);
        ClientFlag.SetNew(eventName, Queue.Exists(entry => entry.type == eventName));
    }

    /// <summary>Shows how much of an area has been completed.</summary>
    private static IEnumerator ShowCompletion(string chapter)
    {
        if (!int.TryParse(chapter, NumberStyles.None, CultureInfo.InvariantCulture, out int id)
            || QuestGroupObject.GetQuestArea(id) is not { } area)
        {
            Log.Warning($"There is no area '{chapter}' to tell about.");
            yield break;
        }
        int levels = (QuestObject.GetQuestObjects(id) ?? []).Sum(static quest => quest.levels?.Length ?? 0);
        int done = ClientData.instance.userData?.questComplete?.GetValueOrDefault(chapter) is [var first, ..] ? first : 0;
        int percent = (int)(done * 100f / (levels == 0 ? LevelsWhenUnknown : levels));
        Message.Tell(
            Caption.Get("CompletionRewardTitle"), Caption.Get("CompletionRewardCaption", Caption.Get(area.name), $"{percent}%"));
        yield return UntilMessagesAreRead();
    }

    private static Wait UntilMessagesAreRead() =>
        Wait.UntilPlayer(static () => !UIFrameManager.GetPageFromURL(BaseLobbyMode.msgBoxURL).IsShown());

    /// <summary>The next event to show that was not shown yet. A refresh of the account brings the whole queue again.</summary>
    private static EventQueueObject? FirstBut(IEnumerable<(string?, string?)> shown)
    {
        List<(string?, string?)> known = [.. shown];
        return Queue.Find(entry =>
            !EventQueueObject.Marks.Contains(entry.type) && !IsEarly(entry) && !known.Remove((entry.type, entry.param)));
    }

    /// <summary>
    /// Whether an event would only keep a newcomer from their first battle: the presents of the first day are shown at home after it.
    /// </summary>
    private static bool IsEarly(EventQueueObject news) =>
        news.type == Calendar && ClientData.instance.userData is { loginRewardCounter: 1 } account
        && (account.questComplete is not { Count: > 0 } || !HomePage.instance.IsShown());

    private static IEnumerator Show(EventQueueObject next)
    {
        // Nobody has called the window, and a press may be on its way to the page below. In a story each press counts.
        if (next.type != "cutscene")
            Pointer.Rest(Pointer.Glance);
        if (next.type == "questCompletion")
            yield return ShowCompletion(next.param ?? "");
        else if (next.type == RaidEnd.News)
        {
            RaidStage.TellNews(next.param ?? "");
            yield return UntilMessagesAreRead();
        }
        else if (next.type == Calendar)
            yield return Campaigns.ShowCalendar();
        else if (next.type == "cutscene")
        {
            // A story would cover them.
            yield return UntilMessagesAreRead();
            DebugUI.SendMsg($"RunEvent ({next.param})");
            yield return StoryTeller.Tell(next.param ?? "");
        }
    }
}
