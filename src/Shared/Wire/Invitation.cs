using System.Text.Json;
using System.Text.Json.Serialization;

namespace Vellmarch.Shared.Wire;

/// <summary>
/// What somebody needs to join a server from another machine: where it is, and its keys. The server keeps it as a file
/// beside its data; whoever runs the server hands that file on to the players.
/// </summary>
public sealed record Invitation
{
    public const string FileName = "invitation.json";

    /// <summary>A name or number; with "https://" before it when something that speaks HTTPS stands in front of the server.</summary>
    public string Address { get; init; } = "";

    public int Port { get; init; }

    public WireKeys Keys { get; init; } = new();

    [JsonIgnore]
    public Uri Url => new($"{(Address.Contains("://", StringComparison.Ordinal) ? "" : "http://")}{Address.TrimEnd('/')}:{Port}/");

    /// <exception cref="IOException">The file cannot be read, or is no invitation.</exception>
    public static Invitation Load(string path) =>
        Json.TryRead(File.ReadAllText(path), out Invitation? invitation, out string problem)
            ? invitation
            : throw new IOException($"'{path}' is no invitation: {problem}");

    public void Save(string path) => SecretFile.Write(path, JsonSerializer.Serialize(this, Json.Readable));
}
