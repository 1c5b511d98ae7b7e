using System.Text.Json;
using System.Text.Json.Serialization;

namespace Vellmarch.Server.Accounts;

/// <summary>A question about several players, whose ids come as "f0", "f1" and so on.</summary>
public abstract class PlayersQuery : Query
{
    private const int Most = 100;

    [JsonExtensionData]
    public Dictionary<string, JsonElement>? others { get; set; }

    protected IEnumerable<string> Ids
    {
        get
        {
            for (int i = 0; i < Most && others?.TryGetValue($"f{i}", out JsonElement id) == true; i++)
            {
                Refusal.Unless(id.ValueKind == JsonValueKind.String);
                yield return id.GetString()!;
            }
        }
    }
}
