using Vellmarch.Art.World.Creatures;
using Vellmarch.Art.World.Motion;
using Vellmarch.Art.World.Painting;
using Vellmarch.Art.World.People;
using Vellmarch.Art.World.Weapons;
using Vellmarch.Engine;
using Vellmarch.Skin.Solids;

namespace Vellmarch.Art.World.Cast;

/// <summary>Companions after a promotion. They keep some of their old clothes, so that players recognise them.</summary>
internal static class Promoted
{
    public static readonly Look[] All =
    [
        new("Stook, Hedgemaster", 2050)
        {
            Height = 0.92f, Skin = SkinHue.All[1], Face = FaceKind.Merry, Eyes = EyeHue.Brown, Element = 3, Rank = 4,
            Hair = HairStyle.Bunches, HairColor = HairHue.Orange, Accent = Hue.Moss, Bearing = Bearing.GreatSword, Right = Weapon.Shears,
            Wears = t => t.Shirt(Hue.Cream, Hue.Cream, 1.2f).BareHands(t.Skin).Trousers(Hue.Wood, loose: 0.010f)
                .Boots(Hue.DarkLeather, Hue.Gold, 1.15f)
                .Layer(Hue.Moss, 0.430f, 0.604f, 0.014f).Coat(Hue.Moss, Hue.Gold, 0.200f, 0.050f)
                    .Buttons(Hue.Gold, 4, 0.450f, 0.580f, 0.016f)
                .Belt(Hue.DarkLeather, Hue.Gold).Shoulders(Hue.Moss.Darker(0.2f), Hue.Moss.Lighter(0.25f))
                    .FlowerCrown(Hue.Cream, Hue.Moss, 7),
        },
        new("Tuppit, Goat Cavalry", 2051)
        {
            Build = Build.Slight, Height = 0.78f, Skin = SkinHue.All[2], Face = FaceKind.Boy, Eyes = EyeHue.Brown, Element = 1, Rank = 4,
            Mount = Mount.BlackRam,
            Hair = HairStyle.Curls, HairColor = Color.Hex("F6EFE2"), Accent = Hue.Crimson, Bearing = Bearing.Rider, Right = Weapon.Crook,
            Wears = t => t.ButtonHorns(HornHue.Bone).Shirt(Hue.Cream, Hue.Cream, loose: 0.012f).BareHands(t.Skin).Trousers(Hue.Moss)
                .Boots(Hue.DarkLeather, Hue.Cream, 1.0f)
                .Layer(Hue.Cream, 0.420f, 0.600f, 0.020f).Fur(Color.Hex("E9DFCB")).Belt(Hue.Leather, Hue.Gold).Sash(Hue.Crimson)
                .ShoulderBag(Hue.Leather, 1.2f).Pendant(Tailor.Bell(1.3f)),
        },
        new("Buckle, Out of the Tin", 2052)
        {
            Build = Build.Slight, Height = 0.88f, Skin = SkinHue.All[1], Face = FaceKind.Merry, Eyes = EyeHue.Blue, Element = 2, Rank = 4,
            Hair = HairStyle.Tuft, HairColor = HairHue.Brown, Accent = Hue.Leather, Bearing = Bearing.Bare, Right = Weapon.Wraps,
            Left = Weapon.Wraps,
            Wears = t => t.Shirt(Hue.Cream, Hue.Cream, 0.9f, 0.020f).BareArms(t.Skin).BareHands(t.Skin).BareLegs()
                .Trousers(Rust, 0.9f, 0.018f).Boots(Hue.DarkLeather, Rust, 1.5f)
                .Layer(Hue.Cream, 0.420f, 0.600f, 0.012f).Braces(Rust).Belt(Hue.DarkLeather, Hue.DarkSteel)
                .Pauldrons(Hue.DarkSteel, Rust, 1.25f, both: false).Patches(Hue.Slate, Hue.Leather),
        },
        new("Spill, Second Lamp", 2053)
        {
            Height = 0.84f, Skin = SkinHue.All[0], Face = FaceKind.Girl, Eyes = EyeHue.Blue, Element = 4, Rank = 4,
            Hair = HairStyle.TwoPlaits, HairColor = HairHue.Auburn, Accent = Hue.Teal, Bearing = Bearing.Staff, Right = Weapon.LampPole,
            Wears = t => t.Shirt(Hue.Cream, Hue.Cream).Trousers(Hue.Slate).Boots(Hue.DarkLeather, Hue.Gold, 1.2f)
                .Gloves(Hue.Leather, Hue.Amber, 1.3f).LampCoat(0.135f, 0.020f).Belt(Hue.DarkLeather, Hue.Gold)
                .Goggles(Hue.DarkLeather, Hue.Teal).Shoulders(Hue.Teal.Darker(0.25f), Hue.Gold).Bottle(Hue.Amber, 60).Bottle(Hue.Amber, 92),
        },
        new("Durrit, Keeper of the Door", 2054)
        {
            Build = Build.Broad, Height = 1.22f, Skin = SkinHue.All[3], Face = FaceKind.Merry, Eyes = EyeHue.Brown, Element = 3, Rank = 4,
            Hair = HairStyle.Mane, HairColor = HairHue.Brown, Accent = Hue.Wood, Bearing = Bearing.Ward, Right = Weapon.Spear,
            Left = Weapon.Door,
            Wears = t => t.RamHorns(HornHue.Bone).Shirt(Hue.Cream, Hue.Cream, 0.9f, 0.010f).BareArms(t.Skin).BareHands(t.Skin)
                .Trousers(Hue.Slate, loose: 0.014f).Boots(Hue.DarkLeather, Hue.Leather, 1.3f)
                .Waistcoat(Hue.Slate, Hue.Gold).Belt(Hue.DarkLeather, Hue.Gold).Scarf(Hue.Amber).Pendant(Tailor.Doorknob()),
        },
        new("Again, Keeper of Lost Property", 2055)
        {
            Height = 0.96f, Skin = SkinHue.All[1], Face = FaceKind.Keen, Eyes = EyeHue.Amber, Element = 4, Rank = 4,
            Hair = HairStyle.SideLock, HairColor = HairHue.Blue, Accent = Hue.Amber, Bearing = Bearing.Daggers, Right = Weapon.KeyDagger,
            Left = Weapon.Dagger,
            Wears = t => t.LongEars(0.25f, 12).Shirt(Hue.Cream, Hue.Cream, 1.3f).BareHands(t.Skin).StripedLegs(Hue.Slate, Hue.Amber)
                .Boots(Hue.DarkLeather, Hue.Leather, 1.3f).Waistcoat(Hue.Teal, Hue.Gold).Belt(Hue.Leather, Hue.Gold)
                .Cape(Hue.Teal.Darker(0.3f), Hue.Amber, 0.190f).Spoons().ShoulderBag(Hue.Leather, 1.3f).Pouch(Hue.Leather, 70),
        },
        new("Latch, Awake", 2056)
        {
            Build = Build.Male, Height = 1.02f, Skin = SkinHue.All[1], Face = FaceKind.Merry, Eyes = EyeHue.Green, Element = 1, Rank = 5,
            Hair = HairStyle.Tousled, HairColor = HairHue.Brown, Accent = Hue.Amber, Bearing = Bearing.Sword, Right = Weapon.Sword,
            Wears = t => t.Shirt(Hue.Cream, Hue.Cream, loose: 0.008f).Trousers(Hue.Slate).Boots(Hue.Leather, Hue.Gold, 1.05f)
                .Gloves(Hue.Leather, Hue.Gold).LampCoat(0.120f, 0.020f).Belt(Hue.DarkLeather, Hue.Gold)
                .Pauldrons(Hue.Gold, Hue.Teal, 1.05f).LongScarf(Hue.Amber, 0.52f).AtBelt(74, Tailor.Latch()),
        },
        new("Wick, Awake", 2057)
        {
            Build = Build.Slight, Height = 0.94f, Skin = SkinHue.All[0], Face = FaceKind.Boy, Eyes = EyeHue.Blue, Element = 5, Rank = 5,
            Hair = HairStyle.Fluffy, HairColor = HairHue.Orange, Accent = Hue.Gold.Color, Bearing = Bearing.Staff, Right = Weapon.LampPole,
            Wears = t => t.Shirt(Hue.Cream, Hue.Cream).Trousers(Hue.Night).Boots(Hue.DarkLeather, Hue.Gold, 1.1f)
                .LampCoat(0.090f, 0.020f).Gloves(Hue.Amber, Hue.Gold, 1.3f).Belt(Hue.DarkLeather, Hue.Gold)
                .Shoulders(Hue.Teal.Darker(0.25f), Hue.Gold).Scarf(Hue.Amber).Circlet(Hue.Gold, Hue.Flame),
        },
    ];

    private static Paint Rust => new(Color.Hex("A8694C"), Gloss: 0.5f);
}
