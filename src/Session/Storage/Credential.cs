using System.Security.Cryptography;

namespace Vellmarch.Session.Storage;

/// <summary>The secret with which this device logs in. It lies in a file of its own.</summary>
public static class Credential
{
    private const string FileName = "credential", NextFileName = "credential.next";

    public static string Load() => LocalFileHandler.instance.Load(FileName);

    /// <returns>Whether it was written.</returns>
    public static bool Save(string secret) => LocalFileHandler.instance.Save(secret, FileName);

    /// <summary>
    /// The secret that an account gets when it is made on this device or moves to it. It is on the disk before it is sent, so that the
    /// same can be asked for again when the answer got lost; null when there is no room.
    /// </summary>
    public static string? Next()
    {
        if (LocalFileHandler.instance.Load(NextFileName) is { Length: > 0 } planned)
            return planned;
        string secret = Make();
        return LocalFileHandler.instance.Save(secret, NextFileName) ? secret : null;
    }

    /// <summary>The account has its new secret, which stands in the device's own file by now.</summary>
    public static void ForgetNext() => LocalFileHandler.instance.Save("", NextFileName);

    /// <summary>A new secret that nobody can guess.</summary>
    public static string Make() => Convert.ToHexStringLower(RandomNumberGenerator.GetBytes(32));
}
