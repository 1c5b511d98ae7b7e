using Vellmarch.Engine;
using Vellmarch.Shared;
using Vellmarch.Shared.Account;
using Vellmarch.Shared.Requests;
using Vellmarch.Shared.Tables;
using Vellmarch.Shared.Wire;

namespace Vellmarch.Session.Net;

/// <summary>
/// A reply that contains a record, for callers that send a command by its name. Others send a <see cref="Shared.Requests.Request{T}"/> and
/// get a <see cref="Reply{T}"/>.
/// </summary>
public abstract class TypedServerResponseObject<T> : ServerResponseObject where T : class
{
    private T? _res;

    /// <summary>The record, read on first use; null while there is none or when the text does not fit.</summary>
    public T? res
    {
        get
        {
            if (_res is null && Result != "" && IsRecord)
                _res = Read();
            return _res;
        }
    }

    /// <summary>Whether it is worth trying to read the text.</summary>
    protected virtual bool IsRecord => true;

    private T? Read()
    {
        if (!Json.TryRead(Result, out T? record, out string problem))
            Log.Error($"The reply is no {typeof(T).Name}: {problem}");
        return record;
    }
}

/// <summary>The common part of all answers: the error word of a refusal.</summary>
public class CommandResult
{
    public string? error;
}

/// <summary>The id of a new account.</summary>
[FixedName]
public sealed class ServerResponse
{
    public string newID = "";
}

public sealed class CommitCorpsOfLegionResult : CommandResult;

public sealed class UpgradeCorpsResult : CommandResult;

public sealed class RecruitCorpsResult : CommandResult;

public sealed class UnlockCorpsResult : CommandResult;

public sealed class RetreatWarResult : CommandResult;

public sealed class BuyActivityItemsResult : CommandResult;

public sealed class DrillLegionResult : CommandResult
{
    public WebMasterData? masterData;
}

public sealed class GetLegionListResult : CommandResult
{
    public List<LegionMissionDataObject>? legionList;
}

public sealed class CommitMidBattleResult : CommandResult
{
    public List<CommitMidBattleEffect>? startOfTurnEffect;
}

public sealed class CommitTeamDataResponseObject : TypedServerResponseObject<CommitTeamDataResult>;

public sealed class CommitArenaTeamDataResponseObject : TypedServerResponseObject<CommitArenaTeamDataResult>;

public sealed class CommitKnightGVETeamDataResponseObject : TypedServerResponseObject<CommitKnightGVETeamDataResult>;

public sealed class CommitKnightGVGTeamDataResponseObject : TypedServerResponseObject<CommitKnightGVGTeamDataResult>;

public sealed class CommitLegionTeamDataResponseObject : TypedServerResponseObject<CommitLegionTeamDataResult>;

public sealed class SetDefenderServerResponseObject : TypedServerResponseObject<SetDefenderResult>;

public sealed class CommitCorpsOfLegionServerResponseObject : TypedServerResponseObject<CommitCorpsOfLegionResult>;

public sealed class UpgradeCorpsServerResponseObject : TypedServerResponseObject<UpgradeCorpsResult>;

public sealed class RecruitCorpsServerResponseObject : TypedServerResponseObject<RecruitCorpsResult>;

public sealed class UnlockCorpsServerResponseObject : TypedServerResponseObject<UnlockCorpsResult>;

public sealed class DrillLegionServerResponseObject : TypedServerResponseObject<DrillLegionResult>;

public sealed class RetreatWarServerResponseObject : TypedServerResponseObject<RetreatWarResult>;

public sealed class GetLegionListServerResponseObject : TypedServerResponseObject<GetLegionListResult>;

public sealed class GetLegionStatusServerResponseObject : TypedServerResponseObject<GetLegionStatusResult>;

public sealed class StartWarServerResponseObject : TypedServerResponseObject<StartWarResult>
{
    protected override bool IsRecord => Result.StartsWith('{');
}

public sealed class CommitMidBattleServerResponseObject : TypedServerResponseObject<CommitMidBattleResult>;

public sealed class BuyActivityItemsResponseObject : TypedServerResponseObject<BuyActivityItemsResult>;
