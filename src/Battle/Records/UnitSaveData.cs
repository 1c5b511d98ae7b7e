using Vellmarch.Battle.Rules;
using Vellmarch.Shared;
using Vellmarch.Shared.Account;
using Vellmarch.Shared.Tables;
using Vellmarch.Shared.Tables.Battle;

namespace Vellmarch.Battle;

/// <summary>
/// One unit as a plain record: before a battle what it brings along, in a saved battle how it is doing, and between two waves both.
/// A new one stands for a unit in full health that its kind and level describe completely.
/// </summary>
public sealed partial class UnitSaveData
{
    /// <summary>The kind.</summary>
    public int ID { get; set; }

    /// <summary>-1: all of it.</summary>
    public int HP { get; set; } = -1;

    public int Lv { get; set; }

    public Point gridPos { get; set; }

    /// <summary>Where it looks; empty to leave that to the side it is on.</summary>
    public float[] eularAngle { get; set; } = [];

    /// <summary>The side, a <see cref="GameState.Turn"/>.</summary>
    public int team { get; set; }

    public bool activated { get; set; }
    public int activeTimes { get; set; }
    public bool isDead { get; set; }
    public bool isProp { get; set; }

    /// <summary>What a thing adds to the height of its cell.</summary>
    public float height { get; set; }

    public bool isBorrowed { get; set; }
    public AIType aiType { get; set; }
    public bool aiRandom { get; set; }

    /// <summary>The number by which orders name the unit; a battle gives it one when it comes.</summary>
    public int initIdx { get; set; }

    public bool isSummoned { get; set; }
    public int changeCount { get; set; }
    public int changeCDTime { get; set; } = -1;

    /// <summary>The look of another player's own figure.</summary>
    public AvatarObject? ao { get; set; }

    /// <summary>Values that the quest gives it in place of its own.</summary>
    public UnitOverride? ud { get; set; }

    public string? nameOverride { get; set; }
    public WeaponObject? wo { get; set; }

    /// <summary>Its owner's devotion to it.</summary>
    public Talent? to { get; set; }

    public Unit.MiscFlag miscFlag { get; set; }

    /// <summary>The player it belongs to; see <see cref="IsAI"/>.</summary>
    public string? ownerUID { get; set; }

    /// <summary>Names it in all that happens. 0: the battle gives it one.</summary>
    public int UniqueBattleFieldID { get; set; }

    public int chasePoint { get; set; } = -1;
    public bool supportBuffOn { get; set; }
    public bool hadSupportBuff { get; set; }
    public bool isLeader { get; set; }

    /// <summary>Without any, the unit has the skills of its kind. That of its weapon always comes on top.</summary>
    public List<EquipSkillData> skillIDs { get; set; } = [];

    public List<SkillCount> mapSkillCoolDown { get; set; } = [];
    public List<EquippedBuffData> buffs { get; set; } = [];

    // Further things that the unit has from its owner.

    /// <summary>What it is tuned to.</summary>
    public List<musicNote> temperament { get; set; } = [];

    /// <summary>What it feels of its owner's sympathy, by <see cref="Property"/>.</summary>
    public Dictionary<int, int> sympathy { get; set; } = [];

    // Where it is, and whom it belongs to. Others are named by their place in the same list; -1 for none.

    public Whereabouts where { get; set; }

    /// <summary>The partner behind it.</summary>
    public int supporter { get; set; } = -1;

    /// <summary>The form that it turned into and keeps for the next time.</summary>
    public int changed { get; set; } = -1;

    /// <summary>For <see cref="Whereabouts.Coming"/>: the turn, and the turns after which another one like it comes.</summary>
    public int turn { get; set; }

    public int rec { get; set; } = -1;

    /// <summary>How the unit stands in the middle of a battle, as far as that does not follow from the rest.</summary>
    public Progress? progress { get; set; }

    /// <summary>The computer leads it.</summary>
    public bool IsAI() => string.IsNullOrEmpty(ownerUID) || ownerUID == Unit.ComputerOwner;

    /// <summary>For a change that the original is not to see. Lists are shared, so they can only be replaced.</summary>
    public UnitSaveData Copy() => (UnitSaveData)MemberwiseClone();

    public enum Whereabouts
    {
        Field = 0,
        Fallen = 1,

        /// <summary>Behind another unit, as its partner.</summary>
        Behind = 2,

        /// <summary>Another form stands in its place.</summary>
        Before = 3,

        /// <summary>A form that is kept for the next change.</summary>
        Kept = 4,

        /// <summary>Not here yet.</summary>
        Coming = 5,
    }

    public sealed class EquipSkillData
    {
        public int id { get; set; } = -1;

        /// <summary>Uses left; <see cref="EquipSkill.Unlimited"/> for a skill that is never used up.</summary>
        public int num { get; set; } = -1;

        /// <summary><see cref="EquipSkill.Unlearned"/>: as its owner has learned it.</summary>
        public int lv { get; set; } = EquipSkill.Unlearned;
    }

    public sealed class EquippedBuffData
    {
        public int id { get; set; }
        public int hpEffectValue { get; set; }
        public int activationTurn { get; set; }
        public int timesUsed { get; set; }
        public long applyTime { get; set; }
        public int UniqueBattleFieldIDFrom { get; set; }
        public int PassiveSkillIDFrom { get; set; } = EquippedBuff.NoSource;
        public int ComponentIndexFrom { get; set; } = EquippedBuff.NoSource;

        public static EquippedBuffData Of(EquippedBuff buff) => new()
        {
            id = buff.id, hpEffectValue = buff.hpEffectValue, activationTurn = buff.activationTurn,
            timesUsed = buff.timesUsed, applyTime = buff.applyTime, UniqueBattleFieldIDFrom = buff.UniqueBattleFieldIDFrom,
            PassiveSkillIDFrom = buff.PassiveSkillIDFrom, ComponentIndexFrom = buff.ComponentIndexFrom,
        };

        public EquippedBuff Make(Buff row) => new(row)
        {
            hpEffectValue = hpEffectValue, activationTurn = activationTurn, timesUsed = timesUsed, applyTime = applyTime,
            UniqueBattleFieldIDFrom = UniqueBattleFieldIDFrom, PassiveSkillIDFrom = PassiveSkillIDFrom,
            ComponentIndexFrom = ComponentIndexFrom,
        };
    }

    public sealed class Progress
    {
        /// <summary>Where the current action began.</summary>
        public Point lastGridPos { get; set; }

        public bool isMoved { get; set; }
        public bool hadAddChase { get; set; }
        public int godOfWarCount { get; set; }
        public List<SkillCount> mapSkillCastTime { get; set; } = [];

        /// <summary>Buffs from the ground.</summary>
        public List<int> placeBuffs { get; set; } = [];

        /// <summary>What the partner lent when the unit was made ready, by <see cref="Property"/>.</summary>
        public Dictionary<int, int> support { get; set; } = [];
    }
}
