using Vellmarch.Session.Storage;
using Vellmarch.Shared;

namespace Vellmarch.Client.Lobby.Social;

/// <summary>The friends whose private messages were not read yet. Stored here, since the server reports each of them only once.</summary>
public static class PrivateWords
{
    private const string File = "unreadFriends";

    /// <summary>The number of players with unread messages.</summary>
    public static int Count => Writers.Count;

    /// <summary>The writers whose friendship has ended since. They are listed until their last words are read.</summary>
    public static List<string> FormerFriends =>
        Writers.FindAll(static writer => ClientData.instance.userData?.friends?.Contains(writer) == false);

    private static List<string> Writers => Json.TryRead(ClientFlag.GetStr(File), out List<string>? writers) ? writers : [];

    public static bool IsUnread(string friend) => Writers.Contains(friend);

    public static void Note(string friend)
    {
        if (!IsUnread(friend))
            ClientFlag.SetStr(File, Json.Write(Writers.Append(friend)));
    }

    public static void MarkRead(string friend)
    {
        if (IsUnread(friend))
            ClientFlag.SetStr(File, Json.Write(Writers.Where(writer => writer != friend)));
    }
}
