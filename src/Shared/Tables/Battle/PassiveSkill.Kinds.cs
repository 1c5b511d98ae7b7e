namespace Vellmarch.Shared.Tables.Battle;

public sealed partial class PassiveSkill
{
    public enum TriggerTime
    {
        Intermission = 0,
        StartOfTurn = 1,
        Attacked = 2,
        Countering = 3,
        FatallyWounded = 4,
        KillingBlow = 5,
        UsingSkill = 6,
        InBattle = 7,
        UnitPresent = 8,
        AllyDead = 9,
        Existing = 10,
        IntermissionWhenBeDefender = 11,
        Healed = 12,
        SympathyReceiver = 13,
        SympathyProvider = 14,
        TriggerByServerOfTurn = 15,
        QuestInhibit = 16,
        UseInLegionWar = 17,
        EnemyDead = 18,
        Invalid = 19,
    }

    public enum Type
    {
        EquipSkill = 0,
        Property = 1,
        Element = 2,
        Buff = 3,
        Terrain = 4,
        Damage = 5,
        Special = 6,
        Classes = 7,
        Loot = 8,
        Morale = 9,
        Heal = 10,
        Counter = 11,
        Race = 12,
        UseSkillInLegion = 13,
        Cluster = 14,
        UnitID = 15,
        Invalid = 16,
    }

    public enum TypeEffect
    {
        Immune = 0,
        Increase = 1,
        Decrease = 2,
        Giving = 3,
        Other = 4,
        Invalid = 5,
    }

    /// <summary>The kinds of special effects, named by the first parameters of an effect.</summary>
    public enum Special
    {
        Any = -1,

        /// <summary>Counters come before the attack that caused them.</summary>
        Sente = 0,

        /// <summary>Counters do more damage.</summary>
        Reflexo = 1,

        /// <summary>A deadly attack leaves one point of health.</summary>
        ChildOfDestiny = 2,

        /// <summary>A kill gives another action.</summary>
        GodOfWar = 3,

        /// <summary>Bad buffs end sooner.</summary>
        Calm = 4,

        /// <summary>Enemies cannot join in an attack on this unit.</summary>
        Analysis = 5,

        /// <summary>Attacks against one gender change.</summary>
        Temptation = 6,

        /// <summary>No single attack takes more than a share of full health.</summary>
        TheWall = 7,

        /// <summary>More actions each turn.</summary>
        TimeBackTrack = 8,

        NoKnockBack = 9,

        /// <summary>A value never falls below a minimum.</summary>
        PropertyLowerBound = 10,
    }
}
