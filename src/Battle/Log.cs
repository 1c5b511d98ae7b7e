namespace Vellmarch.Battle;

/// <summary>Errors and warnings of battles, which go on all the same. The program that runs them may listen.</summary>
public static class Complaints
{
    /// <summary>Called for each line, on the thread that runs the battle; true for errors.</summary>
    public static Action<bool, string>? Heard { get; set; }
}

internal static class Log
{
    public static void Warning(string text) => Complaints.Heard?.Invoke(false, text);

    public static void Error(string text) => Complaints.Heard?.Invoke(true, text);
}
