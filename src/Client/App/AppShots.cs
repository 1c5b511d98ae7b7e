using Vellmarch.Session.Storage;
using Vellmarch.Shared;

namespace Vellmarch.Client.App;

/// <summary>Screenshots of the way from the logo to the lobby, with a new account if the player's folder has none.</summary>
public static class AppShots
{
    private const float Settling = 1.5f;

    private static readonly string[] RoadToFigure = ["begin", "no", "enter", "agree", "accept", "female"];

    [AddsShots]
    public static void Register()
    {
        Shots.Add("logo", () => Visit("Logo", 2));
        Shots.Add("launch", () => Visit("Title", 1));
        Shots.Add("title", () => Visit("Title", 12));
        Shots.Add("first-question", () => Walk("begin"));
        Shots.Add("prologue", () => Walk("begin", "yes", "skip"));
        Shots.Add("entrance", () => Walk("begin", "no"));
        Shots.Add("treaty", () => Walk("begin", "no", "enter"));
        Shots.Add("gender", () => Walk("begin", "no", "enter", "agree", "accept"));
        Shots.Add("figure", () => Walk([.. RoadToFigure, "next hair", "random name"]));
        Shots.Add("invitation", AskForInvitation);
        Shots.Add("lobby", new Shot(EnterLobby) { Settle = 3 });
        Shots.Add("home-news", ShowNews);
        Shots.Add("more-places", () => VisitPage("elsewhere"));
        Shots.Add("first-way-in", new Shot(SeeFirstWayIn) { Settle = 0.2f });
        Shots.Add("boss", WarnOfBoss);
        Shots.Add("login-bonus", () => ShowPresents());
        Shots.Add("first-week", () => ShowPresents("ok"));
        Shots.Add("welcome-back", WelcomeBack);
        Shots.Add("settings", () => VisitPage("settings"));
        Shots.Add("themes", () => VisitPage("settings", "tab Themes"));
        Shots.Add("themes-about", () => VisitPage("settings", "tab Themes", "about"));
        Shots.Add("wardrobe", () => VisitPage("settings", "look"));
        Shots.Add("wardrobe-styles", () => VisitPage("settings", "look", "AvatarHairStyle", "1_000005"));
        Shots.Add("wardrobe-clothes", () => VisitPage("settings", "look", "AvatarSkinStyle", "0_000009"));
        Shots.Add("bonds", () => VisitPage("elsewhere", "bonds"));
        Shots.Add("quests", () => VisitPage("quest"));
        Shots.Add("units", () => VisitPage("units"));
    }

    /// <summary>Plays on until the lobby is open and everything there has settled.</summary>
    public static IEnumerator EnterLobby()
    {
        if (IsInLobby && !KeyFocus.IsCovered)
        {
            // Close-ups of an earlier picture would lie over the next one.
            UIFrameManager.CloseWhatLiesOver();
            Lobby.BaseLobbyMode.GoHomePage();
        }
        else
        {
            yield return GoIn();
        }
        while (!IsInLobby)
        {
            // The question for an invitation, a story and presents come first.
            foreach (string button in (string[])["no code", "skip", "ok"])
                SceneObject.Find(button)?.Get<Button>()?.Click();
            yield return Wait.Seconds(0.5f);
        }
        Stories.Lessons.Teacher.KnowAll();
        yield return Wait.Seconds(Settling);
    }

    private static bool IsInLobby =>
        Lobby.BaseLobbyMode.instance && !Lobby.BaseLobbyMode.isInEnterNow && GlobalStates.currentMode == GlobalStates.Mode.LobbyMode;

    private static IEnumerator GoIn()
    {
        yield return Scenes.Load("Title");
        yield return Press("begin");
        // Where an account was forgotten, nobody is asked about the prologue.
        if (!Launch.InitMode.HasAccount)
            yield return Walk(
                [.. RoadToFigure[(LocalDataCacheObject.HasHadOne ? 2 : 1)..], "random name", "create"], fromTitle: false);
    }

