using Vellmarch.Engine;

namespace Vellmarch;

/// <summary>
/// The player's own folder while the game runs. It belongs to one game at a time, since two would write over each other's
/// saves, and it keeps the log of this run and the one before it.
/// </summary>
internal sealed class PlayerFolder : IDisposable
{
    private const string LogName = "log.txt", OlderLogName = "log-before.txt", LockName = "in-use";
    private const long LongestLog = 10 << 20;

    /// <summary>The systems' numbers for a file that another program has open.</summary>
    private const int SharedOnWindows = 32, SharedOnLinux = 11, SharedOnMac = 35;

    private readonly bool passing;
    private readonly FileStream taken;
    private StreamWriter? log;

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
            LogFile = Path.Combine(Folders.Data, LogName);
        }
        catch (UnauthorizedAccessException problem)
        {
            throw new IOException($"the folder for your saves cannot be written to. {problem.Message}", problem);
        }
        log = OpenLog(LogFile);
        Log.Written += Write;
    }

    public string LogFile { get; }

    public void Dispose()
    {
        Log.Written -= Write;
        StopLog();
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

    /// <summary>Another program may hold the log, as a viewer does on Windows. The game is played without one then.</summary>
    private static StreamWriter? OpenLog(string file)
    {
        try
        {
            if (File.Exists(file))
                File.Move(file, Path.Combine(Folders.Data, OlderLogName), overwrite: true);
            return new StreamWriter(file) { AutoFlush = true };
        }
        catch (Exception problem) when (problem is IOException or UnauthorizedAccessException)
        {
            Log.Warning($"There is no log: {problem.Message}");
            return null;
        }
    }

    private void Write(LogLevel level, string text)
    {
        lock (taken)
        {
            try
            {
                log?.WriteLine($"{DateTime.Now:HH:mm:ss.fff} {level}: {text}");
            }
            catch (IOException)
            {
                log = null;
            }
            if (log?.BaseStream.Length > LongestLog)
            {
                StopLog();
                log = OpenLog(LogFile);
            }
        }
    }

    private void StopLog()
    {
        lock (taken)
        {
            log?.Dispose();
            log = null;
        }
    }
}
