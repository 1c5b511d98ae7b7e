using Vellmarch.Session.Net;
using Vellmarch.Shared.Requests;

namespace Vellmarch.Client.App.Avatars;

/// <summary>Sends the new look to the server, which decides what a player may wear.</summary>
public sealed partial class AvatarEditMode
{
    private void Confirm() => Commit(SwitchSceneToLobby);

    private void Save() => Commit(null);

    private void Commit(Action? successCB)
    {
        ButtonSFX.Ok();
        StartOnce("commit", commit(successCB));
    }

    private IEnumerator commit(Action? successCB)
    {
        Reply<string> reply = new();
        yield return Server.Order(new ChangeAvatarStyle
        {
            clothesID = charactorGen.ClothesID,
            faceID = charactorGen.FaceID,
            hairID = charactorGen.HairID,
            hairColorID = charactorGen.HairColorID,
            skinColorID = charactorGen.SkinColorID,
            eyesColorID = charactorGen.EyesColorID,
        }, reply);
        if (!reply.IsGood)
            yield break;
        hasChangedButHaventSaved = false;
        MessageBox.Show(Caption.Get("ChangeAvatarSkin"), Caption.Get("ChangeAvatarSuccess"), successCB, isCancel: false);
    }
}
