using Vellmarch.Art.World.Motion;
using Vellmarch.Art.World.Painting;
using Vellmarch.Art.World.People;
using Vellmarch.Art.World.Weapons;
using Vellmarch.Skin.Solids;

namespace Vellmarch.Art.World.Cast;

/// <summary>Bare arms and wrapped fists; nothing longer than a forearm.</summary>
internal static class Scrappers
{
    public static readonly Look[] All =
    [
        new("Durrit", 2004)
        {
            Build = Build.Broad, Height = 1.20f, Skin = SkinHue.All[3], Face = FaceKind.Man, Eyes = EyeHue.Brown, Element = 3, Rank = 3,
            Hair = HairStyle.Mane, HairColor = HairHue.Brown, Bearing = Bearing.Bare, Right = Weapon.Wraps, Left = Weapon.Wraps,
            Accent = Hue.DarkSteel.Color,
            Wears = t => t.RamHorns(HornHue.Bone).Shirt(Hue.Slate, t.Skin, 2).BareArms(t.Skin).BareHands(t.Skin)
                .Trousers(Hue.Slate.Darker(0.2f), loose: 0.016f).BareFeet()
                .Layer(Hue.Slate, 0.430f, 0.600f, 0.012f).Apron(Hue.Leather, Hue.DarkLeather, 0.170f, 0.200f)
                .Belt(Hue.DarkLeather, Hue.DarkSteel).Pendant(Tailor.Doorknob()),
        },
        new("Mostly", 2005)
        {
            Build = Build.Male, Height = 1.10f, Skin = SkinHue.All[1], Face = FaceKind.Merry, Eyes = EyeHue.Violet, Element = 4, Rank = 4,
            Hair = HairStyle.Curls, HairColor = HairHue.Green, Bearing = Bearing.Bare, Right = Weapon.Wraps, Left = Weapon.Wraps,
            Accent = Hue.Gold.Color,
            Wears = t => t.LongEars().Quills(Hue.Cream, Hue.Rose).Shirt(Hue.Cream, Hue.Cream, 0.9f, 0.014f).BareArms(t.Skin)
                .BareHands(t.Skin).Trousers(Hue.Slate).Boots(Hue.DarkLeather, Hue.Leather, 1.5f)
                .Waistcoat(Hue.Rose, Hue.Gold).Coat(Hue.Rose, Hue.Cream, 0.330f, 0.020f).Belt(Hue.DarkLeather, Hue.Gold)
                .Patches(Hue.Night, Hue.Night).Pouch(Hue.Leather, 80),
        },
        new("Hestek", 2006)
        {
            Build = Build.Strong, Height = 1.15f, Skin = SkinHue.All[3], Face = FaceKind.Keen, Eyes = EyeHue.Red, Element = 2, Rank = 5,
            Hair = HairStyle.WildMane, HairColor = HairHue.Night, Bearing = Bearing.Bare, Right = Weapon.Anvils, Left = Weapon.Anvils,
            Accent = Hue.Violet,
            Wears = t => t.BrokenHorns(HornHue.Bone).Shirt(Hue.Night, t.Skin, 2).BareArms(t.Skin).BareHands(t.Skin)
                .Trousers(Hue.Night, loose: 0.008f).Boots(Hue.DarkSteel, Hue.Gold, 1.1f)
                .Layer(Hue.Night.Lighter(0.08f), 0.430f, 0.606f, 0.014f).Coat(Hue.Night.Lighter(0.08f), Hue.Gold, 0.160f, 0.046f)
                .Layer(Hue.Crimson, 0.402f, 0.452f, 0.022f).Sash(Hue.Crimson)
                .Collar(Hue.Night.Lighter(0.08f), 0.035f, 0.060f),
        },
        new("Brace", 2007)
        {
            Build = Build.Round, Height = 0.92f, Skin = SkinHue.All[1], Face = FaceKind.Elder, Eyes = EyeHue.Green, Element = 5, Rank = 2,
            HairColor = HairHue.Auburn, Bearing = Bearing.Bare, Right = Weapon.OvenGloves, Left = Weapon.OvenGloves, Accent = Hue.Crimson,
            Wears = t => t.Moustache(HairHue.Auburn, 0.036f, 0.135f).LeatherCap(Hue.Leather).Shirt(Hue.Cream, t.Skin, 2).BareArms(t.Skin)
                .BareHands(t.Skin).Trousers(Hue.Slate, loose: 0.010f).Boots(Hue.DarkLeather, Hue.Leather, 1.4f)
                .Layer(Hue.Cream, 0.420f, 0.600f, 0.008f).Braces(Hue.Crimson).Belt(Hue.DarkLeather, Hue.Gold).OnShoulder(Tailor.Barrel()),
        },
    ];
}
