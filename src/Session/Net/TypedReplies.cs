using Vellmarch.Engine;
using Vellmarch.Shared;
using Vellmarch.Shared.Account;
using Vellmarch.Shared.Requests;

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

/// <summary>The answer of commands that only report an error.</summary>
public abstract class CommandResult
{
    public string? error;
}

/// <summary>The id of a new account.</summary>
[FixedName]
public sealed class ServerResponse
{
    public string newID = "";
}

[FixedName]
public sealed class CommitCorpsOfLegionResult : CommandResult;

[FixedName]
public sealed class UpgradeCorpsResult : CommandResult;

[FixedName]
public sealed class RecruitCorpsResult : CommandResult;

[FixedName]
public sealed class UnlockCorpsResult : CommandResult;

[FixedName]
public sealed class RetreatWarResult : CommandResult;

[FixedName]
public sealed class BuyActivityItemsResult : CommandResult;

[FixedName]
public sealed class CommitTeamDataResponseObject : TypedServerResponseObject<CommitTeamDataResult>;

[FixedName]
public sealed class CommitArenaTeamDataResponseObject : TypedServerResponseObject<CommitArenaTeamDataResult>;

[FixedName]
public sealed class CommitKnightGVETeamDataResponseObject : TypedServerResponseObject<CommitKnightGVETeamDataResult>;

[FixedName]
public sealed class CommitKnightGVGTeamDataResponseObject : TypedServerResponseObject<CommitKnightGVGTeamDataResult>;

[FixedName]
public sealed class CommitLegionTeamDataResponseObject : TypedServerResponseObject<CommitLegionTeamDataResult>;

[FixedName]
public sealed class SetDefenderServerResponseObject : TypedServerResponseObject<SetDefenderResult>;

[FixedName]
public sealed class CommitCorpsOfLegionServerResponseObject : TypedServerResponseObject<CommitCorpsOfLegionResult>;

[FixedName]
public sealed class UpgradeCorpsServerResponseObject : TypedServerResponseObject<UpgradeCorpsResult>;

[FixedName]
public sealed class RecruitCorpsServerResponseObject : TypedServerResponseObject<RecruitCorpsResult>;

[FixedName]
public sealed class UnlockCorpsServerResponseObject : TypedServerResponseObject<UnlockCorpsResult>;

[FixedName]
public sealed class DrillLegionServerResponseObject : TypedServerResponseObject<DrillLegionResult>;

[FixedName]
public sealed class RetreatWarServerResponseObject : TypedServerResponseObject<RetreatWarResult>;

[FixedName]
public sealed class GetLegionListServerResponseObject : TypedServerResponseObject<GetLegionListResult>;

[FixedName]
public sealed class GetLegionStatusServerResponseObject : TypedServerResponseObject<GetLegionStatusResult>;

[FixedName]
public sealed class StartWarServerResponseObject : TypedServerResponseObject<StartWarResult>
{
    protected override bool IsRecord => Result.StartsWith('{');
}

[FixedName]
public sealed class CommitMidBattleServerResponseObject : TypedServerResponseObject<CommitMidBattleResult>;

[FixedName]
public sealed class BuyActivityItemsResponseObject : TypedServerResponseObject<BuyActivityItemsResult>;
