using Vellmarch.Server.Players;
using Vellmarch.Shared.Account;
using Vellmarch.Shared.Rules;
using Vellmarch.Shared.Tables;

namespace Vellmarch.Server.Guilds;

/// <summary>The war in which a guild takes part, stored by the guild's id.</summary>
public sealed class CastleCamp
{
    /// <summary>The id of the war; "" for none.</summary>
    public string war = "";
}

/// <summary>
/// A war between two guilds over their castles, stored by its id. When no other guild is there, server-controlled players are the enemy;
/// another guild takes their place if it comes in the first half, and the war begins anew.
/// </summary>
public sealed class CastleWar
{
    /// <summary>The event that tells a player what a war has brought.</summary>
    public const string News = "castlesOver";

    private const long Length = 30 * 60;

    /// <summary>Seconds for which an attack waits at the gate for a player who may have closed the game.</summary>
    private const long Absence = 60;

    /// <summary>The number of lines of report or talk that are kept.</summary>
    public const int MostLines = 100;

    public string id = "";
    public long end;

    /// <summary>Whether the players have got what the war brings.</summary>
    public bool isPaid;

    public List<Side> sides = [];

    /// <summary>The teams that wait at a gate, the first ones first.</summary>
    public List<Attack> attacks = [];

    public List<Line> report = [];

    /// <summary>The time up to which server-controlled players have acted.</summary>
    public long acted;

    /// <summary>The time of the last line of report or talk. No two have the same, so that clients can ask for those after it.</summary>
    public long told;

    /// <summary>One of the two guilds.</summary>
    public sealed class Side
    {
        public string guild = "";
        public string name = "";
        public int sign;
        public int score;
        public int wall = CastlePay.Wall;

        /// <summary>The players who have come.</summary>
        public List<string> members = [];

        public List<GuildChat> talk = [];
    }

    /// <summary>A team that waits at the enemy's gate.</summary>
    public sealed class Attack
    {
        public int side;
        public string uid = "";
        public Company? company;

        /// <summary>When the battle at the gate begins. Server-controlled teams then break a part of the wall.</summary>
        public long until;

        /// <summary>The player who has come out against it; "" for nobody yet.</summary>
        public string faced = "";
    }

    /// <summary>A team as it set out: whoever meets it is spared what its player changes afterwards.</summary>
    /// <param name="front">Its units, and at the same places of the other list their supporters.</param>
    public sealed record Company(List<int> front, List<int> behind)
    {
        public static Company Of(Player player, string team) => new(
            [.. CastleCommand.TeamOf(player, team) ?? []],
            [.. player.Account.knightGVGSubTeam?.GetValueOrDefault(TeamStore.GuildWar.SupportKeyOf(team)) ?? []]);

        /// <summary>Its units without the empty places.</summary>
        public IEnumerable<int> Units() => front.Where(static unit => unit >= 0);
    }

    /// <summary>A line of the report.</summary>
    /// <param name="side">The side that did it.</param>
    public sealed record Line(int side, ArenaInfoType type, string mainUser, string subUser, int value, long time);

    /// <summary>The last war of a guild; refuses when there was none.</summary>
    public static CastleWar Of(Call call, string guild) => Find(call, guild) ?? throw CastleCommand.Refuse("GVGNoWarYet");

    /// <summary>The last war of a guild, with all that has happened there until now.</summary>
    public static CastleWar? Find(Call call, string guild)
    {
        CastleWar? war = call.Work.Find<CastleWar>(call.Work.Get<CastleCamp>(guild).war);
        if (war is not null)
        {
            CastleNeighbours.Act(call, war);
            war.attacks.RemoveAll(attack => war.sides[attack.side].members.Count > 0 && call.Now.Seconds > attack.until + Absence);
        }
        if (war is { isPaid: false } && !war.IsOn(call))
            war.Pay(call);
        return war;
    }

    /// <summary>Pays the war of the player's guild as soon as it has ended, wherever the player is.</summary>
    public static void TellEnded(Call call)
    {
        string guild = call.Player.Account.guildID ?? "";
        if (call.Work.Find<CastleWar>(call.Work.Find<CastleCamp>(guild)?.war ?? "") is { isPaid: false } war && !war.IsOn(call))
            Find(call, guild);
    }

