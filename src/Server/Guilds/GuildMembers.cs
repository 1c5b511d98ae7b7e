using Vellmarch.Server.Players;
using Vellmarch.Shared.Account;
using Vellmarch.Shared.Rules;

namespace Vellmarch.Server.Guilds;

public sealed class ListGuildMembers(Requests.ListGuildMembers asked) : GuildCommand
{
    public override object Run(Call call)
    {
        string[] jobs = Settings(call).GuildJob ?? [];
        IEnumerable<string> members = Membership.MembersOf(call, Own(call))
            .OrderBy(uid => Array.IndexOf(jobs, call.FindPlayer(uid)?.Account.guildJob));
        return Page(members, asked.limit, asked.skip).ToArray();
    }
}

public sealed class KickFromGuild(Requests.KickFromGuild asked) : GuildCommand
{
    public override object Run(Call call)
    {
        KnightsGuildObject guild = Own(call);
        Player member = Member(call, guild, asked.targetUID);
        Refusal.Unless(Settings(call).MayDismiss(call.Player.Account.guildJob, member.Account.guildJob), NoPermission);
        Membership.Leave(call, member, guild);
        return "ok";
    }
}

public sealed class SetGuildJob(Requests.SetGuildJob asked) : GuildCommand
{
    public override object Run(Call call)
    {
        KnightsGuildObject guild = Own(call);
        Player member = Member(call, guild, asked.targetUID);
        Refusal.Unless(Settings(call).MayAppoint(call.Player.Account.guildJob, member.Account.guildJob, asked.job), NoPermission);
        if (asked.job == GuildOffices.President)
        {
            // Nothing lets them act as a president, or give the chair back.
            Refusal.Unless(!call.IsNeighbour(member.UID), "error_NoChairForThem");
            Membership.HandOver(call, guild, member);
            return "ok";
        }
        member.Account.guildJob = asked.job;
        Membership.Tell(call, member);
        Membership.TellGuild(call, guild);
        return "ok";
    }
}

public sealed class SetGuildSelfIntro(Requests.SetGuildSelfIntro asked) : GuildCommand
{
    public override object Run(Call call)
    {
        KnightsGuildObject guild = Own(call);
        call.Player.Account.selfIntro = PlayerText.Line(asked.msg, Settings(call).MessageTextLimit);
        Membership.TellGuild(call, guild);
        return "ok";
    }
}
