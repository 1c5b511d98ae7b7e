using System.Reflection;
using System.Runtime.InteropServices;
using Vellmarch.Engine;
using Vellmarch.Shared.Wire;

namespace Vellmarch;

/// <summary>
/// The player's own folder while the game runs. It belongs to one game at a time, since two would write over each other's
/// saves, and it keeps the logs.
/// </summary>
internal sealed class PlayerFolder : IDisposable
{
    private const string LockName = "in-use";

    /// <summary>The systems' numbers for a file that another program has open.</summary>
    private const int SharedOnWindows = 32, SharedOnLinux = 11, SharedOnMac = 35;

    private readonly bool passing;
    private readonly FileStream taken;
    private readonly LogFile log;

    /// <param name="folder">Null for the usual one.</param>
    /// <param name="passing">Whether to use a temporary folder, unless one is given, and to delete it afterwards.</param>
    /// <exception cref="IOException">It cannot be used, or another game has it.</exception>
    public PlayerFolder(string? folder, bool passing)
    {
        this.passing = passing && folder is null;
        try
        {
            if (this.passing)
                folder = Directory.CreateTempSubdirectory("vellmarch").FullName;
            if (folder != null)
                Folders.Data = folder;
            taken = Take(Path.Combine(Folders.Data, LockName));
        }
        catch (UnauthorizedAccessException problem)
        {
            throw new IOException($"the folder for your saves cannot be written to. {problem.Message}", problem);
        }
        log = new LogFile(Folders.Data, About());
    }

    public string LogPath => log.Path;

    public void Dispose()
    {
        log.Dispose();
        taken.Dispose();
        if (passing)
            Directory.Delete(Folders.Data, recursive: true);
    }

    private static FileStream Take(string file)
    {
        try
        {
            return new FileStream(file, FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.None, 1, FileOptions.DeleteOnClose);
        }
        catch (IOException problem) when ((problem.HResult & 0xFFFF) is SharedOnWindows or SharedOnLinux or SharedOnMac)
        {
            throw new IOException("it is running already.", problem);
        }
    }

    /// <summary>What somebody has to know who helps with a log: which game, on what, and where.</summary>
    private static string About()
    {
        // A published game knows the commit that it was made from.
        string? build = typeof(PlayerFolder).Assembly.GetCustomAttribute<AssemblyInformationalVersionAttribute>()?.InformationalVersion;
        string commit = build?.Split('+') is [_, { Length: > 0 } id] ? $" ({id[..Math.Min(id.Length, 8)]})" : "";
        return $"Vellmarch {Release.Version}{commit}, {RuntimeInformation.OSDescription} ({RuntimeInformation.ProcessArchitecture}), "
            + $"{RuntimeInformation.FrameworkDescription}, in {AppContext.BaseDirectory}";
    }
}
