using Vellmarch.Shared.Account;
using Vellmarch.Shared.Wire;

namespace Vellmarch.Shared.Requests;

/// <summary>Takes the player to the war of their guild, which begins if there is none.</summary>
public sealed record EnterGuildArena : Request<string>;

/// <summary>The state of the war, with all lines of report and talk that are newer than those known.</summary>
[MayRunAgain]
public sealed record AskKightsGuildArena : Request<KnightGuildArenaData>
{
    public long? chatTime;
    public long? infoTime;
    public int? ourScore;
}

/// <summary>When each of the player's teams may fight again.</summary>
[MayRunAgain]
public sealed record AskArenaTeamCoolDown : Request<AskArenaTeamCoolDown.Answer>
{
    public sealed record Answer(Dictionary<string, long> cooldown, long servertime);
}

/// <summary>Sends a team to the enemy's gate, where it waits until somebody faces it.</summary>
public sealed record AttackEnemyGuild : Request<AttackEnemyGuild.Answer>
{
    public required string team;

    public sealed record Answer(ArenaPlayerState state, long endTime, long serverTime);
}

/// <summary>Begins the waiting team's battle: against whoever has come out, or against the guards of the wall.</summary>
public sealed record AskEnterArenaBattle : Request<AskEnterArenaBattle.Answer>
{
    public sealed record Answer(ArenaPlayerState state, bool enter, int questID, int stageID, WebMasterData? masterData);
}

/// <summary>Sends a team against the first attacker who waits at the gate.</summary>
public sealed record ToFaceGuildAttack : Request<ToFaceGuildAttack.Answer>
{
    public required string team;

    public sealed record Answer(ArenaPlayerState state, int questID, int stageID, WebMasterData? masterData);
}

/// <summary>Lets a team repair the castle; afterwards it has to rest. The reply is the number of points.</summary>
public sealed record RepairCastle : Request<string>
{
    public required string team;
}

/// <summary>Ends a team's rest for a price.</summary>
public sealed record ResetArenaTeamCD : Request<string>
{
    public required string team;
}

/// <summary>Says something to the own guild during the war.</summary>
public sealed record SendChat : Request<KnightGuildArenaData>
{
    public required string text;
    public long chatTime;
}

/// <summary>Ends a battle of the war. What it brings follows from the replay on the server.</summary>
public sealed record GvGBattleEnd : Request<GvGBattleEnd.Answer>
{
    public List<RemainedHP> hpList = [];

    /// <summary>All orders of the battle, packed.</summary>
    public string btLog = "";

    public sealed record Answer(ArenaPlayerState state);
}

/// <summary>The result of the player's last battle in the war.</summary>
[MayRunAgain]
public sealed record AskArenaBattleResult : Request<KnightGuildArenaBattleResult>;

/// <summary>Whether the war is over, who took part, and what it has brought the player.</summary>
[MayRunAgain]
public sealed record AskArenaEnd : Request<AskArenaEnd.Answer>
{
    /// <param name="members">The names of the player's companions in the war.</param>
    /// <param name="standing">What the war has brought the player.</param>
    public sealed record Answer(long leftTime, List<string> members, int standing);
}

/// <summary>Calls back the team that waits at the enemy's gate.</summary>
public sealed record LeaveGuildArena : Request<string>;
