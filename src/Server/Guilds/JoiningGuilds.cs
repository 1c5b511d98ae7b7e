using Vellmarch.Server.Accounts;
using Vellmarch.Server.Players;
using Vellmarch.Shared.Account;
using Vellmarch.Shared.Rules;

namespace Vellmarch.Server.Guilds;

public sealed class GetRecommendedGuilds(Requests.GetRecommendedGuilds asked) : GuildCommand
{
    private const string WithRoom = $"""
        json ->> '{nameof(KnightsGuildObject.isHiring)}' = 1 AND json ->> '{nameof(KnightsGuildObject.joinMethod)}' <> @0
        AND json ->> '{nameof(KnightsGuildObject.memberAmount)}' < json ->> '{nameof(KnightsGuildObject.maxMemberAmount)}'
        ORDER BY json ->> '{nameof(KnightsGuildObject.rank)}', owner
        """;

    public override object Run(Call call) => Page(
        call.Work.All<KnightsGuildObject>(WithRoom, GuildDoor.Closed).Where(guild => !GuildNeighbours.IsLeft(call, guild)),
        asked.limit, asked.skip).ToArray();
}

public sealed class RequestJoinGuild(Requests.RequestJoinGuild asked) : GuildCommand
{
    private const int LongestMessage = 30, MostRequests = 5, MostAtOneDoor = 100;

    public override object Run(Call call)
    {
        Membership.Check(call, call.Player);
        string message = PlayerText.Line(asked.msg, LongestMessage);
        KnightsGuildObject guild = call.Work.Find<KnightsGuildObject>(asked.guildID) ?? throw new Refusal("error_GuildGone");
        if (guild.IsOpenTo(call.UID))
        {
            Membership.Enter(call, call.Player, guild);
            return "joined";
        }
        Refusal.Unless(guild.WhyNobodyCanAsk is null, guild.WhyNobodyCanAsk ?? "");
        GuildLetters letters = call.Own<GuildLetters>();
        if (letters.asked.Count >= MostRequests)
            Membership.TakeBackRequests(call, call.UID, most: 1);
        Refusal.Unless(!letters.asked.Contains(asked.guildID), "error_GuildAsked");
        List<ListGuildRequestsResult> door = call.Work.Get<GuildHall>(asked.guildID).requests;
        // One person with many accounts must not keep all others out until an officer comes.
        if (door.Count >= MostAtOneDoor && Household.FindCrowd(call, door.Select(static request => request.UID)) is { } leaving)
            Membership.Refuse(call, door[leaving].UID, guild);
        Refusal.Unless(letters.asked.Count < MostRequests && door.Count < MostAtOneDoor, "error_GuildAskedOften");
        Membership.Ask(call, call.Player, guild, message);
        return "ok";
    }
}

public sealed class ListAskedGuilds : GuildCommand
{
    public override object Run(Call call) => call.Own<GuildLetters>().asked.ToArray();
}

public sealed class ListGuildRequests(Requests.ListGuildRequests asked) : GuildCommand
{
    public override object Run(Call call) =>
        Page(Membership.RequestsTo(call, Own(call, nameof(ReplyRequestJoinGuild))), asked.limit, asked.skip).ToArray();
}

public sealed class ReplyRequestJoinGuild(Requests.ReplyRequestJoinGuild asked) : GuildCommand
{
    public override object Run(Call call)
    {
        KnightsGuildObject guild = Own(call, nameof(ReplyRequestJoinGuild));
        List<ListGuildRequestsResult> requests = Membership.RequestsTo(call, guild);
        // Players who have joined another guild meanwhile, or got another officer's answer, are not on the list any more.
        string[] asking = [.. asked.targetUIDArr.Distinct().Where(uid => requests.Exists(request => request.UID == uid))];
        Refusal.Unless(asking.Length > 0, "error_GuildRequestGone");
        Refusal.Unless(!asked.reply || asking.Length <= guild.maxMemberAmount - guild.memberAmount, "error_knightsAgreeTooMuch");
        foreach (string uid in asking)
        {
            if (asked.reply)
                Membership.Enter(call, call.FindPlayer(uid)!, guild);
            else
                Membership.Refuse(call, uid, guild);
        }
        return new ReplyRequestJoinGuildResult { result = "ok", members = asked.reply ? [.. asking] : [] };
    }
}

public sealed class InviteJoinGuild(Requests.InviteJoinGuild asked) : GuildCommand
{
    private const int MostInvitations = 20;

    public override object Run(Call call)
    {
        KnightsGuildObject guild = Own(call, nameof(InviteJoinGuild));
        Player other = call.FindPlayer(asked.targetUID) ?? throw new Refusal("error_NoSuchPlayer");
        Refusal.Unless(Find(call.Work, other) is null, "error_TheyHaveAGuild");
        Refusal.Unless(other.Level >= Settings(call).Restricts?.enableLevel, "error_TheyAreTooEarly");
        Write(call, guild, other, call.UID);
        if (call.IsNeighbour(other.UID))
            call.Work.Get<GuildHall>(guild.guildID!).invited.TryAdd(other.UID, call.Now.Seconds);
        return "ok";
    }

    internal static void Write(Call call, KnightsGuildObject guild, Player other, string from)
    {
        List<InviteJoinGuildObject> letters = call.Work.Get<GuildLetters>(other.UID).invitations;
        if (letters.Exists(letter => letter.guildID == guild.guildID))
            return;
        letters.Add(new InviteJoinGuildObject
        {
            UID = other.UID, from = from, guildID = guild.guildID!, active = true, updatedAt = call.Now.Date.ToString("s"),
        });
        letters.RemoveRange(0, Math.Max(0, letters.Count - MostInvitations));
        Membership.Mark(call, other);
    }
}

public sealed class ListInviteJoinGuild(Requests.ListInviteJoinGuild asked) : GuildCommand
{
    public override object Run(Call call) => Page(
        call.Own<GuildLetters>().invitations.Where(letter => call.Work.Find<KnightsGuildObject>(letter.guildID) != null),
        asked.limit ?? MostAtOnce, asked.skip).ToArray();
}

public sealed class ReplyInviteJoinGuild(Requests.ReplyInviteJoinGuild asked) : GuildCommand
{
    public override object Run(Call call)
    {
        List<InviteJoinGuildObject> letters = call.Own<GuildLetters>().invitations;
        if (!asked.reply)
        {
            letters.RemoveAll(letter => asked.guildID is null || letter.guildID == asked.guildID);
            return "ok";
        }
        Refusal.Unless(letters.Exists(letter => letter.guildID == asked.guildID), "error_GuildGone");
        KnightsGuildObject guild = call.Work.Find<KnightsGuildObject>(asked.guildID!) ?? throw new Refusal("error_GuildGone");
        Membership.Check(call, call.Player);
        Refusal.Unless(guild.HasFreeChair, "error_GuildFull");
        Membership.Enter(call, call.Player, guild);
        return "ok";
    }
}
