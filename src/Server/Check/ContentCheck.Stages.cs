using System.Globalization;
using System.Text.Json;
using Vellmarch.Shared.Tables;

namespace Vellmarch.Server.Check;

/// <summary>Checks areas with their stages, and all goods that are given, sold or required anywhere.</summary>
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
        foreach (QuestGroupObject area in areas.Rows)
        {
            areas.Needs(areas.Name(area), "area before it", area.prevQuests);
            if (area.name is { Length: > 0 } name)
                NeedsCaption(areas.Name(area), name);
            if (area.questEvent is { Length: > 0 } scene)
                NeedsStory(areas.Name(area), scene);
            if (area.suppressChestID >= 0)
                items.Needs(areas.Name(area), "chest", area.suppressChestID);
            rewards.Needs(areas.Name(area), "reward", area.suppressRewardsID, least: 1);
            items.Needs(areas.Name(area), "item", area.completionRewards.Values.SelectMany(static rewards => rewards)
                .Where(static reward => reward.type == ObjectType.Item).Select(static reward => reward.value));
            if (content.Read($"StaticData/{StageFolder}{area.groupId}.txt") is null)
                faults.Add($"{areas.Name(area)} has no stages");
        }
        // Reads all files, since areas with pages of their own are not in the list.
        foreach (string file in content.Below("StaticData/QuestData").Select(static path => Path.GetFileName(path)))
        {
            if (!int.TryParse(Path.GetFileNameWithoutExtension(file), CultureInfo.InvariantCulture, out int area))
                continue;
            Table<QuestObject> stages = Rows<QuestObject>(StageFolder + file, static row => row.id);
            stagesOfAreas[area] = [.. stages.Rows.Select(static row => row.id)];
            foreach (QuestObject stage in stages.Rows)
                CheckStage(stages.Name(stage), stage, stages, rewards, props);
        }
    }

    private void CheckStage(string who, QuestObject stage, Table<QuestObject> stages, Table<RewardInfo> rewards,
        Table<UnitDataObject> props)
    {
        stages.Needs(who, "stage before it", stage.prevQuests, least: 1);
        stages.Needs(who, "stage after it", stage.nextPointID, least: 1);
        foreach (int[]? given in new[] { stage.firstRewards, stage.turnBonusRewardIDs, stage.levelBonusRewardIDs })
            rewards.Needs(who, "reward", given, least: 1);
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
    }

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
        }
    }

    /// <summary>Conditions look like goods, but their numbers mean other things.</summary>
    private const string Conditions = "conditionList";

    private static readonly JsonDocumentOptions Lenient = new() { AllowTrailingCommas = true, CommentHandling = JsonCommentHandling.Skip };

    /// <summary>All tables write goods in the same way: a word, an id or value, and an amount.</summary>
    private void CheckGoods()
    {
        foreach (string path in content.Below("StaticData").Concat(content.Below("Server")))
        {
            if (content.Read(path) is not ['[' or '{', ..] text)
                continue;
            try
            {
                using JsonDocument table = JsonDocument.Parse(text, Lenient);
                CheckGoods(path, table.RootElement);
            }
            catch (JsonException problem)
            {
                faults.Add($"{path}: {problem.Message}");
            }
        }
    }

    private void CheckGoods(string path, JsonElement part)
    {
        if (part.ValueKind == JsonValueKind.Array)
        {
            foreach (JsonElement entry in part.EnumerateArray())
                CheckGoods(path, entry);
        }
        if (part.ValueKind != JsonValueKind.Object)
            return;
        if (part.TryGetProperty("amount", out _)
            && part.TryGetProperty("type", out JsonElement type) && type.ValueKind == JsonValueKind.String
            && (part.TryGetProperty("value", out JsonElement number) || part.TryGetProperty("id", out number))
            && number.ValueKind == JsonValueKind.Number && number.TryGetInt32(out int id))
        {
            if (Goods.KindOf(type.GetString()) is { } kind)
                NeedsGoods(path, new Goods(kind, id));
        }
        foreach (JsonProperty inner in part.EnumerateObject().Where(static inner => inner.Name != Conditions))
            CheckGoods(path, inner.Value);
    }
}
