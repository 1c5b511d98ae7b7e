using System.Collections;
using System.Globalization;
using Vellmarch.Client.Audio;
using Vellmarch.Client.Models;
using Vellmarch.Engine;
using Vellmarch.Engine.Interface;
using Vellmarch.Engine.World;
using Vellmarch.Session.Data;
using Vellmarch.Session.Net;
using Vellmarch.Session.Storage;
using Vellmarch.Shared;
using Vellmarch.Shared.Requests;
using Vellmarch.Shared.Tables;

namespace Vellmarch.Client.App.Title;

/// <summary>A new player accepts the house rules, makes a figure, and names it.</summary>
public sealed partial class TitleMode
{
    public const int NameLimit = 6;

    private const int Female = 0, Male = 1, FemaleUnit = 0, MaleUnit = 1000;
    private const int FirstStyle = 3;
    private const float WarningTime = 0.3f;

    private readonly CharactorGen CharactorGen = new();
    private readonly Dictionary<int, MyUnit> models = [];
    private MyUnit? myUnit;
    private List<string> nameListObj = [];
    private int nameListIndex;

    /// <summary>Counted from 1, in the lists of styles that cost nothing.</summary>
    private int hairStyle = FirstStyle, faceStyle = FirstStyle;
    private string inviteCode = "";

    private sealed class NameListTXT
    {
        public List<string>? NameList { get; set; }
    }

    private void LoadNames()
    {
        if (!Json.TryRead(FileManager.LoadText("StaticData/GenerateNameList.txt"), out NameListTXT? list))
            return;
        nameListObj = list.NameList ?? [];
        MiscUtilities.RandomShuffle(nameListObj);
    }

    private void AcceptUserTreaty()
    {
        serverRes.Close();
        TreatyPanel.Open(CreateAccount, ReturnToTitle);
    }

    private void CreateAccount()
    {
        ButtonSFX.Tip();
        StartRoutine(BeginWorkshop());
    }

    private IEnumerator BeginWorkshop()
    {
        yield return Transition.FadeOut();
        OpenWorkshop();
        yield return Transition.FadeIn();
        SelectGender.Show();
    }

    private void CreateFemaleAvatar() => StartRoutine("avatar", MakeFigure(Female));

    private void CreateMaleAvatar() => StartRoutine("avatar", MakeFigure(Male));

    private IEnumerator MakeFigure(int gender)
    {
        ButtonSFX.Ok();
        SelectGender.Hide();
        pair?.Hide();
        DemoUnit.isStop = true;
        if (!models.TryGetValue(gender, out myUnit))
        {
            if (MakeModel(gender) is not { } figure)
            {
                SelectGender.Show();
                yield break;
            }
            models[gender] = myUnit = figure.Add<MyUnit>();
            myUnit.StandAside();
            figure.Parent = unitSpot;
        }
        CharactorGen.Gender = gender;
        hairStyle = faceStyle = FirstStyle;
        GenderLabel.Caption = gender == Male ? "Male" : "Female";
        RefreshFigure();
        myUnit.SetupAnim();
        myUnit.RunIn();
        yield return Wait.Seconds(1);
        MyUnitSprite.Open();
        yield return UntilItStands();
        CharGenUI.Show();
        CharGenUI.FadeTo(1, 0.3f);
    }

    private Wait UntilItStands() => Wait.Until("the figure", () => myUnit is { done: true }, 10);

    private void ChangeGender()
    {
        if (myUnit is not { done: true })
            return;
        ButtonSFX.Open();
        StartRoutine("avatar", SwitchFigure());
    }

    private IEnumerator SwitchFigure()
    {
        GenderBtn.Enabled = false;
        myUnit!.RunOut();
        MyUnitSprite.Close();
        yield return Wait.Seconds(0.8f);
        yield return UntilItStands();
        yield return MakeFigure(CharactorGen.Gender == Male ? Female : Male);
        GenderBtn.Enabled = true;
    }

    private void BackToSelectGender() => StartRoutine("avatar", LeaveFigure());

    private IEnumerator LeaveFigure()
    {
        ButtonSFX.Cancel();
        CharGenUI.Hide();
        MyUnitSprite.Close();
        myUnit?.RunOut();
        yield return UntilItStands();
        pair?.Show();
        SelectGender.Show();
    }

    private static SceneObject? MakeModel(int gender)
    {
        string path = UnitDataObject.GetUnitPathByID(gender == Male ? MaleUnit : FemaleUnit);
        if (FileManager.LoadAsset<Model>(path) is not { } model)
        {
            Log.Error($"The figure '{path}' is missing.");
            return null;
        }
        return model.BuildUnit();
    }

    // ---- The look

    private void ChangeHairStyle() => ChangeStyle(AvatarPart.hair, ref hairStyle);

    private void ChangeFaceStyle() => ChangeStyle(AvatarPart.face, ref faceStyle);

