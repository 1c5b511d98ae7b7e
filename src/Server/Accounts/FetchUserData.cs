using System.Text.Json.Nodes;
using Vellmarch.Shared;

namespace Vellmarch.Server.Accounts;

/// <summary>Fetches the accounts of other players, as far as the player may see them.</summary>
public sealed class FetchUserData(Requests.FetchUserData asked) : PlayersQuery
{
    /// <summary>How many accounts are read at a time. They are large, and all others wait meanwhile.</summary>
    private const int Few = 4;

    private string found = "";

    public override Task Prepare(Glance glance)
    {
        // Each few are written before the next are read, so that others have their turn.
        IEnumerable<string> accounts = Ids(asked).Chunk(Few).SelectMany(ids => glance.At(call => Describe(call, ids))).Select(Json.Write);
        found = $"[{string.Join(',', accounts)}]";
        return Task.CompletedTask;
    }

    public override object Run(Call call) => found;

    /// <summary>Describes some players. This stores what follows from their accounts, and changes nothing else.</summary>
    private List<JsonObject> Describe(Call call, string[] ids) => [.. call.FindPlayers(ids).Select(other =>
    {
        other.DescribeCompany();
        return AccountView.Other(other.Account, asked.ignoreArr, asked.filterSkill is not (null or 0));
    })];
}
