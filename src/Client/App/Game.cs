using Vellmarch.Battle;
using Vellmarch.Client.Castles;
using Vellmarch.Client.App.Avatars;
using Vellmarch.Client.App.Launch;
using Vellmarch.Client.App.Title;
using Vellmarch.Client.Battle.Stage;
using Vellmarch.Client.Lobby;
using Vellmarch.Client.Lobby.Home;
using Vellmarch.Client.Lobby.LoginBonus;
using Vellmarch.Client.Lobby.Themes;
using Vellmarch.Client.Lobby.Units;
using Vellmarch.Client.Stories.Lessons;
using Vellmarch.Engine.Interface.Drawing;
using Vellmarch.Session.Net;
using Vellmarch.Session.Storage;
using Vellmarch.Shared;
using Vellmarch.Shared.Wire;
using Vellmarch.Skin.Painting;

namespace Vellmarch.Client.App;

/// <summary>Puts the client together, with or without a window.</summary>
public static class Game
{
    private const int SignSize = 128;

    /// <summary>
    /// Starts the game again in the player's own world, for this time only; null for those who play there already.
    /// </summary>
    public static Action? PlayAlone { get; set; }

    /// <summary>Has later starts lead to the same server, once the player trusts its address; null for those who play at home.</summary>
    public static Action? KeepInvitation { get; set; }

    /// <summary>Whether it is known where to play. The first scene is shown before, while the player's own server starts.</summary>
    public static bool HasServer => SystemConfig.FolderAddress != "";

    /// <summary>The picture for the task bar.</summary>
    public static Texture Sign => SpriteAtlas.Skin.Find(Logo.Sign)!.ToTexture("sign", SignSize, SignSize);

    /// <summary>Makes the look, the texts and the scenes known to the engine.</summary>
    /// <param name="content">The world as it came with the program; its texts serve until newer ones are downloaded.</param>
    public static void Prepare(ContentFolder content)
    {
        DeEncode.Failed = Log.Info;
        Complaints.Heard = static (isError, text) => (isError ? (Action<string>)Log.Error : Log.Warning)(text);
        FileManager.BuiltInText = content.Read;
        GameSkin.Register();
        Label.FindCaption = Caption.Get;
        UIFramePage.MakeLesson = static key => new TutorialTrigger { tutorialKey = key };
        KeyFocus.NamePage = static () => UIFrameManager.URLInFront;
        KeyFocus.LacksArrow = static () =>
        {
            if (!Notice.IsRead)
                Notice.Show(Caption.Get("Keys_arrowFirst"));
        };
        KeyFocus.IsWorldPlayed = static () => GlobalStates.currentMode == GlobalStates.Mode.StageMode;
        RegisterScenes();
        Faces.Register();
        EffectTemplates.Register(content);
        LobbySceneRoot.Register(content);
        SympathyScene.Register();
        LoginExtraRewardPage.Register();
        LobbyExtraUI.Register();
    }

    /// <summary>The order gives the scenes their numbers.</summary>
    private static void RegisterScenes()
    {
        Scenes.Register("Logo", LogoAni.Build);
        Scenes.Register("Title", InitMode.Build);
        Scenes.Register("Op", TitleMode.Build);
        Scenes.Register("UISystem", InitPrefab.Build);
        Scenes.Register("UISystemGen", LobbyRoot.Steps);
        Scenes.Register("Stage", StageMode.Build);
        Scenes.Register("UserAvatarEdit", AvatarEditMode.Build);
        Scenes.Register("GuildArena", KightsGuildArenaMode.Build);
    }

    /// <summary>Chooses the server.</summary>
    public static void PlayOn(Uri address, WireKeys keys)
    {
        WireKeys.Current = keys;
        SystemConfig.FolderAddress = address.ToString();
        SystemConfig.Reset();
    }

    /// <summary>Shows the first scene.</summary>
    /// <param name="scene">The scene that opens in place of the game; null for the game.</param>
    public static void Begin(string? scene = null)
    {
        new ScreenTapFX().Object.KeepAcrossScenes();
        SceneObject.Spawn(nameof(PushHelper)).Add<PushHelper>();
        NotificationsManager.Init();
        RequestFeedback.Register();
        Button.Answered = ButtonSFX.Press;
        LocalFileHandler.instance.Complain = DiskNotice.Show;
        Scenes.Load(scene ?? "Logo");
    }
}
