using Vellmarch.Shared.Tables.Battle;
using Effect = Vellmarch.Shared.Tables.Battle.PassiveSkill.Effect;
using TriggerTime = Vellmarch.Shared.Tables.Battle.PassiveSkill.TriggerTime;
using TypeEffect = Vellmarch.Shared.Tables.Battle.PassiveSkill.TypeEffect;

namespace Vellmarch.Battle.Rules;

/// <summary>Auras: buffs that units give while they are on the field, and buffs that they have while certain others are.</summary>
public sealed partial class BattleLogic
{
    /// <summary>The sides that an aura can affect, relative to its owner: all, allies, all others.</summary>
    internal static readonly Faction[] AuraSides = [Faction.Player, Faction.Neutral, Faction.Enemy];

    /// <summary>Refreshes all auras. A unit that already has an aura's buff keeps it.</summary>
    public void HandleDebutPassive()
    {
        foreach (Unit owner in Battle.Units)
        {
            foreach (Unit unit in Battle.Units)
            {
                foreach (Faction side in AuraSides)
                    GiveAura(owner, unit, side);
            }
            foreach (Faction side in AuraSides)
                KeepCompanyBuffs(owner, side);
        }
    }

    /// <summary>
    /// The index of an aura's buff among all buffs of its owner's passive skill. It identifies the buff for refreshing and removal.
    /// </summary>
    internal static int AuraComponent(TriggerTime timing, Faction side, int effect, int buff) =>
        (timing == TriggerTime.Existing ? 10000 : 40000) + 10000 * (int)side + 100 * effect + buff;

    private static bool IsOnSide(Unit owner, Unit unit, Faction side) =>
        side == Faction.Player || owner.IsFriendly(unit) == (side == Faction.Neutral);

    private void GiveAura(Unit owner, Unit unit, Faction side)
    {
        if (!IsOnSide(owner, unit, side))
            return;
        int place = 0;
        foreach (Effect effect in owner.passiveSkills.getPSEffects(side, TriggerTime.Existing, PassiveSkill.Type.Buff, TypeEffect.Giving))
        {
            // The unit's original element counts here, not one changed by buffs.
            if (NamesUnit(effect, unit, unit.unitElement) || effect.hasFactionGender(unit.gender))
                GiveFromAura(owner, unit, effect, TriggerTime.Existing, place);
            place++;
        }
    }

    private void KeepCompanyBuffs(Unit owner, Faction side)
    {
        int place = 0;
        foreach (Effect effect in owner.passiveSkills.getPSEffects(
            side, TriggerTime.UnitPresent, PassiveSkill.Type.Buff, TypeEffect.Giving))
        {
            if (HasCompany(owner, effect))
                GiveFromAura(owner, owner, effect, TriggerTime.UnitPresent, place);
            else
                owner.RemoveCompanyBuffs(effect, place);
            place++;
        }
    }

    private void GiveFromAura(Unit owner, Unit unit, Effect effect, TriggerTime timing, int place)
    {
        for (int i = 0; i < effect.param?.Length; i++)
        {
            if (effect.param[i] >= 0)
                HandleBuff(owner, unit, effect.param[i], owner.passiveSkills.id, AuraComponent(timing, effect.faction, place, i));
        }
    }

    /// <summary>Whether all units that the effect names are on the field, in the required numbers.</summary>
    private bool HasCompany(Unit owner, Effect effect)
    {
        return Has(
            effect.elementAmountCondition, effect.factionElement, static (unit, own) => own is Element.All || unit.unitElement == own)
            && Has(effect.classAmountCondition, effect.factionClass, static (unit, kind) => kind == -1 || unit.UnitClass == kind)
            && Has(effect.raceAmountCondition, effect.factionRace, static (unit, race) => race == -1 || unit.IsRace(race))
            && Has(effect.clusterAmountCondition, effect.factionCluster, static (unit, cluster) => cluster == -1
                || unit.UnitCluster == cluster)
            && Array.TrueForAll(effect.UnitId ?? [], id => id < 1 || Count(unit => unit.UnitID == id) > 0)
            && Count(unit => unit.gender == effect.factionGender) >= effect.genderAmountCondition;

        bool Has<T>(int[]? amounts, T[]? wanted, Func<Unit, T, bool> matches)
        {
            for (int i = 0; i < amounts?.Length; i++)
            {
                if (amounts[i] > 0 && !(i < wanted?.Length && Count(unit => matches(unit, wanted[i])) >= amounts[i]))
                    return false;
            }
            return true;
        }

        int Count(Predicate<Unit> matches) => Battle.Units.Count(unit => IsOnSide(owner, unit, effect.faction) && matches(unit));
    }
}
