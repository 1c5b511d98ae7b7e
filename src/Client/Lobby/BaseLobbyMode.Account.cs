using System.Collections;
using System.Globalization;
using Vellmarch.Client.Ui.Pages;
using Vellmarch.Engine;
using Vellmarch.Session.Data;
using Vellmarch.Session.Net;
using Vellmarch.Session.Storage;
using Vellmarch.Shared;
using Vellmarch.Shared.Account;
using Vellmarch.Shared.Requests;
using Vellmarch.Shared.Tables;
using Vellmarch.Shared.Wire;

namespace Vellmarch.Client.Lobby;

/// <summary>Keeps the player's account up to date.</summary>
public sealed partial class BaseLobbyMode
{
    /// <summary>Seconds that one action point takes.</summary>
    public const int ADD_AP_TIME = ActionPoints.PointTime;

    private const float RetryAfter = 5;
    private const string StagesOfAreas = "StaticData/QuestData/";

    private bool userDataUpdating, userDataUpdatingWasFailed;

    /// <summary>Seconds until the next action point.</summary>
    public float APCounter
    {
        get => ActionPoints.Remaining;
        set => ActionPoints.Remaining = value;
    }

    /// <summary>Asks the server to look anew at the list of rewards with the next refresh.</summary>
    public static bool isForceUpdateRBList { get; set; }

    /// <summary>The account's document carries things that the lobby has to show.</summary>
    private bool hasEvent;

    public void RefreshUserData() => StartRoutine(UpdateUserData(force: false, teamUseClient: true, updateGuildBuild: true, getNotice: true));

    /// <summary>Fetches the account's document until it has come.</summary>
    /// <param name="force">Waits for a refresh that is under way; otherwise that one is good enough.</param>
    public IEnumerator UpdateUserData(bool force, bool teamUseClient, bool updateGuildBuild, bool getNotice)
    {
        if (userDataUpdating && !force)
            yield break;
        while (userDataUpdating)
            yield return null;
        if (force && userDataUpdatingWasFailed)
        {
            userDataUpdatingWasFailed = false;
            yield break;
        }
        userDataUpdating = true;
        // What it shows may be yesterday's.
        if (UIFrameManager.GetPageFromURL(loginRewardURL).IsShown())
            UIFrameManager.CloseURL(loginRewardURL);
        try
        {
            while (true)
            {
                Reply<UserDataObject> reply = new();
                BeginWaiting();
                yield return Server.AskQuietly(AccountQuestion(tellsWhatIsKnown: true), reply);
                userDataUpdatingWasFailed = reply.IsFailed || !CheckAndUpdateUserData(reply.Result, teamUseClient);
                if (!userDataUpdatingWasFailed)
                    break;
                Log.Error($"GetUserData Failed! (Error Code: {reply.Result}) Retry after 5 sec.");
                AskForPatience(reply.IsDisconnect ? NoAnswer : reply.Result);
                yield return Wait.RealSeconds(RetryAfter);
            }
            if (updateGuildBuild)
                yield return ClientData.instance.userData!.UpdateGuildBuildSimple();
        }
        finally
        {
            EndWaiting();
            userDataUpdating = false;
        }
        if (getNotice)
            StartRoutine("GetNotice", GetNotice());
        if (ClientData.instance.userData!.needChangeLobby && !isInEnterNow)
            yield return changeLobbyThemes();
        CheckClubHint(ClientData.instance.userData!);
        isForceUpdateRBList = false;
    }

    /// <summary>Fetches the document once and does nothing else. Without it the lobby cannot go on.</summary>
    public IEnumerator OnlyUpdateUserData()
    {
        Reply<UserDataObject> reply = new();
        yield return Server.AskQuietly(AccountQuestion(tellsWhatIsKnown: false), reply);
        userDataUpdatingWasFailed = reply.IsFailed || !CheckAndUpdateUserData(reply.Result, teamUseClient: true);
        if (!userDataUpdatingWasFailed)
            yield break;
        Log.Error("GetUserData Failed!");
        yield return Wait.Seconds(ReadingTime);
        userDataUpdating = false;
        GoBackTitle();
    }

    /// <summary>Takes over a document of the player's account; false when it cannot be read.</summary>
    public static bool CheckAndUpdateUserData(string json, bool teamUseClient)
    {
        ClientData data = ClientData.instance;
        if (!Json.TryRead(json, out UserDataObject? account, out string problem))
        {
            Log.Error($"The account cannot be read: {problem}");
            return false;
        }
        if (!data.forceUpdateUserData && data.userData is { } former)
            AccountMerge.Complete(account, former, teamUseClient);
        data.forceUpdateUserData = false;
        TeamCommits.Keep(account);
        data.UserData = account;

        if (instance)
        {
            instance.hasEvent |= account.eventQueue is { Count: > 0 };
            instance.APCounter = (int)(account.GetMissingAP() * ADD_AP_TIME);
            UpdateAlarm(0);
        }
        if (!string.IsNullOrEmpty(account.publicID) && data.LocalDataCache is { } cache && cache.publicID != account.publicID)
        {
            cache.publicID = account.publicID;
            cache.Save();
        }
        foreach (WebMasterData table in account.masterData ?? [])
            TakeTable(table);
        if (!string.IsNullOrEmpty(account.langDiff))
            LanguageLoader.GetInstance().UpdateEntries(account.langDiff);
        return true;
    }

    /// <summary>Gives or takes action points, and works out when the player has them all.</summary>
    public static void UpdateAlarm(float delta) => ActionPoints.Add(delta);

    private static GetUserData AccountQuestion(bool tellsWhatIsKnown) => new()
    {
        useCache = 1,
        isFroceUpdateRBList = isForceUpdateRBList,
        hasUserData = tellsWhatIsKnown ? ClientData.instance.hasUserData : null,
    };

    /// <summary>Takes over a master table; stages of an area are read again at once.</summary>
    private static void TakeTable(WebMasterData table)
    {
        if (!LocalDatabase.AddTable(table) || table.path?.TrimStart('/') is not { } path || !path.StartsWith(StagesOfAreas, StringComparison.Ordinal))
            return;
        if (int.TryParse(Path.GetFileNameWithoutExtension(path), NumberStyles.None, CultureInfo.InvariantCulture, out int area))
        {
            QuestObject.ForceLoadQuests(area);
            Log.Warning($"[Update] Area: {area}");
        }
    }
}
