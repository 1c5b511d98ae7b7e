using Vellmarch.Shared;
using Vellmarch.Shared.Rules;
using Vellmarch.Shared.Tables;
using Vellmarch.Shared.Tables.Battle;

namespace Vellmarch.Battle.Rules;

/// <summary>The skills that a unit may use now, and their costs.</summary>
public sealed partial class Unit
{
    private bool isComboSkillKnown;
    private EquipSkill? comboSkill;

    /// <summary>The skills in menu order: those of the kind, those that the player chose, that of the weapon.</summary>
    public List<EquipSkill> Skills { get; private set; } = [];

    /// <summary>The skill that a plain tap on an enemy uses.</summary>
    public EquipSkill? defAtkSkill { get; set; }

    /// <summary>Turns until each skill can be used again.</summary>
    public SkillCounts mapSkillCoolDown { get; } = new();

    /// <summary>How often each skill was used this turn.</summary>
    public SkillCounts mapSkillCastTime { get; } = new();

    /// <summary>An additional skill, paid with items, for units that the player is devoted to.</summary>
    public NaturalSkill? _naturalSkill { get; set; }

    /// <summary>The natural skill as it is used. It may have the number of an equipped one, and is still another.</summary>
    public EquipSkill? Gift { get; private set; }

    /// <summary>Extra actions that kills may still earn this turn; -1 for a unit that gets none.</summary>
    public int godOfWarCount { get; internal set; } = -1;

    /// <summary>Whether a kill has earned another action, so that the current one does not count.</summary>
    public bool godOfWarActivated { get; set; }

    /// <summary>The unit's skill that can be part of joint attacks, if it has one.</summary>
    public EquipSkill? ComboTrigger
    {
        get
        {
            if (!isComboSkillKnown)
            {
                comboSkill = Skills.Find(equipped => equipped.skill.CanTriggerCombo);
                isComboSkillKnown = true;
            }
            return comboSkill;
        }
    }

    public int GetSkillCDTime(int id) => mapSkillCoolDown[id];

    /// <summary>Adds to a cool-down or, with <paramref name="force"/>, sets it. It never falls below 0.</summary>
    public void SetSkillCDTime(int id, int time, bool force) =>
        mapSkillCoolDown[id] = Math.Max(0, force ? time : mapSkillCoolDown[id] + time);

    public int GetSkillCastTime(int id) => mapSkillCastTime[id];

    public void SetSkillCastTime(int id, int time, bool force) =>
        mapSkillCastTime[id] = force ? time : mapSkillCastTime[id] + time;

    public void ClearCastRestrictionsTimeAll() => mapSkillCastTime.Clear();

    public void ClearCDTimeAll()
    {
        mapSkillCoolDown.Clear();
        mapSkillCastTime.Clear();
        changeCDTime = 0;
    }

    /// <summary>Counts one turn for all cool-downs.</summary>
    public void ExcuteCD()
    {
        mapSkillCoolDown.Tick();
        changeCDTime = Math.Max(0, changeCDTime - 1);
    }

    public bool IsSkillCastRestriction(Skill skill) =>
        skill.CastRestrictions > 0 && GetSkillCastTime(skill.id) >= skill.CastRestrictions;

    /// <summary>Whether the computer player may not use the skill (again).</summary>
    public bool IsSkillAICastRestriction(Skill skill) =>
        skill.AICastRestrictions < 0 || (skill.AICastRestrictions > 0 && GetSkillCastTime(skill.id) >= skill.AICastRestrictions);

    public bool HasEnoaghMorale(Skill skill) => Battle.GetMorale(Team) >= skill.MoraleCost;

    /// <summary>Why the unit cannot use one of its skills now.</summary>
    public Obstacle WhyNot(EquipSkill equipped)
    {
        Skill skill = equipped.skill;
        if (!equipped.IsAvailable)
            return Obstacle.UsedUp;
        if (SkillIsBanned(skill))
            return Obstacle.Banned;
        if (GetSkillCDTime(skill.id) > 0)
            return Obstacle.Resting;
        if (IsSkillCastRestriction(skill))
            return Obstacle.CastLimit;
        if (!HasEnoaghMorale(skill))
            return Obstacle.Morale;
        return equipped.IsGift ? WhyNoGift() : Obstacle.None;
    }

