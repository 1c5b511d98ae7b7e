using Vellmarch.Shared.Tables;
using Vellmarch.Shared.Tables.Battle;
using TriggerTime = Vellmarch.Shared.Tables.Battle.PassiveSkill.TriggerTime;

namespace Vellmarch.Battle.Rules;

/// <summary>Effects from outside a battle: by its quest, by the player's handicaps, by the server.</summary>
public sealed partial class BattleLogic
{
    /// <summary>Sets the quest's scale of damage. The prologue has the number 0 and is not scaled.</summary>
    public void SetQuest(QuestObject quest) => StageDamageRatio = quest.id >= 1 ? quest.stageDamageRatio / 100 : 1;

    /// <summary>Gives the buffs of an effect to the player's or the enemy's side, after one roll for all of them.</summary>
    /// <param name="effect">The effect; only those that give buffs work.</param>
    /// <param name="timing">The moment at which it must be set to act.</param>
    public void GiveFromOutside(PassiveSkill.Effect effect, TriggerTime timing)
    {
        bool isForFoes = effect.faction == Faction.Enemy;
        Faction side = isForFoes ? Faction.Enemy : Faction.Neutral;
        if (effect.isRightEffect(side, timing, PassiveSkill.Type.Buff, PassiveSkill.TypeEffect.Giving) && Occurs(effect))
            GiveBuffs(effect, isForFoes ? Faction.Enemy : Faction.Player);
    }

    /// <summary>Gives the buffs of an effect to the units of a side that it names, without a giver.</summary>
    public void GiveBuffs(PassiveSkill.Effect effect, Faction side, bool asksGender = false)
    {
        foreach (Unit unit in Battle.Units)
        {
            if (unit.GetFaction() != side
                || !(NamesUnit(effect, unit, unit.UnitElement) || (asksGender && effect.hasFactionGender(unit.gender))))
                continue;
            foreach (int buff in effect.param ?? [])
            {
                if (buff >= 0)
                    HandleBuff(null, unit, buff);
            }
        }
    }
}
