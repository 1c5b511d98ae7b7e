using System.Security.Cryptography;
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
public sealed partial class Room(RoomList list, RoomObject about)
{
    private static readonly TimeSpan TimeToCome = TimeSpan.FromMinutes(2);

    /// <summary>How long a server-controlled player waits for others.</summary>
    private static readonly TimeSpan TimeToWait = TimeSpan.FromHours(1);
    private static readonly TimeSpan TimeToComeBack = TimeSpan.FromSeconds(RaidTimes.Place);
    private static readonly TimeSpan TimeToLoad = TimeSpan.FromSeconds(RaidTimes.Start);

    /// <summary>
    /// How long a room is kept after all have gone, while members who have paid for the battle have not reported its end: a game may be
    /// closed right after the victory, and opened again days later.
    /// </summary>
    public static readonly TimeSpan TimeToReport = TimeSpan.FromDays(3);

    private readonly Lock turn = new();

    /// <summary>All who were invited, also when they have left: whoever has paid for the battle may report its end days later.</summary>
    private readonly Dictionary<string, Member> members = [];

    /// <summary>What has been said since the start of the battle.</summary>
    private readonly Transcript transcript = new();

    /// <summary>The chat before the battle.</summary>
    private readonly Transcript chat = new();

    /// <summary>What the members have ordered in the battle.</summary>
    private SharedOrders? orders;

    /// <summary>What only the room knows of a player.</summary>
    private sealed class Member
    {
        /// <summary>Null while the player is not connected.</summary>
        public IRoomLine? Line { get; set; }

        /// <summary>
        /// With this the player can connect once. Anybody may be invited, so it is no part of what everybody is told.
        /// </summary>
        public string? Token { get; set; }

        /// <summary>How often the player has lost the line before the battle.</summary>
        public int Losses { get; set; }

        /// <summary>The number of the first line of the chat that was meant for the player.</summary>
        public int FirstLine { get; set; }

        /// <summary>The unit with which the player comes.</summary>
        public int Leader { get; set; } = -1;

        public DateTimeOffset? LastSignOfLife { get; set; }

        /// <summary>The last heartbeat that the others have heard.</summary>
        public DateTimeOffset? LastBeat { get; set; }

        /// <summary>How many orders the player has given in the battle.</summary>
        public int Orders { get; set; }

        public bool WasSentAway { get; set; }

        /// <summary>
        /// Whether the player has paid for the battle, and may report its end. Accounts on a full disk don't keep a report: then it comes
        /// again.
        /// </summary>
        public bool HasPaid { get; set; }

        public bool HasReported { get; set; }

        public void HangUp()
        {
            (IRoomLine? line, Line) = (Line, null);
            line?.Close();
        }
    }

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
            if (Find(account)?.Token is { } token)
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
            Member guest = Find(account) ?? (members[account] = new Member { FirstLine = chat.Next });
            (guest.Leader, guest.Token) = (unit, Convert.ToHexStringLower(RandomNumberGenerator.GetBytes(16)));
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
            return about.start ? members.Values.All(static one => one.Line is null) && Silence > Transcript.TimeToReturn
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

    /// <summary>Notes that a member's battle has ended. Nobody can begin it again for the same reward.</summary>
    /// <returns>Whether it has ended for all who are still there.</returns>
    public bool Finish(string account)
    {
        lock (turn)
        {
            Find(account)?.HasReported = true;
            return about.sequence.TrueForAll(member => Find(member)!.HasReported);
        }
    }

    public bool HasFinished(string account)
    {
        lock (turn)
            return Find(account) is { HasReported: true };
    }

    /// <summary>Notes that a player has paid for a battle, and will report its end.</summary>
    /// <param name="isHere">Whether it is the one in this room.</param>
    public void Await(string account, bool isHere = true)
    {
        lock (turn)
        {
            if (!isHere || (about.start && about.sequence.Contains(account)))
                Find(account)?.HasPaid = isHere;
        }
    }

    /// <summary>What was ordered in the battle, to judge a member's report of its end; null if there is none to give.</summary>
    public SharedOrders? OrdersFor(string account)
    {
        lock (turn)
            return Find(account) is { HasPaid: true } ? orders?.Copy() : null;
    }

    /// <summary>Gives up members who might come back, and what was said for them.</summary>
    /// <returns>Whether the room is still needed, to judge reports.</returns>
    internal bool Rest()
    {
        lock (turn)
        {
            transcript.Forget();
            about.sequence.Clear();
            return members.Values.Any(static one => one is { HasPaid: true, HasReported: false }) && Silence < TimeToReport;
        }
    }

