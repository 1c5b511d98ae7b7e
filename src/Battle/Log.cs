namespace Vellmarch.Battle;

/// <summary>What battles complain about; they go on all the same. Whoever runs them may listen.</summary>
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
