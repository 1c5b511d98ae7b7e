using Vellmarch.Shared.Account;
using Vellmarch.Shared.Rules;

namespace Vellmarch.Server.Players;

/// <summary>Gifts that the player has not taken yet.</summary>
public sealed class GiftBox
{
    public List<GiftsListsObject> gifts = [];
}

public sealed partial class Player
{
    private const string Innkeeper = "Gift_From_Inn", NoRoom = "Gift_NoRoom";

    public bool HasRoomFor(GiftContent gift) => gift.type switch
    {
        UnitWord => Account.RoomForCompanion(NowKnownAs(gift.value)) >= gift.amount,
        Weapon => Account.RoomForWeapons(tables.Constants) >= gift.amount,
        Item => RoomFor(Find(Account.items, gift.value)) >= gift.amount,
        Skill => RoomFor(Find(Account.skills, gift.value)) >= gift.amount,
        _ => true,
    };

    /// <summary>Puts goods without room into the gift box, and has the lobby announce it.</summary>
    private void KeepForLater(string word, int id, int amount)
    {
        if (amount <= 0)
            return;
        SendGift(word, id, amount, Innkeeper, NoRoom);
        Announce("noRoom");
    }

    /// <param name="from">The sender, as a name or a caption.</param>
    /// <param name="message">The message, as a text or a caption.</param>
    public void SendGift(string word, int id, int amount, string from, string message)
    {
        // Gives units and weapons one by one, since each may or may not find room.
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
