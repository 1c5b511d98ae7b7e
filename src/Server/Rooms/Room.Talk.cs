using System.Text;
using Vellmarch.Battle;
using Vellmarch.Shared;
using Vellmarch.Shared.Rules;
using Vellmarch.Shared.Wire;

namespace Vellmarch.Server.Rooms;

/// <summary>What members say to each other: who may say it, and what the room itself does then.</summary>
public sealed partial class Room
{
    private static readonly TimeSpan LongestSilence = TimeSpan.FromSeconds(RaidTimes.LongestSilence);
    private static readonly TimeSpan LeastSilence = TimeSpan.FromSeconds(RaidTimes.LeastSilence);
    private static readonly TimeSpan LeastPause = TimeSpan.FromSeconds(RaidTimes.LeastPause);

    /// <summary>How many orders of a member are kept, at most. The longest battles have some hundred.</summary>
    private const int MostOrders = 4000;

    /// <summary>
    /// The longest message, in letters; twenty orders have up to 4,000. Longer ones would push out what a member has missed who comes back.
    /// </summary>
    private const int LongestMessage = 30_000;

    /// <summary>The longest answer with all orders of a battle. Each order has about 150 letters, and long battles have 500.</summary>
    private const int LongestAnswer = 200_000;

    /// <summary>Kept in place of such an answer, so that members count on: whoever comes back asks again.</summary>
    private static readonly string Outdated = Json.Write(new Talk(""));

    /// <summary>All messages between members, and whether only the host may send them.</summary>
    private static readonly Dictionary<string, bool> Words = new()
    {
        [RoomWords.Chat] = false, [RoomWords.ChooseUnit] = false, [RoomWords.HireHelper] = false, [RoomWords.Orders] = false,
        [RoomWords.Beat] = false, [RoomWords.CaughtUp] = false, [RoomWords.ReadAgain] = true, [RoomWords.SendAway] = true,
        [RoomWords.Begin] = true, [RoomWords.TakeOut] = true, [RoomWords.Retry] = true, [RoomWords.CannotGo] = true,
    };

    /// <summary>The points of the battle at which the host has begun another try.</summary>
    private readonly HashSet<string> retries = [];

    private sealed record Talk(string? msg);

    /// <summary>Forwards a member's message.</summary>
    /// <param name="parameters">The fields of the message as JSON.</param>
    /// <returns>Whether the member may send it.</returns>
    public bool Say(string account, string action, string parameters)
    {
        lock (turn)
        {
            if (parameters.Length > LongestAnswer || Unpack(parameters) is not { } message)
                return false;
            string word = message.GetValueOrDefault(RoomWords.Kind) ?? "";
            bool isAnswer = word == RoomWords.Orders
                && message.GetValueOrDefault("msg")?.StartsWith(SharedOrders.All, StringComparison.Ordinal) == true;
            if (parameters.Length > LongestMessage && !isAnswer)
                return false;
            if (Find(account) is not { Line: not null } speaker || action != RoomWords.Talk || !IsOwn(word, message, account))
                return false;
            // In the battle nobody hears any more what was said in the waiting room.
            if (word == RoomWords.Beat ? !IsDue(speaker)
                : about.start && word is RoomWords.Chat or RoomWords.ChooseUnit or RoomWords.HireHelper)
                return true;
            if ((word == RoomWords.Begin && !Start()) || (word == RoomWords.Retry && !MayRetry(message)) || !Note(speaker, word, message))
                return false;
            if (word == RoomWords.Chat)
                parameters = Cleaned(message) ?? parameters;
            Push(action, parameters, kept: isAnswer ? Outdated : null);
            if (word == RoomWords.Chat && !about.start)
                chat.Add(list.Now, action, parameters);
            // Members count from the message that begins the battle.
            if (word == RoomWords.Begin)
                transcript.Begin();
            if (word is RoomWords.SendAway or RoomWords.TakeOut && message.GetValueOrDefault("UID") is { } unwanted && unwanted != account)
                SendAway(unwanted);
            if (word == RoomWords.Beat)
                WatchHost(speaker);
            return true;
        }
    }

    /// <summary>Begins the prepared battle, once.</summary>
    private bool Start()
    {
        if (Battle is null || about.start)
            return false;
        about.start = true;
        chat.Forget();
        orders = new SharedOrders(about.sequence, about.hostID);
        foreach ((string neighbour, int unit) in Battle.Neighbours)
            (about.member[neighbour], about.usedUnits[neighbour]) = (new RoomMember(), unit);
        foreach (string account in about.sequence)
            Find(account)!.LastSignOfLife = list.Now + TimeToLoad;
        // All members must begin with the same list of players, even if they have not read the room's description again.
        TellPresence(RoomWords.HasCome, about.hostID);
        return true;
    }

