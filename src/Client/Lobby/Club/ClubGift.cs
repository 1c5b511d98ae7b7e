using Vellmarch.Client.Lobby.LoginBonus;
using Vellmarch.Shared.Rules;

namespace Vellmarch.Client.Lobby.Club;

/// <summary>The club's present of the day.</summary>
public static class ClubGift
{
    private const string ClubButton = "ClubButton", ClubURL = "/clubpage/";

    /// <summary>Whether a member of the club can still take today's present.</summary>
    public static bool IsThere
    {
        get
        {
            if (ClientData.instance.userData is not { } account
                || ClientData.GetMasterData()?.GetButtonSwitcher(ClubButton) is not { visiable: true })
                return false;
            return ClubPage.CanReceiveClub(account.IsInClub(ClientData.ServerNow));
        }
    }

    /// <summary>Queues the club's page while a member can take today's present.</summary>
    public static void Remind()
    {
        if (IsThere && ClientData.GetMasterData()?.GetButtonSwitcher(ClubButton) is { active: true })
            PageQueue.Add(ClubURL);
        else
            PageQueue.Remove(ClubURL);
    }
}
