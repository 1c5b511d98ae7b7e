using Vellmarch.Client.App;
using Vellmarch.Client.Lobby.People;

namespace Vellmarch.Client.Lobby.Social;

/// <summary>Pictures of the pages about friends, and of the request for friendship.</summary>
public static class SocialShots
{
    private static readonly PlayerInfo Helper = new(
        new AvatarObject
        {
            name = "Old Bartholomew Quillfeather", UID = "U3", titleID = 6, profileBackground = 2, displayUnit = 2042,
            supportFriendUnit = 2007,
        },
        new UnitObject { id = 2042, exp = 52000 }, Relation.Stranger);

    [AddsShots]
    public static void Register()
    {
        foreach (TabLink tab in SnsPage.Tabs)
            Shots.AddPage("friends-" + tab.Word, SnsPage.Address + tab.Word);
        Shots.AddPage("friends-ask", SnsPage.Address + "find", "meet");
        Shots.AddPage("friends-profile", SnsPage.Address + "find", "visit");
        Shots.AddPage("friends-part", SnsPage.Address + "friends", "away");
        Shots.AddPage("friends-alone", SnsPage.Address + "friends", "meet");
        Shots.AddPage("friends-room", SnsPage.Address + SnsPage.Talk, "change room");
        Shots.AddPage("friends-order", SnsPage.Address + "friends", "sort");
        Shots.Add("new-friend", OfferFriendship);
    }

    private static IEnumerator OfferFriendship()
    {
        ListShots.MakeWorld();
        Scenes.Active.Add(new Backdrop { SpriteName = "scene.dusk" });
        AddFriendPanel.Open(Helper, null);
        yield break;
    }
}
