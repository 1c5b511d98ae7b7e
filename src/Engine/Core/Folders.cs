namespace Vellmarch.Engine;

/// <summary>Where the program keeps its files.</summary>
public static class Folders
{
    private const UnixFileMode OwnersOnly = UnixFileMode.UserRead | UnixFileMode.UserWrite | UnixFileMode.UserExecute;

    private static string? data, device;

    /// <summary>The player's own folder: settings, saves, downloads. The program or a test may choose another one at its start.</summary>
    public static string Data
    {
        get => data ??= Close(Make(Path.Combine(
            Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.Create),
            AppDomain.CurrentDomain.FriendlyName)));
        set => (data, device) = (Make(Path.GetFullPath(value)), null);
    }

    /// <summary>The folder for what belongs to the device, such as volumes, whatever account is played on it.</summary>
    public static string Device => device ?? Data;

    /// <summary>Keeps the player's files in another folder from here on, but those of the device where they are.</summary>
    public static void Enter(string folder)
    {
        string own = Device;
        Data = folder;
        device = own;
    }

    /// <summary>The full path of a name below a folder, or null if the name leads out of it.</summary>
    public static string? Below(string folder, string name)
    {
        string root = Path.GetFullPath(folder);
        // The root of a drive, such as "E:\", ends with a separator already.
        if (!Path.EndsInDirectorySeparator(root))
            root += Path.DirectorySeparatorChar;
        string path = Path.GetFullPath(root + name.Replace('\\', '/').TrimStart('/'));
        return path.StartsWith(root, StringComparison.Ordinal) ? path : null;
    }

    /// <summary>Makes a folder that only the user may read, since others at the same machine need not know what friends write.</summary>
    private static string Make(string folder)
    {
        if (OperatingSystem.IsWindows())
            Directory.CreateDirectory(folder);
        else
            Directory.CreateDirectory(folder, OwnersOnly);
        return folder;
    }

    /// <summary>Takes the program's usual folder, which earlier versions left open, away from others.</summary>
    private static string Close(string folder)
    {
        try
        {
            if (!OperatingSystem.IsWindows() && (File.GetUnixFileMode(folder) & ~OwnersOnly) != 0)
                File.SetUnixFileMode(folder, OwnersOnly);
        }
        catch (Exception problem) when (problem is IOException or UnauthorizedAccessException)
        {
            // Some disks know no rights.
        }
        return folder;
    }
}
