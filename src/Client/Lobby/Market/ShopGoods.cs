using Vellmarch.Session.Net;
using Vellmarch.Shared.Requests;

namespace Vellmarch.Client.Lobby.Market;

/// <summary>
/// Fetches the goods of the shops. A second request for the same goods is dropped meanwhile. After a failure the known goods stay, and a
/// player who waits is told.
/// </summary>
public static class ShopGoods
{
    private const string NoShop = "GetShopContentFailed", NoActivityShop = "GetActivityShopList";

    private static readonly HashSet<Request> underWay = [];

    static ShopGoods() => Loop.AddReset(underWay.Clear);

    /// <param name="isAwaited">Whether the player waits for the reply.</param>
    public static IEnumerator OfShop(bool isAwaited) =>
        Ask(new GetShopContent(), NoShop, isAwaited, static goods => ClientData.Shops.shopContent = [.. goods]);

    /// <summary>Fetches the goods that are sold for karma.</summary>
    public static IEnumerator ForKarma(bool isAwaited) =>
        Ask(new GetKPShopContent(), NoShop, isAwaited, static goods => ClientData.Shops.kpShopContent = [.. goods]);

    /// <summary>Fetches the list of activity shops.</summary>
    public static IEnumerator Stores(bool isAwaited, Action<ServerResponseObject>? told = null) =>
        Ask(new GetActivityShopList(), NoActivityShop, isAwaited, static shops => ClientData.Shops.activityZone = [.. shops], told);

    /// <summary>Fetches the goods of an activity shop. Those that are sold out stand last.</summary>
    public static IEnumerator OfStore(
        int store, bool isAwaited, Action<Reply<List<ActivityStoreContent>>>? told = null) =>
        Ask(new GetActivityShopItems { activityID = store }, NoActivityShop, isAwaited, sent => Take(store, sent), told);

    private static void Take(int store, List<ActivityStoreContent> sent)
    {
        List<ActivityStoreContent> goods = [.. sent.Where(static entry => entry is not null)];
        for (int i = 0; i < goods.Count; i++)
            goods[i].sortIndex = i;
        ClientData.Shops.activityContent =
            ClientData.Shops.activityStoreList[store] = [.. goods.OrderBy(static entry => entry.limit == 0)];
    }

    private static IEnumerator Ask<T>(
        Request<List<T>> request, string failure, bool isAwaited, Action<List<T>> take, Action<Reply<List<T>>>? told = null)
    {
        if (!underWay.Add(request))
            yield break;
        Reply<List<T>> reply = new();
        try
        {
            yield return isAwaited ? Server.Ask(request, reply) : Server.AskQuietly(request, reply);
        }
        finally
        {
            underWay.Remove(request);
        }
        if (reply.Value is { } content)
            take(content);
        // Known goods are only looked at again.
        else if (isAwaited && reply.Ending != Ending.Lost)
            Message.Tell(Caption.Get("Warning"), Caption.Get(failure));
        told?.Invoke(reply);
    }
}
