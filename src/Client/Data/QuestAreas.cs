using Vellmarch.Client.Storage;
using Vellmarch.Engine;
using Vellmarch.Shared;
using Vellmarch.Shared.Account;
using Vellmarch.Shared.Tables;

namespace Vellmarch.Client.Data;

/// <summary>Finds quest areas. Their file is read once.</summary>
public static class QuestAreas
{
    /// <summary>Raids beyond this are for nobody.</summary>
    private const int HighestLevel = 1000;

    private static QuestGroupObject[]? questGroups;

    /// <summary>The areas are read again when next asked for.</summary>
    internal static void Clear() => questGroups = null;

    extension(QuestGroupObject)
    {
        /// <summary>All areas in the order of the file; none while it cannot be read.</summary>
        public static QuestGroupObject[] GetQuestGroups()
        {
            if (questGroups is not null)
                return questGroups;
            string text = FileManager.LoadText("StaticData/QuestData/QuestInfo.txt");
            if (Json.TryRead(text, out questGroups, out string problem))
                Log.Info("[QuestGroupObject] loaded.");
            else
                Log.Error($"The quest areas cannot be read: {problem}");
            return questGroups ?? [];
        }

        /// <summary>An area, open or not.</summary>
        public static QuestGroupObject? GetQuestObjByID(int targetID) =>
            Array.Find(QuestGroupObject.GetQuestGroups(), area => area.groupId == targetID);

        /// <summary>An area that is open.</summary>
        public static QuestGroupObject? GetQuestArea(int id)
        {
            QuestGroupObject[] areas = QuestGroupObject.GetQuestGroups();
            if (Array.Find(areas, area => area.groupId == id && area.groupCondition == 1) is { } found)
                return found;
            Log.Warning(areas.Length == 0 ? "[GetQuestObject] No quest loaded." : "invaild id");
            return null;
        }

        /// <summary>The stages of the bosses that can be fought now, by area and stage.</summary>
        public static Dictionary<(int Area, int Stage), QuestObject> GetCurrentRaidQuest()
        {
            Dictionary<(int, int), QuestObject> raids = [];
            foreach (QuestGroupObject area in QuestGroupObject.GetQuestGroups())
            {
                if (!area.IsRaidQuest() || !area.BossTag || !area.IsQuestTimeOK())
                    continue;
                foreach (QuestObject stage in QuestObject.GetQuestObjects(area.groupId) ?? [])
                    raids.TryAdd((area.groupId, stage.id), stage);
            }
            return raids;
        }

        /// <summary>The raid that suits the player best: the hardest that is not too hard, or else the easiest.</summary>
        public static ((int Area, int Stage) Place, QuestObject? Stage) GetMostOKRaidQuest()
        {
            List<UnitObject> units = ClientData.instance.userData?.units ?? [];
            int top = Math.Max(1, units.Count == 0 ? 1 : units.Max(unit => unit.lv));
            var raids = QuestGroupObject.GetCurrentRaidQuest().Select(raid => (Level: raid.Value.levels.At(0), raid.Key, raid.Value)).ToList();
            var suitable = raids.Where(raid => raid.Level <= top && top - raid.Level < HighestLevel).ToList();
            if (suitable.Count > 0)
                return suitable.MaxBy(raid => raid.Level) is var best ? (best.Key, best.Value) : default;
            var others = raids.Where(raid => raid.Level < HighestLevel).ToList();
            return others.Count > 0 && others.MinBy(raid => raid.Level) is var easiest ? (easiest.Key, easiest.Value) : default;
        }
    }

    extension(QuestGroupObject area)
    {
        public bool IsQuestTimeOK() => area.IsTimeOK(ClientData.ServerNow);
    }
}
