namespace Vellmarch.Shared.Tables.Battle;

public sealed partial class Skill
{
    /// <summary>What kind of craft a skill is. content/Skills.md lists all kinds, uses and shapes for makers.</summary>
    public enum Type
    {
        // These three are only filters for groups of the types below.
        PhysicalDamage = -3,
        MagicDamage = -2,
        All = -1,

        /// <summary>"Plain": everybody can learn these.</summary>
        Common = 0,

        /// <summary>"Blade Craft".</summary>
        BattleTech = 1,

        /// <summary>"Spear Craft".</summary>
        SpearTech = 2,

        /// <summary>"Archery": goes by attack, and over heights and obstacles.</summary>
        Archery = 3,

        /// <summary>"Lamp Magic". This and all other magic cannot be blocked or answered, and is never critical.</summary>
        BlackMagic = 4,

        /// <summary>"Mending".</summary>
        WhiteMagic = 5,

        /// <summary>Gives its buffs to a whole side while it is sung.</summary>
        Song = 6,

        /// <summary>"Common Sense": help without health.</summary>
        Tactical = 7,

        /// <summary>"Soft Steps".</summary>
        Sneak = 8,

        /// <summary>"Great Magic".</summary>
        UltimateMagic = 9,

        /// <summary>"Tinkering": as strong as its user's magic, but can be blocked.</summary>
        Alchemy = 10,

        /// <summary>"Fist Craft".</summary>
        Martial = 11,

        /// <summary>"Blade Lore".</summary>
        SwordUpanishad = 12,

        /// <summary>"Calling": puts the unit that stands for its power onto a free cell.</summary>
        Summon = 13,

        /// <summary>"Ground Work": lays a zone, whose row has its reach and shape.</summary>
        BuffZone = 14,
    }

    /// <summary>What a skill is for, added up.</summary>
    [Flags]
    public enum Usage
    {
        None = 0,

        /// <summary>Can be aimed at foes.</summary>
        Enemy = 1,

        /// <summary>Can be aimed at friends, and at its user.</summary>
        Teammate = 2,

        Heal = 4,
        Damage = 8,

        /// <summary>Gives good buffs.</summary>
        Buff = 16,

        /// <summary>Gives bad buffs.</summary>
        Debuff = 32,

        /// <summary>Whoever is hit falls.</summary>
        ProbDeath = 64,

        /// <summary>Takes all bad buffs away.</summary>
        ClearDebuff = 128,

        /// <summary>Does nothing by itself: a minus before a buff takes it away.</summary>
        ClearBuff = 256,

        /// <summary>Costs its user health, as <see cref="extra"/> says.</summary>
        UseHP = 512,
    }

    /// <summary>Which cells a skill hits. Sizes are its effected range, lengths its range.</summary>
    public enum AttackPattern
    {
        /// <summary>One unit; for ground skills, one cell.</summary>
        Circle = 0,

        /// <summary>A straight line from the user; from size 2 on, three cells wide and more.</summary>
        LineAE = 1,

        /// <summary>Everything within some steps of the target.</summary>
        BombAE = 2,

        /// <summary>Everything in reach around the user.</summary>
        FlashAE = 3,

        /// <summary>The target and the cells on both sides of it, as seen by the user.</summary>
        ExtendAE = 4,

        /// <summary>A slanting cross around the target.</summary>
        BombXAE = 5,

        /// <summary>Three lines from the user: straight on, and slanting to both sides.</summary>
        LineVAE = 6,

        /// <summary>An upright cross around the target.</summary>
        BombCrossAE = 7,

        /// <summary>A square around the target.</summary>
        BombSquareAE = 8,

        /// <summary>A slanting line from the user.</summary>
        SlashAE = 9,
    }

    /// <summary>The computer player's uses for the skill, and its priority.</summary>
    [Flags]
    public enum SkillBehaviour
    {
        All = -1,
        None = 0,
        Offense = 1,
        ToEnemy = 2,
        ToTeammate = 4,
        Support = 6,
        Priority1 = 8,
        Priority2 = 16,
        Priority3 = 32,
        Priority4 = 64,
        Priority5 = 128,
        Heal = 256,
        Summon = 512,
        Song = 1024,
    }

    public enum AffectType
    {
        None = -1,
        buff = 0,
        sbuff = 1,
        both = 2,
    }

    public enum PropertyAdditionType
    {
        None = 0,
        Self = 1,
        Enemy = 2,
    }

    /// <summary>Conditions that take the place of a buff id or a property, in stacks and switch skills.</summary>
    public static class Condition
    {
        public const int Gender = 9994;
        public const int Cluster = 9995;
        public const int Race = 9996;
        public const int Element = 9997;
        public const int Side = 9998;
        public const int ChasePoints = 9999;
    }
}
