using Vellmarch.Shared.Tables;

namespace Vellmarch.Shared.Requests;

/// <summary>Who is away, and until when.</summary>
public sealed record GetExpeditionStatus : Request<GetExpeditionStatus.Answer>
{
    /// <param name="content">By the journey's number.</param>
    public sealed record Answer(string error, Dictionary<string, Status>? content);

    /// <param name="completeTime">In the server's time.</param>
    public sealed record Status(DateTime completeTime, List<int> units);
}

/// <summary>Sends a party away.</summary>
public sealed record GoExpedition : Request<Verdict>
{
    public required int ID;
    public required List<int> units;
}

/// <summary>Lets a party in that has come back, and takes what it brings.</summary>
public sealed record GetExpeditionResult : Request<GetExpeditionResult.Answer>
{
    public required int ID;

    public sealed record Answer(string error, ExpeditionOutcome expeditionResult, List<DropItem>? content);
}

/// <summary>The journeys of the last days.</summary>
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
