using System.Globalization;
using Vellmarch.Shared.Account;
using Vellmarch.Shared.Tables;

namespace Vellmarch.Session;

/// <summary>A stage that a team holds.</summary>
public readonly record struct HeldStage(int Area, int Stage)
{
    public string Name => QuestObject.GetQuestObject(Stage, Area)?.Title ?? "";
}

/// <summary>Teams that hold stages of an area. They cannot be changed until they are called back, or the area closes.</summary>
public static class HeldStages
{
    /// <summary>A marker in the lists of teams that only the server uses.</summary>
    private const int NoTeam = 99;

    extension(UserDataObject account)
    {
        /// <summary>The held stages, by team number.</summary>
        public Dictionary<int, HeldStage> GetHeldStages()
        {
            Dictionary<int, HeldStage> held = [];
            foreach ((string key, List<int> holders) in account.suppressComplete ?? [])
            {
                if (!int.TryParse(key, NumberStyles.None, CultureInfo.InvariantCulture, out int area)
                    || QuestGroupObject.GetQuestObjByID(area) is not { } group
                    || group.time is { dateEnd.Length: > 0 } time && ClientData.ServerNow > time.GetEndTime())
                    continue;
                // The first entry is the number of stages.
                for (int stage = 1; stage < holders.Count; stage++)
                {
                    if (holders[stage] is >= 0 and not NoTeam)
                        held[holders[stage]] = new HeldStage(area, stage);
                }
            }
            return held;
        }

        /// <summary>Stores which teams hold which stages, by area.</summary>
        public void TakeHolders(Dictionary<string, List<int>>? holders)
        {
            account.suppressComplete = holders;
            Topics.Tell(Topic.Teams);
        }

        /// <summary>The team that holds a stage; -1 for none.</summary>
        public int GetHolder(int area, int stage) =>
            account.GetHeldStages().Where(one => one.Value == new HeldStage(area, stage)).Select(static one => one.Key).FirstOrDefault(-1);

        /// <summary>All units of teams that hold a stage, including their supporters.</summary>
        public HashSet<int> GetHoldingUnits() =>
            [.. account.GetHeldStages().Keys.SelectMany(team => TeamKind.Suppression[account, team].Members)];
    }
}