    /// <summary>
    /// The present war of a guild. If there is none, begins one against a guild that has only neighbours to fight, or against neighbours.
    /// </summary>
    public static CastleWar Join(Call call, KnightsGuildObject guild)
    {
        if (Find(call, guild.guildID!) is { } present && present.IsOn(call))
            return present;
        Forget(call, guild.guildID!);
        CastleWar? war = call.Work.All<CastleWar>(
            $"json ->> '{nameof(end)}' BETWEEN @0 AND @1", call.Now.Seconds + Length / 2, call.Now.Seconds + Length)
            .FirstOrDefault(static other => other.sides[1].members.Count == 0);
        if (war is null)
        {
            war = new CastleWar
            {
                id = $"{guild.guildID} {call.Now.Seconds}", end = call.Now.Seconds + Length, acted = call.Now.Seconds,
                sides = [Describe(guild), Describe(CastleNeighbours.FindEnemy(call, guild))],
            };
            call.Work.Put(war.id, war);
        }
        else
        {
            // Nobody comes into a war that others have half won, nor does a battle count that began before.
            foreach (CastleSoldier soldier in war.sides[0].members.Select(call.Work.Get<CastleSoldier>))
            {
                // Who has gone to another guild since may fight in its war.
                if (soldier.war == war.id)
                    soldier.CallOff();
            }
            (war.sides[0].score, war.sides[0].wall, war.sides[1]) = (0, CastlePay.Wall, Describe(guild));
            war.end = call.Now.Seconds + Length;
            war.attacks.Clear();
            war.report = [new Line(1, ArenaInfoType.BeginsAnew, guild.name ?? "", "", 0, war.NextTime(call.Now.Seconds))];
        }
        call.Work.Get<CastleCamp>(guild.guildID!).war = war.id;
        return war;
    }

    /// <summary>
    /// Ends a guild's part in its last war. The war is deleted once the other guild has left it too, and so has seen its end.
    /// </summary>
    public static void Forget(Call call, string guild)
    {
        string id = call.Work.Find<CastleCamp>(guild)?.war ?? "";
        call.Work.Remove<CastleCamp>(guild);
        if (call.Work.Find<CastleWar>(id) is not { } war || war.sides.Exists(side => call.Work.Find<CastleCamp>(side.guild)?.war == id))
            return;
        // The guild may have closed in the middle of it, and nobody will ask how it ended.
        if (!war.isPaid)
            war.Pay(call);
        call.Work.Remove<CastleWar>(id);
    }

    /// <summary>Ends what a player who leaves the guild has begun in its war.</summary>
    public static void Dismiss(Call call, Player player, string guild)
    {
        if (call.Work.Find<CastleCamp>(guild) is null || Find(call, guild) is not { } war)
            return;
        war.attacks.RemoveAll(attack => attack.uid == player.UID);
        war.EndOrder(call, player.UID);
    }

    private static Side Describe(KnightsGuildObject guild) =>
        new() { guild = guild.guildID!, name = guild.name ?? "", sign = guild.iconID };

    public bool IsOn(Call call) => call.Now.IsBefore(end, Length);

    /// <summary>The number of a guild's side.</summary>
    public int SideOf(string guild) => sides[0].guild == guild ? 0 : 1;

    /// <summary>Lets a player take part, and tells the others.</summary>
    public void Welcome(Call call, int side)
    {
        if (sides[side].members.Contains(call.UID))
            return;
        sides[side].members.Add(call.UID);
        Tell(side, ArenaInfoType.EnterArena, call, call.UID);
    }

    /// <param name="uid">Who did it; "" for the guild, whose guards have no names.</param>
    public void Tell(int side, ArenaInfoType type, Call call, string uid, string other = "", int value = 0, long time = 0)
    {
        report.Add(new Line(
            side, type, uid == "" ? sides[side].name : NameOf(call, uid), other == "" ? "" : NameOf(call, other), value,
            NextTime(time > 0 ? time : call.Now.Seconds)));
        report.RemoveRange(0, Math.Max(0, report.Count - MostLines));
    }

