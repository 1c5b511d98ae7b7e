namespace Vellmarch.Shared.Account;

/// <summary>A friend request.</summary>
public sealed class InvitationObject
{
    public string? message { get; set; }

    /// <summary>The player who sent it.</summary>
    public string? owner { get; set; }

    public string? target { get; set; }
    public string? objectId { get; set; }
    public string? createdAt { get; set; }
    public string? updatedAt { get; set; }
}
