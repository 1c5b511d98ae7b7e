using System.Text.Json;
using SkiaSharp;
using Vellmarch.Art.Baking;
using Vellmarch.Art.Pictures;
using Vellmarch.Art.World;
using Vellmarch.Engine.Interface.Drawing;
using Vellmarch.Skin;

namespace Vellmarch.Art;

/// <summary>All icons as small as lists show them, on paper and on lacquer, to check that they can be told apart.</summary>
internal static class IconSheet
{
    private const int Size = 32, Gap = 8, Columns = 30, Step = Size + Gap;

    private static readonly JsonSerializerOptions Format = new(JsonSerializerDefaults.Web);

    public static void Save(string file)
    {
        BakeJob[] jobs = [.. PictureJobs.All.Concat(WorldJobs.All).Where(static job => job.Package == "extatlas0")];
        SKBitmap[][] atlases = [.. jobs.Where(static job => job.Path.EndsWith(SpriteSheet.Ending, StringComparison.Ordinal))
            .Select(atlas => Cut(atlas, jobs.First(job => job.Path == Path.ChangeExtension(atlas.Path, ".png"))))];
        int rows = atlases.Sum(static icons => (icons.Length + Columns - 1) / Columns);
        using SKBitmap sheet = new(2 * Columns * Step + 2 * Gap, rows * Step + Gap);
        using SKCanvas canvas = new(sheet);
        canvas.Clear(Palette.Paper);
        using SKPaint lacquer = new() { Color = Palette.Petrol };
        canvas.DrawRect(SKRect.Create(sheet.Width / 2, 0, sheet.Width / 2, sheet.Height), lacquer);
        int row = 0;
        foreach (SKBitmap[] icons in atlases)
        {
            for (int i = 0; i < icons.Length; i++)
            {
                (int x, int y) = (i % Columns * Step + Gap, (row + i / Columns) * Step + Gap);
                canvas.DrawBitmap(icons[i], x, y, SKSamplingOptions.Default);
                canvas.DrawBitmap(icons[i], x + sheet.Width / 2, y, SKSamplingOptions.Default);
            }
            row += (icons.Length + Columns - 1) / Columns;
        }
        using FileStream stream = File.Create(file);
        sheet.Encode(stream, SKEncodedImageFormat.Png, 100);
    }

    private static SKBitmap[] Cut(BakeJob atlas, BakeJob picture)
    {
        using SKBitmap all = SKBitmap.Decode(picture.Make());
        return [.. JsonSerializer.Deserialize<SpriteSheet>(atlas.Make(), Format)!.Sprites
            .OrderBy(static sprite => sprite.Key.Length).ThenBy(static sprite => sprite.Key, StringComparer.Ordinal)
            .Select(sprite => Shrink(all, sprite.Value))];
    }

    private static SKBitmap Shrink(SKBitmap all, SheetSprite sprite)
    {
        using SKBitmap full = new(Math.Max(sprite.Width, sprite.FullWidth), Math.Max(sprite.Height, sprite.FullHeight));
        using (SKCanvas canvas = new(full))
            canvas.DrawBitmap(all, SKRect.Create(sprite.X, sprite.Y, sprite.Width, sprite.Height),
                SKRect.Create(sprite.Left, sprite.Top, sprite.Width, sprite.Height), SKSamplingOptions.Default);
        return full.Resize(new SKImageInfo(Size, Size), new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Linear));
    }
}
