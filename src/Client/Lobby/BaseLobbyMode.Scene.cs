using System.Collections;
using System.Numerics;
using Vellmarch.Client.Audio;
using Vellmarch.Client.Lobby.Themes;
using Vellmarch.Client.Models;
using Vellmarch.Client.Ui.Pages;
using Vellmarch.Engine;
using Vellmarch.Engine.Interface;
using Vellmarch.Engine.World;
using Vellmarch.Session.Data;
using Vellmarch.Session.Storage;
using Vellmarch.Shared.Tables;

namespace Vellmarch.Client.Lobby;

/// <summary>The place behind the pages, and the team that waits there.</summary>
public sealed partial class BaseLobbyMode
{
    public const string DefaultTheme = "Themes/Trivet";
    private const string defaultBGMPath = "base";

    private LobbySceneRoot? lobbySceneGO;
    private readonly List<PopupSpeaker> mySpeakerList = [];
    private string shownTheme = "", NowBGMPath = "";
    private bool isSpeaking, hasNewTeam;

    /// <summary>Where the bubbles of the lobby's place lie, below all pages.</summary>
    public required Panel PopupLayer { get; init; }

    public string GetNowBGMPath => NowBGMPath == "" ? defaultBGMPath : NowBGMPath;

    /// <summary>Shows the place that the player has chosen, and plays its music.</summary>
    public IEnumerator changeLobbyThemes()
    {
        ThemesObject? theme = ClientData.GetThemesDate(ClientData.instance.userData?.lobbyID ?? -1);
        string path = ClientData.instance.userData?.lobbyGOPath is { Length: > 0 } chosen ? chosen : theme?.path ?? DefaultTheme;
        if (path != shownTheme && (Templates.Find(path) ?? (lobbySceneGO ? null : Templates.Find(DefaultTheme))) is { } template)
        {
            if (lobbySceneGO)
                lobbySceneGO.Destroy();
            yield return null;
            lobbySceneGO = template.Copy<LobbySceneRoot>(SceneRoot);
            shownTheme = path;
            yield return null;
        }
        if (!isInEnterNow)
            RefreshTeammates();
        NowBGMPath = theme?.bgmPath is { Length: > 0 } music ? music : defaultBGMPath;
        MusicManager.play(NowBGMPath, 1, 1);
    }

    /// <summary>Whoever joined on another page stands there when the player comes home.</summary>
    private void ShowNewTeam()
    {
        if (hasNewTeam && UIFrameManager.GetPageFromURL(homeURL).IsShown())
            RefreshTeammates();
    }

    /// <summary>Puts the team on the spots of the place, in another order each time.</summary>
    public void RefreshTeammates()
    {
        hasNewTeam = false;
        if (!lobbySceneGO)
            return;
        SceneObject[] unitSpots = lobbySceneGO.unitSpots;
        foreach (SceneObject unit in unitSpots.SelectMany(static spot => spot.Children).ToArray())
            unit.Destroy();
        mySpeakerList.Clear();
        isSpeaking = false;
        List<int> team = [.. ClientData.instance.userData?.GetTeamList(Shared.Account.UserDataObject.Selected, true) ?? []];
        MiscUtilities.RandomShuffle(team);
        if (team.Count > unitSpots.Length)
            Log.Warning($"The place has {unitSpots.Length} spots for {team.Count} units.");
        for (int i = 0; i < Math.Min(team.Count, unitSpots.Length); i++)
            AddTeammateToBase(team[i], unitSpots[i], (i + 98) / 100f);
    }

    private void AddTeammateToBase(int id, SceneObject spot, float animOffset)
    {
        if (ClientData.GetUnitData(id) is not { } row || ClientData.instance.GetClassConfig(row._class) is null)
        {
            Log.Warning($"Missing unit data or class config: {id}");
            return;
        }
        Model? model = FileManager.LoadAsset<Model>(row.GetModelPath(-1) ?? "") ?? FileManager.LoadAsset<Model>(UnitDataObject.GetUnitPathByID(-1));
        if (model is null)
        {
            Log.Warning($"Add teammate to base failed ({id})");
            return;
        }
        SceneObject unit = model.BuildUnit();
        // Whoever comes into the yard gets off.
        foreach (Horse mount in unit.GetAllBelow<Horse>().ToArray())
            mount.Object.DestroyNow();
        unit.Add(new FakeUnit { UnitID = id });
        unit.Parent = spot;
        unit.ResetPlace();
        if (UnitDataObject.IsMyMainUnit(id) && ClientData.instance.AvatarData is { } look)
            CharactorGen.Dress(unit, look);
        else
            mySpeakerList.Add(unit.Add(new PopupSpeaker { UnitID = id, Asked = LetSpeak }));
        unit.Add(new HitBox { Box = new Extent(new Vector3(-0.3f, 0, -0.3f), new Vector3(0.3f, 1.15f, 0.3f)) });
        spot.Get<BasePositionMark>()?.Setup(unit, animOffset);
    }

    /// <summary>While the place is to be seen, one unit at a time has something to say.</summary>
    private void LetSomebodySpeak()
    {
        if (isSpeaking || mySpeakerList.Count == 0 || !UIFrameManager.GetPageFromURL(homeURL).IsShown())
            return;
        isSpeaking = true;
        StartRoutine("talk", Talk(mySpeakerList[Random.Shared.Next(mySpeakerList.Count)]));
    }

    /// <summary>Answers a click; whoever is speaking stops.</summary>
    private void LetSpeak(PopupSpeaker speaker)
    {
        isSpeaking = true;
        StartRoutine("talk", Talk(speaker, wasAsked: true));
    }

    private IEnumerator Talk(PopupSpeaker speaker, bool wasAsked = false)
    {
        yield return null;
        if (speaker)
            yield return speaker.Speak(PopupLayer, wasAsked);
        isSpeaking = false;
    }
}
