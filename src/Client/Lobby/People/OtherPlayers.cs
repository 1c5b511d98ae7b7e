using System.Collections;
using System.Globalization;
using Vellmarch.Client.Lobby.Deploy;
using Vellmarch.Client.Lobby.Profile;
using Vellmarch.Client.Lobby.Social;
using Vellmarch.Client.Ui.Pages;
using Vellmarch.Session.Data;
using Vellmarch.Session.Net;
using Vellmarch.Shared.Account;
using Vellmarch.Shared.Requests;

namespace Vellmarch.Client.Lobby.People;

/// <summary>Reads what lists tell about other players.</summary>
public static class OtherPlayers
{
    private static UserDataObject? Own => ClientData.instance.userData;

    public static Relation RelationTo(string? player) =>
        player == Own?.UID ? Relation.Self : Own?.friends?.Contains(player ?? "") == true ? Relation.Friend : Relation.Stranger;

    /// <summary>Reads players as they are now. Those of whom the server knows nothing are left out.</summary>
    /// <param name="found">Is told in the order of the ids, and not at all when the server did not answer.</param>
    public static IEnumerator Fetch(IReadOnlyList<string> ids, Action<List<PlayerInfo>> found)
    {
        if (ids.Count == 0)
        {
            found([]);
            yield break;
        }
        Reply<List<UserDataObject>> accounts = new();
        yield return Server.Do(new FetchUserData
        {
            ignoreArr = [.. ManageFriendsPage.friendIgnoreArr], needFetchGuildName = true,
        }.About(ids), accounts);
        Reply<List<AvatarObject>> figures = new();
        if (accounts.IsGood)
            yield return Server.Do(new FetchAvatarData().About(ids), figures);
        if (accounts.Value is null || figures.Value is null)
            yield break;
        // Cards look there for the weapons of other players.
        ClientData.Players.FetchUserDataCache = [.. accounts.Value];
        found([.. ids.Select(id => Describe(accounts.Value.Find(account => account.UID == id),
            figures.Value.Find(figure => figure.UID == id))).OfType<PlayerInfo>()]);
    }

    /// <summary>Reads who would like to be a friend, with what they wrote, and then others.</summary>
    /// <param name="asked">Is told the ids of those who ask before anything else is read about them.</param>
    public static IEnumerator FetchRequests(
        IReadOnlyList<string> others, Action<IReadOnlyCollection<string>> asked, Action<List<PlayerInfo>> found)
    {
        Reply<List<InvitationObject>> reply = new();
        yield return Server.Do(new CheckInvitation(), reply);
        if (reply.Value is not { } invitations)
            yield break;
        Dictionary<string, string> wishes = [];
        foreach (InvitationObject invitation in invitations)
            wishes.TryAdd(invitation.owner ?? "", invitation.message ?? "");
        asked(wishes.Keys);
        yield return BaseLobbyMode.CommitEvent("newRequest");
        yield return Fetch([.. wishes.Keys.Union(others)], players => found(players.ConvertAll(player =>
            player.Relation == Relation.Stranger && wishes.TryGetValue(player.UID, out string? wish)
                ? player with { Relation = Relation.Asks, Message = wish }
                : player)));
    }

    /// <summary>
    /// Reads friends with what their companions carry, so that they can lend one. Who was read before is not asked for again; where the
    /// server does not answer, those who were known stay.
    /// </summary>
    /// <param name="querySize">How many are read at once; below 0 for all.</param>
    /// <param name="tabIdx">Which of those parts.</param>
    public static IEnumerator FetchFriends(int querySize, int tabIdx, bool includeSkill)
    {
        KnownPlayers players = ClientData.Players;
        List<string> friends = Own?.friends ?? [];
        if (querySize >= 0)
            friends = [.. friends.Skip(querySize * tabIdx).Take(querySize)];
        string[] ignored = includeSkill ? DeployPage.allyIgnoreArr : ManageFriendsPage.friendIgnoreArr;
        yield return players.FetchUserData(
            friends, found => players.friendUserDataCache = found.Count > 0 ? found : null, null, ignored, filterSkill: true);
        yield return players.FetchAvatar(friends, found => players.friendAvatarCache = found.Count > 0 ? found : null, null);
        // Players who have lent a unit lately cannot do so again for a while, which is counted by the server's time.
        yield return ClientData.ServerClock.QueryServerTime();
    }

    /// <summary>A player as they were when they wrote the words.</summary>
    public static PlayerInfo AuthorOf(ChatPostObject post)
    {
        AvatarObject figure = post.avatarInfo ?? new AvatarObject();
        (figure.UID, figure.name, figure.titleID) = (post.userID, post.name, post.titleID);
        UnitObject shown = new() { id = figure.displayUnit };
        shown.exp = shown.GetLevelExp(post.lv);
        return new PlayerInfo(figure, shown, RelationTo(post.userID), Seen: null);
    }

    /// <summary>Opens a player's profile.</summary>
    public static void Visit(PlayerInfo player) => UIFrameManager.GoURL(UserProfilePage.Address + player.UID);

    /// <summary>Null for players without a figure or a company.</summary>
    /// <param name="isLender">The player is shown by the companion that they lend, not by the one beside them.</param>
    public static PlayerInfo? Describe(UserDataObject? account, AvatarObject? figure, bool isLender = false)
    {
        if (account is null || figure is null)
            return null;
        UnitObject? shown = account.GetUnitObjByID(isLender ? figure.supportFriendUnit : figure.displayUnit) ?? account.GetLeader();
        TimeSpan away = ClientData.ServerNow - ClientData.ServerTimeToLocalTime(account.lastAPUpdate);
        return shown is { id: >= 0 }
            ? new PlayerInfo(figure, shown, RelationTo(account.UID), SeenAgo(away), LastLogin: account.lastAPUpdate)
            : null;
    }

    private static string SeenAgo(TimeSpan away) => away.TotalHours < 1 ? ""
        : away.TotalDays < 1 ? Written(away.TotalHours, "ui_knight_memList_hours") : Written(away.TotalDays, "ui_knight_memList_days");

    private static string Written(double amount, string unit) => amount.ToString("#", CultureInfo.InvariantCulture) + Caption.Get(unit);
}
