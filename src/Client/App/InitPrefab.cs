using Vellmarch.Client.Lobby;
using Vellmarch.Client.Lobby.Loading;

namespace Vellmarch.Client.App;

/// <summary>
/// Opens the lobby. It is built once and kept; while the player is elsewhere it is hidden, and on every later
/// visit it only shows itself again.
/// </summary>
public sealed class InitPrefab : Panel
{
    private const string LobbyScene = "UISystemGen";

    /// <summary>Percents shown before there is any progress, so that the player sees at once that something moves.</summary>
    private const int FirstPercents = 15;

    private readonly Label debugLabel;
    private readonly GlassBar ProgBar;

    private InitPrefab()
    {
        (Width, Height) = (Screen.LayoutWidth, Screen.LayoutHeight);
        OnTop = true;
        Depth = 150;
        Children.Add(new LoadingScenery());
        Children.Add(new Widget
        {
            Name = "foot", Width = 820, Height = 160, Parts = { new Anchor { Bottom = new Edge(0) } },
            Children =
            {
                (debugLabel = new Label
                {
                    Name = "progress", Style = Lettering.Subheading.In(Palette.Paper).Outlined(), Position = new Vector2(0, 40),
                }),
                (ProgBar = new GlassBar { Width = 420, Height = 16, Position = new Vector2(0, 8) }),
                new FirstLoadingTips
                {
                    Name = "first tip", Style = Lettering.Strong.In(Palette.Paper), Width = 820, Height = 48, Wraps = true,
                    Align = new Vector2(0.5f, 0.5f), Position = new Vector2(0, -32),
                },
            },
        });
    }

    /// <summary>The root of the lobby's interface; null before the first visit.</summary>
    public static SceneObject? memoryObject { get; private set; }

    public static void Build(Scene scene) => scene.Add(new InitPrefab());

    /// <summary>Builds the lobby while something else covers the window. It stays hidden until the player comes in.</summary>
    public static IEnumerator BuildAhead()
    {
        if (memoryObject)
            yield break;
        yield return Scenes.LoadSlowly(LobbyScene, onTop: true);
        Keep();
        Close();
    }

    public static void Close()
    {
        if (memoryObject)
            memoryObject.Hide();
    }

    /// <summary>Destroys the lobby, as when another account takes over.</summary>
    public static void Forget()
    {
        if (memoryObject)
        {
            // Whoever waits for the end of a page, such as the next guests of a bell, would wait for ever.
            UIFrameManager.CloseWhatLiesOver();
            memoryObject.DestroyNow();
            BaseLobbyMode.backQuestURL = "";
        }
        memoryObject = null;
    }

    public static void GoStageScene() => MySceneManager.SwitchScene(MySceneManager.Type.STAGE);

    /// <summary>Goes back to the lobby.</summary>
    /// <param name="page">The page that is open there; "" for the home page.</param>
    public static void GoLobbyScene(string page)
    {
        BaseLobbyMode.backQuestURL = page;
        MySceneManager.SwitchScene(MySceneManager.Type.LOBBY);
    }

    public static void GoAvatarEditScene() => MySceneManager.SwitchScene(MySceneManager.Type.USER_AVATAR_EDITOR);

    public static void GoGVGScene()
    {
        Close();
        Scenes.Load("GuildArena");
    }

    protected override void OnStarted() => StartRoutine(Enter());

    private IEnumerator Enter()
    {
        SceneLoad? load = memoryObject ? null : Scenes.LoadSlowly(LobbyScene, onTop: true);
        if (load is null)
            Open();
        if (load is null && (BaseLobbyMode.instance is { WasShown: true } || Launch.Haste.IsThere))
        {
            // At once, since an empty picture would flash up between the curtain and the lobby.
            this.SetAlpha(0);
            Destroy();
            yield break;
        }
        int begun = Clock.Frame;
        for (int percent = 0; percent <= FirstPercents; percent++)
        {
            Show(percent);
            yield return AnyPress.OrAfter(0.05f, since: begun);
        }
        while (load is { IsDone: false })
        {
            Show(Math.Min(99, (int)(load.Progress * 100) + FirstPercents));
            yield return null;
        }
        Show(100);
        if (load is not null)
        {
            Keep();
            Open();
        }
        yield return AnyPress.OrAfter(0.25f, since: begun);
        Destroy();
    }

    private static void Open()
    {
        memoryObject?.Show();
        BaseLobbyMode.Renew();
    }

    private static void Keep()
    {
        memoryObject = SceneObject.Find(LobbyRoot.Name);
        memoryObject?.KeepAcrossScenes();
    }

    private void Show(int percent)
    {
        debugLabel.Text = $"{percent}%";
        ProgBar.Value = percent / 100f;
    }
}
