namespace Vellmarch.Shared.Wire;

/// <summary>What names this release of the game wherever client and server compare notes.</summary>
public static class Release
{
    public const string Version = "4.2.2";
    public const string Product = "tactics_android";

    /// <summary>The scrambled name under which a server offers the configuration of this release.</summary>
    public static string ConfigFileName(WireKeys keys, string version = Version, string product = Product) =>
        version + DeEncode.EncryptFastForConfigFileName(version + product, keys.ConfigNameKey, false);
}
