using Vellmarch.Client.Lobby.Account;
using Vellmarch.Client.Lobby.Bells;
using Vellmarch.Client.Lobby.Equipment;
using Vellmarch.Client.Lobby.News;
using Vellmarch.Session.Net;
using Vellmarch.Session.Storage;
using Vellmarch.Shared.Requests;
using Vellmarch.Shared.Rules;
using static Vellmarch.Skin.Numbers;

namespace Vellmarch.Client.Lobby.Gifts;

/// <summary>The gifts that wait for the player: fetches and takes them, or dismisses units, for every page that lists them.</summary>
public sealed class Parcels
{
    private const string Ok = "ok", NewGift = "newGift";

    public static List<GiftsListsObject> Waiting => ClientData.instance.giftslistsObj ?? [];

    /// <summary>Called when the list has been fetched.</summary>
    public required Action Changed { get; init; }

    /// <summary>Plays the opening of a single gift; null where only <see cref="Reveal"/> shows the content.</summary>
    public Func<IEnumerator>? Opening { get; init; }

    /// <summary>The karma that the player gets for dismissing all units in a gift; 0 if they cannot be dismissed.</summary>
    public static int WorthOf(GiftsListsObject gift) =>
        gift.What is { Kind: GoodsKind.Unit } who && ClientData.instance.userData?.CanLetGo(who.Id, ClientData.Tables.World) == true
            ? (ClientData.GetUnitData(who.Id)?.GetKP(1, 0) ?? 0) * who.Amount : 0;

    /// <summary>Whether a gift goes with all others that the player has no more use for.</summary>
    public static bool IsUnneeded(GiftsListsObject gift) => gift.What is { Kind: GoodsKind.Unit } who
        && ClientData.instance.userData?.IsUnneeded(who.Id, ClientData.Tables.World) == true;

    public void Load() => CoroutineHub.GetInstance().StartOnce("parcels", updateGiftList());

    /// <summary>Fetches the list again if new gifts have come since.</summary>
    public void LookForNew()
    {
        if (ClientFlag.IsNew(NewGift))
            Load();
    }

    /// <param name="single">The gift that the player opens on its own; null for several.</param>
    public void Take(GiftsListsObject? single, params Request<giftResult>[] requests) =>
        CoroutineHub.GetInstance().StartOnce("take parcels", Receive(single, requests));

    /// <summary>Dismisses a unit that is still a gift, or several of a kind, if the player confirms.</summary>
    public void LetGo(GiftsListsObject gift)
    {
        if (gift.giftID is not { } id)
            return;
        Thing who = gift.What;
        string name = who.Goods.InWords;
        string question = Caption.Get(who.Amount > 1 ? "Gift_letManyGoAsk" : "Gift_letGoAsk", name, Written(WorthOf(gift)));
        // They may be new, or could still open a limit.
        if (ClientData.instance.userData is { } account && account.UseOf(who.Goods, ClientData.Tables.World) > 0)
        {
            bool isNew = account.FindCompanion(who.Id, ClientData.Tables.World) is null;
            question = $"{Caption.Get(isNew ? "Shop_unitNew" : "Shop_unitOwned")} {question}";
        }
        AskToLetGo(name, question, new DismissGiftUnit { giftID = id });
    }

    /// <summary>Dismisses the units of some gifts that the player has no more use for, if the player confirms.</summary>
    public void LetUnneededGo(IEnumerable<GiftsListsObject> gifts)
    {
        GiftsListsObject[] leaving = [.. gifts.Where(IsUnneeded)];
        if (leaving is [var only])
        {
            LetGo(only);
            return;
        }
        int heads = leaving.Sum(static gift => gift.What.Amount);
        AskToLetGo(
            Caption.Get("TeamDismissMany", Written(heads)), Caption.Get("DismissButRare", $"{heads}", Written(leaving.Sum(WorthOf))),
            new DismissButSRUnit { giftIDs = [.. leaving.Select(static gift => gift.giftID).OfType<string>()] });
    }

