using Vellmarch.Server.Accounts;
using Vellmarch.Server.Chat;
using Vellmarch.Server.People;
using Vellmarch.Server.Players;
using Vellmarch.Shared.Account;
using Vellmarch.Shared.Rules;
using Vellmarch.Shared.Tables;

namespace Vellmarch.Server.Guilds;

/// <summary>A guild of players whom the server controls. A row of the table Server/Guilds.json.</summary>
/// <param name="sign">The unit on its banner.</param>
/// <param name="points">The points with which it begins.</param>
/// <param name="invites">Whether it invites players who have no guild.</param>
/// <param name="members">Their accounts, the president first.</param>
public sealed record NeighbourGuild(
    string id, string name, int sign, string direction, string joinMethod, int points, List<string> members, bool invites = false);

/// <summary>
/// What server-controlled players do in guilds, so that a player alone on a server finds some to join, and members for one of their own.
/// They knock, write on the board, give a little every day, and open the cellar again where no player does.
/// </summary>
public static class GuildNeighbours
{
    /// <summary>With how many others a player has company enough in a guild, and how many neighbours come with the first day.</summary>
    internal const int Company = 5;
    private const int First = 2;

    /// <summary>What each gives a day: points for the guild, and material for the building that a player chose last.</summary>
    private const int PointsADay = 20, TilesADay = 2, RoofTile = 71;

    /// <summary>The age of their own guilds, in days.</summary>
    private const int Age = 200;

    /// <summary>A long absence counts as this many days.</summary>
    private const int MostDays = 7;

    /// <summary>
    /// Seconds before somebody answers, so that it does not happen while the player still looks at the button. What lies further ahead than
    /// that was written while the server's clock was wrong.
    /// </summary>
    private const int TimeToAnswer = 60;

    /// <summary>On how many days members come without anybody who may let others in and open the cellar, before neighbours do it.</summary>
    private const int DaysWithoutOfficers = 7;

    /// <summary>
    /// Founds their guilds, if there are new ones, keeps a chair free there, and orders all guilds by their points. Those that their
    /// players have left come last, or they would lead for good. Runs once an hour.
    /// </summary>
    public static void Live(Call call)
    {
        foreach (NeighbourGuild row in Rows(call)
            .Where(row => call.Work.Find<KnightsGuildObject>(row.id) is null && !call.Server.Database.Damage.Harms(row.id)))
            Found(call, row);
        foreach (NeighbourGuild row in Rows(call))
            FreeChair(call, call.Work.Find<KnightsGuildObject>(row.id));
        KnightsGuildObject[] order =
        [
            .. call.Work.All<KnightsGuildObject>($"1 = 1 ORDER BY json ->> '{nameof(KnightsGuildObject.contribution)}' DESC, owner")
                .OrderBy(guild => IsLeft(call, guild)),
        ];
        for (int i = 0; i < order.Length; i++)
            order[i].rank = i + 1;
    }

    /// <summary>In a guild that is full, the player who has been away for longest gives up the chair, if it was for a month.</summary>
    private static void FreeChair(Call call, KnightsGuildObject? guild)
    {
        if (guild is null or { HasFreeChair: true })
            return;
        Player? lost = call.FindPlayers(call.Work.Get<GuildHall>(guild.guildID!).members.Where(uid => !call.IsNeighbour(uid)))
            .MinBy(static member => member.Account.lastAPUpdate);
        if (lost is not null && DaysOfPlay.IsGone(call, lost, DaysOfPlay.VeryLong))
            Membership.Leave(call, lost, guild);
    }

