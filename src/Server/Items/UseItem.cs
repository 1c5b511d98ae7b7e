using System.Text.Json;
using Vellmarch.Server.Players;
using Vellmarch.Shared.Account;
using Vellmarch.Shared.Tables;

namespace Vellmarch.Server.Items;

/// <summary>
/// Uses an item, or several of them on one unit. With "ask" nothing happens yet: the client gets the question that it puts
/// to the player.
/// </summary>
public sealed class UseItem : Command
{
    private const string Ask = "ask", Use = "use";

    /// <summary>A number, or a list of them.</summary>
    public required JsonElement itemID;

    /// <summary>As many numbers as there are items.</summary>
    public required JsonElement count;

    public int unitID = -1;
    public int skillID = -1;
    public int questID = -1;

    /// <summary>Older pages send none, and read the whole account from the reply.</summary>
    public string type = "";

    public int selectedIdx = -1;

    public override object Refused(string word, string text) => word;

    public override object Run(Call call)
    {
        int[] ids = Numbers(itemID), counts = Numbers(count);
        Refusal.Unless(ids.Length > 0 && ids.Length == counts.Length && ids.Distinct().Count() == ids.Length);
        if (type == Ask)
            return Question(call, Row(call, ids[0]));
        Refusal.Unless(type is Use or "");
        ItemEffects effects = new(call, unitID, skillID, selectedIdx);
        List<LotteryResponseData> gained = [];
        for (int i = 0; i < ids.Length; i++)
        {
            ItemDataObject item = Row(call, ids[i]);
            // A list holds as many of each as its page lets the player choose.
            bool isFree = itemID.ValueKind == JsonValueKind.Array || counts[i] == 1;
            Refusal.Unless(counts[i] > 0 && (isFree || (item.canUseMultiple && (item.useMultipleMax < 0 || counts[i] <= item.useMultipleMax))));
            call.Player.Take(Player.Item, item.id, counts[i]);
            gained.AddRange(effects.Apply(item, counts[i]));
        }
        if (type == "")
            return call.Player.Account;
        return gained.Count == 0 ? "" : gained.Select(static goods => new GiftContent { type = Player.WordOf(goods.type), value = goods.id, amount = goods.amount });
    }

    private static object Question(Call call, ItemDataObject item) => new
    {
        title = call.Server.Tables.Caption($"Item_{item.id}"),
        msg = call.Server.Tables.Caption($"Item_Info_{item.id}"),
        myGriftBox = item.selectable ? item.extraGiftBox?.myGriftBox ?? [] : [],
    };

    private static ItemDataObject Row(Call call, int id) => call.Server.Tables.Item(id) ?? throw new Refusal("error_ItemNotFound");

    private static int[] Numbers(JsonElement value) => value.ValueKind switch
    {
        JsonValueKind.Number when value.TryGetInt32(out int one) => [one],
        JsonValueKind.Array => [.. value.EnumerateArray().SelectMany(Numbers)],
        _ => throw new Refusal(Refusal.BadRequest),
    };
}
