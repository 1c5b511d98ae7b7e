using Vellmarch.Client.Lobby.Gifts;
using Vellmarch.Shared.Requests;

namespace Vellmarch.Client.Lobby.YardWindows;

/// <summary>All gifts in one window, in the yard.</summary>
public sealed class GiftPanel : YardWindow
{
    private readonly Parcels box;
    private readonly List<GiftsListsObject> gifts = [];
    private RecordList<GiftsListsObject, GiftCard> giftCards = null!;
    private EnamelButton takeAll = null!;

    public GiftPanel()
    {
        box = new Parcels { Changed = ShowGifts };
        giftCards.Records = gifts;
        Parts.Add(new Follows(Topic.Flags, box.LookForNew));
    }

    public override string URL => "/giftpanel/";

    protected override string Lesson => "OpenGiftPage";

    public override void OnOpen(string[] param)
    {
        base.OnOpen(param);
        giftCards.View.ResetPosition();
        box.Load();
    }

    protected override Panel BuildWindow() => MakeWindow(
        "gifts", "GiftBox", GiftCard.CardWidth, 640,
        giftCards = new(
            new(GiftCard.CardWidth, GiftCard.CardHeight + 8, PerLine: 1), () => new GiftCard(ReceiveGift, gift => box.LetGo(gift)),
            static (card, gift) => card.Show(gift))
        {
            Name = "gift list", Width = GiftCard.CardWidth + BarRoom, Ground = Palette.Petrol, Position = new Vector2(BarRoom / 2, 0),
            Parts = { Fill(below: 90) }, Empty = { Caption = "Gift_none" }, EmptyIcon = "Gift",
        },
        takeAll = new GoldButton
        {
            Name = "take all gifts", Caption = "Gift_takeAll", Icon = "HandOkay", Width = 300, Height = 56, Position = new Vector2(0, -268),
            Clicked = ReceiveAllGift,
        });

    /// <summary>Updates the list without scrolling it, so that the player can go on with the next gift.</summary>
    private void ShowGifts()
    {
        gifts.Clear();
        gifts.AddRange(Parcels.Waiting);
        giftCards.Refresh();
        takeAll.Enabled = gifts.Count > 0;
    }

    private void ReceiveGift(GiftsListsObject gift)
    {
        if (gift.giftID is { } id)
            box.Take(gift, new GetGift { giftID = id });
    }

    private void ReceiveAllGift() => box.Take(null, new GetAllGifts());
}
