using Vellmarch.Client.Audio;
using Vellmarch.Client.Models;
using Vellmarch.Engine;
using Vellmarch.Shared.Tables;

namespace Vellmarch.Client.App.Avatars;

/// <summary>Every style can be tried on. Only what the player has can be taken.</summary>
public sealed partial class AvatarEditMode
{
    private readonly CharactorGen tempCharactorGen = new();
    private AvatarStyles styles = new(0, null);
    private AvatarPart selectingType;

    private void SelectChangeStyle(AvatarPart _selectType)
    {
        ButtonSFX.Open();
        selectingType = _selectType;
        styleName.Caption = _selectType switch
        {
            AvatarPart.face => "AvatarFace",
            AvatarPart.hair => "AvatarHairStyle",
            AvatarPart.hairColor => "AvatarHairColor",
            AvatarPart.eyesColor => "AvatarEyeColor",
            _ => "AvatarSkinStyle",
        };
        Copy(charactorGen, tempCharactorGen);
        CharGenUI.Hide();
        styleUIRoot.Show();
        styleUIView.Records = styles.All(_selectType);
        MarkChosen();
    }

    private AvatarComponent MakeEntry()
    {
        AvatarComponent entry = new();
        entry.Clicked = () => SelectAvatarComponentCB(styleUIView.RecordOf(entry));
        return entry;
    }

    private void FillEntry(AvatarComponent entry, AvatarStyleObject style)
    {
        CharactorGen look = new();
        Copy(charactorGen, look);
        look.Take(style);
        bool isOwn = styles.IsOwn(style);
        entry.Name = $"{(isOwn ? 1 : 0)}_{styles.All(selectingType).IndexOf(style):000000}";
        entry.Setup(style, look, isOwn, style.index == charactorGen.GetCurrectStyleInAvatarStyleIndexByParts(selectingType));
        entry.IsChosen = style.index == tempCharactorGen.GetCurrectStyleInAvatarStyleIndexByParts(selectingType);
    }

    private void SelectAvatarComponentCB(AvatarStyleObject style)
    {
        ButtonSFX.Open();
        tempCharactorGen.Take(style);
        MarkChosen();
        UpdateAvatarAndUI(tempCharactorGen);
    }

    private void MarkChosen()
    {
        int chosen = tempCharactorGen.GetCurrectStyleInAvatarStyleIndexByParts(selectingType);
        foreach ((AvatarComponent entry, AvatarStyleObject style) in styleUIView.Shown)
            entry.IsChosen = style.index == chosen;
        bool isOwn = styles.All(selectingType).Exists(style => style.index == chosen && styles.IsOwn(style));
        take.Enabled = isOwn;
        take.Caption = isOwn ? "Avatar_TakeStyle" : "Avatar_NotOwned";
    }

    /// <summary>Keeps the style that is tried on.</summary>
    private void SaveChangeStyleTemperate()
    {
        ButtonSFX.Ok();
        int chosen = tempCharactorGen.GetCurrectStyleInAvatarStyleIndexByParts(selectingType);
        if (styles.All(selectingType).Find(style => style.index == chosen && styles.IsOwn(style)) is { } taken)
            charactorGen.Take(taken);
        hasChangedButHaventSaved = true;
        CloseStyles();
    }

    private void LeaveStyle()
    {
        ButtonSFX.Cancel();
        CloseStyles();
    }

    private void CloseStyles()
    {
        styleUIRoot.Hide();
        CharGenUI.Show();
        UpdateAvatarAndUI(charactorGen);
    }

    private static void Copy(CharactorGen from, CharactorGen to)
    {
        to.SetupByCharactorGen(from);
        to.Gender = from.Gender;
    }
}