    /// <summary>Does what has become due in the player's guild, or for a player without one.</summary>
    public static void Meet(Call call)
    {
        call.Player.Account.guildActivityPoint = GuildPoints.OfToday(call.Player);
        // The guild will be there again once its records can be read.
        if (call.Server.Database.Damage.Harms(call.Player.Account.guildID ?? ""))
            return;
        if (GuildCommand.Find(call.Work, call.Player) is null)
            LetIn(call);
        if (GuildCommand.Find(call.Work, call.Player) is not { } guild)
        {
            Invite(call);
            return;
        }
        ReplaceLostPresident(call, guild);
        GuildHall hall = call.Work.Get<GuildHall>(guild.guildID!);
        if ((call.Now.Date - guild.createdAt).Duration() < TimeSpan.FromSeconds(TimeToAnswer))
            return;
        Follow(call, guild, hall);
        int today = DateOnly.FromDateTime(call.Player.Today).DayNumber, days = Math.Clamp(today - hall.day, 0, MostDays);
        bool isFirst = hall.day == 0;
        hall.day = today;
        if (GuildCommand.Settings(call).IsAllowed(call.Player.Account.guildJob, nameof(ReplyRequestJoinGuild)))
            hall.daysAlone = 0;
        else if (days > 0)
            hall.daysAlone++;
        Answer(call, guild, hall, today);
        if (days == 0)
            return;
        if (HasNoOfficers(call, guild, hall))
            call.Work.Get<GuildDungeon>(guild.guildID!).ReopenAll(call, guild);
        Random dice = Draws.For($"{today} {guild.guildID}");
        Knock(call, guild, hall, dice, isFirst ? First : days);
        if (!isFirst)
            Work(call, guild, hall, days);
        if (Members(call, hall) is { Count: > 0 } members)
            Write(call, guild, members[dice.Next(members.Count)], "GuildBoard", dice);
    }

    private static List<NeighbourGuild> Rows(Call call) => call.Tables.OwnRows<NeighbourGuild>();

    private static void Found(Call call, NeighbourGuild row)
    {
        Player[] members =
            [.. call.FindPlayers(row.members).Where(member => GuildCommand.Find(call.Work, member) is null)];
        if (members.Length == 0)
            return;
        KnightsGuildObject guild = new()
        {
            guildID = row.id,
            leaderID = members[0].UID,
            name = row.name,
            iconID = row.sign,
            direction = row.direction,
            joinMethod = row.joinMethod,
            isHiring = true,
            hireBoard = call.Tables.Caption("GuildHire_" + row.id),
            noticeBoard = call.Tables.Caption("GuildNotice_" + row.id),
            createdAt = call.Now.Date.AddDays(-Age),
        };
        CreateGuild.Found(call, guild, row.points);
        foreach (Player member in members)
        {
            Join(call, member, guild);
            (member.Account.guildPoint, member.Account.joinDate) = (row.points / members.Length, guild.createdAt);
        }
    }

    private static void Join(Call call, Player neighbour, KnightsGuildObject guild)
    {
        Membership.Enter(call, neighbour, guild);
        Introduce(call, neighbour);
    }

    /// <summary>Writes what a neighbour tells the members of their guild about themselves.</summary>
    public static void Introduce(Call call, Player neighbour)
    {
        if (GuildCommand.Find(call.Work, neighbour) is not null)
            neighbour.Account.selfIntro = Words(call, neighbour, "GuildIntro", Draws.For(neighbour.UID));
    }

    /// <summary>Whether one of the neighbours leads a guild, or its members have come for a week without anybody who decides.</summary>
    private static bool HasNoOfficers(Call call, KnightsGuildObject guild, GuildHall hall) =>
        call.IsNeighbour(guild.leaderID) || hall.daysAlone >= DaysWithoutOfficers;

    /// <summary>Lets a player into a guild without officers that they asked a while ago.</summary>
    private static void LetIn(Call call)
    {
        foreach (string id in call.Own<GuildLetters>().asked)
        {
            if (call.Work.Find<KnightsGuildObject>(id) is not { WhyNobodyCanAsk: null, HasFreeChair: true } guild
                || call.Work.Get<GuildHall>(id) is not { } hall
                || !HasNoOfficers(call, guild, hall)
                || hall.requests.Find(request => request.UID == call.UID) is not { } request
                || (call.Now.Date - request.createdAt).Duration() < TimeSpan.FromSeconds(TimeToAnswer))
                continue;
            Membership.Enter(call, call.Player, guild);
            call.Player.Announce(EventQueueObject.GuildNews);
            return;
        }
    }

