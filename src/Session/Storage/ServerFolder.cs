using Vellmarch.Engine;
using Vellmarch.Shared.Wire;

namespace Vellmarch.Session.Storage;

/// <summary>
/// The folders for saves on servers that the player has joined. Each server knows its own accounts only, so the one at home stays as it is.
/// </summary>
public static class ServerFolder
{
    /// <summary>The accounts of the server that the game brings along.</summary>
    private const string HomeAccounts = "server/accounts.db";

    /// <summary>What belongs to an account, of players who have never played at home.</summary>
    private static readonly string[] Account = [LocalDataCacheObject.FileName, Credential.FileName, .. AccountNotes.Files];

    /// <summary>
    /// Whether the player is on the server that the game brings along. It knows only the accounts of this folder, so they come to another
    /// device with the folder, not with a code.
    /// </summary>
    public static bool IsHome => File.Exists(Path.Combine(Folders.Data, HomeAccounts));

    /// <summary>Makes the server's folder the one for all saves.</summary>
    public static void Enter(Invitation invitation)
    {
        string home = Folders.Data;
        string own = Path.Combine(home, "servers", DeEncode.GetMd5Hash(invitation.Keys.ApplicationId)[..12]);
        Folders.Enter(own);
        KeepSettingsAtHome(Path.Combine(own, PlayerSettings.File), Path.Combine(home, PlayerSettings.File));
        if (File.Exists(Path.Combine(home, HomeAccounts)))
            return;
        // What another program holds at the moment follows at the next start.
        foreach (string name in Account)
        {
            (string former, string now) = (Path.Combine(home, name), Path.Combine(own, name));
            if (Path.Exists(former) && !Path.Exists(now))
                LocalFileHandler.instance.Write(name, () => Directory.Move(former, now));
        }
    }

    /// <summary>
    /// Has later starts lead to the server, too. The invitation also stays in its folder, since that to the next server takes its place at
    /// home.
    /// </summary>
    public static void Keep(Invitation invitation)
    {
        foreach (string folder in (string[])[Folders.Device, Folders.Data])
            LocalFileHandler.instance.Write(Invitation.FileName, () => invitation.Save(Path.Combine(folder, Invitation.FileName)));
    }

    /// <summary>Earlier versions kept settings of their own for each server. The latest are those of the device.</summary>
    private static void KeepSettingsAtHome(string own, string home)
    {
        if (File.Exists(own) && File.GetLastWriteTimeUtc(own) >= File.GetLastWriteTimeUtc(home))
            LocalFileHandler.instance.Write(PlayerSettings.File, () => File.Move(own, home, overwrite: true));
    }

    /// <summary>Keeps what the tools for the world need, and do, apart from the player's own game.</summary>
    public static void EnterWorkshop()
    {
        string settings = Path.Combine(Folders.Data, PlayerSettings.File), folder = Path.Combine(Folders.Data, "workshop");
        bool isNew = !Directory.Exists(folder);
        Folders.Data = folder;
        if (isNew && File.Exists(settings))
            File.Copy(settings, Path.Combine(folder, PlayerSettings.File));
    }
}
