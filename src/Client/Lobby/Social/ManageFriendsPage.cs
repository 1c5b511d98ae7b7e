using System.Numerics;
using Vellmarch.Client.Ui.Pages;
using Vellmarch.Client.Ui.Widgets;
using Vellmarch.Engine.Interface;
using Vellmarch.Skin;
using Vellmarch.Skin.Widgets;

namespace Vellmarch.Client.Lobby.Social;

/// <summary>The player's friends, or those who would like to be.</summary>
public sealed class ManageFriendsPage(bool showsRequests) : PlayerListPage
{
    private const int PerTab = 100;

    private SecondTabSwitcher SwitchFirendList = null!;

    public override string URL => showsRequests ? "/friendrequestspage/" : "/managefriendspage/";

    /// <summary>Lists longer than a hundred are read a hundred at a time.</summary>
    public void SetCount(int friends) => SwitchFirendList.SetDisableStartIdx((friends + PerTab - 1) / PerTab);

    protected override void Build()
    {
        base.Build();
        Players.Head.Offer(order: !showsRequests, filter: false);
        Players.Head.Order.Caption = "LastLogin";
        Players.List.Empty.Caption = showsRequests ? "Social_noRequests" : "Social_noFriends";
    }

    protected override IEnumerable<Widget> MakeKeys()
    {
        yield return new BuyCapButton { Name = "room for friends", type = BuyCapButton.CapType.Friend, Position = new Vector2(232, 0) };
        SwitchFirendList = new SecondTabSwitcher { Name = "hundreds", Position = new Vector2(496, 4) };
        yield return showsRequests
            ? new CoralButton
            {
                Name = "reject all", Icon = "CloseThick", Caption = "Social_rejectAll", Width = 210, Height = Measures.SmallButton,
                Position = new Vector2(509, 0),
            }
            : SwitchFirendList;
    }
}
