using System.Collections;
using Vellmarch.Client.Audio;
using Vellmarch.Session.Data;
using Vellmarch.Session.Net;
using Vellmarch.Shared.Requests;

namespace Vellmarch.Client.Lobby;

/// <summary>Room for more units and friends, which the player can buy.</summary>
public sealed partial class BaseLobbyMode
{
    public void BuyUnitCap() => AskToBuy(new BuyUnitCap(), "buyUnitCap");

    public void BuyFriendCap() => AskToBuy(new BuyFriendCap(), "buyFriendCap");

    private void AskToBuy(Request<string> request, string caption)
    {
        ButtonSFX.Ok();
        OpenMsg(Caption.Get(caption + "_title"), Caption.Get(caption + "_Disc"), _ => StartRoutine(Buy(request, caption)), null);
    }

    private IEnumerator Buy(Request<string> request, string caption)
    {
        Reply<string> reply = new();
        yield return Server.Do(request, reply);
        if (reply.IsGood)
        {
            yield return UpdateUserData(force: false, teamUseClient: true, updateGuildBuild: true, getNotice: true);
            SystemSFX.Play("SFX/System/bell");
            OpenMsg(Caption.Get(caption + "_title"), Caption.Get(caption + "_content"), null);
        }
    }
}
