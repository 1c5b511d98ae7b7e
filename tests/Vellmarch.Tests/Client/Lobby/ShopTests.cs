using Vellmarch.Client.Lobby;
using Vellmarch.Engine.Net;
using Vellmarch.Tests.Session;
using Vellmarch.Tests.Session.Net;

namespace Vellmarch.Tests.Client.Lobby;

public class ShopTests : DataTest
{
    private readonly PaperServer server = new();

    public ShopTests() => Transfer.Route(server);

    [Fact]
    public void What_is_sold_out_stands_last_and_every_shop_is_remembered()
    {
        server.Answer = (_, _) => """[{"id":1,"limit":0},null,{"id":2,"limit":2},{"id":3,"limit":-1},{"id":4,"limit":0}]""";
        Finish(BaseLobbyMode.GetActivityShopContent(7, false, null));
        Assert.Equal([(2, 1), (3, 2), (1, 0), (4, 3)], ClientData.Shops.activityContent!.Select(goods => (goods.id, goods.sortIndex)));
        Assert.Equal(7, server.Heard[^1].Param["activityID"]);

        server.Answer = (_, _) => """[{"id":9,"limit":0}]""";
        Finish(BaseLobbyMode.GetActivityShopContent(9, false, null));
        Assert.Equal(9, Assert.Single(ClientData.Shops.activityContent!).id);
        Assert.Equal([7, 9], ClientData.Shops.activityStoreList.Keys);
    }

    [Fact]
    public void A_request_is_dropped_while_another_runs_and_a_failed_one_changes_nothing()
    {
        int told = 0;
        server.Answer = (_, _) => """[{"id":3}]""";
        CoroutineHub.GetInstance().StartRoutine(BaseLobbyMode.GetActivityShopList(false, _ => told++));
        Finish(BaseLobbyMode.GetActivityShopList(false, _ => told++));
        Finish(Until(() => told == 1));
        Assert.Single(server.Heard, heard => heard.Command == "GetActivityShopList");

        server.Answer = (_, _) => "!broken";
        Finish(BaseLobbyMode.GetActivityShopList(false, reply => Assert.True(reply.IsFailed)));
        Assert.Equal(3, Assert.Single(ClientData.Shops.activityZone!).id);
        Finish(BaseLobbyMode.UpdateShopContent(false));
        Assert.Null(ClientData.Shops.shopContent);
    }
}
