using System.Numerics;
using Vellmarch.Client.Ui.Lists;
using Vellmarch.Engine;
using Vellmarch.Engine.Interface;
using Vellmarch.Shared.Tables;
using Vellmarch.Skin;
using Vellmarch.Skin.Widgets;

namespace Vellmarch.Client.App.Avatars;

/// <summary>The portrait at the left, the figure in the middle, and at the right a sheet: what it wears, or a list to choose from.</summary>
public sealed partial class AvatarEditMode
{
    private const float SheetWidth = 470, SheetHeight = 610, RowHeight = 66;

    private static readonly Vector2 SheetPlace = new(376, 0);

    private readonly FigurePortrait myUnitSprite;
    private readonly PaperPanel CharGenUI, styleUIRoot;
    private readonly Label HairIDLabel, FaceIDLabel, ClothesIDLabel, styleName;
    private readonly Sprite HairColorSprite, EyesColorSprite, SkinColorSprite;
    private readonly RecordList<AvatarStyleObject, AvatarComponent> styleUIView;
    private readonly GoldButton take;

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
                Row(0, "AvatarHairStyle", HairIDLabel = Value(), () => SelectChangeStyle(AvatarPart.hair)),
                Row(1, "AvatarFace", FaceIDLabel = Value(), () => SelectChangeStyle(AvatarPart.face)),
                Row(2, "AvatarSkinStyle", ClothesIDLabel = Value(), () => SelectChangeStyle(AvatarPart.clothes)),
                Row(3, "AvatarHairColor", HairColorSprite = Swatch(), () => SelectChangeStyle(AvatarPart.hairColor)),
                Row(4, "AvatarEyeColor", EyesColorSprite = Swatch(), () => SelectChangeStyle(AvatarPart.eyesColor)),
                Row(5, "Avatar_SkinColor", SkinColorSprite = Swatch(), ChangeSkinColor),
                new PaperButton { Name = "back", Caption = "Back", Width = 118, Position = new Vector2(-148, -254), Clicked = BackToLobby },
                new TealButton { Name = "save", Caption = "Avatar_Keep", Width = 110, Position = new Vector2(-26, -254), Clicked = Save },
                new GoldButton { Name = "save look", Caption = "Avatar_Ready", Width = 172, Position = new Vector2(122, -254), Clicked = Confirm },
            },
        });
        Children.Add(styleUIRoot = new PaperPanel
        {
            Name = "styles", Width = SheetWidth, Height = SheetHeight, Position = SheetPlace,
            Children =
            {
                (styleName = new Label { Style = Lettering.Heading.At(32), Position = new Vector2(0, 262) }),
                new Rule { Width = 340, Position = new Vector2(0, 234) },
                (styleUIView = new RecordList<AvatarStyleObject, AvatarComponent>(new RecordCells(136, 154, PerLine: 3), MakeEntry, FillEntry)
                {
                    Width = 430, Height = 430, Ground = Palette.Paper, Position = new Vector2(2, 6),
                }),
                new PaperButton { Name = "leave style", Caption = "Avatar_LeaveStyle", Width = 190, Position = new Vector2(-104, -254), Clicked = LeaveStyle },
                (take = new GoldButton { Name = "take style", Caption = "Avatar_TakeStyle", Width = 190, Position = new Vector2(104, -254), Clicked = SaveChangeStyleTemperate }),
            },
        });
        CharGenUI.Hide();
        styleUIRoot.Hide();
    }

    private static Slip Row(int number, string caption, Widget value, Action change)
    {
        value.Position = new Vector2(70, 0);
        return new Slip
        {
            Name = caption, Width = 410, Height = RowHeight - 8, Position = new Vector2(0, 190 - number * RowHeight), Clicked = change,
            Children =
            {
                new Label { Caption = caption, Style = Lettering.Label, Pivot = Pivot.Left, Position = new Vector2(-184, 0) },
                value,
                new Sprite { SpriteName = "icon.ChevronRight", Width = 26, Height = 26, Color = Palette.Umber, Position = new Vector2(182, 0) },
            },
        };
    }

    private static Label Value() => new() { Style = Lettering.Strong.In(Palette.Ink), Width = 180 };

    private static Sprite Swatch() => new() { SpriteName = "icon.Rhombus", Width = 40, Height = 40 };
}
