using Vellmarch.Shared.Account;

namespace Vellmarch.Shared.Requests;

/// <summary>Protects units from being dismissed, or removes the protection.</summary>
public sealed record CommitLockUnits : Request<UserDataObject>
{
    public required List<int> unitIDArr;
    public required bool setLock;
}

/// <summary>Sets a unit's three skills for battles; -1 leaves a slot empty.</summary>
public sealed record CommitSkill : Request<string>
{
    public required int UnitID;
    public required int skill1;
    public required int skill2;
    public required int skill3;
}

/// <summary>Learns talents for the points from a unit's devotion.</summary>
public sealed record ConsumeTalentPoint : Request<ConsumeTalentPoint.Answer>
{
    public required int unitID;
    public required List<TalentInfo> talentList;

    /// <param name="Talent">All talents of all kinds of units.</param>
    public sealed record Answer(string errorMsg, List<Talent> Talent);
}

/// <summary>Dismisses units for karma. An empty reply means success.</summary>
public sealed record DismissUnits : Request<string>
{
    public required List<int> unitIDArr;

    /// <summary>The least karma that the player has agreed to. If it would be less, all of them stay.</summary>
    public int atLeast;
}

/// <summary>Dismisses one unit.</summary>
public sealed record Dismiss : Request<string>
{
    public required int unitId;
}

/// <summary>Promotes a unit to a better kind. Its experience and limit breaks start again; an awakened unit keeps them.</summary>
public sealed record PromoteUnit : Request<string>
{
    public required int unitId;
}
