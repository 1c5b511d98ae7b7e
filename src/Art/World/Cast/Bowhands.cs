using Vellmarch.Art.World.Motion;
using Vellmarch.Art.World.People;
using Vellmarch.Skin.Solids;

namespace Vellmarch.Art.World.Cast;

internal static class Bowhands
{
    public static readonly Look[] All =
    [
        new("Shingle", 2016)
        {
            Woman = true, Height = 0.98f, Skin = SkinHue.All[0], Eyes = EyeHue.Green,
            Hair = HairStyle.Pixie, HairColor = HairHue.Auburn,
            Outfit = Outfit.Archer, Cloth = Hue.Slate, Accent = Hue.Azure, Bearing = Bearing.Bow, Right = Weapon.Arrow, Left = Weapon.Bow,
        },
        new("Almost", 2017)
        {
            Woman = false, Height = 1.15f, Skin = SkinHue.All[1], Eyes = EyeHue.Red,
            Hair = HairStyle.Swept, HairColor = HairHue.Night,
            Outfit = Outfit.Thief, Cloth = Hue.Moss, Accent = Hue.Night, Bearing = Bearing.Bow, Right = Weapon.Arrow, Left = Weapon.Bow,
        },
        new("Yew", 2018)
        {
            Woman = false, Height = 1.06f, Skin = SkinHue.All[2], Eyes = EyeHue.Green,
            Hair = HairStyle.Long, HairColor = HairHue.Silver,
            Outfit = Outfit.Archer, Cloth = Hue.Leather, Accent = Hue.Moss, Bearing = Bearing.Bow, Right = Weapon.Arrow, Left = Weapon.Bow,
        },
        new("Haskit", 2019)
        {
            Woman = true, Height = 0.84f, Skin = SkinHue.All[2], Eyes = EyeHue.Amber,
            Hair = HairStyle.Spiky, HairColor = HairHue.Auburn,
            Outfit = Outfit.Thief, Cloth = Hue.Slate, Accent = Hue.Crimson, Bearing = Bearing.Bow, Right = Weapon.Arrow, Left = Weapon.Bow,
        },
    ];
}