    /// <summary>Lets in the neighbours whom a player has invited a while ago, if there are free chairs.</summary>
    private static void Follow(Call call, KnightsGuildObject guild, GuildHall hall)
    {
        foreach ((string uid, long time) in hall.invited.Where(entry => Math.Abs(call.Now.Seconds - entry.Value) >= TimeToAnswer).ToArray())
        {
            hall.invited.Remove(uid);
            if (guild.HasFreeChair && call.FindPlayer(uid) is { } neighbour && GuildCommand.Find(call.Work, neighbour) is null)
            {
                Join(call, neighbour, guild);
                hall.guests.Add(uid);
            }
        }
    }

    /// <summary>
    /// Invites a player without a guild where there is a free chair. Such guilds let nobody in by other ways, so whoever has lost or left a
    /// guild is invited once more.
    /// </summary>
    private static void Invite(Call call)
    {
        GuildLetters letters = call.Own<GuildLetters>();
        if (letters.isGreeted || call.Player.Level < GuildCommand.Settings(call).Restricts?.enableLevel)
            return;
        foreach (NeighbourGuild row in Rows(call).Where(static row => row.invites))
        {
            if (call.Work.Find<KnightsGuildObject>(row.id) is not { leaderID: { } leader, HasFreeChair: true } guild)
                continue;
            InviteJoinGuild.Write(call, guild, call.Player, leader);
            letters.isGreeted = true;
        }
    }

    /// <summary>
    /// Some neighbours ask to join a player's guild, the nearest in level first, until there is company enough; an open door lets them in.
    /// When that is too much, or there is no free chair, one a day gets up for others. Whom a player has invited only does so for the
    /// chair.
    /// </summary>
    private static void Knock(Call call, KnightsGuildObject guild, GuildHall hall, Random dice, int number)
    {
        if (Rows(call).Exists(row => row.id == guild.guildID))
            return;
        List<Player> members = Members(call, hall);
        int friends = call.FindPlayers(hall.members.Where(uid => uid != call.UID && !call.IsNeighbour(uid)))
            .Count(friend => !DaysOfPlay.IsGone(call, friend));
        List<Player> uninvited = Uninvited(call, hall);
        Player? leaving = !guild.HasFreeChair ? uninvited.LastOrDefault() ?? members.LastOrDefault()
            : friends + uninvited.Count > Company ? uninvited.LastOrDefault() : null;
        if (leaving is not null)
            Membership.Leave(call, leaving, guild);
        int company = members.Count + hall.requests.Count(request => call.IsNeighbour(request.UID));
        int missing = Math.Min(Company - friends - company, guild.maxMemberAmount - guild.memberAmount - 1);
        if (missing <= 0 || guild.WhyNobodyCanAsk is not null)
            return;
        int youngest = GuildCommand.Settings(call).Restricts?.enableLevel ?? 0;
        IEnumerable<Player> free = Neighbours.All(call.Tables).Where(person => person.level >= youngest)
            .OrderBy(person => Math.Abs(person.level - call.Player.Level))
            .Select(person => call.FindPlayer(person.uid)).OfType<Player>()
            .OrderBy(neighbour => GuildCommand.Find(call.Work, neighbour) is not null)
            .Where(neighbour => IsFree(call, neighbour, company)).Take(Math.Min(number, missing));
        // Each who comes changes who else is free.
        foreach (Player neighbour in free.Where(_ => guild.HasFreeChair))
        {
            company++;
            neighbour.Account.lastAPUpdate = call.Now.Seconds;
            if (GuildCommand.Find(call.Work, neighbour) is { } former)
                Membership.Leave(call, neighbour, former);
            if (guild.joinMethod == GuildDoor.Open)
            {
                Join(call, neighbour, guild);
                continue;
            }
            Membership.Ask(call, neighbour, guild, Words(call, neighbour, "GuildKnock", dice));
        }
    }

    /// <summary>
    /// Whether a neighbour may look for a guild: the former one has no players any more, or has not answered, or more of them went there by
    /// themselves than to the new one. Otherwise the first two guilds would keep them all.
    /// </summary>
    /// <param name="company">The neighbours of the new guild.</param>
    private static bool IsFree(Call call, Player neighbour, int company)
    {
        if (GuildCommand.Find(call.Work, neighbour) is { } guild)
        {
            List<Player> others = Uninvited(call, call.Work.Get<GuildHall>(guild.guildID!));
            return !Rows(call).Exists(row => row.id == guild.guildID)
                && (IsLeft(call, guild) || (others.Count > company + 1 && others.Exists(other => other.UID == neighbour.UID)));
        }
        Membership.TakeBackRequests(call, neighbour.UID);
        return call.Work.Get<GuildLetters>(neighbour.UID).asked.Count == 0;
    }

