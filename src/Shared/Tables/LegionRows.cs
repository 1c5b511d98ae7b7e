using Vellmarch.Shared.Account;
using Vellmarch.Shared.Tables.Battle;

namespace Vellmarch.Shared.Tables;

/// <summary>A row of StaticData/Formation.txt.</summary>
public sealed class LegionFormationDataObject
{
    public int id { get; set; }

    /// <summary>The level required of the leader or the adviser.</summary>
    public int requireLevel { get; set; }

    /// <summary>If set, one of these must be the leader or the adviser.</summary>
    public int[]? unitIDs { get; set; }

    public LegionFormationDataObjectDetail[]? formation { get; set; }

    /// <summary>A passive skill that applies to the whole side.</summary>
    public int passiveID { get; set; } = -1;

    public bool CanUseFormation(int leaderID, int leaderLevel, int adviserID, int adviserLevel)
    {
        bool anybody = unitIDs is not { Length: > 0 };
        return (adviserLevel >= requireLevel && (anybody || unitIDs.Holds(adviserID)))
            || (leaderLevel >= requireLevel && (anybody || unitIDs.Holds(leaderID)));
    }
}

/// <summary>One place of a formation.</summary>
public sealed class LegionFormationDataObjectDetail
{
    public int positionIndex { get; set; }

    /// <summary>The preferred clusters of troops for this place, the best first.</summary>
    public int[]? clusterSort { get; set; }
}

public enum LegionMissionType
{
    Drill = 0,
    Mission = 1,
    War = 2,
}

/// <summary>A mission of the legion, as the server offers it.</summary>
public sealed class LegionMissionDataObject
{
    public int id { get; set; }
    public LegionMissionType type { get; set; }
    public TimePeriod? time { get; set; }

    /// <summary>The displayed strength of the enemy.</summary>
    public int power { get; set; }

    public int areaID { get; set; }
    public int questID { get; set; }
    public string? mapPrefab { get; set; }

    /// <summary>A small portrait; empty for none.</summary>
    public string? imgID { get; set; }

    public AvatarObject? enemyAvatarData { get; set; }

    /// <summary>Not used.</summary>
    public int questAmount { get; set; }

    /// <summary>The enemy's troops with their levels.</summary>
    public List<CorpsData>? corpsData { get; set; }

    public CorpsOfLegionData? corpsOfLegion { get; set; }

    public CorpsData? GetCorpsData(int corpsID) => corpsData?.Find(corps => corps.id == corpsID);
}

/// <summary>A row of StaticData/InhibitEffect.txt: a handicap for a stage.</summary>
public sealed class InhibitEffectDataObject
{
    public int id { get; set; }
    public PassiveSkill.Effect[]? effectList { get; set; }
}

/// <summary>A row of StaticData/LegionTrap.txt.</summary>
public sealed class LegionTrapDataObject
{
    public int id { get; set; }
    public string icon { get; set; } = "DotsHexagon";

    /// <summary>Not used: all announcements look alike.</summary>
    public string? cutscene { get; set; }

    public PassiveSkill.Effect[]? effectList { get; set; }
    public LegionTrapCost[]? costList { get; set; }
}

public sealed class LegionTrapCost
{
    public string? type { get; set; }
    public int id { get; set; }
    public int amount { get; set; }
}

/// <summary>One entry of StaticData/ValidParameterList.json: the values that a parameter may have.</summary>
public sealed class ValidParameterDataObject
{
    public int[]? intParams { get; set; }
    public float[]? floatParams { get; set; }
    public string[]? stringParams { get; set; }
}
