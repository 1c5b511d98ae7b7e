namespace Vellmarch.Shared.Wire;

/// <summary>The names that identify this release of the game to client and server.</summary>
public static class Release
{
    public const string Version = "4.2.2";
    public const string Product = "tactics_android";

    /// <summary>The scrambled name under which a server offers the configuration of this release.</summary>
    public static string ConfigFileName(WireKeys keys, string version = Version, string product = Product) =>
        version + DeEncode.EncryptFastForConfigFileName(version + product, keys.ConfigNameKey, false);
}
