using System.Text.Json;
using SkiaSharp;
using Vellmarch.Engine.Assets;

namespace Vellmarch.Engine.Interface.Drawing;

/// <summary>
/// An atlas as a file: JSON that names the picture beside it and the place of each sprite on it, in pixels from the upper
/// left. A sprite may have a border that keeps its width when the sprite is stretched.
/// </summary>
public sealed record SpriteSheet(string Picture, Dictionary<string, SheetSprite> Sprites)
{
    public const string Ending = ".atlas";

    private const int MostWidth = 2048, Gap = 2;

    private static readonly JsonSerializerOptions Format = new(JsonSerializerDefaults.Web) { WriteIndented = true };

    /// <summary>Reads an atlas together with its picture.</summary>
    public static SpriteAtlas Read(AssetData data)
    {
        SpriteSheet sheet = JsonSerializer.Deserialize<SpriteSheet>(data.Text, Format) ?? throw new InvalidDataException("it is empty");
        string path = data.Path[..(data.Path.LastIndexOf('/') + 1)] + sheet.Picture;
        Texture picture = AssetStore.Load<Texture>(path) ?? throw new InvalidDataException($"its picture '{path}' is missing");
        using SKData pixels = SKData.CreateCopy(picture.Pixels);
        SKImage image = SKImage.FromPixels(new SKImageInfo(picture.Width, picture.Height, SKColorType.Rgba8888, SKAlphaType.Premul), pixels);
        SpriteAtlas atlas = new(Path.GetFileNameWithoutExtension(data.Path));
        foreach ((string name, SheetSprite sprite) in sheet.Sprites)
            atlas.Add(name, sprite.On(image));
        return atlas;
    }

    /// <summary>Lays pictures side by side on one sheet.</summary>
    /// <param name="name">Of the atlas; its two files are called after it.</param>
    /// <returns>The files by their names.</returns>
    public static IReadOnlyDictionary<string, byte[]> Pack(string name, IEnumerable<(string Name, SKBitmap Picture)> pictures)
    {
        (string Name, SKBitmap Picture)[] ordered = [.. pictures.OrderByDescending(entry => entry.Picture.Height).ThenBy(entry => entry.Name, StringComparer.Ordinal)];
        Dictionary<string, SheetSprite> places = [];
        int x = 0, y = 0, rowHeight = 0, width = 1;
        foreach ((string sprite, SKBitmap picture) in ordered)
        {
            if (x > 0 && x + picture.Width > MostWidth)
                (x, y, rowHeight) = (0, y + rowHeight + Gap, 0);
            places.Add(sprite, new SheetSprite(x, y, picture.Width, picture.Height));
            x += picture.Width + Gap;
            (rowHeight, width) = (Math.Max(rowHeight, picture.Height), Math.Max(width, x));
        }
        using SKBitmap sheet = new(new SKImageInfo(width, Math.Max(1, y + rowHeight), SKColorType.Rgba8888, SKAlphaType.Premul));
        using SKCanvas canvas = new(sheet);
        foreach ((string sprite, SKBitmap picture) in ordered)
            canvas.DrawBitmap(picture, places[sprite].X, places[sprite].Y, SKSamplingOptions.Default);
        canvas.Flush();
        using SKData file = sheet.Encode(SKEncodedImageFormat.Png, 100);
        return new Dictionary<string, byte[]>
        {
            [name + ".png"] = file.ToArray(),
            [name + Ending] = JsonSerializer.SerializeToUtf8Bytes(new SpriteSheet(name + ".png", places), Format),
        };
    }
}

/// <summary>One sprite on a sheet.</summary>
public sealed record SheetSprite(int X, int Y, int Width, int Height, int Border = 0)
{
    internal PaintedSprite On(SKImage sheet)
    {
        if (Width < 1 || Height < 1 || X < 0 || Y < 0 || X + Width > sheet.Width || Y + Height > sheet.Height)
            throw new InvalidDataException($"a sprite lies at {X}, {Y} with {Width} x {Height}, outside the picture");
        // Cut out, it cannot mix with its neighbours when it is made smaller.
        SKImage own = sheet.Subset(new SKRectI(X, Y, X + Width, Y + Height));
        return new PaintedSprite((canvas, size) => Paint(canvas, size, own), SliceX: Border, SliceY: Border, Size: new SKSize(Width, Height));
    }

    private void Paint(SKCanvas canvas, SKSize size, SKImage own)
    {
        SKSamplingOptions smooth = new(SKFilterMode.Linear, SKMipmapMode.Linear);
        SKRect all = SKRect.Create(size);
        if (Border > 0)
            canvas.DrawImageNinePatch(own, new SKRectI(Border, Border, Width - Border, Height - Border), all, SKFilterMode.Linear);
        else
            canvas.DrawImage(own, all, smooth);
    }
}
