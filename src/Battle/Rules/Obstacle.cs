namespace Vellmarch.Battle.Rules;

/// <summary>What keeps a unit from using a skill.</summary>
public enum Obstacle
{
    None = 0,
    UsedUp = 1,

    /// <summary>A buff or a song bans it.</summary>
    Banned = 2,
    Resting = 3,

    /// <summary>It was used as often this turn as it can be.</summary>
    CastLimit = 4,
    Morale = 5,

    /// <summary>The player is not devoted enough to the unit.</summary>
    Devotion = 6,
    Items = 7,
}
