using Vellmarch.Shared.Account;
using Vellmarch.Shared.Tables;
using Vellmarch.Shared.Wire;
using TeamMap = System.Collections.Generic.Dictionary<string, System.Collections.Generic.List<int>?>;

namespace Vellmarch.Shared.Requests;

/// <summary>The missions of one kind. Drills are fought against the legions of other players, including server-controlled ones.</summary>
[MayRunAgain]
public sealed record GetLegionList : Request<GetLegionListResult>
{
    public required LegionMissionType legionType;
}

public sealed record GetLegionListResult(string error, List<LegionMissionDataObject> legionList);

/// <summary>Creates the stage for a drill, with the opponent's legion on it.</summary>
[MayRunAgain]
public sealed record DrillLegion : Request<DrillLegionResult>
{
    public required string targetUID;
}

public sealed record DrillLegionResult(string error, WebMasterData? masterData);

/// <summary>Saves the units of each legion: its leader, its adviser, then the members. A legion at war keeps its units.</summary>
public sealed record CommitLegionTeamData : TeamOrder<CommitLegionTeamDataResult>
{
    public required string legionTeam;
}

public sealed record CommitLegionTeamDataResult(string error, TeamMap? legionTeam, List<CorpsOfLegionData>? corpsOfLegion);

/// <summary>Saves the troops and the formation of one legion.</summary>
public sealed record CommitCorpsOfLegion : Request<Verdict>
{
    public required CorpsOfLegionData corpsOfLegion;
}

/// <summary>Hires more troops of a kind.</summary>
public sealed record RecruitCorps : Request<Verdict>
{
    public required int corpsID;
    public int count = 1;
}

/// <summary>Trains all troops of a kind.</summary>
public sealed record UpgradeCorps : Request<Verdict>
{
    public required int corpsID;
    public int count = 1;
}

/// <summary>Unlocks a new kind of troops: by owning the required ones, or for its price.</summary>
public sealed record UnlockCorps : Request<Verdict>
{
    public required int corpsID;
}

[MayRunAgain]
public sealed record GetLegionStatus : Request<GetLegionStatusResult>;

/// <summary>The state of the war.</summary>
[MayRunAgain]
public sealed record GetWar : Request<StartWarResult>;

/// <summary>Sends legions to war. Without any it only returns the state of the war.</summary>
public sealed record StartWar : Request<StartWarResult>
{
    [SentAsNull] public string? UID;
    [SentAsNull] public List<CorpsOfLegionData>? selectLegion;
}

/// <summary>Calls all legions home.</summary>
public sealed record RetreatWar : Request<Verdict>;

/// <summary>Gives materials for a facility. A level is built once it has all of them.</summary>
public sealed record UpgradeLegionBuilding : Request<UpgradeLegionBuilding.Answer>
{
    [SentAsNull] public string? UID;
    public required int buildID;
    public required int amount;

    /// <summary>The level at which the player has seen the facility; null from older clients. Others may have finished it since.</summary>
    public int? level;

    public sealed record Answer(string error, LegionBuildingStatus? buildingStatus);
}

/// <summary>Ends a battle that the client has calculated: units cannot gain health, or fall below 0.</summary>
public sealed record UseLegionSkip : Request<UseLegionSkip.Answer>
{
    [SentAsNull] public string? UID;
    public required List<RemainedHP> hpList;
    public required List<RemainedHP> predictHpList;

    /// <summary>Clients look for the refusal under either name.</summary>
    public sealed record Answer(string error, string error_, List<RemainedHP> hpList);
}
