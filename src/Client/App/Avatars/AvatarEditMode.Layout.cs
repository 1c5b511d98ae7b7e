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
    private readonly StyleRow[] rows;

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
                (rows =
                [
                    Row(0, AvatarPart.hair, "AvatarHairStyle"),
                    Row(1, AvatarPart.face, "AvatarFace"),
                    Row(2, AvatarPart.clothes, "AvatarSkinStyle"),
                    Row(3, AvatarPart.hairColor, "AvatarHairColor"),
                    Row(4, AvatarPart.eyesColor, "AvatarEyeColor"),
                    Row(5, AvatarPart.skinColor, "Avatar_SkinColor", ChangeSkinColor),
                ]),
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

    private StyleRow Row(int number, AvatarPart part, string caption, Action? change = null) => new()
    {
        Part = part, Caption = caption, Position = new Vector2(0, 190 - number * RowHeight),
        Clicked = change ?? (() => SelectChangeStyle(part)),
    };
}