    private IEnumerator updateGiftList()
    {
        Reply<List<GiftsListsObject>> reply = new();
        yield return Server.Do(new ListGifts(), reply);
        if (reply.Value is not { } box)
            yield break;
        ClientData.instance.giftslistsObj = box;
        Changed();
        CoroutineHub.GetInstance().StartRoutine(ServerEvents.Commit(NewGift));
    }

    /// <summary>
    /// Takes gifts. Those that left the list count as taken, whatever the answers said. Gifts without room stay, and the player is told so.
    /// </summary>
    private IEnumerator Receive(GiftsListsObject? single, Request<giftResult>[] requests)
    {
        (Belongings before, List<GiftsListsObject> waited) = (Belongings.Now(), Waiting);
        int left = 0;
        foreach (Request<giftResult> request in requests)
        {
            Reply<giftResult> reply = new();
            yield return Server.Do(request, reply);
            left += reply.Value?.unitAddFail?.Count ?? 0;
            if (single is not null && left == 0 && reply.Value?.result == Ok && Opening is not null)
                yield return Opening();
        }
        yield return CoroutineHub.AtOnce(AccountRefresh.Now(), updateGiftList());
        ILookup<string?, int> still = Waiting.ToLookup(static gift => gift.giftID, static gift => gift.gift?.amount ?? 0);
        Goods[] came =
        [
            .. waited.Where(static gift => Goods.KindOf(gift.gift?.type) is not null).Select(gift => (All: gift.gift!.Goods, gift.giftID))
                .Select(gift => gift.All with { Amount = gift.All.Amount - still[gift.giftID].Sum() })
                .Where(static goods => goods.Amount > 0),
        ];
        if (left > 0)
            TellWhatStays(came.Length > 0 ? null : single?.gift);
        // The opening animation has already shown anything but units and weapons.
        if (single is null || Opening is null || single.What.Kind is GoodsKind.Unit or GoodsKind.Weapon)
            Reveal.Play(RewardEntry.Of(Together(came), before), withWeapons: true);
    }

    /// <summary>
    /// Sums up goods of the same kind, such as hundreds of gifts of gold or ten swords. Companions arrive one after the other.
    /// </summary>
    private static IEnumerable<Goods> Together(Goods[] came) =>
    [
        .. came.Where(static goods => goods.Kind == GoodsKind.Unit)
            .SelectMany(static one => Enumerable.Repeat(one with { Amount = 1 }, one.Amount)),
        .. came.Where(static goods => goods.Kind != GoodsKind.Unit)
            .GroupBy(static goods => (goods.Kind, goods.Id))
            .Select(static heap => new Goods(heap.Key.Kind, heap.Key.Id, heap.Sum(static goods => goods.Amount))),
    ];

    private static void TellWhatStays(GiftContent? gift)
    {
        if (gift is null)
        {
            Notice.Show(Caption.Get("Gift_noRoomYet"));
            return;
        }
        string reason = Goods.KindOf(gift.type) switch
        {
            GoodsKind.Weapon => "error_weaponBuyTooMuch",
            // A unit that could not join had no bed; one that is there already has no limit left to break.
            GoodsKind.Unit when ClientData.instance.userData?.FindCompanion(gift.value, ClientData.Tables.World) is null =>
                "error_unitBuyTooMuch",
            GoodsKind.Unit => "ClaimGiftFailedUnit",
            _ => "",
        };
        Message.Tell(Caption.Get("GiftBox"), $"{Caption.Get("ClaimGiftFailed")}\n{Caption.Get(reason)}".TrimEnd());
    }

    /// <summary>Asks twice, as for those who live at the inn already.</summary>
    private void AskToLetGo(string who, string question, Request<giftResult> request)
    {
        Ask(question, () => Ask(Caption.Get("TeamDismissDoubleCaption", who), LetGo));

        static void Ask(string text, Action yes) => Message.AskLoss(Caption.Get("Gift_letGo"), text, yes);

        void LetGo()
        {
            int before = ClientData.instance.userData?.karma ?? 0;
            Orders.Send(request, answer =>
            {
                if (answer?.result == Ok)
                    Notice.Show(Caption.Get("TeamDismissDone", Written((ClientData.instance.userData?.karma ?? before) - before)));
                Load();
            }, refused: Load);
        }
    }
}
