using System.Text;

namespace Vellmarch.Engine;

/// <summary>
/// The log of a run of the program, in a file beside those of the runs before it. It is made to be sent to others, so nothing that a player
/// has written belongs into it.
/// </summary>
public sealed class LogFile : IDisposable
{
    private const int Kept = 5;
    private const long Longest = 10 << 20;

    /// <summary>The older log of earlier versions. It may hold letters.</summary>
    private const string FormerName = "log-before.txt";

    private readonly Lock turn = new();
    private readonly string folder, head;
    private FileStream? file;

    /// <param name="folder">Where all logs lie.</param>
    /// <param name="head">The first line of each file: what is running, and where.</param>
    public LogFile(string folder, string head)
    {
        (this.folder, this.head) = (folder, head);
        Begin();
        Log.Written += Write;
    }

    public string Path => PathOf(0);

    public void Dispose()
    {
        Log.Written -= Write;
        lock (turn)
            End();
    }

    private string PathOf(int age) => System.IO.Path.Combine(folder, age == 0 ? "log.txt" : $"log-{age}.txt");

    private void Begin()
    {
        Try("The former logs are not kept", () =>
        {
            File.Delete(System.IO.Path.Combine(folder, FormerName));
            for (int age = Kept - 1; age > 0; age--)
            {
                if (File.Exists(PathOf(age - 1)))
                    File.Move(PathOf(age - 1), PathOf(age), overwrite: true);
            }
        });
        // What finds no room on the disk must not wait in a buffer, where it would keep all later lines from being written.
        Try("There is no log", () => file = new FileStream(Path, FileMode.Create, FileAccess.Write, FileShare.Read, bufferSize: 0));
        Add($"{head}, {DateTimeOffset.Now:yyyy-MM-dd HH:mm:ss zzz}");
    }

    /// <summary>Another program may hold a log, as a viewer does on Windows. The game is played all the same.</summary>
    private static void Try(string failure, Action step)
    {
        try
        {
            step();
        }
        catch (Exception problem) when (problem is IOException or UnauthorizedAccessException)
        {
            Log.Warning($"{failure}: {problem.Message}");
        }
    }

    private void Write(LogLevel level, string text)
    {
        lock (turn)
        {
            if (file?.Length > Longest)
            {
                End();
                Begin();
            }
            Add($"{DateTime.Now:HH:mm:ss.fff} {level}: {text}");
        }
    }

    private void Add(string line)
    {
        try
        {
            file?.Write(Encoding.UTF8.GetBytes(line + Environment.NewLine));
        }
        catch (IOException)
        {
            // The disk is full. There may be room for the next line.
        }
    }

    private void End()
    {
        file?.Dispose();
        file = null;
    }
}
