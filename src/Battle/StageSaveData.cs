using Vellmarch.Battle.Rules;
using Vellmarch.Shared;
using Vellmarch.Shared.Account;
using Vellmarch.Shared.Tables;

namespace Vellmarch.Battle;

/// <summary>A battle between two orders, as plain records.</summary>
public sealed class StageSaveData
{
    public StageSettings settings { get; set; } = new();
    public int TurnCount { get; set; }
    public GameState.Turn CurrentTurn { get; set; }
    public int playerActionRemain { get; set; }
    public List<UnitSaveData> Units { get; set; } = [];
    public List<UnitSaveData> DeadUnits { get; set; } = [];

    /// <summary>The forms that changed units have left, each list with the latest last.</summary>
    public List<List<UnitSaveData>> BeforeUnits { get; set; } = [];
    public List<CommitMidBattleEffect> serverEffects { get; set; } = [];
    public List<ZoneBuffObject> ZoneBuffs { get; set; } = [];
    public int[] Morales { get; set; } = [];
    public AliveSongSave? AliveTactics { get; set; }
    public int numNonEnemyDeath { get; set; }
    public int randomIndex { get; set; }
    public int unitHeadCount { get; set; }
    public long buffClock { get; set; }
    public bool isOver { get; set; }
    public bool hasWon { get; set; }

    public sealed class AliveSongSave
    {
        public int SongSkill { get; set; } = -1;
        public int singer { get; set; }
        public Point UseUnitPoint { get; set; }
        public int ActiveTurn { get; set; } = -1;
    }

    public sealed class ZoneBuffObject
    {
        public int buffId { get; set; }
        public Point middle { get; set; }
        public int during { get; set; }
        public List<Point> cells { get; set; } = [];
    }
}

public sealed class UnitSaveData
{
    public int ID { get; set; }
    public int HP { get; set; }
    public int MaxHP { get; set; }
    public int Lv { get; set; }
    public Point gridPos { get; set; }
    public Point lastGridPos { get; set; }
    public int team { get; set; }
    public bool activated { get; set; }
    public int activeTimes { get; set; }
    public bool isMoved { get; set; }
    public bool isDead { get; set; }
    public bool isProp { get; set; }
    public int initIdx { get; set; }
    public bool isSummoned { get; set; }
    public bool isLeader { get; set; }
    public int changeCDTime { get; set; }
    public int changeCount { get; set; }
    public UnitChangeData? revertChange { get; set; }

    /// <summary>The other form, while it is not on the field.</summary>
    public UnitSaveData? changed { get; set; }
    public WeaponObject? wo { get; set; }
    public Talent? to { get; set; }
    public string? ownerUID { get; set; }
    public int UniqueBattleFieldID { get; set; }
    public int chasePoint { get; set; }
    public bool hadAddChase { get; set; }
    public int godOfWarCount { get; set; }
    public UnitSaveData? supporter { get; set; }
    public Dictionary<int, int> support { get; set; } = [];
    public bool supportBuffOn { get; set; }
    public bool hadSupportBuff { get; set; }
    public List<EquipSkillData> skillIDs { get; set; } = [];
    public List<SkillCount> mapSkillCoolDown { get; set; } = [];
    public List<SkillCount> mapSkillCastTime { get; set; } = [];
    public List<EquippedBuffData> buffs { get; set; } = [];
    public List<int> placeBuffs { get; set; } = [];
    public List<int> normalBuffs { get; set; } = [];

    public sealed class EquipSkillData
    {
        public int id { get; set; } = -1;
        public int num { get; set; } = -1;
        public int lv { get; set; } = -2;
    }

    public sealed class EquippedBuffData
    {
        public int id { get; set; }
        public int hpEffectValue { get; set; }
        public int activationTurn { get; set; }
        public int timesUsed { get; set; }
        public long applyTime { get; set; }
        public int UniqueBattleFieldIDFrom { get; set; }
        public int PassiveSkillIDFrom { get; set; }
        public int ComponentIndexFrom { get; set; }
    }

