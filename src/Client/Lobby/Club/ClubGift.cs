using Vellmarch.Client.Lobby.LoginBonus;
using Vellmarch.Session.Storage;
using Vellmarch.Shared.Rules;

namespace Vellmarch.Client.Lobby.Club;

/// <summary>The club's present of the day.</summary>
public static class ClubGift
{
    /// <summary>The flag that marks the way to the club; it is 0 while the present waits.</summary>
    public const string News = "newBasket";

    private const string ClubButton = "ClubButton", ClubURL = "/clubpage/";

    /// <summary>Whether a member of the club can still take today's present.</summary>
    public static bool IsThere
    {
        get
        {
            if (ClientData.instance.userData is not { } account
                || ClientData.GetMasterData()?.GetButtonSwitcher(ClubButton) is not { visiable: true })
                return false;
            return ClubPage.CanReceiveClub(account.IsInClub(ClientData.ServerNow, ClubPage.DayBegins));
        }
    }

    /// <summary>Marks the club, and queues its page, while a member can take today's present.</summary>
    public static void Remind()
    {
        bool canTake = IsThere && ClientData.GetMasterData()?.GetButtonSwitcher(ClubButton) is { active: true };
        ClientFlag.SetNew(News, canTake);
        if (canTake)
            PageQueue.Add(ClubURL);
        else
            PageQueue.Remove(ClubURL);
    }
}
