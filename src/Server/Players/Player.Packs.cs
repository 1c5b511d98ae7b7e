using Vellmarch.Shared.Account;
using Vellmarch.Shared.Tables;

namespace Vellmarch.Server.Players;

public sealed partial class Player
{
    /// <summary>Gives the contents of a pack, from the table of gift boxes.</summary>
    public List<LotteryResponseData> GivePack(int id, int count)
    {
        GiftBoxItem[]? content = tables.Pack(id);
        Refusal.Unless(content != null, "error_ItemNotFound");
        return [.. content.SelectMany(goods => Give(goods.type!, goods.id, goods.amount * count))];
    }
}
