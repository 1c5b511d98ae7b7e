namespace Vellmarch.Shared.Rules;

/// <summary>The lengths, in letters, of what players write, and the chat rooms.</summary>
public static class SocialLimits
{
    public const int Name = 6, Post = 60, FriendRequest = 30;

    /// <summary>The highest number of a chat room; the first is 1.</summary>
    public const int LastRoom = 999;
}
