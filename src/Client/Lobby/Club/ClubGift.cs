using Vellmarch.Client.Lobby.LoginBonus;
using Vellmarch.Session.Data;
using Vellmarch.Shared.Rules;

namespace Vellmarch.Client.Lobby.Club;

/// <summary>The club's present of the day.</summary>
public static class ClubGift
{
    private const string ClubButton = "ClubButton", ClubURL = "/clubpage/";

    /// <summary>The player is a member of the club, and today's present is still there.</summary>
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

    /// <summary>Members who have not had it are led to the club.</summary>
    public static void Remind()
    {
        if (IsThere && ClientData.GetMasterData()?.GetButtonSwitcher(ClubButton) is { active: true })
            PageQueue.Add(ClubURL);
    }
}
