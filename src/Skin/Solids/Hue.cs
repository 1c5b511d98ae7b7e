using Vellmarch.Engine;

namespace Vellmarch.Skin.Solids;

/// <summary>
/// The colours of the whole world. Sunlight is warm cream, shade is plum, lines are aubergine; nothing is pure white, pure
/// black or plain grey.
/// </summary>
public static class Hue
{
    public static readonly Color Sunlight = Color.Hex("FFF3D6");
    public static readonly Color Ink = Color.Hex("2C1C36");

    public static readonly Color Crimson = Color.Hex("CF3D49");
    public static readonly Color Rose = Color.Hex("F08AA0");
    public static readonly Color Amber = Color.Hex("F5A83C");
    public static readonly Color Moss = Color.Hex("5F9A4C");
    public static readonly Color Teal = Color.Hex("2A9D9B");
    public static readonly Color Azure = Color.Hex("3F7FD6");
    public static readonly Color Navy = Color.Hex("34407C");
    public static readonly Color Violet = Color.Hex("7D52BD");
    public static readonly Color Cream = Color.Hex("FBEED8");
    public static readonly Color Slate = Color.Hex("55506E");
    public static readonly Color Night = Color.Hex("3B3350");

    public static readonly Color Leather = Color.Hex("8D573B");
    public static readonly Color DarkLeather = Color.Hex("5E3A35");
    public static readonly Color Wood = Color.Hex("B47A45");
    public static readonly Paint Steel = new(Color.Hex("BCC6DD"), Gloss: 0.8f);
    public static readonly Paint DarkSteel = new(Color.Hex("767C9B"), Gloss: 0.8f);
    public static readonly Paint Gold = new(Color.Hex("F4B947"), Gloss: 0.9f);

    /// <summary>The fire of a lamp.</summary>
    public static readonly Paint Flame = new(Color.Hex("FFD36B"), Glow: 1);
}
