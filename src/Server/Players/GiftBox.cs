using Vellmarch.Shared.Account;

namespace Vellmarch.Server.Players;

/// <summary>Gifts that the player has not taken yet.</summary>
public sealed class GiftBox
{
    public List<GiftsListsObject> gifts = [];
}
