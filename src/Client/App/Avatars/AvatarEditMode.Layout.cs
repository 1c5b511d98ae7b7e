using System.Numerics;
using Vellmarch.Client.Data;
using Vellmarch.Engine.Interface;
using Vellmarch.Shared.Tables;
using Vellmarch.Skin;
using Vellmarch.Skin.Widgets;

namespace Vellmarch.Client.App.Avatars;

public sealed partial class AvatarEditMode
{
    private const float SheetWidth = 470;

    private static readonly (AvatarPart Part, string Caption)[] Kinds =
    [
        (AvatarPart.hair, "AvatarHairStyle"), (AvatarPart.face, "AvatarFace"), (AvatarPart.clothes, "AvatarSkinStyle"),
        (AvatarPart.hairColor, "AvatarHairColor"), (AvatarPart.eyesColor, "AvatarEyeColor"), (AvatarPart.skinColor, "Avatar_SkinColor"),
    ];

    private readonly Grid styleUIView;

    private AvatarEditMode()
    {
        (Width, Height) = (Screen.LayoutWidth, Screen.LayoutHeight);
        Grid kinds = new() { CellWidth = 142, CellHeight = 42, PerLine = 3, Position = new Vector2(-142, 208) };
        foreach ((AvatarPart part, string caption) in Kinds)
        {
            kinds.Children.Add(new Chip
            {
                Name = "part " + part, Caption = caption, Width = 134, Height = 34, IsOn = part == selectingType,
                Changed = on =>
                {
                    if (on)
                        SelectChangeStyle(part);
                },
            });
        }
        Children.Add(new PaperPanel
        {
            Name = "wardrobe", Width = SheetWidth, Height = 600, Position = new Vector2(370, 0),
            Children =
            {
                new Label { Caption = "ChangeAvatarSkin", Style = Lettering.Heading, Position = new Vector2(0, 258) },
                kinds,
                new Rule { Width = 380, Position = new Vector2(0, 118) },
                (styleUIView = new Grid { CellWidth = 142, CellHeight = 62, PerLine = 3, Position = new Vector2(-142, 76) }),
                new PaperButton { Name = "back", Caption = "Back", Width = 160, Position = new Vector2(-108, -250), Clicked = BackToLobby },
                new GoldButton { Name = "save look", Caption = "Avatar_Ready", Width = 200, Position = new Vector2(90, -250), Clicked = Confirm },
            },
        });
    }

    private void SetupStyleUI(List<AvatarStyleObject> rows)
    {
        styleUIView.Object.DestroyChildren();
        int chosen = charactorGen.GetCurrectStyleInAvatarStyleIndexByParts(selectingType);
        foreach (AvatarStyleObject row in rows)
        {
            bool isColor = row.avatarPart is AvatarPart.hairColor or AvatarPart.eyesColor or AvatarPart.skinColor;
            Slip cell = new()
            {
                Name = $"style {row.index}", Width = 134, Height = 54, IsChosen = row.index == chosen,
                Enabled = userStyles[selectingType].Exists(own => own.index == row.index),
                Children =
                {
                    isColor ? new Sprite { SpriteName = "icon.Rhombus", Width = 40, Height = 40, Color = row.GetColor(null) }
                        : new Label { Text = row.styleName ?? "", Style = Lettering.Label.In(Palette.Ink), Width = 120 },
                },
            };
            cell.Clicked = () =>
            {
                foreach (Slip other in styleUIView.Object.GetAllBelow<Slip>())
                    other.IsChosen = other == cell;
                SelectStyle(row);
            };
            styleUIView.Children.Add(cell);
        }
    }
}
