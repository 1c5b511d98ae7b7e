using System.Text;
using SkiaSharp;
using Vellmarch.Engine.Assets;
using Vellmarch.Engine.Interface.Drawing;

namespace Vellmarch.Skin.Painting;

/// <summary>
/// White icons from outlines: the sprite "icon.Sword" is the outline "Sword". There are thousands of them, of which the game shows
/// some hundred, so they stay in their files until one is needed.
/// </summary>
public static class Icons
{
    private const float OutlineSize = 24;

    /// <summary>Gives an outline as SVG writes it, or null. Only the program that writes the files replaces it.</summary>
    public static Func<string, string?> Find { get; set; } = FindInFiles;

    public static void Register(SpriteAtlas atlas) => atlas.AddFamily("icon", Sprite);

    public static SKPath Outline(string name, SKSize size) => Outline(size, Find(name) ?? "");

    /// <summary>The file that an icon is in. Each line of it is a name, a space and an outline.</summary>
    public static string FileOf(string name) => $"BuiltIn/Icons/{name[..Math.Min(2, name.Length)].ToLowerInvariant()}.txt";

    private static string? FindInFiles(string name)
    {
        ReadOnlySpan<byte> lines = AssetStore.ReadFile(FileOf(name))?.Bytes, start = Encoding.UTF8.GetBytes($"\n{name} ");
        int at = lines.IndexOf(start);
        if (at < 0)
            return null;
        ReadOnlySpan<byte> outline = lines[(at + start.Length)..];
        return Encoding.UTF8.GetString(outline[..outline.IndexOf((byte)'\n')]);
    }

    private static SKPath Outline(SKSize size, string outline)
    {
        SKPath path = SKPath.ParseSvgPathData(outline);
        path.Transform(SKMatrix.CreateScale(size.Width / OutlineSize, size.Height / OutlineSize));
        return path;
    }

    private static PaintedSprite? Sprite(string name) =>
        Find(name) is { } outline ? new PaintedSprite((canvas, size) => Paint(canvas, size, outline)) : null;

    private static void Paint(SKCanvas canvas, SKSize size, string icon)
    {
        using SKPath outline = Outline(size, icon);
        canvas.Fill(outline, SKColors.White);
    }
}
