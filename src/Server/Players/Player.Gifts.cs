using Vellmarch.Shared.Account;

namespace Vellmarch.Server.Players;

/// <summary>What waits until a player takes it.</summary>
public sealed class GiftBox
{
    public List<GiftsListsObject> gifts = [];
}

public sealed partial class Player
{
    public void SendGift(string word, int id, int amount, string from, string message)
    {
        work.Get<GiftBox>(UID).gifts.Add(new GiftsListsObject
        {
            UID = UID,
            giftID = Guid.NewGuid().ToString("N"),
            gift = new GiftContent { type = word, value = id, amount = amount },
            from = from,
            message = message,
        });
        Announce("newGift");
    }
}
