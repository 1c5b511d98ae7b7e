using Vellmarch.Client.Lobby.Home;
using Vellmarch.Engine.Assets;
using Vellmarch.Engine.World;
using Vellmarch.Session.Storage;

namespace Vellmarch.Client.Lobby.Themes;

/// <summary>The scene behind the pages, with the team that waits and talks there.</summary>
public sealed class LobbyPlace : Component
{
    private const string DefaultTheme = "Themes/Trivet";
    private const string DefaultMusic = "base";
    private const string LastTheme = "lastTheme";

    private static readonly Extent Figure = new(new Vector3(-0.3f, 0, -0.3f), new Vector3(0.3f, 1.15f, 0.3f));

    private Chatter chatter = null!;
    private LobbySceneRoot? scene;
    private string shownTheme = "", music = DefaultMusic;
    private bool hasNewTeam;

    /// <summary>The units on the spots.</summary>
    private HashSet<int> placed = [];

    /// <summary>The parent of the units' speech bubbles, below all pages.</summary>
    public required Panel PopupLayer { get; init; }

    /// <summary>Whether the scene is drawn. A page that fills the window with another world switches it off.</summary>
    public bool IsSeen
    {
        get;
        set
        {
            field = value;
            if (scene)
                scene.sceneCam.Enabled = value;
        }
    } = true;

    /// <summary>The music of the open page if it has its own, otherwise that of the theme.</summary>
    public string Music => UIFrameManager.activePage is { } page && page.IsShown() && page.Object.GetBelow<SwitchBGM>() is { } own
        ? own.BGMPath : music;

    /// <summary>Says that the player will soon be at home, most likely at the same place as the last time.</summary>
    public static void Prepare() => Templates.Find(ClientFlag.GetStr(LastTheme))?.Prepare();

    /// <summary>Shows the theme that the player has chosen, and plays its music.</summary>
    public IEnumerator ShowTheme()
    {
        ThemesObject? theme = ClientData.GetThemesDate(ClientData.instance.userData?.lobbyID ?? -1);
        string path = ClientData.instance.userData?.lobbyGOPath is { Length: > 0 } chosen ? chosen : theme?.path ?? DefaultTheme;
        if (path != shownTheme && (Templates.Find(path) ?? (scene ? null : Templates.Find(DefaultTheme))) is { } template)
        {
            if (scene)
                scene.Destroy();
            yield return null;
            scene = template.Copy<LobbySceneRoot>(Object);
            scene.sceneCam.Enabled = IsSeen;
            shownTheme = path;
            ClientFlag.SetStr(LastTheme, path);
            yield return null;
        }
        if (!BaseLobbyMode.isInEnterNow)
            PlaceTeam();
        music = theme?.bgmPath is { Length: > 0 } own ? own : DefaultMusic;
        MusicManager.play(Music, 1, 1);
    }

    /// <summary>Places the team on the spots of the theme, in a new order each time.</summary>
    public void PlaceTeam()
    {
        // Nobody can take a spot in a hidden scene.
        hasNewTeam = !Object.ActiveInScene;
        if (!scene || hasNewTeam)
            return;
        placed = [.. Team];
        chatter.Invite(Gather(scene.unitSpots));
    }

    /// <summary>Places the team on the spots of any scene, in a new order each time, and removes the units that stood there.</summary>
    /// <returns>The units that can speak; the player's own figure is silent.</returns>
    public static IEnumerable<PopupSpeaker> Gather(SceneObject[] spots)
    {
        foreach (SceneObject unit in spots.SelectMany(static spot => spot.Children).ToArray())
            unit.Destroy();
        List<int> team = [.. Team];
        MiscUtilities.RandomShuffle(team);
        if (team.Count > spots.Length)
            Log.Warning($"The place has {spots.Length} spots for {team.Count} units.");
        List<PopupSpeaker> speakers = [];
        foreach ((int i, (int id, SceneObject spot)) in team.Zip(spots).Index())
        {
            if (Stand(id, spot, (i + 98) / 100f, ClientData.instance.AvatarData) is { } unit && !UnitDataObject.IsMyMainUnit(id))
                speakers.Add(unit.Add(new PopupSpeaker { UnitID = id }));
        }
        return speakers;
    }

