using Vellmarch.Client.Lobby.People;
using Vellmarch.Session.Net;
using Vellmarch.Shared.Requests;
using Vellmarch.Shared.Rules;

namespace Vellmarch.Client.Lobby.Social;

/// <summary>Finds new friends, by their number or among suggested players. Also shows the player's own number.</summary>
public sealed class SearchFriendsPage : PlayerListPage
{
    public const string Address = "/searchfriendspage/";
    private const float FieldWidth = 316, KeyWidth = 142, End = 614;

    private InputField searchFirendInput = null!;
    private CodeSlip UserIDLabel = null!, MyInviteCodeLabel = null!;

    /// <summary>The number of the current search; "" for none.</summary>
    private string searched = "";

    public override string URL => Address;

    protected override bool CanSearch => false;

    public override void OnOpen(string[] param)
    {
        base.OnOpen(param);
        UserIDLabel.Text = ClientData.instance.userData?.publicID ?? "";
        MyInviteCodeLabel.SetShown(ClientData.GetMasterData()?.canUseInvitation == true);
        searchFirendInput.Value = "";
        StartRoutine("code", GetInviteCode());
        StartRoutine("list", Suggest());
    }

    public override void CatchUp()
    {
        if (Players.Records.Count == 0)
            StartRoutine("list", Suggest());
    }

    protected override void Build()
    {
        base.Build();
        // Somebody may say yes, or part, while the page is open.
        Parts.Add(new Follows(Topic.Account, ShowRelations));
        Players.Head.Offer(order: false, filter: false);
        Players.AddFoot(
            CodeSlip.SlipHeight + 26, UserIDLabel = new CodeSlip("Social_yourNumber", "CopyUserIDResult")
            {
                Name = "your number", Position = new Vector2(-CodeSlip.SlipWidth / 2 - 4, 0),
            },
            MyInviteCodeLabel = new CodeSlip("Social_yourCode", "CopyInviteCodeResult", OpenInviteCodeHint)
            {
                Name = "your code", Position = new Vector2(CodeSlip.SlipWidth / 2 + 4, 0),
            });
    }

    protected override IEnumerable<Widget> MakeKeys()
    {
        yield return searchFirendInput = new InputField
        {
            Name = "number", Icon = "Magnify", Hint = Label.TextOf("Social_numberHint") ?? "", Width = FieldWidth, Height = Measures.Touch,
            CharacterLimit = 100, Position = new Vector2(End - KeyWidth - Measures.Gap - FieldWidth / 2, 0),
            Submitted = _ => SearchFriends(),
        };
        yield return new TealButton
        {
            Name = "search", Caption = "Social_search", Width = KeyWidth, Height = Measures.Touch,
            Position = new Vector2(End - KeyWidth / 2, 0), Clicked = SearchFriends,
        };
    }

    /// <summary>Two who ask each other are friends at once, which answers a request.</summary>
    protected override void Meet()
    {
        ShowRelations();
        UIFrameManager.GetPage<SnsPage>()?.LookForRequests();
    }

    private void ShowRelations() =>
        Show([.. Players.Records.Select(static player => player with { Relation = OtherPlayers.RelationTo(player.UID) })]);

    private IEnumerator GetInviteCode()
    {
        MyInviteCodeLabel.Text = "";
        Reply<string> reply = new();
        yield return Server.InsistQuietly(new GetInviteCode(), reply);
        MyInviteCodeLabel.Text = reply.Value ?? "";
    }

    /// <summary>Searches for the number in the field; without one, lists the suggested players.</summary>
    private void SearchFriends()
    {
        ButtonSFX.Ok();
        string number = searchFirendInput.Value.Trim();
        if (number == "")
            StartRoutine("list", Suggest());
        else if (number != searched)
            StartRoutine("list", Search(number));
    }

    private IEnumerator Suggest() => List(new SuggestFriends(), "RecommendedFriends_Title", Caption.Get("NoneRecommendedFriendsResult"));

    private IEnumerator Search(string number)
    {
        searched = number;
        try
        {
            yield return List(new FetchUserUID { f0 = number }, "SearchFriendResult", Caption.Get("NoneSearchFriendResult", number));
        }
        finally
        {
            searched = "";
        }
    }

    private IEnumerator List(Request<List<string>> question, string title, string nobody)
    {
        Reply<List<string>> reply = new();
        yield return Server.Do(question, reply);
        if (reply.Value is { } ids)
            yield return OtherPlayers.Fetch(ids, ShowFound);

        void ShowFound(List<PlayerInfo> found)
        {
            (Players.Head.Title, Players.List.Empty.Text) = (Caption.Get(title), nobody);
            FromStart(() => Show(found));
        }
    }

    private static void OpenInviteCodeHint() => Message.Tell(
        Caption.Get("InviteCode"), Caption.Get("InviteCodeMsg_Base", $"{SocialLimits.WelcomeGuests}"));
}
