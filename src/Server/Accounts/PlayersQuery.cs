using System.Text.Json;
using Vellmarch.Shared;

namespace Vellmarch.Server.Accounts;

/// <summary>A query about several players, whose ids are sent as "f0", "f1" and so on.</summary>
public abstract class PlayersQuery : Command
{
    /// <summary>The players, each once: accounts are large, and an answer with one of them a hundred times would fill the memory.</summary>
    protected static IEnumerable<string> Ids(Requests.IPlayersQuery asked) => Sent(asked).Distinct();

    private static IEnumerable<string> Sent(Requests.IPlayersQuery asked)
    {
        for (int i = 0; i < Requests.IPlayersQuery.Most && asked.others?.TryGetValue($"f{i}", out JsonElement id) == true; i++)
        {
            Refusal.Unless(Json.TryRead(id.GetRawText(), out string? uid));
            yield return uid;
        }
    }
}
