using Vellmarch.Client.Lobby.Equipment;
using Vellmarch.Shared.Requests;
using static Vellmarch.Skin.Numbers;

namespace Vellmarch.Client.Lobby.Gifts;

/// <summary>The gifts that wait for the player. With a filter, only gifts of that kind are taken at once.</summary>
public sealed partial class GiftContentPage : SectionPage
{
    private const int Everything = 0, Companions = 1;

    /// <summary>The ways to sort the gifts. The server sends the newest first.</summary>
    private static readonly (string Caption, Func<IEnumerable<GiftsListsObject>, IEnumerable<GiftsListsObject>> Sort)[] Orders =
    [
        ("Gift_newest", static gifts => gifts),
        ("Gift_oldest", static gifts => gifts.Reverse()),
        ("Gift_rarest", static gifts => gifts.OrderByDescending(static gift => gift.What.Stars)),
    ];

    private readonly Parcels box;
    private int order;

    public GiftContentPage()
    {
        box = new Parcels { Changed = ShowBox, Opening = OpenParcel };
        Parts.Add(new Follows(Topic.Flags, box.LookForNew));
    }

    public override string URL => "/giftcontentpage/";

    protected override string Outlook => "post";

    protected override string Lesson => "OpenGiftPage";

    protected override string TitleCaption => "GiftBox";

    public override void OnOpen(string[] param)
    {
        base.OnOpen(param);
        list.Head.Search.Value = "";
        box.Load();
    }

    public override void CatchUp()
    {
        base.CatchUp();
        box.Load();
    }

    private void ShowBox()
    {
        GiftCapLabel.Text = Caption.Get("Gift_waiting", Written(Parcels.Waiting.Count));
        bool isEmpty = Parcels.Waiting.Count == 0;
        list.SetShown(!isEmpty);
        GiftCapLabel.SetShown(!isEmpty);
        (nothing.Width, nothing.Position) = isEmpty ? (ListAndSheet.WholeWidth, Vector2.Zero)
            : (ListAndSheet.SheetWidth, new Vector2(ListAndSheet.SheetX, 0));
        place.Width = nothing.Width - 2 * Border;
        nothingWords.Caption = isEmpty ? "Gift_none" : "Gift_nothing";
        list.List.InPlace(openList);
    }

    private void openList()
    {
        SignChip kind = kinds.CurrentChoice;
        list.Head.Order.Caption = Orders[order].Caption;
        IEnumerable<GiftsListsObject> ofKind = Parcels.Waiting
            .Where(gift => kind.Value == Everything || Sorts[kind.Value - 1].Contains(gift.What.Kind));
        list.Show([.. Orders[order].Sort(ofKind)]);
        takeAll.Text = Caption.Get(
            kind.Value == Everything ? "Gift_takeAll" : "Gift_takeKind", Caption.Get(kind.Caption).ToLowerInvariant());
        allButUnit.SetShown(kind.Value != Companions);
        letAllGo.SetShown(kind.Value == Companions);
        ShowKeys();
    }

    /// <summary>Opens the keys for several gifts while they would do something with those in the list.</summary>
    private void ShowKeys()
    {
        takeAll.Enabled = list.List.Records.Count > 0;
        allButUnit.Enabled = list.List.Records.Any(IsThing);
        letAllGo.Enabled = list.List.Records.Any(Parcels.IsUnneeded);
    }

    private void ChangeOrder(int next)
    {
        order = next % Orders.Length;
        openList();
    }

    // ---- Taking gifts

    private void ReceiveGift()
    {
        if (list.Current is { giftID: { } id } gift)
            box.Take(gift, new GetGift { giftID = id });
    }

    /// <summary>Whether the list shows only those gifts that the player searched for.</summary>
    private bool IsSearching => list.List.Records.Count < list.Records.Count;

    private void ReceiveThings()
    {
        if (IsSearching || kinds.CurrentChoice.Value != Everything)
            TakeListed(IsThing);
        else
            box.Take(null, new GetGiftButUnitWeapon());
    }

    private static bool IsThing(GiftsListsObject gift) => gift.What.Kind is not (GoodsKind.Unit or GoodsKind.Weapon);

    private void TakeListed(Func<GiftsListsObject, bool> isWanted) => box.Take(null, new GetAllGifts
    {
        giftIDs = [.. list.List.Records.Where(isWanted).Select(static gift => gift.giftID).OfType<string>()],
    });

    private void ReceiveAllGift()
    {
        int kind = kinds.CurrentChoice.Value;
        if (IsSearching)
            TakeListed(static _ => true);
        else if (kind == Everything)
            box.Take(null, new GetAllGifts());
        else
            box.Take(null, [.. Sorts[kind - 1].Select(static one => new GetAllGiftByCategory { category = new Goods(one).Word })]);
    }

    private IEnumerator OpenParcel()
    {
        parcel.Open();
        yield return AnyPress.OrAfter(ParcelView.End);
    }

    private void Dismiss()
    {
        if (list.Current is { } gift)
            box.LetGo(gift);
    }

    private void ShowChosen()
    {
        pane.SetShown(list.Current is not null);
        nothing.SetShown(list.Current is null);
        if (list.Current is not { } gift)
            return;
        Thing what = gift.What;
        parcel.Show(what);
        (title.Text, message.Text, sender.Text) = (what.Goods.InWords, gift.message ?? "", gift.from ?? "");
        int karma = Parcels.WorthOf(gift);
        dismiss.SetShown(karma > 0);
        (take.Width, take.Position) = karma > 0 ? (288, new Vector2(64, Frame.FootLine))
            : (ListAndSheet.TextWidth, new Vector2(0, Frame.FootLine));
        dismiss.Text = $"{karma}";
    }
}
