using System.Text.Json;
using System.Text.Json.Serialization;
using Vellmarch.Shared.Account;

namespace Vellmarch.Shared.Requests;

/// <summary>The public accounts of other players.</summary>
[MayRunAgain]
public sealed record FetchUserData : PlayersQuery<List<UserDataObject>>
{
    public List<string> ignoreArr = [];

    /// <summary>1 to leave out the skills.</summary>
    public int? filterSkill;

    public bool? needFetchGuildName;
}

/// <summary>A request about several players, whose ids are sent as "f0", "f1" and so on.</summary>
public abstract record PlayersQuery<TReply> : Request<TReply>, IPlayersQuery
    where TReply : class
{
    [JsonExtensionData]
    public Dictionary<string, JsonElement>? others { get; set; }

    public PlayersQuery<TReply> About(IEnumerable<string> players) => this with
    {
        others = players.Index().ToDictionary(static one => $"f{one.Index}", static one => JsonSerializer.SerializeToElement(one.Item)),
    };
}

public interface IPlayersQuery
{
    /// <summary>The greatest number of players that a single request gets an answer about.</summary>
    const int Most = 100;

    Dictionary<string, JsonElement>? others { get; }
}

/// <summary>Creates an account for a new player. Avatar and starting goods come later.</summary>
[MayRunAgain]
public sealed record GetFreeAcountID : Request<GetFreeAcountID.Made>
{
    /// <summary>The secret that opens the account.</summary>
    public required string deviceID;

    public sealed record Made(string newID);
}

/// <summary>
/// Returns a text that identifies the player's account. Clients send it with later commands, and show it to players who want to continue on
/// another device.
/// </summary>
[MayRunAgain]
public sealed record GetTransferID : Request<string>
{
    public required string deviceID;
}

/// <summary>The player's whole account, or the parts that the client asks for.</summary>
[MayRunAgain]
public sealed record GetUserData : Request<UserDataObject>
{
    /// <summary>Parts that may be left out; the client keeps its own copy of them.</summary>
    public List<string> ignoreArr = [];

    public int? useCache;
    public bool? isFroceUpdateRBList;

    /// <summary>"false" from a client without any data yet.</summary>
    public string? hasUserData;
}

/// <summary>Binds the session to an account.</summary>
[MayRunAgain]
public sealed record Login : Request<string>
{
    /// <summary>The refusals for an account that nobody knows, and for one that another device has taken over.</summary>
    public const string UnknownAccount = "-2", MovedAccount = "error_AccountMoved";

    public required string UID;
    public required string password;
    [SentAsNull] public string? pushID;
}

/// <summary>Moves an account to the device that knows its transfer id. The former device can no longer open it.</summary>
[MayRunAgain]
public sealed record SetTransferAccount : Request<SetTransferAccount.Moved>
{
    /// <summary>The refusal for a session that has sent too many wrong ids.</summary>
    public const string TooManyTries = "error_TooManyTries";

    /// <summary>The refusal for a place from which too many accounts have been opened lately.</summary>
    public const string TooManyMoves = "error_TooManyMoves";

    public required string deviceID;
    public required string transferID;

    /// <param name="code">1 for a wrong transfer id.</param>
    public sealed record Moved(string UID, int code);
}