    /// <summary>Whether another try is paid. The host may repeat the message for the same one.</summary>
    private bool MayRetry(Dictionary<string, string> message)
    {
        if (message.GetValueOrDefault("msg") != "1" || retries.Contains(message.GetValueOrDefault("at", "")))
            return true;
        return retries.Count < about.continueNum && retries.Add(message.GetValueOrDefault("at", ""));
    }

    /// <summary>Whether a member's heartbeat comes at its time. A line that was slow for a while may bring several at once.</summary>
    private bool IsDue(Member speaker)
    {
        if (speaker.LastBeat is { } last && (list.Now - last).Duration() < LeastPause)
            return false;
        speaker.LastBeat = list.Now;
        return true;
    }

    /// <summary>Keeps what a member orders in the battle, as the machines of all members do.</summary>
    /// <returns>
    /// Whether the member may say it. Nobody orders too much honestly, and who says what machines can't read would seem alive only here.
    /// </returns>
    private bool Note(Member speaker, string word, Dictionary<string, string> message)
    {
        if (orders is null || word is not (RoomWords.Orders or RoomWords.Beat or RoomWords.CaughtUp or RoomWords.Retry))
            return true;
        if (!Json.TryRead(Json.Write(message), out SharedOrders.Message? told) || told is not { UID: not null, msg: not null })
            return false;
        if (speaker.Orders >= MostOrders)
            return false;
        if (orders.Hear(word, told) is not { } batch)
            return true;
        batch.to = null;
        speaker.Orders += batch.cmds.Count + 1;
        return true;
    }

    /// <summary>
    /// Whether a member may send a message: one that the room knows, only in their own name, and only the host about the whole room, such
    /// as who has to leave.
    /// </summary>
    private bool IsOwn(string word, Dictionary<string, string> message, string account)
    {
        if (!Words.TryGetValue(word, out bool isForHost) || (isForHost && account != about.hostID))
            return false;
        // These name the member whom they are about. Nobody loses the battle's reward by the will of the host.
        if (word == RoomWords.CannotGo)
            return !about.start;
        if (word is RoomWords.SendAway or RoomWords.TakeOut)
            return message.GetValueOrDefault("UID") is { } unwanted
                && (!about.start || list.Now - Find(unwanted)?.LastSignOfLife > LeastSilence);
        return message.GetValueOrDefault("UID", account) == account && message.GetValueOrDefault("from", account) == account;
    }

    /// <summary>Removes a silent host, whose connection may hold while the game hangs. Silent members are removed by the host.</summary>
    private void WatchHost(Member speaker)
    {
        // The clock may just have been set right, and then everybody seems to have been silent, even whoever speaks.
        bool isClockNew = list.Now - speaker.LastSignOfLife > LongestSilence;
        speaker.LastSignOfLife = list.Now;
        if (isClockNew)
            Find(about.hostID)?.LastSignOfLife = list.Now;
        else if (list.Now - Find(about.hostID)?.LastSignOfLife > LongestSilence)
            SendAway(about.hostID);
    }

    /// <summary>A member's words without what would pass for marks of the game; null when there is nothing of the kind.</summary>
    private static string? Cleaned(Dictionary<string, string> message)
    {
        string words = message.GetValueOrDefault("msg", "");
        message["msg"] = PlayerText.Line(words[..Math.Min(words.Length, SocialLimits.Post)], SocialLimits.Post);
        return message["msg"] == words ? null : Json.Write(new Talk(Convert.ToBase64String(Encoding.UTF8.GetBytes(Json.Write(message)))));
    }

    /// <summary>The fields inside a member's message; null when it cannot be read, since nobody could tell whether it is allowed.</summary>
    private static Dictionary<string, string>? Unpack(string parameters)
    {
        if (!Json.TryRead(parameters, out Talk? talk) || talk.msg is null)
            return null;
        byte[] text = new byte[talk.msg.Length];
        return Convert.TryFromBase64String(talk.msg, text, out int length)
            && Json.TryRead(Encoding.UTF8.GetString(text, 0, length), out Dictionary<string, string>? fields) ? fields : null;
    }
}
