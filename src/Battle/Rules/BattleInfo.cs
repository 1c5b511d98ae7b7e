using Vellmarch.Shared.Tables.Battle;

namespace Vellmarch.Battle.Rules;

/// <summary>The result of one hit, real or previewed.</summary>
public sealed class BattleInfo
{
    public enum BattleResult
    {
        NoDamage = 0,
        Damage = 1,
        Flee = 2,
        Block = 3,
        Heal = 4,
        Immune = 5,
        Counter = 6,
        SpecialCounter = 7,
        Knockback = 8,
        Assault = 9,
        SuddenDeath = 10,
        Song = 11,
        AssaultAndKnock = 12,
    }

    public enum BuffStatus
    {
        NoBuff = 0,
        Buff = 1,
        DeBuff = 2,
        CancelBuff = 3,
    }

    /// <summary>The relation of the acting unit to the other one in element, class or height.</summary>
    public enum Relation
    {
        Balance = 0,
        Overcome = 1,
        Vulner = 2,
    }

    /// <summary>Which unit moves first when a hit moves units.</summary>
    public enum TriggerOrder
    {
        Same = 0,
        Self = 1,
        Target = 2,
    }

    public BattleInfo() => Reset();

    public BattleResult Result { get; set; }

    public BuffStatus BuffResult { get; set; }

    /// <summary>Damage dealt; for the result Heal, health given back.</summary>
    public int Damage { get; set; }

    /// <summary>Whether the damage heals the acting unit.</summary>
    public bool isLifeSteal { get; set; }

    public bool IsCriticalHit { get; set; }

    public bool IsCombo { get; set; }

    public Relation ElementResult { get; set; }

    public Relation ClassesResult { get; set; }

    public Relation TerrainResult { get; set; }

    /// <summary>Cells that the target is pushed.</summary>
    public int targetMove { get; set; }

    /// <summary>Cells that the acting unit advances.</summary>
    public int selfMove { get; set; }

    public TriggerOrder moveOrder { get; set; }

    public int OwnMorale { get; set; }

    public int TargetMorale { get; set; }

    public int TargetChasePoint { get; set; }

    /// <summary>The target's partner may chase the attack; decided while the hit is played.</summary>
    public bool TargetNeedChase { get; set; }

    /// <summary>The passive skill of the acting unit that took part last; 0 for none.</summary>
    public int APassiveSkillId { get; set; }

    /// <summary>The target's passive skill that took part last; 0 for none.</summary>
    public int BPassiveSkillId { get; set; }

    public int SubjectUnitUniqueID { get; set; }

    public int SubjectUnitIdx { get; set; }

    public int ObjectUnitUniqueID { get; set; }

    public int ObjectUnitIdx { get; set; }

    /// <summary>An effect to show besides those of the skill.</summary>
    public string extraFXName { get; set; } = "";

    /// <summary>Damage that a buff of the target returns.</summary>
    public int skillCounterValue { get; set; }

    public int skillCounterBuffID { get; set; }

    /// <summary>The skill that acted; a stack of buffs may have replaced the chosen one.</summary>
    public Skill? triggerSkill { get; set; }

    public int triggerSkillLV { get; set; }

    public bool isDealingDamage => IsHarm(Result);

    public bool isKnockback => Result is BattleResult.Knockback or BattleResult.AssaultAndKnock;

    public bool isAssult => Result is BattleResult.Assault or BattleResult.AssaultAndKnock;

    /// <summary>Whether allies may join in after this hit.</summary>
    public bool isComboable =>
        Result is BattleResult.Damage or BattleResult.Knockback or BattleResult.Assault or BattleResult.AssaultAndKnock;

    public bool isSuddenDeath => Result == BattleResult.SuddenDeath;

    /// <summary>Whether a hit with this result takes health.</summary>
    public static bool IsHarm(BattleResult result) => result is BattleResult.Damage or BattleResult.Counter or BattleResult.SpecialCounter
        or BattleResult.Knockback or BattleResult.Assault or BattleResult.SuddenDeath or BattleResult.AssaultAndKnock;

    /// <summary>Clears the record, so that thousands of previews can share one.</summary>
    public void Reset()
    {
        Result = BattleResult.Damage;
        BuffResult = BuffStatus.NoBuff;
        Damage = 0;
        isLifeSteal = IsCriticalHit = IsCombo = TargetNeedChase = false;
        ElementResult = ClassesResult = TerrainResult = Relation.Balance;
        targetMove = selfMove = 0;
        moveOrder = TriggerOrder.Same;
        OwnMorale = 1;
        TargetMorale = TargetChasePoint = 0;
        APassiveSkillId = BPassiveSkillId = 0;
        SubjectUnitUniqueID = SubjectUnitIdx = ObjectUnitUniqueID = ObjectUnitIdx = -1;
        extraFXName = "";
        skillCounterValue = 0;
        skillCounterBuffID = -1;
        triggerSkill = null;
        triggerSkillLV = -1;
    }
}
