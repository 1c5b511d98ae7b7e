using TeamMap = System.Collections.Generic.Dictionary<string, System.Collections.Generic.List<int>?>;

namespace Vellmarch.Shared.Requests;

/// <summary>Saves all teams of a kind.</summary>
public abstract record TeamOrder<TReply> : Request<TReply>
    where TReply : class
{
    /// <summary>The numbers of the teams that the player has changed. All others stay as the server has them. Null for all.</summary>
    public int[]? changed;
}

/// <summary>Saves the teams that attack in the arena, or those that defend there.</summary>
public sealed record CommitArenaTeamData : TeamOrder<CommitArenaTeamDataResult>
{
    public required string updateType;
    public string pvpTeam = "";
    public string pvpSubTeam = "";
    public int pvpTeamCurrent;
    public string pvpDefendTeam = "";
    public string pvpDefendSubTeam = "";
    public int pvpDefendTeamCurrent;
}

public sealed record CommitArenaTeamDataResult(
    string error, TeamMap? arenaPVPTeam, TeamMap? arenaPVPSubTeam, TeamMap? arenaPVPDefendTeam, TeamMap? arenaPVPDefendSubTeam);

/// <summary>Saves the teams that hold areas. A team that holds a stage cannot change until it is released.</summary>
public sealed record CommitSuppressTeamData : TeamOrder<CommitTeamDataResult>
{
    public required string suppressTeam;
    public string suppressSubTeam = "";
    public required int suppressTeamCurrent;
}

/// <summary>Saves the teams for quests.</summary>
public sealed record CommitTeamData : TeamOrder<CommitTeamDataResult>
{
    public required string team;

    /// <summary>The supporters of these teams. Without it they keep their supporters.</summary>
    public string subTeam = "";

    public required int teamCurrent;
}

/// <summary>The stored teams of the kind that was sent.</summary>
public sealed record CommitTeamDataResult(
    string error, TeamMap? team = null, TeamMap? subTeam = null, TeamMap? suppressTeam = null, TeamMap? suppressSubTeam = null);

/// <summary>Saves the teams for the guild dungeon.</summary>
public sealed record CommitKnightGVETeamData : TeamOrder<CommitKnightGVETeamDataResult>
{
    public required string knightGVETeam;
    public string knightGVESubTeam = "";
    public required int knightGVETeamCurrent;
}

public sealed record CommitKnightGVETeamDataResult(string error, TeamMap? knightGVETeam, TeamMap? knightGVESubTeam);

/// <summary>Saves the teams for fights between guilds.</summary>
public sealed record CommitKnightGVGTeamData : TeamOrder<CommitKnightGVGTeamDataResult>
{
    public required string knightGVGTeam;
    public string knightGVGSubTeam = "";
    public required int knightGVGTeamCurrent;
}

public sealed record CommitKnightGVGTeamDataResult(string error, TeamMap? knightGVGTeam, TeamMap? knightGVGSubTeam);

/// <summary>
/// Makes a unit the supporter of another one on quests, or with -1 removes the supporter. The teams of the arena and of guilds have
/// supporters of their own, but whoever supports somebody leaves the front there, too.
/// </summary>
public sealed record SetDefender : Request<SetDefenderResult>
{
    public required int vanguard;
    public required int defender;

    /// <summary>Whether the player has agreed that the supporter leaves its companies, and whom it has supported before.</summary>
    public bool forceChange;
}

/// <summary>Makes a unit the supporter of another one in the teams that hold areas.</summary>
public sealed record SetSuppressDefender : Request<SetDefenderResult>
{
    public required int suppressVanguard;
    public required int suppressDefender;
    public bool forceChange;
}

/// <param name="canRetry">Whether the player may confirm the change.</param>
public sealed record SetDefenderResult(string error, bool canRetry);
