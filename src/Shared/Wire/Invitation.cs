using System.Text.Json;
using System.Text.Json.Serialization;

namespace Vellmarch.Shared.Wire;

/// <summary>
/// The address and keys needed to join a server from another machine. The server stores it as a file beside its data; its owner gives that
/// file to the players.
/// </summary>
public sealed record Invitation
{
    public const string FileName = "invitation.json";

    /// <summary>A host name or IP address; with "https://" in front when a proxy for HTTPS stands before the server.</summary>
    public string Address { get; init; } = "";

    public int Port { get; init; }

    public WireKeys Keys { get; init; } = new();

    [JsonIgnore]
    public Uri Url => new(UrlText);

    private string UrlText => $"{(Address.Contains("://", StringComparison.Ordinal) ? "" : "http://")}{Address.TrimEnd('/')}:{Port}/";

    public static Invitation To(Uri address, WireKeys keys) => new()
    {
        Address = address.Scheme == Uri.UriSchemeHttps ? $"{address.Scheme}://{address.Host}" : address.Host,
        Port = address.Port, Keys = keys,
    };

    /// <exception cref="IOException">The file cannot be read, or is not an invitation.</exception>
    public static Invitation Load(string path)
    {
        if (!Json.TryRead(File.ReadAllText(path), out Invitation? invitation, out string problem))
            throw new IOException($"'{path}' is no invitation: {problem}");
        // Owners write the address themselves for games in their own house.
        return Uri.TryCreate(invitation.UrlText, UriKind.Absolute, out _) ? invitation : throw new IOException(
            $"'{path}' has the Address '{invitation.Address}'. It has to be one such as 192.168.1.20, without the port.");
    }

    public void Save(string path) => SecretFile.Write(path, JsonSerializer.Serialize(this, Json.Readable));
}
