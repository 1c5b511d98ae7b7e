using Vellmarch.Client.Lobby.Account;
using Vellmarch.Client.Lobby.News;
using Vellmarch.Client.Lobby.People;
using Vellmarch.Client.Lobby.Units;
using Vellmarch.Session.Net;
using Vellmarch.Shared.Requests;

namespace Vellmarch.Client.Lobby.Social;

/// <summary>The player's friends, or the players who ask for friendship.</summary>
public sealed class ManageFriendsPage(bool showsRequests) : PlayerListPage
{
    public const string Friends = "/managefriendspage/", Requests = "/friendrequestspage/";

    private const int displayRange = 100;

    /// <summary>Parts of other players' accounts that no list shows, so the server need not send them.</summary>
    public static readonly string[] friendIgnoreArr =
        ["PVP", "Stage", "Item", "Skills", "Gold", "Gem", "Friends", "LotteryProbability", "Title"];

    /// <summary>The ids of the listed players, in the server's order.</summary>
    private List<string> queryIDList = [];

    private List<PlayerInfo> players = [];

    /// <summary>Switches between hundreds of friends; requests have no such tabs.</summary>
    private SecondTabSwitcher SwitchFirendList = null!;
    private ListOrder order = null!;
    private CoralButton? rejectAll;

    public override string URL => showsRequests ? Requests : Friends;

    public override void OnOpen(string[] param)
    {
        base.OnOpen(param);
        Reload();
        // The list follows the account.
        if (!showsRequests)
            StartRoutine("account", AccountRefresh.ForFriends());
    }

    public override void CatchUp() => Reload(isQuiet: true);

    protected override void Build()
    {
        base.Build();
        Players.Head.Offer(order: true, filter: false);
        order = PlayerOrder.On(this, Players.Head, () => FromStart(SortUnit));
        Players.List.Empty.Caption = showsRequests ? "NoFriendRequestTips" : "NoFriendTips";
        Parts.Add(new Follows(Topic.Account | Topic.Flags, showsRequests ? DropFriends : FollowAccount));
        if (!showsRequests)
            Players.Head.Search.Changed += _ => LookEverywhere();
    }

    protected override IEnumerable<Widget> MakeKeys()
    {
        yield return new BuyCapButton { Name = "room for friends", type = BuyCapButton.CapType.Friend, Position = new Vector2(232, 0) };
        yield return showsRequests
            ? rejectAll = new CoralButton
            {
                Name = "reject all", Icon = "CloseThick", Caption = "Social_rejectAll", Width = 210, Height = Measures.SmallButton,
                Position = new Vector2(509, 0), Clicked = RejectAll,
            }
            : SwitchFirendList = new SecondTabSwitcher
            {
                Name = "hundreds", Position = new Vector2(496, 4), Chosen = _ => FromStart(() => Reload()),
            };
    }

    protected override void Meet()
    {
        // The list of friends follows the account, so only requests are fetched again.
        if (showsRequests)
            Reload();
    }

    /// <param name="isQuiet">Whether the player does not wait for the list.</param>
    public void Reload(bool isQuiet = false) => StartRoutine("list", showsRequests ? LoadRequests(isQuiet) : LoadFriends(isQuiet));

    private static List<string> AllFriends => [.. PrivateWords.FormerFriends, .. ClientData.instance.userData?.friends ?? []];

    private IEnumerator LoadFriends(bool isQuiet)
    {
        List<string> friends = AllFriends;
        int hundreds = (friends.Count + displayRange - 1) / displayRange;
        SwitchFirendList.SetDisableStartIdx(hundreds);
        SwitchFirendList.Count = Math.Min(hundreds, SecondTabSwitcher.Most);
        SwitchFirendList.SetShown(hundreds > 1);
        queryIDList = PageOf(friends);
        return OtherPlayers.Fetch(queryIDList, ShowPlayers, isQuiet);
    }

    private IEnumerator LoadRequests(bool isQuiet) => OtherPlayers.FetchRequests([], asked =>
    {
        queryIDList = [.. asked];
        UIFrameManager.GetPage<SnsPage>()?.ShowRequests(asked.Count);
    }, ShowPlayers, isQuiet);

    private void ShowPlayers(List<PlayerInfo> found)
    {
        players = found;
        rejectAll?.Enabled = found.Count > 0;
        if (!showsRequests)
            ForgetThoseGone();
        SortUnit();
        // The message of a request stays on the card until the player sorts the list.
        if (showsRequests)
            Show([.. Players.Records.Select(static player => player with { Worth = "" })]);
    }

    /// <summary>Takes the marks off former friends who have left the game: nobody can read any more what they have written.</summary>
    private void ForgetThoseGone()
    {
        foreach (string gone in PrivateWords.FormerFriends.Intersect(queryIDList).Except(players.Select(static player => player.UID)))
            CoroutineHub.GetInstance().StartRoutine(ServerEvents.Commit(RoomTalk.NewPost, gone));
    }

    /// <summary>Takes those out of the requests whom the player has befriended on their profile.</summary>
    private void DropFriends()
    {
        if (players.RemoveAll(static player => OtherPlayers.RelationTo(player.UID) == Relation.Friend) == 0)
            return;
        ShowPlayers(players);
        UIFrameManager.GetPage<SnsPage>()?.ShowRequests(players.Count);
    }

    /// <summary>The friends of the open tab. A search looks through all tabs.</summary>
    private List<string> PageOf(List<string> friends) =>
        [.. Players.Head.Search.Value.Trim() != "" ? friends : friends.Skip(displayRange * SwitchFirendList.GetTeamIdx).Take(displayRange)];

    /// <summary>Whether others are listed than there should be.</summary>
    private bool IsBehind => !PageOf(AllFriends).SequenceEqual(queryIDList);

    /// <summary>Fetches the friends of the other tabs for a search, and leaves them out again after it.</summary>
    private void LookEverywhere()
    {
        if (IsBehind)
            Reload(isQuiet: true);
    }

    /// <summary>Updates the list when the friends or their unread messages have changed.</summary>
    private void FollowAccount()
    {
        if (!isOK)
            return;
        if (IsBehind)
            Reload();
        else if (Players.Records.Any(static player => player.HasWritten != PrivateWords.IsUnread(player.UID)))
            SortUnit();
    }

    private void SortUnit() =>
        Show(PlayerOrder.Sort(players.Select(static player => player with { HasWritten = PrivateWords.IsUnread(player.UID) }), order));

    private void RejectAll()
    {
        ButtonSFX.Ok();
        // Those whom the search leaves out stay.
        List<string> listed = [.. Players.List.Records.Select(static player => player.UID)];
        if (listed.Count == 0)
            Message.Tell(Caption.Get("Warning"), Caption.Get("SnsRejectAllEmpty_Msg"));
        else
            StartOnce("reject all", Reject(listed));
    }

    private IEnumerator Reject(List<string> listed)
    {
        Reply<string> reply = new();
        yield return Server.Do(new RejectAllFriend { targets = listed }, reply);
        Reload();
    }
}
