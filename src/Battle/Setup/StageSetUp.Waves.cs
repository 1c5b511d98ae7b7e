using Vellmarch.Battle.Rules;
using Vellmarch.Shared.Tables;
using Turn = Vellmarch.Battle.Rules.GameState.Turn;
using Whereabouts = Vellmarch.Battle.UnitSaveData.Whereabouts;

namespace Vellmarch.Battle;

/// <summary>In a later one of several waves, units keep their state from the last one.</summary>
public sealed partial class StageSetUp
{
    /// <summary>The kind of wave into which units are carried over.</summary>
    private const int KeepsUnits = 1;

    /// <summary>The chain from which units are carried over; null when all start afresh.</summary>
    private ContinuousQuestObject? lastWave;

    private void GoOnFromLastWave()
    {
        if (party.wave is not { } chain || !chain.isNotFirstWave())
            return;
        chain.isGoingNextWave = false;
        (settings.isNotFirstWave, settings.fallenBefore) = (true, chain.FallenCount);
        foreach (Turn side in (Turn[])[Turn.Player, Turn.Guest])
            settings.Morales.Add(new StageSettingData.Morale { force = (int)side, morale = chain.GetMorale(side, quest.moraleInherit) });
        if (quest.continuous != KeepsUnits || chain.Units.Count == 0)
            return;
        lastWave = chain;
        settings.playerData.AddRange(chain.Others);
    }

    /// <summary>
    /// The index of a carried unit, which may have turned into its other form; -1 for none. Of several, a standing one is preferred to a
    /// fallen one, and one that was on this side to one that was not.
    /// </summary>
    private int FindCarried(int id, Turn side)
    {
        if (lastWave is null)
            return -1;
        int form = data.GetUnitData(id)?.change?.unitID ?? -1;
        UnitSaveData? found = lastWave.Units
            .Where(static unit => unit is { isBorrowed: false, where: Whereabouts.Field or Whereabouts.Fallen })
            .Where(unit => unit.ID == id || unit.ID == form)
            .OrderBy(static unit => unit.where).ThenByDescending(unit => unit.team == (int)side).ThenByDescending(unit => unit.ID == id)
            .FirstOrDefault();
        return found is null ? -1 : lastWave.Units.IndexOf(found);
    }

    /// <summary>The index of the carried unit that another player lends; -1 for none.</summary>
    private int FindCarriedAlly() =>
        lastWave?.Units.FindIndex(static unit => unit is { isBorrowed: true, where: Whereabouts.Field or Whereabouts.Fallen }) ?? -1;

    /// <summary>Places a carried unit, its partner and its other forms in this wave.</summary>
    private bool TakeAlong(int place, UnitSlot slot, Turn side)
    {
        if (place < 0)
            return false;
        List<UnitSaveData> carried = lastWave!.Units;
        UnitSaveData front = carried[place];
        Dictionary<int, int> places = [];
        if (front.supporter >= 0)
            Take(front.supporter);
        for (int i = 0; i < carried.Count; i++)
        {
            if (carried[i].UniqueBattleFieldID == front.UniqueBattleFieldID)
                Take(i);
        }
        foreach (UnitSaveData unit in places.Values.Select(i => settings.units[i]))
        {
            PutOn(slot, unit, side);
            (unit.supporter, unit.changed) = (places.GetValueOrDefault(unit.supporter, -1), places.GetValueOrDefault(unit.changed, -1));
            if (unit.isBorrowed)
                PayFor(unit);
            else if (side != (Turn)front.team)
                unit.ownerUID = side == Turn.Player ? party.account?.UID : Unit.ComputerOwner;
            if (party.account is { } account && unit.ownerUID == account.UID)
                settings.playerData.Find(player => player.UID == account.UID)?.AddSkills(data, account, unit);
            else
                (unit.aiType, unit.aiRandom) = ((AIType)slot.aiType, slot.aiRandom);
        }
        return true;

        void Take(int i)
        {
            places[i] = settings.units.Count;
            settings.units.Add(carried[i].Copy());
        }
    }
}
