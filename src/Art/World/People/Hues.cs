using Vellmarch.Engine;

namespace Vellmarch.Art.World.People;

public static class SkinHue
{
    /// <summary>From the palest to the darkest.</summary>
    public static readonly Color[] All = [Color.Hex("FFDCC4"), Color.Hex("F8C9A4"), Color.Hex("DFA074"), Color.Hex("B4774D"),
        Color.Hex("956043")];
}

public static class HairHue
{
    public static readonly Color Brown = Color.Hex("6B4230");
    public static readonly Color Blond = Color.Hex("F3C766");
    public static readonly Color Auburn = Color.Hex("C4552F");
    public static readonly Color Night = Color.Hex("463B5E");
    public static readonly Color Silver = Color.Hex("D9DCEC");
    public static readonly Color Pink = Color.Hex("F093AD");
    public static readonly Color Blue = Color.Hex("5B8FD4");
    public static readonly Color Green = Color.Hex("5AA98B");
    public static readonly Color Violet = Color.Hex("9468C8");
    public static readonly Color Orange = Color.Hex("E88C3E");
}

public static class EyeHue
{
    public static readonly Color Blue = Color.Hex("3F8FE0");
    public static readonly Color Green = Color.Hex("4AA860");
    public static readonly Color Brown = Color.Hex("B9692C");
    public static readonly Color Violet = Color.Hex("9A5BD6");
    public static readonly Color Red = Color.Hex("E0484F");
    public static readonly Color Amber = Color.Hex("E5A421");
}

public static class HornHue
{
    public static readonly Color Bone = Color.Hex("E9D9B8");
    public static readonly Color Dark = Color.Hex("A98674");
    public static readonly Color Painted = Color.Hex("F0862F");
}
