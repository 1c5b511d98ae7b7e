using System.Collections;
using Vellmarch.Client.Audio;
using Vellmarch.Engine;
using Vellmarch.Session.Data;
using Vellmarch.Session.Net;
using Vellmarch.Shared.Requests;

namespace Vellmarch.Client.App.Avatars;

/// <summary>The server has the last word on what a player may wear.</summary>
public sealed partial class AvatarEditMode
{
    private const string ErrorWord = "error";

    private void Confirm() => Commit(SwitchSceneToLobby);

    private void Save() => Commit(null);

    private void Commit(Action? successCB)
    {
        ButtonSFX.Ok();
        StartRoutine("commit", commit(successCB));
    }

    private IEnumerator commit(Action? successCB)
    {
        LoadingPanel.Show();
        Reply<string> reply = new();
        yield return Server.AskQuietly(new ChangeAvatarStyle
        {
            clothesID = charactorGen.ClothesID,
            faceID = charactorGen.FaceID,
            hairID = charactorGen.HairID,
            hairColorID = charactorGen.HairColorID,
            skinColorID = charactorGen.SkinColorID,
            eyesColorID = charactorGen.EyesColorID,
        }, reply);
        LoadingPanel.Close();
        if (!reply.IsFailed && reply.Result == "success")
        {
            hasChangedButHaventSaved = false;
            MessageBox.Show(Caption.Get("ChangeAvatarSkin"), Caption.Get("ChangeAvatarSuccess"), successCB, isCancel: false);
            yield break;
        }
        // A refused look can be changed; after anything else nobody knows what the server holds now.
        bool isRefused = !reply.IsFailed && reply.Result.StartsWith(ErrorWord, StringComparison.Ordinal);
        if (!isRefused)
            Log.Error("ChangeAvatarStyle Failed!");
        string reason = Caption.GetOr(reply.Result, Caption.Get("error_WithCode", reply.Result));
        MessageBox.Show(Caption.Get("Error"), reason, isRefused ? null : SwitchSceneToLobby, isCancel: false);
    }
}
