using Vellmarch.Craft.Shapes;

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
    public static Tailor Dress(this Tailor t, Outfit outfit, Paint main, Paint second, Rgb skin) => outfit switch
    {
        Outfit.Sword => t.Shirt(main, Palette.Cream, sleeves: 1.5f, loose: 0.008f).Trousers(Palette.Slate).Boots(Palette.Leather, Palette.DarkLeather)
            .Gloves(Palette.Leather, Palette.DarkLeather)
            .Skirt(main, Palette.Gold, 0.290f, 0.040f, folds: 4).Layer(Palette.Steel, 0.475f, 0.590f, 0.014f)
            .Belt(Palette.DarkLeather, Palette.Gold).Pauldrons(Palette.Steel, Palette.Gold, 1.0f).Scarf(second),

        Outfit.Lance => t.Shirt(Palette.Cream, main, sleeves: 1.5f, loose: 0.010f).Trousers(Palette.Cream, loose: 0.012f)
            .Boots(Palette.DarkSteel, Palette.Gold)
            .Gloves(Palette.DarkSteel, Palette.Gold)
            .Layer(main, 0.440f, 0.600f, 0.012f).Apron(main, Palette.Gold, 0.200f, 0.100f).Belt(Palette.Leather, Palette.Gold)
            .Pauldrons(Palette.DarkSteel, Palette.Gold, 0.92f).Headband(second),

        Outfit.Archer => t.Shirt(Palette.Cream, Palette.Cream, sleeves: 1.3f, loose: 0.014f).Trousers(Palette.Wood).Boots(Palette.Leather, main, 1.1f)
            .Gloves(Palette.Leather, Palette.DarkLeather, 1.2f)
            .Layer(main, 0.435f, 0.600f, 0.010f).Skirt(main, Palette.Amber, 0.310f, 0.050f, folds: 5).Belt(Palette.DarkLeather, Palette.Gold)
            .Quiver(Palette.Leather, second).FeatherCap(main, Palette.Leather, second),

        Outfit.Rider => t.Shirt(Palette.DarkSteel, Palette.DarkSteel).Trousers(Palette.Cream).Boots(Palette.Steel, Palette.Gold, 1.05f)
            .Gloves(Palette.Steel, Palette.Gold)
            .Layer(Palette.Steel, 0.440f, 0.600f, 0.016f).Belt(main, Palette.Gold).Apron(main, Palette.Gold, 0.280f, 0.110f)
            .Pauldrons(Palette.Steel, main, 1.1f).Cape(main, Palette.Gold, 0.220f),

        Outfit.Mage => t.Shirt(main, main, loose: 0.030f).Boots(Palette.DarkLeather, Palette.DarkLeather, 1.5f).BareHands(skin)
            .Skirt(main, Palette.Gold, 0.090f, 0.085f, folds: 6, foldDepth: 0.07f).Apron(second, Palette.Gold, 0.130f, 0.085f)
            .Belt(Palette.Leather, Palette.Gold).Collar(second, 0.03f).WideHat(main, second),

        Outfit.Healer => t.Shirt(Palette.Cream, Palette.Cream, loose: 0.034f).Boots(Palette.Cream, Palette.Gold, 1.5f).BareHands(skin)
            .Skirt(Palette.Cream, main, 0.090f, 0.080f, folds: 7, foldDepth: 0.07f).Apron(main, Palette.Gold, 0.120f, 0.090f)
            .Belt(Palette.Gold, second).Layer(main, 0.545f, 0.606f, 0.024f).Circlet(Palette.Gold, second),

        Outfit.Thief => t.Shirt(Palette.Night, Palette.Night, sleeves: 1.0f).BareArms(skin).Trousers(Palette.Night, loose: 0.010f)
            .Boots(Palette.DarkLeather, Palette.Leather, 1.2f).Gloves(Palette.DarkLeather, main, 1.1f)
            .Layer(Palette.DarkLeather, 0.440f, 0.560f, 0.010f).Belt(Palette.Leather, Palette.Steel).Coat(main, main.Darker(0.3f), 0.250f, 0.045f)
            .Scarf(second).Hood(main, main.Darker(0.45f)),

        Outfit.Guardian => t.Shirt(Palette.DarkSteel, Palette.DarkSteel).Trousers(Palette.DarkSteel, loose: 0.010f)
            .Boots(Palette.Steel, Palette.Gold, 1.05f).Gloves(Palette.Steel, Palette.Gold, 1.1f)
            .Layer(Palette.Steel, 0.430f, 0.606f, 0.030f).Layer(main, 0.470f, 0.500f, 0.036f)
            .Skirt(Palette.Steel, Palette.Gold, 0.270f, 0.052f, folds: 6, foldDepth: 0.05f).Apron(main, Palette.Gold, 0.190f, 0.110f)
            .Belt(Palette.DarkLeather, Palette.Gold).Pauldrons(Palette.Steel, Palette.Gold, 1.38f).Collar(Palette.Steel, 0.030f, 0.050f)
            .Helmet(Palette.Steel, Palette.Gold, second),

        Outfit.Dancer => t.Shirt(main, skin, sleeves: 2).BareArms(skin).Trousers(Palette.Cream, loose: 0.034f).Boots(main, Palette.Gold, 1.6f)
            .BareHands(skin).Bracelets()
            .Layer(Palette.Gold, 0.455f, 0.475f, 0.010f).Layer(second, 0.405f, 0.435f, 0.016f).Coat(second, Palette.Gold, 0.170f, 0.075f)
            .Sleeves(main).Shawl(second.Lighter(0.35f)).Flower(second),

        Outfit.Flier => t.Shirt(Palette.Cream, Palette.Cream, loose: 0.004f).Trousers(Palette.Cream).Boots(main, Palette.Gold, 1.1f)
            .Gloves(main, Palette.Gold, 1.2f)
            .Layer(main, 0.440f, 0.585f, 0.014f).Skirt(main, Palette.Gold, 0.300f, 0.050f, folds: 6).Belt(Palette.Gold, second)
            .Pauldrons(Palette.Gold, Palette.Cream, 0.80f).Wings(Palette.Cream, second).Circlet(Palette.Gold, second),

        Outfit.Gunner => t.Shirt(Palette.Cream, Palette.Cream).Trousers(Palette.Slate).Boots(Palette.DarkLeather, Palette.Leather, 1.15f)
            .Gloves(Palette.DarkLeather, Palette.Leather)
            .Layer(main, 0.440f, 0.604f, 0.012f).Coat(main, Palette.Gold, 0.190f, 0.045f).Belt(Palette.Leather, Palette.Gold)
            .Collar(main, 0.030f, 0.060f).Goggles(Palette.DarkLeather, second),

        Outfit.Berserker => t.Shirt(skin, skin).Trousers(Palette.Slate, loose: 0.016f).Boots(Palette.Leather, Palette.Cream, 1.2f)
            .Gloves(Palette.Leather, Palette.Cream, 1.2f)
            .Layer(Palette.Leather, 0.440f, 0.500f, 0.008f).Belt(Palette.DarkLeather, Palette.Gold)
            .Skirt(main, Palette.Cream, 0.270f, 0.050f, folds: 5).Fur(Palette.Wood),

        Outfit.Champion => t.Shirt(Palette.Night, Palette.Night).Trousers(Palette.Night).Boots(Palette.DarkSteel, Palette.Gold, 1.05f)
            .Gloves(Palette.DarkSteel, Palette.Gold, 1.1f)
            .Layer(Palette.DarkSteel, 0.440f, 0.600f, 0.016f).Belt(main, Palette.Gold).Coat(main, Palette.Gold, 0.180f, 0.050f)
            .Pauldrons(Palette.DarkSteel, Palette.Gold, 1.25f, both: false).Collar(main, 0.035f, 0.065f),

        _ => t.Shirt(Palette.Cream, Palette.Cream, loose: 0.012f).Trousers(Palette.Leather).Boots(Palette.DarkLeather, Palette.Leather, 1.3f)
            .BareHands(skin)
            .Layer(second, 0.440f, 0.604f, 0.010f).Coat(main, Palette.Gold, 0.130f, 0.055f).Belt(Palette.Leather, Palette.Gold)
            .Collar(main, 0.02f, 0.045f).Cape(main, Palette.Gold, 0.430f, 0.6f),
    };
}
