using Vellmarch.Battle;
using Vellmarch.Client.Battle.Hud;
using Vellmarch.Client.Battle.Stage;
using Vellmarch.Client.Lobby.Home;
using Vellmarch.Client.Lobby.People;
using Vellmarch.Client.Lobby.Quests;
using Vellmarch.Client.Lobby.Settings;
using Vellmarch.Session.Net;
using Vellmarch.Shared.Requests;

namespace Vellmarch.Client.Lobby.Deploy;

/// <summary>A stage of the quest pages, which a friend's or a stranger's unit can join.</summary>
public sealed class QuestStage : StageKind
{
    /// <summary>The unit that a friend lends; null without a friend.</summary>
    public static StageParty.Other? LentBy(PlayerInfo? friend) =>
        LentBy(KnownPlayers.GetUserDataFromListWithUID(ClientData.Players.friendUserDataCache, friend?.UID), friend?.Profile);

    /// <summary>Without a chosen friend a stranger's unit may join; if none is found, the team goes alone.</summary>
    public override IEnumerator Prepare(StageVisit visit, Action<StageVisit> ready)
    {
        if (visit.Ally is null && visit.FindQuest() is { hasG: true } && Preferences.TakesStrangers)
        {
            Reply<UserDataObject> reply = new();
            yield return Server.Insist(new RandomAlly { area = visit.Area, quest = visit.Stage }, reply, isNeeded: false);
            // The player no longer waits for the battle.
            if (reply.Ending == Ending.Lost)
                yield break;
            if (reply.Value is { UID: { } uid } stranger)
            {
                AvatarObject? figure = null;
                yield return ClientData.Players.FetchAvatar([uid], figures => figure = figures.FirstOrDefault(), null);
                visit = visit with { Ally = LentBy(stranger, figure) };
            }
        }
        ready(visit);
    }

    public override void ShowResult(SceneController stage, BattleGains gains)
    {
        StageVisit visit = stage.Visit;
        QuestGroupObject? area = QuestGroupObject.GetQuestArea(visit.Area);
        (QuestGroupObject Area, QuestObject Stage)? next = area?.GetCategory() == QuestCategory.main
            ? NewNextStage.FindNext(ClientData.instance.userData, (visit.Area, visit.Stage))
            : null;
        // A chain of waves starts elsewhere, a held stage is closed now, and so is a festival that has ended meanwhile.
        bool canRepeat = visit.Waves is null && area?.isSuppress != true && area?.IsQuestTimeOK() != false;
        // The list of stages stands at the next one after a first victory, and else where the player left it, with the difficulty.
        bool isFirst = visit.Difficulty == 0 && ClientData.instance.userData?.IsQuestPass(visit.Area, visit.Stage) != true;
        string wayBack = isFirst && visit.WayBack.StartsWith(QuestPage.Address, StringComparison.Ordinal)
            ? new QuestLink(next?.Area.groupId ?? visit.Area).InList : visit.WayBack;
        stage.Ending.Show(new UIBattleResult(gains)
        {
            Home = () => stage.Ending.GoOnTo(wayBack),
            Again = canRepeat ? () => stage.Ending.GoOnTo(new QuestLink(visit.Area, visit.Stage, visit.Difficulty).ToSetOut) : null,
            Next = next is { } on ? ("MarchOn", () => stage.Ending.GoOnTo(new QuestLink(on.Area.groupId, on.Stage.id).ToSetOut)) : null,
            Helper = FindHelper(stage) is { } helper ? (helper.Name, asked => AddFriendPanel.Open(helper, asked)) : null,
        });
    }

    /// <summary>Finds the stranger whose unit has helped, even if it fell, to offer a friendship.</summary>
    private static PlayerInfo? FindHelper(SceneController stage) =>
        stage.Visit is { AllyIsFriend: false, Ally: { } ally }
            && stage.Battle.Units.Concat(stage.Battle.DeadUnits).Any(unit => unit.ownerUID == ally.account.UID)
            ? OtherPlayers.Describe(ally.account, ally.avatar, isLender: true)
            : null;

    /// <summary>The unit that a player lends, or else the leader of the player's team.</summary>
    private static StageParty.Other? LentBy(UserDataObject? owner, AvatarObject? figure)
    {
        int lent = owner?.units?.Exists(unit => unit.id == figure?.supportFriendUnit) == true
            ? figure!.supportFriendUnit : owner?.GetLeader()?.id ?? -1;
        return owner is null || lent < 0 ? null : new StageParty.Other(owner, figure, [lent], []);
    }
}
