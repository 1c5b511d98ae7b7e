using Vellmarch.Server.Lotteries;
using Vellmarch.Shared.Account;
using Vellmarch.Shared.Tables;

namespace Vellmarch.Server.Players;

/// <summary>Counts of actions that are limited per day, week or month.</summary>
public sealed partial class Player
{
    /// <summary>A number that changes every Monday.</summary>
    public int Week => PlayLog.StampOf(EndTimeType.NextWeek, Today);

    public int CountPlays(string? key) => Account.GetPlayLogCount(key, Today);

    public void NotePlay(string? key, EndTimeType period, int count = 1)
    {
        if (string.IsNullOrEmpty(key))
            return;
        ForgetOldPlays();
        List<PlayLog> logs = Account.playLogs ??= [];
        PlayLog? log = logs.Find(known => known.key == key);
        if (log is null)
            logs.Add(log = new PlayLog { key = key, param1 = (int)period, param2 = PlayLog.StampOf(period, Today) });
        log.counter += count;
    }

    public void ForgetPlays(string key) => Account.playLogs?.RemoveAll(log => log.key == key);

    /// <summary>Removes counts of past periods. Presents that the player has earned with them and not taken are sent.</summary>
    private void ForgetOldPlays()
    {
        List<PlayLog> old = Account.playLogs?.FindAll(log => !log.IsOf(Today)) ?? [];
        if (old.Count == 0)
            return;
        Account.playLogs!.RemoveAll(old.Contains);
        foreach (LotteryRow row in tables.OwnRows<LotteryRow>().Where(row => row.IsOwed(old)))
            GivePresent(() => SendGift(row.extra!.Goods, row.lottery.caption ?? "", "Gift_Rings"));
    }
}
