namespace Vellmarch.Server.People;

/// <summary>
/// A player whom the server controls, to befriend, to borrow units from and to fight in the arena, even when no real players are there. A
/// row of the table Server/People.json. Captions hold the profile text and the friend request.
/// </summary>
public sealed record Person(
    string uid, string name, string voice = "", int gender = 0, int level = 1, int title = -1, List<int>? units = null,
    int hair = 0, int face = 1, int hairColor = 0, int eyesColor = 0, int clothes = 0, int skinColor = 0);

/// <summary>The rules for server-controlled players towards real ones; the table Server/Neighbourhood.json.</summary>
public sealed class Neighbourhood
{
    /// <summary>The number of friends that a new player starts with.</summary>
    public int firstFriends;

    /// <summary>The number of such friends above which no more requests are sent.</summary>
    public int mostFriends;

    /// <summary>The gift to both players when one has invited the other; null for none.</summary>
    public Letter? invitation;

    /// <param name="words">The key of the text's caption.</param>
    public sealed record Letter(string words, string type, int id, int amount);
}
