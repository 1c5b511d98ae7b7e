using Vellmarch.Shared.Account;
using Vellmarch.Shared.Tables;

namespace Vellmarch.Server.Players;

/// <summary>Counts of actions that are limited per day, week or month.</summary>
public sealed partial class Player
{
    /// <summary>A number that changes every Monday.</summary>
    public int Week => Stamp(EndTimeType.NextWeek);

    public int CountPlays(string? key) => Account.playLogs?.Find(log => log.key == key && IsOfNow(log))?.counter ?? 0;

    public void NotePlay(string? key, EndTimeType period, int count = 1)
    {
        if (string.IsNullOrEmpty(key))
            return;
        ForgetOldPlays();
        List<PlayLog> logs = Account.playLogs ??= [];
        PlayLog? log = logs.Find(known => known.key == key);
        if (log is null)
            logs.Add(log = new PlayLog { key = key, param1 = (int)period, param2 = Stamp(period) });
        log.counter += count;
    }

    public void ForgetPlays(string key) => Account.playLogs?.RemoveAll(log => log.key == key);

    /// <summary>Removes counts of past periods.</summary>
    private void ForgetOldPlays() => Account.playLogs?.RemoveAll(log => !IsOfNow(log));

    private bool IsOfNow(PlayLog log) => log.param2 == Stamp((EndTimeType)log.param1);

    /// <summary>A number that changes when a period ends.</summary>
    private int Stamp(EndTimeType period) => period switch
    {
        EndTimeType.NextDay => DateOnly.FromDateTime(Today).DayNumber,
        EndTimeType.NextWeek => DateOnly.FromDateTime(Today).DayNumber / 7,
        EndTimeType.NextMonth => Today.Year * 12 + Today.Month,
        _ => 0,
    };
}
