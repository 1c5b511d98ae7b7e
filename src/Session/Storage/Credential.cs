using System.Security.Cryptography;

namespace Vellmarch.Session.Storage;

/// <summary>The secret with which this device logs in. It lies in a file of its own.</summary>
public static class Credential
{
    private const string FileName = "credential";

    public static string Load() => LocalFileHandler.instance.Load(FileName);

    /// <returns>Whether it was written.</returns>
    public static bool Save(string secret) => LocalFileHandler.instance.Save(secret, FileName);

    /// <summary>A new secret that nobody can guess.</summary>
    public static string Make() => Convert.ToHexStringLower(RandomNumberGenerator.GetBytes(32));
}
