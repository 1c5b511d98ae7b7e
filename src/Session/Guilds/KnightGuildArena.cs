using System.Collections;
using System.Globalization;
using Vellmarch.Engine;
using Vellmarch.Session.Net;
using Vellmarch.Shared.Account;
using Vellmarch.Shared.Requests;
using Vellmarch.Shared.Rules;

namespace Vellmarch.Session;

/// <summary>The war of the player's guild, as the server has last described it. Its times run on between two answers.</summary>
public sealed class KnightGuildArena
{
    /// <summary>The moments of the last answers, in seconds since the start of the program.</summary>
    private double asked, rested, attacked;

    private KnightGuildArenaData? kgArenaData;
    private long lastChatTime, lastInfoTime, wait;

    /// <summary>The seconds of rest that each team had left at the last answer, by its key.</summary>
    private Dictionary<string, long> teamCoolDown = [];

    /// <summary>The player's part, as the server has last told it.</summary>
    public ArenaPlayerState State { get; private set; }

    /// <summary>The lines of report and talk that no page has shown yet, the oldest first.</summary>
    public Queue<GuildArenaInfo> News { get; } = [];

    public Queue<GuildChat> Talk { get; } = [];

    /// <summary>The time of the last line of talk that stood on the page before the player's latest battle.</summary>
    public long FormerTalk { get; private set; }

    public bool IsAttacking => State == ArenaPlayerState.Attacking;

    /// <summary>The team that the player has last sent to the enemy's gate.</summary>
    public int AttackTeam { get; private set; }

    /// <summary>The attackers whom nobody faces yet.</summary>
    public int EnemyNum => kgArenaData?.enemyNum ?? 0;

    public GuildArenaData? OurArenaData => kgArenaData?.ourArenaData;

    public GuildArenaData? EnemyArenaData => kgArenaData?.enemyArenaData;

    /// <summary>The seconds that are left of the war; -1 before the first answer.</summary>
    public int ArenaLeftTime => kgArenaData is { } war ? Left(war.leftTime, asked) : -1;

    /// <summary>The seconds until the team at the enemy's gate begins its battle at the latest.</summary>
    public int AttackWaitLeftTime => Left(wait, attacked);

    /// <summary>The seconds that a team still has to rest.</summary>
    public int GetCoolDownLeftTime(int team) => Left(teamCoolDown.GetValueOrDefault(KeyOf(team)), rested);

    /// <summary>Whether any of these units waits at the enemy's gate.</summary>
    public bool IsAtGate(IReadOnlyList<int> units) =>
        IsAttacking && TeamKind.GuildWar[ClientData.instance.userData, AttackTeam].Front.Any(unit => unit >= 0 && units.Contains(unit));

    public bool CheckTeamCanUse(int team) => GetCoolDownLeftTime(team) < 1;

    /// <summary>Forgets the war.</summary>
    public void Clear()
    {
        FormerTalk = Math.Max(FormerTalk, lastChatTime);
        (kgArenaData, lastChatTime, lastInfoTime, wait, State) = (null, 0, 0, 0, ArenaPlayerState.None);
        teamCoolDown = [];
        News.Clear();
        Talk.Clear();
    }

    /// <summary>Asks for everything that is new.</summary>
    public IEnumerator AskServer(Reply<KnightGuildArenaData> reply)
    {
        yield return Server.AskQuietly(new AskKightsGuildArena { chatTime = lastChatTime, infoTime = lastInfoTime }, reply);
        if (reply.Value is { } data)
            SetNewData(data);
    }

    /// <summary>Asks when each team may fight again.</summary>
    public IEnumerator AskTeamCoolDown()
    {
        Reply<AskArenaTeamCoolDown.Answer> reply = new();
        // Nobody asks again before the next battle, and until then tired teams would look ready.
        yield return Server.InsistQuietly(new AskArenaTeamCoolDown(), reply);
        if (reply.Value is { } answer)
        {
            teamCoolDown = answer.cooldown.ToDictionary(static one => one.Key, one => one.Value - answer.servertime);
            rested = Clock.RealTime;
        }
    }

