using System.Numerics;
using Vellmarch.Engine.Interface;
using Vellmarch.Session.Data;
using Vellmarch.Skin;
using Vellmarch.Skin.Widgets;

namespace Vellmarch.Client.Lobby.Social;

/// <summary>Finds new friends: by their number, or among those who walk the same roads. Also tells how others find the player.</summary>
public sealed class SearchFriendsPage : PlayerListPage
{
    private const float FieldWidth = 316, KeyWidth = 142, End = 614;

    private InputField searchFirendInput = null!;
    private CodeSlip UserIDLabel = null!, MyInviteCodeLabel = null!;

    public override string URL => "/searchfriendspage/";

    protected override bool CanSearch => false;

    public void ShowOwn(string number, string inviteCode) => (UserIDLabel.Text, MyInviteCodeLabel.Text) = (number, inviteCode);

    protected override void Build()
    {
        base.Build();
        Players.Head.Offer(order: false, filter: false);
        Players.Head.Title = Caption.Get("RecommendedFriends_Title");
        Players.List.Empty.Caption = "NoneRecommendedFriendsResult";
        Players.AddFoot(
            CodeSlip.SlipHeight + 26, UserIDLabel = new CodeSlip("Social_yourNumber")
            {
                Name = "your number", Position = new Vector2(-CodeSlip.SlipWidth / 2 - 4, 0),
            },
            MyInviteCodeLabel = new CodeSlip("Social_yourCode") { Name = "your code", Position = new Vector2(CodeSlip.SlipWidth / 2 + 4, 0) });
    }

    protected override IEnumerable<Widget> MakeKeys()
    {
        yield return searchFirendInput = new InputField
        {
            Name = "number", Icon = "Magnify", Hint = Label.TextOf("Social_numberHint") ?? "", Width = FieldWidth, Height = Measures.Touch,
            Position = new Vector2(End - KeyWidth - Measures.Gap - FieldWidth / 2, 0),
        };
        yield return new TealButton
        {
            Name = "search", Caption = "Social_search", Width = KeyWidth, Height = Measures.Touch, Position = new Vector2(End - KeyWidth / 2, 0),
        };
    }
}
