namespace Vellmarch.Shared.Account;

/// <summary>The player's part in the war for the castles.</summary>
public enum ArenaPlayerState
{
    None = 0,
    Attacking = 1,
    Facing = 2,
    CastleAttack = 3,
    RepairTeamAttack = 4,
}

public enum ArenaInfoGuild
{
    Our = 0,
    Enemy = 1,
}

public enum ArenaInfoType
{
    AttackEnemyWin = 0,
    AttackEnemyCastleWin = 1,
    RepairCastle = 2,
    EnterArena = 3,
    AttackEnemy = 4,
    ToFackAttacker = 5,

    /// <summary>A guild has taken the place of server-controlled players, and all points are gone.</summary>
    BeginsAnew = 6,
}

/// <summary>One of the two guilds in a war.</summary>
public sealed class GuildArenaData
{
    public string name = "";

    /// <summary>The unit on the guild's banner.</summary>
    public int sign;

    public int score;
    public int maxDeffence;
    public int curDeffence;
}

/// <summary>A line of the war's report.</summary>
public sealed class GuildArenaInfo
{
    public ArenaInfoGuild guild;
    public ArenaInfoType type;
    public string mainUser = "";

    /// <summary>The other player, if there is one.</summary>
    public string subUser = "";

    /// <summary>The damage to the castle, or the repair.</summary>
    public int value;

    public long time;
}

/// <summary>A line of talk during a war.</summary>
public sealed class GuildChat
{
    public string name = "";
    public string text = "";
    public long time;
}

/// <summary>The state of a war, with the latest lines of report and talk, the oldest first.</summary>
public sealed class KnightGuildArenaData
{
    /// <summary>The enemy's attacks that nobody faces yet.</summary>
    public int enemyNum;

    public GuildArenaData? ourArenaData;
    public GuildArenaData? enemyArenaData;

    /// <summary>The seconds left, counted from the reply.</summary>
    public long leftTime;

    public GuildChat[] guildChatArrary = [];
    public GuildArenaInfo[] guildArenaInfoArray = [];
}

/// <summary>The result of a battle in a war.</summary>
public sealed class KnightGuildArenaBattleResult
{
    public bool win;
    public string enemy = "";

    /// <summary>What the other side's wall has lost.</summary>
    public int attackCastleValue;

    /// <summary>Whether the battle was fought at the gate. Its wall may have been down already.</summary>
    public bool isAtTheGate;
}
