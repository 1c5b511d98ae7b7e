using Vellmarch.Art.World.Motion;
using Vellmarch.Art.World.Painting;
using Vellmarch.Art.World.People;
using Vellmarch.Art.World.Weapons;
using Vellmarch.Engine;
using Vellmarch.Skin.Solids;

namespace Vellmarch.Art.World.Cast;

/// <summary>People who only talk in stories. They have pictures but no models.</summary>
internal static class Villagers
{
    public static readonly Look[] All =
    [
        new("Trug", 4901)
        {
            Build = Build.Soft, Height = 0.98f, Skin = SkinHue.All[1], Face = FaceKind.Merry, Eyes = EyeHue.Brown, Hair = HairStyle.LowBun,
            HairColor = HairHue.Brown, Bearing = Bearing.Bare,
            Wears = t => t.Shirt(Hue.Cream, Hue.Rose).BareHands(t.Skin).Boots(Hue.Leather, Hue.DarkLeather, 1.5f)
                .Skirt(Hue.Slate, Hue.Amber, 0.110f, 0.075f).Layer(Hue.Rose, 0.430f, 0.606f, 0.014f)
                .Buttons(Hue.Gold, 3, 0.450f, 0.560f, 0.016f)
                .Patches(Hue.Azure, Hue.Amber, Hue.Moss, Hue.Crimson, Hue.Cream).Spectacles(Hue.Gold, square: false)
                .ShoulderBag(Hue.Leather).Letters(),
        },
        new("Mantel", 4902)
        {
            Build = Build.Slight, Height = 1.14f, Skin = SkinHue.All[1], Face = FaceKind.Elder, Eyes = EyeHue.Blue,
            Hair = HairStyle.Tousled, HairColor = HairHue.Silver, Bearing = Bearing.Staff, Right = Weapon.Crook,
            Wears = t => t.Moustache(HairHue.Silver, 0.060f).Shirt(Hue.Cream, Hue.Cream, loose: 0.010f).BareHands(t.Skin)
                .Trousers(Hue.Leather).Boots(Hue.DarkLeather, Hue.Leather).Waistcoat(Hue.Moss, Hue.Gold).OldHat(Color.Hex("D9B25F")),
        },
        new("Bucket", 4903)
        {
            Build = Build.Round, Height = 0.96f, Skin = SkinHue.All[0], Face = FaceKind.Merry, Eyes = EyeHue.Green,
            HairColor = HairHue.Auburn, Bearing = Bearing.Bare,
            Wears = t => t.Ears().Beard(HairHue.Auburn, 0.020f).Shirt(Hue.Azure, Hue.Azure, 1.2f, 0.010f).BareArms(t.Skin).BareHands(t.Skin)
                .Trousers(Hue.Slate).Boots(Hue.Moss, Hue.DarkLeather).Braces(Hue.Leather).Straw(Skull.At(60, 40, 0.05f), 0.05f),
        },
        new("Birrit", 4905)
        {
            Build = Build.Strong, Height = 1.02f, Skin = SkinHue.All[3], Face = FaceKind.Lady, Eyes = EyeHue.Amber,
            Hair = HairStyle.HighBun, HairColor = HairHue.Night, Bearing = Bearing.Bare,
            Wears = t => t.RamHorns(HornHue.Bone).Shirt(Hue.Crimson, Hue.Crimson, 1.2f, 0.010f).BareArms(t.Skin).BareHands(Hue.Cream)
                .Boots(Hue.DarkLeather, Hue.Leather).Skirt(Hue.Crimson, Hue.Amber, 0.110f, 0.070f).BibApron(Hue.Cream, Hue.Cream),
        },
        new("Itsaboy", 4906)
        {
            Build = Build.Slight, Height = 0.90f, Skin = SkinHue.All[2], Face = FaceKind.Boy, Eyes = EyeHue.Amber, Hair = HairStyle.Fluffy,
            HairColor = HairHue.Green, Bearing = Bearing.Staff, Right = Weapon.Crook,
            Wears = t => t.LongEars(0.27f, 10).Shirt(Hue.Cream, Hue.Cream, 1.2f, 0.012f).BareArms(t.Skin).BareHands(t.Skin)
                .Trousers(Hue.Moss, 1.3f, 0.010f).Boots(Hue.Leather, Hue.DarkLeather, 1.5f).Fur(Hue.Cream).Belt(Hue.Leather, Hue.Wood)
                .Pouch(Hue.Leather, 60),
        },
        new("Mrs Doorstop", 4907)
        {
            Build = Build.Slight, Height = 0.94f, Skin = SkinHue.All[0], Face = FaceKind.Elder, Eyes = EyeHue.Violet,
            Hair = HairStyle.CrownBraid, HairColor = HairHue.Silver, Bearing = Bearing.Staff, Right = Weapon.Umbrella,
            Wears = t => t.Shirt(Hue.Violet, Hue.Violet, loose: 0.010f).BareHands(Hue.Cream).Boots(Hue.Night, Hue.Night)
                .Skirt(Hue.Violet, Hue.Night, 0.080f, 0.085f).Layer(Hue.Violet.Darker(0.2f), 0.430f, 0.606f, 0.014f)
                .Collar(Hue.Cream, 0.020f, 0.060f).Beads(Color.Hex("F4EDE0")),
        },
        new("Already", 4908)
        {
            Build = Build.Strong, Height = 1.04f, Skin = SkinHue.All[2], Face = FaceKind.Stern, Eyes = EyeHue.Green,
            Hair = HairStyle.Plait, HairColor = HairHue.Blue, Bearing = Bearing.Staff, Right = Weapon.Oar,
            Wears = t => t.LongEars(0.28f, 12).Shirt(Oilskin, Oilskin, loose: 0.018f).BareHands(t.Skin).Trousers(Hue.Navy)
                .Boots(Hue.Moss, Hue.Cream, 1.0f).Layer(Oilskin, 0.430f, 0.606f, 0.016f).Coat(Oilskin, Hue.Leather, 0.150f, 0.060f)
                .Buttons(Hue.Wood, 3, 0.450f, 0.560f, 0.018f).SouWester(Oilskin),
        },
        new("The old woman", 4910)
        {
            Build = Build.Soft, Height = 0.88f, Skin = SkinHue.All[1], Face = FaceKind.Elder, Eyes = EyeHue.Blue, Hair = HairStyle.LowBun,
            HairColor = HairHue.Silver, Bearing = Bearing.Bare,
            Wears = t => t.Shirt(Hue.Teal, Hue.Teal, loose: 0.012f).BareHands(t.Skin).Boots(Hue.Leather, Hue.DarkLeather)
                .Skirt(Hue.Slate, Hue.Cream, 0.080f, 0.080f).BibApron(Hue.Cream, Hue.Crimson).Hen(),
        },
        new("Wick's mother", 4911)
        {
            Build = Build.Soft, Height = 1.00f, Skin = SkinHue.All[0], Face = FaceKind.Lady, Eyes = EyeHue.Blue, Hair = HairStyle.Plait,
            HairColor = HairHue.Orange, Bearing = Bearing.Bare,
            Wears = t => t.Shirt(Hue.Cream, Hue.Moss, 1.2f, 0.010f).BareArms(t.Skin).BareHands(t.Skin).Boots(Hue.Leather, Hue.DarkLeather)
                .Skirt(Hue.Moss, Hue.Amber, 0.100f, 0.075f).BibApron(Hue.Azure, Hue.Cream),
        },
    ];

    private static Color Oilskin => Color.Hex("E9B93F");
}
