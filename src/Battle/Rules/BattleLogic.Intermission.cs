using Vellmarch.Shared.Tables;
using Vellmarch.Shared.Tables.Battle;
using Effect = Vellmarch.Shared.Tables.Battle.PassiveSkill.Effect;
using IntermissionSwitch = Vellmarch.Shared.Tables.QuestObject.IntermissionSwitch;
using TriggerTime = Vellmarch.Shared.Tables.Battle.PassiveSkill.TriggerTime;
using TypeEffect = Vellmarch.Shared.Tables.Battle.PassiveSkill.TypeEffect;

namespace Vellmarch.Battle.Rules;

/// <summary>Effects at the start of a battle, before the first turn.</summary>
public sealed partial class BattleLogic
{
    private static readonly Faction[] StartingOrder = [Faction.Player, Faction.Enemy, Faction.Neutral];

    /// <summary>The buffs of devotion and of the jewels in weapons; those of jewels roll.</summary>
    public void GiveStartBuffs()
    {
        foreach (Unit unit in Battle.Units)
        {
            foreach (int buff in Data.GetTalentBuff(unit.talent, unit.Row?.talent))
                HandleBuff(unit, unit, buff);

            foreach (JewelryDataObject jewel in unit.Arms?.Jewels ?? [])
            {
                for (int i = 0; i < jewel.initBuffIDs?.Length; i++)
                {
                    if (Dice.Succeeds(OddsAt(jewel.initBuffProbs, i)))
                        HandleBuff(unit, unit, jewel.initBuffIDs[i]);
                }
            }
        }
    }

    /// <summary>
    /// The units whose passive skills act at the start, in their order. Of several units of a side with the same skill only the first
    /// counts.
    /// </summary>
    /// <param name="quest">Says which sides' skills act.</param>
    /// <param name="settings">
    /// May forbid those of enemies and of borrowed units. In a later wave the player's skills have already acted.
    /// </param>
    public List<Unit> GetStartingUnits(QuestObject quest, StageSettingData settings)
    {
        List<Unit> starting = [];
        foreach (Faction side in StartingOrder)
        {
            foreach (Unit unit in Battle.Units)
            {
                if (unit.GetFaction() == side && HasStart(unit.passiveSkills) && MayStart(unit, quest, settings)
                    && !starting.Exists(other => other.GetFaction() == side && other.passiveSkills.id == unit.passiveSkills.id))
                    starting.Add(unit);
            }
        }
        return starting;
    }

    /// <summary>Applies the start effects of a unit's passive skill. None of them rolls.</summary>
    public void TriggerPSkill(Unit owner)
    {
        foreach (Faction side in (Faction[])[Faction.Neutral, Faction.Enemy])
        {
            foreach (Effect effect in owner.passiveSkills.getPSEffects(
                side, TriggerTime.Intermission, PassiveSkill.Type.Buff, TypeEffect.Giving))
            {
                foreach (Unit unit in Battle.Units)
                {
                    if (IsOnSide(owner, unit, side)
                        && (NamesUnit(effect, unit, unit.UnitElement) || effect.hasFactionGender(unit.gender)))
                        GiveAll(owner, unit, effect);
                }
            }
        }
        ChangeMorale(Faction.Neutral, owner.Team);
        ChangeMorale(Faction.Enemy, (int)(owner.Side == GameState.Turn.Enemy ? GameState.Turn.Player : GameState.Turn.Enemy));

        void ChangeMorale(Faction side, int team)
        {
            foreach (Effect effect in owner.passiveSkills.getPSEffects(
                side, TriggerTime.Intermission, PassiveSkill.Type.Morale, TypeEffect.Increase))
                Battle.SetMorale(team, Battle.GetMorale(team) + effect.propertyAdder);
        }
    }

    /// <summary>Applies the start effects that the partner behind a unit gives it.</summary>
    /// <returns>Whether it had an effect.</returns>
    public bool TriggerDefenderPSkill(Unit unit)
    {
        if (unit.supporterUnit is not { } partner || unit.isProp)
            return false;
        bool hasFired = false;
        foreach (Effect effect in partner.passiveSkills.getPSEffects(
            Faction.Neutral, TriggerTime.IntermissionWhenBeDefender, PassiveSkill.Type.Buff, TypeEffect.Giving))
        {
            if (!NamesUnit(effect, unit, unit.UnitElement))
                continue;
            GiveAll(partner, unit, effect);
            hasFired = true;
        }
        return hasFired;
    }

    private static bool HasStart(PassiveSkill passive) =>
        passive.id >= 1 && Array.Exists(passive.property ?? [], static effect => effect.timing == TriggerTime.Intermission);

    private void GiveAll(Unit owner, Unit unit, Effect effect)
    {
        foreach (int buff in effect.param ?? [])
        {
            if (buff >= 0)
                HandleBuff(owner, unit, buff);
        }
    }

    private bool MayStart(Unit unit, QuestObject quest, StageSettingData settings)
    {
        bool isOurs = unit.GetFaction() == Faction.Player;
        if (isOurs ? settings.isNotFirstWave || (settings.noFriendPassive && unit.isBorrowed) : settings.noEnemyPassive)
            return false;
        IntermissionSwitch who = unit.GetFaction() switch
        {
            Faction.Player when unit.isBorrowed => quest.friendIntermission,
            Faction.Player => quest.playerIntermission,
            Faction.Neutral => quest.naturalIntermission,
            _ => quest.enemyIntermission,
        };
        // In a shared battle, every unit of the player's side counts as a leader.
        return who == IntermissionSwitch.All
            || (who == IntermissionSwitch.OnlyLeader && (unit.isLeader || (isOurs && Battle.mode == GameMode.CoOp)));
    }
}
