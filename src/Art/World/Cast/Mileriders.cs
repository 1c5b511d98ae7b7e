using Vellmarch.Art.World.Creatures;
using Vellmarch.Art.World.Motion;
using Vellmarch.Art.World.Painting;
using Vellmarch.Art.World.People;
using Vellmarch.Art.World.Weapons;
using Vellmarch.Engine;
using Vellmarch.Skin.Solids;

namespace Vellmarch.Art.World.Cast;

/// <summary>High boots, half a cape, and a mount.</summary>
internal static class Mileriders
{
    public static readonly Look[] All =
    [
        new("Satchel", 2012)
        {
            Height = 0.92f, Skin = SkinHue.All[0], Face = FaceKind.Merry, Eyes = EyeHue.Blue, Element = 6, Rank = 3, Mount = Mount.GreyPony,
            Hair = HairStyle.Pixie, HairColor = HairHue.Blond, Accent = Hue.Amber, Bearing = Bearing.Rider, Right = Weapon.PostSabre,
            Wears = t => t.FlyingCap(Hue.Leather, Hue.Azure).Shirt(Hue.Amber, Hue.Amber, loose: 0.006f).StripedLegs(Hue.Cream, Hue.Crimson)
                .Boots(Hue.DarkLeather, Hue.Leather, 1.0f).Gloves(Hue.Leather, Hue.DarkLeather, 1.3f)
                .Layer(Hue.Amber, 0.410f, 0.604f, 0.014f).Collar(Hue.Cream, 0.030f, 0.040f).Buttons(Hue.Gold, 3, 0.450f, 0.560f, 0.016f)
                .Belt(Hue.DarkLeather, Hue.Gold).Cape(Hue.Leather, Hue.Gold, 0.400f, 0.7f).ShoulderBag(Hue.Leather, 1.25f).Letters(),
        },
        new("Tamrek", 2013)
        {
            Build = Build.Broad, Height = 0.95f, Skin = SkinHue.All[3], Face = FaceKind.Keen, Eyes = EyeHue.Amber, Element = 5, Rank = 4,
            Mount = Mount.BlackRam,
            Hair = HairStyle.Topknot, HairColor = HairHue.Auburn, Accent = Hue.Crimson, Bearing = Bearing.Rider, Right = Weapon.Axe,
            Wears = t => t.SweptHorns(HornHue.Painted).Shirt(t.Skin, t.Skin).BareHands(t.Skin).Trousers(Hue.DarkLeather, loose: 0.012f)
                .Boots(Hue.Leather, Hue.Crimson, 1.05f).Gloves(Hue.DarkLeather, Hue.Crimson, 1.5f)
                .Layer(Hue.DarkLeather, 0.430f, 0.600f, 0.012f).Skirt(Hue.DarkLeather, Hue.Amber, 0.270f, 0.045f, folds: 5)
                .Belt(Hue.Leather, Hue.Gold).Pauldrons(Hue.DarkSteel, Hue.Gold, 1.0f, both: false).FlameScarf(),
        },
        new("Ell", 2014)
        {
            Height = 0.80f, Skin = SkinHue.All[0], Face = FaceKind.Stern, Eyes = EyeHue.Violet, Element = 1, Rank = 5,
            Mount = Mount.WhiteHorse,
            Hair = HairStyle.Swept, HairColor = Color.Hex("F4DFA6"), Accent = Hue.Navy, Bearing = Bearing.Rider, Right = Weapon.Lance,
            Left = Weapon.Lid,
            Wears = t => t.Helmet(White, Hue.Gold, Color.Hex("F4DFA6")).Shirt(Hue.Navy, Hue.Navy).Trousers(Hue.Cream)
                .Boots(White, Hue.Gold, 0.95f).Gloves(White, Hue.Gold, 1.15f)
                .Layer(White, 0.430f, 0.606f, 0.022f).Layer(Hue.Navy, 0.500f, 0.512f, 0.026f).Apron(Hue.Navy, Hue.Gold, 0.250f, 0.110f)
                .Skirt(White, Hue.Gold, 0.300f, 0.045f, folds: 6).Belt(Hue.Navy, Hue.Gold).Pauldrons(White, Hue.Gold, 1.25f)
                .Cape(Hue.Navy, Hue.Gold, 0.300f, 0.8f),
        },
        new("Sundry", 2015)
        {
            Build = Build.Round, Height = 0.94f, Skin = SkinHue.All[2], Face = FaceKind.Merry, Eyes = EyeHue.Green, Element = 3, Rank = 2,
            Mount = Mount.MarshHog,
            Hair = HairStyle.Curls, HairColor = HairHue.Brown, Accent = Hue.Amber, Bearing = Bearing.Rider, Right = Weapon.Mace,
            Wears = t => t.LongEars(0.25f, 62).Shirt(Hue.Moss, Hue.Moss, loose: 0.016f).BareHands(t.Skin)
                .Trousers(Hue.Leather, loose: 0.010f).Boots(Hue.DarkLeather, Hue.Leather, 1.05f)
                .Layer(Hue.Moss, 0.420f, 0.604f, 0.014f).Skirt(Hue.Moss, Hue.Amber, 0.255f, 0.060f, folds: 5)
                .Belt(Hue.DarkLeather, Hue.Gold).Collar(Hue.Amber, 0.030f, 0.035f).Cape(Hue.Amber.Darker(0.2f), Hue.Leather, 0.420f, 0.7f)
                .Pouch(Hue.Leather, 34).Pouch(Hue.Leather, -34, 1.15f).Pouch(Hue.DarkLeather, 84, 1.2f).Pouch(Hue.Leather, -84)
                .Pouch(Hue.Amber.Darker(0.3f), 130).Pouch(Hue.DarkLeather, -130, 1.1f),
        },
    ];

    private static Paint White => new(Color.Hex("F6F1E6"), Gloss: 0.7f);
}
