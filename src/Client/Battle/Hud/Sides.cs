using SkiaSharp;
using Vellmarch.Battle.Rules;

namespace Vellmarch.Client.Battle.Hud;

/// <summary>The colour, the bar liquid and the sign of each of the four sides.</summary>
public static class Sides
{
    public static SKColor Color(this GameState.Turn side) => side switch
    {
        GameState.Turn.Player => Palette.Player,
        GameState.Turn.Guest => Palette.Guest,
        GameState.Turn.Neutral => Palette.Neutral,
        _ => Palette.Enemy,
    };

    public static Liquid Liquid(this GameState.Turn side) => side switch
    {
        GameState.Turn.Enemy => Skin.Liquid.Coral,
        GameState.Turn.Neutral => Skin.Liquid.Gold,
        _ => Skin.Liquid.Jade,
    };

    public static string Icon(this GameState.Turn side) => side switch
    {
        GameState.Turn.Player => "OilLamp",
        GameState.Turn.Guest => "HandHeart",
        GameState.Turn.Neutral => "Leaf",
        _ => "Ghost",
    };
}
