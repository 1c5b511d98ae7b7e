using System.Globalization;
using Vellmarch.Shared.Account;

namespace Vellmarch.Server.Players;

/// <summary>Units borrowed from friends. A friend lends again only after a while.</summary>
public sealed partial class Player
{
    public bool CanBorrowFrom(string uid)
    {
        string? rule = tables.Get<Dictionary<string, string>>("RuleConfig.txt").GetValueOrDefault("allyCoolDownSec");
        double rest = double.TryParse(rule, CultureInfo.InvariantCulture, out double seconds) ? seconds : 0;
        return Account.friends?.Contains(uid) == true
            && Account.allyCoolDownSecs?.Exists(entry => entry.allyUID == uid && entry.sec + rest > now.Seconds) != true;
    }

    public void NoteBorrowing(string uid)
    {
        List<AllyCoolDownSecObject> rests = Account.allyCoolDownSecs ??= [];
        rests.RemoveAll(entry => entry.allyUID == uid);
        rests.Add(new AllyCoolDownSecObject { allyUID = uid, sec = now.Seconds });
    }
}
