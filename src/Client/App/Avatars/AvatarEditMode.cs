using Vellmarch.Client.Lobby.Themes;
using Vellmarch.Engine.World;
using Vellmarch.Session.Storage;

namespace Vellmarch.Client.App.Avatars;

/// <summary>Changes the look of the player's figure, with the styles that the player has.</summary>
public sealed partial class AvatarEditMode : Panel
{
    private readonly CharactorGen charactorGen = new();
    private AvatarStyles styles = new(0, null);
    private SceneObject? unitSpot;
    private MyUnit? myUnit;
    private bool hasChangedButHaventSaved;
    private Transition Transition = null!;
    private MessageBox MessageBox = null!;

    public static void Build(Scene scene)
    {
        AvatarEditMode mode = new();
        mode.MessageBox = MessageBox.AddTo(scene);
        mode.Transition = scene.Add(new Transition());
        scene.Add(mode);
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        GlobalStates.currentMode = GlobalStates.Mode.TitleMode;
    }

    protected override void OnStarted()
    {
        MusicManager.play("title", 1, 1);
        Transition.FadeIn();
        LobbySceneRoot? place = Templates.Find("Themes/Workshop")?.Copy<LobbySceneRoot>();
        place?.Object.Spawn();
        unitSpot = place?.unitSpots.FirstOrDefault() ?? SceneObject.Spawn("spot");
        if (Setup())
            StartRoutine(ShowAvatar());
        else
            MessageBox.Show(Caption.Get("Error"), Caption.Get("Avatar_NoFigure"), SwitchSceneToLobby, isCancel: false);
    }

    /// <summary>Loads the player's figure; false without one.</summary>
    private bool Setup()
    {
        if (ClientData.instance.AvatarData is not { } look
            || ClientData.instance.userData?.units?.Find(static unit => UnitDataObject.IsMyMainUnit(unit.id)) is not { } unit
            || ClientData.GetUnitData(unit.id)?.GetModelPath(-1) is not { } path || FileManager.LoadAsset<Model>(path) is not { } model)
            return false;
        myUnit = model.BuildUnit().Add<MyUnit>();
        myUnit.StandAside();
        myUnit.Parent = unitSpot;
        charactorGen.Setup(look);
        styles = new AvatarStyles(look.gender, ClientData.instance.avatarExtraStyle);
        UpdateAvatarAndUI(charactorGen);
        return true;
    }

    private IEnumerator ShowAvatar()
    {
        myUnit!.SetupAnim();
        myUnit.RunIn();
        yield return Wait.Seconds(1);
        myUnitSprite.Open();
        yield return Wait.Until("the figure", () => myUnit.done, 10);
        CharGenUI.Show();
        CharGenUI.Alpha = 0;
        CharGenUI.FadeTo(1, 0.3f);
    }

    /// <summary>Shows a look on the figure and on its portrait, and lists its styles.</summary>
    private void UpdateAvatarAndUI(CharactorGen look)
    {
        if (myUnit)
            CharactorGen.MyUnitRefresh(myUnit.Object, look);
        myUnitSprite.Setup(look);
        foreach (StyleRow row in rows)
            row.Show(look, styles);
    }

    private void SelectChangeStyle(AvatarPart _selectType) => styleUIRoot.Open(_selectType, charactorGen, styles);

    private void ChangeSkinColor()
    {
        ButtonSFX.Open();
        styles.TakeNext(AvatarPart.skinColor, charactorGen);
        hasChangedButHaventSaved = true;
        UpdateAvatarAndUI(charactorGen);
    }

    private void BackToLobby()
    {
        if (hasChangedButHaventSaved)
            MessageBox.ShowLoss(Caption.Get("ChangeAvatarSkin"), Caption.Get("ChangeAvatar_backHint"), SwitchSceneToLobby);
        else
            SwitchSceneToLobby();
    }

    private static void SwitchSceneToLobby() => MySceneManager.SwitchScene(MySceneManager.Type.LOBBY);
}