    /// <summary>
    /// The areas of all buttons on and beside the home page, without the banners: most of them are scrolled out of their frame.
    /// </summary>
    private static IEnumerable<Box> Keys =>
        new[] { HomePage.instance?.Object, BaseLobbyMode.instance?.CreateUIParent.Object }
            .SelectMany(static part => part?.GetAllBelow<Button>() ?? [])
            .Where(static key => key.IsShown() && key.Object.GetAbove<ScrollView>() is null).Select(static key => key.WorldBox);

    /// <summary>Starts reading the team's models on another thread, while the rest of the lobby is prepared.</summary>
    public static void FetchTeam()
    {
        foreach (int id in Team)
        {
            if (ClientData.GetUnitData(id)?.GetModelPath(-1) is { Length: > 0 } path)
                AssetStore.LoadLater<Model>(path);
        }
    }

    /// <summary>The team that stands at home.</summary>
    public static IReadOnlyList<int> Team => ClientData.instance.userData?.GetTeamAtHome() ?? [];

    /// <summary>Shows changes of the team that were made on other pages, once the player is back on the home page.</summary>
    public void ShowNewTeam()
    {
        if (hasNewTeam && HomePage.instance.IsShown())
            PlaceTeam();
    }

    protected override void OnCreated()
    {
        chatter = Object.Add(new Chatter
        {
            PopupLayer = PopupLayer, IsSeen = static () => HomePage.instance.IsShown(),
            Taken = static () => [.. HomePage.instance?.NewsBoxes ?? [], .. Keys],
        });
        Topics.Changed += NoteTeam;
    }

    protected override void OnDestroyed() => Topics.Changed -= NoteTeam;

    /// <summary>Notes whether the team is another one, which it also is after a promotion or a farewell.</summary>
    private void NoteTeam(Topic changed)
    {
        if ((changed & (Topic.Account | Topic.Teams)) == Topic.None)
            return;
        hasNewTeam |= !placed.SetEquals(Team);
        ShowNewTeam();
    }

    /// <summary>Places the figure of another player on a spot.</summary>
    public static SceneObject? Stand(AvatarObject player, SceneObject spot) =>
        Stand(UnitDataObject.FigureOf(player.gender), spot, 1, player);

    /// <summary>Places a unit on a spot; returns null when it has no model.</summary>
    /// <param name="animOffset">The speed of its idle clip.</param>
    /// <param name="look">The look of the player, for a player's own figure.</param>
    public static SceneObject? Stand(int id, SceneObject spot, float animOffset = 1, AvatarObject? look = null)
    {
        if (ClientData.GetUnitData(id) is not { } row || ClientData.instance.GetClassConfig(row._class) is null)
        {
            Log.Warning($"Missing unit data or class config: {id}");
            return null;
        }
        Model? model = FileManager.LoadAsset<Model>(row.GetModelPath(-1) ?? "")
            ?? FileManager.LoadAsset<Model>(UnitDataObject.GetUnitPathByID(-1));
        if (model is null)
        {
            Log.Warning($"Add teammate to base failed ({id})");
            return null;
        }
        SceneObject unit = model.BuildUnit();
        // Riders are shown without their mounts.
        foreach (Horse mount in unit.GetAllBelow<Horse>().ToArray())
            mount.Object.DestroyNow();
        unit.Add(new FakeUnit { UnitID = id });
        DebugUI.SendMsg($"AddTeammateToBase ({id})");
        unit.Parent = spot;
        unit.ResetPlace();
        if (UnitDataObject.IsMyMainUnit(id) && look is not null)
            CharactorGen.Dress(unit, look);
        unit.Add(new HitBox { Box = Figure });
        spot.Get<BasePositionMark>()?.Setup(unit, animOffset);
        return unit;
    }
}
