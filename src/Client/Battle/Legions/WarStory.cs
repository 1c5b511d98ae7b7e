using Vellmarch.Battle;
using Vellmarch.Battle.Rules;
using Vellmarch.Shared;
using Vellmarch.Shared.Tables.Battle;

namespace Vellmarch.Client.Battle.Legions;

/// <summary>How a legion battle went, for players who have not watched it.</summary>
/// <param name="Health">The health of both legions at the start, and after each exchange.</param>
/// <param name="Calls">The exchanges in which the player's commanders acted.</param>
/// <param name="CouldCall">Whether there was ever enough Spirit for one of them.</param>
/// <param name="Best">The kind of the player's troops that did the most damage; null if none did any.</param>
/// <param name="Worst">The same for the enemy.</param>
public sealed record WarStory(
    IReadOnlyList<(int Ours, int Theirs)> Health, IReadOnlySet<int> Calls, bool CouldCall, WarStory.Deed? Best, WarStory.Deed? Worst)
{
    /// <summary>How many exchanges the battle took.</summary>
    public int Exchanges => Health.Count - 1;

    public readonly record struct Deed(int Kind, int Damage);

    /// <summary>Finds what happened by fighting a battle again.</summary>
    public static WarStory Of(LegionBattle battle)
    {
        Dictionary<Unit, int> damage = [];
        HashSet<int> calls = [], called = [];
        bool couldCall = false;
        List<(int, int)> health = [(battle.HealthAtStart(Faction.Player), battle.HealthAtStart(Faction.Enemy))];
        StageBattle again = StageBattle.Begin(battle.Rules.Data, battle.quest, Json.Copy(battle.Settings), out _);
        foreach (StageCommand order in battle.stageCommands)
        {
            // A battle that goes on after an update of the game may have gone another way by the new rules.
            if (again.WhyNot(order) is not null)
                break;
            couldCall |= again is LegionBattle legions
                && legions.GetCasters(Faction.Player).Any(one => legions.CanCastLegionSkill(one.ID, Faction.Player));
            IReadOnlyList<Happening> news = again.Do(order);
            // A second order for the same commander cancels the first one.
            if (order.type == StageCommand.CommandType.LegionSkill && !called.Remove(order.objUnitIdx))
                called.Add(order.objUnitIdx);
            if (order.type != StageCommand.CommandType.Exchange)
                continue;
            if (called.Count > 0)
                calls.Add(health.Count);
            called.Clear();
            foreach (Happening.Struck blow in news.OfType<Happening.Struck>())
            {
                if (again.GetUnitFromUniqueBattleFeildID(blow.By, includeDead: true, includeSupporter: false) is { } unit)
                    damage[unit] = damage.GetValueOrDefault(unit) + blow.Damage;
            }
            health.Add((HealthOf(again, isOurs: true), HealthOf(again, isOurs: false)));
        }
        return new WarStory(health, calls, couldCall, MostOf(isOurs: true), MostOf(isOurs: false));

        Deed? MostOf(bool isOurs) => damage.Where(one => one.Key.GetFaction() == Faction.Player == isOurs)
            .GroupBy(static one => one.Key.UnitID, static one => one.Value).Select(static kind => new Deed(kind.Key, kind.Sum()))
            .OrderByDescending(static deed => deed.Damage).Select(static deed => (Deed?)deed).FirstOrDefault();
    }

    private static int HealthOf(StageBattle battle, bool isOurs) =>
        (isOurs ? battle.GetUnitsIncluFac(Faction.Player) : battle.GetUnitsExcluFac(Faction.Player)).Sum(static unit => unit.HP);
}
