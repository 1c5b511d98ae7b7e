namespace Vellmarch.Shared.Rules;

/// <summary>The lengths, in letters, of what players write, the chat rooms, and the guests of a player.</summary>
public static class SocialLimits
{
    public const int Name = 6, Post = 60, FriendRequest = 30, GiftCode = 12;

    /// <summary>What fields for a name take. It is more than fits, so that a long name is refused in words and not cut.</summary>
    public const int NameField = 15;

    /// <summary>The highest number of a chat room; the first is 1.</summary>
    public const int LastRoom = 999;

    /// <summary>The number of guests with a player's invitation code who bring gifts and are friends at once. Later ones ask.</summary>
    public const int WelcomeGuests = 10;
}
