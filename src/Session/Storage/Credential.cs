using System.Security.Cryptography;

namespace Vellmarch.Session.Storage;

/// <summary>The secret with which this device logs in, stored in a file of its own.</summary>
public static class Credential
{
    private const string FileName = "credential", NextFileName = "credential.next";

    public static string Load() => LocalFileHandler.instance.Load(FileName);

    /// <returns>Whether it was written.</returns>
    public static bool Save(string secret) => LocalFileHandler.instance.Save(secret, FileName);

    /// <summary>
    /// The secret for an account that is created on this device or moved to it. It is saved before it is sent, so that the same request can
    /// be repeated when the answer is lost; null when the disk is full.
    /// </summary>
    public static string? Next()
    {
        if (LocalFileHandler.instance.Load(NextFileName) is { Length: > 0 } planned)
            return planned;
        string secret = Make();
        return LocalFileHandler.instance.Save(secret, NextFileName) ? secret : null;
    }

    /// <summary>Deletes the pending secret, once the account uses it and it is in the device's own file.</summary>
    public static void ForgetNext() => LocalFileHandler.instance.Save("", NextFileName);

    /// <summary>Creates a random secret.</summary>
    public static string Make() => Convert.ToHexStringLower(RandomNumberGenerator.GetBytes(32));
}
