using Vellmarch.Art.World.Motion;
using Vellmarch.Art.World.Painting;
using Vellmarch.Art.World.People;
using Vellmarch.Art.World.Rig;
using Vellmarch.Art.World.Weapons;
using Vellmarch.Engine;
using Vellmarch.Skin.Solids;

namespace Vellmarch.Art.World.Cast;

/// <summary>A padded coat over mail, something round the head, and something useful that hangs from the spear.</summary>
internal static class Pikewards
{
    private static readonly Paint StoneHue = new(Color.Hex("A9A3B5"), Gloss: 0.25f);

    public static readonly Look[] All =
    [
        new("Pell", 2008)
        {
            Height = 1.02f, Build = Build.Strong, Skin = SkinHue.All[2], Face = FaceKind.Merry, Eyes = EyeHue.Brown, Element = 5, Rank = 3,
            Hair = HairStyle.LowBun, HairColor = HairHue.Auburn, Accent = Hue.Teal, Bearing = Bearing.Pole, Right = Weapon.Spear,
            Wears = t => t.Shirt(Hue.DarkSteel, Hue.DarkSteel).Trousers(Hue.Slate).Boots(Hue.DarkLeather, Hue.Leather)
                .Gloves(Hue.Leather, Hue.DarkLeather)
                .LampCoat(0.23f).BibApron(Hue.Cream, Hue.Cream.Darker(0.15f), 0.20f).Belt(Hue.DarkLeather, Hue.Gold)
                .PotHelmet(Hue.DarkSteel).OnWeapon(0.30f, Tailor.Kettle()),
        },
        new("Furlong", 2009)
        {
            Height = 1.35f, Build = Build.Slight, Skin = SkinHue.All[0], Face = FaceKind.Stern, Eyes = EyeHue.Blue, Element = 6, Rank = 4,
            Hair = HairStyle.ShortTail, HairColor = HairHue.Blond, Accent = Hue.Crimson, Bearing = Bearing.Pole, Right = Weapon.RangingPole,
            Wears = t => t.Moustache(HairHue.Blond, 0.075f, 0.070f).Shirt(Hue.Cream, Hue.Cream, loose: 0.010f).Trousers(Hue.Slate)
                .Boots(Hue.DarkLeather, Hue.Leather, 1.2f).Gloves(Hue.Leather, Hue.DarkLeather)
                .Layer(Hue.Cream, 0.430f, 0.606f, 0.013f).BandedCoat(Hue.Cream, Hue.Crimson, 0.110f, 0.045f).Stripes(Hue.Crimson)
                .Collar(Hue.Crimson, 0.02f, 0.045f).Headband(Hue.Crimson).Pouch(Hue.Leather, 80).Pouch(Hue.Leather, -80),
        },
        new("Lintel", 2010)
        {
            Height = 1.10f, Build = Build.Strong, Skin = SkinHue.All[1], Face = FaceKind.Lady, Eyes = EyeHue.Green, Element = 3, Rank = 5,
            Hair = HairStyle.CrownBraid, HairColor = HairHue.Silver, Accent = Hue.Moss, Bearing = Bearing.Ward, Right = Weapon.Halberd,
            Left = Weapon.GateShield,
            Wears = t => t.Shirt(Hue.DarkSteel, Hue.DarkSteel).Trousers(Hue.Slate).Boots(StoneHue, Hue.Gold, 1.05f)
                .Gloves(StoneHue, Hue.Gold, 1.2f)
                .Layer(StoneHue, 0.430f, 0.606f, 0.028f).Skirt(StoneHue.Darker(0.12f), Hue.Gold, 0.225f, 0.055f, folds: 6, foldDepth: 0.05f)
                .Apron(Hue.Moss, Hue.Gold, 0.160f, 0.120f)
                .Belt(Hue.DarkLeather, Hue.Gold).Pauldrons(StoneHue, Hue.Gold, 1.45f).Cape(Hue.Moss.Darker(0.2f), Hue.Gold, 0.130f)
                .Collar(StoneHue, 0.03f, 0.050f).OnBack(Tailor.Archway(), 0.10f, 0.085f),
        },
        new("Careful", 2011)
        {
            Height = 0.96f, Build = Build.Slight, Skin = SkinHue.All[1], Face = FaceKind.Boy, Eyes = EyeHue.Amber, Element = 4, Rank = 2,
            Hair = HairStyle.Spiky, HairColor = HairHue.Green, Accent = Hue.Amber, Bearing = Bearing.Pole, Right = Weapon.ReedSpear,
            Wears = t => t.LongEars().Shirt(Hue.Amber.Darker(0.15f), Hue.Amber.Darker(0.15f), 0.8f, 0.010f).BareArms(t.Skin)
                .BareHands(t.Skin).BareLegs().Trousers(Hue.Wood, 0.85f, 0.020f).Boots(Hue.DarkLeather, Hue.Leather, 1.6f)
                .Layer(Hue.Amber.Darker(0.15f), 0.430f, 0.600f, 0.010f).Belt(Hue.Moss, Hue.Wood).ReedCape(Color.Hex("B9B765"))
                .Plaster(new(0.060f, 0.765f, 0.198f), 24, Bone.Head).Plaster(new(0.058f, 0.215f, 0.052f), -20, Bone.ThighR)
                .Plaster(new(-0.150f, 0.500f, 0.040f), 40, Bone.UpperArmL).Headband(Hue.Moss),
        },
    ];
}
