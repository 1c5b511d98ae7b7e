using System.Collections;
using Vellmarch.Client.Audio;
using Vellmarch.Session.Data;
using Vellmarch.Session.Net;

namespace Vellmarch.Client.Lobby;

/// <summary>Room for more units and friends, which the player can buy.</summary>
public sealed partial class BaseLobbyMode
{
    public void BuyUnitCap() => AskToBuy("BuyUnitCap", "buyUnitCap");

    public void BuyFriendCap() => AskToBuy("BuyFriendCap", "buyFriendCap");

    private void AskToBuy(string command, string caption)
    {
        ButtonSFX.Ok();
        OpenMsg(Caption.Get(caption + "_title"), Caption.Get(caption + "_Disc"), _ => StartRoutine(command, Buy(command, caption)), null);
    }

    private IEnumerator Buy(string command, string caption)
    {
        OpenConnectingPage();
        ServerResponseObject reply = new();
        yield return ServerUtil.RESTCall(command, [], reply);
        if (reply is { IsFailed: false } && !reply.Result.StartsWith("error_", StringComparison.Ordinal))
        {
            yield return UpdateUserData(force: false, teamUseClient: true, updateGuildBuild: true, getNotice: true);
            SystemSFX.Play("SFX/System/bell");
            OpenMsg(Caption.Get(caption + "_title"), Caption.Get(caption + "_content"), null);
        }
        else if (reply.IsDisconnect)
        {
            OpenMsg(Caption.Get("Error"), Caption.Get("Net_Error"), static _ => GoBackTitle());
        }
        else
        {
            OpenMsg(Caption.Get("Error"), Caption.GetOr(reply.Result, Caption.Get("error_WithCode", reply.Result)), null);
        }
        CloseConnectingPage();
    }
}
