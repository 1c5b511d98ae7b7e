using Vellmarch.Client.Lobby.Home;
using Vellmarch.Client.Lobby.Loading;
using Vellmarch.Client.Lobby.LoginBonus;
using Vellmarch.Client.Lobby.Quests;
using Vellmarch.Client.Lobby.Settings;
using Vellmarch.Client.Lobby.Units;
using Vellmarch.Client.Ui.Messages;
using Vellmarch.Client.Ui.Overlays;
using Vellmarch.Client.Ui.Pages;
using Vellmarch.Engine;
using Vellmarch.Engine.Interface;

namespace Vellmarch.Client.Lobby;

/// <summary>Builds what the lobby consists of: the place behind the pages, the router with all pages, and the controller.</summary>
public static class LobbyRoot
{
    /// <summary>The lobby's covers lie below this.</summary>
    private const int AboveAll = 130;

    /// <summary>One step a frame, so that the way in can show how far it is.</summary>
    public static IReadOnlyList<Action<Scene>> Steps { get; } = [BuildFrame, BuildOverlays, BuildPages];

    private static void BuildFrame(Scene scene)
    {
        SceneObject root = scene.Add(new SceneObject("____GameObject"));
        SceneObject place = new("place") { Parent = root };
        Panel popups = new() { Name = "popups", Width = Screen.LayoutWidth, Height = Screen.LayoutHeight, Parent = root };
        root.Add<UIFrameManager>();
        Panel block = new() { Name = "loading block", OnTop = true, Depth = 120, Children = { new Blocker { Parts = { Anchor.Fill() } } } };
        block.Hide();
        block.Parent = root;
        Panel extras = new() { Name = "extras", Depth = 5, Width = Screen.LayoutWidth, Height = Screen.LayoutHeight, Parent = root };
        SkillInfoCard info = new() { Parent = root };
        root.Add(new BaseLobbyMode { SceneRoot = place, PopupLayer = popups, LoadingBlock = block, CreateUIParent = extras, skillInfoTrigger = info });
    }

    private static void BuildPages(Scene scene)
    {
        UIFrameManager router = UIFrameManager.ins!;
        HomePages.AddTo(router);
        QuestPage.AddTo(router);
        router.Add(new UnitPage());
        router.Add(new SystemSettingPage());
        router.Add(new ThemesPage());
        BaseLobbyMode.instance!.proxyList.Add(new SceneSplitObject(DailyRewardPage.Proxy, static () => new DailyRewardPage()));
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
        router.Add(new MessagePage(BaseLobbyMode.patienceURL)).Depth = AboveAll;
    }
}
