using Vellmarch.Server.Accounts;
using Vellmarch.Server.People;
using Vellmarch.Server.Players;
using Vellmarch.Shared.Account;
using Vellmarch.Shared.Rules;
using Vellmarch.Shared.Tables;
using ConstID = Vellmarch.Shared.Tables.ConstDesignTable.ConstID;

namespace Vellmarch.Server.Guilds;

/// <summary>A guild's dungeon, stored by the guild's id. All members fight the same bosses.</summary>
public sealed class GuildDungeon
{
    /// <summary>The bosses that fall in the first days of a week, up to this one, bring a reward for speed.</summary>
    private const int QuickDays = 5;

    /// <summary>
    /// How often the fall of a boss brings something in a week. A guild that opens its zone more often than that only has company.
    /// </summary>
    private const int PaidFalls = 2;

    public List<Zone> zones = [];

    /// <summary>The players who wait for booties, in the order in which they came. The rows go on from week to week.</summary>
    public List<Claimant> waiting = [];

    /// <summary>The booties that were given out, the latest first.</summary>
    public List<BootyLog> given = [];

    /// <summary>A player who waits for a booty.</summary>
    public sealed class Claimant
    {
        public string uid = "";
        public string type = "";
        public int item;

        public bool IsFor(BootyData booty) => type == booty.type && item == booty.item;
    }

    public sealed class Zone
    {
        public int id;

        /// <summary>The week of this state: the boss returns in the next one.</summary>
        public int week;

        public int hp;

        /// <summary>Until when the zone is occupied by each player inside.</summary>
        public Dictionary<string, long> visitors = [];

        /// <summary>The damage of each player in this week.</summary>
        public Dictionary<string, int> damage = [];

        /// <summary>How often the boss has fallen in this week.</summary>
        public int falls;

        /// <summary>The last day on which server-controlled members have hit the boss.</summary>
        public int day;

        /// <summary>Whether another fall brings nothing.</summary>
        internal bool IsSpent => falls >= PaidFalls;

        internal bool HasBooties => hp > 0 && !IsSpent;

        /// <summary>The other players who are fighting there.</summary>
        public IEnumerable<KeyValuePair<string, long>> Others(Call call) =>
            visitors.Where(entry => entry.Key != call.UID && call.Now.IsBefore(entry.Value, DungeonCommand.LengthOfBattle));

        /// <summary>Brings the boss back for points that the guild has earned.</summary>
        public void Reopen(KnightsGuildObject guild, GuildDungeonDesignData row)
        {
            guild.activityPoint -= row.replace_cost;
            (hp, damage) = (row.Boss_hp, []);
        }

        /// <summary>Takes health from the boss.</summary>
        /// <returns>The damage that counts: no more than the boss had left.</returns>
        public int Hit(string uid, int loss)
        {
            int dealt = Math.Clamp(loss, 0, hp);
            hp -= dealt;
            if (dealt > 0)
                damage[uid] = damage.GetValueOrDefault(uid) + dealt;
            return dealt;
        }
    }

    /// <summary>The present state of a zone.</summary>
    public Zone Find(Call call, GuildDungeonDesignData row)
    {
        int week = call.Player.Week, today = DayOf(call.Player.Today);
        Zone? zone = zones.Find(known => known.id == row.id && known.week == week);
        if (zone is null)
        {
            // Battles that began in the last week may still be going on. It may also not have ended: the server's clock may be wrong.
            Zone? last = zones.FindLast(known => known.id == row.id);
            zones.RemoveAll(known => known.id == row.id && known != last);
            zones.Add(zone = new Zone { id = row.id, week = week, hp = row.Boss_hp, day = DayOf(Weeks.FirstDayOf(week)) });
        }
        for (; zone.day < today; zone.day++)
            LetNeighboursHit(call, zone, row);
        return zone;
    }

    /// <summary>Opens the zones again whose bosses have fallen and still bring something, as far as the guild's points suffice.</summary>
    public void ReopenAll(Call call, KnightsGuildObject guild)
    {
        foreach (GuildDungeonDesignData row in call.Tables.GuildDungeons.GetAllIDs()
            .Select(call.Tables.GuildDungeons.GetGuildDungeonDesignData).OfType<GuildDungeonDesignData>())
        {
            if (Find(call, row) is { hp: 0, IsSpent: false } zone && guild.activityPoint >= row.replace_cost)
                zone.Reopen(guild, row);
        }
    }

    /// <summary>The zone of the week in which a visit began.</summary>
    public Zone Find(Call call, GuildDungeonDesignData row, DungeonVisit visit) =>
        zones.Find(known => known.id == row.id && known.week == visit.week) ?? Find(call, row);

    /// <summary>Until when a victory over the boss of a week brings the reward for speed, in seconds.</summary>
    public static long QuickUntil(Call call, int week) =>
        ServerTime.SecondsOf(Weeks.FirstDayOf(week).AddDays(QuickDays).AddHours(call.Tables.DayBegins));

