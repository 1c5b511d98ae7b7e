using SkiaSharp;

namespace Vellmarch.Engine.Interface.Drawing;

/// <summary>A sprite as it lies on its texture, with its borders in pixels.</summary>
internal readonly record struct SpritePicture(Region Region, int Bleed, int SliceX, int SliceY);

/// <summary>The sprites that were drawn so far, each painted once for every size, at the pixel density of the window.</summary>
internal static class SpritePictures
{
    private static readonly Dictionary<Order, SpritePicture> Painted = [];
    private static readonly Dictionary<PaintedSprite, SpritePicture> Latest = [];
    private static readonly Dictionary<PaintedSprite, List<Widget>> Awaited = [];
    private static readonly PaintedSprite Missing = new(PaintMissing);
    private static int version;

    static SpritePictures() => Loop.AddReset(Awaited.Clear);

    /// <summary>A sprite and the size at which it is shown.</summary>
    /// <param name="Width">In pixels, without what reaches beyond its area.</param>
    /// <param name="SliceX">The borders in pixels. One shown whole can be as large as one whose middle will be stretched.</param>
    private readonly record struct Order(PaintedSprite Sprite, int Width, int Height, int SliceX, int SliceY);

    /// <summary>The picture of a sprite; of a slow one its latest until the right one is ready, or nothing.</summary>
    /// <param name="asker">Is painted again when a picture that has to be waited for is ready.</param>
    public static SpritePicture? Get(SpriteAtlas atlas, string name, float width, float height, float scale, Widget asker)
    {
        PaintedSprite? sprite = atlas.Find(name);
        if (sprite is null)
        {
            Log.Warning($"There is no sprite '{name}' in the atlas '{atlas.Name}'.");
            atlas.Add(name, sprite = Missing);
        }
        if (version != Pictures.Version)
        {
            Painted.Clear();
            Latest.Clear();
            version = Pictures.Version;
        }
        scale *= sprite.Fineness;
        SKSize size = sprite.PaintedSize(width, height);
        (float borderX, float borderY) = sprite.Borders(size);
        Order order = new(
            sprite, ToPixels(size.Width, scale), ToPixels(size.Height, scale),
            (int)MathF.Round(borderX * scale), (int)MathF.Round(borderY * scale));
        if (Painted.TryGetValue(order, out SpritePicture picture))
            return picture;
        int bleed = (int)MathF.Ceiling(sprite.Bleed * scale);
        if (sprite.IsSlow)
        {
            PaintLater(name, order, size, bleed, asker);
            return Latest.TryGetValue(sprite, out picture) ? picture : null;
        }
        if (sprite.Sheet?.IsReadFor(asker) == false)
            return null;
        byte[] pixels = PaintPixels(name, order, size, bleed);
        return Painted[order] = Place(order, pixels, bleed);
    }

    /// <summary>Lets another thread paint a slow sprite, one size at a time, since a window that is being resized needs many.</summary>
    private static void PaintLater(string name, Order order, SKSize size, int bleed, Widget asker)
    {
        if (Awaited.TryGetValue(order.Sprite, out List<Widget>? askers))
        {
            askers.Add(asker);
            return;
        }
        Awaited[order.Sprite] = [asker];
        BackgroundWork.Run(() =>
        {
            byte[] pixels = PaintPixels(name, order, size, bleed);
            Loop.Post(() =>
            {
                if (version == Pictures.Version)
                {
                    if (Latest.Remove(order.Sprite, out SpritePicture old))
                        Forget(order.Sprite, old);
                    Latest[order.Sprite] = Painted[order] = Place(order, pixels, bleed);
                }
                if (Awaited.Remove(order.Sprite, out List<Widget>? waiting))
                    waiting.ForEach(static widget => widget.Repaint());
            });
            return Task.CompletedTask;
        });
    }

    /// <summary>Forgets the sprites on a texture, so that they are painted again when needed.</summary>
    public static void Forget(Texture texture)
    {
        foreach ((Order order, _) in Painted.Where(entry => entry.Value.Region.Texture == texture).ToArray())
            Painted.Remove(order);
        foreach ((PaintedSprite sprite, _) in Latest.Where(entry => entry.Value.Region.Texture == texture).ToArray())
            Latest.Remove(sprite);
    }

    private static void Forget(PaintedSprite sprite, SpritePicture old)
    {
        foreach (Order order in Painted.Keys.Where(order => order.Sprite == sprite).ToArray())
            Painted.Remove(order);
        Pictures.Release(old.Region);
    }

    private static byte[] PaintPixels(string name, Order order, SKSize size, int bleed) =>
        Pictures.PaintApart(order.Width + 2 * bleed, order.Height + 2 * bleed, canvas =>
        {
            canvas.Translate(bleed, bleed);
            canvas.Scale(order.Width / size.Width, order.Height / size.Height);
            try
            {
                order.Sprite.Paint(canvas, size);
            }
            catch (Exception error)
            {
                Log.Error($"The sprite '{name}' cannot be painted at {size.Width} x {size.Height}", error);
                PaintMissing(canvas, size);
            }
        });

    private static SpritePicture Place(Order order, byte[] pixels, int bleed) => new(
        Pictures.Place(order.Width + 2 * bleed, order.Height + 2 * bleed, pixels), bleed, order.SliceX, order.SliceY);

    private static int ToPixels(float units, float scale) => Math.Clamp((int)MathF.Round(units * scale), 1, 8192);

    private static void PaintMissing(SKCanvas canvas, SKSize size)
    {
        using SKPaint paint = new() { Color = new SKColor(0xFFD13FD1), IsAntialias = true, StrokeWidth = 2, Style = SKPaintStyle.Stroke };
        canvas.DrawRect(1, 1, size.Width - 2, size.Height - 2, paint);
        canvas.DrawLine(0, 0, size.Width, size.Height, paint);
        canvas.DrawLine(size.Width, 0, 0, size.Height, paint);
    }
}
