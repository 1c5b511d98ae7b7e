using Vellmarch.Shared.Requests;

namespace Vellmarch.Client.Lobby.Expeditions;

/// <summary>An errand and its progress.</summary>
/// <param name="Status">The party and the time of its return; null for an errand that is not running.</param>
public sealed record Journey(ExpeditionInfoObject Row, GetExpeditionStatus.Status? Status)
{
    /// <summary>The time until the party returns, in whole seconds.</summary>
    public TimeSpan Rest => Status is null ? TimeSpan.Zero
        : TimeSpan.FromSeconds(Math.Ceiling((Status.completeTime - ClientData.ServerNow).TotalSeconds));

    public bool IsFree => Status is null;

    /// <summary>Whether the party has returned, or can be called home.</summary>
    public bool IsBack => Status is not null && (Rest <= TimeSpan.Zero || CanBeCalledHome);

    /// <summary>Whether the errand is over while the party is still away. It can be called home, but will hardly succeed then.</summary>
    public bool CanBeCalledHome => Rest > TimeSpan.Zero && !Row.IsInTime();

    /// <summary>The progress of the party, from 0 to 1. Its members can shorten the way.</summary>
    public float Done => 1 - (float)(Rest.TotalSeconds / Math.Max(1, Row.SecondsFor(Session.Expeditions.PartyOf(Status?.units ?? []))));
}
