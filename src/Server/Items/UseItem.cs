using System.Text.Json;
using Vellmarch.Server.Players;
using Vellmarch.Shared.Account;
using Vellmarch.Shared.Tables;

namespace Vellmarch.Server.Items;

public sealed class UseItem(Requests.UseItem asked) : Command
{
    private const string Ask = "ask", Use = "use";

    public override object Run(Call call)
    {
        int[] ids = Numbers(asked.itemID), counts = Numbers(asked.count);
        Refusal.Unless(ids.Length > 0 && ids.Length == counts.Length && ids.Distinct().Count() == ids.Length);
        if (asked.type == Ask)
            return Question(call, Row(call, ids[0]));
        Refusal.Unless(asked.type is Use or null or "");
        ItemEffects effects = new(call, asked.unitID, asked.skillID, asked.questID, asked.selectedIdx ?? -1);
        List<Given> gained = [];
        for (int i = 0; i < ids.Length; i++)
        {
            ItemDataObject item = Row(call, ids[i]);
            Refusal.Unless(counts[i] > 0 && counts[i] <= MostAtOnce(item));
            call.Player.Take(Goods.Item(item.id, counts[i]));
            gained.AddRange(effects.Apply(item, counts[i]));
        }
        if (string.IsNullOrEmpty(asked.type))
            return call.Player.Document;
        return gained.Count == 0 ? "" : gained.ConvertAll(Show);
    }

    private static GiftContent Show(Given given) =>
        new() { type = given.Goods.Word, value = given.Goods.Id, amount = given.Goods.Amount };

    /// <summary>The highest number of an item in one request; unlimited in lists.</summary>
    private int MostAtOnce(ItemDataObject item) => asked.itemID.ValueKind == JsonValueKind.Array ? int.MaxValue : item.MostAtOnce;

    private static object Question(Call call, ItemDataObject item) => new
    {
        title = call.Tables.Caption($"Item_{item.id}"),
        msg = call.Tables.Caption($"Item_Info_{item.id}"),
        myGriftBox = item.selectable ? call.Tables.ContentOf(item) : [],
    };

    private static ItemDataObject Row(Call call, int id) => call.Tables.Item(id) ?? throw new Refusal("error_ItemNotFound");

    private static int[] Numbers(JsonElement value) => value.ValueKind switch
    {
        JsonValueKind.Number when value.TryGetInt32(out int one) => [one],
        JsonValueKind.Array => [.. value.EnumerateArray().SelectMany(Numbers)],
        _ => throw new Refusal(Refusal.BadRequest),
    };
}
