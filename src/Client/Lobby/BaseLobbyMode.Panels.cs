using System.Collections;
using Vellmarch.Client.Audio;
using Vellmarch.Client.Lobby.Home;
using Vellmarch.Client.Models;
using Vellmarch.Client.Ui.Lists;
using Vellmarch.Client.Ui.Overlays;
using Vellmarch.Client.Ui.Pages;
using Vellmarch.Client.Ui.Widgets;
using Vellmarch.Engine;
using Vellmarch.Engine.Assets;
using Vellmarch.Engine.Interface;
using Vellmarch.Session.Data;

namespace Vellmarch.Client.Lobby;

/// <summary>Pieces of the interface that are no pages: panels, effects, and what stays in the lobby beside the pages.</summary>
public sealed partial class BaseLobbyMode
{
    private const float InfoFadeIn = 0.3f, InfoFadeOut = 0.15f, BeforeOpening = 0.1f;

    /// <summary>Faces that are read in one frame.</summary>
    private const int FacesAtOnce = 20;

    private readonly Dictionary<string, SceneObject?> uiAssetList = [];
    private readonly Dictionary<string, bool> uiAssetStateList = [];
    private readonly Dictionary<int, Texture> unitCards = [];
    private bool openingProxy;

    /// <summary>Where pieces lie that stay in the lobby.</summary>
    public required Panel CreateUIParent { get; init; }

    /// <summary>Tells about a skill or a unit for as long as somebody holds its card.</summary>
    public required SkillInfoCard skillInfoTrigger { get; init; }

    /// <summary>Pages that are only made when somebody wants to see them.</summary>
    public List<SceneSplitObject> proxyList { get; } = [];

    public static void OpenSortPanel(SortComponent comp, SortPanel.SortCallback cb) => SortPanel.Open(comp, cb);

    public static void OpenFilterPanel(List<FilterComponent> comp, FilterPanel.FilterCallback cb, IReadOnlyList<FilterUtility.TypeUnit>? openTypeList = null) =>
        FilterPanel.Open(comp, cb, openTypeList);

    /// <summary>Plays an effect over the pages. It ends by itself.</summary>
    public SceneObject? OpenFXPrefab(string name) => Templates.Find(name)?.Copy(CreateUIParent.Object);

    /// <summary>Shows what the player has got; a second list waits until the first one has been seen.</summary>
    public void OpenAcquirePanel(IReadOnlyList<string> msgList, IReadOnlyList<CommonlyObject> gainList)
    {
        StartRoutine(Show());

        IEnumerator Show()
        {
            while (UIFrameManager.GetPage<AcquirePanel>().IsShown())
                yield return null;
            AcquirePanel.Open(msgList, gainList);
        }
    }

    /// <summary>Shows or hides what units say.</summary>
    public static void SwitchPopup(bool active)
    {
        if (instance)
            instance.PopupLayer.SetShown(active);
    }

    // ---- What stays in the lobby

    /// <summary>Shows a piece by the path of its template; it is made once.</summary>
    public SceneObject? OpenUIAsset(string assetID)
    {
        if (assetID == "")
            return null;
        if (uiAssetList.GetValueOrDefault(assetID) is not { } piece || !piece)
            uiAssetList[assetID] = piece = Templates.Find(assetID)?.Copy(CreateUIParent.Object);
        piece?.Show();
        return piece;
    }

    /// <summary>The pieces go and come with the home page.</summary>
    public void SwithUIAssetState(bool open)
    {
        if (open)
            RecoverUIAsset();
        else
            CloseUIAsset();
    }

    public void CloseUIAsset()
    {
        uiAssetStateList.Clear();
        foreach ((string path, SceneObject? piece) in uiAssetList)
        {
            uiAssetStateList[path] = piece is { ActiveInScene: true };
            piece?.Hide();
        }
    }

    public void RecoverUIAsset()
    {
        foreach ((string path, bool wasShown) in uiAssetStateList)
            uiAssetList[path].SetShown(wasShown);
    }

    // ---- A few words about a skill or a unit

    public bool IsSkillInfoTriggerShow => skillInfoTrigger is { Alpha: > 0 } && skillInfoTrigger.IsShown();

    /// <param name="skillID">Below 0 for a unit.</param>
    public void SwitchSkillInfoTrigger(bool isOpen, int skillID, int unitID)
    {
        if (isOpen && skillID < 0 && unitID < 0 || !isOpen && !skillInfoTrigger.IsShown())
            return;
        if (isOpen)
        {
            skillInfoTrigger.Setup(skillID >= 0 ? "skill" : "unit", skillID >= 0 ? skillID : unitID);
            skillInfoTrigger.Show();
            skillInfoTrigger.Alpha = 0;
            ButtonSFX.Click();
        }
        skillInfoTrigger.FadeTo(isOpen ? 1 : 0, isOpen ? InfoFadeIn : InfoFadeOut);
    }

    public void CloseSkillInfoTrigger() => SwitchSkillInfoTrigger(false, -1, -1);

    // ---- Pages that are made late

    /// <summary>Makes a page if it is not there yet, and opens it.</summary>
    /// <param name="myLocation">The page that makes way for it.</param>
    public void OpenProxyUI(string proxyName, string goURL, UIFramePage? myLocation)
    {
        SceneSplitObject? proxy = proxyList.Find(entry => entry.ProxyName == proxyName);
        string problem = openingProxy ? "Opening other proxy, plz wait"
            : proxyName == "" ? "Proxy Name is empty"
            : goURL == "" ? "Go URL is empty"
            : proxy is null ? $"Cannot find proxy by name: '{proxyName}'"
            : "";
        if (problem != "")
        {
            Log.Warning(problem);
            return;
        }
        openingProxy = true;
        CoroutineHub.GetInstance().StartRoutine(Open());

        IEnumerator Open()
        {
            OpenConnectingPage();
            yield return Wait.Seconds(BeforeOpening);
            proxy!.Init();
            UIFrameManager.CloseURL(myLocation?.URL);
            UIFrameManager.GoURL(goURL);
            CloseConnectingPage();
            openingProxy = false;
        }
    }

    // ---- Faces for lists of units

    /// <summary>Reads the faces of units and keeps them, so that lists show them at once.</summary>
    public IEnumerator LoadCards(IReadOnlyList<int> IDs)
    {
        for (int i = 0; i < IDs.Count; i++)
        {
            if (i % FacesAtOnce == FacesAtOnce - 1)
                yield return null;
            if (!unitCards.ContainsKey(IDs[i]) && UnitPhoto.FileOf(IDs[i]) is { } file)
            {
                AssetLoad<Texture> load = AssetStore.LoadLater<Texture>(file);
                yield return load;
                if (load.Asset is { } face)
                {
                    unitCards[IDs[i]] = face;
                    LateAsset.Remember(file, face);
                }
            }
            SetWindowProgress((i + 1f) / IDs.Count);
        }
    }
}
