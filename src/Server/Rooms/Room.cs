using System.Security.Cryptography;
using System.Text;
using Vellmarch.Battle;
using Vellmarch.Shared;
using Vellmarch.Shared.Rules;
using Vellmarch.Shared.Wire;

namespace Vellmarch.Server.Rooms;

/// <summary>The battle that the members of a room fight together.</summary>
/// <param name="Settings">The settings, which are the same for all members.</param>
/// <param name="Chests">The number of chests on the map.</param>
/// <param name="Neighbours">The units of server-controlled players who take the free places, by player.</param>
public sealed record RoomBattle(StageSettingData Settings, int Chests, IReadOnlyDictionary<string, int> Neighbours);

/// <summary>
/// A room in which players meet for a raid. Invited players join with a token; each member's messages reach all members, including the
/// sender, in the same order.
/// </summary>
public sealed class Room(RoomList list, RoomObject about)
{
    private static readonly TimeSpan TimeToCome = TimeSpan.FromMinutes(2);

    /// <summary>How long a server-controlled player waits for others.</summary>
    private static readonly TimeSpan TimeToWait = TimeSpan.FromHours(1);
    private static readonly TimeSpan TimeToLoad = TimeSpan.FromSeconds(45);

    /// <summary>The longest silence of a member during the battle: the next heartbeat, and 22 seconds more.</summary>
    private static readonly TimeSpan LongestSilence = TimeSpan.FromSeconds(30);

    /// <summary>
    /// The silence after which the host may send a member away from the battle. Its machine waits a little longer, by its own clock.
    /// </summary>
    private static readonly TimeSpan LeastSilence = TimeSpan.FromSeconds(20);

    /// <summary>The shortest pause between two heartbeats. Machines count them, to agree on how much time has passed.</summary>
    private static readonly TimeSpan LeastPause = TimeSpan.FromSeconds(6);

    /// <summary>How long messages are kept for members who have lost their connection.</summary>
    private static readonly TimeSpan TimeToReturn = TimeSpan.FromMinutes(2);

    /// <summary>
    /// How many letters of messages are kept, at most. Enciphered, they must fit into the line of a member who comes back.
    /// </summary>
    private const int MostLetters = 1 << 20;

    /// <summary>
    /// How long a room is kept after all have gone, while members who have paid for the battle have not reported its end: a game may be
    /// closed right after the victory, and opened again days later.
    /// </summary>
    public static readonly TimeSpan TimeToReport = TimeSpan.FromDays(3);

    /// <summary>How many orders of a member are kept, at most. The longest battles have some hundred.</summary>
    private const int MostOrders = 4000;

    /// <summary>All messages between members, and whether only the host may send them.</summary>
    private static readonly Dictionary<string, bool> Words = new()
    {
        [RoomWords.Chat] = false, [RoomWords.ChooseUnit] = false, [RoomWords.HireHelper] = false, [RoomWords.Orders] = false,
        [RoomWords.Beat] = false, [RoomWords.CaughtUp] = false, [RoomWords.ReadAgain] = true, [RoomWords.SendAway] = true,
        [RoomWords.Begin] = true, [RoomWords.TakeOut] = true, [RoomWords.Retry] = true,
    };

    private readonly Dictionary<string, IRoomLine> lines = [];

    /// <summary>The tokens of the invited players. Anybody may be invited, so they are no part of what everybody is told.</summary>
    private readonly Dictionary<string, string> tokens = [];

    /// <summary>The unit with which each invited player comes.</summary>
    private readonly Dictionary<string, int> leaders = [];
    private readonly HashSet<string> kicked = [];

    /// <summary>The time of each member's last sign of life.</summary>
    private readonly Dictionary<string, DateTimeOffset> beats = [];

    /// <summary>The time of each member's last heartbeat that the others have heard.</summary>
    private readonly Dictionary<string, DateTimeOffset> heartbeats = [];
    private readonly Lock turn = new();

    /// <summary>The points of the battle at which the host has begun another try.</summary>
    private readonly HashSet<string> retries = [];

    /// <summary>The members who have reported the end of the battle.</summary>
    private readonly HashSet<string> finished = [];

    /// <summary>
    /// The members who have paid for the battle, and may report its end. Accounts on a full disk don't keep a report: then it comes again.
    /// </summary>
    private readonly HashSet<string> paid = [];

    /// <summary>What the members have ordered in the battle, and how many orders each of them has given.</summary>
    private SharedOrders? orders;
    private readonly Dictionary<string, int> given = [];

