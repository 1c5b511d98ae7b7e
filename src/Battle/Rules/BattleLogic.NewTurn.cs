using Vellmarch.Shared.Tables.Battle;

namespace Vellmarch.Battle.Rules;

/// <summary>The upkeep of a new turn: zones and buffs act and end, the song affects its listeners, passive skills heal.</summary>
public sealed partial class BattleLogic
{
    /// <summary>
    /// The whole upkeep, once a turn for the units of all sides. Each change of health is applied when it is returned, so that the stage
    /// can show them one by one; read the sequence to the end.
    /// </summary>
    /// <param name="isCQFirstTurn">At the start of a later wave: enemies and neutral units have only just arrived.</param>
    public IEnumerable<HealthChange> HandleBuffAndPassive(bool isCQFirstTurn = false)
    {
        Battle.Zones.Tick();
        foreach (Unit unit in Battle.Units)
            unit.CheckPlaceBuff();

        foreach (Unit unit in Battle.Units.ToArray())
        {
            if (isCQFirstTurn && unit.GetFaction() != Faction.Player)
                continue;
            foreach (HealthChange change in HearSong(unit).Concat(WorkBuffs(unit)).Concat(Regenerate(unit)))
            {
                yield return change;

                // No later step revives a unit.
                if (unit.HP < 1)
                    break;
            }
        }
        HandleDebutPassive();
    }

    /// <summary>Ends taunts by units that are gone. Called after each action.</summary>
    public void UpdateBuff()
    {
        foreach (Unit unit in Battle.Units)
        {
            for (int i = unit.buffs.Count - 1; i >= 0; i--)
            {
                if (unit.buffs[i].type == Buff.Type.Taunt && !IsStanding(unit.buffs[i].UniqueBattleFieldIDFrom))
                    unit.RemoveBuffByIndex(i);
            }
        }
    }

    private bool IsStanding(int id)
    {
        foreach (Unit unit in Battle.Units)
        {
            if (unit.UniqueBattleFieldID == id && unit.HP > 0)
                return true;
        }
        return false;
    }

    /// <summary>Restores the extra actions that kills may earn. Called whenever another side begins its turn.</summary>
    public void UpdatePassive()
    {
        foreach (Unit unit in Battle.Units)
            unit.ResetGodOfWar();
    }

    private IEnumerable<HealthChange> HearSong(Unit unit)
    {
        LiveTactics song = Battle.AliveTactics;
        if (song.isSinging && song.IsOver(Battle.gameState.Now))
            song.StopSinging();
        if (!song.Reaches(unit))
            yield break;
        foreach (int id in song.SongSKill!.buffIDs)
        {
            if (Tables.GetBuff(id)?.type == Buff.Type.AffectHPOverTime)
                yield return ChangeHealth(unit, SongBuffHPEffect(song.UseUnit!, unit, id), id, isBuff: true);
        }
    }

    private IEnumerable<HealthChange> WorkBuffs(Unit unit)
    {
        for (int i = 0; i < unit.buffs.Count; i++)
        {
            EquippedBuff buff = unit.buffs[i];
            if (buff.durationTurns <= 0)
                continue;
            if (TurnsLeft(unit, buff, Dice) <= 0)
            {
                // Only a countdown that was already running can kill.
                if (buff.type == Buff.Type.Countdown && buff.Row.affectedProperty == Property.HP)
                    yield return ChangeHealth(unit, buff.hpEffectValue, buff.id, isBuff: true, least: 0);
                unit.RemoveBuffByIndex(i--);
            }
            else if (buff.type == Buff.Type.AffectHPOverTime)
            {
                yield return ChangeHealth(unit, buff.hpEffectValue, buff.id, isBuff: true);
            }
            else if (buff.type == Buff.Type.Disable)
            {
                unit.Rest();
            }
        }
    }

    private IEnumerable<HealthChange> Regenerate(Unit unit)
    {
        PassiveSkill passive = unit.passiveSkills;
        foreach (PassiveSkill.Effect effect in passive.getPSEffects(
            Faction.Player, PassiveSkill.TriggerTime.StartOfTurn, PassiveSkill.Type.Property, PassiveSkill.TypeEffect.Increase))
        {
            if (!effect.hasUnitProp(Property.HP) || !Occurs(effect))
                continue;
            yield return ChangeHealth(unit, RegenerationCalculator(unit.MaxHP, effect.GetRatio), passive.id, isBuff: false);
            Battle.ShowPassiveSkill(unit);
        }
    }

    internal HealthChange ChangeHealth(Unit unit, int change, int source, bool isBuff, int least = 1)
    {
        if (isHealGiveDamage(unit.passiveSkills, Dice) && change > 0)
            change = -change;
        change = GetDamageInStage(change);
        unit.HP = Math.Min(unit.MaxHP, Math.Max(least, unit.HP + change));
        return new HealthChange(unit, change, source, isBuff);
    }

    /// <summary>Health that a unit has gained or, below 0, lost.</summary>
    /// <param name="Source">The buff or the passive skill that caused it.</param>
    public readonly record struct HealthChange(Unit Unit, int Amount, int Source, bool IsBuff);
}