    /// <summary>Says something to the player's side, which goes on with the war until it is heard.</summary>
    public IEnumerator SendChat(string text, Reply<KnightGuildArenaData> reply)
    {
        yield return Server.InsistQuietly(new SendChat { text = text, chatTime = lastChatTime }, reply);
        if (reply.Value is { } data)
            SetNewData(data);
    }

    /// <summary>Sends a team to the enemy's gate.</summary>
    public IEnumerator AttackEnemyGuild(int team, Reply<AttackEnemyGuild.Answer> reply)
    {
        yield return Server.Ask(new AttackEnemyGuild { team = KeyOf(team) }, reply);
        if (reply.Value is { } answer)
            (State, AttackTeam, wait, attacked) = (answer.state, team, answer.endTime - answer.serverTime, Clock.RealTime);
    }

    /// <summary>
    /// Asks whether the battle of the team at the gate begins. The server calls a team back whose player was away for too long.
    /// </summary>
    public IEnumerator AskBattle(Reply<AskEnterArenaBattle.Answer> reply)
    {
        yield return Server.AskQuietly(new AskEnterArenaBattle(), reply);
        if (reply.Value is { } answer)
            State = answer.state;
    }

    /// <summary>Lets a team mend the wall.</summary>
    public IEnumerator RepairCastle(int team, Reply<string> reply)
    {
        yield return Server.Ask(new RepairCastle { team = KeyOf(team) }, reply);
        if (!reply.IsGood)
            yield break;
        if (OurArenaData is { } castle && int.TryParse(reply.Result, CultureInfo.InvariantCulture, out int value))
            castle.curDeffence = Math.Min(castle.curDeffence + value, castle.maxDeffence);
        yield return AskTeamCoolDown();
    }

    /// <summary>Wakes a resting team for a pair of fresh socks.</summary>
    public IEnumerator ResetArenaTeamCD(int team, Reply<string> reply)
    {
        // The server takes none for a rest that has ended meanwhile.
        bool isResting = !CheckTeamCanUse(team);
        yield return Server.Ask(new ResetArenaTeamCD { team = KeyOf(team) }, reply);
        if (!reply.IsGood)
            yield break;
        if (teamCoolDown.Remove(KeyOf(team)) && isResting)
            OwnedGoods.ConsumeItem(CastlePay.FreshSocks, 1);
        // Other teams may have been waiting for the same companions.
        yield return AskTeamCoolDown();
    }

    /// <summary>Calls back the team that waits at the enemy's gate.</summary>
    public IEnumerator LeaveArenaAfterAttack(Reply<string> reply)
    {
        yield return Server.Ask(new LeaveGuildArena(), reply);
        if (reply.IsGood)
            Clear();
    }

    /// <summary>Calls back a team whose battle cannot begin. The player stays at the castles.</summary>
    public IEnumerator CallBack()
    {
        Reply<string> reply = new();
        yield return Server.AskQuietly(new LeaveGuildArena(), reply);
        if (reply.IsGood)
            State = ArenaPlayerState.None;
    }

    public static string KeyOf(int team) => TeamKind.GuildWar.KeyOf(team);

    private static int Left(long seconds, double since) => (int)Math.Max(0, Math.Ceiling(seconds - (Clock.RealTime - since)));

    private void SetNewData(KnightGuildArenaData data)
    {
        data.ourArenaData ??= OurArenaData;
        data.enemyArenaData ??= EnemyArenaData;
        (kgArenaData, asked) = (data, Clock.RealTime);
        // A late answer may hold lines that have come since.
        foreach (GuildArenaInfo line in data.guildArenaInfoArray.Where(line => line.time > lastInfoTime))
        {
            News.Enqueue(line);
            lastInfoTime = line.time;
        }
        foreach (GuildChat line in data.guildChatArrary.Where(line => line.time > lastChatTime))
        {
            Talk.Enqueue(line);
            lastChatTime = line.time;
        }
    }
}
