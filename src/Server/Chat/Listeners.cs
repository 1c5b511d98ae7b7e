using System.Collections.Concurrent;
using System.Security.Cryptography;
using Vellmarch.Server.Rooms;
using Vellmarch.Shared;
using Vellmarch.Shared.Wire;

namespace Vellmarch.Server.Chat;

/// <summary>
/// Connections over which players in the lobby hear at once that there is something new. What it is, the client
/// then asks for as usual.
/// </summary>
public sealed class Listeners(TimeProvider clock)
{
    private static readonly TimeSpan TokenLife = TimeSpan.FromMinutes(1);

    /// <summary>For how long a line does not hear the same word again: each time, its client asks for much more.</summary>
    private static readonly TimeSpan Pause = TimeSpan.FromSeconds(1);

    /// <summary>The lines that a player can have at the same time.</summary>
    private const int MostLines = 2;

    private long count;

    private readonly ConcurrentDictionary<string, (string Account, int Room, DateTimeOffset Until)> tokens = new();
    private readonly ConcurrentDictionary<IRoomLine, Listener> lines = new();

    private sealed class Listener(string account, int room)
    {
        public string Account => account;

        /// <summary>Later lines have greater numbers.</summary>
        public long Number { get; init; }

        /// <summary>The player's chat room. Reading it from the accounts of all who listen would hold everybody up.</summary>
        public int Room { get; set; } = room;

        /// <summary>The words that were heard just now, and whether there was more since.</summary>
        public Dictionary<string, bool> Heard { get; } = [];
    }

    /// <summary>A token with which a player can listen; it works once.</summary>
    /// <param name="room">The player's chat room.</param>
    public string Invite(string account, int room = 0)
    {
        foreach ((string old, (string Account, int Room, DateTimeOffset Until) entry) in tokens)
        {
            if (entry.Account == account || entry.Until < clock.GetUtcNow())
                tokens.TryRemove(old, out _);
        }
        string token = Convert.ToHexStringLower(RandomNumberGenerator.GetBytes(16));
        tokens[token] = (account, room, clock.GetUtcNow() + TokenLife);
        return token;
    }

    /// <returns>The player with this token, or null.</returns>
    public string? Enter(string token, IRoomLine line)
    {
        if (!tokens.TryRemove(token, out (string Account, int Room, DateTimeOffset Until) entry) || entry.Until < clock.GetUtcNow())
            return null;
        // A player may have the game open on two devices. If one took the line from the other, both would open it again and again.
        foreach (IRoomLine former in lines.Where(one => one.Value.Account == entry.Account)
            .OrderByDescending(static one => one.Value.Number).Skip(MostLines - 1).Select(static one => one.Key))
        {
            if (lines.TryRemove(former, out _))
                former.Close();
        }
        lines[line] = new Listener(entry.Account, entry.Room) { Number = Interlocked.Increment(ref count) };
        return entry.Account;
    }

    public void Leave(IRoomLine line) => lines.TryRemove(line, out _);

    /// <summary>Notes that a player has gone to another chat room.</summary>
    public void Move(string account, int room)
    {
        foreach (Listener listener in lines.Values.Where(listener => listener.Account == account))
            listener.Room = room;
    }

    public void Tell(string account, string word) => Tell(other => other == account, word);

    /// <param name="isFor">Whether a player is to hear it.</param>
    public void Tell(Func<string, bool> isFor, string word) => Push(listener => isFor(listener.Account), word);

    /// <summary>Tells all who are in a chat room.</summary>
    public void Tell(int room, string word) => Push(listener => listener.Room == room, word);

    private void Push(Func<Listener, bool> isFor, string word)
    {
        foreach ((IRoomLine line, Listener listener) in lines)
        {
            if (isFor(listener))
                Push(line, listener, word);
        }
    }

    private static void Push(IRoomLine line, Listener listener, string word)
    {
        lock (listener.Heard)
        {
            if (!listener.Heard.TryAdd(word, false))
            {
                listener.Heard[word] = true;
                return;
            }
        }
        line.Push(Requests.Listen.News, Json.Write(word));
        _ = Repeat(line, listener, word);
    }

    /// <summary>Tells a word once more after the pause, if there was more meanwhile.</summary>
    private static async Task Repeat(IRoomLine line, Listener listener, string word)
    {
        await Task.Delay(Pause);
        bool wasMore;
        lock (listener.Heard)
            listener.Heard.Remove(word, out wasMore);
        if (wasMore)
            Push(line, listener, word);
    }
}

public sealed class Listen : Command
{
    public override object Run(Call call)
    {
        int colon = call.Host.LastIndexOf(':');
        return new RoomObject
        {
            roomUID = Requests.Listen.News, address = call.Host[..colon], port = int.Parse(call.Host[(colon + 1)..]),
            wait = { [call.UID] = new RoomMember { roomPass = call.Server.Listeners.Invite(call.UID, call.Player.Account.room) } },
        };
    }
}
