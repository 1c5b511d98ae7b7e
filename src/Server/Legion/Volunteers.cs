using Vellmarch.Server.People;
using Vellmarch.Server.Players;
using Vellmarch.Shared;
using Vellmarch.Shared.Account;
using Vellmarch.Shared.Rules;
using Vellmarch.Shared.Tables;
using Vellmarch.Shared.Tables.Battle;

namespace Vellmarch.Server.Legion;

/// <summary>
/// The legions of server-controlled players, one of which acts every hour, so that a single player finds company at the front; and the
/// enemy, who takes places back, so that the war lasts all week for one player and for many.
/// </summary>
internal static class Volunteers
{
    private const int Hour = 3600, LongestAbsence = 72, LowestLevel = 25, FirstAtWar = 2, MostAtWar = 4;
    private const int Troops = 5, Soldier = 3101, Skins = 10;

    /// <summary>The number of players with legions on the map from which on nobody else is needed.</summary>
    private const int Crowd = 3;

    /// <summary>The enemy holds one place more for as many players at war.</summary>
    private const int PlayersAtAPlace = 2;

    /// <summary>
    /// The players at war are those who have won there in this week or the last, since some bring their legions home every evening.
    /// </summary>
    private const string IsInWar = $"""
        (json ->> '{nameof(LegionState.warPoint)}' > 0 AND json ->> '{nameof(LegionState.week)}' BETWEEN @0 - 1 AND @0
        OR json ->> '{nameof(LegionState.formerPoint)}' > 0 AND json ->> '{nameof(LegionState.formerWeek)}' BETWEEN @0 - 1 AND @0)
        """;

    /// <summary>Sends the first legions to a new war.</summary>
    public static void Begin(Call call, War war, LegionMissionDataObject mission)
    {
        war.hour = call.Now.Seconds / Hour;
        List<QuestObject> stages = call.Tables.Stages(mission.areaID);
        foreach (Player who in FindPeople(call).Take(FirstAtWar))
            war.Report(who, call.Now, March(call, war, stages, who, war.strongholds[0]));
    }

    /// <summary>
    /// Makes up for all hours since the last call. More players than the places suffice for would win them all long before the next hour,
    /// and whoever comes then would have nothing to attack: for them, the enemy takes the last one back at once.
    /// </summary>
    public static void Live(Call call, War war, LegionMissionDataObject mission)
    {
        long now = call.Now.Seconds / Hour;
        List<QuestObject> stages = call.Tables.Stages(mission.areaID);
        if (war.hour == now && war.FindWon().Count < stages.Count)
            return;
        long from = Math.Max(war.hour + 1, now - LongestAbsence);
        war.hour = now;
        if (FindPeople(call) is not { Length: > 0 } people)
            return;
        int players = call.Work.Count<LegionState>(IsInWar, call.Player.Week);
        // One player can have legions at several places.
        bool isCrowded = war.strongholds.SelectMany(static place => place.forceList ?? []).Select(static force => force.UID).Distinct()
            .Count(uid => !call.IsNeighbour(uid)) >= Crowd;
        for (long hour = from; hour <= now; hour++)
        {
            ServerTime time = ServerTime.At(hour * Hour);
            if (!isCrowded)
                Act(call, war, stages, people, time);
            while (war.strongholds.Count(static place => place.breakCount > 0) <= players / PlayersAtAPlace
                && LosePlace(war, stages) is { } fallen)
                war.Report(people[hour % people.Length], time, fallen);
        }
        if (players / PlayersAtAPlace >= stages.Count && war.FindWon().Count == stages.Count && LosePlace(war, stages) is { } last)
            war.Report(people[now % people.Length], call.Now, last);
    }

    private static Player[] FindPeople(Call call) =>
    [
        .. Neighbours.All(call.Tables).Where(static person => person.level >= LowestLevel)
            .Select(person => call.FindPlayer(person.uid)).OfType<Player>(),
    ];

    private static void Act(Call call, War war, List<QuestObject> stages, Player[] people, ServerTime time)
    {
        Random dice = Draws.For($"war {time.Seconds}");
        Player who = people[dice.Next(people.Length)];
        QuestStatus[] front = [.. war.strongholds.Where(static place => place.breakCount > 0)];
        WarReport? report = time.Date.Hour switch
        {
            6 => LosePlace(war, stages),
            _ when front.Length == 0 => null,
            3 or 9 or 15 or 21 => BreakPlace(front),
            12 or 18 when war.buildings.Count > 0 => Build(call, war.buildings[time.Date.Hour / 6 % war.buildings.Count]),
            _ => null,
        };
        if (report is not null || front.Length > 0)
            war.Report(who, time, report ?? March(call, war, stages, who, front[dice.Next(front.Length)]));
    }

    /// <summary>The enemy takes back a stronghold at the front; the last one when all were won, so that the war goes on.</summary>
    private static WarReport? LosePlace(War war, List<QuestObject> stages)
    {
        List<int> won = war.FindWon();
        QuestObject? next = stages.Find(stage => !won.Contains(stage.id) && stage.prevQuests?.Any(won.Contains) == true);
        QuestStatus? lost = won.Count == stages.Count ? war.strongholds[^1]
            : war.strongholds.Find(place => won.Contains(place.questID) && next?.prevQuests!.Contains(place.questID) == true);
        if (lost is null)
            return null;
        lost.breakCount = War.BreaksOf(stages.Find(stage => stage.id == lost.questID)!);
        return new WarReport { type = WarReportType.PointFall, questID = lost.questID };
    }

    /// <summary>Weakens a stronghold. The last break is left to the players.</summary>
    private static WarReport? BreakPlace(QuestStatus[] front)
    {
        if (Array.Find(front, static place => place.breakCount > 1) is not { } place)
            return null;
        place.breakCount--;
        return new WarReport { type = WarReportType.Attak, questID = place.questID };
    }

    /// <summary>Brings materials for a building that the players have begun, unless its next level has left the world since.</summary>
    private static WarReport? Build(Call call, LegionBuildingStatus building) =>
        building.resourceAmount > 0 && War.CanGrow(call, building)
            ? War.Deliver(call, building, Skins, giver: null) : null;

    private static WarReport March(Call call, War war, List<QuestObject> stages, Player who, QuestStatus place)
    {
        QuestObject stage = stages.Find(stage => stage.id == place.questID)!;
        int health = call.Tables.Unit(Soldier)?.ValueAt(stage.levels is [var level, ..] ? level : 1, Property.MaxHP) ?? 0;
        war.Leave(who.UID);
        (QuestStatus Place, WarForce Force)[] others =
        [
            .. war.strongholds.SelectMany(static at => at.forceList ?? [], static (at, force) => (at, force))
                .Where(one => call.IsNeighbour(one.force.UID)),
        ];
        foreach ((QuestStatus at, WarForce force) in others.SkipLast(MostAtWar - 1))
            at.forceList!.Remove(force);
        (place.forceList ??= []).Add(War.Force(who, [new CorpsOfLegionData { corpsHP = [.. Enumerable.Repeat(health, Troops)] }]));
        string words = call.Tables.Caption("LegionWar_marched");
        return new WarReport
        {
            type = WarReportType.General, questID = place.questID,
            content = Blanks.Fill(words, who.Avatar.name, call.Tables.Caption(stage.name ?? "")),
        };
    }
}
