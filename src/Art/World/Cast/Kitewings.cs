using System.Numerics;
using Vellmarch.Art.World.Creatures;
using Vellmarch.Art.World.Motion;
using Vellmarch.Art.World.Painting;
using Vellmarch.Art.World.People;
using Vellmarch.Art.World.Weapons;
using Vellmarch.Engine;
using Vellmarch.Skin.Solids;

namespace Vellmarch.Art.World.Cast;

/// <summary>A light suit, a harness, and wings of cloth and cane.</summary>
internal static class Kitewings
{
    public static readonly Look[] All =
    [
        new("Tether", 2024)
        {
            Build = Build.Slight, Height = 1.04f, Skin = SkinHue.All[0], Face = FaceKind.Sleepy, Eyes = EyeHue.Blue, Element = 1, Rank = 3,
            Hair = HairStyle.Tousled, HairColor = HairHue.Silver, Accent = Hue.Crimson, Bearing = Bearing.Pole, Right = Weapon.Spear,
            Wears = t => t.Shirt(Hue.Cream, Hue.Cream, loose: 0.010f).Trousers(Hue.Cream, loose: 0.012f)
                .Boots(Hue.Leather, Hue.Crimson, 1.25f).Gloves(Hue.Leather, Hue.Crimson)
                .Layer(Hue.Cream, 0.410f, 0.604f, 0.012f).Harness(Hue.Crimson).Belt(Hue.Crimson, Hue.Gold)
                .Collar(Hue.Crimson, 0.020f, 0.040f).KiteWings(Hue.Amber, Hue.Crimson, Sun).Goggles(Hue.Leather, Hue.Azure),
        },
        new("Okket", 2025)
        {
            Build = Build.Strong, Height = 0.98f, Skin = SkinHue.All[3], Face = FaceKind.Keen, Eyes = EyeHue.Green, Element = 3, Rank = 4,
            Mount = Mount.Bustard,
            Hair = HairStyle.TwoPlaits, HairColor = HairHue.Orange, Accent = Hue.Amber, Bearing = Bearing.Rider, Right = Weapon.Lance,
            Wears = t => t.UprightHorns(HornHue.Bone).Shirt(Hue.Leather, Hue.Leather, loose: 0.010f)
                .Trousers(Hue.DarkLeather, loose: 0.010f).Boots(Hue.Leather, Hue.Amber, 1.05f).Gloves(Hue.DarkLeather, Hue.Amber)
                .Layer(Hue.Leather, 0.410f, 0.604f, 0.018f).Layer(Hue.Wood, 0.470f, 0.482f, 0.024f).Layer(Hue.Wood, 0.530f, 0.542f, 0.024f)
                .Skirt(Hue.Leather, Hue.Gold, 0.280f, 0.050f, folds: 6).Belt(Hue.DarkLeather, Hue.Gold).Feathers(Hue.Cream, Hue.Wood),
        },
        new("Perhaps", 2026)
        {
            Height = 1.04f, Skin = SkinHue.All[0], Face = FaceKind.Lady, Eyes = EyeHue.Violet, Element = 4, Rank = 5,
            Hair = HairStyle.Long, HairColor = HairHue.Blue.Mix(HairHue.Silver, 0.35f), Accent = Hue.Azure, Bearing = Bearing.Fans,
            Right = Weapon.Fan, Left = Weapon.Fan,
            Wears = t => t.LongEars(0.36f, 10).Shirt(Rain, Rain, 1.1f, 0.010f).BareArms(t.Skin).BareHands(t.Skin)
                .Sleeves(Rain.Lighter(0.25f)).Boots(Hue.Slate, Hue.Gold, 1.6f)
                .Skirt(Rain.Lighter(0.25f), Hue.Slate, 0.080f, 0.085f, folds: 5, foldDepth: 0.12f)
                .Skirt(Rain, Hue.Gold, 0.190f, 0.078f, folds: 4, foldDepth: 0.14f).Layer(Hue.Slate, 0.400f, 0.450f, 0.020f)
                .Shawl(Rain.Lighter(0.45f))
                .Circlet(Hue.Gold, Hue.Azure).KiteWings(Rain.Lighter(0.35f), Hue.Slate.Lighter(0.25f)).RainClouds(),
        },
        new("Bunting", 2027)
        {
            Height = 0.88f, Skin = SkinHue.All[1], Face = FaceKind.Girl, Eyes = EyeHue.Green, Element = 6, Rank = 2,
            Hair = HairStyle.Ponytail, HairColor = HairHue.Pink, Accent = Hue.Amber, Bearing = Bearing.Pole, Right = Weapon.Pennant,
            Wears = t => t.Shirt(Hue.Rose, Hue.Amber, loose: 0.010f).Trousers(Hue.Teal).Boots(Hue.Leather, Hue.Amber, 1.3f)
                .Gloves(Hue.Leather, Hue.Rose)
                .Layer(Hue.Rose, 0.420f, 0.604f, 0.012f).Patches(Hue.Amber, Hue.Teal, Hue.Cream, Hue.Azure).Harness(Hue.Leather)
                .Belt(Hue.DarkLeather, Hue.Gold).KiteWings(Hue.Rose, Hue.Teal, Flags).Flags(),
        },
    ];

    /// <summary>A smiling sun, half on each wing.</summary>
    private static Paint Sun(Vector3 p)
    {
        float far = Vector2.Distance(new Vector2(p.X, p.Y), new Vector2(0.20f, 0.01f));
        return far < 0.10f ? Hue.Amber : p.X + p.Y > 0.30f ? Hue.Crimson : p.Y > 0.02f ? Hue.Cream : Hue.Azure.Lighter(0.3f);
    }

    private static Paint Flags(Vector3 p) => ((int)MathF.Floor(p.X * 9 + p.Y * 4 + 8) % 4) switch { 0 => Hue.Rose, 1 => Hue.Amber,
        2 => Hue.Teal, _ => Hue.Cream };

    private static Color Rain => Color.Hex("5D8FC9");
}
