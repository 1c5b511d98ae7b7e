using Vellmarch.Client.App;
using Vellmarch.Client.Lobby.Equipment;
using Vellmarch.Client.Lobby.Gifts;
using Vellmarch.Client.Lobby.Guilds;
using Vellmarch.Client.Lobby.Home;
using Vellmarch.Client.Lobby.Legions;
using Vellmarch.Client.Lobby.Loading;
using Vellmarch.Client.Lobby.Market;
using Vellmarch.Client.Lobby.Profile;
using Vellmarch.Client.Lobby.Quests;
using Vellmarch.Client.Lobby.Raids;
using Vellmarch.Client.Lobby.Settings;
using Vellmarch.Client.Lobby.Social;
using Vellmarch.Client.Lobby.Themes;
using Vellmarch.Client.Lobby.Titles;
using Vellmarch.Client.Lobby.Units;
using Vellmarch.Client.Lobby.Yard;
using Vellmarch.Client.Stories.Review;

namespace Vellmarch.Client.Lobby;

/// <summary>Builds the lobby: the scene behind the pages, the router with all pages, and the controller.</summary>
public static class LobbyRoot
{
    /// <summary>The name of the object that holds the lobby.</summary>
    public const string Name = "____GameObject";

    /// <summary>The layers of messages, which no cover may hide, and of the speech bubbles behind the pages.</summary>
    private const int AboveAll = 130, BelowPages = -5;

    /// <summary>The steps of building the lobby, one a frame, so that the loading screen can show its progress.</summary>
    public static IReadOnlyList<Action<Scene>> Steps { get; } = [BuildFrame, BuildOverlays, BuildPages, BuildController];

    private static void BuildFrame(Scene scene)
    {
        SceneObject root = scene.Add(new SceneObject(Name));
        root.Add<UIFrameManager>();
    }

    private static void BuildPages(Scene scene)
    {
        UIFrameManager router = UIFrameManager.ins!;
        HomePages.AddTo(router);
        QuestPage.AddTo(router);
        router.Add(new PlotReviewPanel());
        TeamUnitListPage.AddTo(router);
        UnitDetailPage.AddTo(router);
        MarketPage.AddTo(router);
        Arena.Arena.AddTo(router);
        Armory.AddTo(router);
        RaidPage.AddTo(router);
        router.Add(new SpellPage());
        router.Add(new AlchemyPanel());
        router.Add(new GiftContentPage());
        SnsPage.AddTo(router);
        KnightsTabPage.AddTo(router);
        router.Add(new UserProfilePage());
        router.Add(new SnsThemePage());
        router.Add(new AchievementTitlePage());
        router.Add(new SystemSettingPage());
        router.Add(new ThemesPage());
        router.Add(new LegionPanel());
        router.Add(new LobbyMode());
    }

    private static void BuildOverlays(Scene scene)
    {
        UIFrameManager router = UIFrameManager.ins!;
        router.Add(new LoadingPage());
        router.Add(new ConnectingPage());
        router.Add(new WindowPage());
        router.Add(new MessagePage(BaseLobbyMode.msgBoxURL));
        router.Add(new MessagePage(BaseLobbyMode.fixedMsgBoxURL));
        router.Add(new MessagePage(BaseLobbyMode.noticeMsgURL));
        router.Add(new MessagePage(BaseLobbyMode.inputMsgBoxURL, MessageParts.Input));
        router.Add(new MessagePage(BaseLobbyMode.numMsgBoxURL, MessageParts.Amount));
        router.Add(new MessagePage(BaseLobbyMode.fixNumMsgBoxURL, MessageParts.Amount));
        router.Add(new MessagePage(BaseLobbyMode.gachaMsgBoxURL));
        router.Add(new MessagePage(PatienceQuestion.URL)).Depth = AboveAll;
        router.Add(new MessagePage(RequestFeedback.LineLostURL)).Depth = AboveAll;
    }

    /// <summary>Builds the controller, after everything that it opens.</summary>
    private static void BuildController(Scene scene)
    {
        SceneObject root = UIFrameManager.ins!.Object;
        Panel popups = new()
        {
            Name = "popups", Depth = BelowPages, Width = Screen.LayoutWidth, Height = Screen.LayoutHeight, Parent = root,
        };
        Panel block = new() { Name = "loading block", OnTop = true, Depth = 120, Children = { new Blocker { Parts = { Anchor.Fill() } } } };
        block.Hide();
        block.Parent = root;
        Panel extras = new() { Name = "extras", Depth = 5, Width = Screen.LayoutWidth, Height = Screen.LayoutHeight, Parent = root };
        SkillInfoCard info = new() { Parent = root };
        LobbyPlace place = new() { Name = "place", PopupLayer = popups, Parent = root };
        root.Add(new CoverWatch());
        root.Add(new BaseLobbyMode
        {
            Place = place, News = root.Add(new NewsLine()), LoadingBlock = block, CreateUIParent = extras, skillInfoTrigger = info,
        });
    }
}
