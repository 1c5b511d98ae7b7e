using Vellmarch.Shared.Account;
using Vellmarch.Shared.Tables;

namespace Vellmarch.Server.Lobby;

/// <summary>The server's own button on the home page of all players; the table Server/HomeLink.json.</summary>
public sealed class HomeLink
{
    /// <summary>A page on the web, or one of the game such as "/questpage/2"; without one there is no button.</summary>
    public string address = "";

    /// <summary>The address of a picture, or "".</summary>
    public string picture = "";

    /// <summary>The caption on the button.</summary>
    public string words = "";

    /// <summary>The time in which it is there; always without one.</summary>
    public TimePeriod? time;

    public static void Show(Call call)
    {
        HomeLink link = call.Tables.Own<HomeLink>();
        UserDataObject account = call.Player.Account;
        bool isThere = link.address != "" && link.time?.IsInTime(call.Now.Date) != false;
        (account.fullVerURL, account.fullVerImgURL, account.fullVerMsg) =
            isThere ? (link.address, link.picture, link.words == "" ? "" : call.Tables.Caption(link.words)) : ("", "", "");
    }
}
