using System.Collections;
using Vellmarch.Client.App;
using Vellmarch.Client.Lobby.Home;
using Vellmarch.Client.Lobby.Quests;
using Vellmarch.Client.Lobby.Units;
using Vellmarch.Client.Ui;
using Vellmarch.Client.Ui.Pages;

namespace Vellmarch.Client.Lobby;

/// <summary>Pictures of the sections as somebody sees them who has played for a long time.</summary>
public static class SectionShots
{
    [AddsShots]
    public static void Register()
    {
        Shots.Add("units-many", () => Show("/teampage/"));
        Shots.Add("quests-later", () => Show("/questpage/2/3+1"));
        Shots.Add("quests-side", () => Show("/questpage/2032"));
        Shots.Add("quests-training", () => Show("/questpage/5201"));
        Shots.Add("quests-events", () => Show("/questpage/5001"));
    }

    private static IEnumerator Show(string url)
    {
        UIFrameManager router = ListShots.MakeWorld();
        router.Add(new BottomIconPage());
        QuestPage.AddTo(router);
        TeamUnitListPage.AddTo(router);
        UIFrameManager.GoURL(url);
        yield break;
    }
}
