using Vellmarch.Art.World.Creatures;
using Vellmarch.Art.World.Motion;
using Vellmarch.Art.World.Painting;
using Vellmarch.Art.World.People;
using Vellmarch.Art.World.Weapons;
using Vellmarch.Engine;
using Vellmarch.Skin.Solids;

namespace Vellmarch.Art.World.Cast;

/// <summary>Volunteers from the villages that were saved. They wave after a fight.</summary>
internal static class Volunteers
{
    public static readonly Look[] All =
    [
        new("Lamp Soldier", 3101)
        {
            Build = Build.Male, Skin = SkinHue.All[0], Face = FaceKind.Boy, Eyes = EyeHue.Brown, Hair = HairStyle.Tousled,
            HairColor = HairHue.Brown, Accent = Hue.Teal, Bearing = Bearing.Sword, Right = Weapon.Sword, Left = Weapon.Lid,
            Wears = t => t.Shirt(Hue.Cream, Hue.Cream, loose: 0.008f).BareHands(t.Skin).Trousers(Hue.Leather, 1.2f, 0.010f).OddSocks()
                .Tabard().PotHelmet(Hue.DarkSteel),
        },
        new("Lamp Lancer", 3102)
        {
            Height = 1.04f, Skin = SkinHue.All[2], Face = FaceKind.Merry, Eyes = EyeHue.Green, Hair = HairStyle.Bob,
            HairColor = HairHue.Auburn, Accent = Hue.Teal, Bearing = Bearing.Pole, Right = Weapon.LampPole,
            Wears = t => t.Shirt(Hue.Cream, Hue.Cream, loose: 0.008f).BareHands(t.Skin).Trousers(Hue.Slate)
                .Boots(Hue.DarkLeather, Hue.Leather, 1.4f).Tabard().Helmet(Hue.DarkSteel, Hue.Leather, Hue.Amber),
        },
        new("Lamp Rider", 3103)
        {
            Height = 0.94f, Skin = SkinHue.All[1], Face = FaceKind.Girl, Eyes = EyeHue.Blue, Hair = HairStyle.TwoPlaits,
            HairColor = HairHue.Blond, Accent = Hue.Teal, Bearing = Bearing.Rider, Right = Weapon.Spear, Mount = Mount.ShaggyPony,
            Wears = t => t.Shirt(Hue.Cream, Hue.Cream, loose: 0.008f).BareHands(t.Skin).Trousers(Hue.Leather)
                .Boots(Hue.DarkLeather, Hue.Leather, 1.2f).Tabard().LeatherCap(Hue.Leather),
        },
        new("Lamp Archer", 3104)
        {
            Build = Build.Slight, Height = 0.96f, Skin = SkinHue.All[3], Face = FaceKind.Keen, Eyes = EyeHue.Amber, Hair = HairStyle.Pixie,
            HairColor = HairHue.Night, Accent = Hue.Teal, Bearing = Bearing.Bow, Right = Weapon.Arrow, Left = Weapon.Bow,
            Wears = t => t.Shirt(Hue.Cream, Hue.Cream, loose: 0.008f).BareHands(t.Skin).Trousers(Hue.Slate)
                .Boots(Hue.DarkLeather, Hue.Leather, 1.3f).Tabard().HoodDown(Hue.Teal.Darker(0.2f), Hue.Cream)
                .Quiver(Hue.Leather, new Paint(Color.Hex("FFD36B"), Glow: 0.8f)).FeatherCap(Hue.Teal, Hue.Leather, Hue.Amber),
        },
    ];
}
