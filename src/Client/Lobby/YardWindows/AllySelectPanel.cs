using Vellmarch.Client.Lobby.Deploy;
using Vellmarch.Client.Lobby.People;

namespace Vellmarch.Client.Lobby.YardWindows;

/// <summary>The friends who can lend a unit, in the yard. Those who must still rest cannot be chosen.</summary>
public sealed class AllySelectPanel : PlayerWindow
{
    private Action<PlayerInfo>? chosen;

    public override string URL => "/allyselectpanel/";

    /// <param name="chosen">Called with the chosen friend.</param>
    public void OpenAllyList(Action<PlayerInfo> chosen)
    {
        this.chosen = chosen;
        Players.Head.Search.Value = "";
        UIFrameManager.GoURL(URL);
        StartRoutine("friends", UpdateAllyList());
    }

    protected override Panel BuildWindow()
    {
        Panel window = base.BuildWindow();
        Players.Head.Title = Caption.Get("Ally_title");
        Players.List.Empty.Caption = "Ally_none";
        return window;
    }

    private IEnumerator UpdateAllyList()
    {
        yield return OtherPlayers.FetchFriends(-1, 0, includeSkill: true);
        Players.Records = SelectAllyPage.Lenders();
        while (true)
        {
            // The cards tell the time of rest in minutes.
            yield return Wait.RealSeconds(60);
            Players.List.InPlace(() => Players.Records = SelectAllyPage.Lenders());
        }
    }

    protected override string LineOf(PlayerInfo player) => SelectAllyPage.LineOf(player);

    protected override void Choose(PlayerInfo friend)
    {
        if (friend.Rest != "")
            return;
        Close();
        chosen?.Invoke(friend);
    }
}
