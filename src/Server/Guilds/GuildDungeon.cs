using Vellmarch.Server.Stages;
using Vellmarch.Shared;
using Vellmarch.Shared.Account;
using Vellmarch.Shared.Tables;
using Vellmarch.Shared.Tables.Battle;
using Vellmarch.Shared.Wire;
using ConstID = Vellmarch.Shared.Tables.ConstDesignTable.ConstID;

namespace Vellmarch.Server.Guilds;

/// <summary>A guild's dungeon, stored by the guild's id. All members fight the same boss.</summary>
public sealed class GuildDungeon
{
    public List<Zone> zones = [];

    public sealed class Zone
    {
        public int id;

        /// <summary>The week of this state: the boss returns in the next one.</summary>
        public int week;

        public int hp;

        /// <summary>The end of the battle time for each player inside.</summary>
        public Dictionary<string, long> visitors = [];

        /// <summary>The highest damage of each player in one battle.</summary>
        public Dictionary<string, int> damage = [];

        /// <summary>The other players who are fighting there.</summary>
        public IEnumerable<KeyValuePair<string, long>> Others(Call call) =>
            visitors.Where(entry => entry.Key != call.UID && entry.Value > call.Now.Seconds);
    }

    /// <summary>Takes a player who leaves the guild out of the dungeon.</summary>
    public void Leave(string uid) => zones.ForEach(zone => zone.visitors.Remove(uid));

    public Zone Find(GuildDungeonDesignData row, int week)
    {
        Zone? zone = zones.Find(known => known.id == row.id && known.week == week);
        if (zone is null)
        {
            zones.RemoveAll(known => known.id == row.id);
            zones.Add(zone = new Zone { id = row.id, week = week, hp = row.Boss_hp });
        }
        return zone;
    }
}

/// <summary>A player's current battle in a guild's dungeon.</summary>
public sealed class DungeonVisit
{
    public const int None = -1;

    public int zone = None;
    public int area;
    public int stage;
    public long endTime;

    /// <summary>Whether the battle time has started.</summary>
    public bool hasBegun;

    /// <summary>Whether the battle is over: each visit allows one.</summary>
    public bool hasFought;

    /// <summary>Whether the player has just entered the dungeon with this stage.</summary>
    public static bool IsOpen(Call call, int area, int stage) =>
        call.Own<DungeonVisit>() is { zone: not None, hasFought: false } visit && visit.area == area && visit.stage == stage
            && visit.endTime > call.Now.Seconds;
}

/// <summary>Commands about the dungeon. A refusal is a failed call with a number.</summary>
public abstract class DungeonCommand : Command
{
    protected const string Occupied = "2", NoRow = "3", NotOpen = "6", NotFighting = "12", NoGuild = "13", TooLow = "16", NoPlays = "4";

    /// <summary>Seconds for a battle.</summary>
    protected const long LengthOfBattle = 20 * 60;

    protected static GuildDungeon Dungeon(Call call) =>
        GuildCommand.Find(call.Work, call.Player) is { guildID: { } id } ? call.Work.Get<GuildDungeon>(id) : throw new Refusal(NoGuild);

    protected static GuildDungeonDesignData Row(Call call, int id) =>
        call.Tables.GuildDungeons.GetGuildDungeonDesignData(id) ?? throw new Refusal(NoRow);

    protected static GuildDungeon.Zone Zone(Call call, int id) => Dungeon(call).Find(Row(call, id), call.Player.Week);
}

/// <summary>The state of the dungeon's zones.</summary>
public sealed class GetGuildDungeonData : DungeonCommand
{
    public override object Run(Call call)
    {
        return new Requests.GetGuildDungeonData.Answer(
            [.. call.Tables.GuildDungeons.GetAllIDs().Select(id => Describe(Zone(call, id)))], call.Now.Seconds);

        // Ignores the player's own battle, since players inside may come back.
        GuildDungeonData Describe(GuildDungeon.Zone zone) => new()
        {
            dungeonID = zone.id,
            hp = zone.hp,
            available = zone.hp > 0,
            curPlayersEndTime = [.. zone.Others(call).Select(static entry => entry.Value)],
        };
    }
}

/// <summary>Begins a battle in the dungeon. The boss has the health that the guild has left it.</summary>
public sealed class EnterGuildDungeon(Requests.EnterGuildDungeon asked) : DungeonCommand
{
    private const string Plays = "guildDungeon";

