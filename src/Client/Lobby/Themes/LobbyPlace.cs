using System.Collections;
using System.Numerics;
using Vellmarch.Client.Audio;
using Vellmarch.Client.Lobby.Home;
using Vellmarch.Client.Models;
using Vellmarch.Engine;
using Vellmarch.Engine.Interface;
using Vellmarch.Engine.World;
using Vellmarch.Session.Data;
using Vellmarch.Session.Storage;
using Vellmarch.Shared.Account;
using Vellmarch.Shared.Tables;

namespace Vellmarch.Client.Lobby.Themes;

/// <summary>The place behind the pages, and the team that waits there and talks.</summary>
public sealed class LobbyPlace : Component
{
    public const string DefaultTheme = "Themes/Trivet";
    private const string DefaultMusic = "base";

    private static readonly Extent Figure = new(new Vector3(-0.3f, 0, -0.3f), new Vector3(0.3f, 1.15f, 0.3f));

    private readonly List<PopupSpeaker> speakers = [];
    private LobbySceneRoot? scene;
    private string shownTheme = "";
    private bool hasNewTeam;

    /// <summary>Where the bubbles of its people lie, below all pages.</summary>
    public required Panel PopupLayer { get; init; }

    public string Music { get; private set; } = DefaultMusic;

    /// <summary>Shows the place that the player has chosen, and plays its music.</summary>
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
            shownTheme = path;
            yield return null;
        }
        if (!BaseLobbyMode.isInEnterNow)
            PlaceTeam();
        Music = theme?.bgmPath is { Length: > 0 } music ? music : DefaultMusic;
        MusicManager.play(Music, 1, 1);
    }

    /// <summary>Puts the team on the spots of the place, in another order each time.</summary>
    public void PlaceTeam()
    {
        hasNewTeam = false;
        if (!scene)
            return;
        SceneObject[] spots = scene.unitSpots;
        foreach (SceneObject unit in spots.SelectMany(static spot => spot.Children).ToArray())
            unit.Destroy();
        speakers.Clear();
        List<int> team = [.. ClientData.instance.userData?.GetTeamList(UserDataObject.Selected) ?? []];
        MiscUtilities.RandomShuffle(team);
        if (team.Count > spots.Length)
            Log.Warning($"The place has {spots.Length} spots for {team.Count} units.");
        for (int i = 0; i < Math.Min(team.Count, spots.Length); i++)
            Add(team[i], spots[i], (i + 98) / 100f);
        StartTalk(null);
    }

    /// <summary>A unit that joined on another page stands there when the player comes home.</summary>
    public void ShowNewTeam()
    {
        if (hasNewTeam && HomePage.instance.IsShown())
            PlaceTeam();
    }

    protected override void OnCreated() => TeamCommits.Changed += NoteTeam;

    protected override void OnDestroyed() => TeamCommits.Changed -= NoteTeam;

    protected override void OnEnabled() => StartTalk(null);

    private void NoteTeam(TeamKind kind)
    {
        hasNewTeam |= kind == TeamKind.Quests;
        ShowNewTeam();
    }

    private void Add(int id, SceneObject spot, float animOffset)
    {
        if (ClientData.GetUnitData(id) is not { } row || ClientData.instance.GetClassConfig(row._class) is null)
        {
            Log.Warning($"Missing unit data or class config: {id}");
            return;
        }
        Model? model = FileManager.LoadAsset<Model>(row.GetModelPath(-1) ?? "")
            ?? FileManager.LoadAsset<Model>(UnitDataObject.GetUnitPathByID(-1));
        if (model is null)
        {
            Log.Warning($"Add teammate to base failed ({id})");
            return;
        }
        SceneObject unit = model.BuildUnit();
        // Riders stand in the yard without their mounts.
        foreach (Horse mount in unit.GetAllBelow<Horse>().ToArray())
            mount.Object.DestroyNow();
        unit.Add(new FakeUnit { UnitID = id });
        unit.Parent = spot;
        unit.ResetPlace();
        if (UnitDataObject.IsMyMainUnit(id) && ClientData.instance.AvatarData is { } look)
            CharactorGen.Dress(unit, look);
        else
            speakers.Add(unit.Add(new PopupSpeaker { UnitID = id, Asked = StartTalk }));
        unit.Add(new HitBox { Box = Figure });
        spot.Get<BasePositionMark>()?.Setup(unit, animOffset);
    }

    /// <summary>The unit that is speaking stops, and another one may begin.</summary>
    private void StartTalk(PopupSpeaker? asked)
    {
        if (Object.ActiveInScene)
            StartRoutine("talk", Talk(asked));
    }

    /// <summary>While the place is to be seen, one unit at a time has something to say.</summary>
    private IEnumerator Talk(PopupSpeaker? asked)
    {
        yield return null;
        if (asked)
            yield return asked.Speak(PopupLayer, wasAsked: true);
        while (true)
        {
            yield return Wait.UntilPlayer(() => speakers.Count > 0 && HomePage.instance.IsShown());
            yield return null;
            yield return speakers.ElementAtOrDefault(Random.Shared.Next(speakers.Count))?.Speak(PopupLayer);
        }
    }
}