    private void ChangeStyle(AvatarPart part, ref int style)
    {
        ButtonSFX.Open();
        style = style >= (CharactorGen.GetAvatarStyleList(CharactorGen.Gender, part)?.Count ?? 0) ? 1 : style + 1;
        RefreshFigure();
    }

    private void ChangeHairColor() => ChangeColor(() => CharactorGen.HairColorID = Next(CharactorGen.HairColorID, CharactorGen.hairColors));

    private void ChangeEyesColor() => ChangeColor(() => CharactorGen.EyesColorID = Next(CharactorGen.EyesColorID, CharactorGen.eyesColors));

    private void ChangeSkinColor() => ChangeColor(() => CharactorGen.SkinColorID = Next(CharactorGen.SkinColorID, CharactorGen.skinColors));

    private void ChangeColor(Action change)
    {
        ButtonSFX.Open();
        change();
        RefreshFigure();
    }

    private static int Next(int color, Color[] colors) => color + 1 < colors.Length ? color + 1 : 0;

    private void RefreshFigure()
    {
        CharactorGen.HairID = StyleAt(AvatarPart.hair, hairStyle) ?? CharactorGen.HairID;
        CharactorGen.FaceID = StyleAt(AvatarPart.face, faceStyle) ?? CharactorGen.FaceID;
        HairIDLabel.Text = hairStyle.ToString("00", CultureInfo.InvariantCulture);
        FaceIDLabel.Text = faceStyle.ToString("00", CultureInfo.InvariantCulture);
        HairColorSprite.Color = CharactorGen.hairColors.ElementAtOrDefault(CharactorGen.HairColorID);
        EyesColorSprite.Color = CharactorGen.eyesColors.ElementAtOrDefault(CharactorGen.EyesColorID);
        SkinColorSprite.Color = CharactorGen.skinColors.ElementAtOrDefault(CharactorGen.SkinColorID);
        MyUnitSprite.Setup(CharactorGen);
        if (myUnit)
            CharactorGen.MyUnitRefresh(myUnit.Object, CharactorGen);
    }

    private int? StyleAt(AvatarPart part, int style) =>
        CharactorGen.GetAvatarStyleList(CharactorGen.Gender, part)?.ElementAtOrDefault(style - 1)?.index;

    // ---- Name and invitation

    private void GenerateAvatarName()
    {
        if (nameListObj.Count == 0)
            return;
        ButtonSFX.Open();
        nameListIndex = (nameListIndex + 1) % nameListObj.Count;
        nameInput.Value = nameListObj[nameListIndex];
    }

    private void CreateAvatar()
    {
        string name = nameInput.Value;
        if (name.Length is 0 or > NameLimit)
        {
            ButtonSFX.Cancel();
            string reason = name == "" ? Caption.Get("error_AvatarName_empty") : Caption.Get("error_AvatarName_Limit", NameLimit.ToString(CultureInfo.InvariantCulture));
            MessageBox.Show(Caption.Get("Error"), reason, null, isCancel: false);
            return;
        }
        ButtonSFX.Tip();
        if (ClientData.GetMasterData()?.canUseInvitation == true)
            invitePanel.Show();
        else
            Send("");
    }

    private void OnClickInviteCodeOK() => Send(inviteCodeLabel.Value.Trim());

    private void OnClickInviteCodeCancel()
    {
        inviteCodeLabel.Value = "";
        Send("");
    }

    private void Send(string invitation)
    {
        inviteCode = invitation;
        invitePanel.Hide();
        if (string.IsNullOrWhiteSpace(nameInput.Value))
        {
            nameInputLabel.Style = nameInputLabel.Style.In(Skin.Palette.Coral);
            Tween.After(nameInputLabel, "warning", WarningTime, () => nameInputLabel.Style = nameInputLabel.Style.In(Skin.Palette.Umber));
            return;
        }
        CharGenUI.Hide();
        StartRoutine(UploadAvatar());
    }

    private IEnumerator UploadAvatar()
    {
        Status("CreateAvatarInProgress");
        CreateAvatar figure = new()
        {
            name = nameInput.Value,
            classID = 0,
            faceID = CharactorGen.FaceID,
            hairID = CharactorGen.HairID,
            hairColorID = CharactorGen.HairColorID,
            skinColorID = CharactorGen.SkinColorID,
            eyesColorID = CharactorGen.EyesColorID,
            gender = CharactorGen.Gender,
            inviteCode = inviteCode == "" ? null : inviteCode,
        };
        Reply<string> reply = new();
        yield return Server.AskQuietly(figure, reply);
        if (reply.IsFailed)
        {
            Log.Error("CreateAvatar Failed!");
            yield return GiveUp("FailedToCreateAvatar");
        }
        else if (reply.Refusal is { } refusal)
        {
            Status(refusal.Word);
            yield return Wait.Seconds(ReadingTime);
            serverRes.Close();
            CharGenUI.Show();
            invitePanel.SetShown(refusal.Word == "error_InviteCodeInvalid");
        }
        else
        {
            ForgetBattle();
            EnterBase();
        }
    }
}