    public override object Run(Call call)
    {
        GuildDungeonDesignData row = Row(call, asked.id);
        GuildDungeon.Zone zone = Zone(call, asked.id);
        Refusal.Unless(call.Player.Level >= call.Tables.Constant(ConstID.GVELimitLv), TooLow);
        Refusal.Unless(zone.hp > 0, NotOpen);
        Refusal.Unless(!zone.Others(call).Any(), Occupied);
        Refusal.Unless(call.Player.CountPlays(Plays) < call.Tables.Constant(ConstID.PVEDailyLimit), NoPlays);
        call.Player.NotePlay(Plays, EndTimeType.NextDay);

        DungeonVisit visit = call.Own<DungeonVisit>();
        (visit.zone, visit.area, visit.stage) = (asked.id, row.PVE_quest_id, row.PVE_stage_id);
        visit.hasBegun = visit.hasFought = false;
        visit.endTime = zone.visitors[call.UID] = call.Now.Seconds + LengthOfBattle;
        List<QuestObject> stages = Json.Copy(call.Tables.Stages(visit.area));
        foreach (UnitSlot boss in stages.First(stage => stage.id == visit.stage).enemys?.Where(slot => slot.id == row.Boss_id) ?? [])
            boss.hp = [zone.hp];
        WebMasterData table = call.Server.MasterData.Wrap(Files.Tables.StagesOf(visit.area), Json.Write(stages));
        return new Requests.EnterGuildDungeon.Answer(visit.area, visit.stage, visit.endTime, call.Now.Seconds, table);
    }
}

/// <summary>Starts the battle time now, however long loading has taken.</summary>
public sealed class UpdatePlayerEndTime : DungeonCommand
{
    public override object Run(Call call)
    {
        DungeonVisit visit = call.Own<DungeonVisit>();
        Refusal.Unless(visit.zone != DungeonVisit.None, NotFighting);
        if (!visit.hasBegun)
            visit.endTime = Zone(call, visit.zone).visitors[call.UID] = call.Now.Seconds + LengthOfBattle;
        visit.hasBegun = true;
        return new Requests.UpdatePlayerEndTime.Answer(visit.endTime, call.Now.Seconds);
    }
}

/// <summary>Ends the battle. The damage to the boss counts for the whole guild.</summary>
public sealed class BattleEnd(Requests.BattleEnd asked) : DungeonCommand
{
    public override object? Run(Call call)
    {
        DungeonVisit visit = call.Own<DungeonVisit>();
        // A repeated report has no effect.
        if (visit.zone == DungeonVisit.None)
            return null;
        GuildDungeonDesignData row = Row(call, visit.zone);
        GuildDungeon.Zone zone = Zone(call, visit.zone);
        zone.visitors.Remove(call.UID);
        visit.zone = DungeonVisit.None;
        if (!visit.hasFought)
            return null;
        // A boss missing from the list was defeated; an empty list says nothing about the battle.
        int left = asked.hpList.Count == 0
            ? zone.hp
            : asked.hpList.Find(unit => unit.UnitID == row.Boss_id && unit.Team == Faction.Enemy)?.HP ?? 0;
        int dealt = Math.Clamp(zone.hp - left, 0, zone.hp);
        zone.damage[call.UID] = Math.Max(zone.damage.GetValueOrDefault(call.UID), dealt);
        zone.hp -= dealt;
        call.Player.SendGift(row.type_join!, row.item_join, row.amount_join, row.PVE_quest_name!, "Gift_Dungeon");
        if (zone.hp == 0 && dealt > 0)
            call.Player.SendGift(row.type_last_kill!, row.item_last, row.amount_last, row.PVE_quest_name!, "Gift_Dungeon");
        return null;
    }
}

/// <summary>A battle against the boss of a guild's dungeon. Its result for the guild comes with <see cref="BattleEnd"/>.</summary>
public sealed class DungeonMode : BattleMode
{
    public override StageCache Open(Call call, Requests.CreateStage wish, OpenStage open)
    {
        int[] party = CheckParty(call, wish.userUnits.GetValueOrDefault(call.UID));
        QuestObject? stage = call.Tables.Stage(wish.region, wish.questID);
        Refusal.Unless(stage != null);
        return Make(call, stage, wish.region, 0, new() { [call.UID] = party });
    }

    public override void Pay(Call call, OpenStage open) => call.Own<DungeonVisit>().hasFought = true;
}
