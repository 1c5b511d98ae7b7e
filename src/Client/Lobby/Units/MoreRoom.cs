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
            Offer("buyUnitCap", forFriends: false, static price => new BuyUnitCap { agreed = price });
        else
            Message.Tell(Caption.Get("buyUnitCap_title"), Caption.Get("error_BedsEnough"));
    }

    public static void OfferForFriends() => Offer("buyFriendCap", forFriends: true, static price => new BuyFriendCap { agreed = price });

    /// <summary>Asks the server for the price, then the player.</summary>
    private static void Offer(string caption, bool forFriends, Func<int, Request<string>> order) =>
        CoroutineHub.GetInstance().StartOnce(caption, Ask(caption, forFriends, order));

    private static IEnumerator Ask(string caption, bool forFriends, Func<int, Request<string>> order)
    {
        Reply<GetRoomForSale.Lot> reply = new();
        yield return Server.Do(new GetRoomForSale { forFriends = forFriends }, reply);
        if (reply.Value is not { } lot)
            yield break;
        if (!Goods.Gem(lot.price).IsHeld)
        {
            Message.Tell(Caption.Get(caption + "_title"), Caption.Get("error_NotEnough_gem"));
            yield break;
        }
        Message.AskPrice(
            Caption.Get(caption + "_title"), Caption.Get(caption + "_Disc", $"{lot.places}", $"{lot.price}"),
            () => Orders.Send(order(lot.price), _ =>
            {
                SystemSFX.Play("SFX/System/bell");
                Message.Tell(Caption.Get(caption + "_title"), Caption.Get(caption + "_content", $"{lot.places}"));
            }));
    }
}
