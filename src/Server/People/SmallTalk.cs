using Vellmarch.Server.Chat;
using Vellmarch.Shared;
using Vellmarch.Shared.Account;

namespace Vellmarch.Server.People;

/// <summary>What the people say in the chat. Everybody has their own way, and they keep quiet while players talk with each other.</summary>
public static class SmallTalk
{
    private const int MostInRoom = 20, FirstPosts = 6;

    /// <summary>How long nobody may have spoken before one of them does, and how long they take for an answer.</summary>
    private static readonly TimeSpan Quiet = TimeSpan.FromMinutes(50), Thinking = TimeSpan.FromSeconds(15);

    /// <summary>Somebody says something in the room of the player who has just come by. In a new one they have talked for a while.</summary>
    public static void GoOn(Call call)
    {
        string name = ChatRoom.Name(call.Player.Account.room);
        ChatRoom room = call.Work.Get<ChatRoom>(name);
        if (room.posts.Count > 0 && call.Now.Date - TimeOf(room.posts[^1]) < Quiet)
            return;
        Random dice = Neighbours.Dice($"{name} {call.Now.Seconds / 3600}");
        for (int ago = room.posts.Count == 0 ? FirstPosts : 1; ago > 0; ago--)
            Say(call, room, dice, call.Now.Date.AddMinutes(dice.Next(50) - 60 * ago));
        while (room.posts.FindAll(post => Neighbours.Find(call.Tables, post.userID) != null) is { Count: > MostInRoom } own)
            room.posts.Remove(own[0]);
    }

    /// <summary>Answers a player who has written to one of the people and looks whether anything has come back.</summary>
    public static void Answer(Call call, Person person, ChatRoom room)
    {
        if (room.posts is not [.., var last] || last.userID != call.UID || call.Now.Date - TimeOf(last) < Thinking)
            return;
        if (Pick(call, Neighbours.Dice(last.objectId), $"Answer_{person.voice}_", room) is { } words)
            room.Add(ChatRoom.Write(call.FindPlayer(person.uid)!, words, room: -1, TimeOf(last) + Thinking));
    }

    /// <summary>One of several captions that was not said there lately; null when there is none.</summary>
    internal static string? Pick(Call call, Random dice, string prefix, ChatRoom? room = null)
    {
        List<string> all = call.Tables.CaptionsOf(prefix);
        List<string> fresh = all.FindAll(words => room?.posts.Exists(post => post.msg == words) != true);
        return all.Count == 0 ? null : fresh.Count == 0 ? all[dice.Next(all.Count)] : fresh[dice.Next(fresh.Count)];
    }

    private static void Say(Call call, ChatRoom room, Random dice, DateTime time)
    {
        List<Person> people = Neighbours.All(call.Tables);
        if (people.Count == 0)
            return;
        Person person = people[dice.Next(people.Count)];
        if (Pick(call, dice, $"Talk_{person.voice}_", room) is { } words)
            room.Add(ChatRoom.Write(call.FindPlayer(person.uid)!, words, call.Player.Account.room, time));
    }

    private static DateTime TimeOf(ChatPostObject post) => DateTimeTextConverter.TryParse(post.createdAt, out DateTime time) ? time : default;
}
