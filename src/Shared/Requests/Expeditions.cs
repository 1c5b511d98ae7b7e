using Vellmarch.Shared.Tables;

namespace Vellmarch.Shared.Requests;

/// <summary>The units that are on a journey, and the time of their return.</summary>
[MayRunAgain]
public sealed record GetExpeditionStatus : Request<GetExpeditionStatus.Answer>
{
    /// <param name="content">The journeys, by number.</param>
    public sealed record Answer(string error, Dictionary<string, Status>? content);

    /// <param name="completeTime">The end, in server time.</param>
    public sealed record Status(DateTime completeTime, List<int> units);
}

/// <summary>Sends a party on a journey.</summary>
public sealed record GoExpedition : Request<Verdict>
{
    public required int ID;
    public required List<int> units;

    /// <summary>Those of them who leave their companies, their legion and whomever they support, as the player has agreed.</summary>
    public List<int>? released;
}

/// <summary>Ends a finished journey and collects its rewards.</summary>
public sealed record GetExpeditionResult : Request<GetExpeditionResult.Answer>
{
    public required int ID;

    public sealed record Answer(string error, ExpeditionOutcome expeditionResult, List<DropItem>? content);
}

/// <summary>The past journeys, the latest last.</summary>
[MayRunAgain]
public sealed record GetExpeditionHistory : Request<GetExpeditionHistory.Answer>
{
    public sealed record Answer(string error, List<Past>? content);

    public sealed record Past(string UID, int ID, DateTime startedAt, List<DropItem> rewards);
}

public enum ExpeditionOutcome
{
    failed = 0,
    success = 1,
    successPrefect = 2,
}
