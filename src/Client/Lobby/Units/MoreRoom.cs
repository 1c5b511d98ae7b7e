using Vellmarch.Client.Lobby.Account;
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

    private static void Offer(Request<string> request, string caption) => Message.Ask(
        Caption.Get(caption + "_title"), Caption.Get(caption + "_Disc"),
        () => Orders.Send(request, _ =>
        {
            SystemSFX.Play("SFX/System/bell");
            Message.Tell(Caption.Get(caption + "_title"), Caption.Get(caption + "_content"));
        }));
}
