using System.Diagnostics.CodeAnalysis;
using Vellmarch.Shared.Account;
using Vellmarch.Shared.Rules;
using Vellmarch.Shared.Tables;
using Code = Vellmarch.Shared.Requests.KnightGuildDungeonErrorCode;
using ConstID = Vellmarch.Shared.Tables.ConstDesignTable.ConstID;
using Queues = System.Collections.Generic.Dictionary<
    string, System.Collections.Generic.Dictionary<string, Vellmarch.Shared.Account.RegisterBootyData[]>>;

namespace Vellmarch.Server.Guilds;

/// <summary>Commands about the dungeon. A refusal is a failed call with a number.</summary>
public abstract class DungeonCommand : Command
{
    /// <summary>The key under which a day's battles are counted.</summary>
    internal const string Plays = "guildDungeon";

    /// <summary>Seconds for a battle.</summary>
    internal const long LengthOfBattle = 20 * 60;

    /// <summary>How often the player may still enter the dungeon today.</summary>
    public static int PlaysLeft(Call call) =>
        Math.Max(0, call.Tables.Constant(ConstID.PVEDailyLimit) - call.Player.CountPlays(Plays));

    protected static KnightsGuildObject Guild(Call call) => GuildCommand.FindOwn(call) ?? throw Refuse(Code.NotFindGuild);

    protected static GuildDungeon Dungeon(Call call) => call.Work.Get<GuildDungeon>(Guild(call).guildID!);

    protected static GuildDungeonDesignData Row(Call call, int id) =>
        call.Tables.GuildDungeons.GetGuildDungeonDesignData(id) ?? throw Refuse(Code.DesignError);

    protected static GuildDungeon.Zone Zone(Call call, int id) => Dungeon(call).Find(call, Row(call, id));

    protected static GuildDungeon.Zone Zone(Call call, DungeonVisit visit) => Dungeon(call).Find(call, Row(call, visit.zone), visit);

    private protected static Refusal Refuse(Code reason) => new($"{(int)reason}");

    private protected static void Need([DoesNotReturnIf(false)] bool condition, Code reason)
    {
        if (!condition)
            throw Refuse(reason);
    }

    protected static void NeedLevel(Call call) =>
        Need(call.Player.Level >= call.Tables.Constant(ConstID.GVELimitLv), Code.LvNotEnough);

    /// <summary>The zone as clients see it. The player's own battle is left out, since players inside may come back.</summary>
    protected static GuildDungeonData Describe(Call call, GuildDungeon.Zone zone) => new()
    {
        dungeonID = zone.id, hp = zone.hp, available = zone.hp > 0, canReopen = zone.hp == 0,
        bringsNothing = zone.IsSpent, extraRewardLimit = zone.IsSpent ? 0 : GuildDungeon.QuickUntil(call, zone.week),
        curPlayersEndTime = [.. zone.Others(call).Select(static entry => entry.Value)],
        wasElsewhere = call.Own<DungeonVisit>().WasElsewhere(call),
    };

    /// <summary>The queues for booties, by goods word and id.</summary>
    protected static Queues DescribeQueues(Call call, IEnumerable<BootyData> booties)
    {
        GuildDungeon dungeon = Dungeon(call);
        Queues all = [];
        foreach (BootyData booty in booties)
        {
            if (!all.TryGetValue(booty.type, out Dictionary<string, RegisterBootyData[]>? kind))
                all[booty.type] = kind = [];
            kind[$"{booty.item}"] = [.. call.FindPlayers(dungeon.QueueFor(call, booty))
                .Select(player => new RegisterBootyData
                {
                    name = player.Avatar.name, leader = player.Avatar.displayUnit, type = booty.type, item = booty.item,
                    avatar = player.DescribeAvatar(),
                })];
        }
        return all;
    }
}

public sealed class GetGuildDungeonData : DungeonCommand
{
    public override object Run(Call call) => new Requests.GetGuildDungeonData.Answer(
        [.. call.Tables.GuildDungeons.GetAllIDs().Select(id => Describe(call, Zone(call, id)))], call.Now.Seconds);
}

