namespace Vellmarch.Battle.Rules;

/// <summary>The manner in which the computer plays a unit.</summary>
public enum AIType
{
    /// <summary>Goes where it does most damage.</summary>
    Aggresive = 0,

    /// <summary>Waits until an enemy comes near.</summary>
    Passive = 1,

    /// <summary>Walks to the goals of its side.</summary>
    Driven = 2,

    HealerAttack = 3,
    HealerDefense = 4,
    SkillByHPRate = 5,

    /// <summary>Avoids cells that many enemies reach.</summary>
    EscapeCombo = 6,

    /// <summary>Uses each skill as it is meant.</summary>
    SkillBySkillType = 7,

    ForAutoPlay = 99,
}
