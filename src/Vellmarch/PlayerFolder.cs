using Vellmarch.Engine;

namespace Vellmarch;

/// <summary>
/// The player's own folder while the game runs. It belongs to one game at a time, since two would write over each other's
/// saves, and it keeps the log of this run and of the one before.
/// </summary>
internal sealed class PlayerFolder : IDisposable
{
    private const string LogName = "log.txt", OlderLogName = "log-before.txt", LockName = "in-use";
    private const long LongestLog = 20 << 20;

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
            if (File.Exists(LogFile))
                File.Move(LogFile, Path.Combine(Folders.Data, OlderLogName), overwrite: true);
            log = new StreamWriter(LogFile) { AutoFlush = true };
        }
        catch (UnauthorizedAccessException problem)
        {
            throw new IOException($"the folder for your saves cannot be written to. {problem.Message}", problem);
        }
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
        catch (IOException problem)
        {
            throw new IOException("it is running already.", problem);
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
                StopLog();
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