public sealed class GetGuildDungeonDamageRank : DungeonCommand
{
    public override object Run(Call call) => new Requests.GetGuildDungeonDamageRank.Answer(
    [
        .. from id in call.Tables.GuildDungeons.GetAllIDs()
           from hit in Zone(call, id).damage
           orderby hit.Value descending
           let player = call.FindPlayer(hit.Key)
           where player is not null
           select new DungeonDamageRankData
           {
               name = player.Avatar.name, leader = player.Avatar.displayUnit, damage = hit.Value, dungeonID = id,
               avatar = player.DescribeAvatar(),
           },
    ]);
}

public sealed class GetGuildDungeonBootyNum : DungeonCommand
{
    public override object Run(Call call)
    {
        Dictionary<string, Dictionary<string, int>> all = [];
        foreach (int id in call.Tables.GuildDungeons.GetAllIDs())
        {
            foreach (BootyData booty in GuildDungeon.Booties(call, id))
            {
                if (!all.TryGetValue(booty.type, out Dictionary<string, int>? kind))
                    all[booty.type] = kind = [];
                kind[$"{booty.item}"] = Zone(call, id).HasBooties ? 1 : 0;
            }
        }
        return all;
    }
}

public sealed class GetGuildDungeonBootyRegisterData : DungeonCommand
{
    public override object Run(Call call) => new Requests.GetGuildDungeonBootyRegisterData.Answer(
        DescribeQueues(call, call.Tables.GuildDungeons.GetAllIDs().SelectMany(id => GuildDungeon.Booties(call, id))));
}

public sealed class GetGuildDungeonBootyLog : DungeonCommand
{
    public override object Run(Call call) => Dungeon(call).given;
}

public sealed class RegisterBootyReward(Requests.RegisterBootyReward asked) : DungeonCommand
{
    public override object Run(Call call)
    {
        GuildDungeon dungeon = Dungeon(call);
        NeedLevel(call);
        // Otherwise one player could collect what several guilds of own second accounts have fought for.
        Need(asked.cancel || !call.Own<DungeonVisit>().WasElsewhere(call), Code.JoinGuildNotEnoughTime);
        BootyData? booty = call.Tables.GuildDungeons.GetBootyDataByIdx(Row(call, asked.id).id, Math.Max(0, asked.idx));
        Need(booty is { type: not "", item: not 0 }, Code.DesignError);
        GuildDungeon.Claimant? former = dungeon.waiting.Find(one => one.uid == call.UID);
        Need(asked.cancel || former?.IsFor(booty) != true, Code.AlreadyRegister);
        List<BootyData> changed = [booty];
        if (former is not null)
            changed.Add(new BootyData { type = former.type, item = former.item });
        dungeon.StepOut(call.Player);
        if (!asked.cancel)
        {
            dungeon.waiting.Add(new GuildDungeon.Claimant { uid = call.UID, type = booty.type, item = booty.item });
            (call.Player.Account.guildBootyType, call.Player.Account.guildBootyItem) = (booty.type, booty.item);
        }
        return new Requests.RegisterBootyReward.Answer(asked.cancel ? new BootyData() : booty, DescribeQueues(call, changed));
    }
}

public sealed class ReopenGuildDungeon(Requests.ReopenGuildDungeon asked) : DungeonCommand
{
    public override object Run(Call call)
    {
        KnightsGuildObject guild = Guild(call);
        GuildDungeonDesignData row = Row(call, asked.id);
        GuildDungeon.Zone zone = Zone(call, asked.id);
        Need(call.Player.Account.guildJob is GuildOffices.President or GuildOffices.VicePresident, Code.AuthorityNotEnough);
        // Another officer may have opened it since the player's last look. Then it costs nothing more.
        if (zone.hp == 0)
        {
            Need(guild.activityPoint >= row.replace_cost, Code.ActivityPointNotEnough);
            zone.Reopen(guild, row);
        }
        return new Requests.ReopenGuildDungeon.Answer(Describe(call, zone), call.Now.Seconds);
    }
}
