using Vellmarch.Art.World.Motion;
using Vellmarch.Art.World.Painting;
using Vellmarch.Art.World.People;
using Vellmarch.Art.World.Weapons;
using Vellmarch.Engine;
using Vellmarch.Skin.Solids;

namespace Vellmarch.Art.World.Cast;

/// <summary>People met on the way, who fight on either side.</summary>
internal static class Neighbours
{
    public static readonly Look[] All =
    [
        new("Taper", 2048)
        {
            Build = Build.Slight, Height = 0.88f, Skin = SkinHue.All[0], Face = FaceKind.Girl, Eyes = EyeHue.Blue, Element = 1, Rank = 5,
            Hair = HairStyle.Long, HairColor = HairHue.Auburn, Accent = Hue.Teal,
            Bearing = Bearing.Daggers, Right = Weapon.Dagger, Left = Weapon.Taper,
            Wears = t => t.Shirt(Hue.Cream, Hue.Cream, loose: 0.020f).BareHands(t.Skin).BareLegs().Boots(Hue.Leather, Hue.Cream, 1.55f)
                .Skirt(Hue.Cream, Hue.Teal, 0.180f, 0.075f, folds: 6).Layer(Hue.Teal, 0.428f, 0.455f, 0.014f)
                .Collar(Hue.Teal, 0.020f, 0.026f).Headband(Hue.Teal),
        },
        new("Trivet", 4000)
        {
            Build = Build.Slight, Height = 1.04f, Skin = SkinHue.All[1], Face = FaceKind.Elder, Eyes = EyeHue.Brown, Element = 1, Rank = 4,
            Hair = HairStyle.Plait, HairColor = Color.Hex("A7A9BC"), Accent = Hue.Gold.Color,
            Bearing = Bearing.Pole, Right = Weapon.PotStand,
            Wears = t => t.Shirt(Hue.Cream, Hue.Cream).Trousers(Hue.Slate).Boots(Hue.DarkLeather, Hue.Leather, 1.1f)
                .LampCoat(0.105f, 0.010f).BareHands(t.Skin).Belt(Hue.DarkLeather, Hue.Gold)
                .Patches(Hue.Amber, Hue.Crimson, Hue.Azure, Hue.Cream, Hue.Moss, Hue.Rose, Hue.Amber, Hue.Slate, Hue.Crimson)
                .Scarf(Hue.Amber).Stool(),
        },
        new("Amble", 4001)
        {
            Build = Build.Slight, Skin = SkinHue.All[2], Face = FaceKind.Elder, Eyes = EyeHue.Brown, Element = 6, Rank = 3,
            Hair = HairStyle.Long, HairColor = HairHue.Silver, Accent = Hue.Moss, Bearing = Bearing.Staff, Right = Weapon.LeafStick,
            Wears = t => t.Beard(HairHue.Silver, 0.120f).Shirt(Wool, Wool, loose: 0.030f).BareHands(t.Skin).BareLegs().BareFeet()
                .Skirt(Wool, Hue.Moss, 0.110f, 0.070f, folds: 7).Belt(Hue.Moss, Hue.Wood).Sash(Hue.Moss)
                .FlowerCrown(Color.Hex("FFFDF2"), Hue.Moss, 5),
        },
        new("Strawman", 3003)
        {
            Build = Build.Male, Skin = Color.Hex("F6DFC0"), Face = FaceKind.Critter, Eyes = Hue.Amber, Bearing = Bearing.Sword,
            Right = Weapon.CrossedSticks,
            Wears = t => t.TurnipTop().Shirt(Sack, Sack, 1.7f, 0.018f).Trousers(Color.Hex("5F7390"), 1.8f, 0.014f).StrawEnds()
                .Layer(Sack, 0.400f, 0.604f, 0.014f).Belt(Hue.Leather, Hue.Wood).Patches(Hue.Crimson, Hue.Teal, Hue.Amber)
                .Scarf(Hue.Crimson),
        },
        new("Office Pike", 3016)
        {
            Build = Build.Male, Height = 1.06f, Skin = SkinHue.All[1], Face = FaceKind.Stern, Eyes = EyeHue.Blue, Rank = 2,
            Hair = HairStyle.Square, HairColor = HairHue.Brown, Accent = Hue.Night, Bearing = Bearing.Pole, Right = Weapon.MeasuringPole,
            Wears = t => t.Shirt(Hue.Cream, Hue.Cream).Trousers(Hue.Night).Boots(Hue.Night, Hue.Night, 1.05f).OfficeCoat(0.150f)
                .Gloves(Hue.Night, Hue.Night).Belt(Hue.Night, Hue.DarkSteel).SquareShoulders(Hue.Cream, Hue.Night)
                .Collar(Hue.Night, 0.020f, 0.040f).OfficeCap(),
        },
        new("Office Bolt", 3017)
        {
            Build = Build.Female, Height = 0.98f, Skin = SkinHue.All[2], Face = FaceKind.Keen, Eyes = EyeHue.Green, Rank = 2,
            Hair = HairStyle.Bob, HairColor = HairHue.Night, Accent = Hue.Night, Bearing = Bearing.Crossbow, Right = Weapon.LevelBow,
            Wears = t => t.Shirt(Hue.Cream, Hue.Cream).Trousers(Hue.Night).Boots(Hue.Night, Hue.Night, 1.05f).OfficeCoat(0.270f)
                .Gloves(Hue.Night, Hue.Night).Belt(Hue.Night, Hue.DarkSteel).Collar(Hue.Night, 0.020f, 0.040f).Quiver(Hue.Night, Hue.Cream)
                .OfficeCap(),
        },
        new("Barefoot Rusher", 3018)
        {
            Build = Build.Broad, Height = 0.98f, Skin = SkinHue.All[1], Face = FaceKind.Merry, Eyes = EyeHue.Green, Rank = 2,
            Hair = HairStyle.Tousled, HairColor = HairHue.Orange, Accent = Hue.Moss, Bearing = Bearing.Bare,
            Wears = t => t.Shirt(Wool, Wool, 0.7f, 0.020f).BareArms(t.Skin).BareHands(t.Skin).BareLegs().BareFeet()
                .Skirt(Wool, Hue.Moss, 0.260f, 0.050f, folds: 6).Belt(Hue.Moss, Hue.Amber).FlowerCrown(Hue.Rose, Hue.Moss, 9),
        },
        new("Barefoot Drummer", 3019)
        {
            Build = Build.Soft, Height = 0.86f, Skin = SkinHue.All[3], Face = FaceKind.Merry, Eyes = EyeHue.Amber, Rank = 2,
            Hair = HairStyle.Curls, HairColor = HairHue.Brown, Accent = Hue.Crimson, Bearing = Bearing.Harp, Left = Weapon.Drum,
            Wears = t => t.Shirt(Wool, Wool, 1.0f, 0.024f).BareArms(t.Skin).BareHands(t.Skin).BareLegs().BareFeet()
                .Skirt(Wool, Hue.Crimson, 0.200f, 0.060f, folds: 6).Belt(Hue.Crimson, Hue.Gold).Beads(Color.Hex("E07A4A"))
                .FlowerCrown(Hue.Amber, Hue.Moss, 3),
        },
    ];

    private static Color Wool => Color.Hex("EFE2C8");

    private static Color Sack => Color.Hex("D3A868");
}