    /// <summary>Whether no player has been in a guild for long, and none of the neighbours leads it.</summary>
    internal static bool IsLeft(Call call, KnightsGuildObject guild) =>
        !call.IsNeighbour(guild.leaderID)
        && call.Work.Get<GuildHall>(guild.guildID!).day is > 0 and int day && day < DaysOfPlay.FirstDay(call);

    private static void Work(Call call, KnightsGuildObject guild, GuildHall hall, int days)
    {
        List<Player> members = Members(call, hall);
        members.ForEach(member => member.Account.guildPoint += PointsADay * days);
        GuildPoints.Add(call, guild, PointsADay * days * members.Count);
        if (hall.buildings.Find(building => building.building_id == hall.fed) is { } building)
            Yard.Add(call, guild, building, Goods.Item(RoofTile).Word, RoofTile, TilesADay * days * members.Count);
        Yard.RaiseAll(call, guild);
    }

    /// <summary>One of them answers when a player had the last word on the board, once a day.</summary>
    private static void Answer(Call call, KnightsGuildObject guild, GuildHall hall, int today)
    {
        if (hall.answered == today || Members(call, hall) is not { Count: > 0 } members
            || call.Work.Find<ChatRoom>(GuildBoard.Name(guild.guildID!))?.posts is not [.., var last]
            || call.IsNeighbour(last.userID))
            return;
        Random dice = Draws.For($"answer {today} {guild.guildID}");
        hall.answered = today;
        Write(call, guild, members[dice.Next(members.Count)], "GuildAnswer", dice);
    }

    private static void Write(Call call, KnightsGuildObject guild, Player neighbour, string family, Random dice)
    {
        if (Words(call, neighbour, family, dice) is not { Length: > 0 } words)
            return;
        neighbour.Account.lastAPUpdate = call.Now.Seconds;
        call.Work.Get<ChatRoom>(GuildBoard.Name(guild.guildID!)).Add(ChatRoom.Write(neighbour, words, room: 0, call.Now.Date));
    }

    /// <summary>One of the texts of a kind in a neighbour's own voice; "" where there is none.</summary>
    private static string Words(Call call, Player neighbour, string family, Random dice)
    {
        List<string> words = call.Tables.CaptionsOf($"{family}_{Neighbours.Find(call.Tables, neighbour.UID)?.voice}_");
        return words.Count == 0 ? "" : words[dice.Next(words.Count)];
    }

    /// <summary>The neighbours in a guild whom no player has invited.</summary>
    private static List<Player> Uninvited(Call call, GuildHall hall) =>
        Members(call, hall).FindAll(member => !hall.guests.Contains(member.UID));

    private static List<Player> Members(Call call, GuildHall hall) =>
        [.. call.FindPlayers(hall.members.Where(call.IsNeighbour))];

    /// <summary>
    /// Gives a players' guild whose president has left, has not come for a month, or is one of the neighbours, to the member with the
    /// highest rank who still comes. One whose record cannot be read comes back with it.
    /// </summary>
    private static void ReplaceLostPresident(Call call, KnightsGuildObject guild)
    {
        if (Rows(call).Exists(row => row.id == guild.guildID) || call.Server.Database.Damage.Harms(guild.leaderID ?? "")
            || (!call.IsNeighbour(guild.leaderID) && call.FindPlayer(guild.leaderID ?? "") is { } president
                && president.Account.guildID == guild.guildID && !DaysOfPlay.IsGone(call, president, DaysOfPlay.VeryLong)))
            return;
        Player? successor = call.FindPlayers(Membership.MembersOf(call, guild))
            .Where(member => !call.IsNeighbour(member.UID) && !DaysOfPlay.IsGone(call, member))
            .OrderBy(static member => member.Account.guildJob == GuildOffices.VicePresident ? 0 : 1).FirstOrDefault();
        if (successor != null)
            Membership.HandOver(call, guild, successor);
    }
}
