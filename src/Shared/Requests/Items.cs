using System.Text.Json;
using Vellmarch.Shared.Tables;

namespace Vellmarch.Shared.Requests;

/// <summary>Melts unneeded goods into something else. Their value comes from the tables, not from the request.</summary>
public sealed record AlchemyFurnace : Request<AlchemyFurnace.Answer>
{
    public required List<Material> materials;

    public sealed record Material(string type, int id, int amount, string? uuid = null);

    public sealed record Answer(string result, AlchemyRow.Product? alchemyResult);
}

/// <summary>
/// Uses an item, or several of them on one unit. With "ask" nothing happens yet: the reply is the question that the client shows to the
/// player.
/// </summary>
public sealed record UseItem : Request<string>
{
    /// <summary>A number, or a list of them.</summary>
    public required JsonElement itemID;

    /// <summary>As many numbers as there are items.</summary>
    public required JsonElement count;

    public int unitID = -1;
    public int skillID = -1;
    public int questID = -1;

    /// <summary>Older pages do not send it, and read the whole account from the reply.</summary>
    public string? type;

    public int? selectedIdx;

    /// <summary>A request that uses several items at once, all or none.</summary>
    public static UseItem Of(IEnumerable<(int Item, int Count)> items) => new()
    {
        itemID = JsonSerializer.SerializeToElement(items.Select(static one => one.Item)),
        count = JsonSerializer.SerializeToElement(items.Select(static one => one.Count)),
        type = "use",
    };
}
