using Vellmarch.Client.Lobby.Arena;

namespace Vellmarch.Tests.Play;

public class ArenaTests : PlayTest
{
    private const int FreshSocks = 11, RoundsOfADay = 5;

    [Fact]
    public void Fresh_socks_bring_more_rounds()
    {
        EnterLobby();
        ChangeAccount(static account => account.items!.Add(new ObjectContainer { id = FreshSocks, num = 1 }));
        ClientData.instance.userData!.items!.Add(new ObjectContainer { id = FreshSocks, num = 1 });
        UIFrameManager.Open<ArenaPVPCountRecoverPage>();
        Player.Press("use");
        Player.WaitUntilGone("use");
        Assert.Equal(2 * RoundsOfADay, ClientData.Rivals.myArenaData?.dailyPKPoint);
        Assert.Equal(0, ClientData.instance.GetItemNum(FreshSocks));
    }
}
