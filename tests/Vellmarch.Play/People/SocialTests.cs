using Vellmarch.Engine.Net;
using Vellmarch.Server.Players;

namespace Vellmarch.Tests.Play;

public class SocialTests : PlayTest
{
    private const int Lunch = 9;

    [Fact]
    public void Gifts_are_opened_one_by_one_or_all_together()
    {
        EnterLobby();
        string player = ClientData.instance.LocalDataCache!.seqID!;
        Server.Parts.Database.Do(work => work.Get<GiftBox>(player).gifts =
        [
            Gold("second", 20), Gold("third", 300), Lunches("lunch", 1), Gold("first", 1000),
        ]);
        int before = ClientData.instance.userData!.gold;
        Player.Press("letters");
        Player.Press("gift first");
        Player.Press("take");
        Player.WaitUntil("the first gift", () => ClientData.instance.userData!.gold == before + 1000);
        Player.WaitUntilGone("gift first");
        // Things of a kind that is not listed stay.
        Player.Press("kind Gift_items");
        Player.Press("all but units");
        Player.Press("ok");
        Player.WaitUntilGone("gift lunch");
        Assert.Equal(["second", "third"], Own<GiftBox>().gifts.Select(static gift => gift.giftID));
        Player.Press("kind Gift_all");
        Player.Press("take all");
        Player.WaitUntil("the others", () => ClientData.instance.userData!.gold == before + 1320);
        Player.WaitUntilGone("gift second");
        Assert.Empty(Own<GiftBox>().gifts);
    }

    [Fact]
    public void Somebody_new_is_welcomed_though_they_share_their_parcel()
    {
        EnterLobby();
        string player = ClientData.instance.LocalDataCache!.seqID!;
        Server.Parts.Database.Do(work => work.Get<GiftBox>(player).gifts = [Visitor("pair", 2018, heads: 2)]);
        Player.Press("letters");
        Player.Press("take");
        Player.Find(Caption.Get("Reveal_welcome"));
    }

    [Theory]
    [InlineData(1, "This cannot be undone. Really let Yew go?")]
    [InlineData(2, "This cannot be undone. Really let Yew x2 go?")]
    public void Companions_at_the_door_can_be_let_go_for_goodwill(int heads, string question)
    {
        EnterLobby();
        string player = ClientData.instance.LocalDataCache!.seqID!;
        Server.Parts.Database.Do(work => work.Get<GiftBox>(player).gifts = [Visitor("visitor", 2018, heads), Gold("purse", 20)]);
        int before = ClientData.instance.userData!.karma;
        // The letters can be opened from every page.
        foreach (string key in (string[])["units", "unit 2036", "details", "letters"])
            Player.Press(key);
        Player.Press("all but units");
        Player.Press("ok");
        Player.WaitUntilGone("gift purse");
        Player.Press("gift visitor");
        Player.Press("dismiss");
        Player.Press("yes");
        Player.Find(question);
        Player.Press("yes");
        int worth = ClientData.GetUnitData(2018)!.GetKP(1, 0) * heads;
        Player.WaitUntil("goodwill", () => ClientData.instance.userData!.karma == before + worth);
        Player.WaitUntilGone("gift visitor");
    }

    [Fact]
    public void Only_listed_companions_whom_nobody_needs_are_let_go_together()
    {
        const int Other = 2011, Brace = 2007, Newcomer = 2003;
        EnterLobby(static account => account.units!.AddRange([new() { id = Other, limit = 6 }, new() { id = Brace, limit = 6 }]));
        string player = ClientData.instance.LocalDataCache!.seqID!;
        Server.Parts.Database.Do(work => work.Get<GiftBox>(player).gifts =
            [Visitor("stays", Other), Visitor("goes", Brace), Visitor("new", Newcomer)]);
        int before = ClientData.instance.userData!.karma;
        Player.Press("letters");
        Player.Press("kind Gift_units");
        Player.Write("search", Caption.GetUnitName(Brace));
        Player.WaitUntilGone("gift stays");
        Player.Press("let all go");
        Player.Press("yes");
        Player.Find("This cannot be undone. Really let Brace go?");
        Player.Press("yes");
        int worth = ClientData.GetUnitData(Brace)!.GetKP(1, 0);
        Player.WaitUntil("goodwill", () => ClientData.instance.userData!.karma == before + worth);
        Assert.Equal(["stays", "new"], Own<GiftBox>().gifts.Select(static gift => gift.giftID));

        SceneObject.Find("search")!.Get<TextInput>()!.Value = "";
        Player.Find("gift new");
        Player.Press("let all go");
        Player.Press("yes");
        Player.Press("yes");
        Player.WaitUntilGone("gift stays");
        Assert.Equal("new", Assert.Single(Own<GiftBox>().gifts).giftID);
    }

    [Fact]
    public void Five_hundred_letters_are_taken_once_though_nobody_hears_the_answer()
    {
        EnterLobby();
        string player = ClientData.instance.LocalDataCache!.seqID!;
        Server.Parts.Database.Do(work => work.Get<GiftBox>(player).gifts =
            [Lunches("lunch", 3), .. Enumerable.Range(1, 499).Select(static i => Gold($"{i}", 10))]);
        (int gold, int lunches) = (ClientData.instance.userData!.gold, ClientData.instance.GetItemNum(Lunch));
        Player.Press("letters");
        Player.Find("gift 499");
        Player.Press("sort");
        Player.Find("gift lunch");
        SpoiltLine line = new(Trouble.Unheard);
        Transfer.Route(line);
        Player.Press("take all");
        Player.Press("ok");
        Assert.Contains(line.Spoilt, static path => path.Contains("GetAllGifts", StringComparison.Ordinal));
        Assert.Equal((gold + 4990, lunches + 3), (ClientData.instance.userData!.gold, ClientData.instance.GetItemNum(Lunch)));
        Assert.Empty(Own<GiftBox>().gifts);
        Player.Find("Nothing on the step today.");
    }

    private static GiftsListsObject Visitor(string id, int unit, int heads = 1) =>
        new() { giftID = id, from = "Trivet", message = "", gift = new GiftContent { type = "unit", value = unit, amount = heads } };

    private static GiftsListsObject Lunches(string id, int amount) =>
        new() { giftID = id, from = "Trivet", message = "", gift = new GiftContent { type = "item", value = Lunch, amount = amount } };

    private static GiftsListsObject Gold(string id, int amount) =>
        new() { giftID = id, from = "Trivet", message = "For the road.", gift = new GiftContent { type = "gold", amount = amount } };
}