    public long NextTime(long now) => told = Math.Max(told + 1, now);

    /// <summary>Takes a part of the wall of the other side, and gives points for the whole blow.</summary>
    /// <returns>What the wall has lost, which is never more than it had.</returns>
    public int Break(int side, int value)
    {
        int lost = Math.Min(value, sides[1 - side].wall);
        sides[side].score += value;
        sides[1 - side].wall -= lost;
        return lost;
    }

    /// <summary>
    /// Ends a player's order. A server-controlled team that they have faced goes home when it was beaten, or else on to the wall, unless
    /// somebody else comes out in time.
    /// </summary>
    public void EndOrder(Call call, string uid, bool isBeaten = false)
    {
        call.Work.Get<CastleSoldier>(uid).Return(call);
        if (attacks.Find(attack => attack.faced == uid && sides[attack.side].members.Count == 0) is not { } attack)
            return;
        if (isBeaten)
            attacks.Remove(attack);
        else
            (attack.faced, attack.until) = ("", call.Now.Seconds);
    }

    /// <summary>The war as one side sees it, with the lines after the given times.</summary>
    public KnightGuildArenaData Describe(Call call, int own, long infoTime, long chatTime) => new()
    {
        enemyNum = attacks.Count(attack => attack.side != own && attack.faced == ""),
        ourArenaData = Describe(sides[own]), enemyArenaData = Describe(sides[1 - own]), leftTime = Math.Max(0, end - call.Now.Seconds),
        guildChatArrary = [.. sides[own].talk.Where(line => line.time > chatTime)],
        guildArenaInfoArray =
        [
            .. report.Where(line => line.time > infoTime).Select(line => new GuildArenaInfo
            {
                guild = line.side == own ? ArenaInfoGuild.Our : ArenaInfoGuild.Enemy, type = line.type, mainUser = line.mainUser,
                subUser = line.subUser, value = line.value, time = line.time,
            }),
        ],
    };

    private static GuildArenaData Describe(Side side) => new()
    {
        name = side.name, sign = side.sign, score = side.score, maxDeffence = CastlePay.Wall, curDeffence = side.wall,
    };

    /// <summary>
    /// Gives everybody who has fought their standing, for a few wars a day. It counts for the day of its end, whenever somebody looks.
    /// </summary>
    private void Pay(Call call)
    {
        isPaid = true;
        int day = DateOnly.FromDateTime(ServerTime.At(end).Date.AddHours(-call.Tables.DayBegins)).DayNumber;
        for (int side = 0; side < sides.Count; side++)
        {
            bool hasWon = !IsOn(call) && sides[side].score > sides[1 - side].score;
            foreach (Player player in call.FindPlayers(sides[side].members))
            {
                CastleSoldier soldier = call.Work.Get<CastleSoldier>(player.UID);
                // Whoever changed sides is paid once, and has not won.
                if (soldier.war != id || !soldier.hasActed || soldier.standing > 0)
                    continue;
                if (soldier.payday != day)
                    (soldier.payday, soldier.paidWars) = (day, 0);
                if (soldier.paidWars == CastlePay.PaidWars)
                    continue;
                soldier.paidWars++;
                soldier.standing = CastlePay.StandingFor(hasWon && !sides[1 - side].members.Contains(player.UID), soldier.points);
                player.Give(Goods.Standing(soldier.standing));
                // For those who went home before the end.
                player.Announce(News, $"{soldier.standing}");
            }
        }
    }

    private static string NameOf(Call call, string uid) => call.FindPlayer(uid)?.Avatar.name ?? "";
}

/// <summary>A player's part in the war of their guild.</summary>
public sealed class CastleSoldier
{
    /// <summary>The area of the stages, with those at the gate and on the bridge.</summary>
    public const int Area = 6301, AtTheGate = 1, OnTheBridge = 2;

    /// <summary>The key under which victories are counted.</summary>
    public const string Victories = "guildWarVictories";

    /// <summary>The war to which all this belongs.</summary>
    public string war = "";

    public ArenaPlayerState state;

    /// <summary>When each unit has rested that has fought or mended.</summary>
    public Dictionary<int, long> tired = [];

