using Vellmarch.Shared.Tables.Battle;

namespace Vellmarch.Battle.Rules;

/// <summary>Removing buffs from a unit, and counting them.</summary>
public sealed partial class Unit
{
    /// <summary>Removes all instances of a buff.</summary>
    public void RemoveBuff(int buffID)
    {
        for (int i = buffs.Count - 1; i >= 0; i--)
        {
            if (buffs[i].id == buffID)
                RemoveAt(i);
        }
    }

    /// <summary>Removes one instance: the one from the given source when a passive skill is named, otherwise the first.</summary>
    public void RemoveOneBuff(int buffID, int passiveSkill, int component, int from)
    {
        bool bySource = passiveSkill >= 0 && component >= 0 && from != 0;
        RemoveBuffByIndex(buffs.FindIndex(
            buff => buff.id == buffID && (!bySource || buff.IsFrom(from, passiveSkill, component))));
    }

    /// <summary>Removes exactly this instance.</summary>
    public void RemoveBuff(EquippedBuff buff)
    {
        int index = buffs.IndexOf(buff);
        if (index >= 0)
            RemoveAt(index);
    }

    public void RemoveBuffByIndex(int index)
    {
        if (index < 0 || index >= buffs.Count)
            return;
        RemoveAt(index);
    }

    public void RemoveAllDebuff()
    {
        for (int i = buffs.Count - 1; i >= 0; i--)
        {
            if (buffs[i].IsDebuff)
                RemoveAt(i);
        }
    }

    public void RemoveAllBuff()
    {
        buffs.Clear();
        placeBuffsEffect.Clear();
        AllBuffCachedValueNeedUpdate();
    }

    /// <summary>Moves all buffs to the unit's other form.</summary>
    public void MoveAllBuffToOther(Unit? target)
    {
        if (target is null)
            return;
        foreach (EquippedBuff buff in buffs)
        {
            if (buff.HasFullSource)
            {
                // A buff from a passive skill is only moved if that skill reaches the other form as well.
                EquippedBuff? theirs = target.buffs.Find(buff.IsFromSameSource);
                if (theirs is null)
                    continue;
                target.RemoveBuff(theirs);
            }
            target.AddBuff(buff);
        }
        target.placeBuffsEffect.UnionWith(placeBuffsEffect.Where(id => target.GetBuffStack(id) > 0));
        RemoveAllBuff();
    }

    public int GetBuffStack(int buffID)
    {
        int stack = 0;
        foreach (EquippedBuff buff in buffs)
        {
            if (buff.id == buffID)
                stack++;
        }
        return stack;
    }

    /// <summary>Removes all buffs given by the passive skill of a unit when that unit leaves the field.</summary>
    public void HandleExitPassiveSkill()
    {
        foreach (Unit unit in Battle.Units)
            unit.RemoveBuffsOfPassive(this);
        RemoveBuffsOfPassive(this);
        RemoveDebutPassiveBuff();
    }

    private void RemoveBuffsOfPassive(Unit giver)
    {
        for (int i = buffs.Count - 1; i >= 0; i--)
        {
            if (buffs[i].UniqueBattleFieldIDFrom == giver.UniqueBattleFieldID && buffs[i].PassiveSkillIDFrom >= 0)
                RemoveBuffByIndex(i);
        }
    }

    /// <summary>Removes the buffs that the unit only has while certain others are on the field.</summary>
    private void RemoveDebutPassiveBuff()
    {
        foreach (Faction side in BattleLogic.AuraSides)
        {
            int place = 0;
            foreach (PassiveSkill.Effect effect in passiveSkills.getPSEffects(
                side, PassiveSkill.TriggerTime.UnitPresent, PassiveSkill.Type.Buff, PassiveSkill.TypeEffect.Giving))
                RemoveCompanyBuffs(effect, place++);
        }
    }

    /// <summary>Removes the buffs of one such effect, given its index among those for its side.</summary>
    internal void RemoveCompanyBuffs(PassiveSkill.Effect effect, int place)
    {
        for (int i = 0; i < effect.param?.Length; i++)
        {
            int component = BattleLogic.AuraComponent(PassiveSkill.TriggerTime.UnitPresent, effect.faction, place, i);
            if (effect.param[i] >= 0)
                RemoveOneBuff(effect.param[i], passiveSkills.id, component, UniqueBattleFieldID);
        }
    }

    private void RemoveBuffsOfType(Buff.Type type)
    {
        for (int i = buffs.Count - 1; i >= 0; i--)
        {
            if (buffs[i].type == type)
                RemoveAt(i);
        }
    }

    private void RemoveAt(int index)
    {
        EquippedBuff buff = buffs[index];
        buffs.RemoveAt(index);
        // Or the ground would take away the next one that somebody gives.
        if (GetBuffStack(buff.id) == 0)
            placeBuffsEffect.Remove(buff.id);
        CheckBuffCachedValueNeedUpdate(buff);
    }
}
