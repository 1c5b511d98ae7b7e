using Vellmarch.Client.Lobby.Gifts;

namespace Vellmarch.Client.Lobby.YardWindows;

/// <summary>An entry of the yard's list of gifts: the gift, its letter, and its keys.</summary>
public sealed class GiftCard : Widget
{
    public const float CardWidth = 960, CardHeight = GiftsCard.CardHeight;
    private const float End = CardWidth / 2, KeyHeight = 54, ReceiveWidth = 170, DismissWidth = 116;

    private readonly GiftsCard card;
    private readonly Label Detail;
    private readonly EnamelButton DismissBtn;
    private GiftsListsObject? gift;

    public GiftCard(Action<GiftsListsObject> receive, Action<GiftsListsObject> dismiss)
    {
        (Width, Height) = (CardWidth, CardHeight);
        Children.Add(card = new GiftsCard { Position = new Vector2(GiftsCard.CardWidth / 2 - End, 0) });
        Children.Add(Detail = new Label
        {
            Name = "message", Style = Lettering.Label.In(Palette.Mist), ReadsMarks = false, Width = 300, Height = 60, Wraps = true,
            MaxLines = 3, Pivot = Pivot.Left, Align = new Vector2(0, 0.5f), Position = new Vector2(GiftsCard.CardWidth + 16 - End, 0),
        });
        Children.Add(DismissBtn = new PaperButton
        {
            Name = "let go", Icon = "Flower", Width = DismissWidth, Height = KeyHeight,
            Position = new Vector2(End - ReceiveWidth - 8 - DismissWidth / 2, 0), Clicked = () => Give(dismiss),
        });
        Children.Add(new GoldButton
        {
            Name = "receive", Caption = "Gift_take", Icon = "GiftOpen", Width = ReceiveWidth, Height = KeyHeight,
            Position = new Vector2(End - ReceiveWidth / 2, 0), Clicked = () => Give(receive),
        });
    }

    public void Show(GiftsListsObject gift)
    {
        this.gift = gift;
        Name = $"parcel {gift.giftID}";
        card.Show(gift, isChosen: false);
        Detail.Text = gift.message ?? "";
        int karma = Parcels.WorthOf(gift);
        DismissBtn.Text = $"{karma}";
        DismissBtn.SetShown(karma > 0);
    }

    private void Give(Action<GiftsListsObject> action)
    {
        if (gift is not null)
            action(gift);
    }
}
