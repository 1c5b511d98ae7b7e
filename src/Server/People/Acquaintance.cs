using Vellmarch.Server.Friends;
using Vellmarch.Server.Players;
using Vellmarch.Shared.Rules;

namespace Vellmarch.Server.People;

/// <summary>The relation of server-controlled players to a real one, with their friend requests.</summary>
public sealed class Acquaintance
{
    /// <summary>The average number of days between friend requests.</summary>
    private const int DaysBetweenRequests = 2;

    /// <summary>The last day on which this was updated.</summary>
    public string day = "";

    /// <summary>Server-controlled players who have sent a request. None sends a second one.</summary>
    public List<string> asked = [];

    public static void ThinkOf(Call call)
    {
        Acquaintance own = call.Own<Acquaintance>();
        if (own.day == call.Player.TodayText)
            return;
        bool isFirst = own.day == "";
        own.day = call.Player.TodayText;
        Neighbourhood rules = call.Tables.Own<Neighbourhood>();
        Random dice = Draws.For($"{own.day} {call.UID}");
        if (isFirst)
            own.Welcome(call, rules);
        if (isFirst || dice.Next(DaysBetweenRequests) == 0)
            own.AskToBeFriends(call, rules, dice);
    }

    private void Welcome(Call call, Neighbourhood rules)
    {
        // One whose record could not be read has no account before the next hour.
        IEnumerable<Player> strangers = call.FindPlayers(Neighbours.Strangers(call).Select(static person => person.uid));
        foreach (Player person in strangers.Take(rules.firstFriends).ToArray())
        {
            asked.Add(person.UID);
            if (Friendship.HasRoom(call.Player))
                Friendship.Begin(call.Player, person);
        }
    }

    private void AskToBeFriends(Call call, Neighbourhood rules, Random dice)
    {
        Invitations own = call.Own<Invitations>();
        if (own.waiting.Count > 0 || !Friendship.HasRoom(call.Player) || Friends(call).Count >= rules.mostFriends)
            return;
        Person? person = Neighbours.Strangers(call).FirstOrDefault(person => !asked.Contains(person.uid));
        if (person is null || call.Tables.CaptionsOf($"Befriend_{person.voice}_") is not { Count: > 0 } words)
            return;
        asked.Add(person.uid);
        own.Add(call.Player, Invitations.Write(call, person.uid, call.UID, words[dice.Next(words.Count)]));
    }

    /// <summary>The player's friends whom the server controls.</summary>
    private static List<Person> Friends(Call call) =>
        Neighbours.All(call.Tables).FindAll(person => call.Player.Account.friends?.Contains(person.uid) == true);
}
