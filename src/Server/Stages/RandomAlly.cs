using Vellmarch.Server.Accounts;
using Vellmarch.Server.Players;

namespace Vellmarch.Server.Stages;

/// <summary>Finds somebody to help in a stage: one of the people whom the server plays, and no friend of the player.</summary>
public sealed class RandomAlly : Query
{
    public override object? Run(Call call)
    {
        Player[] people = [.. call.Tables.OwnRows<Person>("People.json").Select(person => call.FindPlayer(person.uid)).OfType<Player>()
            .Where(person => call.Player.Account.friends?.Contains(person.UID) != true)];
        return people.Length == 0 ? null : AccountView.Other(Chance.Pick(people).Account, [], onlyUsed: false);
    }
}