    public static UnitSaveData Of(Unit unit) => new()
    {
        ID = unit.UnitID, HP = unit.HP, MaxHP = unit.MaxHP, Lv = unit.Lv, gridPos = unit.gridPos, lastGridPos = unit.lastGridPos, team = unit.Team,
        activated = unit.IsActived, activeTimes = unit.activeTimes, isMoved = unit.IsMoved, isDead = unit.isDead, isProp = unit.isProp,
        initIdx = unit.initIdx, isSummoned = unit.isSummoned, isLeader = unit.isLeader, changeCDTime = unit.changeCDTime, changeCount = unit.changeCount, revertChange = unit._revertChange,
        changed = unit.ChangedUnit is { } form && !unit.Battle.Stage.BeforeUnits.Values.Any(forms => forms.Contains(unit)) ? Of(form) : null, wo = unit.weapon,
        to = unit.talent, ownerUID = unit.ownerUID, UniqueBattleFieldID = unit.UniqueBattleFieldID, chasePoint = unit.chasePoint,
        hadAddChase = unit.hadAddChase, godOfWarCount = unit.godOfWarCount,
        supporter = unit.supporterUnit is { } partner ? Of(partner) : null, supportBuffOn = unit.supportBuffOn, hadSupportBuff = unit.hadSupportBuff,
        support = unit.Support.ToDictionary(static pair => (int)pair.Key, static pair => pair.Value),
        skillIDs = [.. unit.Skills.Select(static one => new EquipSkillData { id = one.skill.id, num = one.Num, lv = one.Lv })],
        mapSkillCoolDown = [.. unit.mapSkillCoolDown.All],
        mapSkillCastTime = [.. unit.mapSkillCastTime.All],
        buffs = [.. unit.buffs.Select(static buff => new EquippedBuffData
        {
            id = buff.id, hpEffectValue = buff.hpEffectValue, activationTurn = buff.activationTurn, timesUsed = buff.timesUsed, applyTime = buff.applyTime,
            UniqueBattleFieldIDFrom = buff.UniqueBattleFieldIDFrom, PassiveSkillIDFrom = buff.PassiveSkillIDFrom, ComponentIndexFrom = buff.ComponentIndexFrom,
        })],
        placeBuffs = [.. unit.placeBuffsEffect],
        normalBuffs = [.. unit.normalBuffsEffect],
    };

    /// <summary>The unit again; the battle must be one that is being resumed, so that nothing rolls.</summary>
    public Unit Make(BattleLogic rules)
    {
        var unit = new Unit(rules)
        {
            UnitID = ID, Lv = Lv, gridPos = gridPos, lastGridPos = lastGridPos, Team = team, isProp = isProp, initIdx = initIdx, isSummoned = isSummoned,
            isLeader = isLeader, ownerUID = ownerUID, UniqueBattleFieldID = UniqueBattleFieldID, weapon = wo, talent = to, isDead = isDead,
        };
        if (supporter is not null)
        {
            unit.supporterUnit = supporter.Make(rules);
            unit.supporterUnit.frontUnit = unit;
        }

        foreach (var (property, value) in support)
            unit.Support[(Vellmarch.Shared.Tables.Battle.Property)property] = value;
        unit.InitUnit(true);
        (unit.supportBuffOn, unit.hadSupportBuff) = (supportBuffOn, hadSupportBuff);
        (unit.HP, unit.MaxHP, unit.activeTimes, unit.IsMoved) = (HP, MaxHP, activeTimes, isMoved);
        (unit.changeCDTime, unit.chasePoint, unit.hadAddChase, unit.godOfWarCount) = (changeCDTime, chasePoint, hadAddChase, godOfWarCount);
        unit.BypassSetIsActived(activated);
        (unit.changeCount, unit._revertChange, unit.ChangedUnit) = (changeCount, revertChange, changed?.Make(rules));
        foreach (var one in skillIDs)
        {
            if (rules.Tables.GetSkill(one.id) is { } skill)
                unit.Skills.Add(new EquipSkill(skill, one.num, one.lv));
        }

        foreach (var count in mapSkillCoolDown)
            unit.mapSkillCoolDown[count.skill_id] = count.Value;
        foreach (var count in mapSkillCastTime)
            unit.mapSkillCastTime[count.skill_id] = count.Value;
        foreach (var buff in buffs)
        {
            // As they stood: refreshed buffs keep their place in the list, so it cannot be found again by their times.
            if (rules.Tables.GetBuff(buff.id) is { } row)
                unit.buffs.Add(new EquippedBuff(row)
                {
                    hpEffectValue = buff.hpEffectValue, activationTurn = buff.activationTurn, timesUsed = buff.timesUsed, applyTime = buff.applyTime,
                    UniqueBattleFieldIDFrom = buff.UniqueBattleFieldIDFrom, PassiveSkillIDFrom = buff.PassiveSkillIDFrom, ComponentIndexFrom = buff.ComponentIndexFrom,
                });
        }

        unit.AllBuffCachedValueNeedUpdate();
        unit.placeBuffsEffect.UnionWith(placeBuffs);
        unit.normalBuffsEffect.UnionWith(normalBuffs);
        return unit;
    }
}
