using Vellmarch.Client.Lobby.Deploy;
using Vellmarch.Client.Lobby.People;

namespace Vellmarch.Client.Lobby.Older;

/// <summary>The friends who can lend a unit, for the older lobby. Those who must still rest cannot be chosen.</summary>
public sealed class AllySelectPanel : LobbyPanel
{
    private PlayerChooser friends = null!;
    private Action<PlayerInfo>? chosen;

    public override string URL => "/allyselectpanel/";

    /// <param name="chosen">Called with the chosen friend.</param>
    public void OpenAllyList(Action<PlayerInfo> chosen)
    {
        this.chosen = chosen;
        UIFrameManager.GoURL(URL);
        StartRoutine("friends", UpdateAllyList());
    }

    protected override Panel BuildWindow()
    {
        friends = new PlayerChooser(new SheetFrame(110, 90), SelectAllyPage.LineOf)
        {
            Position = Vector2.Zero, Pressed = SetAlly, List = { Empty = { Caption = "Ally_none" } },
        };
        friends.Head.Title = Caption.Get("Ally_title");
        friends.Head.Offer(order: false, filter: false);
        return friends;
    }

    private IEnumerator UpdateAllyList()
    {
        yield return BaseLobbyMode.updatingFriendList(-1, 0, doPreDownload: true, includeSkill: true);
        friends.Records = SelectAllyPage.Lenders();
    }

    private void SetAlly(PlayerInfo friend)
    {
        if (friend.Rest != "")
            return;
        Close();
        chosen?.Invoke(friend);
    }
}
