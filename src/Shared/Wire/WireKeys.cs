using System.Security.Cryptography;

namespace Vellmarch.Shared.Wire;

/// <summary>
/// The keys shared by a server and its players' clients. They are created when the server first starts and stored in its settings; players
/// on other machines get them with the invitation.
/// </summary>
public sealed record WireKeys
{
    private const string Letters = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789";
    private const string Digits = "0123456789";

    /// <summary>The keys in use by this client.</summary>
    public static WireKeys Current { get; set; } = new();

    public string ApplicationId { get; init; } = "";

    public string RestKey { get; init; } = "";

    public string SessionKey { get; init; } = "";

    public string SessionVector { get; init; } = "";

    public string ConfigNameKey { get; init; } = "";

    public string ConfigKey { get; init; } = "";

    public string RoomKey { get; init; } = "";

    /// <summary>For the tables that the server sends and the saves that the client keeps.</summary>
    public string SaveKey { get; init; } = "";

    public string SaveVector { get; init; } = "";

    public static WireKeys Make() => new()
    {
        ApplicationId = RandomNumberGenerator.GetString(Letters, 40),
        RestKey = RandomNumberGenerator.GetString(Letters, 40),
        SessionKey = RandomNumberGenerator.GetString(Letters, 32),
        SessionVector = RandomNumberGenerator.GetString(Letters, 16),
        ConfigNameKey = RandomNumberGenerator.GetString(Letters, 39),
        ConfigKey = RandomNumberGenerator.GetString(Letters, 39),
        RoomKey = RandomNumberGenerator.GetString(Letters, 44),
        SaveKey = RandomNumberGenerator.GetString(Digits, 32),
        SaveVector = RandomNumberGenerator.GetString(Digits, 16),
    };
}
