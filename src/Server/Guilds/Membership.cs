using Vellmarch.Server.Players;
using Vellmarch.Shared.Account;
using Vellmarch.Shared.Rules;
using Vellmarch.Shared.Tables;

namespace Vellmarch.Server.Guilds;

/// <summary>Lets players into guilds and out of them, with all that follows.</summary>
public static class Membership
{
    /// <summary>The time after which a request that nobody has answered makes room for others.</summary>
    private static readonly TimeSpan Patience = TimeSpan.FromDays(3);

    /// <summary>Refuses players who cannot join or found any guild now.</summary>
    public static void Check(Call call, Player player)
    {
        KnightsGuildSetting settings = GuildCommand.Settings(call);
        GuildCommand.NeedRecords(call, player.Account.guildID);
        Refusal.Unless(GuildCommand.Find(call.Work, player) is null, "error_HasGuild");
        Refusal.Unless(player.Level >= settings.Restricts?.enableLevel, "error_GuildTooEarly");
        long since = call.Now.Seconds - call.Work.Get<GuildLetters>(player.UID).closed;
        Refusal.Unless(since < 0 || since >= settings.GuildDestroyCoolDownMin * 60L, "error_GuildJustClosed");
    }

    /// <summary>Adds a player's request to join a guild, and tells the members who may answer it.</summary>
    public static void Ask(Call call, Player player, KnightsGuildObject guild, string message)
    {
        GuildHall hall = call.Work.Get<GuildHall>(guild.guildID!);
        call.Work.Get<GuildLetters>(player.UID).asked.Add(guild.guildID!);
        hall.requests.Add(new ListGuildRequestsResult
        {
            UID = player.UID, guildName = guild.name!, msg = message, createdAt = call.Now.Date,
        });
        KnightsGuildSetting settings = GuildCommand.Settings(call);
        foreach (Player member in call.FindPlayers(hall.members))
        {
            if (settings.IsAllowed(member.Account.guildJob, nameof(ReplyRequestJoinGuild)))
                Mark(call, member);
        }
        TellGuild(call, guild);
    }

    /// <summary>
    /// The requests to join a guild, the oldest first. Those of players whose records cannot be read any more are removed.
    /// </summary>
    public static List<ListGuildRequestsResult> RequestsTo(Call call, KnightsGuildObject guild)
    {
        List<ListGuildRequestsResult> requests = call.Work.Get<GuildHall>(guild.guildID!).requests;
        foreach (ListGuildRequestsResult request in requests.ToArray())
        {
            if (call.FindPlayer(request.UID) is null || call.Work.Find<AvatarObject>(request.UID) is null)
                Refuse(call, request.UID, guild);
        }
        return requests;
    }

    /// <summary>
    /// The members of a guild, in order of joining. Those are removed who had to begin anew, as their record was lost, or who have left
    /// while the guild was closed.
    /// </summary>
    public static List<string> MembersOf(Call call, KnightsGuildObject guild)
    {
        Seat(call, guild,
            members => members.RemoveAll(uid => call.FindPlayer(uid) is { } member && member.Account.guildID != guild.guildID));
        return call.Work.Get<GuildHall>(guild.guildID!).members;
    }

    /// <summary>
    /// Takes back a player's requests that nobody has answered for days, so that officers who stay away bar no further doors. The accounts
    /// of all others who ask there are not read, since everybody would wait.
    /// </summary>
    /// <param name="most">How many; the oldest go first.</param>
    public static void TakeBackRequests(Call call, string uid, int most = int.MaxValue)
    {
        GuildLetters letters = call.Work.Get<GuildLetters>(uid);
        letters.asked.RemoveAll(id => call.Work.Find<GuildHall>(id) is null);
        foreach (KnightsGuildObject silent in letters.asked.Select(call.Work.Find<KnightsGuildObject>).OfType<KnightsGuildObject>()
            .Where(other => call.Work.Get<GuildHall>(other.guildID!).requests
                .Exists(one => one.UID == uid && (call.Now.Date - one.createdAt).Duration() > Patience))
            .Take(most).ToArray())
            Refuse(call, uid, silent);
    }

    public static void Refuse(Call call, string uid, KnightsGuildObject guild)
    {
        call.Work.Get<GuildHall>(guild.guildID!).requests.RemoveAll(request => request.UID == uid);
        call.Work.Get<GuildLetters>(uid).asked.Remove(guild.guildID!);
    }

