using Vellmarch.Art.World.Motion;
using Vellmarch.Art.World.People;
using Vellmarch.Skin.Solids;

namespace Vellmarch.Art.World.Cast;

internal static class Roadsingers
{
    public static readonly Look[] All =
    [
        new("Bellows", 2040)
        {
            Woman = false, Height = 1.14f, Skin = SkinHue.All[3], Eyes = EyeHue.Brown,
            Hair = null, HairColor = HairHue.Night,
            Outfit = Outfit.Scholar, Cloth = Hue.Violet, Accent = Hue.Gold.Color, Bearing = Bearing.Harp, Right = Weapon.None, Left = Weapon.Harp,
        },
        new("Stonecrop", 2041)
        {
            Woman = false, Height = 1.25f, Skin = SkinHue.All[1], Eyes = EyeHue.Green,
            Hair = HairStyle.Swept, HairColor = HairHue.Silver,
            Outfit = Outfit.Guardian, Cloth = Hue.Slate, Accent = Hue.Moss, Bearing = Bearing.Bare, Right = Weapon.None, Left = Weapon.None,
        },
        new("Refrain", 2042)
        {
            Woman = true, Height = 1.04f, Skin = SkinHue.All[1], Eyes = EyeHue.Green,
            Hair = HairStyle.Long, HairColor = HairHue.Green,
            Outfit = Outfit.Dancer, Cloth = Hue.Azure, Accent = Hue.Gold.Color, Bearing = Bearing.Harp, Right = Weapon.None, Left = Weapon.Harp,
        },
        new("Whistle", 2043)
        {
            Woman = true, Height = 0.82f, Skin = SkinHue.All[0], Eyes = EyeHue.Brown,
            Hair = HairStyle.TwinTails, HairColor = HairHue.Blond,
            Outfit = Outfit.Archer, Cloth = Hue.Amber, Accent = Hue.Navy, Bearing = Bearing.Staff, Right = Weapon.Staff, Left = Weapon.None,
        },
    ];
}
