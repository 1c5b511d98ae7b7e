using Vellmarch.Engine;
using Vellmarch.Shared;
using Vellmarch.Shared.Tables;

namespace Vellmarch.Session;

/// <summary>Finds quest areas.</summary>
public static class QuestAreas
{
    extension(QuestGroupObject)
    {
        /// <summary>All areas in the order of the file; none while it cannot be read.</summary>
        public static QuestGroupObject[] GetQuestGroups() =>
            ClientData.Tables.World.One<QuestGroupObject[]>("QuestData/QuestInfo.txt") ?? [];

        /// <summary>An area by id, open or not.</summary>
        public static QuestGroupObject? GetQuestObjByID(int targetID) =>
            Array.Find(QuestGroupObject.GetQuestGroups(), area => area.groupId == targetID);

        /// <summary>An area by id; null when it is closed.</summary>
        public static QuestGroupObject? GetQuestArea(int id)
        {
            QuestGroupObject[] areas = QuestGroupObject.GetQuestGroups();
            if (Array.Find(areas, area => area.groupId == id && area.groupCondition == 1) is { } found)
                return found;
            Log.Warning(areas.Length == 0 ? "[GetQuestObject] No quest loaded." : "invaild id");
            return null;
        }

        /// <summary>Whether an area has been closed for so many days. The tables only tell of the present or next time of each.</summary>
        public static bool IsAnyOver(int days) => QuestGroupObject.GetQuestGroups().Any(area =>
            DateTimeTextConverter.TryParse(area.time?.dateEnd, out DateTime end) && end < ClientData.ServerNow.AddDays(-days));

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
            List<KeyValuePair<(int, int), QuestObject>> raids = [.. QuestGroupObject.GetCurrentRaidQuest()];
            if (raids.Count == 0)
                return default;
            int top = ClientData.instance.userData?.units?.Max(unit => (int?)unit.lv) ?? 1;
            List<KeyValuePair<(int, int), QuestObject>> bearable = raids.FindAll(raid => raid.Value.levels.At(0) <= top);
            ((int, int) place, QuestObject stage) =
                bearable.Count > 0 ? bearable.MaxBy(raid => raid.Value.levels.At(0)) : raids.MinBy(raid => raid.Value.levels.At(0));
            return (place, stage);
        }
    }

    extension(QuestGroupObject area)
    {
        /// <summary>The name for lists; empty for areas whose picture already contains it.</summary>
        public string ListedName => (area.showTC & QuestGroupObject.TCFlag.ShowName) != 0 ? Caption.Get(area.name) : "";

        /// <summary>The description of an area; "" when it has none to show.</summary>
        public string Description => (area.showTC & QuestGroupObject.TCFlag.ShowInfo) != 0 ? Caption.Get("QuestInfo_" + area.name) : "";

        public bool IsQuestTimeOK() => area.IsTimeOK(ClientData.ServerNow);
    }
}
