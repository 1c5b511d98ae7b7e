namespace Vellmarch.Battle.Rules;

/// <summary>How a hit came about.</summary>
[Flags]
public enum HitFlags
{
    None = 0,

    /// <summary>A counter to another hit.</summary>
    Counter = 1,

    /// <summary>The hit cannot be countered: it is not the first of its action, or one of the fixed follow-ups.</summary>
    CannotCounter = 2,

    /// <summary>A joint attack of an ally.</summary>
    Combo = 4,

    /// <summary>A partner attacks for the unit in front of it.</summary>
    Chase = 8,
}
