namespace Vellmarch.Shared.Account;

/// <summary>The player's settings for push notifications.</summary>
public sealed class PushData
{
    public string? PushID;
    public bool isPushSetToServer;
    public bool isEnablePush;
}
