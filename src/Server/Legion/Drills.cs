using Vellmarch.Server.Players;
using Vellmarch.Shared;
using Vellmarch.Shared.Account;
using Vellmarch.Shared.Tables;

namespace Vellmarch.Server.Legion;

/// <summary>The missions of one kind. Drills are fought against the legions of other players, and of some who never sleep.</summary>
public sealed class GetLegionList(Requests.GetLegionList asked) : Query
{
    private const int MostPlayers = 5;

    public override object Refused(string word, string text) => new Requests.GetLegionList.Answer(text, []);

    public override object Run(Call call)
    {
        List<LegionMissionDataObject> missions = War.Open(call, asked.legionType);
        if (asked.legionType == LegionMissionType.Drill && missions.Count > 0)
        {
            List<string> others = call.Work.Owners<LegionState>("owner <> @1 ORDER BY random() LIMIT @2", call.UID, MostPlayers);
            LegionMissionDataObject field = missions[0];
            missions.AddRange(others.Select(call.FindPlayer).OfType<Player>().Select(player => Opponent(player, field))
                .OfType<LegionMissionDataObject>());
        }
        return new Requests.GetLegionList.Answer("", missions);
    }

    /// <summary>The drill against a player's first legion, on the field of another drill; null for somebody without troops.</summary>
    public static LegionMissionDataObject? Opponent(Player player, LegionMissionDataObject field)
    {
        CorpsOfLegionData? legion = player.Account.corpsOfLegion?.Find(static entry => entry.corps is { Count: > 0 });
        if (legion is null)
            return null;
        LegionMissionDataObject mission = Json.Copy(field);
        mission.enemyAvatarData = player.DescribeAvatar();
        mission.corpsData = player.Account.corpsData;
        mission.corpsOfLegion = legion;
        mission.power = legion.corps!.Sum(id => mission.GetCorpsData(id)?.level ?? 0);
        return mission;
    }
}

/// <summary>Lays out the field for a drill, with the opponent's legion on it.</summary>
public sealed class DrillLegion(Requests.DrillLegion asked) : Query
{
    public override object Refused(string word, string text) => new Requests.DrillLegion.Answer(text, null);

    public override object Run(Call call)
    {
        List<LegionMissionDataObject> drills = War.Open(call, LegionMissionType.Drill);
        LegionMissionDataObject? mission = drills.Find(drill => drill.enemyAvatarData?.UID == asked.targetUID)
            ?? (drills.Count > 0 && call.FindPlayer(asked.targetUID) is { } other ? GetLegionList.Opponent(other, drills[0]) : null);
        Refusal.Unless(mission?.corpsOfLegion?.corps != null, "error_NoOpponent");

        List<QuestObject> stages = Json.Copy(call.Tables.Stages(mission.areaID));
        QuestObject stage = stages.Find(row => row.id == mission.questID)
            ?? throw new InvalidDataException($"The drill {mission.id} has no stage.");
        List<int> troops = mission.corpsOfLegion.corps;
        stage.enemys =
        [
            .. (stage.enemys ?? []).Zip(troops, (place, corps) => Stand(call, place, corps, mission.GetCorpsData(corps)?.level ?? 1)),
        ];
        stage.enemyAvatarObject = mission.enemyAvatarData;
        stage.enemyLegionFormation = mission.corpsOfLegion.formation;
        stage.enemyLegionTeam = [.. call.FindPlayer(asked.targetUID)?.CommandersOf(mission.corpsOfLegion.legion) ?? []];
        return new Requests.DrillLegion.Answer(
            "", call.Server.MasterData.Wrap($"StaticData/QuestData/{mission.areaID}.txt", Json.Write(stages)));
    }

    private static UnitSlot Stand(Call call, UnitSlot place, int corps, int level)
    {
        place.id = Troops.Row(call, corps, level).unitID;
        place.levels = [level];
        return place;
    }
}
