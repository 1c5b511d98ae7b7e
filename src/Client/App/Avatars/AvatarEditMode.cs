using System.Collections;
using Vellmarch.Client.Audio;
using Vellmarch.Client.Data;
using Vellmarch.Client.Lobby.Themes;
using Vellmarch.Client.Models;
using Vellmarch.Client.Net;
using Vellmarch.Client.Storage;
using Vellmarch.Client.Ui.Messages;
using Vellmarch.Client.Ui.Overlays;
using Vellmarch.Engine;
using Vellmarch.Engine.Interface;
using Vellmarch.Engine.World;
using Vellmarch.Shared.Account;
using Vellmarch.Shared.Tables;

namespace Vellmarch.Client.App.Avatars;

/// <summary>The player's figure gets another look, among the styles that the player has.</summary>
public sealed partial class AvatarEditMode : Panel
{
    private const int AnyGender = ClientData.AnyGender;

    private readonly CharactorGen charactorGen = new();
    private readonly Dictionary<AvatarPart, List<AvatarStyleObject>> userStyles = [];
    private AvatarPart selectingType = AvatarPart.hair;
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
        if (ClientData.instance.AvatarData is not { } look)
        {
            SwitchSceneToLobby();
            return;
        }
        charactorGen.Setup(look);
        SetupUserAvatarStyleData();
        ShowFigure(look);
        SelectChangeStyle(selectingType);
    }

    private void ShowFigure(AvatarObject look)
    {
        LobbySceneRoot? place = Templates.Find("Themes/Workshop")?.Copy<LobbySceneRoot>();
        place?.Object.Spawn();
        if (place?.unitSpots.FirstOrDefault() is not { } spot
            || FileManager.LoadAsset<Model>(UnitDataObject.GetUnitPathByID(look.gender == 0 ? 0 : 1000)) is not { } model)
            return;
        SceneObject figure = model.BuildUnit();
        figure.Parent = spot;
        figure.ResetPlace();
        myUnit = figure.Add<MyUnit>();
        myUnit.Stand();
        UpdateAvatar();
    }

    /// <summary>What everybody has, and what the player has unlocked.</summary>
    private void SetupUserAvatarStyleData()
    {
        AvatarExtraStyle? extra = ClientData.instance.avatarExtraStyle;
        Add(AvatarPart.face, extra?.faceIDs);
        Add(AvatarPart.hair, extra?.hairIDs);
        Add(AvatarPart.clothes, extra?.clothesIDs);
        Add(AvatarPart.hairColor, extra?.hairColorIDs);
        Add(AvatarPart.eyesColor, extra?.eyesColorIDs);
        Add(AvatarPart.skinColor, extra?.skinColorIDs);

        void Add(AvatarPart part, List<int>? unlocked) => userStyles[part] =
        [
            .. CharactorGen.GetAvatarStyleList(charactorGen.Gender, part),
            .. ClientData.GetExtraStyleList(part, unlocked ?? [], GenderFor(part)),
        ];
    }

    private int GenderFor(AvatarPart part) => part is AvatarPart.face or AvatarPart.hair or AvatarPart.clothes ? charactorGen.Gender : AnyGender;

    private void SelectChangeStyle(AvatarPart part)
    {
        selectingType = part;
        List<AvatarStyleObject> rows = ClientData.GetAvatarPartStyleObjects(part, GenderFor(part));
        SetupStyleUI(rows.DistinctBy(static row => row.index).ToList());
    }

    private void SelectStyle(AvatarStyleObject style)
    {
        ButtonSFX.Open();
        switch (style.avatarPart)
        {
            case AvatarPart.face:
                charactorGen.FaceID = style.index;
                break;
            case AvatarPart.hair:
                charactorGen.HairID = style.index;
                break;
            case AvatarPart.hairColor:
                charactorGen.HairColorID = style.index;
                break;
            case AvatarPart.eyesColor:
                charactorGen.EyesColorID = style.index;
                break;
            case AvatarPart.clothes:
                charactorGen.ClothesID = style.index;
                break;
            case AvatarPart.skinColor:
                charactorGen.SkinColorID = style.index;
                break;
        }
        hasChangedButHaventSaved = true;
        UpdateAvatar();
    }

    private void UpdateAvatar()
    {
        if (myUnit)
            CharactorGen.MyUnitRefresh(myUnit.Object, charactorGen);
    }

    private void Confirm()
    {
        ButtonSFX.Ok();
        StartRoutine("commit", commit());
    }

    private IEnumerator commit()
    {
        ServerResponseObject reply = new();
        yield return ServerUtil.RESTCall("ChangeAvatarStyle", new()
        {
            ["clothesID"] = charactorGen.ClothesID,
            ["faceID"] = charactorGen.FaceID,
            ["hairID"] = charactorGen.HairID,
            ["hairColorID"] = charactorGen.HairColorID,
            ["skinColorID"] = charactorGen.SkinColorID,
            ["eyesColorID"] = charactorGen.EyesColorID,
        }, reply);
        if (reply.IsFailed || reply.Result.StartsWith("err", StringComparison.Ordinal))
        {
            string reason = Caption.Get(reply.Result) is { Length: > 0 } words ? words : Caption.Get("UnkownError");
            MessageBox.Show(Caption.Get("Error"), reason, null, isCancel: false);
            yield break;
        }
        hasChangedButHaventSaved = false;
        MessageBox.Show(Caption.Get("ChangeAvatarSkin"), Caption.Get("ChangeAvatarSuccess"), SwitchSceneToLobby, isCancel: false);
    }

    private void BackToLobby()
    {
        ButtonSFX.Cancel();
        if (hasChangedButHaventSaved)
            MessageBox.Show(Caption.Get("ChangeAvatarSkin"), Caption.Get("ChangeAvatar_backHint"), SwitchSceneToLobby, null);
        else
            SwitchSceneToLobby();
    }

    private static void SwitchSceneToLobby() => MySceneManager.SwitchScene(MySceneManager.Type.LOBBY);
}