    /// <summary>The latest messages since the start of the battle, and how many there were before them.</summary>
    private readonly Queue<(DateTimeOffset Time, string Action, string Message)> said = [];
    private int forgotten;

    /// <summary>The letters in these messages.</summary>
    private int letters;

    private sealed record Talk(string? msg);

    private sealed record Presence(string UID, List<string> UIDList);

    public string Id => about.roomUID;

    /// <summary>
    /// The battle as prepared for the present members; null before that. It is dropped when somebody comes, leaves or chooses another unit
    /// before the start.
    /// </summary>
    public RoomBattle? Battle { get; private set; }

    /// <summary>The room's description for one player, without the tokens of the others.</summary>
    /// <param name="host">The server's host name and port for this player.</param>
    public RoomObject Describe(string account, string host)
    {
        lock (turn)
        {
            RoomObject copy = Json.Copy(about);
            int colon = host.LastIndexOf(':');
            (copy.address, copy.port) = (host[..colon], int.Parse(host[(colon + 1)..]));
            if (tokens.TryGetValue(account, out string? token))
                copy.wait[account] = new RoomMember { roomPass = token };
            return copy;
        }
    }

    /// <summary>Whether players can find the room in the list of those for a raid.</summary>
    public bool IsListed(int area, int quest)
    {
        lock (turn)
            return about.areaID == area && about.questID == quest && !about.start && about.member.Count > 0;
    }

    /// <summary>
    /// Allows a player to join with the token that is now in the room's description. During the battle, only members may join again, after
    /// they have lost their connection.
    /// </summary>
    /// <param name="unit">The unit that the player brings, until they choose another.</param>
    /// <returns>The word for the reason why the player cannot join; null if they can.</returns>
    public string? Invite(string account, int unit = -1)
    {
        lock (turn)
        {
            if (WhyNot(account) is { } reason)
                return reason;
            leaders[account] = unit;
            tokens[account] = Convert.ToHexStringLower(RandomNumberGenerator.GetBytes(16));
            return null;
        }
    }

    /// <summary>Whether a player takes part in the battle that has begun here.</summary>
    public bool IsFighting(string account)
    {
        lock (turn)
            return about.start && about.sequence.Contains(account);
    }

    /// <summary>Whether no player has joined in time, or all have lost their connections and none has come back.</summary>
    internal bool IsForgotten(DateTime now)
    {
        lock (turn)
        {
            return about.start ? lines.Count == 0 && list.Now - beats.Values.Max() > TimeToReturn
                : about.sequence.Count == 0 && now - about.createdAt > (about.member.Count == 0 ? TimeToCome : TimeToWait);
        }
    }

    /// <summary>Changes the room's description for all members.</summary>
    public void Change(Action<RoomObject> change)
    {
        lock (turn)
        {
            change(about);
            DropBattle();
        }
    }

    /// <summary>Has a member come with another unit.</summary>
    /// <returns>Whether the player is a member who can still choose.</returns>
    public bool Use(string account, int unit)
    {
        lock (turn)
        {
            if (about.start || !about.member.ContainsKey(account))
                return false;
            if (about.usedUnits.GetValueOrDefault(account, -1) != unit)
            {
                about.usedUnits[account] = unit;
                DropBattle();
            }
            return true;
        }
    }

    /// <summary>Prepares the battle for the present members, unless it has begun.</summary>
    /// <param name="prepare">Returns null when the members cannot go.</param>
    public void Prepare(Func<RoomObject, RoomBattle?> prepare)
    {
        lock (turn)
            Battle = about.start ? Battle : prepare(about);
    }

    /// <summary>The members who are at home already, and want to hear how the battle ends.</summary>
    public HashSet<string> Absent { get; } = [];

    /// <summary>Notes that a member's battle has ended. Nobody can begin it again for the same reward.</summary>
    /// <returns>Whether it has ended for all who are still there.</returns>
    public bool Finish(string account)
    {
        lock (turn)
        {
            finished.Add(account);
            return about.sequence.TrueForAll(finished.Contains);
        }
    }

    public bool HasFinished(string account)
    {
        lock (turn)
            return finished.Contains(account);
    }

    /// <summary>Notes that a player has paid for a battle, and will report its end.</summary>
    /// <param name="isHere">Whether it is the one in this room.</param>
    public void Await(string account, bool isHere = true)
    {
        lock (turn)
        {
            if (!isHere)
                paid.Remove(account);
            else if (about.start && about.sequence.Contains(account))
                paid.Add(account);
        }
    }

