using SkiaSharp;
using Vellmarch.Engine.Assets;
using Vellmarch.Skin.Painting;

namespace Vellmarch.Skin.Scenery;

/// <summary>
/// The light in which a section and the pages that belong to it are seen: a place of the world out of focus, washed with the section's
/// colour. It tells players where they are before they have read a word.
/// </summary>
/// <param name="Place">The painted place, by the name under which stories know it.</param>
/// <param name="Hue">The colour that lies over all of it.</param>
/// <param name="SunX">Where the light comes from: 0 is the left end of the window, 1 the right one.</param>
/// <param name="Sun">The colour of that light.</param>
/// <param name="Dark">How dark it is between the sheets.</param>
public sealed record PlaceLight(string Place, SKColor Hue, float SunX, SKColor Sun, float Dark = 0.3f)
{
    /// <summary>How far the outlines run, in units. Places stay recognisable, and no edge competes with the words.</summary>
    private const float Blur = 8;

    /// <summary>How much of its own colours a place gives up for those of the section.</summary>
    private const float Wash = 0.6f;

    /// <summary>The lights by the names that pages use.</summary>
    public static readonly IReadOnlyDictionary<string, PlaceLight> All = new Dictionary<string, PlaceLight>
    {
        ["home"] = new("24", new(0xFF2A6A78), 0.9f, Palette.Marigold, 0.4f),
        ["quests"] = new("hills", new(0xFFFF9E14), 0.15f, Palette.Gleam, 0.15f),
        ["companions"] = new("boardwalk", new(0xFF1E93CC), 0.85f, Palette.Paper, 0.2f),
        ["armoury"] = new("treads", new(0xFF8090A0), 0.1f, Palette.Paper, 0.3f),
        ["furnace"] = new("ovenrow", new(0xFFC4561A), 0.1f, Palette.Marigold, 0.35f),
        ["guild"] = new("first_chapel", new(0xFFA25CC8), 0.5f, Palette.Paper, 0.25f),
        ["arena"] = new("rim_sunset", new(0xFFE0461E), 0.9f, Palette.Marigold, 0.15f),
        ["bells"] = new("lamps", new(0xFF4A38B8), 0.5f, Palette.Gleam, 0.3f),
        ["market"] = new("theme_nightmarket", new(0xFFE0586A), 0.8f, Palette.Marigold, 0.05f),
        ["errands"] = new("straight_road", new(0xFFC8A45E), 0.2f, Palette.Gleam, 0.25f),
        ["friends"] = new("kettlefold_street", new(0xFF4EA850), 0.8f, Palette.Gleam, 0.2f),
        ["post"] = new("teapot_room", new(0xFFC07A2A), 0.5f, Palette.Marigold, 0.3f),
        ["stories"] = new("counting_house", new(0xFF9A6238), 0.2f, Palette.Marigold, 0.3f),
        ["raids"] = new("ridge_night", new(0xFF3458B8), 0.2f, Palette.Mist, 0.05f),
    };

    public void Paint(SKCanvas canvas, SKSize size)
    {
        SKRect window = SKRect.Create(size);
        using SKPath all = Shapes.Round(window, 0);
        PaintPlace(canvas, size);
        using (SKPaint wash = new() { Color = Hue.Fade(Wash), BlendMode = SKBlendMode.Color })
            canvas.DrawRect(window, wash);
        // Shade that multiplies leaves the colours strong, where one laid over them would turn them grey.
        SKColor shade = Palette.Mix(SKColors.Black, Hue, 0.35f);
        using (SKPaint dusk = new() { BlendMode = SKBlendMode.Multiply })
        {
            canvas.SaveLayer(dusk);
            canvas.Fill(all, Lit(0.45f), Lit(0), Lit(0), Lit(0.35f));
            canvas.Restore();
        }
        canvas.Glow(size.Width * SunX, size.Height * 0.25f, size.Width * 0.45f, Sun.Fade(0.25f));

        SKColor Lit(float less) => Palette.Mix(SKColors.White, shade, Math.Min(0.9f, Dark + less));
    }

    private void PaintPlace(SKCanvas canvas, SKSize size)
    {
        using SKImageFilter soft = SKImageFilter.CreateBlur(Blur, Blur, SKShaderTileMode.Clamp, null, SKRect.Create(size));
        using SKPaint blur = new() { ImageFilter = soft };
        canvas.SaveLayer(blur);
        using SKImage? place = Read();
        if (place is null)
        {
            // Without the game's pictures, as in a gallery of widgets, there is still the country.
            new Countryside(canvas, size, Hour.Dusk).Paint();
        }
        else
        {
            float scale = Math.Max(size.Width / place.Width, size.Height / place.Height);
            SKSize whole = new(place.Width * scale, place.Height * scale);
            canvas.DrawImage(
                place, SKRect.Create((size.Width - whole.Width) / 2, (size.Height - whole.Height) / 2, whole.Width, whole.Height),
                new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Linear));
        }
        canvas.Restore();
    }

    /// <summary>The picture as its file has it. It is needed only for a moment, and a texture would hold it for longer.</summary>
    private SKImage? Read() => AssetStore.ReadFile($"UI/BG/{Place}.webp") is { } file ? SKImage.FromEncodedData(file.Bytes) : null;
}
