namespace Vellmarch.Shared.Account;

/// <summary>Whether and where a player wants to be reminded of the game.</summary>
public sealed class PushData
{
    public string? PushID;
    public bool isPushSetToServer;
    public bool isEnablePush;
}
