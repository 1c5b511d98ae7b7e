using Vellmarch.Client.Lobby.Equipment;

namespace Vellmarch.Client.Lobby.Gifts;

/// <summary>A gift in the list, with its sender.</summary>
public sealed class GiftsCard : Slip
{
    public const float CardWidth = 334, CardHeight = 78;
    private const float TextLeft = 82 - CardWidth / 2;

    private GiftsListsObject? objData;
    private readonly ThingCard thing;
    private readonly Label name, sender;

    public GiftsCard()
    {
        (Width, Height) = (CardWidth, CardHeight);
        Children.Add(thing = new ThingCard
        {
            Name = "thing", Width = 62, Height = 62, Touchable = false, Position = new Vector2(41 - CardWidth / 2, 1),
        });
        Children.Add(name = new Label
        {
            Name = "name", Style = Lettering.Strong, Width = CardWidth - 94, Pivot = Pivot.Left, Align = new Vector2(0, 0.5f),
            Position = new Vector2(TextLeft, 12),
        });
        Children.Add(sender = new Label
        {
            Name = "sender", Style = Lettering.Small, ReadsMarks = false, Width = CardWidth - 94, Pivot = Pivot.Left,
            Align = new Vector2(0, 0.5f), Position = new Vector2(TextLeft, -13),
        });
        Parts.Add(new Explains(() => objData?.What.Details));
    }

    public void Show(GiftsListsObject gift, bool isChosen)
    {
        objData = gift;
        Thing what = gift.What;
        thing.Show(what);
        if (what.Amount <= 1)
            thing.Count = "";
        (Name, name.Text, sender.Text, IsChosen) = ($"gift {gift.giftID}", what.Title, Caption.Get("Gift_from", gift.from), isChosen);
    }
}

public static class GiftExtensions
{
    extension(GiftsListsObject gift)
    {
        /// <summary>What a gift holds. Goods of a kind that this game does not know yet are a parcel.</summary>
        public Thing What => new(Goods.KindOf(gift.gift?.type) is null ? new Goods(GoodsKind.Pack) : gift.gift!.Goods);
    }
}
