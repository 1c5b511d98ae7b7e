using Vellmarch.Client.Lobby.Account;
using Vellmarch.Session.Net;
using Vellmarch.Shared.Requests;

namespace Vellmarch.Client.Lobby.Units;

/// <summary>Sells the player room for more units and friends.</summary>
public static class MoreRoom
{
    public static void OfferForUnits() => Offer(new BuyUnitCap(), "buyUnitCap");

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