    /// <summary>Only players on somebody else's server are asked.</summary>
    private static IEnumerator AskForInvitation()
    {
        Game.PlayAlone ??= static () => { };
        return Walk([.. RoadToFigure, "random name", "create"]);
    }

    /// <summary>Greets the player as on a new day, and presses buttons of what they are shown.</summary>
    private static IEnumerator ShowPresents(params string[] buttons)
    {
        yield return EnterLobby();
        CoroutineHub.GetInstance().StartRoutine(Lobby.LoginBonus.Campaigns.ShowCalendar());
        yield return Wait.Seconds(Settling);
        yield return Walk(buttons, fromTitle: false);
    }

    /// <summary>Shows the presents for a player who has been away for long.</summary>
    private static IEnumerator WelcomeBack()
    {
        yield return EnterLobby();
        UserDataObject account = ClientData.instance.userData!;
        account.regressionStateEndDate = DateTimeTextConverter.ToText(ClientData.ServerNow.AddDays(13));
        account.loginExtraRewardList =
        [
            new()
            {
                campaignID = "welcome_back", prefabName = "WelcomeBack", rule = LoginExtraReward.Regression, today = 1,
                message = Caption.Get("Login_WelcomeBack"), content = account.loginExtraRewardList![0].content,
            },
        ];
        Lobby.LoginBonus.Campaigns.OpenNext();
        yield return Wait.Seconds(Settling);
    }

    private static IEnumerator SeeFirstWayIn()
    {
        yield return GoIn();
        yield return Wait.Until("the way into the lobby", static () => SceneObject.Find("first tip") != null, 60);
        yield return Wait.Seconds(0.4f);
    }

    private static IEnumerator WarnOfBoss()
    {
        yield return EnterLobby();
        UIFrameManager.GetOrAddPage<Lobby.Home.BossMsgPanel>()?.Open(
            "The Ferryman is awake", "He wants his river back. Whoever has a raft should leave it where it is.");
    }

    internal static IEnumerator OpenPage(Action open, string[] buttons)
    {
        yield return EnterLobby();
        open();
        yield return Wait.Seconds(Settling);
        yield return Walk(buttons, fromTitle: false);
        yield return Wait.Seconds(Settling);
    }

    internal static IEnumerator VisitPage(params string[] buttons)
    {
        yield return EnterLobby();
        yield return Walk(buttons, fromTitle: false);
        yield return Wait.Seconds(Settling);
    }

    /// <summary>Shows the home page with everything that the server can put there.</summary>
    private static IEnumerator ShowNews()
    {
        yield return EnterLobby();
        UserDataObject account = ClientData.instance.userData!;
        (account.devotionMsg, account.devotionCount) = (new DevotionMsg { unitID = 2000 }, 12);
        (account.fullVerURL, account.fullVerMsg) = ("/questpage/", "A word from the server");
        Lobby.BaseLobbyMode.GoHomePage();
        yield return Wait.Seconds(Settling);
        ClientData.Shops.activityData = [new() { type = ShopLists.StageCostActivity, value = 750, stage = [new() { region = 1 }] }];
        Lobby.Home.HomePage.instance?.CatchUp();
        yield return Wait.Seconds(Settling);
    }

    private static IEnumerator Visit(string scene, float seconds)
    {
        yield return Scenes.Load(scene);
        yield return Wait.Seconds(seconds);
    }

    internal static IEnumerator Walk(params string[] buttons) => Walk(buttons, fromTitle: true);

    internal static IEnumerator Walk(string[] buttons, bool fromTitle)
    {
        if (fromTitle)
            yield return Scenes.Load("Title");
        foreach (string button in buttons)
            yield return Press(button);
        yield return Wait.Seconds(Settling);
    }

    /// <summary>Presses a button when it is there.</summary>
    public static IEnumerator Press(string name)
    {
        yield return Wait.Until(name, () => SceneObject.Find(name)?.ActiveInScene == true, 60);
        yield return Wait.Seconds(0.5f);
        SceneObject.Find(name)?.GetAllBelow<Button>().FirstOrDefault()?.Click();
    }
}
