namespace Vellmarch.Server.People;

/// <summary>
/// Somebody whom the server plays, so that nobody is ever alone: to befriend, to borrow from, to fight in the arena. A row of
/// the table Server/People.json. The captions say the rest: what they tell about themselves, and how they ask to be friends.
/// </summary>
public sealed record Person(
    string uid, string name, string voice = "", int gender = 0, int level = 1, int title = -1, List<int>? units = null,
    int hair = 0, int face = 1, int hairColor = 0, int eyesColor = 0, int clothes = 0, int skinColor = 0);

/// <summary>How the people are to players; the table Server/Neighbourhood.json.</summary>
public sealed class Neighbourhood
{
    /// <summary>Those who know a new player from the first day on.</summary>
    public int firstFriends;

    /// <summary>With so many friends among them, nobody else asks.</summary>
    public int mostFriends;

    /// <summary>What two players get when one has invited the other; null for nothing.</summary>
    public Letter? invitation;

    /// <param name="words">A caption.</param>
    public sealed record Letter(string words, string type, int id, int amount);
}
