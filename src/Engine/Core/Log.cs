namespace Vellmarch.Engine;

public enum LogLevel
{
    Info,
    Warning,
    Error,
}

/// <summary>The log of the running program. Listeners get every line; the console gets warnings and errors.</summary>
public static class Log
{
    /// <summary>Called for each line, on the thread that wrote it.</summary>
    public static event Action<LogLevel, string>? Written;

    /// <summary>Decides what becomes of each line.</summary>
    public static LogHandler Handler { get; set; } = new();

    public static void Info(string text) => Handler.Write(LogLevel.Info, text);

    /// <summary>Something that happens without a fault of the program: a lost connection, a refusal, a changed file.</summary>
    public static void Warning(string text) => Handler.Write(LogLevel.Warning, text);

    /// <summary>A fault of the program or of what it was built with. Tests that did not expect it fail.</summary>
    public static void Error(string text) => Handler.Write(LogLevel.Error, text);

    public static void Error(string what, Exception error) => Handler.Write(what, error);

    internal static void Tell(LogLevel level, string text)
    {
        if (level >= LogLevel.Warning)
            TellTerminal($"{DateTime.Now:HH:mm:ss.fff} {level}: {text}");
        Written?.Invoke(level, text);
    }

    /// <summary>Writes a line for whoever started the program from a terminal, if anybody can still read it there.</summary>
    private static void TellTerminal(string line)
    {
        try
        {
            Console.Error.WriteLine(line);
        }
        catch (IOException)
        {
            // The terminal was closed meanwhile, or what is written there goes into a file on a full disk.
        }
    }
}

/// <summary>Hands all lines on to the listeners and the console. Another one can take its place.</summary>
public class LogHandler
{
    public virtual void Write(LogLevel level, string text) => Log.Tell(level, text);

    public virtual void Write(string what, Exception error) => Write(LogLevel.Error, $"{what}: {error}");
}
