using Vellmarch.Server.Accounts;
using Vellmarch.Server.People;
using Vellmarch.Server.Players;

namespace Vellmarch.Server.Stages;

public sealed class RandomAlly : Query
{
    /// <summary>The number of players near in level from whom one is drawn.</summary>
    private const int Most = 8;

    public override object? Run(Call call)
    {
        Player[] people = [.. Neighbours.Strangers(call).Take(Most).Select(person => call.FindPlayer(person.uid)).OfType<Player>()];
        // A second unit of a kind would be mistaken for the player's own.
        List<int> team = call.Player.CurrentTeam();
        Player[] others = [.. people.Where(one => !team.Contains(one.Account.supportFriendUnit))];
        return people.Length == 0 ? null : AccountView.Other(Chance.Pick(others.Length > 0 ? others : people).Account, [], onlyUsed: false);
    }
}
