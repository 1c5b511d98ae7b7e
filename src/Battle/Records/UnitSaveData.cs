using Vellmarch.Battle.Rules;
using Vellmarch.Shared;
using Vellmarch.Shared.Account;
using Vellmarch.Shared.Tables;
using Vellmarch.Shared.Tables.Battle;

namespace Vellmarch.Battle;

/// <summary>
/// One unit as a plain record: its equipment before a battle, its state in a saved battle, and both between two waves. A new record stands
/// for a unit in full health that its kind and level describe completely.
/// </summary>
public sealed partial class UnitSaveData
{
    /// <summary>The id of the kind.</summary>
    public int ID { get; set; }

    /// <summary>The health; -1 for full.</summary>
    public int HP { get; set; } = -1;

    public int Lv { get; set; }

    public Point gridPos { get; set; }

    /// <summary>The direction it faces; empty for the default of its side.</summary>
    public float[] eularAngle { get; set; } = [];

    /// <summary>The side, a <see cref="GameState.Turn"/>.</summary>
    public int team { get; set; }

    public bool activated { get; set; }
    public int activeTimes { get; set; }
    public bool isDead { get; set; }
    public bool isProp { get; set; }

    /// <summary>What a prop adds to the height of its cell.</summary>
    public float height { get; set; }

    public bool isBorrowed { get; set; }
    public AIType aiType { get; set; }
    public bool aiRandom { get; set; }

    /// <summary>The number by which orders name the unit; the battle assigns it on arrival.</summary>
    public int initIdx { get; set; }

    public bool isSummoned { get; set; }
    public int changeCount { get; set; }
    public int changeCDTime { get; set; } = -1;

    /// <summary>The look of another player's own figure.</summary>
    public AvatarObject? ao { get; set; }

    /// <summary>Values that the quest sets in place of the unit's own.</summary>
    public UnitOverride? ud { get; set; }

    public string? nameOverride { get; set; }
    public WeaponObject? wo { get; set; }

    /// <summary>Its owner's devotion to it.</summary>
    public Talent? to { get; set; }

    public Unit.MiscFlag miscFlag { get; set; }

    /// <summary>The player it belongs to; see <see cref="IsAI"/>.</summary>
    public string? ownerUID { get; set; }

    /// <summary>The battle id, used in all events. 0: the battle assigns it.</summary>
    public int UniqueBattleFieldID { get; set; }

    public int chasePoint { get; set; } = -1;
    public bool supportBuffOn { get; set; }
    public bool hadSupportBuff { get; set; }
    public bool isLeader { get; set; }

    /// <summary>The equipped skills; without any, the unit has those of its kind. The weapon's skill is always added.</summary>
    public List<EquipSkillData> skillIDs { get; set; } = [];

    public List<SkillCount> mapSkillCoolDown { get; set; } = [];
    public List<EquippedBuffData> buffs { get; set; } = [];

    // Further data that the unit has from its owner.

    /// <summary>The notes that the unit is tuned to.</summary>
    public List<musicNote> temperament { get; set; } = [];

    /// <summary>The bonuses from its owner's sympathy, by <see cref="Property"/>.</summary>
    public Dictionary<int, int> sympathy { get; set; } = [];

    // Where the unit is, and its links to others by their index in the same list; -1 for none.

    public Whereabouts where { get; set; }

    /// <summary>The partner behind it.</summary>
    public int supporter { get; set; } = -1;

    /// <summary>The form that it turned into, kept for the next change.</summary>
    public int changed { get; set; } = -1;

    /// <summary>For <see cref="Whereabouts.Coming"/>: the turn of arrival, and the turns until another one like it arrives.</summary>
    public int turn { get; set; }

    public int rec { get; set; } = -1;

    /// <summary>The side with whose turn it arrives; null for its own.</summary>
    public GameState.Turn? arrivesWith { get; set; }

    /// <summary>The unit's state in the middle of a battle, as far as it does not follow from the rest.</summary>
    public Progress? progress { get; set; }

    /// <summary>Whether the computer leads the unit.</summary>
    public bool IsAI() => string.IsNullOrEmpty(ownerUID) || ownerUID == Unit.ComputerOwner;

    /// <summary>
    /// A copy that can be changed without affecting the original. Lists are shared, so replace them instead of changing them.
    /// </summary>
    public UnitSaveData Copy() => (UnitSaveData)MemberwiseClone();

    public enum Whereabouts
    {
        Field = 0,
        Fallen = 1,

        /// <summary>Behind another unit, as its partner.</summary>
        Behind = 2,

        /// <summary>Replaced on the field by another form.</summary>
        Before = 3,

        /// <summary>A form that is kept for the next change.</summary>
        Kept = 4,

        /// <summary>Not on the field yet.</summary>
        Coming = 5,
    }

    public sealed class EquipSkillData
    {
        public int id { get; set; } = -1;

        /// <summary>Uses left; <see cref="EquipSkill.Unlimited"/> for a skill that is never used up.</summary>
        public int num { get; set; } = -1;

        /// <summary>The level; <see cref="EquipSkill.Unlearned"/> for the one its owner has learned.</summary>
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
        /// <summary>The cell where the current action began.</summary>
        public Point lastGridPos { get; set; }

        public bool isMoved { get; set; }
        public bool hadAddChase { get; set; }
        public int godOfWarCount { get; set; }
        public List<SkillCount> mapSkillCastTime { get; set; } = [];

        /// <summary>Buffs from the ground.</summary>
        public List<int> placeBuffs { get; set; } = [];

        /// <summary>Property bonuses from the partner when the unit was set up, by <see cref="Property"/>.</summary>
        public Dictionary<int, int> support { get; set; } = [];
    }
}
