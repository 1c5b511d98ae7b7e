namespace Vellmarch.Client.Lobby.Social;

/// <summary>The friends whose private messages the player has not read yet, on any device.</summary>
public static class PrivateWords
{
    /// <summary>The number of players with unread messages.</summary>
    public static int Count => Writers.Count();

    /// <summary>The writers whose friendship has ended since. They are listed until their last words are read.</summary>
    public static List<string> FormerFriends =>
        [.. Writers.Where(static writer => ClientData.instance.userData?.friends?.Contains(writer) == false)];

    private static IEnumerable<string> Writers =>
        RoomTalk.News.Select(static news => news.param ?? "").Where(static writer => writer != "");

    public static bool IsUnread(string friend) => Writers.Contains(friend);
}