    /// <summary>Makes a player a member, or the president if they lead the guild. Their other requests and invitations end.</summary>
    public static void Enter(Call call, Player player, KnightsGuildObject guild)
    {
        string job = guild.leaderID == player.UID ? GuildOffices.President : GuildOffices.Member;
        GuildLetters letters = call.Work.Get<GuildLetters>(player.UID);
        foreach (string other in letters.asked)
            call.Work.Find<GuildHall>(other)?.requests.RemoveAll(request => request.UID == player.UID);
        letters.asked.Clear();
        letters.invitations.Clear();

        UserDataObject account = player.Account;
        (account.guildID, account.guildName, account.guildJob) = (guild.guildID, guild.name, job);
        (account.guildActive, account.joinDate, account.guildPoint) = (true, call.Now.Date, 0);
        player.Avatar.guildName = guild.name;
        player.Form(TeamStore.GuildDungeon, TeamStore.GuildWar);
        Seat(call, guild, members =>
        {
            // Who has left while the guild was closed may still have a seat.
            members.Remove(player.UID);
            members.Add(player.UID);
        });
        GuildDeeds.Note(call, guild, GuildDeeds.Members, guild.memberAmount);
        Tell(call, player);
        TellGuild(call, guild);
    }

    public static void Leave(Call call, Player player, KnightsGuildObject guild)
    {
        // Who has left while the guild was closed may belong to another one.
        if (player.Account.guildID == guild.guildID)
            End(call, player);
        Seat(call, guild, members => members.Remove(player.UID));
        // Neighbours who come back by themselves are no guests any more.
        call.Work.Get<GuildHall>(guild.guildID!).guests.Remove(player.UID);
        Tell(call, player);
        TellGuild(call, guild);
    }

    /// <summary>
    /// Ends a membership as far as the player's own records tell of it. The guild's may be closed; when they can be read again, they drop
    /// whoever has left.
    /// </summary>
    public static void End(Call call, Player player)
    {
        UserDataObject account = player.Account;
        string guild = account.guildID!;
        (account.guildID, account.guildName, account.guildJob, account.guildActive) = ("", "", "", false);
        (account.guildPoint, account.guildBootyType, account.guildBootyItem) = (0, "", 0);
        player.Avatar.guildName = "";
        call.Work.Get<GuildLetters>(player.UID).isGreeted = false;
        GuildDungeon.Dismiss(call, player, guild);
        CastleWar.Dismiss(call, player, guild);
    }

    /// <summary>Tells a player that somebody else has changed their membership or rank.</summary>
    public static void Tell(Call call, Player player)
    {
        if (player.UID != call.UID)
            Mark(call, player);
    }

    /// <summary>Marks the guild in a player's lobby, at once if they are there.</summary>
    public static void Mark(Call call, Player player)
    {
        player.Announce(EventQueueObject.GuildNews);
        call.Server.Listeners.Tell(player.UID, Requests.Listen.Account);
    }

    /// <summary>Makes a member the president, and the former one the vice-president.</summary>
    public static void HandOver(Call call, KnightsGuildObject guild, Player member)
    {
        if (call.FindPlayer(guild.leaderID ?? "") is { } former && former.Account.guildID == guild.guildID)
        {
            former.Account.guildJob = GuildOffices.VicePresident;
            Tell(call, former);
        }
        (guild.leaderID, member.Account.guildJob) = (member.UID, GuildOffices.President);
        Tell(call, member);
        TellGuild(call, guild);
    }

    /// <summary>Copies a membership to the new account of the same player.</summary>
    public static void Keep(UserDataObject former, UserDataObject account)
    {
        (account.guildID, account.guildName, account.guildJob) = (former.guildID, former.guildName, former.guildJob);
        (account.guildActive, account.joinDate, account.guildPoint) = (former.guildActive, former.joinDate, former.guildPoint);
        account.selfIntro = former.selfIntro;
    }

    /// <summary>Tells the members who look at their guild that something about its people, or those who want to be, has changed.</summary>
    public static void TellGuild(Call call, KnightsGuildObject guild)
    {
        List<string> members = call.Work.Get<GuildHall>(guild.guildID!).members;
        call.Server.Listeners.Tell(who => who != call.UID && members.Contains(who), Requests.Listen.Guild);
    }

    private static void Seat(Call call, KnightsGuildObject guild, Action<List<string>> change)
    {
        GuildHall hall = call.Work.Get<GuildHall>(guild.guildID!);
        change(hall.members);
        guild.memberAmount = hall.members.Count;
    }
}
