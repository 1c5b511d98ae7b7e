namespace Vellmarch.Shared.Tables.Battle;

public sealed partial class Skill
{
    public enum Type
    {
        // These three are only filters for groups of the types below.
        PhysicalDamage = -3,
        MagicDamage = -2,
        All = -1,

        Common = 0,
        BattleTech = 1,
        SpearTech = 2,
        Archery = 3,
        BlackMagic = 4,
        WhiteMagic = 5,
        Song = 6,
        Tactical = 7,
        Sneak = 8,
        UltimateMagic = 9,
        Alchemy = 10,
        Martial = 11,
        SwordUpanishad = 12,
        Summon = 13,
        BuffZone = 14,
    }

    [Flags]
    public enum Usage
    {
        None = 0,
        Enemy = 1,
        Teammate = 2,
        Heal = 4,
        Damage = 8,
        Buff = 16,
        Debuff = 32,
        ProbDeath = 64,
        ClearDebuff = 128,
        ClearBuff = 256,
        UseHP = 512,
    }

    public enum AttackPattern
    {
        Circle = 0,
        LineAE = 1,
        BombAE = 2,
        FlashAE = 3,
        ExtendAE = 4,
        BombXAE = 5,
        LineVAE = 6,
        BombCrossAE = 7,
        BombSquareAE = 8,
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
