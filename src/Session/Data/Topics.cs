using Vellmarch.Engine;

namespace Vellmarch.Session.Data;

/// <summary>What the session tells of when it changes.</summary>
[Flags]
public enum Topic
{
    None = 0,

    /// <summary>The account's document has come anew.</summary>
    Account = 1,

    /// <summary>The player's figure or name.</summary>
    Figure = 2,

    /// <summary>The player has more or less of something.</summary>
    Goods = 4,

    /// <summary>Who is in a team, or which team is selected.</summary>
    Teams = 8,

    /// <summary>The action points, and each second until the next one.</summary>
    ActionPoints = 16,

    /// <summary>What the player has seen and chosen on this device.</summary>
    Flags = 32,

    /// <summary>What is on for everybody, with what it does to prices.</summary>
    Activities = 64,
}

/// <summary>Tells whoever shows something of the session that it has changed. Pages listen with <c>Follows</c>.</summary>
public static class Topics
{
    static Topics() => Loop.AddReset(static () => Changed = null);

    public static event Action<Topic>? Changed;

    internal static void Tell(Topic what) => Changed?.Invoke(what);
}
