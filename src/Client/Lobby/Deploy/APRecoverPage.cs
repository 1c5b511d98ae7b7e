using System.Globalization;
using Vellmarch.Client.Lobby.Account;
using Vellmarch.Client.Lobby.Equipment;
using Vellmarch.Session.Net;
using Vellmarch.Shared.Requests;
using Vellmarch.Shared.Rules;
using static Vellmarch.Skin.Numbers;

namespace Vellmarch.Client.Lobby.Deploy;

/// <summary>Restores action points. Gems and some items restore all of them.</summary>
public sealed class APRecoverPage : RefillPage
{
    /// <summary>The item that restores all points, and so is too good for a few.</summary>
    public const int WholeLamp = 2;

    private const int Many = int.MaxValue;

    /// <summary>The points that may come by themselves while the player reads the question.</summary>
    private const int WhileReading = 2;

    private int wanted, promised;

    public override string URL => "/aprecoverpage";

    protected override IEnumerable<RefillOffer> Offers =>
    [
        .. Enumerable.Range(0, WholeLamp)
            .Select(static item => new RefillOffer(Goods.Item(item), ClientData.GetItemData(item)?.basicValue ?? 0, Many)),
        new(Goods.Item(WholeLamp), Account.GetAPMax(), 1),
        .. Account.gem >= Refill.Gems ? [new RefillOffer(Goods.Gem(Refill.Gems), Account.GetAPMax(), 1)] : Array.Empty<RefillOffer>(),
    ];

    protected override RefillNeed Need =>
        new("APRecoverPageTitle", "coin.action", "APRecover_none", Account.GetAP(), Account.GetAPMax(), wanted, "error_APFull");

    private static UserDataObject Account => ClientData.instance.userData ?? new UserDataObject();

    /// <param name="param">May name the page below, and the points that are wanted; by default all of them.</param>
    public override void OnOpen(string[] param)
    {
        wanted = int.TryParse(param.ElementAtOrDefault(3), NumberStyles.None, CultureInfo.InvariantCulture, out int need) ? need : 0;
        base.OnOpen(param);
    }

    protected override string WordFor(RefillOffer refill, int count) =>
        refill.Goods.Kind == GoodsKind.Gem ? Caption.Get("APRecover_useGems", $"{Refill.Gems}") : base.WordFor(refill, count);

    /// <summary>The stall that sells oil for gold, too.</summary>
    protected override string Shop => "/shoppage/stalls/1";

    /// <summary>Offers that restore all points are expensive, so the player is asked first.</summary>
    protected override string Question(RefillOffer refill)
    {
        promised = Need.GainOf(refill, 1);
        return refill.AtOnce > 1 ? ""
            : refill.Goods.Kind == GoodsKind.Gem ? Caption.Get("APRecoverMessageGems", $"{Refill.Gems}", Written(promised))
            : QuestionFor(refill.Goods.Id);
    }

    /// <summary>The question before an item is used up; "" for a small one of which nothing would be wasted.</summary>
    public static string QuestionFor(int item) => ItemUse.WasteOf(item, 1, ItemTarget.None) is { Length: > 0 } waste ? waste
        : item == WholeLamp ? Caption.Get("APRecoverMessageContent", Goods.Item(item).Name) : "";

    protected override IEnumerator Use(RefillOffer refill, int count, Action<bool> ended) =>
        refill.Goods.Kind == GoodsKind.Gem ? PayGems(ended) : base.Use(refill, count, ended);

    private IEnumerator PayGems(Action<bool> ended)
    {
        Reply<string> reply = new();
        yield return Orders.Run(new UseGemToRecoveryAP { atLeast = promised - WhileReading }, reply);
        ended(reply.IsGood);
    }
}
