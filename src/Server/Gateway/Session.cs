namespace Vellmarch.Server.Gateway;

/// <summary>A client's session with the server, and the account it has logged in to.</summary>
public sealed class Session(string id, string key, DateTimeOffset began)
{
    public string Id => id;

    /// <summary>The key that enciphers requests and replies.</summary>
    public string Key => key;

    public DateTimeOffset Began => began;

    /// <summary>Where the client is that opened it, for <see cref="Limits"/>.</summary>
    public string Source { get; init; } = "";

    public string? Account { get; set; }

    /// <summary>The transfer id that the client sends with its commands.</summary>
    public string Proof { get; set; } = "";

    /// <summary>The number of commands with a wrong transfer id.</summary>
    public int WrongTries { get; set; }
}
