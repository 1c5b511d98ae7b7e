using Vellmarch.Server.Players;
using Vellmarch.Session.Data;
using Vellmarch.Shared.Account;

namespace Vellmarch.Tests.Play;

public class SocialTests : PlayTest
{
    [Fact]
    public void Gifts_are_opened_one_by_one_or_all_together()
    {
        EnterLobby();
        string player = ClientData.instance.LocalDataCache!.seqID!;
        Server.Parts.Database.Do(work => work.Get<GiftBox>(player).gifts =
        [
            Gold("second", 20), Gold("third", 300), Gold("first", 1000),
        ]);
        int before = ClientData.instance.userData!.gold;
        Player.Press("letters");
        Player.Press("gift first");
        Player.Press("take");
        Player.WaitUntil("the first gift", () => ClientData.instance.userData!.gold == before + 1000);
        Player.WaitUntilGone("gift first");
        Player.Press("take all");
        Player.WaitUntil("the others", () => ClientData.instance.userData!.gold == before + 1320);
        Player.WaitUntilGone("gift second");
        Assert.Empty(Server.Parts.Database.Do(work => work.Get<GiftBox>(player).gifts));
    }

    private static GiftsListsObject Gold(string id, int amount) =>
        new() { giftID = id, from = "Trivet", message = "For the road.", gift = new GiftContent { type = "gold", amount = amount } };
}
