using Vellmarch.Shared.Account;
using Vellmarch.Shared.Rules;

namespace Vellmarch.Server.Players;

/// <summary>What waits until a player takes it.</summary>
public sealed class GiftBox
{
    public List<GiftsListsObject> gifts = [];
}

public sealed partial class Player
{
    private const string Innkeeper = "Gift_From_Inn", NoRoom = "Gift_NoRoom";

    public bool HasRoomFor(GiftContent gift) => gift.type switch
    {
        UnitWord => Account.RoomForCompanion(gift.value) >= gift.amount,
        Weapon => Account.RoomForWeapons(tables.Constants) >= gift.amount,
        Item => RoomFor(Find(Account.items, gift.value)) >= gift.amount,
        Skill => RoomFor(Find(Account.skills, gift.value)) >= gift.amount,
        _ => true,
    };

    /// <summary>Keeps what finds no place, and has the lobby say so.</summary>
    private void KeepForLater(string word, int id, int amount)
    {
        if (amount <= 0)
            return;
        SendGift(word, id, amount, Innkeeper, NoRoom);
        Announce("noRoom");
    }

    /// <param name="from">Who sends it, as a name or a caption.</param>
    /// <param name="message">What is written on it, likewise.</param>
    public void SendGift(string word, int id, int amount, string from, string message)
    {
        // Units and weapons come one by one, so that each finds its place or waits for it.
        for (; word is UnitWord or Weapon && amount > 1; amount--)
            SendGift(word, id, 1, from, message);
        work.Get<GiftBox>(UID).gifts.Add(new GiftsListsObject
        {
            UID = UID,
            giftID = Guid.NewGuid().ToString("N"),
            gift = new GiftContent { type = word, value = id, amount = amount },
            from = tables.Caption(from),
            message = tables.Caption(message),
        });
        Announce("newGift");
    }
}
