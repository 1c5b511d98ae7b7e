using Vellmarch.Battle;
using Vellmarch.Battle.Rules;
using Vellmarch.Server.Players;
using Vellmarch.Server.Stages;
using Vellmarch.Shared.Account;
using Vellmarch.Shared.Rules;
using Vellmarch.Shared.Tables;
using Turn = Vellmarch.Battle.Rules.GameState.Turn;

namespace Vellmarch.Server.Legion;

/// <summary>Prepares a battle between legions: the troops, their commanders, and the current state of the war.</summary>
internal static class LegionLayout
{
    /// <summary>The troops that take part, by number of the place.</summary>
    /// <param name="rested">Whether fallen troops take part again at full health.</param>
    public static Dictionary<int, int> Muster(Call call, QuestObject stage, CorpsOfLegionData legion, bool rested) => LegionTroops.Muster(
        legion, rested, stage.allies?.Count(static slot => slot.id == UnitSlot.Troops) ?? 0,
        id => Troops.Cluster(call, id, Troops.Find(call, id).level), Troops.Formation(call, legion.formation));

    /// <summary>
    /// Prepares the battle and stores it for the player. The commanders are the player's team, so they gain the experience.
    /// </summary>
    /// <param name="stage">The stage with the enemy's troops.</param>
    /// <param name="troops">The troops that take part, by place.</param>
    /// <param name="war">The war that the battle belongs to; null for drills and missions.</param>
    /// <param name="trap">The id of the trap for the enemy; -1 for none.</param>
    public static void Write(
        Call call, StageCache cache, QuestObject stage, CorpsOfLegionData legion, Dictionary<int, int> troops, War? war, int trap)
    {
        Player player = call.Player;
        player.Account.questInhibitList = war?.FindWon() ?? [];
        List<int> commanders = player.CommandersOf(legion.legion);
        StageParty party = StageLayout.PartyOf(call, stage, cache) with
        {
            corps = troops.ToDictionary(static place => place.Key, place => Soldier(call, legion, place.Value, isRested: war is null)),
            legion = new LegionSide
            {
                number = legion.legion,
                commanders = commanders.ConvertAll(id => Commander(call, id)), formation = legion.formation, trap = trap,
                avatar = player.DescribeAvatar(),
            },
            morale = war?.strongholds.Find(place => place.questID == stage.id)?.GetMorale(call.Now.Date) ?? 0,
        };
        StageLayout.Write(call, stage, cache, party);
        cache.userUnits = new() { [call.UID] = [.. commanders.Where(static id => id >= 0)] };
    }

    /// <summary>Adds the commanders of the attacking legion, and the buildings of all legions.</summary>
    public static Backing AddLegion(Call call, Backing player) => player with
    {
        Legion = War.Find(call)?.buildings ?? [],
        Commanders =
        [
            .. call.Player.CommandersOf(call.Own<OpenStage>().legion).Select(call.Player.Unit).OfType<UnitObject>()
                .Select(unit => (unit.id, (int?)call.Player.LevelOf(unit))),
        ],
    };

    /// <summary>The player's troops in the settings of a battle, with their places in the legion.</summary>
    public static IEnumerable<(int Place, UnitSaveData Soldier)> TroopsIn(StageSettingData settings) =>
        settings.units.Where(static unit => unit.team == (int)Turn.Player).Select(static unit => (unit.UniqueBattleFieldID - 1, unit));

    private static UnitSaveData Soldier(Call call, CorpsOfLegionData legion, int place, bool isRested)
    {
        CorpsData owned = Troops.Find(call, legion.corps![place]);
        CorpsDataObject row = Troops.Row(call, owned.id, owned.level);
        return new UnitSaveData
        {
            ID = row.unitID, Lv = row.level, HP = isRested ? -1 : legion.corpsHP![place],
            ownerUID = call.UID, UniqueBattleFieldID = place + 1,
        };
    }

    private static UnitSaveData Commander(Call call, int id)
    {
        UnitSaveData commander = new() { ID = id };
        if (id >= 0)
            commander.BakeFromUserData(call.Server.Referee.Data, call.Player.Account, id);
        return commander;
    }
}
