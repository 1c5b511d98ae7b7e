using Vellmarch.Server.Accounts;
using Vellmarch.Server.Players;
using Vellmarch.Shared;
using Vellmarch.Shared.Account;
using Vellmarch.Shared.Rules;
using Vellmarch.Shared.Tables;

namespace Vellmarch.Server.Legion;

/// <summary>Drills: battles against the legions of other players, and of some that the server controls.</summary>
public static class Drills
{
    private const int MostPlayers = 5, MostAsked = 50;

    /// <summary>The levels of a neighbour's troops that go with one level of a building.</summary>
    private const int LevelsOfTroops = 15;

    /// <summary>The drills that are always available, and some against other players, who change every day.</summary>
    public static List<LegionMissionDataObject> Find(Call call)
    {
        List<LegionMissionDataObject> open = War.Open(call, LegionMissionType.Drill);
        List<LegionMissionDataObject> drills = Json.Copy(open);
        drills.ForEach(drill => drill.enemyAvatarData = call.FindPlayer(drill.enemyAvatarData?.UID ?? "")?.DescribeAvatar());
        drills.AddRange(call.FindPlayers(Opponents(call)).Select(player => Against(call, player, open)).OfType<LegionMissionDataObject>());
        return drills;
    }

    /// <summary>
    /// The players whom the player can still beat today. Each is beaten once a day, so that nobody lives on an account of their own.
    /// </summary>
    private static IEnumerable<string> Opponents(Call call)
    {
        LegionState own = LegionState.Today(call);
        Dictionary<string, bool> today = own.opponents;
        if (today.Count < MostPlayers)
        {
            // All ids begin with the same letter, so the next two choose where the list of the day begins.
            Random dice = Draws.For($"drills {call.Player.TodayText} {call.UID}");
            string first = $"U{string.Concat(dice.GetItems<char>(AccountBook.IdLetters, 2))}";
            List<string> others = call.Work.Owners<LegionState>(
                "owner <> @0 ORDER BY owner < @1, owner LIMIT @2", call.UID, first, MostAsked);
            // Most players have no legion, and reading all their accounts again and again would hold everybody up.
            foreach (string uid in others.Where(uid => !today.ContainsKey(uid) && !own.idle.Contains(uid)))
            {
                if (today.Count == MostPlayers)
                    break;
                if (call.FindPlayer(uid) is { } other && FirstLegion(other) is not null)
                    today[uid] = false;
                else
                    own.idle.Add(uid);
            }
        }
        return today.Where(static one => !one.Value).Select(static one => one.Key);
    }

    /// <summary>The drill against an opponent of today.</summary>
    public static LegionMissionDataObject Against(Call call, string uid)
    {
        List<LegionMissionDataObject> open = War.Open(call, LegionMissionType.Drill);
        LegionMissionDataObject? drill = open.Find(one => one.enemyAvatarData?.UID == uid)
            ?? (Opponents(call).Contains(uid) && call.FindPlayer(uid) is { } other ? Against(call, other, open) : null);
        Refusal.Unless(drill?.corpsOfLegion?.corps != null, "error_NoOpponent");
        return drill;
    }

    /// <summary>The stage of a drill, with the opponent's troops placed by their formation.</summary>
    public static QuestObject LayOut(Call call, LegionMissionDataObject drill, string uid)
    {
        QuestObject stage = Json.Copy(call.Tables.Stage(drill.areaID, drill.questID)
            ?? throw new InvalidDataException($"The drill {drill.id} has no stage."));
        CorpsOfLegionData legion = drill.corpsOfLegion!;
        UnitSlot[] slots = stage.enemys ?? [];
        Dictionary<int, int> places = Muster(call, legion, drill.corpsData, slots.Length);
        stage.enemys =
        [
            .. places.Where(place => place.Key < slots.Length).Select(place => Stand(slots[place.Key], legion.corps![place.Value])),
        ];
        Player? opponent = call.FindPlayer(uid);
        (stage.enemyAvatarObject, stage.enemyLegionFormation) = (opponent?.DescribeAvatar(), legion.formation);
        stage.enemyLegionTeam = [.. opponent?.CommandersOf(legion.legion) ?? []];
        stage.enemyAccount = opponent?.ShowUnits(stage.enemyLegionTeam);
        stage.enemyLegionBuildings = [.. BuildingsOf(call, drill, isPlayer: opponent is not null && !call.IsNeighbour(uid))];
        return stage;

        UnitSlot Stand(UnitSlot slot, int corps)
        {
            CorpsDataObject row = Troops.Row(call, corps, LevelOf(corps, drill.corpsData));
            (slot.id, slot.levels) = (row.unitID, [row.level]);
            return slot;
        }
    }

