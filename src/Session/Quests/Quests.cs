using Vellmarch.Engine;
using Vellmarch.Session.Storage;
using Vellmarch.Shared;
using Vellmarch.Shared.Tables;

namespace Vellmarch.Session;

/// <summary>Finds stages. The file of an area is read when the first of them is asked for, and kept.</summary>
public static class Quests
{
    extension(QuestObject)
    {
        /// <summary>A stage by its number and its area.</summary>
        public static QuestObject? GetQuestObject(int id, int areaId) =>
            QuestObject.GetQuestObjects(areaId) is { } stages ? Array.Find(stages, stage => stage.id == id) : null;

        /// <summary>The stages of an area; null when it has none.</summary>
        public static QuestObject[]? GetQuestObjects(int areaId) =>
            (QuestObjectDatabase.Get(areaId) ?? QuestObject.ForceLoadQuests(areaId)) is { Length: > 0 } stages ? stages : null;

        /// <summary>Reloads the stages of an area, because the server has sent a new file.</summary>
        public static QuestObject[]? ForceLoadQuests(int areaID)
        {
            string text = FileManager.LoadText("StaticData/" + QuestObject.FileOf(areaID));
            if (text == "")
                return null;
            if (!Json.TryRead(text, out QuestObject[]? stages, out string problem))
            {
                Log.Error($"areaID:{areaID}: its stages cannot be read: {problem}");
                QuestObjectDatabase.Remove(areaID);
                return null;
            }
            QuestObjectDatabase.Add(areaID, stages);
            return stages;
        }
    }

    extension(QuestObject stage)
    {
        /// <summary>The name that players read.</summary>
        public string Title => stage.nameOR is { Length: > 0 } own ? own : Caption.Get(stage.name);

        /// <summary>
        /// How often the stage can still be cleared without a battle today; -1 without a limit. Each quick clear also counts as a visit.
        /// </summary>
        public int RestQuickClears(int area)
        {
            if (!stage.canMopUp)
                return -1;
            int clears = stage.mopUpLimit > 0 ? Math.Max(0, stage.mopUpLimit - CountOf(QuestObject.QuickClearKey(area, stage.id))) : -1;
            int visits = stage.RestDailyTimes();
            return clears < 0 || visits < 0 ? Math.Max(clears, visits) : Math.Min(clears, visits);
        }
    }

    extension(PlayLogLimit stage)
    {
        /// <summary>Remaining plays; -1 without a limit.</summary>
        public int RestDailyTimes() => stage.RestDailyTimes(CountOf(stage.playLogKey));

        /// <summary>Remaining resets of the play limit; -1 without a limit.</summary>
        public int RestRecoverTimes() => stage.RestRecoverTimes(CountOf(stage.recoverPlayLogKey));

        public bool CanUse() => stage.CanUse(CountOf(stage.playLogKey));

        public bool CanRecover() => stage.CanRecover(CountOf(stage.recoverPlayLogKey));
    }

    private static int CountOf(string? key) => ClientData.instance.userData?.GetPlayLogCount(key, ClientData.Today) ?? 0;
}

/// <summary>The stages that have been read, by area.</summary>
public static class QuestObjectDatabase
{
    private static Dictionary<int, QuestObject[]> QuestObjectsDB => ClientData.instance.Stages;

    public static void Add(int areaID, QuestObject[] stages) => QuestObjectsDB[areaID] = stages;

    public static QuestObject[]? Get(int areaID) => QuestObjectsDB.GetValueOrDefault(areaID);

    public static void Remove(int areaID) => QuestObjectsDB.Remove(areaID);

    public static void Clear() => QuestObjectsDB.Clear();
}
