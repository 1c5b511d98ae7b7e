using Vellmarch.Server.Accounts;
using Vellmarch.Server.People;
using Vellmarch.Server.Players;

namespace Vellmarch.Server.Stages;

/// <summary>Finds somebody to help in a stage: one of the people whom the server plays, and no friend of the player.</summary>
public sealed class RandomAlly : Query
{
    /// <summary>Of those whose level is near, anybody may come by.</summary>
    private const int Most = 8;

    public override object? Run(Call call)
    {
        Player[] people = [.. Neighbours.Strangers(call).Take(Most).Select(person => call.FindPlayer(person.uid)).OfType<Player>()];
        return people.Length == 0 ? null : AccountView.Other(Chance.Pick(people).Account, [], onlyUsed: false);
    }
}
