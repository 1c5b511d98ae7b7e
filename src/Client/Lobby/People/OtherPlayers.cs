using System.Globalization;
using Vellmarch.Client.Lobby.Deploy;
using Vellmarch.Client.Lobby.News;
using Vellmarch.Client.Lobby.Profile;
using Vellmarch.Client.Lobby.Social;
using Vellmarch.Session.Net;
using Vellmarch.Shared.Requests;

namespace Vellmarch.Client.Lobby.People;

/// <summary>Fetches other players for lists.</summary>
public static class OtherPlayers
{
    /// <summary>The flag that is not set while somebody asks for friendship whom the player has not seen yet.</summary>
    public const string NewRequest = "newRequest";

    /// <summary>The experience of a unit about which nothing was told. It has no level.</summary>
    private const int Unknown = -1;

    private static UserDataObject? Own => ClientData.instance.userData;

    /// <summary>The player, as others see them.</summary>
    public static PlayerInfo? Self => Describe(Own, ClientData.instance.AvatarData);

    public static Relation RelationTo(string? player) =>
        player == Own?.UID ? Relation.Self : Own?.friends?.Contains(player ?? "") == true ? Relation.Friend : Relation.Stranger;

    /// <summary>Fetches the present data of players. Those whom the server does not know are left out.</summary>
    /// <param name="found">Called with the players in the order of their ids; not called when the request failed.</param>
    /// <param name="isQuiet">Whether a list is updated for which the player does not wait.</param>
    public static IEnumerator Fetch(IReadOnlyList<string> ids, Action<List<PlayerInfo>> found, bool isQuiet = false) => Fetch(
        ids, static () => new FetchUserData { ignoreArr = [.. ManageFriendsPage.friendIgnoreArr], needFetchGuildName = true },
        (accounts, figures) =>
        {
            // Cards read the weapons of other players from this cache.
            if (ids.Count > 0)
                ClientData.Players.FetchUserDataCache = [.. accounts];
            found([.. ids.Select(id => Describe(accounts.Find(account => account.UID == id), figures.Find(figure => figure.UID == id)))
                .OfType<PlayerInfo>()]);
        },
        isQuiet);

    private static IEnumerator Fetch(
        IReadOnlyList<string> ids, Func<FetchUserData> query, Action<List<UserDataObject>, List<AvatarObject>> found, bool isQuiet = false)
    {
        List<UserDataObject> accounts = [];
        List<AvatarObject> figures = [];
        foreach (string[] some in ids.Chunk(IPlayersQuery.Most))
        {
            Reply<List<UserDataObject>> companies = new();
            Reply<List<AvatarObject>> looks = new();
            yield return CoroutineHub.AtOnce(
                Server.Do(query().About(some), companies, isQuiet), Server.Do(new FetchAvatarData().About(some), looks, isQuiet));
            if (companies.Value is null || looks.Value is null)
                yield break;
            accounts.AddRange(companies.Value);
            figures.AddRange(looks.Value);
        }
        found(accounts, figures);
    }

    /// <summary>Fetches the players who ask for friendship, with their messages, and then other players.</summary>
    /// <param name="asked">Called with the ids of those who ask, before their data is fetched.</param>
    public static IEnumerator FetchRequests(
        IReadOnlyList<string> others, Action<IReadOnlyCollection<string>> asked, Action<List<PlayerInfo>> found, bool isQuiet = false)
    {
        Reply<List<InvitationObject>> reply = new();
        yield return Server.Do(new CheckInvitation(), reply, isQuiet);
        if (reply.Value is not { } invitations)
            yield break;
        Dictionary<string, string> wishes = [];
        foreach (InvitationObject invitation in invitations)
            wishes.TryAdd(invitation.owner ?? "", invitation.message ?? "");
        asked(wishes.Keys);
        CoroutineHub.GetInstance().StartRoutine(ServerEvents.Commit(NewRequest));
        yield return Fetch([.. wishes.Keys.Union(others)], players => found(players.ConvertAll(player =>
            player.Relation == Relation.Stranger && wishes.TryGetValue(player.UID, out string? wish)
                ? player with { Relation = Relation.Asks, Message = wish }
                : player)), isQuiet);
    }

    /// <summary>
    /// Fetches friends as they are now, with the equipment of their units, so that they can lend one. Those fetched before stay when a
    /// request fails.
    /// </summary>
    /// <param name="querySize">The number of friends to fetch at once; below 0 for all.</param>
    /// <param name="tabIdx">The number of the part to fetch, from 0.</param>
    public static IEnumerator FetchFriends(int querySize, int tabIdx, bool includeSkill)
    {
        KnownPlayers players = ClientData.Players;
        List<string> friends = Own?.friends ?? [];
        if (querySize >= 0)
            friends = [.. friends.Skip(querySize * tabIdx).Take(querySize)];
        string[] ignored = includeSkill ? DeployPage.allyIgnoreArr : ManageFriendsPage.friendIgnoreArr;
        yield return CoroutineHub.AtOnce(
            Fetch(
                friends, () => new FetchUserData { ignoreArr = [.. ignored], filterSkill = 1 },
                (accounts, figures) => (players.friendUserDataCache, players.friendAvatarCache) = (accounts, figures)),
            // The server's time decides when a player who lent a unit lately can do so again.
            ClientData.ServerClock.QueryServerTime());
    }

    /// <summary>The author of a post, as they were when they wrote it.</summary>
    public static PlayerInfo AuthorOf(ChatPostObject post)
    {
        AvatarObject figure = post.avatarInfo ?? new AvatarObject();
        (figure.UID, figure.name, figure.titleID) = (post.userID, post.name, post.titleID);
        // The post tells the player's own level, which is that of their figure.
        UnitObject shown = ShownUnit.Of(post.userID, figure.displayUnit)?.Unit
            ?? new UnitObject { id = figure.displayUnit, exp = Unknown };
        if (UnitDataObject.IsMyMainUnit(shown.id))
            shown = new UnitObject { id = shown.id, exp = shown.GetLevelExp(post.lv) };
        Relation relation = RelationTo(post.userID);
        return new PlayerInfo(figure, shown, relation, Seen: relation == Relation.Self ? "" : null) { Level = post.lv };
    }

    /// <summary>Opens a player's profile.</summary>
    public static void Visit(PlayerInfo player) => UIFrameManager.GoURL(UserProfilePage.Address + player.UID);

    /// <summary>Combines a player's account and figure; null for players without a figure or a company.</summary>
    /// <param name="isLender">Shows the player by the unit that they lend, instead of the one on their profile.</param>
    public static PlayerInfo? Describe(UserDataObject? account, AvatarObject? figure, bool isLender = false)
    {
        if (account is null || figure is null)
            return null;
        UnitObject? shown = account.GetUnitObjByID(isLender ? figure.supportFriendUnit : figure.displayUnit) ?? account.GetLeader();
        TimeSpan away = ClientData.ServerNow - ClientData.ServerTimeToLocalTime(account.lastAPUpdate);
        return shown is { id: >= 0 }
            ? new PlayerInfo(figure, shown, RelationTo(account.UID), SeenAgo(away), LastLogin: account.lastAPUpdate)
            {
                Level = account.GetPlayerLevel(),
            }
            : null;
    }

    private static string SeenAgo(TimeSpan away) => away.TotalHours < 1 ? ""
        : away.TotalDays < 1 ? Written(away.TotalHours, "ui_knight_memList_hours") : Written(away.TotalDays, "ui_knight_memList_days");

    private static string Written(double amount, string unit) => amount.ToString("#", CultureInfo.InvariantCulture) + Caption.Get(unit);
}
