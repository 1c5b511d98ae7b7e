using System.Globalization;
using Vellmarch.Battle;
using Vellmarch.Shared;
using Vellmarch.Shared.Tables;
using Vellmarch.Shared.Tables.Battle;

namespace Vellmarch.Server.Check;

/// <summary>Checks areas with their stages.</summary>
public sealed partial class ContentCheck
{
    private const string StageFolder = "QuestData/";

    private readonly Dictionary<int, HashSet<int>> stagesOfAreas = [];

    private void NeedsStage(string who, int area, int stage)
    {
        if (stagesOfAreas.GetValueOrDefault(area)?.Contains(stage) != true)
            faults.Add($"{who}: there is no stage {stage} in area {area}");
    }

    private void CheckStages()
    {
        Table<QuestGroupObject> areas = Rows<QuestGroupObject>(StageFolder + "QuestInfo.txt", static row => row.groupId);
        Table<RewardInfo> rewards = Rows<RewardInfo>(StageFolder + "RewardInfo.txt", static row => row.id);
        Table<UnitDataObject> props = Rows<UnitDataObject>("Props.txt", static row => row.id);
        areas.NeedsWay(static area => area.prevQuests);
        foreach (QuestGroupObject area in areas.Rows)
        {
            areas.Needs(areas.Name(area), "area before it", area.prevQuests);
            if (area.name is { Length: > 0 } name)
                NeedsCaption(areas.Name(area), name);
            if (area.questEvent is { Length: > 0 } scene)
                NeedsStory(areas.Name(area), scene);
            if (area.GetCategory() == QuestCategory.gaiden)
                faults.Add($"{areas.Name(area)}: the game has no tab for the category {(int)area.GetCategory()}");
            if (area.suppressChestID >= 0)
                items.Needs(areas.Name(area), "chest", area.suppressChestID);
            rewards.Needs(areas.Name(area), "reward", area.suppressRewardsID, least: 1);
            items.Needs(areas.Name(area), "item", area.completionRewards.Values.SelectMany(static rewards => rewards)
                .Where(static reward => reward.type == ObjectType.Item).Select(static reward => reward.value));
        }
        // Reads all files, since areas with pages of their own are not in the list.
        foreach (string file in content.Below("StaticData/QuestData").Select(static path => Path.GetFileName(path)))
        {
            if (!int.TryParse(Path.GetFileNameWithoutExtension(file), CultureInfo.InvariantCulture, out int area))
                continue;
            Table<QuestObject> stages = Rows<QuestObject>(StageFolder + file, static row => row.id);
            stagesOfAreas[area] = [.. stages.Rows.Select(static row => row.id)];
            // The prologue is the only stage 0. An area is finished with the stage whose number is their count.
            if (area != 0 && !stages.Rows.Select(static row => row.id).Order().SequenceEqual(Enumerable.Range(1, stages.Rows.Length)))
                faults.Add($"{StageFolder}{file}: its stages must have the numbers from 1 to {stages.Rows.Length}");
            stages.NeedsWay(static stage => stage.prevQuests is null or [-1, ..] ? [] : stage.prevQuests.Where(static id => id > 0));
            foreach (QuestObject stage in stages.Rows)
                CheckStage(stages.Name(stage), stage, stages, rewards, props);
        }
        foreach (QuestGroupObject area in areas.Rows.Where(area => stagesOfAreas.GetValueOrDefault(area.groupId) is not { Count: > 0 }))
            faults.Add($"{areas.Name(area)} has no stages in {QuestObject.FileOf(area.groupId)}");
    }

    private void CheckStage(string who, QuestObject stage, Table<QuestObject> stages, Table<RewardInfo> rewards,
        Table<UnitDataObject> props)
    {
        stages.Needs(who, "stage before it", stage.prevQuests, least: 1);
        stages.Needs(who, "stage after it", stage.nextPointID, least: 1);
        foreach (int[]? given in new[] { stage.firstRewards, stage.turnBonusRewardIDs, stage.levelBonusRewardIDs })
            rewards.Needs(who, "reward", given, least: 1);
        costs.Needs(who, "price", stage.weaponConsumeID, least: 1);
        if (stage.map?.Length != stage.width * stage.height)
            faults.Add($"{who}: a map of {stage.width} x {stage.height} has {stage.map?.Length ?? 0} cells");
        if (stage is { nameOR: null or "", name.Length: > 0 })
            NeedsCaption(who, stage.name);
        CheckPlaces(who, stage, [.. stage.enemys ?? [], .. stage.allies ?? [], .. stage.units ?? []], units);
        CheckPlaces(who, stage, stage.props ?? [], props);
        foreach (int hint in stage.extraHintID ?? [])
            NeedsCaption(who, $"QuestHint_{hint}");
        foreach (Event story in stage.events ?? [])
            NeedsStory(who, story.eventID);
        if (stage.levels is not { Length: > 0 })
            faults.Add($"{who} has no levels, one for each difficulty");
        if (new[] { stage.exps, stage.rewardGolds }.Any(list => list?.Length < stage.levels?.Length))
            faults.Add($"{who}: exps and rewardGolds need a number for each of the levels");
        if ((stage.allies ?? []).All(static slot => slot.id == UnitSlot.Friend))
            faults.Add($"{who}: the company has no place there, and loses at once");
        CheckGoals(who, stage);
    }

