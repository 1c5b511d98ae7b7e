using Vellmarch.Client.App.Avatars;
using Vellmarch.Client.Battle.Stage;
using Vellmarch.Engine.World;
using Vellmarch.Session.Net;
using Vellmarch.Session.Storage;
using Vellmarch.Shared;
using Vellmarch.Shared.Requests;
using Vellmarch.Shared.Rules;
using static Vellmarch.Shared.Account.AvatarObject;

namespace Vellmarch.Client.App.Title;

/// <summary>Leads a new player through the house rules, the making of a figure, and its name.</summary>
public sealed partial class TitleMode
{
    /// <summary>The first style of a new figure, counted from 1 in the lists of free styles.</summary>
    private const int FirstStyle = 3;
    private const float WarningTime = 0.3f;

    private readonly CharactorGen CharactorGen = new();
    private readonly Dictionary<int, MyUnit> models = [];
    private MyUnit? myUnit;
    private List<string> nameListObj = [];
    private int nameListIndex;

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
        MakeWay();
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
        bool isOther = CharactorGen.Gender != gender || !models.ContainsKey(gender);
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
        if (isOther)
        {
            // Each has styles of its own.
            CharactorGen first = FirstLook(gender);
            (CharactorGen.Gender, CharactorGen.HairID, CharactorGen.FaceID) = (gender, first.HairID, first.FaceID);
        }
        this.gender.Value = Caption.Get(gender == Male ? "Male" : "Female");
        ShowLook(CharactorGen);
        myUnit.SetupAnim();
        myUnit.RunIn();
        yield return Wait.Seconds(1);
        MyUnitSprite.Open();
        yield return UntilItStands();
        CharGenUI.Show();
        CharGenUI.FadeTo(1, 0.3f);
    }

    /// <summary>Whether the other figure is still on its way. What is chosen now would be for the one that leaves.</summary>
    private bool IsComing => !GenderBtn.Enabled;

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
        // The button opens again even if the player goes back meanwhile.
        GenderBtn.Enabled = false;
        try
        {
            myUnit!.RunOut();
            MyUnitSprite.Close();
            yield return Wait.Seconds(0.8f);
            yield return UntilItStands();
            yield return MakeFigure(CharactorGen.Gender == Male ? Female : Male);
        }
        finally
        {
            GenderBtn.Enabled = true;
        }
    }

    private void BackToSelectGender() => StartRoutine("avatar", LeaveFigure());

    private IEnumerator LeaveFigure()
    {
        CharGenUI.Hide();
        MyUnitSprite.Close();
        myUnit?.RunOut();
        yield return UntilItStands();
        pair?.Show();
        SelectGender.Show();
    }

    private static SceneObject? MakeModel(int gender)
    {
        string path = UnitDataObject.GetUnitPathByID(UnitDataObject.FigureOf(gender));
        if (FileManager.LoadAsset<Model>(path) is not { } model)
        {
            Log.Error($"The figure '{path}' is missing.");
            return null;
        }
        return model.BuildUnit();
    }

    // ---- The look

    /// <summary>The look with which a new figure begins.</summary>
    private static CharactorGen FirstLook(int gender) => new()
    {
        Gender = gender,
        HairID = CharactorGen.GetAvatarPartID(gender, AvatarPart.hair, FirstStyle - 1),
        FaceID = CharactorGen.GetAvatarPartID(gender, AvatarPart.face, FirstStyle - 1),
    };

    private void ChangeHairStyle() => ChangeStyle(AvatarPart.hair);

    private void ChangeFaceStyle() => ChangeStyle(AvatarPart.face);

    private void ChangeHairColor() => ChangeStyle(AvatarPart.hairColor);

    private void ChangeEyesColor() => ChangeStyle(AvatarPart.eyesColor);

    private void ChangeSkinColor() => ChangeStyle(AvatarPart.skinColor);

    /// <summary>Changes to the next style; after the last one, to the first.</summary>
    private void ChangeStyle(AvatarPart part)
    {
        if (IsComing)
            return;
        ButtonSFX.Open();
        FreeStyles(CharactorGen).TakeNext(part, CharactorGen);
        ShowLook(CharactorGen);
    }

    private void OpenStyles(AvatarPart part)
    {
        if (!IsComing)
            styleList.Open(part, CharactorGen, FreeStyles(CharactorGen));
    }

    private static AvatarStyles FreeStyles(CharactorGen look) => new(look.Gender, null) { ShowsOwnOnly = true };

    /// <summary>Shows a look on the figure and on its portrait, and lists its styles.</summary>
    private void ShowLook(CharactorGen look)
    {
        AvatarStyles styles = FreeStyles(look);
        foreach (StyleRow row in styleRows)
            row.Show(look, styles);
        MyUnitSprite.Setup(look);
        if (myUnit)
            CharactorGen.MyUnitRefresh(myUnit.Object, look);
    }

    // ---- Name and invitation

    private void GenerateAvatarName()
    {
        if (nameListObj.Count == 0)
            return;
        nameListIndex = (nameListIndex + 1) % nameListObj.Count;
        nameInput.Value = nameListObj[nameListIndex];
    }

    private void CreateAvatar()
    {
        if (IsComing)
            return;
        string name = nameInput.Value.Trim();
        if (name.Length is 0 or > SocialLimits.Name)
        {
            ButtonSFX.Cancel();
            string reason = name == "" ? Caption.Get("error_AvatarName_empty")
                : Caption.Get("error_AvatarName_Limit", $"{SocialLimits.Name}");
            MessageBox.Show(Caption.Get("Error"), reason, () => nameInput.HasFocus = true, isCancel: false);
            return;
        }
        ButtonSFX.Tip();
        // In a world of one's own nobody can have sent the player.
        if (Game.PlayAlone is not null && ClientData.GetMasterData()?.canUseInvitation == true)
            invitePanel.Show();
        else
            Send("");
    }

    /// <summary>Goes back to the figure, which can't be changed in everything once it has been made.</summary>
    private void BackToSheet()
    {
        ButtonSFX.Cancel();
        invitePanel.Hide();
    }

    private void OnClickInviteCodeOK() => Send(invitePanel.Input.Value.Trim());

    private void OnClickInviteCodeCancel()
    {
        invitePanel.Input.Value = "";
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
        yield return Server.Insist(figure, reply);
        if (reply is { IsAnswered: true, Refusal: { } refusal })
        {
            Status(reply.Ending == Ending.Failed ? "FailedToCreateAvatar" : refusal.Word);
            yield return Wait.Seconds(ReadingTime);
            serverRes.Close();
            CharGenUI.Show();
            invitePanel.SetShown(refusal.Word == "error_InviteCodeInvalid");
        }
        else if (reply.IsGood)
        {
            SavedBattle.Forget();
            EnterBase();
        }
    }
}
