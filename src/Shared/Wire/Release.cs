namespace Vellmarch.Shared.Wire;

/// <summary>The names that identify this release of the game to client and server.</summary>
public static class Release
{
    /// <summary>
    /// Its second part grows when older games can no longer play on servers of this one, or would lose something of its accounts.
    /// </summary>
    public const string Version = "4.6.0";
    private const int LongestVersion = 20;

    public const string Product = "tactics_android";

    /// <summary>The scrambled name under which a server offers the configuration of this release.</summary>
    public static string ConfigFileName(WireKeys keys, string version = Version, string product = Product) =>
        version + DeEncode.EncryptFastForConfigFileName(version + product, keys.ConfigNameKey, false);

    /// <summary>
    /// Whether a release of the game asks for its configuration under this name. Older ones get it too, since they learn only from the
    /// server that they are too old.
    /// </summary>
    public static bool IsConfigFile(string name, WireKeys keys) => Enumerable.Range(1, Math.Min(name.Length, LongestVersion))
        .Any(length => System.Version.TryParse(name.AsSpan(0, length), out _) && ConfigFileName(keys, name[..length]) == name);
}
