using System.Collections.Concurrent;
using SkiaSharp;

namespace Vellmarch.Engine.Interface.Drawing;

/// <summary>Sprites by name. One that is asked for but missing gives a line in the log and a visible stand-in.</summary>
public sealed class SpriteAtlas(string name)
{
    /// <summary>Thread-safe, since other threads put figures together.</summary>
    private readonly ConcurrentDictionary<string, PaintedSprite?> sprites = [];
    private readonly Dictionary<string, Func<string, PaintedSprite?>> families = [];

    /// <summary>A plain white area, for whatever is filled with a colour.</summary>
    public const string Plain = "shade";

    /// <summary>The sprites of the game's look, for all widgets that name no other atlas.</summary>
    public static SpriteAtlas Skin { get; } = MakeSkin();

    public string Name => name;

    /// <summary>Adds a sprite; an older one of that name gives way.</summary>
    public void Add(string sprite, PaintedSprite painted) => sprites[sprite] = painted;

    /// <summary>Adds a sprite of a row that is known by its number as well as by its name.</summary>
    public void AddNumbered(string family, int number, string name, PaintedSprite painted)
    {
        Add($"{family}.{number}", painted);
        Add($"{family}.{name}", painted);
    }

    /// <summary>Adds sprites that are too many to name: "icon.Sword" is made by the family "icon" from the word "Sword".</summary>
    public void AddFamily(string family, Func<string, PaintedSprite?> make) => families[family] = make;

    public bool Has(string? sprite) => Find(sprite) != null;

    /// <summary>The sprite of that name, or null.</summary>
    public PaintedSprite? Find(string? sprite)
    {
        if (string.IsNullOrEmpty(sprite))
            return null;
        if (!sprites.TryGetValue(sprite, out PaintedSprite? painted))
            sprites[sprite] = painted = Make(sprite);
        return painted;
    }

    private static SpriteAtlas MakeSkin()
    {
        SpriteAtlas skin = new("skin");
        skin.Add(Plain, new PaintedSprite((canvas, _) => canvas.Clear(SKColors.White), PaintedAt: 4));
        return skin;
    }

    private PaintedSprite? Make(string sprite)
    {
        int dot = sprite.IndexOf('.');
        return dot > 0 && families.TryGetValue(sprite[..dot], out Func<string, PaintedSprite?>? make) ? make(sprite[(dot + 1)..]) : null;
    }
}
