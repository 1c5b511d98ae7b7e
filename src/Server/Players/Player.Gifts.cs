using Vellmarch.Shared.Account;
using Vellmarch.Shared.Rules;
using Vellmarch.Shared.Tables;

namespace Vellmarch.Server.Players;

public sealed partial class Player
{
    private const string Innkeeper = "Gift_From_Inn", NoRoom = "Gift_NoRoom";

    public bool HasRoomFor(Goods goods) => goods.Amount <= RoomFor(goods);

    /// <summary>How many of some goods the player can take now.</summary>
    public int RoomFor(Goods goods) => Account.RoomFor(goods, tables.World);

    /// <summary>Refuses goods for which the player would pay in vain.</summary>
    public void NeedUseFor(Goods goods) => Refusal.Unless(goods.Amount <= Account.UseOf(goods, tables.World), "error_NoUseForMore");

    /// <summary>Puts goods without room into the gift box, and has the lobby announce it.</summary>
    private void KeepForLater(Goods goods)
    {
        if (goods.Amount <= 0)
            return;
        SendGift(goods, Innkeeper, NoRoom);
        Announce("noRoom");
    }

    /// <param name="from">The sender, as a name or a caption.</param>
    /// <param name="message">The message, as a text or a caption.</param>
    public void SendGift(Goods goods, string from, string message)
    {
        (from, message) = (tables.Caption(from), tables.Caption(message));
        List<GiftsListsObject> gifts = work.Get<GiftBox>(UID).gifts;
        // Whoever rings the bells every day has hundreds of some companions.
        if (goods.Kind is GoodsKind.Unit or GoodsKind.Weapon
            && gifts.Find(one => one.from == from && one.message == message
                && one.gift!.Goods with { Amount = goods.Amount } == goods) is { } same)
        {
            same.gift!.amount += goods.Amount;
            // The newest parcels come last.
            gifts.Remove(same);
            gifts.Add(same);
        }
        else
            gifts.Add(new GiftsListsObject
            {
                UID = UID, giftID = Guid.NewGuid().ToString("N"), from = from, message = message,
                gift = new GiftContent { type = goods.Word, value = goods.Id, amount = goods.Amount },
            });
        Announce("newGift");
    }
}
