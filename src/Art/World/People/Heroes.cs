using Vellmarch.Art.World.Motion;
using Vellmarch.Craft.Shapes;

namespace Vellmarch.Art.World.People;

/// <summary>A sample person for each class.</summary>
public static class Heroes
{
    public static readonly Look[] All =
    [
        New(Outfit.Sword, true, HairStyle.Ponytail, 2, 1, 0, Palette.Azure, Palette.Crimson, Bearing.Sword, Weapon.Sword, Weapon.Shield),
        New(Outfit.Lance, false, HairStyle.Tousled, 7, 2, 1, Palette.Moss, Palette.Amber, Bearing.Pole, Weapon.Lance, Weapon.None),
        New(Outfit.Archer, true, HairStyle.Braid, 0, 1, 1, Palette.Teal, Palette.Amber, Bearing.Bow, Weapon.Arrow, Weapon.Bow),
        New(Outfit.Rider, false, HairStyle.Swept, 0, 0, 1, Palette.Crimson, Palette.Cream, Bearing.Rider, Weapon.Lance, Weapon.Shield),
        New(Outfit.Mage, true, HairStyle.TwinTails, 1, 3, 0, Palette.Violet, Palette.Amber, Bearing.Staff, Weapon.Staff, Weapon.None),
        New(Outfit.Healer, true, HairStyle.Long, 5, 0, 0, Palette.Rose, Palette.Teal, Bearing.Staff, Weapon.Staff, Weapon.None),
        New(Outfit.Thief, false, HairStyle.Tousled, 4, 4, 2, Palette.Violet, Palette.Amber, Bearing.Daggers, Weapon.Dagger, Weapon.Dagger),
        New(Outfit.Guardian, false, HairStyle.Swept, 9, 2, 3, Palette.Navy, Palette.Crimson, Bearing.Axe, Weapon.Axe, Weapon.Shield),
        New(Outfit.Dancer, true, HairStyle.Topknot, 3, 5, 3, Palette.Crimson, Palette.Amber, Bearing.Harp, Weapon.None, Weapon.Harp),
        New(Outfit.Flier, true, HairStyle.Bob, 6, 0, 1, Palette.Azure, Palette.Rose, Bearing.Pole, Weapon.Lance, Weapon.None),
        New(Outfit.Gunner, true, HairStyle.Pixie, 9, 1, 0, Palette.Leather, Palette.Teal, Bearing.Crossbow, Weapon.Crossbow, Weapon.None),
        New(Outfit.Berserker, false, HairStyle.Spiky, 2, 5, 2, Palette.Moss, Palette.Crimson, Bearing.GreatSword, Weapon.Axe, Weapon.None),
        New(Outfit.Champion, true, HairStyle.Long, 4, 4, 1, Palette.Crimson, Palette.Azure, Bearing.GreatSword, Weapon.GreatSword, Weapon.None),
        New(Outfit.Scholar, true, HairStyle.Buns, 0, 2, 4, Palette.Azure, Palette.Amber, Bearing.Tome, Weapon.None, Weapon.Tome),
    ];

    private static Look New(Outfit outfit, bool woman, HairStyle hair, int hairColor, int eyes, int skin, Rgb cloth, Rgb accent,
        Bearing bearing, Weapon right, Weapon left)
    {
        return new Look
        {
            Outfit = outfit, Woman = woman, Hair = hair, HairColor = Palette.Hairs[hairColor], Eyes = Palette.Eyes[eyes],
            Skin = Palette.Skins[skin], Cloth = cloth, Accent = accent, Bearing = bearing, Right = right, Left = left,
        };
    }
}
