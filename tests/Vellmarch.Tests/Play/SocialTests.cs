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

    [Fact]
    public void A_companion_at_the_door_can_be_let_go_for_goodwill()
    {
        EnterLobby();
        string player = ClientData.instance.LocalDataCache!.seqID!;
        GiftsListsObject visitor = new() { giftID = "visitor", from = "Trivet", message = "", gift = new GiftContent { type = "unit", value = 2018, amount = 1 } };
        Server.Parts.Database.Do(work => work.Get<GiftBox>(player).gifts = [visitor, Gold("purse", 20)]);
        int before = ClientData.instance.userData!.karma;
        // The letters can be reached from everywhere.
        foreach (string key in (string[])["units", "unit 2036", "details", "letters"])
            Player.Press(key);
        Player.Press("all but units");
        Player.WaitUntilGone("gift purse");
        Player.Press("gift visitor");
        Player.Press("dismiss");
        Player.Press("yes");
        Player.WaitUntil("goodwill", () => ClientData.instance.userData!.karma > before);
        Player.WaitUntilGone("gift visitor");
    }

    private static GiftsListsObject Gold(string id, int amount) =>
        new() { giftID = id, from = "Trivet", message = "For the road.", gift = new GiftContent { type = "gold", amount = amount } };
}
