using Vellmarch.Client.Lobby.Quests;
using Vellmarch.Shared.Rules;

namespace Vellmarch.Client.Lobby.Raids;

/// <summary>A hill to fight in a raid, and the points for it.</summary>
/// <param name="Points">The points for a guest.</param>
/// <param name="HostPoints">The points for the player who leads the room.</param>
public sealed record RaidHill(QuestObject Quest, int Area, int Points, int HostPoints)
{
    public string Name => Caption.GetQuestName(Quest.id, Area);

    public int Level => Quest.levels?.FirstOrDefault() ?? 0;

    /// <summary>The action points that the hill costs now.</summary>
    public int Cost => StageCosts.Of(Quest, Area);

    /// <summary>What a victory brings the player, with the help that is hired.</summary>
    public int PointsFor(bool isHost) => RaidRules.WithBonus(isHost ? HostPoints : Points, RaidHelpers.ValueOf("score_boost"));

    /// <summary>The unit that represents the hill in battle.</summary>
    public int Unit => Quest.enemys?.FirstOrDefault()?.id ?? -1;

    /// <summary>Whether the player has the oil for the hill. Whoever hasn't is offered some.</summary>
    public bool HasOil()
    {
        bool isEnough = ClientData.instance.userData?.GetAP() >= Cost;
        if (!isEnough)
            UIFrameManager.OpenApRecoverPage("/raidpage", Cost);
        return isEnough;
    }

    /// <summary>The raids that can be fought now, with as much of their points as is known.</summary>
    public static List<RaidHill> Now =>
        [.. QuestGroupObject.GetCurrentRaidQuest().Select(static raid => Describe(raid.Value, raid.Key.Area))];

    /// <summary>The same after their points and the player's helpers have been fetched, if necessary.</summary>
    public static IEnumerator Fetch(Action<List<RaidHill>> found)
    {
        yield return CoroutineHub.AtOnce(
        [
            ClientData.Raids.raidBuffs is null ? ClientData.Raids.UpdatingRaidBuffList() : null,
            .. Now.Select(static hill => hill.Area).Distinct()
                .Where(static area => !ClientData.Raids.raidDataList.ContainsKey(area)).Select(ClientData.Raids.AcquireRaidData),
        ]);
        found(Now);
    }

    /// <summary>The one of several hills that suits the player best; null if it is not among them.</summary>
    public static RaidHill? BestOf(List<RaidHill> hills)
    {
        (int Area, int Stage) best = QuestGroupObject.GetMostOKRaidQuest().Place;
        return hills.Find(hill => (hill.Area, hill.Quest.id) == best);
    }

    /// <summary>A raid that is open or was lately; null for an unknown stage.</summary>
    public static RaidHill? Find(int area, int stage) =>
        QuestObject.GetQuestObject(stage, area) is { } quest ? Describe(quest, area) : null;

    private static RaidHill Describe(QuestObject quest, int area)
    {
        RaidDataObject? worth = ClientData.Raids.raidDataList.GetValueOrDefault(area)?.FirstOrDefault(raid => raid.id == quest.id);
        return new RaidHill(quest, area, worth?.GetPoint(isHost: false) ?? 0, worth?.GetPoint(isHost: true) ?? 0);
    }
}
