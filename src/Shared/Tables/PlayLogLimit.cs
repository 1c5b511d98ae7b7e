namespace Vellmarch.Shared.Tables;

/// <summary>When a count starts again.</summary>
public enum EndTimeType
{
    None = -1,
    NextDay = 0,
    NextWeek = 1,
    NextMonth = 2,
}

/// <summary>How often a stage can be played in a day, a week or a month, and how often that count can be reset.</summary>
public abstract class PlayLogLimit
{
    private const int NoLimit = -1;

    public EndTimeType playLogType { get; set; } = EndTimeType.None;

    /// <summary>The play log used for counting; empty for no limit.</summary>
    public string? playLogKey { get; set; }

    public int playLogLimit { get; set; }

    /// <summary>The play log that counts resets; empty for no limit.</summary>
    public string? recoverPlayLogKey { get; set; }

    public int recoverPlayLogLimit { get; set; }

    /// <summary>The row of the weapon costs with the price of a reset; 0 where there is none to buy.</summary>
    public int weaponConsumeID { get; set; }

    [FixedName]
    public int GetPlayLogLimit() => playLogLimit;

    [FixedName]
    public int GetRecoverPlayLogLimit() => recoverPlayLogLimit;

    public bool HasDailyLimit(bool checkLimit = true) => !string.IsNullOrEmpty(playLogKey) && (!checkLimit || playLogLimit > 0);

    public bool HasRecoverLimit(bool checkLimit = true) =>
        !string.IsNullOrEmpty(recoverPlayLogKey) && (!checkLimit || recoverPlayLogLimit > 0);

    /// <summary>The plays left after this many; -1 without a limit.</summary>
    public int RestDailyTimes(int logCount) => HasDailyLimit() ? Math.Max(0, playLogLimit - logCount) : NoLimit;

    /// <summary>The resets left after this many; -1 without a limit.</summary>
    public int RestRecoverTimes(int logCount) => HasRecoverLimit() ? Math.Max(0, recoverPlayLogLimit - logCount) : NoLimit;

    public bool CanUse(int logCount) => RestDailyTimes(logCount) != 0;

    public bool CanRecover(int logCount) => RestRecoverTimes(logCount) != 0;
}