    /// <summary>What was ordered in the battle, to judge a member's report of its end; null if there is none to give.</summary>
    public SharedOrders? OrdersFor(string account)
    {
        lock (turn)
            return paid.Contains(account) ? orders?.Copy() : null;
    }

    /// <summary>Gives up members who might come back, and what was said for them.</summary>
    /// <returns>Whether the room is still needed, to judge reports.</returns>
    internal bool Rest()
    {
        lock (turn)
        {
            (forgotten, letters) = (forgotten + said.Count, 0);
            said.Clear();
            about.sequence.Clear();
            return paid.Except(finished).Any() && list.Now - beats.Values.Max() < TimeToReport;
        }
    }

    /// <summary>Accepts a connection whose token is one of the room's.</summary>
    /// <param name="heard">
    /// The number of messages since the start of the battle that have reached this player. A member who comes back gets the others.
    /// </param>
    /// <returns>The player with this token, or null.</returns>
    public string? Enter(string token, IRoomLine line, int heard = 0)
    {
        lock (turn)
        {
            string? account = tokens.FirstOrDefault(entry => entry.Value == token).Key;
            if (account is null || WhyNot(account) is not null || (about.start && heard < forgotten))
                return null;
            tokens.Remove(account);
            if (lines.Remove(account, out IRoomLine? former))
                former.Close();
            lines[account] = line;
            if (about.start)
            {
                beats[account] = list.Now;
                foreach ((_, string action, string message) in said.Skip(heard - forgotten))
                    line.Push(action, message);
                return account;
            }
            about.member[account] = new RoomMember();
            if (!about.sequence.Contains(account))
                about.sequence.Add(account);
            about.usedUnits.TryAdd(account, leaders[account]);
            // Server-controlled players open rooms, but leave the decisions to the first who joins.
            if (about.sequence.Count == 1 && about.member.ContainsKey(about.hostID))
                about.hostID = account;
            DropBattle();
            TellPresence(RoomWords.HasCome, account, but: account);
            return account;
        }
    }

    /// <summary>Removes a player whose connection has ended. The next player becomes host if necessary; an empty room is closed.</summary>
    /// <param name="isLost">
    /// Whether the player has not ended it. During the battle they keep their place then, until the others have waited long enough.
    /// </param>
    public void Leave(string account, IRoomLine line, bool isLost = false)
    {
        lock (turn)
        {
            if (lines.GetValueOrDefault(account) != line)
                return;
            lines.Remove(account);
            if (!isLost || !about.start)
                TakeOut(account);
        }
    }

    /// <summary>Removes a member who does not come back to the battle.</summary>
    /// <returns>Whether the others fight on.</returns>
    public bool GiveUp(string account)
    {
        lock (turn)
        {
            paid.Remove(account);
            if (about.sequence.Contains(account))
                SendAway(account);
            return about.sequence.Count > 0;
        }
    }

    /// <summary>Removes a player who has entered another room, and closes the room if it was theirs and nobody has come yet.</summary>
    internal void Leave(string account)
    {
        lock (turn)
        {
            tokens.Remove(account);
            Remove(account);
            if (about.hostID == account && about.member.Count == 0)
                list.Close(this);
        }
    }

    /// <summary>Forwards a member's message.</summary>
    /// <param name="parameters">The fields of the message as JSON.</param>
    /// <returns>Whether the member may send it.</returns>
    public bool Say(string account, string action, string parameters)
    {
        lock (turn)
        {
            if (Unpack(parameters) is not { } message)
                return false;
            string word = message.GetValueOrDefault(RoomWords.Kind) ?? "";
            if (!lines.ContainsKey(account) || action != RoomWords.Talk || !IsOwn(word, message, account))
                return false;
            if (word == RoomWords.Beat && !IsDue(account))
                return true;
            if ((word == RoomWords.Begin && !Start()) || (word == RoomWords.Retry && !MayRetry(message)) || !Note(account, word, message))
                return false;
            Push(action, parameters);
            // Members count from the message that begins the battle.
            if (word == RoomWords.Begin)
            {
                said.Clear();
                letters = 0;
            }
            if (word is RoomWords.SendAway or RoomWords.TakeOut && message.GetValueOrDefault("UID") is { } unwanted && unwanted != account)
                SendAway(unwanted);
            if (word == RoomWords.Beat)
                WatchHost(account);
            return true;
        }
    }

