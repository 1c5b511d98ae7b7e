using Vellmarch.Shared.Account;

namespace Vellmarch.Shared.Requests;

/// <summary>Keeps units from being dismissed, or lets them go again.</summary>
public sealed record CommitLockUnits : Request<UserDataObject>
{
    public required List<int> unitIDArr;
    public required bool setLock;
}

/// <summary>Gives a unit the three skills that it takes into battle; -1 leaves a place empty.</summary>
public sealed record CommitSkill : Request<string>
{
    public required int UnitID;
    public required int skill1;
    public required int skill2;
    public required int skill3;
}

/// <summary>Learns talents for the points that a unit's devotion has brought.</summary>
public sealed record ConsumeTalentPoint : Request<ConsumeTalentPoint.Answer>
{
    public required int unitID;
    public required List<TalentInfo> talentList;

    /// <param name="Talent">All talents of all kinds of units.</param>
    public sealed record Answer(string errorMsg, List<Talent> Talent);
}

/// <summary>Lets units go, for the goodwill that they are worth. An empty reply says that they have left.</summary>
public sealed record DismissUnits : Request<string>
{
    public required List<int> unitIDArr;
}

/// <summary>The same for one unit.</summary>
public sealed record Dismiss : Request<string>
{
    public required int unitId;
}

/// <summary>
/// Turns a unit into a better kind. After all limit breaks it begins anew there; an awakened unit keeps what it has learned.
/// </summary>
public sealed record PromoteUnit : Request<string>
{
    public required int unitId;
}
