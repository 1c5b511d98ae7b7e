namespace Vellmarch.Shared.Tables.Battle;

/// <summary>All values of a unit that buffs, passive skills and skills can check or change.</summary>
public enum Property
{
    None = -5566,
    All = -1,
    HP = 0,
    MaxHP = 1,
    MOV = 2,
    Attack = 3,
    Deffence = 4,
    HitRate = 5,
    Dodge = 6,
    Critical = 7,
    Counter = 8,
    Block = 9,
    MagicPower = 10,
    Max = 11,
    Lv = 12,
    Rare = 13,

    // The values used in attacks; they are calculated from the plain ones above.
    SS_PAtk = 14,
    SS_PDef = 15,
    SS_MagAtk = 16,
    SS_MagDef = 17,
    SS_Heal = 18,
    SS_Recover = 19,
    SS_HitRate = 20,
    SS_DodgeRate = 21,
    SS_CriRate = 22,

    CounterRange = 90,
    CriRateFactor = 220,
    ChasePoint = 9999,
}

public enum Element
{
    Empty = -5566,
    All = -1,
    None = 0,
    Light = 1,
    Darkness = 2,
    Earth = 3,
    Water = 4,
    Fire = 5,
    Wind = 6,
}

public enum Faction
{
    Player = 0,
    Neutral = 1,
    Enemy = 2,
    Invalid = 3,
}

/// <summary>The kind of battle; passive effects can be limited to one.</summary>
public enum GameMode
{
    All = -1,
    MainQuest = 0,
    SideQuest = 1,
    PvP = 2,
    CoOp = 3,
    ServerAssigned = 4,
    Playback = 5,
    Recording = 6,
    Arena = 7,
    Legion = 8,
    Invalid = 9,
}

/// <summary>How an area spreads in a search for the cells that a move or a skill reaches.</summary>
[Flags]
public enum GridSelectionFlag
{
    Ordinary = 0,
    IgnoreGeoLimit = 1,
    IgnoreEnemy = 2,
    IncludeEndPoint = 4,
    ExcludeFriendly = 8,
    IsLine = 16,
    IsUnitBlockable = 32,
    IgnoreObstacle = 64,
    IsPropBlockable = 128,
    IsSlash = 256,
}
