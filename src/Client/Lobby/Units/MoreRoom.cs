using Vellmarch.Client.Lobby.Account;
using Vellmarch.Session.Net;
using Vellmarch.Shared.Requests;
using Vellmarch.Shared.Rules;

namespace Vellmarch.Client.Lobby.Units;

/// <summary>Sells the player room for more units and friends.</summary>
public static class MoreRoom
{
    public static void OfferForUnits()
    {
        if (ClientData.instance.userData?.UseOfBeds(ClientData.Tables.World) > 0)
            Offer(new BuyUnitCap(), "buyUnitCap");
        else
            Message.Tell(Caption.Get("buyUnitCap_title"), Caption.Get("error_BedsEnough"));
    }

    public static void OfferForFriends() => Offer(new BuyFriendCap(), "buyFriendCap");

    private static void Offer(Request<string> request, string caption)
    {
        ButtonSFX.Ok();
        Message.Ask(
            Caption.Get(caption + "_title"), Caption.Get(caption + "_Disc"),
            () => CoroutineHub.GetInstance().StartRoutine(Buy(request, caption)));
    }

    private static IEnumerator Buy(Request<string> request, string caption)
    {
        Reply<string> reply = new();
        yield return Server.Do(request, reply);
        if (!reply.IsGood)
            yield break;
        yield return AccountRefresh.AfterOrder(withNotices: false);
        SystemSFX.Play("SFX/System/bell");
        Message.Tell(Caption.Get(caption + "_title"), Caption.Get(caption + "_content"));
    }
}
