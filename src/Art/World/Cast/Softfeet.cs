using Vellmarch.Art.World.Motion;
using Vellmarch.Art.World.People;
using Vellmarch.Skin.Solids;

namespace Vellmarch.Art.World.Cast;

internal static class Softfeet
{
    public static readonly Look[] All =
    [
        new("Again", 2028)
        {
            Woman = true, Height = 0.92f, Skin = SkinHue.All[1], Eyes = EyeHue.Amber,
            Hair = HairStyle.Bob, HairColor = HairHue.Blue,
            Outfit = Outfit.Thief, Cloth = Hue.Slate, Accent = Hue.Moss, Bearing = Bearing.Daggers, Right = Weapon.Dagger, Left = Weapon.Dagger,
        },
        new("Hinge", 2029)
        {
            Woman = false, Height = 1.02f, Skin = SkinHue.All[2], Eyes = EyeHue.Green,
            Hair = HairStyle.Ponytail, HairColor = HairHue.Night,
            Outfit = Outfit.Thief, Cloth = Hue.Cream, Accent = Hue.Gold.Color, Bearing = Bearing.Daggers, Right = Weapon.Dagger, Left = Weapon.None,
        },
        new("Somebody", 2030)
        {
            Woman = true, Height = 0.80f, Skin = SkinHue.All[0], Eyes = EyeHue.Blue,
            Hair = HairStyle.Long, HairColor = HairHue.Silver,
            Outfit = Outfit.Healer, Cloth = Hue.Cream, Accent = Hue.Navy, Bearing = Bearing.Daggers, Right = Weapon.Dagger, Left = Weapon.None,
        },
        new("Sill", 2031)
        {
            Woman = true, Height = 0.82f, Skin = SkinHue.All[1], Eyes = EyeHue.Amber,
            Hair = HairStyle.Bob, HairColor = HairHue.Night,
            Outfit = Outfit.Thief, Cloth = Hue.Slate, Accent = Hue.Crimson, Bearing = Bearing.Daggers, Right = Weapon.Dagger, Left = Weapon.Dagger,
        },
    ];
}
