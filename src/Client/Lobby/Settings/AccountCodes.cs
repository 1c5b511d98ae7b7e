using Vellmarch.Session.Net;
using Vellmarch.Session.Storage;
using Vellmarch.Shared.Requests;

namespace Vellmarch.Client.Lobby.Settings;

/// <summary>Fetches codes for the player to pass on: one moves the account to another computer, the other invites friends.</summary>
internal static class AccountCodes
{
    /// <param name="tell">Shows a message with a title.</param>
    /// <param name="show">Shows the code, or the folder to take along, with an explanation.</param>
    public static IEnumerator FetchForTransfer(Action<string, string> tell, Action<string, string> show)
    {
        if (!ServerFolder.IsHome)
            return Fetch(
                new GetTransferID { deviceID = ClientData.instance.LocalDataCache?.deviceID ?? "" }, tell,
                code => show(code, $"{Caption.Get("TransferAccountContent")}\n[B5362B]{code}[-]"));
        show(Folders.Data, Caption.Get("TransferAccountFolder", Folders.Data));
        return Enumerable.Empty<object>().GetEnumerator();
    }

    /// <summary>Puts a transfer code on the clipboard.</summary>
    public static void Copy(string code) =>
        ClipboardManager.CopyToClipboard(Caption.Get("CopyTransferAccountResult", code) is { Length: > 0 } text ? text : code);

    /// <param name="tell">Shows a message with a title.</param>
    public static IEnumerator FetchForFriends(Action<string, string> tell) =>
        Fetch(new GetInviteCode(), tell, code => tell(Caption.Get("InviteCode"), code));

    private static IEnumerator Fetch(Request<string> request, Action<string, string> tell, Action<string> found)
    {
        Reply<string> reply = new();
        yield return Server.Do(request, reply);
        if (reply.Value is { Length: > 0 } code)
            found(code);
        else if (reply.IsGood)
            tell(Caption.Get("Error"), Caption.Get("error_BadRequest"));
    }
}