    /// <summary>
    /// The buildings behind the opponent's legion. All players have the same ones, since they build them together. Neighbours have them no
    /// higher than suits their troops, so that whoever builds gains something in drills, too.
    /// </summary>
    private static IEnumerable<LegionBuildingStatus> BuildingsOf(Call call, LegionMissionDataObject drill, bool isPlayer)
    {
        int trained = (drill.corpsData ?? []).Select(static troops => troops.level).DefaultIfEmpty().Max();
        int most = isPlayer ? int.MaxValue : 1 + trained / LevelsOfTroops;
        return (War.Find(call)?.buildings ?? []).Select(building =>
            new LegionBuildingStatus { building_id = building.building_id, lv = Math.Min(building.lv, most) });
    }

    /// <summary>
    /// The drill against a player's first legion, on the field and for the pay of the open one that is nearest in strength; null for a
    /// player without troops.
    /// </summary>
    private static LegionMissionDataObject? Against(Call call, Player player, List<LegionMissionDataObject> open)
    {
        if (FirstLegion(player) is not { } legion)
            return null;
        List<CorpsData>? owned = player.Account.corpsData;
        if (open.MinBy(drill => Math.Abs(Strength(drill, drill.corpsOfLegion, drill.corpsData) - Strength(drill, legion, owned)))
            is not { } field)
            return null;
        LegionMissionDataObject mission = Json.Copy(field);
        mission.enemyAvatarData = player.DescribeAvatar();
        mission.corpsData = owned;
        mission.corpsOfLegion = legion;
        mission.power = Standing(mission, legion, owned).Sum(troops => Troops.FullHealth(call, troops, LevelOf(troops, owned)));
        return mission;

        int Strength(LegionMissionDataObject drill, CorpsOfLegionData? troops, List<CorpsData>? levels) =>
            troops is null ? 0 : Standing(drill, troops, levels).Sum(one => LevelOf(one, levels));

        // Reserves count for nothing, since nobody fights them.
        IEnumerable<int> Standing(LegionMissionDataObject drill, CorpsOfLegionData troops, List<CorpsData>? levels) =>
            Muster(call, troops, levels, call.Tables.Stage(drill.areaID, drill.questID)?.enemys?.Length ?? 0).Values
                .Select(place => troops.corps![place]);
    }

    /// <summary>The troops that stand on a field with so many places.</summary>
    private static Dictionary<int, int> Muster(Call call, CorpsOfLegionData legion, List<CorpsData>? owned, int places) =>
        LegionTroops.Muster(
            legion, rested: true, places, id => Troops.Cluster(call, id, LevelOf(id, owned)), Troops.Formation(call, legion.formation));

    private static int LevelOf(int corps, List<CorpsData>? owned) => owned?.Find(one => one.id == corps)?.level ?? 1;

    private static CorpsOfLegionData? FirstLegion(Player player) =>
        player.Account.corpsOfLegion?.Find(static entry => entry.corps is { Count: > 0 });
}

public sealed class GetLegionList(Requests.GetLegionList asked) : Command
{
    public override object Run(Call call) => new Requests.GetLegionListResult(
        "", asked.legionType == LegionMissionType.Drill ? Drills.Find(call) : War.Open(call, asked.legionType));
}

public sealed class DrillLegion(Requests.DrillLegion asked) : Command
{
    public override object Run(Call call)
    {
        LegionMissionDataObject drill = Drills.Against(call, asked.targetUID);
        QuestObject field = Drills.LayOut(call, drill, asked.targetUID);
        List<QuestObject> stages = call.Tables.Stages(drill.areaID).ConvertAll(stage => stage.id == field.id ? field : stage);
        return new Requests.DrillLegionResult(
            "", call.Server.MasterData.Wrap(Files.Tables.StagesOf(drill.areaID), Json.Write(stages)));
    }
}
