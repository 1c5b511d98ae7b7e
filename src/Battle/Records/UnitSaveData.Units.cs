using Vellmarch.Battle.Rules;

namespace Vellmarch.Battle;

public sealed partial class UnitSaveData
{
    /// <summary>Records the state of a unit. The battle adds its place and its owner.</summary>
    public static UnitSaveData Of(Unit unit) => new()
    {
        ID = unit.UnitID, HP = unit.HP, Lv = unit.Lv, gridPos = unit.gridPos, eularAngle = [0, unit.facing, 0], team = unit.Team,
        activated = unit.IsActived, activeTimes = unit.activeTimes, isDead = unit.isDead,
        isProp = unit.isProp, height = unit.isProp ? unit.rawHeight : 0,
        isBorrowed = unit.isBorrowed, aiType = unit.aiType, aiRandom = unit.aiRandom, initIdx = unit.initIdx, isSummoned = unit.isSummoned,
        changeCount = unit.changeCount, changeCDTime = unit.changeCDTime,
        ao = unit.aoOverride, ud = unit.udOverride, nameOverride = unit.nameOverride, wo = unit.weapon, to = unit.talent,
        miscFlag = unit.miscFlag, ownerUID = unit.ownerUID, UniqueBattleFieldID = unit.UniqueBattleFieldID,
        chasePoint = unit.chasePoint, supportBuffOn = unit.supportBuffOn, hadSupportBuff = unit.hadSupportBuff, isLeader = unit.isLeader,
        skillIDs = unit.Skills.ConvertAll(static one => new EquipSkillData { id = one.skill.id, num = one.Num, lv = one.Lv }),
        mapSkillCoolDown = [.. unit.mapSkillCoolDown.All],
        buffs = unit.buffs.ConvertAll(EquippedBuffData.Of),
        temperament = [.. unit.temperament],
        sympathy = unit.sympathy,
        progress = new Progress
        {
            lastGridPos = unit.lastGridPos, isMoved = unit.IsMoved, hadAddChase = unit.hadAddChase, godOfWarCount = unit.godOfWarCount,
            mapSkillCastTime = [.. unit.mapSkillCastTime.All], placeBuffs = [.. unit.placeBuffsEffect],
            support = unit.Support.ToDictionary(static pair => (int)pair.Key, static pair => pair.Value),
        },
    };

    /// <summary>Creates a unit with its fixed properties; it is not set up yet.</summary>
    public Unit Make(BattleLogic rules) => new(rules)
    {
        UnitID = ID, HP = HP, Lv = Math.Max(1, Lv), gridPos = gridPos, lastGridPos = gridPos,
        facing = eularAngle is [_, var yaw, ..] ? yaw : team == (int)GameState.Turn.Enemy ? 180 : 0,
        Team = team, isProp = isProp, Height = height, isBorrowed = isBorrowed, aiType = aiType, aiRandom = aiRandom, initIdx = initIdx,
        isSummoned = isSummoned, aoOverride = ao, udOverride = ud, nameOverride = nameOverride ?? "", weapon = wo, talent = to,
        miscFlag = miscFlag,
        ownerUID = ownerUID, UniqueBattleFieldID = UniqueBattleFieldID, chasePoint = chasePoint, isLeader = isLeader, isDead = isDead,
        temperament = [.. temperament], sympathy = sympathy,
    };

    /// <summary>Gives a unit that has been set up the recorded buffs and cool-downs, and the buff its partner had offered.</summary>
    public void OverwriteUnit(Unit unit)
    {
        (unit.supportBuffOn, unit.hadSupportBuff, unit.changeCount) = (supportBuffOn, hadSupportBuff, changeCount);
        if (changeCDTime >= 0)
            unit.changeCDTime = changeCDTime;
        foreach (SkillCount count in mapSkillCoolDown)
            unit.mapSkillCoolDown[count.skill_id] = count.Value;
        foreach (EquippedBuffData buff in buffs)
        {
            // In recorded order: refreshed buffs keep their place in the list, so it cannot be restored from their times.
            if (unit.Rules.Tables.GetBuff(buff.id) is { } row)
                unit.buffs.Add(buff.Make(row));
        }
        unit.AllBuffCachedValueNeedUpdate();
        if (progress is null)
            return;
        (unit.lastGridPos, unit.IsMoved, unit.activeTimes) = (progress.lastGridPos, progress.isMoved, activeTimes);
        (unit.hadAddChase, unit.godOfWarCount) = (progress.hadAddChase, progress.godOfWarCount);
        unit.BypassSetIsActived(activated);
        foreach (SkillCount count in progress.mapSkillCastTime)
            unit.mapSkillCastTime[count.skill_id] = count.Value;
        unit.placeBuffsEffect.UnionWith(progress.placeBuffs);
    }
}