    /// <summary>Whether the skill is ready and affordable. Bans by buffs are checked by <see cref="SkillIsBanned"/>.</summary>
    [FixedName]
    public bool CanSkillCast(Skill skill, bool isAI) =>
        GetSkillCDTime(skill.id) <= 0
        && !IsSkillCastRestriction(skill)
        && !(isAI && IsSkillAICastRestriction(skill))
        && HasEnoaghMorale(skill);

    public bool SkillIsBanned(Skill skill) => WhatBans(skill) is not null;

    /// <summary>The buff on the unit, or of the song on the field, that bans the skill.</summary>
    public Buff? WhatBans(Skill skill)
    {
        if (!buffSkillBanDic.TryGetValue(skill.id, out Buff? ban))
            buffSkillBanDic[skill.id] = ban = FindBan(skill);
        return ban ?? FindBanBySong(skill);
    }

    /// <summary>Counts a use of the skill and starts its cool-down: at the last use of the turn, or at once without a limit.</summary>
    public void CountSkillUse(Skill skill)
    {
        SetSkillCastTime(skill.id, 1, false);
        if (skill.CastRestrictions < 1 || IsSkillCastRestriction(skill))
            SetSkillCDTime(skill.id, skill.CDTime, false);
    }

    /// <summary>Spends one use of a skill; false when there is none left.</summary>
    public bool ConsumeSkill(int id)
    {
        if (FindSkill(id) is not { } used)
            return false;
        if (Arms?.skill == id || used.Num == EquipSkill.Unlimited)
            return true;
        if (used.Num < 1)
            return false;
        used.Num--;
        if (!DrawsFromStock)
            return true;
        ShareStock(id, Battle.ConsumeSkill(this, id));
        return true;
    }

    [FixedName]
    public bool CanUseNaturalSkill() => _naturalSkill is { skillID: >= 0 } && WhyNoGift() is Obstacle.None && !IsActived;

    /// <summary>Restores the extra actions that kills may earn.</summary>
    public void ResetGodOfWar() => godOfWarCount = passiveSkills.getSpecialEffect(PassiveSkill.Special.GodOfWar)?.power ?? -1;

    public bool CanTriggerGodOfWar() => godOfWarCount > 0;

    public void TriggerGodOfWar()
    {
        godOfWarActivated = true;
        godOfWarCount--;
    }

    private bool DrawsFromStock => !isBorrowed && (miscFlag & MiscFlag.OwnSkillStock) == 0;

    private Obstacle WhyNoGift()
    {
        if (!(talent?.devotionPoint >= DevotionTree.PointsForNature))
            return Obstacle.Devotion;
        return _naturalSkill is { } natural && !HasItems(natural.itemID, natural.itemNum) ? Obstacle.Items : Obstacle.None;
    }

    private Buff? FindBan(Skill skill)
    {
        foreach (EquippedBuff buff in buffs)
        {
            if (Bans(buff.Row, skill))
                return buff.Row;
        }
        return null;
    }

    private Buff? FindBanBySong(Skill skill)
    {
        if (!Battle.AliveTactics.Reaches(this))
            return null;
        foreach (int id in Battle.AliveTactics.SongSKill!.buffIDs)
        {
            if (Rules.Tables.GetBuff(id) is { } buff && Bans(buff, skill))
                return buff;
        }
        return null;
    }

    /// <summary>Whether nobody who has the buff can use the skill.</summary>
    public static bool Bans(Buff buff, Skill skill) =>
        buff.type == Buff.Type.InvalidateSkillType
        && (buff.invalidSkillType.Holds((int)skill.skillType) || buff.paramList.Holds(skill.id));

    private EquipSkill? FindSkill(int id)
    {
        foreach (EquipSkill equipped in Skills)
        {
            if (equipped.skill.id == id)
                return equipped;
        }
        return null;
    }

    private bool HasItems(int item, int number) => item < 0 || Battle.GetItemNum(this, item) >= number;

    /// <summary>
    /// Updates the uses left for the player's other units, which draw from the same stock: nobody has more, and whoever had run out can go
    /// on.
    /// </summary>
    private void ShareStock(int id, int left)
    {
        if (left < 0)
            return;
        foreach (Unit unit in Battle.Units)
        {
            if (unit != this && unit.multiPlayDataIdx == multiPlayDataIdx && unit.DrawsFromStock
                && unit.FindSkill(id) is { Num: not EquipSkill.Unlimited } theirs)
                theirs.Num = theirs.Num > 0 ? Math.Min(theirs.Num, left) : left;
        }
    }
}
