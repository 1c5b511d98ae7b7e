namespace Vellmarch.Battle.Rules;

/// <summary>The preferred role of a unit in a fight.</summary>
[Flags]
public enum BehaviourType
{
    Offense = 0,

    /// <summary>Stands beside allies.</summary>
    Defense = 1,

    DamageDealer = 2,
    Hybird = 4,
    Supporter = 8,
    Special = DamageDealer | Supporter,

    /// <summary>Stays where it is.</summary>
    Idle = 16,
}
