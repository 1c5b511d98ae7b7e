using Vellmarch.Engine.Interface.Drawing;
using Vellmarch.Session.Storage;

namespace Vellmarch.Ui.Models.Avatars;

/// <summary>The player's figure as a picture: drawn layers, each in a colour that the player chose, one over the other.</summary>
public static class AvatarPortrait
{
    private const float Gleam = 0.37f;

    /// <summary>A drawn part of the figure.</summary>
    /// <param name="Sprite">The name of the part in the atlas of the gender.</param>
    public readonly record struct Layer(string Sprite, Color Color);

    /// <summary>The layers of a look, from the lowest to the highest. Styles that do not exist are left out.</summary>
    public static IReadOnlyList<Layer> LayersOf(CharactorGen look)
    {
        AvatarStyleObject? clothes = StyleOf(AvatarPart.clothes), face = StyleOf(AvatarPart.face), hair = StyleOf(AvatarPart.hair);
        (string? File, string? Hex)[] cloth =
        [
            (clothes?.file1, clothes?.hexCode1), (clothes?.file2, clothes?.hexCode2), (clothes?.file3, clothes?.hexCode3),
            (clothes?.file4, clothes?.hexCode4), (clothes?.file5, clothes?.hexCode5),
        ];
        Layer[] layers =
        [
            new("skin", CharactorGen.GetSkinColor(look.SkinColorID)),
            .. cloth.Select(part => new Layer(part.File ?? "", clothes?.GetColor(part.Hex) ?? Color.White)),
            new(face?.file2 ?? "", Color.White),
            new(face?.file1 ?? "", CharactorGen.GetEyesColor(look.EyesColorID)),
            new(hair?.file1 ?? "", CharactorGen.GetHairColor(look.HairColorID)),
            new($"hair_hl_{look.HairID}", Color.White.WithAlpha(Gleam)),
        ];
        return [.. layers.Where(static layer => layer.Sprite != "")];

        AvatarStyleObject? StyleOf(AvatarPart part) =>
            ClientData.GetAvatarStyleObject(part, look.GetCurrectStyleInAvatarStyleIndexByParts(part), look.Gender);
    }

    /// <summary>The picture of a look; null when its layers are missing.</summary>
    /// <param name="isSmall">Head and shoulders, for cards, in place of the figure down to its knees.</param>
    public static PaintedSprite? Draw(CharactorGen look, bool isSmall)
    {
        string path = $"Unit/_builtin/Card/Prefab_MyUnit{(look.Gender == AvatarObject.Male ? "Male" : "Female")}{(isSmall ? "Small" : "")}";
        if (FileManager.LoadAsset<SpriteAtlas>(path) is not { } atlas)
        {
            Log.Error($"The player's figure has no layers at '{path}'.");
            return null;
        }
        return PaintedSprite.Pile([.. LayersOf(look).Where(layer => atlas.Has(layer.Sprite))
            .Select(layer => atlas.Find(layer.Sprite)!.In(layer.Color))]);
    }
}
