using Vellmarch.Session.Data;
using Vellmarch.Shared.Requests;
using Vellmarch.Shared.Tables;

namespace Vellmarch.Client.Lobby.Expeditions;

/// <summary>An errand as the list shows it.</summary>
/// <param name="Status">Who is on the way, and until when; null for an errand that nobody runs.</param>
public sealed record Journey(ExpeditionInfoObject Row, GetExpeditionStatus.Status? Status)
{
    /// <summary>How long its party is still away.</summary>
    public TimeSpan Rest => Status is null ? TimeSpan.Zero : Status.completeTime - ClientData.ServerNow;

    public bool IsFree => Status is null;

    public bool IsBack => Status is not null && Rest <= TimeSpan.Zero;

    /// <summary>How much of the way is behind the party, from 0 to 1.</summary>
    public float Done => 1 - (float)(Rest.TotalSeconds / Math.Max(1, Row.expeditionTime));
}