    /// <summary>Accepts a connection whose token is one of the room's.</summary>
    /// <param name="heard">
    /// The number of messages since the start of the battle that have reached this player; see <see cref="RoomWords.StillWaiting"/>. A
    /// member who comes back gets the others.
    /// </param>
    /// <returns>The player with this token, or null.</returns>
    public string? Enter(string token, IRoomLine line, int heard = 0)
    {
        lock (turn)
        {
            (string? account, Member? member) = members.FirstOrDefault(one => one.Value.Token == token);
            if (account is null || WhyNot(account) is not null || (about.start && !transcript.Reaches(heard)))
                return null;
            member.HangUp();
            (member.Token, member.Line) = (null, line);
            if (about.start)
            {
                member.LastSignOfLife = list.Now;
                Repeat(transcript, heard, line);
                return account;
            }
            int lines = Math.Clamp(RoomWords.StillWaiting - heard, 0, chat.Next);
            // Nobody has heard anything from before the invitation, whatever their machine says.
            if (about.member.TryAdd(account, new RoomMember()))
                member.FirstLine = Math.Max(member.FirstLine, chat.Next - lines);
            Repeat(chat, member.FirstLine + lines, line);
            if (!about.sequence.Contains(account))
                about.sequence.Add(account);
            about.usedUnits.TryAdd(account, member.Leader);
            // Server-controlled players open rooms, but leave the decisions to the first who joins.
            if (about.sequence.Count == 1 && about.member.ContainsKey(about.hostID))
                about.hostID = account;
            DropBattle();
            TellPresence(RoomWords.HasCome, account, but: account);
            return account;
        }
    }

    private static void Repeat(Transcript said, int heard, IRoomLine line)
    {
        foreach ((string action, string message) in said.After(heard))
            line.Push(action, message);
    }

    /// <summary>Removes a player whose connection has ended. The next player becomes host if necessary; an empty room is closed.</summary>
    /// <param name="isLost">
    /// Whether the player has not ended it. They keep their place then for a while, and during the battle until the others have waited long
    /// enough.
    /// </param>
    public void Leave(string account, IRoomLine line, bool isLost = false)
    {
        lock (turn)
        {
            if (Find(account) is not { } member || member.Line != line)
                return;
            member.Line = null;
            if (!isLost)
                TakeOut(account);
            else if (!about.start)
                _ = AwaitReturn(account, member, ++member.Losses);
        }
    }

    /// <summary>Removes a member who has not come back in time, unless the battle has begun.</summary>
    private async Task AwaitReturn(string account, Member member, int loss)
    {
        await Task.Delay(TimeToComeBack, list.Clock);
        lock (turn)
        {
            if (!about.start && member.Line is null && member.Losses == loss && about.member.ContainsKey(account))
                TakeOut(account);
        }
    }

    /// <summary>Removes a member who does not come back to the battle.</summary>
    /// <returns>Whether the others fight on.</returns>
    public bool GiveUp(string account)
    {
        lock (turn)
        {
            Find(account)?.HasPaid = false;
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
            Remove(account);
            if (about.hostID == account && about.member.Count == 0)
                list.Close(this);
        }
    }

    private Member? Find(string account) => members.GetValueOrDefault(account);

    /// <summary>The time since anybody's last sign of life in the battle.</summary>
    private TimeSpan? Silence => list.Now - members.Values.Max(static one => one.LastSignOfLife);

    private string? WhyNot(string account) => Find(account) is { WasSentAway: true } ? about.start ? "error_RaidWentOn" : "error_SentAway"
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

    /// <summary>Removes a member. The others are told at once, even if the connection is dead and its end takes time.</summary>
    private void SendAway(string account)
    {
        // The host may name anybody, but only those who were invited can come.
        Find(account)?.WasSentAway = true;
        Remove(account);
    }

    private void Remove(string account)
    {
        Find(account)?.Token = null;
        Find(account)?.HangUp();
        // Also true for server-controlled players, who have no connection.
        if (about.member.ContainsKey(account))
            TakeOut(account);
    }

    /// <param name="kept">What members hear who come back later, if it is something else.</param>
    private void Push(string action, string message, string? but = null, string? kept = null)
    {
        foreach ((string account, Member member) in members)
        {
            if (account != but)
                member.Line?.Push(action, message);
        }
        if (about.start)
            transcript.Add(list.Now, action, kept ?? message);
    }
}
