using System.Collections;
using Vellmarch.Session.Data;
using Vellmarch.Session.Net;
using Vellmarch.Shared.Requests;
using Vellmarch.Shared.Tables;

namespace Vellmarch.Client.Lobby;

/// <summary>
/// Asks what the shops sell. Only one of these requests runs at a time; one that comes meanwhile is dropped. When one fails,
/// the player is told, and what was known stays.
/// </summary>
public sealed partial class BaseLobbyMode
{
    private const string NoShop = "GetShopContentFailed", NoActivityShop = "GetActivityShopList";

    private static bool updateDBLock;

    /// <summary>Is told how a request went.</summary>
    public delegate void callback_sro(ServerResponseObject reply);

    /// <param name="needConnectPage">The player waits for it.</param>
    public static IEnumerator UpdateShopContent(bool needConnectPage) =>
        AskShop(new GetShopContent(), NoShop, needConnectPage, static goods => ClientData.instance.shopContent = [.. goods]);

    /// <summary>What is sold for karma.</summary>
    public static IEnumerator UpdateKPShopContent(bool needConnectPage) =>
        AskShop(new GetKPShopContent(), NoShop, needConnectPage, static goods => ClientData.instance.kpShopContent = [.. goods]);

    /// <summary>Which activity shops there are.</summary>
    public static IEnumerator GetActivityShopList(bool needConnectPage, callback_sro? cb) => AskShop(
        new GetActivityShopList(), NoActivityShop, needConnectPage, static shops => ClientData.instance.activityZone = [.. shops], cb);

    /// <summary>What one of them sells. What is sold out stands last.</summary>
    public static IEnumerator GetActivityShopContent(int ActivityId, bool needConnectPage, callback_sro? cb) => AskShop(
        new GetActivityShopItems { activityID = ActivityId }, NoActivityShop, needConnectPage, sent => TakeGoods(ActivityId, sent), cb);

    private static void TakeGoods(int shop, List<ActivityStoreContent> sent)
    {
        List<ActivityStoreContent> goods = [.. sent.Where(static entry => entry is not null)];
        for (int i = 0; i < goods.Count; i++)
            goods[i].sortIndex = i;
        ClientData.instance.activityContent = ClientData.instance.activityStoreList[shop] = [.. goods.OrderBy(static entry => entry.limit == 0)];
    }

    private static IEnumerator AskShop<T>(Request<List<T>> request, string failure, bool needConnectPage, Action<List<T>> take, callback_sro? cb = null)
    {
        if (updateDBLock)
            yield break;
        updateDBLock = true;
        Reply<List<T>> reply = new();
        try
        {
            yield return needConnectPage ? Server.Ask(request, reply) : Server.AskQuietly(request, reply);
        }
        finally
        {
            updateDBLock = false;
        }
        if (reply.Value is { } content)
            take(content);
        else if (reply.Ending != Ending.Lost || !needConnectPage)
            OpenMsg(Caption.Get("Warning"), Caption.Get(failure), null);
        cb?.Invoke(reply);
    }
}
