using System.Text;
using Vellmarch.Server.Storage;
using Vellmarch.Shared;
using Vellmarch.Shared.Wire;

namespace Vellmarch.Server;

/// <summary>The keys for communication with clients, created when a server first starts and kept from then on.</summary>
public static class ServerKeys
{
    public const string FileName = "keys.json";

    /// <summary>Whether there was a server here before. Of one on a lost machine, perhaps only the copies are left.</summary>
    public static bool Exist(string folder) => File.Exists(Path.Combine(folder, FileName)) || FindSpare(folder) is not null;

    /// <summary>Whether players have accounts here, but the keys with which they come back are nowhere.</summary>
    public static bool AreLost(string folder) => File.Exists(Path.Combine(folder, ServerParts.AccountsFile)) && !Exist(folder);

    /// <exception cref="IOException">The file holds no keys.</exception>
    public static WireKeys Load(string folder)
    {
        string path = Path.Combine(folder, FileName);
        bool isThere = File.Exists(path);
        // A bad disk leaves nothing. Whoever has written something wrong, to end an invitation, must not get the former keys back.
        if (isThere && File.ReadAllText(path).Trim('\0') != "")
            return Read(path);
        WireKeys keys = FindSpare(folder) ?? (isThere ? Read(path) : WireKeys.Make());
        SecretFile.Write(path, Json.Write(keys));
        return keys;
    }

    /// <summary>The same keys stand beside the copies of the accounts, and in the invitation for friends.</summary>
    private static WireKeys? FindSpare(string folder)
    {
        string copy = Path.Combine(folder, AccountCopies.Folder, FileName), invitation = Path.Combine(folder, Invitation.FileName);
        return File.Exists(copy) ? Read(copy) : File.Exists(invitation) ? Invitation.Load(invitation).Keys : null;
    }

    private static WireKeys Read(string path)
    {
        if (!Json.TryRead(File.ReadAllText(path), out WireKeys? keys, out string problem))
            throw new IOException($"'{path}' holds no keys: {problem}");
        // Games send it in the head of each request, which takes no other letters: nobody would get in.
        return Ascii.IsValid(keys.RestKey)
            ? keys : throw new IOException($"The RestKey in '{path}' may only have letters from A to Z, large or small, and digits.");
    }
}
