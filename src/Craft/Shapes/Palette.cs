namespace Vellmarch.Craft.Shapes;

/// <summary>
/// The colours of the whole world. Sunlight is warm cream, shade is plum, lines are aubergine;
/// nothing is pure white, pure black or plain grey.
/// </summary>
public static class Palette
{
    public static readonly Rgb Sunlight = Rgb.Hex("fff3d6");
    public static readonly Rgb Ink = Rgb.Hex("2c1c36");

    public static readonly Rgb Crimson = Rgb.Hex("cf3d49");
    public static readonly Rgb Rose = Rgb.Hex("f08aa0");
    public static readonly Rgb Amber = Rgb.Hex("f5a83c");
    public static readonly Rgb Moss = Rgb.Hex("5f9a4c");
    public static readonly Rgb Teal = Rgb.Hex("2a9d9b");
    public static readonly Rgb Azure = Rgb.Hex("3f7fd6");
    public static readonly Rgb Navy = Rgb.Hex("34407c");
    public static readonly Rgb Violet = Rgb.Hex("7d52bd");
    public static readonly Rgb Cream = Rgb.Hex("fbeed8");
    public static readonly Rgb Slate = Rgb.Hex("55506e");
    public static readonly Rgb Night = Rgb.Hex("3b3350");

    public static readonly Rgb Leather = Rgb.Hex("8d573b");
    public static readonly Rgb DarkLeather = Rgb.Hex("5e3a35");
    public static readonly Rgb Wood = Rgb.Hex("b47a45");
    public static readonly Paint Steel = new(Rgb.Hex("bcc6dd"), Gloss: 0.8f);
    public static readonly Paint DarkSteel = new(Rgb.Hex("767c9b"), Gloss: 0.8f);
    public static readonly Paint Gold = new(Rgb.Hex("f4b947"), Gloss: 0.9f);

    public static readonly Rgb[] Skins =
    [
        Rgb.Hex("ffdcc4"), Rgb.Hex("f8c9a4"), Rgb.Hex("dfa074"), Rgb.Hex("b4774d"), Rgb.Hex("956043"),
    ];

    public static readonly Rgb[] Hairs =
    [
        Rgb.Hex("6b4230"), Rgb.Hex("f3c766"), Rgb.Hex("c4552f"), Rgb.Hex("463b5e"), Rgb.Hex("d9dcec"),
        Rgb.Hex("f093ad"), Rgb.Hex("5b8fd4"), Rgb.Hex("5aa98b"), Rgb.Hex("9468c8"), Rgb.Hex("e88c3e"),
    ];

    public static readonly Rgb[] Eyes =
    [
        Rgb.Hex("3f8fe0"), Rgb.Hex("4aa860"), Rgb.Hex("b9692c"), Rgb.Hex("9a5bd6"), Rgb.Hex("e0484f"), Rgb.Hex("e5a421"),
    ];
}
