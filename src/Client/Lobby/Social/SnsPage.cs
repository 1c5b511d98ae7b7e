using Vellmarch.Client.Ui.Pages;

namespace Vellmarch.Client.Lobby.Social;

/// <summary>Everybody else on the road: who talks, who is a friend, who would like to be one.</summary>
public sealed class SnsPage : TabPage
{
    public const string Address = "/friendpage/";

    public static readonly TabLink[] Tabs =
    [
        new("/chatroompage/", "Social_chat", "chat"), new("/managefriendspage/", "Social_friends", "friends"),
        new("/friendrequestspage/", "Social_requests", "requests"), new("/searchfriendspage/", "Social_find", "find"),
    ];

    public override string URL => Address;

    protected override string Lesson => "OpenSNSPage";

    public override IReadOnlyList<TabLink> AllTabs => Tabs;

    protected override string TitleCaption => "Social_title";

    /// <summary>They stand on the list, not on the sheet beside it.</summary>
    protected override float LastTabEnds => 102;
}
