namespace Vellmarch.Shared.Account;

/// <summary>Somebody asks to become a player's friend.</summary>
public sealed class InvitationObject
{
    public string? message { get; set; }

    /// <summary>Who asks.</summary>
    public string? owner { get; set; }

    public string? target { get; set; }
    public string? objectId { get; set; }
    public string? createdAt { get; set; }
    public string? updatedAt { get; set; }
}
