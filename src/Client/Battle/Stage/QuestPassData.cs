using System.Collections;
using Vellmarch.Battle;
using Vellmarch.Client.App;
using Vellmarch.Client.Lobby.Quests;
using Vellmarch.Session.Data;
using Vellmarch.Session.Net;
using Vellmarch.Session.Storage;
using Vellmarch.Shared.Account;
using Vellmarch.Shared.Requests;
using Vellmarch.Shared.Tables;

namespace Vellmarch.Client.Battle.Stage;

/// <summary>Takes the player from the lobby into a stage: which one it is, and that the server knows of it.</summary>
public static class QuestPassData
{
    /// <summary>What the server says when it has taken the price of a stage.</summary>
    private const string Paid = "ok";

    public static int AreaID { get; set; } = -1;

    public static int StageID { get; set; } = -1;

    public static int difficulty { get; set; }

    /// <summary>The chain of waves that is being fought, and what is carried from one to the next; null for a single battle.</summary>
    public static ContinuousQuestObject? wave { get; set; }

    /// <summary>What the waves have brought that are won already; null before there are any.</summary>
    public static BattleGains? waveGains { get; set; }

    public static QuestObject? Quest => QuestObject.GetQuestObject(StageID, AreaID);

    /// <summary>Another player whose unit comes along; null for nobody.</summary>
    public static StageParty.Other? ally { get; set; }

    /// <summary>Who has lent it, also in a battle that was interrupted; "" for nobody.</summary>
    public static string allyUID { get; set; } = "";

    /// <summary>The player leads the ally's unit; a stranger's comes by itself.</summary>
    public static bool allyIsFriend { get; set; }

    /// <summary>The company fights below its level, for a bonus.</summary>
    public static bool wantDegradateLevel { get; set; }

    /// <summary>
    /// Opens a stage on the server, takes what it costs, and goes there. What stands in the way is told, and nobody goes anywhere then.
    /// </summary>
    /// <param name="withFriend">The friend whom the player has asked along is in <see cref="KnownPlayers.allyUserCache"/>.</param>
    /// <param name="refused">Is called when the server knows better than the client whether the stage is open.</param>
    public static IEnumerator GoToStage(
        int area, int stage, int diff, bool withFriend = false, bool lowersLevels = false, Action? refused = null)
    {
        if (ClientData.instance.userData is not { UID: { } uid } account || QuestObject.GetQuestObject(stage, area) is not { } quest)
            yield break;
        yield return TeamCommits.Settle();
        Dictionary<string, int[]> units = new() { [uid] = [.. account.GetTeamList(UserDataObject.Selected, true) ?? []] };
        StageParty.Other? other = withFriend ? LentBy(ClientData.Players.allyUserCache, ClientData.Players.allyAvatarCache) : null;
        if (other is null && quest.hasG && ClientFlag.Get("noRandomAlly") < 1)
            yield return FindStranger(found => other = found);
        if (other is not null)
            units[other.account.UID ?? ""] = [.. other.team];

        Reply<StageCache> opened = new();
        yield return Server.Do(new CreateStage
        {
            region = area, questID = stage, difficulty = diff, userUnits = units, lowersLevels = lowersLevels,
        }, opened);
        if (opened.Value is not { } cache)
        {
            if (opened.Ending == Ending.Refused)
                refused?.Invoke();
            yield break;
        }
        // Nothing is paid yet for waves that the client's tables do not have.
        if (!(cache.ContinuousWaves ?? [stage]).SequenceEqual(QuestAccess.WavesOf(area, quest).Select(static wave => wave.id)))
        {
            Server.Refusing?.Invoke(Refusal.Of("ContinuousQuestDataError"));
            yield break;
        }
        Reply<string> paid = new();
        yield return Server.Do(new ConfirmCreateStage(), paid);
        if (!paid.IsGood || paid.Result != Paid)
        {
            // Refused prices come as plain words.
            if (paid.IsGood)
                Server.Refusing?.Invoke(Refusal.Of(paid.Result));
            yield break;
        }
        ClientData.instance.stageCache = cache;
        ActionPoints.Add(-cache.cost);
        (AreaID, StageID, difficulty, wave, waveGains) = (area, stage, diff, null, null);
        (ally, allyIsFriend, wantDegradateLevel) = (other, withFriend && other is not null, lowersLevels);
        allyUID = other?.account.UID ?? "";
        ClientData.Players.enemySympathy = quest.enemySympathy;
        InitPrefab.GoStageScene();
    }

    /// <summary>A stranger may help. Without one the company goes alone.</summary>
    private static IEnumerator FindStranger(Action<StageParty.Other?> found)
    {
        Reply<UserDataObject> reply = new();
        yield return Server.Ask(new RandomAlly(), reply);
        if (reply.Value is not { UID: { } uid } stranger)
            yield break;
        AvatarObject? figure = null;
        yield return ClientData.Players.FetchAvatar([uid], figures => figure = figures.FirstOrDefault(), null);
        (ClientData.Players.allyUserCache, ClientData.Players.allyAvatarCache) = (stranger, figure);
        found(LentBy(stranger, figure));
    }

    /// <summary>The unit that a player lends, or else the leader of their company.</summary>
    private static StageParty.Other? LentBy(UserDataObject? owner, AvatarObject? figure)
    {
        int leader = owner?.GetTeamList(UserDataObject.Selected, false)?.FirstOrDefault(-1) ?? -1;
        int lent = owner?.units?.Exists(unit => unit.id == figure?.supportFriendUnit) == true ? figure!.supportFriendUnit : leader;
        return owner is null || lent < 0 ? null : new StageParty.Other(owner, figure, [lent], []);
    }
}
