using System.Security.Cryptography;
using Vellmarch.Engine;

namespace Vellmarch.Client.Storage;

/// <summary>The secret with which this device logs in. It lies in a file that only the user can read.</summary>
public static class Credential
{
    private const string FileName = "credential";

    public static string Load()
    {
        string path = Path.Combine(Folders.Data, FileName);
        return File.Exists(path) ? File.ReadAllText(path) : "";
    }

    public static void Save(string secret)
    {
        string path = Path.Combine(Folders.Data, FileName);
        if (secret == "")
        {
            File.Delete(path);
            return;
        }
        FileStreamOptions options = new() { Mode = FileMode.Create, Access = FileAccess.Write };
        if (!OperatingSystem.IsWindows())
            options.UnixCreateMode = UnixFileMode.UserRead | UnixFileMode.UserWrite;
        File.Delete(path);
        using StreamWriter writer = new(path, options);
        writer.Write(secret);
    }

    /// <summary>A new secret that nobody can guess.</summary>
    public static string Make() => Convert.ToHexStringLower(RandomNumberGenerator.GetBytes(32));
}
