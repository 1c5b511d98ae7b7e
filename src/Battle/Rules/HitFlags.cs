namespace Vellmarch.Battle.Rules;

/// <summary>How a hit came about.</summary>
[Flags]
public enum HitFlags
{
    None = 0,

    /// <summary>It answers another hit.</summary>
    Counter = 1,

    /// <summary>It cannot be answered: it is not the first of its action, or one of the fixed follow-ups.</summary>
    CannotCounter = 2,

    /// <summary>A friend joins in.</summary>
    Combo = 4,

    /// <summary>A partner strikes for the unit in front of it.</summary>
    Chase = 8,
}
