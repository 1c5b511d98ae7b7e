using Vellmarch.Shared.Tables.Battle;
using BattleResult = Vellmarch.Battle.Rules.BattleInfo.BattleResult;

namespace Vellmarch.Battle.Rules;

/// <summary>The buff that lets the partner behind a unit act once the unit has acted.</summary>
public sealed partial class BattleLogic
{
    /// <summary>
    /// Repeats a share of the damage or heal for all units that the action affected, by the partner or, without one, by the unit itself,
    /// and uses up the buff. The stage changes the health, hit by hit; read the sequence to the end.
    /// </summary>
    public IEnumerable<(Unit Unit, BattleInfo Info)> DefenderBuffAct(Unit unit, Skill skill)
    {
        if (unit.buffs.Find(static buff => buff.type == Buff.Type.DefenderBuff) is not { } buff)
            yield break;
        HitMatch match = (HitMatch)buff.Row.HPEffectElement;
        bool hasBonus = match != HitMatch.Usual && Names(buff.Row.invalidSkillType, match, unit, skill);
        float share = buff.propertyMultiplier + (hasBonus ? buff.propertyAdder / 100f : 0);
        foreach ((int id, int damage) in Battle.gameState.CurrentTotalDamage.ToArray())
        {
            if (Battle.Units.Find(other => other.UniqueBattleFieldID == id) is { HP: >= 1 } struck)
                yield return (struck, FromPartner((int)(share * damage)));
        }
        if (hasBonus)
        {
            int health = (int)(buff.hpEffectValue / (float)PerMille * unit.MaxHP);
            if (health > 0)
                yield return (unit, FromPartner(buff.IsDebuff ? health : -health));
            Battle.SetMorale(unit.Team, Battle.GetMorale(unit.Team) + (int)buff.Row.affectedProperty);
            GiveBonusBuffs(unit, buff.Row);
        }
        HandleRemoveBuff(unit, unit, buff.id);

        BattleInfo FromPartner(int damage) => new()
        {
            Damage = Math.Abs(damage),
            Result = damage < 0 ? BattleResult.Heal : BattleResult.Damage,
            SubjectUnitUniqueID = (unit.supporterUnit ?? unit).UniqueBattleFieldID,
        };
    }

    /// <summary>Gives the buffs in the buff's list, and removes those with a minus.</summary>
    private void GiveBonusBuffs(Unit unit, Buff buff)
    {
        const int ToUser = 1, ToTargets = 2;
        List<Unit> subjects = buff.param switch
        {
            ToUser => [unit],
            ToTargets =>
                Battle.Units.FindAll(other => Battle.gameState.CurrentTargetUniqueBattleFieldIDs.Contains(other.UniqueBattleFieldID)),
            _ => [],
        };
        foreach (Unit subject in subjects.Where(static subject => subject.HP >= 1))
        {
            foreach (int id in (buff.paramList ?? []).Where(static id => id < 0))
                subject.RemoveBuff(-id);
            foreach (int id in (buff.paramList ?? []).Where(static id => id >= 0))
                HandleBuff(unit, subject, id);
        }
    }
}