    private static int DayOf(DateTime date) => DateOnly.FromDateTime(date).DayNumber;

    /// <summary>Server-controlled members take a hundredth of the boss a day, but leave the end to others.</summary>
    private static void LetNeighboursHit(Call call, Zone zone, GuildDungeonDesignData row)
    {
        foreach (Person person in Helpers(call))
            zone.Hit(person.uid, Math.Min(row.Boss_hp / 100, zone.hp - row.Boss_hp / 10));
    }

    /// <summary>The server-controlled members who may enter the dungeon.</summary>
    private static IEnumerable<Person> Helpers(Call call) =>
        call.Work.Find<GuildHall>(call.Player.Account.guildID!)?.members.Select(uid => Neighbours.Find(call.Tables, uid)).OfType<Person>()
            .Where(person => person.level >= call.Tables.Constant(ConstID.GVELimitLv)) ?? [];

    // ---- Booties

    /// <summary>The booties of a zone, without empty slots.</summary>
    public static IEnumerable<BootyData> Booties(Call call, int zone) =>
        call.Tables.GuildDungeons.GetBootyDataList(zone).Where(static booty => booty is { type: not "", item: not 0 });

    /// <summary>The players who wait for a booty. Server-controlled ones stand behind all others.</summary>
    public IEnumerable<string> QueueFor(Call call, BootyData booty)
    {
        BootyData[] all = [.. call.Tables.GuildDungeons.GetAllIDs().SelectMany(zone => Booties(call, zone))];
        return waiting.Where(one => one.IsFor(booty)).Select(static one => one.uid).Concat(Helpers(call)
            .Where(person => all[Draws.For(person.uid).Next(all.Length)] is { } wish
                && wish.type == booty.type && wish.item == booty.item)
            .Select(static person => person.uid));
    }

    /// <summary>Takes a player out of all queues.</summary>
    public void StepOut(Player player)
    {
        waiting.RemoveAll(one => one.uid == player.UID);
        (player.Account.guildBootyType, player.Account.guildBootyItem) = ("", 0);
    }

    /// <summary>
    /// Gives the rewards for a boss that has fallen: some to everybody who hit it, each booty to the first who waits and still plays.
    /// </summary>
    public void Reward(Call call, GuildDungeonDesignData row, Zone zone)
    {
        bool isSpent = zone.IsSpent;
        zone.falls++;
        if (isSpent)
            return;
        Send(call.Player, row, row.type_last_kill, row.item_last, row.amount_last, "Gift_Dungeon");
        IEnumerable<string> players = zone.damage.Keys.Where(uid => !call.IsNeighbour(uid));
        foreach (Player one in call.FindPlayers(players))
        {
            Send(one, row, row.type_break, row.item_break, row.amount_break, "Gift_DungeonBreak");
            if (call.Now.Seconds < QuickUntil(call, zone.week))
                Send(one, row, row.type_speed, row.item_speed, row.amount_speed, "Gift_DungeonSpeed");
        }
        foreach (BootyData booty in Booties(call, zone.id))
        {
            if (call.FindPlayers(QueueFor(call, booty)).FirstOrDefault(one => !DaysOfPlay.IsGone(call, one)) is not { } winner)
                continue;
            given.Insert(0, new BootyLog
            {
                name = winner.Avatar.name, type = booty.type, item = booty.item, itemCount = booty.amount, time = call.Now.Seconds,
            });
            if (call.IsNeighbour(winner.UID))
                continue;
            StepOut(winner);
            DungeonVisit visit = call.Work.Get<DungeonVisit>(winner.UID);
            (visit.lastGuild, visit.lastWeek) = (call.Player.Account.guildID!, call.Player.Week);
            winner.SendGift(Goods.Of(booty.type, booty.item, booty.amount), row.PVE_quest_name!, "Gift_DungeonBooty");
        }
        given.RemoveRange(Math.Min(given.Count, MostGiven), Math.Max(0, given.Count - MostGiven));
    }

    /// <summary>Sends a player one of a zone's rewards. Zones that leave out its kind have none.</summary>
    public static void Send(Player player, GuildDungeonDesignData row, string? type, int item, int amount, string message)
    {
        if (Goods.KindOf(type) is { } kind)
            player.SendGift(new Goods(kind, item, amount), row.PVE_quest_name!, message);
    }

    /// <summary>The number of booties in the list of those given out.</summary>
    private const int MostGiven = 50;

    /// <summary>Removes a player who leaves the guild. A battle that the player has not ended yet counts no more.</summary>
    public static void Dismiss(Call call, Player player, string guild)
    {
        call.Work.Get<DungeonVisit>(player.UID).Leave();
        if (call.Work.Find<GuildDungeon>(guild) is not { } dungeon)
            return;
        dungeon.StepOut(player);
        dungeon.zones.ForEach(zone => zone.visitors.Remove(player.UID));
    }
}
