using Vellmarch.Client.App;
using Vellmarch.Client.Lobby.Home;
using Vellmarch.Client.Lobby.Quests;
using Vellmarch.Client.Lobby.Units;

namespace Vellmarch.Client.Lobby;

/// <summary>Pictures of the sections for a player of some weeks.</summary>
public static class SectionShots
{
    [AddsShots]
    public static void Register()
    {
        Shots.Add("units-many", () => Show("/teampage/"));
        Shots.Add("quests-later", () => Show("/questpage/2/3"));
        Shots.Add("quests-side", () => Show("/questpage/2000"));
        Shots.Add("quests-training", () => Show("/questpage/5201"));
        Shots.Add("quests-events", ShowFestival);
    }

    /// <summary>Shows a festival that has begun, with its sale, and a chest that is ready.</summary>
    private static IEnumerator ShowFestival()
    {
        yield return Show("/questpage/1");
        ClientData.Shops.activityData = [new() { type = ShopLists.StageCostActivity, value = 750, stage = [new() { region = 5001 }] }];
        foreach (QuestGroupObject area in QuestGroupObject.GetQuestGroups().Where(static area => area.groupId is 5001 or 5002))
            area.time = new TimePeriod(
                $"{ClientData.ServerNow.AddDays(-1):yyyy-MM-dd HH:mm:ss}",
                $"{ClientData.ServerNow.AddDays(area.groupId - 4992.5):yyyy-MM-dd HH:mm:ss}");
        UserDataObject account = ClientData.instance.userData!;
        (account.questComplete!["3"], account.questComplete["5001"]) = ([6, 1, 1, 1, 1, 1, 1], [4, 7, 1]);
        (account.questProgress!["2"], account.questProgress["3"]) = (6, 6);
        account.suppressComplete = new() { ["5101"] = [3, 0, 1, 2] };
        AreaStory.KnowAll();
        UIFrameManager.GoURL("/questpage/5001/1+1");
    }

    internal static IEnumerator Show(string url)
    {
        UIFrameManager router = ListShots.MakeWorld();
        router.Add(new BottomIconPage());
        QuestPage.AddTo(router);
        TeamUnitListPage.AddTo(router);
        AreaStory.KnowAll();
        UIFrameManager.GoURL(url);
        yield break;
    }
}
