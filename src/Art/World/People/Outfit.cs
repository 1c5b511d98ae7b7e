using Vellmarch.Engine;
using Vellmarch.Skin.Solids;

namespace Vellmarch.Art.World.People;

/// <summary>What a person is, as far as one can see it.</summary>
public enum Outfit
{
    Sword, Lance, Archer, Rider, Mage, Healer, Thief, Guardian, Dancer, Flier, Gunner, Berserker, Champion, Scholar,
}

/// <summary>
/// One sentence of clothes for each class. Every class has one shape that nobody else has (a hat, a hood, a plume,
/// wings ...), so that it is known by its shadow; the main colour may change with the player's wishes.
/// </summary>
public static class Outfits
{
    public static Tailor Dress(this Tailor t, Outfit outfit, Paint main, Paint second, Color skin) => outfit switch
    {
        Outfit.Sword => t.Shirt(main, Hue.Cream, sleeves: 1.5f, loose: 0.008f).Trousers(Hue.Slate).Boots(Hue.Leather, Hue.DarkLeather)
            .Gloves(Hue.Leather, Hue.DarkLeather)
            .Skirt(main, Hue.Gold, 0.290f, 0.040f, folds: 4).Layer(Hue.Steel, 0.475f, 0.590f, 0.014f)
            .Belt(Hue.DarkLeather, Hue.Gold).Pauldrons(Hue.Steel, Hue.Gold, 1.0f).Scarf(second),

        Outfit.Lance => t.Shirt(Hue.Cream, main, sleeves: 1.5f, loose: 0.010f).Trousers(Hue.Cream, loose: 0.012f)
            .Boots(Hue.DarkSteel, Hue.Gold)
            .Gloves(Hue.DarkSteel, Hue.Gold)
            .Layer(main, 0.440f, 0.600f, 0.012f).Apron(main, Hue.Gold, 0.200f, 0.100f).Belt(Hue.Leather, Hue.Gold)
            .Pauldrons(Hue.DarkSteel, Hue.Gold, 0.92f).Headband(second),

        Outfit.Archer => t.Shirt(Hue.Cream, Hue.Cream, sleeves: 1.3f, loose: 0.014f).Trousers(Hue.Wood).Boots(Hue.Leather, main, 1.1f)
            .Gloves(Hue.Leather, Hue.DarkLeather, 1.2f)
            .Layer(main, 0.435f, 0.600f, 0.010f).Skirt(main, Hue.Amber, 0.310f, 0.050f, folds: 5).Belt(Hue.DarkLeather, Hue.Gold)
            .Quiver(Hue.Leather, second).FeatherCap(main, Hue.Leather, second),

        Outfit.Rider => t.Shirt(Hue.DarkSteel, Hue.DarkSteel).Trousers(Hue.Cream).Boots(Hue.Steel, Hue.Gold, 1.05f)
            .Gloves(Hue.Steel, Hue.Gold)
            .Layer(Hue.Steel, 0.440f, 0.600f, 0.016f).Belt(main, Hue.Gold).Apron(main, Hue.Gold, 0.280f, 0.110f)
            .Pauldrons(Hue.Steel, main, 1.1f).Cape(main, Hue.Gold, 0.220f),

        Outfit.Mage => t.Shirt(main, main, loose: 0.030f).Boots(Hue.DarkLeather, Hue.DarkLeather, 1.5f).BareHands(skin)
            .Skirt(main, Hue.Gold, 0.090f, 0.085f, folds: 6, foldDepth: 0.07f).Apron(second, Hue.Gold, 0.130f, 0.085f)
            .Belt(Hue.Leather, Hue.Gold).Collar(second, 0.03f).WideHat(main, second),

        Outfit.Healer => t.Shirt(Hue.Cream, Hue.Cream, loose: 0.034f).Boots(Hue.Cream, Hue.Gold, 1.5f).BareHands(skin)
            .Skirt(Hue.Cream, main, 0.090f, 0.080f, folds: 7, foldDepth: 0.07f).Apron(main, Hue.Gold, 0.120f, 0.090f)
            .Belt(Hue.Gold, second).Layer(main, 0.545f, 0.606f, 0.024f).Circlet(Hue.Gold, second),

        Outfit.Thief => t.Shirt(Hue.Night, Hue.Night, sleeves: 1.0f).BareArms(skin).Trousers(Hue.Night, loose: 0.010f)
            .Boots(Hue.DarkLeather, Hue.Leather, 1.2f).Gloves(Hue.DarkLeather, main, 1.1f)
            .Layer(Hue.DarkLeather, 0.440f, 0.560f, 0.010f).Belt(Hue.Leather, Hue.Steel).Coat(main, main.Darker(0.3f), 0.250f, 0.045f)
            .Scarf(second).Hood(main, main.Darker(0.45f)),

        Outfit.Guardian => t.Shirt(Hue.DarkSteel, Hue.DarkSteel).Trousers(Hue.DarkSteel, loose: 0.010f)
            .Boots(Hue.Steel, Hue.Gold, 1.05f).Gloves(Hue.Steel, Hue.Gold, 1.1f)
            .Layer(Hue.Steel, 0.430f, 0.606f, 0.030f).Layer(main, 0.470f, 0.500f, 0.036f)
            .Skirt(Hue.Steel, Hue.Gold, 0.270f, 0.052f, folds: 6, foldDepth: 0.05f).Apron(main, Hue.Gold, 0.190f, 0.110f)
            .Belt(Hue.DarkLeather, Hue.Gold).Pauldrons(Hue.Steel, Hue.Gold, 1.38f).Collar(Hue.Steel, 0.030f, 0.050f)
            .Helmet(Hue.Steel, Hue.Gold, second),

        Outfit.Dancer => t.Shirt(main, skin, sleeves: 2).BareArms(skin).Trousers(Hue.Cream, loose: 0.034f).Boots(main, Hue.Gold, 1.6f)
            .BareHands(skin).Bracelets()
            .Layer(Hue.Gold, 0.455f, 0.475f, 0.010f).Layer(second, 0.405f, 0.435f, 0.016f).Coat(second, Hue.Gold, 0.170f, 0.075f)
            .Sleeves(main).Shawl(second.Lighter(0.35f)).Flower(second),

        Outfit.Flier => t.Shirt(Hue.Cream, Hue.Cream, loose: 0.004f).Trousers(Hue.Cream).Boots(main, Hue.Gold, 1.1f)
            .Gloves(main, Hue.Gold, 1.2f)
            .Layer(main, 0.440f, 0.585f, 0.014f).Skirt(main, Hue.Gold, 0.300f, 0.050f, folds: 6).Belt(Hue.Gold, second)
            .Pauldrons(Hue.Gold, Hue.Cream, 0.80f).Wings(Hue.Cream, second).Circlet(Hue.Gold, second),

        Outfit.Gunner => t.Shirt(Hue.Cream, Hue.Cream).Trousers(Hue.Slate).Boots(Hue.DarkLeather, Hue.Leather, 1.15f)
            .Gloves(Hue.DarkLeather, Hue.Leather)
            .Layer(main, 0.440f, 0.604f, 0.012f).Coat(main, Hue.Gold, 0.190f, 0.045f).Belt(Hue.Leather, Hue.Gold)
            .Collar(main, 0.030f, 0.060f).Goggles(Hue.DarkLeather, second),

        Outfit.Berserker => t.Shirt(skin, skin).Trousers(Hue.Slate, loose: 0.016f).Boots(Hue.Leather, Hue.Cream, 1.2f)
            .Gloves(Hue.Leather, Hue.Cream, 1.2f)
            .Layer(Hue.Leather, 0.440f, 0.500f, 0.008f).Belt(Hue.DarkLeather, Hue.Gold)
            .Skirt(main, Hue.Cream, 0.270f, 0.050f, folds: 5).Fur(Hue.Wood),

        Outfit.Champion => t.Shirt(Hue.Night, Hue.Night).Trousers(Hue.Night).Boots(Hue.DarkSteel, Hue.Gold, 1.05f)
            .Gloves(Hue.DarkSteel, Hue.Gold, 1.1f)
            .Layer(Hue.DarkSteel, 0.440f, 0.600f, 0.016f).Belt(main, Hue.Gold).Coat(main, Hue.Gold, 0.180f, 0.050f)
            .Pauldrons(Hue.DarkSteel, Hue.Gold, 1.25f, both: false).Collar(main, 0.035f, 0.065f),

        _ => t.Shirt(Hue.Cream, Hue.Cream, loose: 0.012f).Trousers(Hue.Leather).Boots(Hue.DarkLeather, Hue.Leather, 1.3f)
            .BareHands(skin)
            .Layer(second, 0.440f, 0.604f, 0.010f).Coat(main, Hue.Gold, 0.130f, 0.055f).Belt(Hue.Leather, Hue.Gold)
            .Collar(main, 0.02f, 0.045f).Cape(main, Hue.Gold, 0.430f, 0.6f),
    };
}
