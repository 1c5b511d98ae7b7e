using System.Text.Json;
using Vellmarch.Shared.Tables;

namespace Vellmarch.Shared.Requests;

/// <summary>Melts things that nobody needs into something else. What they are worth stands in the tables, not in the request.</summary>
public sealed record AlchemyFurnace : Request<AlchemyFurnace.Answer>
{
    public required List<Material> materials;

    public sealed record Material(string type, int id, int amount, string? uuid = null);

    public sealed record Answer(string result, AlchemyRow.Product? alchemyResult);
}

/// <summary>
/// Uses an item, or several of them on one unit. With "ask" nothing happens yet: the client gets the question that it puts
/// to the player.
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

    /// <summary>Older pages send none, and read the whole account from the reply.</summary>
    public string? type;

    public int? selectedIdx;

    /// <summary>Uses some of each of several items at once, or none of them.</summary>
    public static UseItem Of(IEnumerable<(int Item, int Count)> items) => new()
    {
        itemID = JsonSerializer.SerializeToElement(items.Select(static one => one.Item)),
        count = JsonSerializer.SerializeToElement(items.Select(static one => one.Count)),
        type = "use",
    };
}