    /// <summary>Checks that what a stage asks for is there: turns, people, or cells on which somebody can stand.</summary>
    private void CheckGoals(string who, QuestObject stage)
    {
        QuestConditionType[] types = stage.conditionTypes ?? [];
        if (types.Length != (stage.conditions?.Length ?? 0))
            faults.Add($"{who}: each of the conditionTypes needs one of the conditions");
        foreach ((QuestConditionType type, QuestConditionContent condition) in types.Zip(stage.conditions ?? []))
        {
            int[] list = condition.list;
            UnitSlot[] people = type == QuestConditionType.Assassinate
                ? stage.enemys ?? [] : [.. stage.allies ?? [], .. stage.units ?? []];
            bool isThere = type switch
            {
                QuestConditionType.WipeEnemyInTurns or QuestConditionType.SurviveTurns => list is [> 0],
                QuestConditionType.Assassinate or QuestConditionType.DefendVIP =>
                    list.Length > 0 && Array.TrueForAll(list, id => Array.Exists(people, slot => slot.id == id)),
                QuestConditionType.OccupySpot or QuestConditionType.DefendSpot =>
                    list.Length is > 0 and var count && count % 2 == 0 && list.Chunk(2).All(cell => IsFirm(stage, cell[0], cell[1])),
                _ => false,
            };
            if (!isThere)
                faults.Add($"{who}: nobody can reach the goal {(int)type} [{string.Join(", ", list)}]");
        }
        // With nothing but something to defend, the battle is lost at its first move.
        if (types.Length > 0 && types.All(static type => type is QuestConditionType.DefendVIP or QuestConditionType.DefendSpot))
            faults.Add($"{who}: no goal tells how to win");
    }

    private static bool IsFirm(QuestObject stage, int x, int y) =>
        x >= 0 && y >= 0 && x < stage.width && y < stage.height && stage.map.At(x * stage.height + y) > 0;

    private void CheckPlaces(string who, QuestObject stage, UnitSlot[] slots, Table<UnitDataObject> kinds)
    {
        foreach (UnitSlot slot in slots)
        {
            kinds.Needs(who, "unit", slot.id);
            if (slot.defender is { } supporter)
                kinds.Needs(who, "supporter", supporter.id);
            foreach (int[]? skill in new[] { slot.skill1, slot.skill2, slot.skill3 })
                skills.Needs(who, "skill", skill?.FirstOrDefault() ?? 0, least: 1);
            if (slot.x < 0 || slot.y < 0 || slot.x >= stage.width || slot.y >= stage.height)
                faults.Add($"{who}: unit {slot.id} stands at {slot.x}, {slot.y}, outside of the map");
            else if (Array.Find(kinds.Rows, kind => kind.id == slot.id) is { size: > 1 } big)
                CheckRoom(who, stage, slot, big.size / 2, slots);
            if (slot.rec > 0 && slot.turn < 1)
                faults.Add($"{who}: unit {slot.id} at {slot.x}, {slot.y} comes again only if it has a turn");
        }
    }

    /// <summary>Big units need even ground to themselves, or they can hardly take a step.</summary>
    private void CheckRoom(string who, QuestObject stage, UnitSlot big, int reach, UnitSlot[] slots)
    {
        Board ground = new(stage);
        Point middle = new(big.x, big.y);
        int side = 2 * reach + 1;
        Point[] cells = [.. Enumerable.Range(0, side * side).Select(i => middle + new Point(i / side - reach, i % side - reach))];
        string fault = $"{who}: unit {big.id} at {big.x}, {big.y} is too big to place";
        if (Array.Exists(cells, cell => !ground.IsOpen(cell) || ground.HeightOf(cell) != ground.HeightOf(middle)))
            faults.Add($"{fault} on uneven or blocked ground");
        if (Array.Exists(slots, other => other != big && other.turn == big.turn && cells.Contains(new Point(other.x, other.y))))
            faults.Add($"{fault} so near to others");
    }
}
