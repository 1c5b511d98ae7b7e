namespace Vellmarch.Server.Gateway;

/// <summary>A client that has opened a line to the server, and the account it has logged in to.</summary>
public sealed class Session(string id, string key, DateTimeOffset began)
{
    public string Id => id;

    /// <summary>Scrambles what goes back and forth.</summary>
    public string Key => key;

    public DateTimeOffset Began => began;

    public string? Account { get; set; }

    /// <summary>The transfer id that comes with its commands.</summary>
    public string Proof { get; set; } = "";

    /// <summary>How often it has come with a wrong transfer id.</summary>
    public int WrongTries { get; set; }
}
