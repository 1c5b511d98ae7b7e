namespace Vellmarch.Client.App.Avatars;

/// <summary>
/// The portrait at the left, the figure in the middle, and at the right a sheet: what it wears, or a list to choose from.
/// </summary>
public sealed partial class AvatarEditMode
{
    private const float SheetWidth = 470, SheetHeight = 610, RowHeight = 66;

    private static readonly Vector2 SheetPlace = new(376, 0);

    private readonly FigurePortrait myUnitSprite;
    private readonly PaperPanel CharGenUI;
    private readonly StyleList styleUIRoot;
    private readonly StyleRow hair, face, clothes, hairColor, eyesColor, skinColor;

    private AvatarEditMode()
    {
        (Width, Height) = (Screen.LayoutWidth, Screen.LayoutHeight);
        Children.Add(myUnitSprite = new FigurePortrait());
        Children.Add(CharGenUI = new PaperPanel
        {
            Name = "wardrobe", Width = SheetWidth, Height = SheetHeight, Position = SheetPlace,
            Children =
            {
                new Label { Caption = "ChangeAvatarSkin", Style = Lettering.Heading.At(32), Position = new Vector2(0, 262) },
                new Rule { Width = 340, Position = new Vector2(0, 234) },
                (hair = Row(0, "AvatarHairStyle", () => SelectChangeStyle(AvatarPart.hair))),
                (face = Row(1, "AvatarFace", () => SelectChangeStyle(AvatarPart.face))),
                (clothes = Row(2, "AvatarSkinStyle", () => SelectChangeStyle(AvatarPart.clothes))),
                (hairColor = Row(3, "AvatarHairColor", () => SelectChangeStyle(AvatarPart.hairColor))),
                (eyesColor = Row(4, "AvatarEyeColor", () => SelectChangeStyle(AvatarPart.eyesColor))),
                (skinColor = Row(5, "Avatar_SkinColor", ChangeSkinColor)),
                new PaperButton
                {
                    Name = "back", Caption = "Back", LeadsBack = true, Width = 104, Position = new Vector2(-156, -254),
                    Clicked = BackToLobby,
                },
                new TealButton { Name = "save", Caption = "Avatar_Keep", Width = 104, Position = new Vector2(-42, -254), Clicked = Save },
                new GoldButton
                {
                    Name = "save look", Caption = "Avatar_KeepAndLeave", Width = 186, Position = new Vector2(116, -254), Clicked = Confirm,
                },
            },
        });
        Children.Add(styleUIRoot = new StyleList
        {
            Position = SheetPlace, Sheet = CharGenUI, TryOn = UpdateAvatarAndUI, Taken = () => hasChangedButHaventSaved = true,
        });
        CharGenUI.Hide();
    }

    private static StyleRow Row(int number, string caption, Action change) =>
        new() { Caption = caption, Position = new Vector2(0, 190 - number * RowHeight), Clicked = change };
}