    /// <summary>
    /// The same for teams, by their keys. Whoever has many companions could send others out with the same team again and again, and a
    /// program would do so faster than anybody could answer.
    /// </summary>
    public Dictionary<string, long> resting = [];

    /// <summary>The team that attacks or faces an attacker.</summary>
    public string team = "";
    public CastleWar.Company? company;

    /// <summary>The stage of the battle that the player may begin; 0 for none.</summary>
    public int stage;

    /// <summary>The player whose team is the enemy; "" for the guards of the wall.</summary>
    public string opponent = "";

    /// <summary>The team of this player; null for server-controlled ones, who come with the team that defends them in the arena.</summary>
    public CastleWar.Company? enemies;

    /// <summary>Whether the battle was paid for.</summary>
    public bool hasBegun;

    public KnightGuildArenaBattleResult? result;

    /// <summary>
    /// What the player has added to the points of their side, also before it began anew: nobody has fought for nothing because others came.
    /// </summary>
    public int points;

    /// <summary>The battles that the player has begun in the war.</summary>
    public int battles;

    /// <summary>When the player last said something to the others.</summary>
    public long said;

    /// <summary>Whether the player has fought or mended in the war, and what it has brought.</summary>
    public bool hasActed;
    public int standing;

    /// <summary>The last day, as a number, for which the player got standing, and for how many wars.</summary>
    public int payday, paidWars;

    /// <summary>The player's part in a war, which begins anew with each one. Units rest on, also after a change of guilds.</summary>
    public static CastleSoldier Of(Call call, CastleWar war)
    {
        CastleSoldier soldier = call.Own<CastleSoldier>();
        if (soldier.war != war.id)
            call.Work.Put(call.UID, soldier = new CastleSoldier
            {
                war = war.id, tired = soldier.tired, resting = soldier.resting, payday = soldier.payday, paidWars = soldier.paidWars,
            });
        return soldier;
    }

    /// <summary>
    /// When a team has rested, whoever is in it now, and with its last unit, whichever teams they were in. 0 for a team that is ready.
    /// </summary>
    /// <param name="key">The key of the team.</param>
    public long RestOf(Call call, string key, List<int>? units) => (units ?? []).Select(unit => tired.GetValueOrDefault(unit))
        .Append(resting.GetValueOrDefault(key)).Where(end => call.Now.IsBefore(end, CastlePay.Rest)).Append(0).Max();

    /// <summary>
    /// Whether a team, or somebody in it, belongs to those who set out last. If they had to rest meanwhile, no battle could begin.
    /// </summary>
    /// <param name="key">The key of the team.</param>
    public bool HasSent(string key, List<int> units) => key == team || company?.Units().Intersect(units).Any() == true;

    /// <summary>Lets a team rest after a battle or its work on the wall.</summary>
    /// <param name="key">The key of the team.</param>
    public void Tire(Call call, string key, IEnumerable<int> units)
    {
        Rest(call, key, units);
        hasActed = true;
    }

    /// <summary>Wakes a team.</summary>
    public void Wake(string key, List<int> units)
    {
        resting.Remove(key);
        units.ForEach(unit => tired.Remove(unit));
    }

    /// <summary>Ends an order. A team that has come out rests even if it did not fight, since it could hold up all attackers.</summary>
    public void Return(Call call)
    {
        if (state == ArenaPlayerState.Facing && !hasBegun)
            Rest(call, team, company?.Units() ?? []);
        CallOff();
    }

    /// <summary>Ends an order as if it had never been given.</summary>
    public void CallOff() => (state, stage, hasBegun) = (ArenaPlayerState.None, 0, false);

    private void Rest(Call call, string key, IEnumerable<int> units)
    {
        long end = resting[key] = call.Now.Seconds + CastlePay.Rest;
        foreach (int unit in units)
            tired[unit] = end;
    }

    /// <summary>Whether the player may begin a battle of the war in this stage.</summary>
    public static bool IsOpen(Call call, int area, int stage) =>
        area == Area && call.Work.Find<CastleSoldier>(call.UID) is { hasBegun: false, stage: > 0 } soldier && soldier.stage == stage;
}
