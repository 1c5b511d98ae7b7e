using Vellmarch.Shared.Account;
using Vellmarch.Shared.Rules;

namespace Vellmarch.Server.Players;

/// <summary>Units borrowed from friends. A friend lends again only after a while.</summary>
public sealed partial class Player
{
    public bool CanBorrowFrom(string uid) => Account.friends?.Contains(uid) == true
        && Account.allyCoolDownSecs?.Exists(entry => entry.allyUID == uid && Rests(entry)) != true;

    /// <summary>Forgets whom the player has borrowed from longer ago. Clients would count on when the server's clock was ahead.</summary>
    private void ForgetOldLoans() => Account.allyCoolDownSecs?.RemoveAll(entry => !Rests(entry));

    private bool Rests(AllyCoolDownSecObject loan) => now.IsBefore(loan.sec + tables.World.AllyRest, tables.World.AllyRest);

    /// <summary>Whether the player lends a unit: the one that others see with the figure, or else the leader of the team.</summary>
    public bool Lends(int unit) =>
        Unit(unit) is not null && (unit == Avatar.supportFriendUnit || unit == CurrentTeam().FirstOrDefault(TeamArrangement.Nobody));

    public void NoteBorrowing(string uid)
    {
        List<AllyCoolDownSecObject> rests = Account.allyCoolDownSecs ??= [];
        rests.RemoveAll(entry => entry.allyUID == uid);
        rests.Add(new AllyCoolDownSecObject { allyUID = uid, sec = now.Seconds });
    }
}
