using Vellmarch.Art.World.Motion;
using Vellmarch.Art.World.Painting;
using Vellmarch.Art.World.People;
using Vellmarch.Art.World.Weapons;
using Vellmarch.Engine;
using Vellmarch.Skin.Solids;

namespace Vellmarch.Art.World.Cast;

/// <summary>A hood or a scarf, soft boots, short blades, and nothing that jingles.</summary>
internal static class Softfeet
{
    public static readonly Look[] All =
    [
        new("Again", 2028)
        {
            Height = 0.92f, Skin = SkinHue.All[1], Face = FaceKind.Keen, Eyes = EyeHue.Amber, Element = 4, Rank = 3,
            Hair = HairStyle.SideLock, HairColor = HairHue.Blue, Accent = Hue.Teal, Bearing = Bearing.Daggers, Right = Weapon.Dagger,
            Left = Weapon.Dagger,
            Wears = t => t.LongEars(0.25f, 12).Shirt(Hue.Slate, Hue.Slate, 1.1f).BareArms(t.Skin)
                .StripedLegs(Hue.Slate, Hue.Moss.Lighter(0.2f)).Boots(GreyGreen.Darker(0.3f), GreyGreen, 1.5f)
                .Gloves(Hue.DarkLeather, Hue.Slate, 1.3f)
                .Layer(Hue.DarkLeather, 0.430f, 0.570f, 0.010f).Belt(Hue.Leather, Hue.Steel).HoodDown(GreyGreen, GreyGreen.Darker(0.3f))
                .Cape(GreyGreen, GreyGreen.Darker(0.3f), 0.170f).Spoons(),
        },
        new("Hinge", 2029)
        {
            Build = Build.Male, Height = 1.02f, Skin = SkinHue.All[2], Face = FaceKind.Sleepy, Eyes = EyeHue.Green, Element = 1, Rank = 4,
            Hair = HairStyle.ShortTail, HairColor = HairHue.Night, Accent = Hue.Amber, Bearing = Bearing.Daggers, Right = Weapon.KeyDagger,
            Wears = t => t.Shirt(Hue.Cream, Hue.Cream, loose: 0.004f).Trousers(Hue.Night).Boots(Hue.Cream.Darker(0.2f), Hue.Gold, 1.4f)
                .Gloves(Hue.Night, Hue.Gold)
                .Layer(Hue.Cream, 0.430f, 0.606f, 0.013f).Coat(Hue.Cream, Hue.Gold, 0.150f, 0.040f)
                .Buttons(Hue.Gold, 4, 0.450f, 0.570f, 0.015f).Belt(Hue.Night, Hue.Gold).Scarf(Hue.Night)
                .OnBack(Smith.Key(1.75f).Turn(0, 90, 0).Turn(0, 0, -38).Move(-0.13f, -0.16f, 0), 0.04f, 0.055f),
        },
        new("Somebody", 2030)
        {
            Height = 0.80f, Skin = Color.Hex("F6E4DE"), Face = FaceKind.Girl, Eyes = Color.Hex("9CC9EE"), Element = 2, Rank = 5,
            Hair = HairStyle.Long, HairColor = Color.Hex("E8E4F2"), Accent = Hue.Navy, Bearing = Bearing.Daggers, Right = Weapon.Dagger,
            Left = Weapon.UnlitLamp,
            Wears = t => t.Shirt(Linen, Linen, loose: 0.030f).BareHands(t.Skin).BareLegs().BareFeet()
                .Skirt(Linen, Linen.Darker(0.14f), 0.130f, 0.070f, folds: 6, foldDepth: 0.08f)
                .Layer(Linen, 0.420f, 0.604f, 0.014f).Buttons(Hue.Navy, 3, 0.480f, 0.570f, 0.016f)
                .Shoulders(Hue.Navy, Hue.Navy.Lighter(0.35f)).Mist(Color.Hex("C9CBEA")),
        },
        new("Sill", 2031)
        {
            Height = 0.82f, Skin = SkinHue.All[1], Face = FaceKind.Keen, Eyes = EyeHue.Amber, Element = 6, Rank = 2,
            Hair = HairStyle.Bob, HairColor = HairHue.Night, Accent = Hue.Crimson, Bearing = Bearing.Daggers, Right = Weapon.Claw,
            Left = Weapon.Claw,
            Wears = t => t.Streak(Hue.Cream).Shirt(Jumper, Jumper, loose: 0.014f).Trousers(Hue.Slate, loose: 0.004f).BareFeet()
                .BareHands(t.Skin)
                .Layer(Jumper, 0.380f, 0.606f, 0.016f).Layer(Jumper.Darker(0.25f), 0.372f, 0.395f, 0.022f)
                .Collar(Jumper.Darker(0.12f), 0.020f, 0.030f).StripedScarf(Hue.Crimson, Hue.Cream).CatTail(HairHue.Night),
        },
    ];

    private static Color GreyGreen => Color.Hex("6E8C82");

    /// <summary>An old nightshirt, blue enough not to be taken for skin.</summary>
    private static Color Linen => Color.Hex("C3D0EA");

    private static Color Jumper => Color.Hex("8D88A4");
}
