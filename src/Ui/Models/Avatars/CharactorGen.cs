namespace Vellmarch.Ui.Models.Avatars;

/// <summary>The look of an avatar as the numbers of its styles, with their colours and models.</summary>
public sealed class CharactorGen
{
    private const int AnyGender = AvatarStyleObject.AnyGender;

    /// <summary>The greatest difference in each part between two colours that count as the same.</summary>
    private const float ep = 0.0001f;

    public int HairID { get; set; } = 3;

    public int FaceID { get; set; } = 2;

    public int ClothesID { get; set; }

    public int HairColorID { get; set; } = 3;

    public int EyesColorID { get; set; } = 4;

    public int SkinColorID { get; set; } = 1;

    /// <summary>0 for women, 1 for men.</summary>
    public int Gender { get; set; }

    [FixedName]
    public static Color[] hairColors => ColorsOf(AvatarPart.hairColor);

    [FixedName]
    public static Color[] eyesColors => ColorsOf(AvatarPart.eyesColor);

    [FixedName]
    public static Color[] skinColors => ColorsOf(AvatarPart.skinColor);

    public void Setup(AvatarObject ao)
    {
        (HairID, FaceID, ClothesID) = (ao.hairID, ao.faceID, ao.clothesID);
        (HairColorID, SkinColorID, EyesColorID, Gender) = (ao.hairColorID, ao.skinColorID, ao.eyesColorID, ao.gender);
    }

    /// <summary>Takes over another look; the gender stays.</summary>
    public void SetupByCharactorGen(CharactorGen chGen)
    {
        (HairID, FaceID, ClothesID) = (chGen.HairID, chGen.FaceID, chGen.ClothesID);
        (HairColorID, SkinColorID, EyesColorID) = (chGen.HairColorID, chGen.SkinColorID, chGen.EyesColorID);
    }

    /// <summary>Takes over one style.</summary>
    public void Take(AvatarStyleObject style)
    {
        switch (style.avatarPart)
        {
            case AvatarPart.face:
                FaceID = style.index;
                break;
            case AvatarPart.hair:
                HairID = style.index;
                break;
            case AvatarPart.hairColor:
                HairColorID = style.index;
                break;
            case AvatarPart.eyesColor:
                EyesColorID = style.index;
                break;
            case AvatarPart.clothes:
                ClothesID = style.index;
                break;
            case AvatarPart.skinColor:
                SkinColorID = style.index;
                break;
        }
    }

    public int GetCurrectStyleInAvatarStyleIndexByParts(AvatarPart part) => part switch
    {
        AvatarPart.face => FaceID,
        AvatarPart.hair => HairID,
        AvatarPart.hairColor => HairColorID,
        AvatarPart.eyesColor => EyesColorID,
        AvatarPart.clothes => ClothesID,
        AvatarPart.skinColor => SkinColorID,
        _ => -1,
    };

    /// <summary>The number of the style at a place of the list that players see.</summary>
    public static int GetAvatarPartID(int gender, AvatarPart part, int index) => part is AvatarPart.hair or AvatarPart.face
        ? GetAvatarStyleList(gender, part).ElementAtOrDefault(index)?.index ?? -1
        : -1;

    /// <summary>The free styles. Colours are the same for all players; the table has them once for each gender.</summary>
    public static List<AvatarStyleObject> GetAvatarStyleList(int gender, AvatarPart part) =>
        part is AvatarPart.face or AvatarPart.hair or AvatarPart.clothes
            ? ClientData.GetDefaultStyleList(part, gender)
            : [.. ClientData.GetDefaultStyleList(part, AnyGender).DistinctBy(static style => style.index)];

    public static Color GetHairColor(int index) => ColorAt(AvatarPart.hairColor, index);

    public static Color GetEyesColor(int index) => ColorAt(AvatarPart.eyesColor, index);

    public static Color GetSkinColor(int index) => ColorAt(AvatarPart.skinColor, index);

    public static Color ColorAt(AvatarPart part, int index) =>
        ClientData.GetAvatarStyleObject(part, index, AnyGender)?.GetColor(null) ?? Color.White;

    /// <summary>The number of the style that has a colour; 0 when none has.</summary>
    [FixedName]
    public int AvatarPartColorToIndex(AvatarPart part, Color c) =>
        ClientData.GetAvatarPartStyleObjects(part, Gender).Find(style => IsSame(style.GetColor(null), c))?.index ?? 0;

    /// <summary>Gives a model the look of a player.</summary>
    public static void Dress(SceneObject model, AvatarObject look)
    {
        CharactorGen generator = new();
        generator.Setup(look);
        MyUnitRefresh(model, generator);
    }

    /// <summary>Gives a model a look.</summary>
    public static void MyUnitRefresh(SceneObject MyUnit, CharactorGen CharactorGen)
    {
        if (MyUnit.Get<AvatarConfig>() is not { } model)
            return;
        (model.HairID, model.ClothesID, model.HeadID) = (CharactorGen.HairID, CharactorGen.ClothesID, CharactorGen.FaceID);
        model.HairColor = GetHairColor(CharactorGen.HairColorID);
        model.EyeColor = GetEyesColor(CharactorGen.EyesColorID);
        model.SkinColor = GetSkinColor(CharactorGen.SkinColorID);
        if (ClientData.GetAvatarStyleObject(AvatarPart.clothes, CharactorGen.ClothesID, CharactorGen.Gender) is { } clothes)
            model.ClothColors = clothes.GetColors();
        model.Refresh();
    }

    private static Color[] ColorsOf(AvatarPart part) =>
        [.. GetAvatarStyleList(AnyGender, part).Select(static style => style.GetColor(null))];

    private static bool IsSame(Color a, Color b) => MathF.Abs(a.R - b.R) < ep && MathF.Abs(a.G - b.G) < ep && MathF.Abs(a.B - b.B) < ep;
}