    /// <summary>Begins the prepared battle, once.</summary>
    private bool Start()
    {
        if (Battle is null || about.start)
            return false;
        about.start = true;
        orders = new SharedOrders(about.sequence, about.hostID);
        foreach ((string neighbour, int unit) in Battle.Neighbours)
            (about.member[neighbour], about.usedUnits[neighbour]) = (new RoomMember(), unit);
        foreach (string account in about.sequence)
            beats[account] = list.Now + TimeToLoad;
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
    private bool IsDue(string account)
    {
        if (heartbeats.TryGetValue(account, out DateTimeOffset last) && (list.Now - last).Duration() < LeastPause)
            return false;
        heartbeats[account] = list.Now;
        return true;
    }

    /// <summary>Keeps what a member orders in the battle, as the machines of all members do.</summary>
    /// <returns>
    /// Whether the member may say it. Nobody orders too much honestly, and who says what machines can't read would seem alive only here.
    /// </returns>
    private bool Note(string account, string word, Dictionary<string, string> message)
    {
        if (orders is null || word is not (RoomWords.Orders or RoomWords.Beat or RoomWords.CaughtUp or RoomWords.Retry))
            return true;
        if (!Json.TryRead(Json.Write(message), out SharedOrders.Message? told) || told is not { UID: not null, msg: not null })
            return false;
        if (given.GetValueOrDefault(account) >= MostOrders)
            return false;
        if (orders.Hear(word, told) is not { } batch)
            return true;
        batch.to = null;
        given[account] = given.GetValueOrDefault(account) + batch.cmds.Count + 1;
        return true;
    }

    private string? WhyNot(string account) => kicked.Contains(account) ? about.start ? "error_RaidWentOn" : "error_SentAway"
        : about.start && !about.sequence.Contains(account) ? "error_RaidBegan"
        : HasPlaceFor(account) ? null : "error_RoomFull";

    private bool HasPlaceFor(string account) => about.member.ContainsKey(account) || about.member.Count < RaidRules.MostMembers;

    private void DropBattle()
    {
        if (!about.start)
            Battle = null;
    }

    private void TakeOut(string account)
    {
        about.member.Remove(account);
        if (about.sequence.Remove(account))
            orders?.Leave(account);
        about.usedUnits.Remove(account);
        DropBattle();
        if (about.hostID == account)
            about.hostID = about.sequence.FirstOrDefault("");
        if (about.sequence.Count == 0)
            list.Close(this);
        else
            TellPresence(RoomWords.HasGone, account);
    }

    private void TellPresence(string action, string account, string? but = null) =>
        Push(action, Json.Write(new Presence(account, about.sequence)), but);

    /// <summary>Removes a silent host, whose connection may hold while the game hangs. Silent members are removed by the host.</summary>
    private void WatchHost(string speaker)
    {
        beats[speaker] = list.Now;
        if (beats.TryGetValue(about.hostID, out DateTimeOffset heard) && list.Now - heard > LongestSilence)
            SendAway(about.hostID);
    }

    /// <summary>Removes a member. The others are told at once, even if the connection is dead and its end takes time.</summary>
    private void SendAway(string account)
    {
        kicked.Add(account);
        tokens.Remove(account);
        Remove(account);
    }

    private void Remove(string account)
    {
        if (lines.Remove(account, out IRoomLine? line))
            line.Close();
        // Also true for server-controlled players, who have no connection.
        if (about.member.ContainsKey(account))
            TakeOut(account);
    }

    /// <summary>
    /// Whether a member may send a message: one that the room knows, only in their own name, and only the host about the whole room, such
    /// as who has to leave.
    /// </summary>
    private bool IsOwn(string word, Dictionary<string, string> message, string account)
    {
        if (!Words.TryGetValue(word, out bool isForHost) || (isForHost && account != about.hostID))
            return false;
        // These name the member who has to leave. Nobody loses the battle's reward by the will of the host.
        if (word is RoomWords.SendAway or RoomWords.TakeOut)
            return !about.start || list.Now - beats.GetValueOrDefault(message.GetValueOrDefault("UID", ""), list.Now) > LeastSilence;
        return message.GetValueOrDefault("UID", account) == account && message.GetValueOrDefault("from", account) == account;
    }

    private void Push(string action, string message, string? but = null)
    {
        foreach ((string account, IRoomLine line) in lines)
        {
            if (account != but)
                line.Push(action, message);
        }
        if (!about.start)
            return;
        said.Enqueue((list.Now, action, message));
        for (letters += message.Length; list.Now - said.Peek().Time > TimeToReturn || letters > MostLetters; forgotten++)
            letters -= said.Dequeue().Message.Length;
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
