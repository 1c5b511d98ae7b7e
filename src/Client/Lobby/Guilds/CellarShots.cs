using Vellmarch.Client.App;
using Vellmarch.Client.Battle.Stage;
using Vellmarch.Client.Lobby.Account;
using Vellmarch.Session.Net;
using Vellmarch.Shared.Requests;

namespace Vellmarch.Client.Lobby.Guilds;

/// <summary>Pictures of the guild's dungeon, and of a visit there.</summary>
public static class CellarShots
{
    private const int Sign = 2036;

    [AddsShots]
    public static void Register()
    {
        Add("guild-cellar");
        Add("guild-booty", "Cellar_booty");
        Add("guild-given", "Cellar_log");
        Add("guild-cellar-rules", "rules");
        Shots.Add("guild-cellar-elsewhere", new Shot(ShowElsewhere) { IsSeasoned = true });
        Shots.Add("guild-cellar-closed", new Shot(ShowClosed) { IsSeasoned = true });
        Add("guild-cellar-way", "go down");
        Shots.Add("guild-cellar-battle", new Shot(static () => Fight(ends: false)) { IsSeasoned = true, Limit = 400 });
        Shots.Add("guild-cellar-end", new Shot(static () => Fight(ends: true)) { IsSeasoned = true, Limit = 400 });
    }

    private static void Add(string name, params string[] buttons) =>
        Shots.Add(name, new Shot(() => Open(buttons)) { IsSeasoned = true });

    private static IEnumerator Open(params string[] buttons)
    {
        yield return AppShots.VisitPage();
        yield return FoundGuild();
        UIFrameManager.GoURL(DungeonStage.Cellar);
        yield return Wait.Seconds(1);
        yield return AppShots.Walk(buttons, fromTitle: false);
    }

    /// <summary>Shows the page as it looks after the boss has fallen.</summary>
    private static IEnumerator ShowClosed()
    {
        yield return Open("Cellar_booty");
        foreach (GuildDungeonDesignData row in ClientData.Tables.guildDungeonDesignTable!.Rows)
        {
            if (ClientData.Guild.Dungeon.GetGuildDungeonData(row.id) is { } zone)
                (zone.hp, zone.available, zone.canReopen) = (0, false, true);
        }
        ClientData.Guild.Own!.activityPoint = 640;
        UIFrameManager.GetPage<KnightDungeonPage>()!.ShowZone(1);
        // The land is drawn in the next frames.
        yield return Wait.Seconds(0.5f);
    }

    /// <summary>Shows the page to somebody who has fought for another guild this week.</summary>
    private static IEnumerator ShowElsewhere()
    {
        yield return Open();
        ClientData.Guild.Dungeon.GetGuildDungeonData(1)!.wasElsewhere = true;
        UIFrameManager.GetPage<KnightDungeonPage>()!.ShowZone(1);
    }

    /// <summary>Founds a guild for the player.</summary>
    public static IEnumerator FoundGuild()
    {
        yield return Server.Do(new CreateGuild { name = GuildSample.Own.name!, iconID = Sign }, new Reply<CreateGuildResult>());
        yield return FetchGuild();
    }

    /// <summary>Fetches the player's account and guild after both have changed.</summary>
    public static IEnumerator FetchGuild()
    {
        yield return AccountRefresh.Now();
        yield return ClientData.instance.userData!.UpdateKnightsGuild();
    }

    private static IEnumerator Fight(bool ends)
    {
        yield return Open("go down", "to battle");
        yield return Wait.Until("the battle", static () => SceneController.ins?.Battle.Ready.Any() == true, 60);
        yield return Wait.Seconds(6);
        if (!ends)
            yield break;
        yield return AppShots.Press("speed 4");
        SceneController.ins!.IsAuto = true;
        yield return Wait.Until("the end", static () => SceneObject.Find("visit") is not null, 300);
    }
}
