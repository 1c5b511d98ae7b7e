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

    /// <summary>The same lines on every system, since players fetch a package anew that differs from the server's.</summary>
    private static readonly JsonSerializerOptions Format = new(JsonSerializerDefaults.Web) { WriteIndented = true, NewLine = "\n" };

    /// <summary>Reads an atlas together with its picture.</summary>
    public static SpriteAtlas Read(AssetData data)
    {
        SpriteSheet sheet = JsonSerializer.Deserialize<SpriteSheet>(data.Text, Format) ?? throw new InvalidDataException("it is empty");
        string path = data.Path[..(data.Path.LastIndexOf('/') + 1)] + sheet.Picture;
        SheetPicture picture = new(AssetStore.ReadFile(path) ?? throw new InvalidDataException($"its picture '{path}' is missing"));
        SpriteAtlas atlas = new(Path.GetFileNameWithoutExtension(data.Path));
        foreach ((string name, SheetSprite sprite) in sheet.Sprites)
            atlas.Add(name, sprite.On(picture));
        return atlas;
    }

    /// <summary>Lays pictures side by side on one sheet, without the empty margins around them.</summary>
    /// <param name="name">Of the atlas; its two files are called after it.</param>
    /// <param name="border">What keeps its width when a sprite is stretched; only for pictures without margins.</param>
    /// <returns>The files by their names.</returns>
    public static IReadOnlyDictionary<string, byte[]> Pack(
        string name, IEnumerable<(string Name, SKBitmap Picture)> pictures, int border = 0)
    {
        (string Name, SKBitmap Picture, SKRectI Filled)[] ordered =
        [
            .. pictures.Select(static entry => (entry.Name, entry.Picture, Filled: FilledPart(entry.Picture)))
                .OrderByDescending(static entry => entry.Filled.Height).ThenBy(static entry => entry.Name, StringComparer.Ordinal),
        ];
        Dictionary<string, SheetSprite> places = [];
        int x = 0, y = 0, rowHeight = 0, width = 1;
        foreach ((string sprite, SKBitmap picture, SKRectI filled) in ordered)
        {
            if (x > 0 && x + filled.Width > MostWidth)
                (x, y, rowHeight) = (0, y + rowHeight + Gap, 0);
            places.Add(sprite, filled.Size == picture.Info.Size
                ? new SheetSprite(x, y, filled.Width, filled.Height, border)
                : new SheetSprite(x, y, filled.Width, filled.Height)
                {
                    Left = filled.Left, Top = filled.Top, FullWidth = picture.Width, FullHeight = picture.Height,
                });
            x += filled.Width + Gap;
            (rowHeight, width) = (Math.Max(rowHeight, filled.Height), Math.Max(width, x));
        }
        using SKBitmap sheet = new(new SKImageInfo(width, Math.Max(1, y + rowHeight), SKColorType.Rgba8888, SKAlphaType.Premul));
        using SKCanvas canvas = new(sheet);
        foreach ((string sprite, SKBitmap picture, SKRectI filled) in ordered)
            canvas.DrawBitmap(
                picture, filled, SKRect.Create(places[sprite].X, places[sprite].Y, filled.Width, filled.Height), SKSamplingOptions.Default);
        canvas.Flush();
        using SKData file = sheet.Encode(SKEncodedImageFormat.Png, 100);
        return new Dictionary<string, byte[]>
        {
            [name + ".png"] = file.ToArray(),
            [name + Ending] = JsonSerializer.SerializeToUtf8Bytes(new SpriteSheet(name + ".png", places), Format),
        };
    }

    private static SKRectI FilledPart(SKBitmap picture)
    {
        (int left, int top, int right, int bottom) = (picture.Width, picture.Height, 0, 0);
        SKColor[] pixels = picture.Pixels;
        for (int i = 0; i < pixels.Length; i++)
        {
            if (pixels[i].Alpha == 0)
                continue;
            (int y, int x) = Math.DivRem(i, picture.Width);
            (left, top, right, bottom) = (Math.Min(left, x), Math.Min(top, y), Math.Max(right, x + 1), Math.Max(bottom, y + 1));
        }
        return right == 0 ? SKRectI.Create(1, 1) : new SKRectI(left, top, right, bottom);
    }
}

/// <summary>One sprite on a sheet.</summary>
public sealed record SheetSprite(int X, int Y, int Width, int Height, int Border = 0)
{
    /// <summary>Where the sprite begins within its picture, if the picture's empty margins were left out.</summary>
    public int Left { get; init; }

    public int Top { get; init; }

    /// <summary>The picture's size with its margins; 0 if there are none.</summary>
    public int FullWidth { get; init; }

    public int FullHeight { get; init; }

    internal PaintedSprite On(SheetPicture sheet)
    {
        if (Width < 1 || Height < 1 || X < 0 || Y < 0 || X + Width > sheet.Size.Width || Y + Height > sheet.Size.Height)
            throw new InvalidDataException($"a sprite lies at {X}, {Y} with {Width} x {Height}, outside the picture");
        return new PaintedSprite((canvas, size) => Paint(canvas, size, sheet), SliceX: Border, SliceY: Border,
            Size: FullWidth > 0 ? new SKSize(FullWidth, FullHeight) : new SKSize(Width, Height)) { Sheet = sheet };
    }

    private void Paint(SKCanvas canvas, SKSize size, SheetPicture sheet)
    {
        using SKImage own = sheet.Cut(new SKRectI(X, Y, X + Width, Y + Height));
        SKSamplingOptions smooth = new(SKFilterMode.Linear, SKMipmapMode.Linear);
        SKRect all = SKRect.Create(size);
        if (FullWidth > 0)
        {
            float wide = size.Width / FullWidth, high = size.Height / FullHeight;
            all = SKRect.Create(Left * wide, Top * high, Width * wide, Height * high);
        }
        if (Border > 0)
            canvas.DrawImageNinePatch(own, new SKRectI(Border, Border, Width - Border, Height - Border), all, SKFilterMode.Linear);
        else
            canvas.DrawImage(own, all, smooth);
    }
}
